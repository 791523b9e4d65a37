#pragma once

#include <optional>
#include <string>

#include "buying/PlayerShop.h"
#include "engine/core/Binder.h"

class AutoRawImage;
class Button;
class Text;
class TextField;

/// The chosen goods beside the list: how many are bought, what that costs, and the button.
class BuyInfoGroupCtrl : public Component {
public:
    // There are no goods at all; none is chosen; one is chosen, which can't be bought yet; which can.
    void showEmpty();
    void showBg();
    void showBaseInfo(const NewShopGoods& goods);
    void showFullInfo(const NewShopGoods& goods);

    /// Purchases: at least 1, and no more than are left.
    int buyCount() const { return _buyCount; }
    void setBuyCount(std::uint32_t count);
    void addCount() { setBuyCount(static_cast<std::uint32_t>(_buyCount) + 1); }
    void subCount() { setBuyCount(static_cast<std::uint32_t>(_buyCount) - 1); }

    void Bind(Binder& bind) override;

private:
    void onInputBuyCount(std::string text);
    void ShowCostOfTyped(std::string text);
    std::uint32_t MostAtOnce() const;
    int Possible(std::uint32_t count) const;
    void ShowCount();
    void ShowCost(int count);

    Ref<Object> _itemMainInfoGroup, _itemValueInfoGroup, _itemDetailInfoGroup;  // each within the last
    Ref<AutoRawImage> _itemRawImg, _spendTypeImage;
    Ref<Text> _itemNameText, _hasCountText, _costPrice;
    Ref<Object> _priceInfoObj, _cantBuyWarringMsg;
    Ref<TextField> _buyCountInput;
    Ref<Button> less, more, _buyBtn;

    std::optional<NewShopGoods> selectGoodsData;
    int _buyCount = 1;
};
