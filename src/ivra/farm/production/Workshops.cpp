// What workshops make. A queue is a list of times: each good begins when the one before it ends, and lies in
// its slot until it is fetched. So nobody has to watch.

#include "ivra/farm/production/Workshops.h"

#include <algorithm>
#include <vector>

#include "data/resources/Reward.h"
#include "data/rows/BuildingsRows.h"
#include "data/rows/ProductionRows.h"
#include "data/rows/SystemRows.h"
#include "ivra/core/Library.h"
#include "ivra/core/RecordJson.h"
#include "ivra/core/State.h"
#include "ivra/farm/Refusals.h"
#include "ivra/farm/SpeedUp.h"
#include "ivra/farm/production/Told.h"
#include "ivra/player/Deeds.h"
#include "ivra/player/Profile.h"
#include "ivra/player/things/Cost.h"
#include "ivra/player/things/Items.h"
#include "ivra/player/things/Money.h"
#include "ivra/session/Entry.h"
#include "ivra/tables/Tables.h"
#include "ivra/time/ServerTime.h"
#include "native/Read.h"
#include "protocol/enums/BuildingType.h"
#include "protocol/records/farm/ProduceRecords.h"

namespace workshops {
namespace {

using ProduceRecords::GetQueueTimeByIndexParam;
using ProduceRecords::ProduceSlotData;
using Protocol::eCurrencyType;
using Protocol::eErrorId;
using Protocol::eQuestCondition;

// The goods stand in the order they are finished: each begins no sooner than the one before it
// ends. So the done ones lie at the front, the one in work follows, and the rest wait behind it.
// InWork, HasDone and Fetch rely on this order. The slots are shared by done, running and waiting
// goods alike.
struct Workshop {
    std::uint64_t building = 0;
    std::int32_t slots = 0;
    std::vector<ProduceSlotData> goods;  // in the order of their making
};
// It may move in memory when Find adds a workshop, so a Workshop pointer holds only until the next
// Find of a building that has no entry yet.
std::vector<Workshop> all;  // those that have been looked at

const state::Part keptWorkshops(
    "workshops",
    [] {
        Json list = Json::array();
        for (const auto& [building, slots, goods] : all)
            list.push_back({{"building", building}, {"slots", slots}, {"goods", ToJson(goods)}});
        return list;
    },
    [](const Json& json) {
        // Reading puts the kept list in place of whatever was there. The reference to a new entry
        // is used up before the next emplace_back, which may move the entries.
        all.clear();
        for (const Json& one : json) {
            Workshop& workshop = all.emplace_back();
            FromJson(one, "building", workshop.building);
            FromJson(one, "slots", workshop.slots);
            FromJson(one, "goods", workshop.goods);
            for (ProduceSlotData& good : workshop.goods)
                servertime::MoveAlong(good.StartTime, good.FinishTime);
        }
    });

/// Its row when it is a workshop that can be used; null otherwise.
const BuildingListList* RowOf(std::uint64_t id) {
    // A building that is not in use or is of another type gives null, and through Find its
    // requests are refused. An entry it already has in the list stays there with its goods.
    const UpdateBuilding* building = buildings::Find(id);
    const auto* row = building && buildings::IsInUse(*building) ? buildings::RowOf(*building) : nullptr;
    return row && eBuildingType{row->BuildingType} == eBuildingType::Produce ? row : nullptr;
}

// The first look at a workshop makes its entry, with the free slots from the table or 3 without
// one. The row is asked first, so no entry is made for a building that is no workshop. The new
// entry is not reported as a change: it holds nothing that the next look would not make again.
Workshop* Find(std::uint64_t id) {
    if (!RowOf(id)) return nullptr;
    const auto found = std::ranges::find(all, id, &Workshop::building);
    if (found != all.end()) return &*found;
    constexpr std::int32_t freeSlots = 76;
    return &all.emplace_back(Workshop{id, tables::Variable(freeSlots, 3), {}});
}

// A good that ends at this very moment is done already.
bool IsDone(const ProduceSlotData& good) {
    return good.FinishTime <= servertime::Now();
}
/// The good that is being made; the end for none.
auto InWork(std::vector<ProduceSlotData>& goods) {
    // The first that is not done is the one in work, as none behind it can end sooner.
    return std::ranges::find_if_not(goods, IsDone);
}

// What the client sees of them

struct Look {
    bool isWorking = false;
    // Keys of ProductList, not of the things the goods turn into; Show looks up the first one to
    // get its ProductId.
    std::vector<std::int32_t> done;  // by their products
    bool operator==(const Look&) const = default;
};
Told<Look> told;

// Sorts the goods into done and not done and asks told whether that is news. Without news, or
// without a twin to tell, it makes no call to the client, so it can run with each update.
void Show(const Workshop& workshop) {
    Look look;
    for (const ProduceSlotData& good : workshop.goods) {
        if (IsDone(good))
            look.done.push_back(good.PKeyProduce);
        else
            look.isWorking = true;
    }
    const Twin* building = told.Tell(workshop.building, look);
    if (!building) return;
    const auto* first = look.done.empty() ? nullptr : tables::Find<ProductList>(look.done[0]);
    // The Set calls name only the slots from 0 up to the number of done goods. When two were done
    // and one is now, only slot 0 is set again, so the old ones have to be cleared first.
    building->Call("ClearProducingFinishItemCS", std::int32_t{0});
    for (std::size_t slot = 0; slot < look.done.size(); ++slot)
        building->Call("SetProducingFinishItemCS", static_cast<std::int32_t>(slot), look.done[slot]);
    // With nothing done, or no row for the first done good, the product is 0.
    building->Call("SetProducingCS", std::int32_t{look.isWorking}, first ? first->ProductId : 0,
                   static_cast<std::int32_t>(look.done.size()));
}

// A good gets done by the passing of time alone, and nothing reports that moment. So each workshop
// is compared with what was told last.
const library::EachUpdate showsWork([](double) {
    for (const Workshop& workshop : all)
        Show(workshop);
});
const entry::Ready showsWorkAgain([] { told = {}; });

// Making

eErrorId Produce(Twin&, std::uint64_t id, std::int32_t key) {
    // The checks that cost nothing come first and the payment last, so a refused order takes no
    // materials.
    Workshop* workshop = Find(id);
    if (!workshop) return eErrorId::ProduceBuilding_NoBuilding;
    const auto* product = tables::Find<ProductList>(key);
    if (!product) return eErrorId::ProduceBuilding_ErrPKey;
    // RowOf cannot be null here: Find has just passed the same test for this id.
    if (product->ProductgroupId != RowOf(id)->BuildingTypeVariable) return eErrorId::ProduceBuilding_ErrGroup;
    if (static_cast<std::int32_t>(TheProfile().data.Level) < product->LVlimit)
        return eErrorId::ProduceBuilding_ErrLevel;
    // Done goods hold their slots until they are fetched. With 3 slots, two done goods and one in
    // work leave no room for a fourth.
    if (std::ssize(workshop->goods) >= workshop->slots) return eErrorId::ProduceBuilding_ProduceFail;

    Cost materials;
    materials.Add(product->MaterialId1, product->Materialcount1);
    materials.Add(product->MaterialId2, product->Materialcount2);
    materials.Add(product->MaterialId3, product->Materialcount3);
    materials.Add(product->MaterialId4, product->Materialcount4);
    // Nothing after this can refuse, so whoever has paid gets the good into the queue.
    if (const eErrorId paid = materials.Pay(); paid != eErrorId::Success) return paid;

    // Behind a good that ends at 25000 a new one begins at 25000, even if it is only 10000 now;
    // with a Producttime of 60 it ends at 85000. If the last one ended in the past, or there is
    // none, it begins now.
    std::uint64_t begin = servertime::Now();
    if (!workshop->goods.empty()) begin = std::max(begin, workshop->goods.back().FinishTime);
    // The table counts in seconds, the server time in milliseconds. A negative time counts as 0.
    const auto lasts = static_cast<std::uint64_t>(std::max(product->Producttime, 0)) * 1000;
    workshop->goods.push_back({product->Pkey, begin, begin + lasts});
    state::Changed();
    deeds::Did(eQuestCondition::ProduceStart, product->Pkey);
    return eErrorId::Success;
}

/// The good in work is done sooner, and with it all that wait behind it.
void Hasten(std::vector<ProduceSlotData>& goods, std::uint64_t by) {
    const auto first = InWork(goods);
    // With nothing in work there is nothing to shorten. Otherwise the time saved is cut to what
    // the good in work still needs; what is over is lost and does not pass to the next good.
    if (first == goods.end()) return;
    by = std::min(by, first->FinishTime - servertime::Now());
    // At 20000, with goods of 0 to 60000 and 60000 to 90000, a saving of 50000 is cut to 40000.
    // The first then ends at 20000 and the second runs from 20000 to 50000. The first keeps its
    // start, as it has really begun; the others move as a whole, so no gap opens in the queue.
    for (auto good = first; good != goods.end(); ++good) {
        if (good != first) good->StartTime -= by;
        good->FinishTime -= by;
    }
    state::Changed();
}

eErrorId SpeedUp(Twin&, std::uint64_t id) {
    Workshop* workshop = Find(id);
    if (!workshop) return eErrorId::ProduceBuilding_NoBuilding;
    const auto good = InWork(workshop->goods);
    if (good == workshop->goods.end()) return eErrorId::ProduceBuilding_NoProduce;
    // One value serves for both the price and the hastening, so what is paid for is just what is
    // saved.
    const std::uint64_t left = good->FinishTime - servertime::Now();
    // The payment is the last thing that can refuse; the queue is touched only after it.
    if (!money::Pay(eCurrencyType::Cash, SpeedUpCost(left))) return eErrorId::PlayerCurrency_NotEnough;
    Hasten(workshop->goods, left);
    return eErrorId::Success;
}

eErrorId UseCardsOnProduct(Twin&, std::uint64_t id, std::int32_t card, std::int32_t count) {
    Workshop* workshop = Find(id);
    if (!workshop) return eErrorId::ProduceBuilding_NoBuilding;
    // Asked before the cards are used, so that none are spent on an idle queue.
    if (InWork(workshop->goods) == workshop->goods.end()) return eErrorId::ProduceBuilding_NoProduce;
    const auto saved = speedcards::Use(card, count, speedcards::Product);
    if (!saved) return eErrorId::ProduceBuilding_ErrSpeedingCard;
    Hasten(workshop->goods, *saved);
    return eErrorId::Success;
}

eErrorId UseCardsOnBuilding(Twin&, std::uint64_t id, std::int32_t card, std::int32_t count) {
    // This asks for a building under construction, not for a workshop, so it does not go through
    // Find. Here too the timer is checked before any card is used.
    if (!buildings::IsUnderConstruction(id)) return eErrorId::Building_NoTimer;
    const auto saved = speedcards::Use(card, count, speedcards::Construction);
    if (!saved) return eErrorId::ProduceBuilding_ErrSpeedingCard;
    buildings::Hasten(id, *saved);
    return eErrorId::Success;
}

// Fetching

std::vector<std::pair<std::uint64_t, std::int32_t>> flying;  // to be told with the answer: building, thing

/// All that are done, as long as there is room.
eErrorId Fetch(Twin&, std::uint64_t id) {
    Workshop* workshop = Find(id);
    if (!workshop) return eErrorId::ProduceBuilding_NoBuilding;
    // This comes before the fetch can fail. If there is no room the goods stay, and the next Show
    // tells the client of them again.
    told.Forget(id);
    std::uint32_t experience = 0;
    bool hasFetched = false;
    // Goods leave from the front, one by one, until one is not done or finds no room. What was
    // taken before that stays taken, so a fetch that empties only some of the slots still
    // succeeds.
    while (!workshop->goods.empty() && IsDone(workshop->goods.front())) {
        const std::int32_t key = workshop->goods.front().PKeyProduce;
        // A good whose product is not in the table gives nothing but is still removed. Otherwise
        // it would block all behind it.
        if (const auto* product = tables::Find<ProductList>(key)) {
            const ItemData good{product->ProductId, static_cast<std::uint16_t>(product->Productcount)};
            // Leaving before the erase keeps this good in its slot for a later fetch.
            if (!items::HaveRoom({&good, 1})) break;
            items::Add(good.PKeyItem, good.Num);
            experience += static_cast<std::uint32_t>(std::max(product->Productexp, 0));
            flying.emplace_back(id, key);
        }
        workshop->goods.erase(workshop->goods.begin());
        hasFetched = true;
    }
    // If nothing was fetched, the front tells why: an empty queue or a good still in work means
    // there is no product, while a done good at the front means that room was lacking.
    if (!hasFetched)
        return workshop->goods.empty() || !IsDone(workshop->goods.front())
                   ? eErrorId::ProduceBuilding_NoProduce
                   : eErrorId::PlayerItem_Full;
    state::Changed();
    // The experience of all fetched goods is added in one sum and flies as one thing. Its entry
    // carries the key of the experience item, where the others carry a product's key.
    if (experience > 0) {
        AddPlayerExp(experience);
        flying.emplace_back(id, Reward::ROLEEXP_ITEM_PKEY);
    }
    return eErrorId::Success;
}

// Slots

std::vector<std::int32_t> SlotPrices() {
    constexpr std::int32_t prices = 1;
    const auto* row = tables::Find<VariableIntegerintArray>(prices);
    // Without the row the list is empty, and Unlock then refuses every slot.
    return row ? ListOf<std::int32_t>(row->Value) : std::vector<std::int32_t>();
}

eErrorId Unlock(Twin&, std::uint64_t id) {
    Workshop* workshop = Find(id);
    if (!workshop) return eErrorId::ProduceBuilding_NoBuilding;
    const auto prices = SlotPrices();
    // The number of open slots is also the place of the next price: with 3 open, prices[3] is paid
    // for the fourth. The length of the list is thus the most slots a workshop can be brought to.
    const auto next = static_cast<std::size_t>(workshop->slots);
    if (next >= prices.size()) return eErrorId::ProduceBuilding_UnlockFail;
    if (!money::Pay(eCurrencyType::Cash, prices[next])) return eErrorId::PlayerCurrency_NotEnough;
    ++workshop->slots;
    state::Changed();
    return eErrorId::Success;
}

// Questions

void GetProductQueue(Twin&, std::uint64_t& id, NArray& slots, std::int32_t& open) {
    // The answer points into these records, so they have to outlive the call. There is one set for
    // all workshops, and the next question overwrites it.
    static std::vector<std::array<std::byte, PackedSize<ProduceSlotData>>> records;
    const Workshop* workshop = Find(id);
    open = workshop ? workshop->slots : 0;
    // One record for each open slot; those without a good stay zero.
    records.assign(static_cast<std::size_t>(open), {});
    for (std::size_t slot = 0; workshop && slot < workshop->goods.size() && slot < records.size(); ++slot)
        Pack(records[slot].data(), workshop->goods[slot]);
    slots = {};
    if (workshop) slots = {records.data(), static_cast<std::uint32_t>(records.size())};
}

void GetQueueDataByIndex(Twin&, GetQueueTimeByIndexParam& slot) {
    const Workshop* workshop = Find(slot.id);
    // The index comes from the client, so both ends are checked before it is used. A wrong index
    // or an unknown building is answered with an empty slot.
    const bool isUsed = workshop && slot.index >= 0 && slot.index < std::ssize(workshop->goods);
    const ProduceSlotData good =
        isUsed ? workshop->goods[static_cast<std::size_t>(slot.index)] : ProduceSlotData();
    slot.pkey = good.PKeyProduce;
    slot.timeStart = good.StartTime;
    slot.timeEnd = good.FinishTime;
}

/// Whether some workshop passes: a function that is asked with a building's id and answers with 1 or 0.
template <bool (*passes)(Workshop& workshop)>
void Check(Twin&, std::uint64_t& id, std::int32_t& result) {
    // As the test is a template argument, each test yields a plain function of its own that can be
    // registered below. A building that is no workshop gets 0 from each of them.
    Workshop* workshop = Find(id);
    result = workshop && passes(*workshop);
}
bool HasDone(Workshop& workshop) {
    // The front is enough: if it is not done, none behind it is.
    return !workshop.goods.empty() && IsDone(workshop.goods.front());
}
bool IsWorking(Workshop& workshop) {
    return InWork(workshop.goods) != workshop.goods.end();
}
bool IsFull(Workshop& workshop) {
    // The same condition by which Produce refuses, so the client's question and the order agree.
    return std::ssize(workshop.goods) >= workshop.slots;
}

struct ProduceManager : Twin {
    void GetSpeedUpCostC(std::int32_t& /*kind*/, std::uint64_t& left, std::uint32_t& cost) {
        // The same reckoning as in SpeedUp, but with the time the client names; what is really
        // paid follows from the server's own times.
        cost = SpeedUpCost(left);
    }
};

TWIN(ProduceManager) {
    twins.Function("GetSpeedUpCostC", &ProduceManager::GetSpeedUpCostC);
    twins.Function("CheckProtuctOKCS", &Check<HasDone>);
    twins.Function("CheckProtuctingCS", &Check<IsWorking>);
    twins.Function("CheckQueueFullC", &Check<IsFull>);
    twins.Function("GetProductQueue", &GetProductQueue);
    twins.Function("GetQueueDataByIndex", &GetQueueDataByIndex);

    constexpr std::int32_t unread = 0;
    twins.Request("Q_Produce", &Produce,
                  [](Twin& manager, eErrorId result, std::uint64_t id, std::int32_t key) {
                      if (!Granted(result)) return;
                      manager.Call("A_ProduceCS", id, key);
                      manager.Call("UpdateUI", unread);
                  });
    twins.Request("Q_GetProduct", &Fetch, [](Twin& manager, eErrorId result, std::uint64_t id) {
        // The exchange empties the list while it is told, so the next answer does not repeat these
        // things. After a refused fetch it is empty, as Fetch adds to it only when a good is
        // taken.
        for (const auto& [building, thing] : std::exchange(flying, {}))
            manager.Call("AddFlyProduct", building, thing);
        if (Granted(result)) manager.Call("A_GetProductCS", id);
        manager.Call("UpdateUI", unread);
    });
    twins.Request("Q_UnlockSlot", &Unlock, [](Twin& manager, eErrorId result, std::uint64_t) {
        if (Granted(result)) manager.Call("A_UnlockSlotCS", unread);
    });
    twins.Request("Q_SpeedUp", &SpeedUp, [](Twin& manager, eErrorId result, std::uint64_t) {
        if (Granted(result)) manager.Call("UpdateUI", unread);
    });
    // One answer for both kinds of cards: the trailing auto takes whatever arguments the request
    // had. The method is called after a refusal too. It is kept as a bare pointer, which suits the
    // string literals passed here.
    const auto tellCards = [](const char* method) {
        return [method](Twin& manager, eErrorId result, auto...) {
            Granted(result);
            manager.Call(method, unread);
        };
    };
    twins.Request("Q_SpeedingCard_Product", &UseCardsOnProduct, tellCards("A_SpeedingCard_ProductCS"));
    twins.Request("Q_SpeedingCard_Building", &UseCardsOnBuilding, tellCards("A_SpeedingCard_BuildingCS"));
}

}  // namespace

bool IsBusy(std::uint64_t building) {
    // Searches the list itself instead of calling Find. So the question makes no entry, and goods
    // count even while the building is not in use.
    const auto found = std::ranges::find(all, building, &Workshop::building);
    return found != all.end() && !found->goods.empty();
}

}  // namespace workshops
