/*
 * Keeps what the player bought and took from `IngameshopList`, and derives from it what the store
 * shows, sells and gives for nothing. A purchase asks `WhyNotBuy` first and then calls `Deliver`,
 * which checks nothing itself; free things go through `Take`, which does both. `Begin` opens
 * offers for a limited time. They share the records, the month's diamonds and `hasPaid`. No timer
 * clears anything: a period that is over is noticed when its end is compared with the server's
 * time.
 */
#include "ivra/shop/store/Offers.h"

#include <algorithm>
#include <limits>
#include <map>

#include "common/Periods.h"
#include "ivra/core/RecordJson.h"
#include "ivra/core/State.h"
#include "ivra/player/Profile.h"
#include "ivra/player/Progress.h"
#include "ivra/player/things/Money.h"
#include "ivra/player/things/Rewards.h"
#include "ivra/shop/Vip.h"
#include "ivra/tables/Tables.h"
#include "ivra/time/ServerTime.h"
#include "protocol/enums/InGameShopType.h"

namespace offers {
namespace {

using enum eInGameShopType;
using Protocol::eCurrencyType;
using Status = eIngameShopRewardStatus;

// As an `end` it keeps the count of purchases for good; as a `next` it means taken once and for
// all.
constexpr std::uint64_t never = std::numeric_limits<std::int64_t>::max();

/// What became of an offer. Times are the server's, in milliseconds.
struct Record {
    // `bought` counts only while `Runs()` holds. Whoever reads it otherwise, as `IsFundBought`
    // does, means any purchase at all.
    std::uint64_t end = 0;  // of the time for which it was bought so often, runs or is on offer
    std::uint32_t bought = 0;
    std::uint64_t next = 0;  // when something can be taken again

    bool Runs() const { return servertime::Now() < end; }
    bool IsTaken() const { return servertime::Now() < next; }
};
std::map<std::int32_t, Record> records;  // by full key
struct Month {
    std::uint64_t end = 0;
    std::uint32_t diamonds = 0;
} month;
bool hasPaid = false;  // ever

const state::Part keptStore(
    "store",
    [] {
        return Json{{"offers", ToJson(records)}, {"month", ToJson(month)}, {"hasPaid", hasPaid}};
    },
    [](const Json& json) {
        records.clear();
        month = {};
        hasPaid = false;
        // `value` needs an object; without one the store stays empty. The resets above come first,
        // so nothing of the state before remains.
        if (!json.is_object()) return;
        FromJson(json.value("offers", Json()), records);
        FromJson(json.value("month", Json()), month);
        FromJson(json.value("hasPaid", Json()), hasPaid);
        servertime::MoveAlong(month.end);
        for (auto& [key, record] : records)
            servertime::MoveAlong(record.end, record.next);
    });

eInGameShopType KindOf(const IngameshopList& offer) {
    return eInGameShopType{offer.InGameShopType};
}
Record RecordOf(const IngameshopList& offer) {
    // Returns a copy, and an empty record for an unknown offer, so that merely looking doesn't add
    // entries to what is saved.
    const auto found = records.find(offer.Pkey);
    return found == records.end() ? Record() : found->second;
}

/// When it can be had anew; 0 for what doesn't begin anew.
std::uint64_t EndOfPeriod(const IngameshopList& offer) {
    const std::uint64_t now = servertime::Now();
    switch (eIngameshopCycleType{offer.BuyRestType}) {
        case eIngameshopCycleType::Day:
            return periods::NextDay(now);
        case eIngameshopCycleType::Week:
            return periods::NextMonday(now);
        case eIngameshopCycleType::Month:
            return periods::NextMonth(now);
        default:
            return 0;
    }
}

std::uint32_t Left(const IngameshopList& offer) {
    const Record record = RecordOf(offer);
    const auto most = static_cast<std::uint32_t>(std::max(offer.BuyCount, 0));
    // Three allowed and two bought in a running period leave 1; once the period is over it is 3
    // again. The inner minimum keeps the unsigned difference from wrapping around when more were
    // bought than the table now allows.
    return most - std::min(most, record.Runs() ? record.bought : 0);
}

bool IsFundBought(const IngameshopList& tier) {
    // The tiers of a fund share `InGameShopInfopkey`, and buying through one row opens all of
    // them.
    return std::ranges::any_of(tables::Rows<IngameshopList>(), [&](const IngameshopList& row) {
        return KindOf(row) == GrowthFund && row.InGameShopInfopkey == tier.InGameShopInfopkey &&
               RecordOf(row).bought > 0;
    });
}

/// Of what is taken, not bought.
Status StatusOf(const IngameshopList& offer) {
    const Record record = RecordOf(offer);
    const Status taken = record.IsTaken() ? Status::AlreadyGot : Status::CanGet;
    switch (KindOf(offer)) {
        case FirstBuy:
            return hasPaid ? taken : Status::NoGet;
        case CycleFree:
            // Unlike the other kinds: NoGet means that it can be taken now, CanBuy that it has
            // been. `Take` allows for this.
            return record.IsTaken() ? Status::CanBuy : Status::NoGet;
        case DaySupply:
            return record.Runs() ? taken : Status::CanBuy;
        case GrowthFund:
            return IsFundBought(offer) ? taken : Status::NoGet;
        case AccuPayment:
            // `LowerLevel` is here the sum of diamonds that the month must reach, while for a fund
            // it is the player's level.
            return std::int64_t{BoughtInMonth()} >= offer.LowerLevel ? taken : Status::NoGet;
        default:
            return Status::AlreadyBought;
    }
}

eCurrencyType MoneyOf(const IngameshopList& offer) {
    // What the purchase brings, not what it is paid with.
    return KindOf(offer) == BuyCoin ? eCurrencyType::Coin : eCurrencyType::Cash;
}
/// What is taken day by day, or with levels, doesn't come with the purchase.
std::int32_t ThingsOf(const IngameshopList& offer) {
    return KindOf(offer) == DaySupply || KindOf(offer) == GrowthFund ? 0 : offer.RewardNumber;
}
std::int32_t AmountOf(const IngameshopList& offer) {
    return KindOf(offer) == GrowthFund ? 0 : offer.GetCash;
}

}  // namespace

std::vector<Protocol::Outer::InGameShop::InGameShopGoods> Now() {
    std::vector<Protocol::Outer::InGameShop::InGameShopGoods> goods;
    const auto add = [&](const IngameshopList& offer, std::uint64_t end, auto number) {
        // Times are kept in milliseconds but told in seconds. `number` is, by kind, the purchases
        // left, a status or simply 1.
        goods.push_back({offer.Pkey, end / 1000, static_cast<std::uint32_t>(number)});
    };
    for (const IngameshopList& offer : tables::Rows<IngameshopList>()) {
        switch (KindOf(offer)) {
            case BuyCash:
            case BuyCoin:
                add(offer, 0, 1);
                break;
            case FirstBuy:
                if (StatusOf(offer) == Status::CanGet) add(offer, 0, 1);
                break;
            case GiftPack:
                // A pack that is sold out stays in the list with 0 left, unless it is
                // `Disposable`: then it disappears.
                if (Left(offer) > 0 || offer.Disposable == 0) add(offer, EndOfPeriod(offer), Left(offer));
                break;
            case MainGiftPack:
            case CycleGiftPack:
                add(offer, EndOfPeriod(offer), Left(offer));
                break;
            case TriggerPack:
                if (RecordOf(offer).Runs()) add(offer, RecordOf(offer).end, Left(offer));
                break;
            case DaySupply:
                add(offer, RecordOf(offer).Runs() ? RecordOf(offer).end : 0, StatusOf(offer));
                break;
            case CycleFree:
            case GrowthFund:
            case AccuPayment:
                add(offer, EndOfPeriod(offer), StatusOf(offer));
                break;
            // Other kinds aren't listed, among them `VipGiftPack`, though `WhyNotBuy` and
            // `Deliver` know it.
            default:
                break;
        }
    }
    return goods;
}

// For money

eErrorId WhyNotBuy(const IngameshopList& offer) {
    const eInGameShopType kind = KindOf(offer);
    const bool isOffered = offer.PaymentId != 0 && (kind != TriggerPack || RecordOf(offer).Runs());
    if (!isOffered) return eErrorId::PlayerShop_NotInSchedule;
    if (std::int64_t{vip::Level()} < offer.NeedVipLevel) return eErrorId::PlayerShop_VipLvLimit;
    // The count decides for most kinds; the four below have their own rule, which replaces it.
    // Coins and diamonds can be bought without end, a supply only after the last has run out.
    bool isLeft = Left(offer) > 0;
    if (kind == BuyCash || kind == BuyCoin) isLeft = true;
    if (kind == DaySupply) isLeft = !RecordOf(offer).Runs();
    if (kind == GrowthFund) isLeft = !IsFundBought(offer);
    if (kind == VipGiftPack) isLeft = !vip::HasPack(offer.NeedVipLevel);
    if (!isLeft) return eErrorId::PlayerShop_LaveBuyNum;
    return HaveRoom(offer) ? eErrorId::Success : eErrorId::PlayerShop_NoSpace;
}

bool HaveRoom(const IngameshopList& offer) {
    return money::HaveRoom(MoneyOf(offer), AmountOf(offer)) && rewards::HaveRoom(ThingsOf(offer));
}

void Deliver(const IngameshopList& offer) {
    const std::uint64_t periodEnd = EndOfPeriod(offer);
    // The brackets create the record on the first purchase, with an end of 0, so that it doesn't
    // run yet.
    Record& record = records[offer.Pkey];
    switch (KindOf(offer)) {
        case DaySupply:
            // Counted from the start of today, which is therefore the first day: a `ResetTime` of
            // 2592000 seconds covers 30 days. `next` goes back to 0, so today's portion can be
            // taken at once.
            record = {servertime::Today() + static_cast<std::uint64_t>(offer.ResetTime) * 1000, 1, 0};
            break;
        case TriggerPack:
            // The end stays as `Begin` set it; buying doesn't prolong the offer.
            ++record.bought;
            break;
        default:
            // `Runs()` must be asked before the end is overwritten. A second purchase in the same
            // week makes 2, the first in the next week 1 again.
            record.bought = record.Runs() ? record.bought + 1 : 1;
            record.end = offer.Disposable != 0 || periodEnd == 0 ? never : periodEnd;
    }
    hasPaid = true;
    // `BoughtInMonth()` is read before `month` is replaced, and gives 0 when the old month is
    // over. So 60 and then 300 make 360, but 300 alone after the turn of the month.
    if (MoneyOf(offer) == eCurrencyType::Cash)
        month = {EndOfMonth(), BoughtInMonth() + static_cast<std::uint32_t>(AmountOf(offer))};
    state::Changed();
    money::Add(MoneyOf(offer), AmountOf(offer));
    rewards::Give(ThingsOf(offer));
    if (KindOf(offer) == VipGiftPack) vip::GetPack(offer.NeedVipLevel);
}

// For nothing

eErrorId Take(const IngameshopList& offer) {
    const eInGameShopType kind = KindOf(offer);
    // The one test covers payment, period and what was already taken, each as `StatusOf` judges it
    // for the kind.
    if (StatusOf(offer) != (kind == CycleFree ? Status::NoGet : Status::CanGet))
        return eErrorId::PlayerShop_RewardStatus;
    if (kind == GrowthFund && std::int64_t{TheProfile().data.Level} < offer.LowerLevel)
        return eErrorId::PlayerShop_PlayerLVLimit;
    if (!rewards::HaveRoom(offer.RewardNumber)) return eErrorId::PlayerShop_NoSpace;
    std::uint64_t& next = records[offer.Pkey].next;
    // `FirstBuy` and the tiers of a fund keep this value and are given once; the kinds below
    // replace it with the end of their period.
    next = never;
    if (kind == CycleFree) next = EndOfPeriod(offer);
    if (kind == DaySupply) next = periods::NextDay(servertime::Now());
    if (kind == AccuPayment) next = EndOfMonth();
    state::Changed();
    rewards::Give(offer.RewardNumber);
    return eErrorId::Success;
}

bool Begin(const TriggerboxList& trigger) {
    bool hasBegun = false;
    for (const IngameshopList& offer : tables::Rows<IngameshopList>()) {
        if (offer.InGameShopInfopkey != trigger.IngameshopInfoId) continue;
        Record& record = records[offer.Pkey];
        const std::uint64_t rest = static_cast<std::uint64_t>(trigger.RepeatTime) * 1000;
        // An `end` of 0 means that it hasn't begun before. Otherwise it must be over and have
        // rested: with a `RepeatTime` of 3600, an offer that ended at 10:00 can begin again from
        // 11:00. Without a rest time it comes only once.
        if (record.end != 0 && (rest == 0 || servertime::Now() < record.end + rest)) continue;
        // The other fields fall back to 0, so the new round starts with all its purchases left.
        record = {servertime::Now() + static_cast<std::uint64_t>(trigger.Time) * 1000};
        hasBegun = true;
    }
    if (hasBegun) state::Changed();
    return hasBegun;
}

// An expired month counts as 0 although its number stays stored until the next purchase of
// diamonds.
std::uint32_t BoughtInMonth() {
    return servertime::Now() < month.end ? month.diamonds : 0;
}
std::uint64_t EndOfMonth() {
    return periods::NextMonth(servertime::Now());
}

bool HasTakenFirstPresent() {
    return std::ranges::any_of(tables::Rows<IngameshopList>(), [](const IngameshopList& offer) {
        // `Take` puts this offer's `next` at `never`, so once true it stays true.
        return KindOf(offer) == FirstBuy && RecordOf(offer).IsTaken();
    });
}

}  // namespace offers
