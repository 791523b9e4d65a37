#pragma once

#include "ui/UIBase.h"

class Text;

/// The angler's tools of the bar (`UIToolControl`): the water's name, what a catch costs, how many are left,
/// what swims there, and the button that begins. It is open while the player stands at the water.
class UIFishingTool : public UIBase {
public:
    /// Null while it isn't loaded.
    static UIFishingTool* Instaince() { return _instance; }
    /// Hidden while the player fishes.
    static void ShowRoot(bool show);
    /// Shows what the game library knows of the water now.
    static void UpdateInfo();

    void Open();
    void Bind(Binder& bind) override;

protected:
    void Init() override;
    void RegisterEvent() override;
    void UnregisterEvent() override;

private:
    static bool CheckShow();
    void ShowCounts(std::int32_t blockKey, std::int32_t timesADay);
    void ShowFish();
    void OnFishingSet();

    static inline Ref<UIFishingTool> _instance;

    Ref<Object> _root;
    Ref<Text> _name, _textCount1, _textCount2, StaminaText;
};
