#pragma once

#include <vector>

#include "bigmap/skins/UIVillageSkinItem.h"
#include "ui/UIBase.h"
#include "ui/lists/LongList.h"

class Button;
struct OnCashChanged;
struct OnCoinChanged;

/// Another look for the player's village on the big map. It wears what is chosen at once, for the player
/// alone, and takes it off again unless the player says so.
class UIVillageSkin : public UIBase {
public:
    void Open();
    void Bind(Binder& bind) override;

protected:
    void Init() override;
    void RegisterEvent() override;
    void UnregisterEvent() override;

private:
    void OnSkinScrollItemChanged(UIVillageSkinItem& cell, const PlayerFarmVillageSkin& skin);
    void Choose(std::int32_t key);
    void SeletcVillageSkin(std::int32_t key);
    void ShowPrice(const Itemlist& item, std::int32_t moneyType);
    void LookClosely();

    void HandleGetVillageSkin();
    void HandleLevelChanged() { SeletcVillageSkin(selectPkey); }
    void HandleCoinChanged(const OnCoinChanged& change);
    void HandleCashChanged(const OnCashChanged& change);

    void BtnClick_Change();
    void BtnClick_Buy();

    Ref<Text> Coin, Cash, unlockText;
    LongList<UIVillageSkinItem, PlayerFarmVillageSkin> skinScroll;
    Ref<Object> skinScrollItemRect;
    std::vector<Ref<Object>> stateObjs;  // by ESkinState
    Ref<Button> changeSkinButton, buySkinButton;
    Ref<UIConsumeItem> consumeIcon;

    std::int32_t selectPkey = 0;  // 0: none
    std::int64_t price = 0;
    std::uint32_t playerNum = 0;  // how much of the price's currency the player has
    bool reset = true;            // what is tried on comes off when the window closes
};
