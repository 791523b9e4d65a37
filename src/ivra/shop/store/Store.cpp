// The top-up store's messages, and the delivery of what was paid: once, whatever breaks in between.

#include <algorithm>
#include <utility>

#include "common/Receipts.h"
#include "ivra/core/Library.h"
#include "ivra/core/Network.h"
#include "ivra/core/RecordJson.h"
#include "ivra/core/State.h"
#include "ivra/player/Deeds.h"
#include "ivra/player/Profile.h"
#include "ivra/shop/store/Offers.h"
#include "ivra/tables/Tables.h"
#include "ivra/time/ServerTime.h"

namespace {

using Protocol::eErrorId;
using namespace Protocol::Outer::InGameShop;

/// Numbers of receipts that were delivered and may still lie there.
std::vector<std::uint64_t> delivered;
bool hasJustCome = false;  // the player, with this login

const state::Kept keptReceipts("receipts", delivered, [] { hasJustCome = true; });

/// Goods and number are written together, and only then the receipt goes. Without room it waits.
void Deliver(const Receipt& receipt) {
    if (std::ranges::count(delivered, receipt.number) == 0) {
        const auto* offer = tables::Find<IngameshopList>(receipt.offer);
        if (offer && !offers::HaveRoom(*offer)) return;
        if (offer) offers::Deliver(*offer);
        delivered.push_back(receipt.number);
        state::Changed();
    }
    try {
        state::Save();
    } catch (const std::exception& error) {
        return library::Write(library::LogLevel::Error, error.what());
    }
    Receipts::Remove(receipt.number);
}

void DeliverAll() {
    for (const Receipt& receipt : Receipts::All())
        if (receipt.player == TheProfile().data.PlayerId && !receipt.isOpen) Deliver(receipt);
    const auto left = Receipts::All();
    std::erase_if(delivered, [&](std::uint64_t number) {
        return std::ranges::count(left, number, &Receipt::number) == 0;
    });
}

void SendGoods(bool hasBegun) {
    const auto goods = offers::Now();
    A_InGameShopInfo_Result answer;
    answer.iEndFlag = 1;
    answer.iUpdateFlag = hasBegun;
    answer.iRewardCount = offers::HasTakenFirstPresent();
    answer.uAccuPayAmt = offers::BoughtInMonth();
    answer.uAccuPayAmtExpiredTime = offers::EndOfMonth();
    answer.AllGoods = {1, static_cast<std::uint16_t>(goods.size())};
    network::Message message(ePacketId::A_InGameShopInfo, answer);
    for (const InGameShopGoods& one : goods)
        message.Add(one);
    network::Send(std::move(message));
}

// Packs that begin with something

enum class Trigger { newLevel = 1, comeBack = 4 };

/// `value` is what the trigger needs at least, or exactly.
bool Begin(Trigger type, auto&& isReached) {
    bool hasBegun = false;
    for (const TriggerboxList& row : tables::Rows<TriggerboxList>())
        if (Trigger{row.TriggerType} == type && isReached(row.TriggerValue1)) hasBegun |= offers::Begin(row);
    return hasBegun;
}

void CountLevel(Protocol::eQuestCondition what, std::int32_t level, std::int64_t) {
    if (what != Protocol::eQuestCondition::PlayerLevel) return;
    if (Begin(Trigger::newLevel, [=](std::int32_t needed) { return level == needed; })) SendGoods(true);
}
const deeds::Counter levels(&CountLevel);

bool LookWhoIsBack() {
    const std::uint64_t last = TheProfile().resume.LastOnline, now = servertime::Now();
    if (!std::exchange(hasJustCome, false) || last == 0 || last > now) return false;
    const auto days = static_cast<std::int64_t>((now - last) / servertime::day);
    return Begin(Trigger::comeBack, [=](std::int32_t needed) { return days >= needed; });
}

// Requests

const network::On question(16201, "Q_InGameShopInfo", PackedSize<A_InGameShopInfo_Result>, [](auto&) {
    DeliverAll();
    SendGoods(LookWhoIsBack());
});

constexpr std::size_t resultAndKey = 8;

const network::On take(16203, "Q_GetIngameshopReward", resultAndKey, [](auto& request) {
    const auto key = request.template Read<std::int32_t>();
    const auto* offer = tables::Find<IngameshopList>(key);
    network::Send(ePacketId::A_GetIngameshopReward,
                  offer ? offers::Take(*offer) : eErrorId::PlayerShop_BuyGoodsId, key);
});

const network::On canBuy(16205, "Q_InGameShopCheckCanBuy", resultAndKey, [](auto& request) {
    const auto key = request.template Read<std::int32_t>();
    const auto* offer = tables::Find<IngameshopList>(key);
    network::Send(ePacketId::A_InGameShopCheckCanBuy,
                  offer ? offers::WhyNotBuy(*offer) : eErrorId::PlayerShop_BuyGoodsId, key);
});

}  // namespace
