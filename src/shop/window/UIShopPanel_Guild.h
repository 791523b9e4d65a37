#pragma once

#include <set>

#include "data/rows/MapRows.h"
#include "shop/window/UIShopPanel_General.h"

class Text;

/// The goods of the guild's shop. Some have to be unlocked first, by its president and for its money.
class UIShopPanel_Guild : public UIShopPanel_General {
public:
    void Bind(Binder& bind) override;

protected:
    void onShowPanel(const NewShopInfo& shown) override;
    void onHidePanel() override { _notices.reset(); }
    void ShowSelected(const NewShopGoods& goods) override;
    bool IsGeneral() const override { return false; }
    bool IsLocked(const NewShopGoods& goods) const override {
        return checkIsLock(goods.ShopListPKey).has_value();
    }

private:
    /// What it takes to unlock them; none for goods that aren't locked.
    std::optional<GuildShopUnlock> checkIsLock(std::int32_t shopListPKey) const;
    void ShowLoaded(bool isLoaded);
    void AskForUnlocked();
    void GoBack();
    void onBtnClick_UnlockItem();

    Ref<Object> _loadingGroup, _loadedGroup, _lockedInfoGroup;
    Ref<Text> _levelReqMes, _hasGuildCoinNumText, _costNumText;
    Ref<Object> _notMasterMes, _unlockBtn;

    std::set<std::int32_t> _unlockedShopListPKeys;
    std::optional<Tracked> _notices;  // while the list is on its way
};
