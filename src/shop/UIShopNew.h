#pragma once

#include <vector>

#include "buying/PlayerShop.h"
#include "ui/UIBase.h"

class NpcEntity;
class UIShopPanel_General;
class UIShopPanel_Goods;
class UIShopPanel_Guild;
class UIShopPanel_Ride;
class UIShopPanel_Tab;
class UIShopPanel_Title;

/// The shops for the game's own money, a tab for each:
///
///     UIManager::OpenUI<UIShopNew>();                            // all that anybody may enter
///     UIManager::OpenUI<UIShopNew>(std::vector{shop}, keeper);   // one, by its key, at the villager who
///                                                                // keeps it
class UIShopNew : public UIBase {
public:
    /// Closes at once when there is none of these shops.
    void Open(const std::vector<std::int32_t>& shopInfoPKeys, const Ref<NpcEntity>& keeper = {});
    void Open();
    bool Show(bool show, const Opening& open = nullptr) override;

    const UIShopPanel_Tab& tabPanel() const { return *_tabPanel; }
    /// Shows a shop's page. False when it stays, or becomes, another one.
    bool switchTab(int tabIndex);
    /// The shop's name, and the money that its goods cost: again when it has others.
    void ShowTitle(const NewShopInfo& shop, const std::vector<NewShopGoods>& goods);

    /// So many purchases of a line. `OnBuyGoodSucceeded` follows.
    static void BuyGoods(bool isGeneralElseGuildGoods, const NewShopGoods& goodsData, std::int32_t buyCount);

    void Bind(Binder& bind) override;

protected:
    void Init() override;
    void UnregisterEvent() override;

private:
    void ShowShops(const std::vector<NewShopInfo>& shops, NpcEntity* keeper);
    void SetEntity(NpcEntity* keeper);
    UIShopPanel_Goods* PageOf(ShopType type) const;
    void HideGoods();
    void BtnClick_Close();

    Ref<UIShopPanel_General> _generalPanel;
    Ref<UIShopPanel_Ride> _ridePanel;
    Ref<UIShopPanel_Guild> _guildPanel;
    Ref<UIShopPanel_Tab> _tabPanel;
    Ref<UIShopPanel_Title> _titlePanel;
    Ref<NpcEntity> _entity;  // who keeps the shop
};
