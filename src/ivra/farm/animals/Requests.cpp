// What the player does with animals, and what the client knows of them.

#include <algorithm>

#include "data/rows/BuildingsRows.h"
#include "data/rows/ProductionRows.h"
#include "data/rows/SystemRows.h"
#include "ivra/core/Library.h"
#include "ivra/core/Network.h"
#include "ivra/core/State.h"
#include "ivra/core/Twin.h"
#include "ivra/farm/SpeedUp.h"
#include "ivra/farm/animals/Animals.h"
#include "ivra/player/Deeds.h"
#include "ivra/player/Profile.h"
#include "ivra/player/Progress.h"
#include "ivra/player/things/Drops.h"
#include "ivra/player/things/Items.h"
#include "ivra/player/things/Money.h"
#include "ivra/session/Village.h"
#include "ivra/tables/Tables.h"
#include "ivra/time/ServerTime.h"
#include "ivra/world/Buildings.h"
#include "native/Read.h"

namespace {

using animals::House;
using Protocol::eCurrencyType;
using Protocol::eErrorId;
using Protocol::eQuestCondition;

// Who is where

/// Tells the world, before the answer to the request.
template <class... T>
void Tell(const char* method, const T&... values) {
    // The values are copied, as the caller's may be gone by then. Whether the player is home and
    // connected is asked when the call runs, not when it is queued.
    library::Later([method, values...] {
        const Twin* world = FindTwin("World");
        if (world && village::IsHome() && network::IsConnected()) world->Call(method, values...);
    });
}
void Tell(const AnimalData& animal) {
    Tell("UpdateAnimalCS", animal);
}

/// Those whose house the client has made: an animal can't be placed without.
void TellAll(Twin&) {
    for (const AnimalData& animal : animals::All())
        if (buildings::FindTwinOf(animal.LiveHouseId)) Tell(animal);
}

AnimalHouseData RecordOf(std::uint64_t id) {
    AnimalHouseData record;
    const House* house = animals::FindHouse(id);
    // An id that is no usable animal house gives a record of defaults.
    if (!house) return record;
    record.AnimalHouseId = id;
    record.DomainId = TheProfile().village.FarmId;
    // Not null here: FindHouse has already found this building.
    record.PkeyAnimalHouse = buildings::Find(id)->PKeyBuilding;
    record.OwnerId = TheProfile().data.PlayerId;
    record.SlotCount = static_cast<std::int8_t>(house->slots);
    record.AnimalList = house->in;
    // Counts what isn't empty: with seven zeros among the ten slots, three animals live here.
    record.AnimalCount =
        static_cast<std::int8_t>(house->in.size() - std::ranges::count(house->in, std::int32_t{0}));
    return record;
}

/// The player's houses make a ring.
std::uint64_t NextHouse(std::uint64_t from, std::int32_t way) {
    std::vector<std::uint64_t> ring;
    for (const UpdateBuilding& building : buildings::All())
        if (animals::FindHouse(building.DomainObjectId)) ring.push_back(building.DomainObjectId);
    const auto found = std::ranges::find(ring, from);
    // A house that isn't in the ring has no neighbour, and the answer is 0.
    if (found == ring.end()) return 0;
    const std::size_t place = static_cast<std::size_t>(found - ring.begin());
    // A step back is a step of size - 1 forward, which avoids going below 0: in a ring of three,
    // back from place 0 is (0 + 2) % 3 = 2. A `way` of 0 goes forward, and a single house leads to
    // itself.
    return ring[(place + (way < 0 ? ring.size() - 1 : 1)) % ring.size()];
}

TWIN_FUNCTIONS(Building, Animals) {
    // The plus turns the lambda into a function pointer, from which `Function` can deduce the
    // parameter types. Ids come in and results go out through the references.
    twins.Function(
        "IsAnimalHouse",
        +[](Twin&, std::uint64_t& id, std::int32_t& isOne) { isOne = animals::FindHouse(id) != nullptr; });
    twins.Function(
        "GetAnimalHouseData",
        +[](Twin&, std::uint64_t& id, AnimalHouseData& house) { house = RecordOf(id); });
    twins.Function(
        "GetAnimalData", +[](Twin&, std::int32_t& id, AnimalData& data) {
            const AnimalData* animal = animals::Find(id);
            data = animal ? *animal : AnimalData();
        });
    twins.Function(
        "GetNextAnimalHouseID",
        +[](Twin&, std::uint64_t& id, std::uint64_t& next, std::int32_t& way) { next = NextHouse(id, way); });
}

// Moving in

/// Now and then another one comes than the contract says.
std::int32_t WhoComes(const AnimalList& wanted) {
    constexpr std::int32_t percent = 10;
    // The variation must have a row of its own; otherwise there is no draw and the wanted kind
    // comes.
    return tables::Find<AnimalList>(wanted.Variation) && drops::Happens(percent) ? wanted.Variation
                                                                                 : wanted.Pkey;
}

// Handed from PutIn to TellPutIn, as an answer gets only the result and the values of the request,
// and the new id is in neither.
std::int32_t newcomer = 0;  // until the answer tells

// The parameters of a rule describe the block that the client sends, so values that aren't used
// must stay in the list, in their place. Here the checks come before any change, and a refusal
// leaves the animals and the items as they were.
eErrorId PutIn(Twin&, std::uint64_t, std::int32_t kind, std::uint64_t id) {
    House* house = animals::FindHouse(id);
    if (!house) return eErrorId::AnimalProduceManager_AnimalHouseNotExist;
    const auto* row = tables::Find<AnimalList>(kind);
    // Kinds with a variation flag can't be asked for; one can still come in place of the wanted
    // kind, through WhoComes.
    if (!row || row->VariationFlag != 0) return eErrorId::AnimalProduceManager_GetTableDataAnimalListFail;
    if (static_cast<std::int32_t>(TheProfile().data.Level) < row->LevelLimit)
        return eErrorId::Plant_Q_Planting_PlayerLevelNotEnough;
    if (items::Count(row->Animalcontract) < 1) return eErrorId::PlayerItem_NotEnough;
    // Moves in before the contract is taken, so a full house costs nothing.
    newcomer = animals::MoveIn(*house, WhoComes(*row));
    if (newcomer == 0) return eErrorId::AnimalProduceManager_AnimalCountInHouseReachMax;
    items::Take(row->Animalcontract, 1);
    Tell(*animals::Find(newcomer));
    // Counts the kind that was asked for, even if its variation came.
    deeds::Did(eQuestCondition::AnimalProduceStart, row->Pkey);
    return eErrorId::Success;
}

void TellPutIn(Twin& world, eErrorId result, std::uint64_t, std::int32_t, std::uint64_t house) {
    // Null after a refusal, and the client then gets 0 for both the id and the flag.
    const AnimalData* animal = result == eErrorId::Success ? animals::Find(newcomer) : nullptr;
    // Looks up the kind that really came, which may differ from the one in the request.
    const auto* row = animal ? tables::Find<AnimalList>(animal->PkeyAnimal) : nullptr;
    world.Call("Pass_A_PutAnimalToHouseCS", house, result, animal ? animal->AnimalId : 0,
               row ? row->VariationFlag : 0);
    if (animal) world.Call("Pass_N_UpdateAnimalInHouseCS", std::int32_t{0});
}

eErrorId AddSlot(Twin&, std::uint64_t id) {
    constexpr std::int32_t slotPrices = 2;
    House* house = animals::FindHouse(id);
    if (!house) return eErrorId::AnimalProduceManager_AnimalHouseNotExist;
    const auto* row = tables::Find<VariableIntegerintArray>(slotPrices);
    const auto prices = row ? row->Value.GetArray<std::int32_t>() : std::nullopt;
    // The number of open slots is also the index of the next one's price: with two open, the third
    // entry is due. Opening ends where either the prices or the slots of the house run out.
    const auto next = static_cast<std::size_t>(house->slots);
    if (!prices || next >= std::min(prices->size(), house->in.size()))
        return eErrorId::AnimalProduceManager_AnimalSlotCountReachMax;
    // Paying is the last check, so money goes only when the slot does open.
    if (!money::Pay(eCurrencyType::Cash, (*prices)[next])) return eErrorId::PlayerCurrency_NotEnough;
    ++house->slots;
    state::Changed();
    return eErrorId::Success;
}

// Time

eErrorId SpeedUp(Twin&, std::uint64_t, std::int32_t id) {
    AnimalData* animal = animals::Find(id);
    if (!animal) return eErrorId::AnimalProduceManager_AnimalNotExist;
    const std::uint64_t now = servertime::Now(), finish = animals::FinishOf(*animal);
    // Must come before the subtraction below, which is unsigned and would wrap to a huge wait for
    // a finished product.
    if (finish <= now) return eErrorId::AnimalProduceManager_AnimalProduceIsFinish;
    // Each five minutes that have begun cost one: 1 ms left costs 1, and five minutes and 1 ms
    // cost 2.
    if (!money::Pay(eCurrencyType::Cash, SpeedUpCost(finish - now)))
        return eErrorId::PlayerCurrency_NotEnough;
    animals::Hasten(*animal, finish - now);
    Tell(*animal);
    return eErrorId::Success;
}

/// Cards are for the house: all who live there have their product sooner.
eErrorId UseCards(Twin&, std::uint64_t id, std::int32_t card, std::uint16_t count) {
    // Gathered before any card is used up, so none is spent on a house where nobody waits. The
    // pointers hold only while no animal is added or removed, so do neither before the last loop.
    std::vector<AnimalData*> waiting;
    for (AnimalData& animal : animals::All())
        if (animal.LiveHouseId == id && animals::FinishOf(animal) > servertime::Now())
            waiting.push_back(&animal);
    if (waiting.empty()) return eErrorId::AnimalProduceManager_AllAnimalInHouseProduceFinish;
    // None also for a card of another kind or a count of 0, which the client sees as not having
    // enough.
    const auto saved = speedcards::Use(card, count, speedcards::Animals);
    if (!saved) return eErrorId::PlayerItem_NotEnough;
    for (AnimalData* animal : waiting) {
        // The time isn't shared out: a card of ten minutes saves each animal ten minutes, or what
        // it has left.
        animals::Hasten(*animal, *saved);
        Tell(*animal);
    }
    return eErrorId::Success;
}

// Gathering

/// False when there is no room for what it gives.
bool GatherFrom(AnimalData& animal, const AnimalList& row) {
    std::vector<ItemData> things{{row.RewardId, static_cast<std::uint16_t>(row.RewardNum)}};
    if (row.ExtraItemId != 0 && row.ExtraItemNum > 0)
        things.push_back({row.ExtraItemId, static_cast<std::uint16_t>(row.ExtraItemNum)});
    // Asks for the product and the extra together, so either both are given or neither is, and the
    // harvest isn't used up.
    if (!items::HaveRoom(things)) return false;
    items::Add(things);
    const auto experience = static_cast<std::uint32_t>(std::max(row.GetXp, 0));
    AddPlayerExp(experience);
    professions::AddExp(static_cast<std::int32_t>(Protocol::eProfessionType::Farming), 1);
    deeds::Did(eQuestCondition::HarvestItem, row.RewardId, row.RewardNum);
    // Without an extra, the client gets the values of an empty ItemData.
    const ItemData extra = things.size() > 1 ? things[1] : ItemData();
    Tell("Pass_A_GatherProductListCS",
         AnimalProductResult{things[0].PKeyItem, things[0].Num, experience, extra.PKeyItem, extra.Num});
    // Counts down first: an animal with 3 left goes to 2 and begins anew, one with 1 goes to 0 and
    // doesn't.
    if (--animal.RemainHarvestNum > 0) {
        animals::BeginAnew(animal);
        Tell(animal);
    }
    return true;
}

eErrorId Gather(Twin&, std::uint64_t, std::uint64_t id) {
    const House* house = animals::FindHouse(id);
    if (!house) return eErrorId::AnimalProduceManager_AnimalHouseNotExist;
    bool hasGathered = false;
    // Loops over a copy, as MoveOut empties slots of the house on the way.
    for (const std::int32_t animalId : std::array(house->in)) {
        AnimalData* animal = animals::Find(animalId);
        const auto* row = animal ? tables::Find<AnimalList>(animal->PkeyAnimal) : nullptr;
        // Passes over empty slots, for which Find gives null, and animals whose product isn't
        // there yet.
        if (!row || animals::FinishOf(*animal) > servertime::Now()) continue;
        // Stops at the first product that doesn't fit. What was gathered before stays gathered, so
        // the request then counts as a success.
        if (!GatherFrom(*animal, *row)) return hasGathered ? eErrorId::Success : eErrorId::PlayerItem_Full;
        hasGathered = true;
        if (animal->RemainHarvestNum > 0) continue;
        // `animal` points to a removed entry after this; only the id may be used.
        animals::MoveOut(animalId);
        Tell("RemoveAnimalCS", animalId);
    }
    return hasGathered ? eErrorId::Success : eErrorId::AnimalProduce_GatherProduct_NoProductCanGet;
}

// Rules queue their Tell calls while they run, and the answer is queued only after they return.
// The client so hears of changed animals before the result.
TWIN_FUNCTIONS(World, Animals) {
    twins.Function("CreateAnimalsByNetDataC", &TellAll);
    twins.Request("Q_PutAnimalToHouse", &PutIn, &TellPutIn);
    twins.Request("Q_AddAnimalSlotToHouse", &AddSlot, [](Twin& world, eErrorId result, std::uint64_t) {
        world.Call("Pass_A_AddAnimalSlotToHouseCS", result);
        // Sent only when a slot was really added; after a refusal the client gets the result
        // alone.
        if (result == eErrorId::Success) world.Call("Pass_N_UpdateAnimalHouseCS", std::int32_t{0});
    });
    twins.Request("Q_SpeedUpProduce", &SpeedUp,
                  [](Twin& world, eErrorId result, std::uint64_t, std::int32_t animal) {
                      world.Call("Pass_A_SpeedUpProduceCS", animal, result, std::uint32_t{0});
                  });
    // This answer needs none of the request's values, so `auto...` takes and ignores them.
    twins.Request("Q_SpeedingCard", &UseCards,
                  [](Twin& world, eErrorId result, auto...) { world.Call("Pass_A_SpeedingCardCS", result); });
    twins.Request("Q_GatherProduct", &Gather,
                  [](Twin& world, eErrorId result, std::uint64_t, std::uint64_t house) {
                      world.Call("Pass_A_GatherProductCS", house, result);
                  });
}

}  // namespace
