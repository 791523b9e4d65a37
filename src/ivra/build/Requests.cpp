// What the player may do with buildings: build, move, store, sell, finish, improve, combine, change looks.

#include <algorithm>

#include "data/rows/BuildingsRows.h"
#include "ivra/build/Counts.h"
#include "ivra/core/State.h"
#include "ivra/debug/Commands.h"
#include "ivra/farm/SpeedUp.h"
#include "ivra/farm/animals/Animals.h"
#include "ivra/farm/production/Income.h"
#include "ivra/farm/production/Workshops.h"
#include "ivra/player/Deeds.h"
#include "ivra/player/Profile.h"
#include "ivra/player/things/Cost.h"
#include "ivra/player/things/Effects.h"
#include "ivra/player/things/Money.h"
#include "ivra/tables/Tables.h"
#include "ivra/time/ServerTime.h"
#include "ivra/world/Blocks.h"
#include "ivra/world/BuildingState.h"
#include "ivra/world/Domain.h"
#include "ivra/world/TellAgain.h"
#include "native/Read.h"

namespace {

using namespace buildings;
using BuildingRecords::AvatarData;
using BuildingRecords::BuildingTransform;
using BuildingRecords::GetBuildingLockInfoData;
using Protocol::eCurrencyType;
using Protocol::eErrorId;
using Protocol::eQuestCondition;
using Protocol::eTransformType;

// Gives a record that may be changed. It points into the vector of all buildings, so adding or
// erasing one makes it invalid.
UpdateBuilding* FindOwn(std::uint64_t id) {
    auto& all = TheState().all;
    const auto found = std::ranges::find(all, id, &UpdateBuilding::DomainObjectId);
    return found == all.end() ? nullptr : &*found;
}

// Costs

eErrorId PayFor(const BuildingListList& row) {
    // Everything is gathered into one cost and paid with a single call, so there is one result to
    // pass on.
    Cost cost;
    cost.Add(eCurrencyType::Coin, row.BuildingCoinBuyPrice);
    cost.Add(eCurrencyType::Cash, row.BuildingCashBuyPrice);
    cost.Add(row.BuildingItem01, row.BuildingItem01Amount);
    cost.Add(row.BuildingItem02, row.BuildingItem02Amount);
    cost.Add(row.BuildingItem03, row.BuildingItem03Amount);
    return cost.Pay(eErrorId::Building_ErrItem);
}

// A template because the rows for levels and for combining are different types with the same
// columns. Unlike PayFor it takes up to four items and no cash.
template <class Row>
eErrorId PayForStep(const Row& row) {
    Cost cost{row.BuildingItem01, row.BuildingItem02, row.BuildingItem03, row.BuildingItem04};
    cost.Add(eCurrencyType::Coin, row.BuildingCoinBuyPrice);
    return cost.Pay(eErrorId::Building_ErrItem);
}

// Placing

eErrorId MayHaveOneMore(std::int32_t key) {
    // A maxCount of 0 has two meanings: with a nextLevel it is still locked, without one there is
    // no limit. With a level of 5 and a quantity of 2, a player of level 3 is refused as locked,
    // and one of level 6 who has two is refused for the count. Kinds that need land skip the lock,
    // but a maxCount above 0 still holds for them.
    const GetBuildingLockInfoData info = LockInfo(key);
    const bool needsLand = info.domainBlockGroup > 0;  // who has it may build at any level
    if (needsLand && !info.haveDomainBlock) return eErrorId::Building_DomainGroup;
    if (!needsLand && info.maxCount == 0 && info.nextLevel != 0) return eErrorId::Building_IsLock;
    return info.maxCount == 0 || info.curCount < info.maxCount ? eErrorId::Success
                                                               : eErrorId::Building_CountLimit;
}

/// Puts it there, or says why not.
eErrorId Place(UpdateBuilding& building, const BuildingTransform& to) {
    // All checks come before the position is written, so a refusal leaves the building where it
    // was. Build, Move and the debug command rely on this.
    const Domain* farm = OwnFarm();
    if (!farm) return eErrorId::Building_NoDomain;
    Footprint cells = SizeOf(building.PKeyBuilding);
    cells.corner = {to.x, to.y};
    // Keeps quarter turns within 0 to 3: 5 becomes 1 and -1 becomes 3.
    cells.turn = to.rotation & 3;
    const auto isInTheWay = [&](const UpdateBuilding& other) {
        // The building itself is left out, or it could not be moved by one cell onto part of its
        // old place. Stored ones take no room.
        return other.DomainObjectId != building.DomainObjectId && !IsStored(other) &&
               CellsOf(*farm, other).Meets(cells);
    };
    if (!IsGoodGround(*farm, cells) || std::ranges::any_of(All(), isInTheWay))
        return eErrorId::Building_DomainSpace;
    // Kept relative to the piece of land and not to the farm, so that a building goes along when
    // its land is laid elsewhere.
    building.Position = *land::ToLocal(farm->blocks, cells);
    state::Changed();
    return eErrorId::Success;
}

// Takes away what is seen on the farm; the record in the state is the caller's business.
void Remove(std::uint64_t id) {
    if (const Domain* farm = OwnFarm()) farm->Call("RemoveBuilding", id);
}
void CreateOnFarm(const UpdateBuilding& building) {
    if (const Domain* farm = OwnFarm()) Create(*farm, building);
}

// The order matters: limits, then place, then payment, so that nobody pays for what is refused.
// Until it is pushed, the building is a local one and a refusal leaves no trace of it in the list.
eErrorId Build(Twin&, std::int32_t, std::int32_t key, BuildingTransform to) {
    const auto* row = tables::Find<BuildingListList>(key);
    if (!row) return eErrorId::Building_ErrPKey;
    if (const eErrorId more = MayHaveOneMore(key); more != eErrorId::Success) return more;
    UpdateBuilding built;
    built.PKeyBuilding = row->Pkey;
    if (const eErrorId place = Place(built, to); place != eErrorId::Success) return place;
    if (const eErrorId paid = PayFor(*row); paid != eErrorId::Success) return paid;
    // Counted up before use, so each building gets an id of its own that none before it was given
    // from this counter.
    built.DomainObjectId = ++TheState().lastId;
    // Without a building time it is in use at once and passes over Creating and Done.
    built.Status = row->BuildingTime > 0 ? Creating : InUse;
    built.BeginTime = servertime::Now();
    // The table has seconds, the clock milliseconds: 90 becomes 90000. The cast comes before the
    // product, so that long times don't overflow 32 bits.
    built.FinishTime = built.BeginTime + static_cast<std::uint64_t>(row->BuildingTime) * 1000;
    TheState().all.push_back(built);
    state::Changed();
    // Buildings that take time are counted in Finish instead, so each counts once.
    if (built.Status == InUse) deeds::Did(eQuestCondition::BuildingCount, row->Pkey);
    CreateOnFarm(built);
    return eErrorId::Success;
}

// Serves for moving on the farm as well as for taking out of storage; TakeOut ends here too.
eErrorId Move(Twin&, std::uint64_t id, std::int32_t x, std::int32_t y, std::int32_t rotation) {
    UpdateBuilding* building = FindOwn(id);
    if (!building) return eErrorId::Building_NoObject;
    // Has to be read before Place, which overwrites the position that marks a stored building.
    const bool wasStored = IsStored(*building);
    if (const eErrorId place = Place(*building, {x, y, rotation}); place != eErrorId::Success) return place;
    // What was in storage has no twin yet and gets one; what already stands there just has its
    // twin moved.
    if (wasStored)
        CreateOnFarm(*building);
    else if (const Twin* twin = FindTwinOf(id))
        twin->Call("SetTransformCS", x, y, rotation & 3);
    return eErrorId::Success;
}

// The client names a kind here, not a building, so the first stored one of that kind is taken. An
// unknown key finds none.
eErrorId TakeOut(Twin& world, std::int32_t key, BuildingTransform to) {
    const auto* row = tables::Find<BuildingListList>(key);
    for (const UpdateBuilding& building : All())
        if (row && building.PKeyBuilding == row->Pkey && IsStored(building))
            return Move(world, building.DomainObjectId, to.x, to.y, to.rotation);
    return eErrorId::Building_NoObject;
}

// Checks nothing, and the record stays in the list. The request below asks whether it may be done;
// StoreAll leaves that to its caller.
void PutAway(UpdateBuilding& building) {
    // This place, with its two values of -1, lies on no land and stands for storage.
    building.Position = {0, -1, -1, 0};
    state::Changed();
    Remove(building.DomainObjectId);
}

// Refuses what is already stored, what is still being built or waits to be finished, and what has
// something in it, so that nothing inside gets lost.
eErrorId PutAway(Twin&, std::uint64_t id) {
    UpdateBuilding* building = FindOwn(id);
    if (!building) return eErrorId::Building_NoObject;
    if (IsStored(*building)) return eErrorId::Building_InStorage;
    if (building->Status != InUse) return eErrorId::Building_ErrObjState;
    if (!IsEmpty(*building)) return eErrorId::AnimalProduceManager_HouseHaveAnimal;
    PutAway(*building);
    return eErrorId::Success;
}

// Works for stored buildings too, since it doesn't ask where the building is. A price of 0 or less
// means that it can't be sold.
eErrorId Sell(Twin&, std::uint64_t id) {
    const UpdateBuilding* building = Find(id);
    const auto* row = building ? RowOf(*building) : nullptr;
    if (!row) return eErrorId::Building_NoObject;
    if (building->Status != InUse) return eErrorId::Building_ErrObjState;
    if (row->BuildingSellPrice <= 0) return eErrorId::Building_NotForSale;
    if (!IsEmpty(*building)) return eErrorId::AnimalProduceManager_HouseHaveAnimal;
    // After this the building pointer is no longer valid. The price below comes from the row,
    // which belongs to the table and stays.
    std::erase_if(TheState().all, [&](const auto& one) { return one.DomainObjectId == id; });
    state::Changed();
    money::Add(eCurrencyType::Coin, row->BuildingSellPrice);
    Remove(id);
    return eErrorId::Success;
}

// Time

eErrorId SpeedUp(Twin&, std::uint64_t id) {
    UpdateBuilding* building = FindOwn(id);
    if (!building) return eErrorId::Building_NoObject;
    const std::uint64_t now = servertime::Now();
    // The finish must lie ahead: the times are unsigned, and the difference that is paid for below
    // would otherwise wrap around to a huge one.
    if (building->Status != Creating || building->FinishTime <= now) return eErrorId::Building_NoTimer;
    if (!money::Pay(eCurrencyType::Cash, SpeedUpCost(building->FinishTime - now)))
        return eErrorId::PlayerCurrency_NotEnough;
    // Moved to the present so that the time agrees with the status. The building is then Done and
    // not yet in use: the player still has to finish it.
    building->FinishTime = now;
    SetStatus(*building, Done);
    return eErrorId::Success;
}

// The last step from Creating over Done to InUse. Just here does a building that took time count
// as a deed.
eErrorId Finish(Twin&, std::uint64_t id) {
    UpdateBuilding* building = FindOwn(id);
    if (!building) return eErrorId::Building_NoObject;
    if (building->Status != Done) return eErrorId::Building_ErrObjState;
    SetStatus(*building, InUse);
    deeds::Did(eQuestCondition::BuildingCount, building->PKeyBuilding);
    return eErrorId::Success;
}

// Improving

void MakeAgain(const UpdateBuilding& building) {
    if (IsStored(building)) return;
    Remove(building.DomainObjectId);
    CreateOnFarm(building);
}

// The row that names the present kind as its predecessor is the next level. On the highest one
// there is no such row, and the request fails with Building_ErrPKey.
eErrorId LevelUp(Twin&, std::uint64_t id) {
    UpdateBuilding* building = FindOwn(id);
    if (!building) return eErrorId::Building_NoObject;
    if (building->Status != InUse) return eErrorId::Building_ErrObjState;
    for (const BuildingListLevel& step : tables::Rows<BuildingListLevel>()) {
        if (step.PreBuildingList != building->PKeyBuilding) continue;
        // Asked before paying, so that a step to a missing kind costs nothing.
        if (!tables::Find<BuildingListList>(step.BuildingList)) return eErrorId::Building_ErrPKey;
        if (const eErrorId paid = PayForStep(step); paid != eErrorId::Success) return paid;
        building->PKeyBuilding = step.BuildingList;
        // A chosen look doesn't go along to the next level; 0 is also what SetLook writes when
        // none is chosen.
        building->PKeyBuildingAvatar = 0;
        state::Changed();
        deeds::Did(eQuestCondition::BuildingLevel, building->PKeyBuilding);
        MakeAgain(*building);
        return eErrorId::Success;
    }
    return eErrorId::Building_ErrPKey;
}

// All parts are found before anything is paid or erased, so a missing part leaves everything as it
// was. The first recipe for the wanted kind decides.
eErrorId Combine(Twin&, std::int32_t key) {
    const auto* wanted = tables::Find<BuildingListList>(key);
    for (const BuildingListCombine& recipe : tables::Rows<BuildingListCombine>()) {
        if (!wanted || recipe.BuildingCombine != wanted->Pkey) continue;
        std::vector<std::uint64_t> parts;
        for (const std::int32_t part :
             {recipe.BuildingCost01, recipe.BuildingCost02, recipe.BuildingCost03, recipe.BuildingCost04}) {
            if (part == 0) continue;
            const UpdateBuilding* best = nullptr;  // what is in storage goes first
            // Skips what is already among the parts, so that a recipe asking for the same kind
            // twice takes two buildings. With one in storage and one on the farm, the first round
            // takes the stored one and the second round the other.
            for (const UpdateBuilding& building : All())
                if (building.PKeyBuilding == part && building.Status == InUse &&
                    std::ranges::find(parts, building.DomainObjectId) == parts.end() &&
                    (!best || (IsStored(building) && !IsStored(*best))))
                    best = &building;
            if (!best) return eErrorId::Building_NoObject;
            parts.push_back(best->DomainObjectId);
        }
        if (const eErrorId paid = PayForStep(recipe); paid != eErrorId::Success) return paid;
        // The parts are kept as ids and not as pointers, because each erase moves the records
        // behind it.
        for (const std::uint64_t part : parts) {
            std::erase_if(TheState().all, [&](const auto& one) { return one.DomainObjectId == part; });
            Remove(part);
        }
        // The new building goes into storage, so no free ground is needed for it.
        Store(wanted->Pkey);
        return eErrorId::Success;
    }
    return eErrorId::Building_ErrPKey;
}

// Looks

eErrorId SetLook(Twin&, std::uint64_t id, std::int32_t key) {
    // A key of 0 takes the chosen look off again. Any other has to belong to the group of this
    // building and to be one that the player has.
    UpdateBuilding* building = FindOwn(id);
    const auto* row = building ? RowOf(*building) : nullptr;
    if (!row) return eErrorId::Building_NoObject;
    const auto* look = tables::Find<BuildingListAvatar>(key);
    if (key != 0 && (!look || look->AvatarGroup != row->AvatarGroup || !HasLook(*look)))
        return eErrorId::Building_IsLock;
    building->PKeyBuildingAvatar = look ? look->Pkey : 0;
    state::Changed();
    MakeAgain(*building);
    return eErrorId::Success;
}

// What the client hears

/// Why it couldn't be done.
void Refuse(eErrorId result, std::uint64_t building) {
    constexpr std::int32_t noRoom = 1723001, notEnough = 1723002, noMore = 1723003, notNow = 1723004,
                           notEmpty = 1810282, isInhabited = 1749036;
    const auto text = [&] {
        switch (result) {
            case eErrorId::Building_DomainSpace:
                return noRoom;
            case eErrorId::PlayerCurrency_NotEnough:
            case eErrorId::Building_ErrItem:
                return notEnough;
            case eErrorId::Building_CountLimit:
            case eErrorId::Building_IsLock:
            case eErrorId::Building_DomainGroup:
                return noMore;
            // One error covers all that IsEmpty asks about. Animals get a text of their own; a
            // busy workshop or waiting income gets the other.
            case eErrorId::AnimalProduceManager_HouseHaveAnimal:
                return animals::IsInhabited(building) ? isInhabited : notEmpty;
            default:
                return notNow;
        }
    };
    // Without the window manager nothing is shown, but the refusal stands.
    if (const Twin* windows = FindTwin("UIManagerC")) windows->Call("CenterMsgByPkey", text());
}

/// The building is the one that was asked for; 0 for none yet.
bool Succeeded(eErrorId result, std::uint64_t building = 0) {
    // Success does nothing here, so an answer goes on with its own news just when this is true; a
    // refusal has been dealt with by then.
    if (result == eErrorId::Success) return true;
    TellAgain(building);
    Refuse(result, building);
    return false;
}

void TellStorage(Twin& world) {
    world.Call("UpdateBuildingStorageUI", std::int32_t{0});
}

TWIN_FUNCTIONS(World, Buildings) {
    // Each request has its action and an answer that gets the result, followed by the arguments of
    // the request. Answers that don't need those swallow them with auto.
    twins.Request("Q_Building", &Build, [](Twin& world, eErrorId result, auto...) {
        if (!Succeeded(result)) return;
        world.Call("A_BuildingCS", std::int32_t{0});
        world.Call("UpdateBuildingCreateUI", std::int32_t{0});
    });
    twins.Request("TakeOutBuilding", &TakeOut, [](Twin& world, eErrorId result, auto...) {
        if (Succeeded(result)) TellStorage(world);
    });
    // Moving shares this with storing and selling, since a move can bring a building out of
    // storage and a sale can take one from there.
    const auto tellStorage = [](Twin& world, eErrorId result, std::uint64_t id, auto...) {
        if (Succeeded(result, id)) TellStorage(world);
    };
    twins.Request("Q_Move", &Move, tellStorage);
    twins.Request("Q_Storage", &PutAway, tellStorage);
    twins.Request("Q_Remove", &Sell, tellStorage);
    const auto tellRefusal = [](Twin&, eErrorId result, std::uint64_t id) { Succeeded(result, id); };
    twins.Request("Q_SpeedUp_Building", &SpeedUp, tellRefusal);
    twins.Request("Q_Finish", &Finish, tellRefusal);
    // A new level and a new look are answered alike: in both cases the twin has been made again.
    const auto tellLevel = [](Twin& world, eErrorId result, std::uint64_t id, auto...) {
        if (Succeeded(result, id)) world.Call("A_LevelUpCS", id);
    };
    twins.Request("Q_LevelUp", &LevelUp, tellLevel);
    twins.Request("Q_SetAvatar", &SetLook, tellLevel);
    twins.Request("Q_Combine", &Combine, [](Twin& world, eErrorId result, auto...) {
        if (!Succeeded(result)) return;
        TellStorage(world);
        world.Call("UpdateBuildingCreateUI", std::int32_t{0});
    });
    // There is nothing to decide: the request always succeeds and its answer opens the window.
    twins.Request(
        "Q_AvatarStorage", +[](Twin&) { return eErrorId::Success; },
        [](Twin& world, eErrorId) { world.Call("ShowUIBuildingAvatar", std::int32_t{1}); });
}

/// `build KEY X Y TURNS` puts a finished building there, for nothing.
const Command build("build", [](const Words& words) {
    const auto* row = tables::Find<BuildingListList>(NumberAt(words, 1));
    if (!row) return;
    UpdateBuilding built;
    built.PKeyBuilding = row->Pkey;
    // The ground has to be good and free as for any building, but limits, price and building time
    // are passed over and no deed is counted.
    if (!Succeeded(Place(built, {NumberAt(words, 2), NumberAt(words, 3), NumberAt(words, 4)}))) return;
    built.DomainObjectId = ++TheState().lastId;
    built.Status = InUse;
    TheState().all.push_back(built);
    CreateOnFarm(built);
});

// Things that are buildings or looks

const Effect effects[] = {
    {eTransformType::Building,
     [](std::int32_t key, std::int32_t) {
         // Goes into storage without a look at the limits, which are asked about when the player
         // builds.
         const auto* row = tables::Find<BuildingListList>(key);
         if (!row) return eErrorId::Building_ErrPKey;
         Store(row->Pkey);
         // The building is stored even while there is no world to tell about it.
         if (Twin* world = FindTwin("World")) {
             world->Call("AddBuildStorageRedPointCS", row->Pkey);
             TellStorage(*world);
         }
         return eErrorId::Success;
     }},
    {eTransformType::BuildingAvatar,
     [](std::int32_t key, std::int32_t) {
         const auto* look = tables::Find<BuildingListAvatar>(key);
         // A look that is already there is refused, so each key is in the list once.
         if (!look || HasLook(*look)) return eErrorId::Building_ErrPKey;
         TheState().looks.push_back(look->Pkey);
         state::Changed();
         return eErrorId::Success;
     }},
};

}  // namespace

// Empty means no animals living in it, no workshop at work and no income waiting. PutAway, Sell
// and the land editors ask this before a building goes.
bool buildings::IsEmpty(const UpdateBuilding& building) {
    const std::uint64_t id = building.DomainObjectId;
    return !animals::IsInhabited(id) && !workshops::IsBusy(id) && !income::IsWaiting(id);
}

void buildings::StoreAll(const std::function<bool(const UpdateBuilding&)>& which) {
    // Putting away changes the position and leaves the vector as it is, so the loop may go on
    // meanwhile. Whether the buildings are empty has to be settled before.
    for (UpdateBuilding& building : TheState().all)
        if (!IsStored(building) && which(building)) PutAway(building);
}
