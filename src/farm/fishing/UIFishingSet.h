#pragma once

#include <vector>

#include "farm/fishing/UIFishing.h"

class AutoRawImage;
class Text;
class Toggle;

/// Rod and lure, each with the way to the list of others. The third tab stands for neither.
class UIFishingSet : public UIFishingBase {
public:
    static UIFishingSet* Instance() { return _instance; }

    void UpdateData();
    /// Back from a list.
    void OnCloseTool();
    /// The player lacks rod or lure: who sells them?
    static void OfferShop();

    void Bind(Binder& bind) override;

protected:
    void Created() override;
    void Enabled() override;
    void Disabled() override;

private:
    enum Tab { RodTab, LureTab, MainTab };
    void HandleTab(int tab);
    void TurnOn(Tab tab);
    /// More lures may have been bought meanwhile.
    void ShowTackle();

    static inline Ref<UIFishingSet> _instance;

    std::vector<Ref<Toggle>> _toggles;
    Ref<AutoRawImage> _rodIcon, _lureIcon;
    Ref<Text> _lureCount;
    Ref<Object> _emptyLure;
};
