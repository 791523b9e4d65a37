#pragma once

#include <vector>

#include "ui/UIBase.h"

class ActionPtTip;
class Text;

/// In another player's village: how often the player may still help there today, and their action points.
/// It folds into a button.
class UIDailyResources : public UIBase {
public:
    /// None at home.
    static UIDailyResources* Instance() { return _instance; }
    /// Something that it shows has changed.
    static void UpdateActionCount() {
        if (_instance) _instance->UIUpdate();
    }

    void Bind(Binder& bind) override;

protected:
    void Init() override;

private:
    void UIUpdate();
    void click_Open();
    void click_Close();
    void click_ActionPt();

    static inline Ref<UIDailyResources> _instance;

    Ref<Object> DetailObj, BaseObj;
    Ref<Text> farmingCount, wateringCount, fishingCount, collectingCount;
    std::vector<Ref<Text>> ActionPt;
    Ref<ActionPtTip> APTip;
};
