/*
 * Lists exchanges in a scroll, with a pop-up for handing in one thing. `Open` filters and sorts
 * the rows; a tap in a row reaches `OpenPop` through the callback from `ShowRow`, and what that
 * stores is what `BtnClick_Exchange` sends and `FlyPayment` shows. Two events keep both parts
 * current: new flags sort the list again and close a pop-up that is done with, a change of storage
 * redraws the rows and works the pop-up out anew.
 */
#include "shop/exchange/UIExchange.h"

#include <algorithm>
#include <tuple>

#include "data/GameDataManager.h"
#include "data/resources/Reward.h"
#include "data/resources/RowGroups.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/graphics/Text.h"
#include "events/FlyToRequests.h"
#include "events/PlayerEvents.h"
#include "events/ShopEvents.h"
#include "player/PlayerData.h"
#include "player/PlayerProfile.h"
#include "shop/exchange/ExchangeManager.h"
#include "shop/exchange/ExchangeRequests.h"
#include "shop/exchange/UIExchangeItem.h"
#include "ui/dialog/UIPromptMessage.h"
#include "ui/widgets/UIConsumeItem.h"
#include "ui/widgets/UIGray.h"

COMPONENT(UIExchange);

void UIExchange::Bind(Binder& bind) {
    UIBase::Bind(bind);
    BIND_FIELDS(bind, exchangeScroll, exchangeScrollItemRect, popObject, consumeItem, priceText, expText,
                exchangeButton);
    BIND_HANDLERS(bind, BtnClick_ClosePop, BtnClick_Exchange);
}

void UIExchange::Init() {
    exchangeScroll.SetUp(this, exchangeScrollItemRect, &UIExchange::ShowRow);
}

void UIExchange::RegisterEvent() {
    Listen<OnGetExchangeFlags>(&UIExchange::HandleGetExchangeFlags);
    Listen<OnStorageItemModified>(&UIExchange::HandleStorage);
}

/// What can still be had comes first.
static std::vector<ExchangeList> Sorted(std::vector<ExchangeList> exchanges) {
    // False sorts before true, so claimed exchanges sink to the end, and the key settles the order
    // within each half. With keys 1, 2, 3 and 1 claimed, the result is 2, 3, 1.
    std::ranges::sort(exchanges, {}, [](const ExchangeList& exchange) {
        const auto own = static_cast<std::int32_t>(eExchangePosition::ExchangeItem);
        return std::tuple(ExchangeManager::GetFlag(exchange.Pkey, own), exchange.Pkey);
    });
    return exchanges;
}

void UIExchange::Open(const std::vector<std::int32_t>& exchanges) {
    popObject->SetActive(false);
    std::vector<ExchangeList> rows;
    const auto gender = static_cast<std::int32_t>(PlayerData::Of<PlayerProfile>().looks.Gender);
    // These are row keys, while everything later uses the full `Pkey` of the row found.
    // `ExchangeCondition` holds bits: if the gender is 2, a condition of 3 passes and one of 1
    // doesn't. Keys without a row are skipped.
    for (const std::int32_t key : exchanges)
        if (const auto row = GameDataManager::GetData<ExchangeList>(key, Key::Row);
            row && (row->ExchangeCondition & gender) != 0)
            rows.push_back(*row);
    exchangeScroll.Show(Sorted(std::move(rows)));
}

void UIExchange::HandleGetExchangeFlags() {
    exchangeScroll.Change(Sorted(exchangeScroll.Entries()));
    // Only the flag of the pop-up's own position closes it; news about other things leaves it
    // open.
    if (ExchangeManager::GetFlag(exchangeKey, exchangeIndex)) popObject->SetActive(false);
}

/// There may be enough now, or no longer.
void UIExchange::HandleStorage() {
    exchangeScroll.Refresh();
    if (popObject->IsShownItself()) OpenPop(exchangeKey, exchangeIndex);
}

void UIExchange::ShowRow(UIExchangeItem& row, const ExchangeList& exchange) {
    // The key is copied, because the callback runs at a later tap and must not lean on the
    // `exchange` reference.
    const auto open = [this, key = exchange.Pkey](int position) { OpenPop(key, position); };
    row.Show(exchange, {this, open});
}

// One thing, to be handed in

void UIExchange::OpenPop(std::int32_t exchange, int position) {
    exchangeKey = exchange;
    exchangeIndex = position;
    const auto row = GameDataManager::GetData<ExchangeList>(exchange, Key::Full);
    const auto wanted = row ? ItemsOf(*row) : std::array<ItemCount, 4>{};
    // Positions count from 1, the array from 0: position 3 is `wanted[2]`. Position 5, the
    // exchange itself, is out of range here and gives an empty thing.
    const bool isWanted = position >= 1 && position <= static_cast<int>(wanted.size());
    const ItemCount thing = isWanted ? wanted[position - 1] : ItemCount();
    const auto item = GameDataManager::GetData<Itemlist>(thing.pkey, Key::Full);
    popObject->SetActive(item.has_value());
    // Sums for the whole count: 3 things at a price of 50 make 150. Without an item both become 0,
    // so nothing remains of the thing shown before.
    price = item ? thing.count * item->ItemPrice : 0;
    exp = item ? thing.count * item->ItemExp : 0;
    priceText->SetText(std::to_string(price));
    expText->SetText(std::to_string(exp));
    if (!item) return;
    isOK = std::int64_t{consumeItem->DisplayItem(thing)} >= thing.count;
    auto* button = exchangeButton->object->Get<Graphic>();  // grey, it still tells why not
    UIGray::SetUIGray(button, true, !isOK);
}

void UIExchange::BtnClick_ClosePop() {
    popObject->SetActive(false);
}

void UIExchange::BtnClick_Exchange() {
    constexpr std::int32_t notEnough = 1620005;
    // The pop-up closes in each case. Payment flies only when the request went out, so a repeat
    // while the first is on its way shows nothing twice.
    if (!isOK)
        UIPromptMessage::CenterMsg(notEnough);
    else if (ZORProtocol::Exchange_Q_Exchange(exchangeKey, static_cast<eExchangePosition>(exchangeIndex)))
        FlyPayment();
    popObject->SetActive(false);
}

/// It flies before the answer is there.
void UIExchange::FlyPayment() const {
    RequestFlyObjectByRewards payment;
    payment.FlyObjPositionType = eFlyObjPositionType::UIObj;
    payment.IsSameTime = true;
    // Rewards and start positions are matched by index, so an amount of 0 must leave out both. A
    // price of 150 with no experience gives one entry in each list.
    const auto add = [&](eRewardType type, std::int32_t amount, const Ref<Text>& from) {
        if (amount <= 0) return;
        payment.Rewards.emplace_back(type, static_cast<std::int32_t>(Protocol::eCurrencyType::Coin), amount);
        payment.FromPositions.push_back(from->object->transform.Position());
    };
    add(eRewardType::Currency, price, priceText);
    add(eRewardType::PlayerExp, exp, expText);
    if (!payment.Rewards.empty()) ZOREvent::Raise(payment);
}
