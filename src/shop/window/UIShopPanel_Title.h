#pragma once

#include <vector>

#include "buying/PlayerShop.h"
#include "engine/core/Binder.h"
#include "shop/window/UIShopPanel_Abstract.h"

class Text;
class UIShopPlayerCurrencyValueItem;

struct ShopTitle {
    ShopInfo shopInfo;
    std::vector<NewShopGoods> shopGoods;
};

/// The shop's name, and how much the player has of each currency that its goods cost.
class UIShopPanel_Title : public UIShopPanel_Abstract<ShopTitle> {
public:
    using Param = ShopTitle;

    void Bind(Binder& bind) override;

protected:
    void onShowPanel(const Param& shown) override;

private:
    void updatePanelDeploy(const std::vector<NewShopGoods>& goods);

    Ref<Text> _titleText;
    std::vector<Ref<UIShopPlayerCurrencyValueItem>> _displayCurrencyItems;
};
