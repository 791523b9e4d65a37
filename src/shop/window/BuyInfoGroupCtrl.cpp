/*
 * Shows the chosen goods and keeps the number to buy within what is possible. The show methods
 * switch nested groups and keep or drop a copy of the goods, from which limit and price are read.
 * A count from the field or the buttons goes through setBuyCount, which clamps and stores it, then
 * shows it with its cost. While the player types, just the cost and the buttons follow.
 */
#include "shop/window/BuyInfoGroupCtrl.h"

#include <algorithm>
#include <utility>

#include "data/GameDataManager.h"
#include "data/StringReader.h"
#include "data/resources/PlayerHas.h"
#include "data/resources/Reward.h"
#include "engine/system/NumberIn.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/controls/TextField.h"
#include "engine/ui/graphics/Text.h"
#include "ui/look/AutoRawImage.h"

COMPONENT(BuyInfoGroupCtrl);

void BuyInfoGroupCtrl::Bind(Binder& bind) {
    BIND_FIELDS(bind, _itemMainInfoGroup, _itemValueInfoGroup, _itemDetailInfoGroup, _itemRawImg,
                _spendTypeImage, _itemNameText, _hasCountText, _costPrice, _priceInfoObj, _cantBuyWarringMsg,
                _buyCountInput, less, more, _buyBtn);
    BIND_HANDLERS(bind, onInputBuyCount, ShowCostOfTyped);
}

void BuyInfoGroupCtrl::showEmpty() {
    _itemMainInfoGroup->SetActive(false);
    // Without goods the cost is 0 and no limit applies but that of the number's type.
    selectGoodsData.reset();
}

void BuyInfoGroupCtrl::showBg() {
    _itemMainInfoGroup->SetActive(true);
    _itemValueInfoGroup->SetActive(false);
    selectGoodsData.reset();
}

void BuyInfoGroupCtrl::showBaseInfo(const NewShopGoods& goods) {
    _itemMainInfoGroup->SetActive(true);
    _itemValueInfoGroup->SetActive(true);
    _itemDetailInfoGroup->SetActive(false);
    selectGoodsData = goods;
    _itemRawImg->Reload(goods.ItemTableData.ItemIcon._String());
    _itemNameText->SetText(StringReader::GetString(goods.ItemTableData.ItemName));
}

void BuyInfoGroupCtrl::showFullInfo(const NewShopGoods& goods) {
    constexpr std::int32_t owned = 1880039;
    showBaseInfo(goods);
    // Must follow showBaseInfo, which hides this group.
    _itemDetailInfoGroup->SetActive(true);
    _hasCountText->SetText(
        StringReader::GetString(owned, PlayerHas(Owned::Item, goods.ShopTableData.ItemId)));
    const bool canBuy = goods.checkBuyLimit();
    _priceInfoObj->SetActive(canBuy);
    _cantBuyWarringMsg->SetActive(!canBuy);
    if (canBuy) {
        const auto type = static_cast<Protocol::eCurrencyType>(goods.ShopTableData.MoneyType);
        const auto money = GameDataManager::GetData<Itemlist>(Reward::GetCurrencyItemPKey(type), Key::Full);
        _spendTypeImage->Reload(money ? money->ItemIcon._String() : "");
        // More money or things may come while the player types.
        if (_buyCountInput->IsTyping())
            ShowCostOfTyped(_buyCountInput->Value());
        else
            ShowCount();
    }
    // Outside the branch, so that goods which can't be bought switch the button off.
    _buyBtn->SetUsable(canBuy);
}

void BuyInfoGroupCtrl::onInputBuyCount(std::string text) {
    // Text that can't be read as a number counts as 0, which becomes 1.
    setBuyCount(NumberIn<std::uint32_t>(text).value_or(0));
}

/// While the player types, for the next tap may be on the button.
void BuyInfoGroupCtrl::ShowCostOfTyped(std::string text) {
    // Leaves the field and _buyCount alone, so the text isn't replaced under the player's hands.
    ShowCost(Possible(NumberIn<std::uint32_t>(text).value_or(0)));
}

std::uint32_t BuyInfoGroupCtrl::MostAtOnce() const {
    const bool isLimited = selectGoodsData && selectGoodsData->HasLimitTimes;
    // Never below 1, even with 0 purchases left, because clamping in Possible needs an upper bound
    // no smaller than its lower one. The top is INT32_MAX since the count is kept as an int.
    return std::clamp<std::uint32_t>(isLimited ? selectGoodsData->AvailableBuyTimes : INT32_MAX, 1,
                                     INT32_MAX);
}

int BuyInfoGroupCtrl::Possible(std::uint32_t count) const {
    // With 5 left, 0 becomes 1, 3 stays and 9 becomes 5. This also stops subCount at 1 and
    // addCount at the limit.
    return static_cast<int>(std::clamp<std::uint32_t>(count, 1, MostAtOnce()));
}

void BuyInfoGroupCtrl::setBuyCount(std::uint32_t count) {
    _buyCount = Possible(count);
    ShowCount();
}

void BuyInfoGroupCtrl::ShowCount() {
    // Set quietly, for onInputBuyCount would lead back here.
    _buyCountInput->SetValueQuietly(std::to_string(_buyCount));
    ShowCost(_buyCount);
}

void BuyInfoGroupCtrl::ShowCost(int count) {
    const std::uint64_t price = selectGoodsData ? selectGoodsData->DiscountPrice : 0;
    // Multiplied in 64 bits: 1000000 pieces at 5000 cost 5000000000, more than 32 bits hold.
    _costPrice->SetText(std::to_string(price * static_cast<std::uint64_t>(count)));
    less->SetUsable(count > 1);
    // The count is signed and the limit unsigned, so they are compared by value. With a limit of 1
    // both buttons are off.
    more->SetUsable(std::cmp_less(count, MostAtOnce()));
}
