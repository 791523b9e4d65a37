// A fishing session: tools, cast, bite, fight, catch. Each water gives so many fish a day.

#include <algorithm>
#include <map>

#include "data/rows/BuildingsRows.h"
#include "data/rows/ItemsRows.h"
#include "data/rows/ProductionRows.h"
#include "data/rows/SystemRows.h"
#include "ivra/core/Cache.h"
#include "ivra/core/Network.h"
#include "ivra/core/RecordJson.h"
#include "ivra/core/State.h"
#include "ivra/core/Twin.h"
#include "ivra/debug/Commands.h"
#include "ivra/player/Deeds.h"
#include "ivra/player/Profile.h"
#include "ivra/player/Progress.h"
#include "ivra/player/people/Help.h"
#include "ivra/player/things/Drops.h"
#include "ivra/player/things/Items.h"
#include "ivra/session/Entry.h"
#include "ivra/session/Village.h"
#include "ivra/tables/Tables.h"
#include "ivra/time/ServerTime.h"
#include "native/Read.h"
#include "protocol/records/farm/FishingRecords.h"

namespace {

using FishingRecords::sFishingPointPacket;
using FishingRecords::sFishingResult;
using Protocol::eErrorId;
using Protocol::eFishingCastingRangeType;
using Protocol::eHelpActionType;

// What is saved of the player's fishing. The rod is a row of FishingRod and the lure an item key,
// 0 for none. The day and the catches belong together: Left empties the list as soon as the day is
// no longer today.
struct Angler {
    std::int32_t rod = 0, lure = 0;
    std::uint64_t day = 0;                       // of the catches
    std::map<std::int32_t, std::int32_t> taken;  // by group of the water; below 0 in others' villages
};
Angler angler;

/// From the cast to the catch.
struct Session {
    // Kept from Q_Begin on, so that Land counts the catch under the same group whose count was
    // checked before the cast.
    std::int32_t group = 0;
    const FishingDrop* water = nullptr;  // null while nobody fishes
    const FishingList* fish = nullptr;   // once it has been struck
};
Session session;
// A row key of FishingList, good for one bite: Q_FishHooked uses it and puts it back to 0, which
// leaves the choice to Bite.
std::int32_t nextFish = 0;  // what a script wants

// Tools

constexpr std::int32_t firstRod = 1, rowsOfTable = 1'000'000;

/// The first rod is everybody's.
const state::Part keptFishing(
    "fishing",
    [] {
        return Json{
            {"rod", angler.rod}, {"lure", angler.lure}, {"day", angler.day}, {"taken", ToJson(angler.taken)}};
    },
    [](const Json& json) {
        // The defaults are set before the saved fields are read over them, so nothing of an
        // earlier player stays in memory. A cast under way ends too, as a session isn't saved.
        angler = {.rod = firstRod, .day = servertime::Today()};
        session = {};
        FromJson(json, "rod", angler.rod);
        FromJson(json, "lure", angler.lure);
        FromJson(json, "day", angler.day);
        FromJson(json, "taken", angler.taken);
    });

/// 0 without one.
std::int32_t RodKey() {
    // The angler may hold the short number that Use keeps, so the full key is taken from the row.
    // That is the form which the cache, the profile and the others get.
    const auto* row = tables::Find<FishingRod>(angler.rod);
    return row ? row->Pkey : 0;
}

// Puts the tools where the game reads them. It has to run after each change of rod or lure, or the
// next cast would show the old ones.
void WriteTools() {
    cache::SetInt("Fishing_Rod", RodKey());
    cache::SetInt("Fishing_Lure", angler.lure);
}

/// Who comes to the water casts at once.
const entry::Ready tellsTools(&WriteTools);

/// So that everybody sees it.
void ShowRod() {
    // The profile holds the full key and not the short one of the angler, which is why
    // Q_GetToolConfig can compare it with RodKey.
    TheProfile().looks.Avatar.FishingRodPKey = RodKey();
    state::Changed();
    network::Send(Protocol::Outer::Refresh::ePacketId::N_RefreshFishingRod, RodKey());
}

// A 0 leaves that tool as it is, which lets SetRod and SetLure share this with Q_SetToolConfig.
// Both tools are checked before either is changed, so a refusal leaves the pair as it was.
eErrorId Use(std::int32_t rod, std::int32_t lure) {
    const auto* row = tables::Find<FishingRod>(rod);
    if (rod != 0 && (!row || !unlocks::Has(row->UnlockResourse))) return eErrorId::PlayerItem_NotFound;
    if (lure != 0 && items::Count(lure) == 0) return eErrorId::PlayerItem_NotEnough;
    // Only the remainder is kept: a key of 5000002 becomes 2, and RodKey finds the full one again.
    if (rod != 0) angler.rod = rod % rowsOfTable;
    if (lure != 0) angler.lure = lure;
    state::Changed();
    if (rod != 0) ShowRod();
    return eErrorId::Success;
}

/// With none left on the hook, the next one that the player gets goes there.
const deeds::Counter lures([](Protocol::eQuestCondition what, std::int32_t key, std::int64_t) {
    // A lure that the player still has stays on the hook, whatever else they get.
    if (what != Protocol::eQuestCondition::ItemGain || items::Count(angler.lure) > 0) return;
    const auto* item = tables::Find<Itemlist>(key);
    if (!item || item->TransformType != static_cast<std::int32_t>(Protocol::eTransformType::Lure)) return;
    angler.lure = item->Pkey;
    state::Changed();
    // No request is being answered here, so Updated won't write the cache and it must be done at
    // once.
    WriteTools();
});

// The water

/// That of a land block, or the village's own.
struct Water {
    // The key is that of the block or of the scene and goes back to the game in PointOf. Catches
    // are counted by group, so all blocks of one group use up the same daily number.
    std::int32_t pkey = 0, group = 0, timesADay = 0;
    const FishingDrop* drop = nullptr;  // null: there is none
};

Water Of(const DomainBlockList& block) {
    return {block.Pkey, block.GroupId, block.FishingTimes, tables::Find<FishingDrop>(block.FishingDrop)};
}

/// The village's own stands behind all groups of land.
Water OfVillage() {
    // Q_Begin asks for this water with 0, yet it is counted as 1000 at home and -1000 elsewhere.
    // With 0 the two counts would fall together, since -0 is 0.
    constexpr std::int32_t group = 1000;
    const SceneList* scene = village::Scene();
    if (!scene) return {};
    return {scene->Pkey, group, scene->FishingTimes, tables::Find<FishingDrop>(scene->FishingDrop)};
}

// Asked by block key, while WaterOf is asked by group; 0 means the village's own water in both. An
// unknown block gives a Water without a drop, which callers take for no water.
Water WaterAt(std::int32_t block) {
    if (block == 0) return OfVillage();
    const auto* row = tables::Find<DomainBlockList>(block);
    return row ? Of(*row) : Water();
}

Water WaterOf(std::int32_t group) {
    if (group == 0) return OfVillage();
    // Several blocks can share a group. The first one that has a drop stands for all of them, and
    // its row also says how many fish a day there are.
    for (const DomainBlockList& row : tables::Rows<DomainBlockList>())
        if (row.GroupId == group && row.FishingDrop != 0) return Of(row);
    return {};
}

// Two counts live in one map: group 3 is found at 3 at home and at -3 as a guest. This needs
// groups above 0.
std::int32_t PlaceInList(std::int32_t group, bool isHome) {
    return isHome ? group : -group;
}

/// Catches of today.
std::int32_t Left(const Water& water, bool isHome = village::IsHome()) {
    // The day turns here, when somebody first asks, and not by a timer. The counts at home and as
    // a guest are emptied together.
    if (angler.day != servertime::Today()) {
        angler.day = servertime::Today();
        angler.taken.clear();
    }
    const auto taken = angler.taken.find(PlaceInList(water.group, isHome));
    // With 5 a day and 2 taken, 3 are left. The floor of 0 matters when more has been taken than
    // the row now allows.
    return std::max(water.timesADay - (taken == angler.taken.end() ? 0 : taken->second), 0);
}

sFishingPointPacket PointOf(const Water& water) {
    sFishingPointPacket point;
    point.PKeyPlace = water.pkey;
    // Home or guest is named here for each count, as the game shows both wherever the player
    // stands.
    point.OwnerCount = Left(water, true);
    point.GuestCount = Left(water, false);
    point.NextResetTime = servertime::Tomorrow();
    return point;
}

// Fish

/// Some bite only from a better rod on, and twice as often with the lure that they like. Both stand in pairs
/// of columns: the fish, and what each of them wants.
bool Wants(const NArray& fish, const NArray& wanted, std::int32_t item, std::int32_t& what) {
    // The columns are matched by position: with fish 11, 12 and wants 1, 3, item 12 gives 3.
    // Surplus entries of the longer column are passed over, and without a match the caller's value
    // stays untouched.
    const auto all = fish.GetArray<std::int32_t>(), each = wanted.GetArray<std::int32_t>();
    if (!all || !each) return false;
    for (std::size_t i = 0; i < std::min(all->size(), each->size()); ++i)
        if ((*all)[i] == item) {
            what = (*each)[i];
            return true;
        }
    return false;
}

// Drops name items, but the fight and the rewards need the row of FishingList; the first that
// yields the item is taken.
const FishingList* FishOf(std::int32_t item) {
    for (const FishingList& fish : tables::Rows<FishingList>())
        if (fish.Item == item) return &fish;
    return nullptr;
}

const FishingList* Bite(const FishingDrop& water) {
    // Each fish stands in this list as often as it weighs, so an even draw from the list is a
    // weighted one. Weights of 10 and 5 give chances of 2 to 1; if the second likes the lure, it
    // stands there 10 times as well and the chances are equal.
    std::vector<const FishingList*> fish;
    for (const DropList* drop : drops::Of(water.DefaultDropId)) {
        std::int32_t rod = 0, lure = 0;
        // A fish that the rod column doesn't name bites on any rod.
        if (Wants(water.RodAdd, water.RodAddNum, drop->DropItemId, rod) && angler.rod < rod) continue;
        const bool likesIt =
            Wants(water.LureAdd, water.LureAddNum, drop->DropItemId, lure) && lure == angler.lure;
        if (const FishingList* found = FishOf(drop->DropItemId))
            fish.insert(fish.end(), static_cast<std::size_t>(drop->DropWeight * (likesIt ? 2 : 1)), found);
    }
    // The list is empty when no drop suits the rod or none has a row in FishingList. The null then
    // makes Q_FishHooked refuse.
    return fish.empty() ? nullptr : fish.at(drops::Below(static_cast<std::int32_t>(fish.size())));
}

/// In grams. A perfect cast brings a heavy one.
std::int32_t Weigh(const FishingList& fish, eFishingCastingRangeType grade) {
    const auto range = fish.WeightRange.GetArray<std::int32_t>();
    if (!range || range->size() < 2) return 0;
    // For a range of 300 to 900 the span is 600. A cast in the centre adds 200 and weighs 500 to
    // 900, an inner one adds 100 and weighs 400 to 900. The random part shrinks by the bonus, so
    // the upper end is never passed. A range that runs backwards weighs its first number.
    const std::int32_t least = (*range)[0], span = std::max((*range)[1] - least, 0);
    const std::int32_t bonus = grade == eFishingCastingRangeType::Center  ? span / 3
                               : grade == eFishingCastingRangeType::Inner ? span / 6
                                                                          : 0;
    return least + bonus + drops::Below(span - bonus + 1);
}

// The session

struct FishingManager : Twin {
    void CheckFishingPoint(std::int32_t& key, std::int32_t& isAllowed) {
        const Water water = WaterAt(key);
        isAllowed = water.drop && Left(water) > 0;
    }
    void GetFishingPointDataC(std::int32_t& key, sFishingPointPacket& point, std::int32_t& isKnown) {
        const Water water = WaterAt(key);
        // The point is filled only for known water; otherwise the caller's record stays as it
        // came.
        isKnown = water.drop != nullptr;
        if (isKnown) point = PointOf(water);
    }

    eErrorId Q_GetToolConfig() {
        // A lure that has run out is dropped here, so that Updated writes 0 for it into the cache.
        if (angler.lure != 0 && items::Count(angler.lure) == 0) angler.lure = 0;
        if (TheProfile().looks.Avatar.FishingRodPKey != RodKey())
            ShowRod();  // nobody has chosen the first one
        return eErrorId::Success;
    }
    eErrorId Q_SetToolConfig(std::int32_t rod, std::int32_t lure) { return Use(rod, lure); }
    eErrorId SetRod(std::int32_t rod) { return Use(rod, 0); }
    eErrorId SetLure(std::int32_t lure) { return Use(0, lure); }

    eErrorId Q_Begin(std::uint64_t, std::int32_t group) {
        // The old session goes first, so a refused start leaves nothing that Q_FishHooked could go
        // on with.
        session = {};
        const Water water = WaterOf(group);
        if (!water.drop || Left(water) == 0) return eErrorId::PlayerItem_NotFound;
        // A guest's catch also costs one of the day's helps, which Land gives, so one must be left
        // before the cast.
        if (!village::IsHome() && help::Left(eHelpActionType::Fishing) == 0)
            return eErrorId::PlayerItem_NotFound;
        // The lure is only looked for here. It is taken at the bite, so cancelling before that
        // costs nothing.
        if (angler.rod == 0 || items::Count(angler.lure) == 0) return eErrorId::PlayerItem_NotEnough;
        session = {water.group, water.drop};
        return eErrorId::Success;
    }
    void Q_Cancel() { session = {}; }

    /// What it takes is taken now, whether the fish stays or not.
    eErrorId Q_FishHooked(eFishingCastingRangeType castGrade) {
        // Needs a begun session with nothing on the hook yet, so one cast can't use up two lures
        // or draw twice.
        if (!session.water || session.fish) return eErrorId::PlayerItem_NotFound;
        // Taking the last lure leaves its key in the angler, so Bite still favours the fish that
        // like it.
        if (!items::Take(angler.lure, 1)) return eErrorId::PlayerItem_NotEnough;
        const auto* wanted = tables::Find<FishingList>(std::exchange(nextFish, 0));
        session.fish = wanted ? wanted : Bite(*session.water);
        grade = castGrade;
        return session.fish ? eErrorId::Success : eErrorId::PlayerItem_NotFound;
    }

    /// Plain fish come by themselves: theirs is landed with 0, while any other's is lost.
    eErrorId Q_Finish(std::int32_t success) {
        // The session ends before anything is checked, so a second request for the same fish finds
        // none, even after a refusal.
        const Session done = std::exchange(session, {});
        if (!done.fish || (done.fish->SpecialFish != 0 && !success)) return eErrorId::PlayerItem_NotFound;
        // Paid after all other checks and before Land, so whoever can't pay gets nothing; the lure
        // is gone all the same.
        if (!actionpoints::Pay(done.water->ConsumeAp)) return eErrorId::PlayerItem_NotEnough;
        Land(done);
        return eErrorId::Success;
    }

    void Land(const Session& done) {
        constexpr auto profession = static_cast<std::int32_t>(Protocol::eProfessionType::Fishing);
        // Emptied first, or a treasure from the catch before would be shown again.
        result = {};
        result.GetFishItemPKey = done.fish->Item;
        result.GetFishItemCount = 1;
        result.WeightList[0] = Weigh(*done.fish, grade);
        result.GetExp = static_cast<std::uint32_t>(done.fish->GetXp);
        result.GetFishingProExp = static_cast<std::uint32_t>(done.fish->GetTxp);
        // The chest is added only when the draw succeeds, and told only when there was room to add
        // it.
        if (drops::Happens(done.water->TruasureRate) && items::Add(done.water->TreasureItem, 1))
            result.GetTreasureBoxItemPKey = done.water->TreasureItem;
        items::Add(done.fish->Item, 1);
        AddPlayerExp(result.GetExp);
        professions::AddExp(profession, result.GetFishingProExp);
        if (!village::IsHome()) help::Give(eHelpActionType::Fishing);
        // Counted at the landing, so a fish that gets away doesn't lessen the day's number.
        ++angler.taken[PlaceInList(done.group, village::IsHome())];
        state::Changed();
        deeds::Did(Protocol::eQuestCondition::Fishing);
    }

    eFishingCastingRangeType grade{};  // of the cast
    // Filled by Land and read by the answer to Q_Finish.
    sFishingResult result;
};

/// After a refusal, too: the player goes on with what they had.
void Updated(Twin& manager, eErrorId result) {
    // The cache comes before the call, so that the tools are up to date when UpdateFishingSet
    // runs.
    WriteTools();
    manager.Call("UpdateFishingSet", static_cast<std::int32_t>(result == eErrorId::Success));
}

TWIN(FishingManager) {
    twins.Function("CheckFishingPoint", &FishingManager::CheckFishingPoint);
    twins.Function("GetFishingPointDataC", &FishingManager::GetFishingPointDataC);
    twins.Function("Q_Cancel", &FishingManager::Q_Cancel);
    twins.Request("Q_GetToolConfig", &FishingManager::Q_GetToolConfig,
                  [](Twin& manager, eErrorId result) { Updated(manager, result); });
    twins.Request("Q_SetToolConfig", &FishingManager::Q_SetToolConfig,
                  [](Twin& manager, eErrorId result, auto...) { Updated(manager, result); });
    twins.Request("SetRod", &FishingManager::SetRod,
                  [](Twin& manager, eErrorId result, auto) { Updated(manager, result); });
    twins.Request("SetLure", &FishingManager::SetLure,
                  [](Twin& manager, eErrorId result, auto) { Updated(manager, result); });
    twins.Request("Q_Begin", &FishingManager::Q_Begin, [](Twin& manager, eErrorId result, auto...) {
        const auto casts = tables::Rows<FishingCasting>();
        const bool begins = result == eErrorId::Success && !casts.empty();
        const auto cast = begins ? drops::Below(static_cast<std::int32_t>(casts.size())) : 0;
        // A 0 stands for no cast, both after a refusal and when the table of casts is empty.
        manager.Call("SetFishingCastingPkey", begins ? casts[cast].Pkey : 0);
    });
    twins.Request("Q_FishHooked", &FishingManager::Q_FishHooked, [](Twin& manager, eErrorId result, auto) {
        const bool isThere = result == eErrorId::Success && session.fish;
        // A refusal ends the session as well, even that of a second strike, and the player has to
        // start again with Q_Begin.
        if (!isThere) session = {};
        manager.Call("SetFishingFightPkey", isThere ? session.fish->Pkey : 0);
    });
    twins.Request("Q_Finish", &FishingManager::Q_Finish, [](FishingManager& manager, eErrorId result, auto) {
        if (result != eErrorId::Success) return void(manager.Call("SetFishingFightPkey", std::int32_t{0}));
        // By now Land has counted the catch, so whoever asks for the point again gets the lowered
        // number.
        manager.CallBlock("N_RefreshFishingPointCS", nullptr);
        manager.Call("SetFishingResult", manager.result);
    });
}

/// The fish that bites next: a row of `FishingList`.
const Command fish("fish", [](const Words& words) { nextFish = NumberAt(words, 1); });

}  // namespace
