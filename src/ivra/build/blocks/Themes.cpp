// Buildings that suit a land, and what the player gets for having them.

#include <algorithm>
#include <map>

#include "data/rows/BuildingsRows.h"
#include "ivra/core/RecordJson.h"
#include "ivra/core/State.h"
#include "ivra/core/Twin.h"
#include "ivra/farm/Refusals.h"
#include "ivra/player/things/Rewards.h"
#include "ivra/tables/Tables.h"
#include "ivra/world/BuildingState.h"
#include "native/Read.h"
#include "protocol/records/BlockSetRecords.h"

namespace {

using BlockSetRecords::sUpdateDomainThemeBuilding;
using Protocol::eErrorId;

// Goes to the client as a number in StatusSet, so the order of the values matters.
enum RewardStatus : std::uint8_t { Far, Ready, Taken };
using Rewards = std::array<std::uint8_t, 6>;

// Themes get their entry, all zeros, when StateOf first looks them up.
std::map<std::int32_t, Rewards> takenRewards;  // by the theme's key: 1 for each that was taken

const state::Kept keptLandThemes("landThemes", takenRewards);

/// Such a building, or a higher level of it, stands on the farm.
bool Stands(std::int32_t key) {
    // A key without a row never stands. With LevelGroup 0 only the very same row counts.
    // Otherwise, if level 2 is wanted, level 3 of that group will do and level 1 won't, and in
    // each case the building must be in use.
    const auto* wanted = tables::Find<BuildingListList>(key);
    return wanted && std::ranges::any_of(buildings::All(), [&](const UpdateBuilding& building) {
               const auto* row = buildings::RowOf(building);
               const bool isHigher = row && wanted->LevelGroup != 0 &&
                                     row->LevelGroup == wanted->LevelGroup && row->Level >= wanted->Level;
               return buildings::IsInUse(building) && (row == wanted || isHigher);
           });
}

sUpdateDomainThemeBuilding StateOf(const DomainBlockThemeBuilding& theme) {
    sUpdateDomainThemeBuilding state;
    state.ThemeBuildingPKey = theme.Pkey;
    // Stops filling when the set is full, so FinishedBuildingSetCount never passes its size.
    for (const std::int32_t building : ListOf<std::int32_t>(theme.DomainThemeBuilding))
        if (state.FinishedBuildingSetCount < state.FinishedBuildingSet.size() && Stands(building))
            state.FinishedBuildingSet[state.FinishedBuildingSetCount++] = building;
    const auto counts = ListOf<std::int32_t>(theme.BuildingCount);
    for (std::size_t i = 0; i < std::min(counts.size(), state.StatusSet.size()); ++i) {
        // With three buildings standing and counts of 2, 4 and 6, the first reward is Ready and
        // the others Far. Taken is asked first, so a reward stays taken even if the buildings go
        // away later.
        const bool isReached = state.FinishedBuildingSetCount >= counts[i];
        state.StatusSet[i] = takenRewards[theme.Pkey][i] != 0 ? Taken : isReached ? Ready : Far;
    }
    return state;
}

void GetThemeBuildingData(Twin&, std::int32_t& key, sUpdateDomainThemeBuilding& state,
                          std::int32_t& isKnown) {
    const auto* theme = tables::Find<DomainBlockThemeBuilding>(key);
    // For an unknown key the client's state is left as it came, and only isKnown tells that it
    // means nothing.
    isKnown = theme != nullptr;
    if (theme) state = StateOf(*theme);
}

eErrorId TakeReward(Twin&, std::int32_t key, std::int32_t index) {
    const auto* theme = tables::Find<DomainBlockThemeBuilding>(key);
    const auto rewards = theme ? ListOf<std::int32_t>(theme->Reward) : std::vector<std::int32_t>();
    const auto place = static_cast<std::size_t>(index);
    // The order guards what follows: without a theme the list is empty, so every index is refused
    // before the theme is dereferenced, and a place past the list or the six kept ones never
    // reaches StatusSet.
    if (index < 0 || place >= std::min(rewards.size(), Rewards().size()) ||
        StateOf(*theme).StatusSet[place] != Ready)
        return eErrorId::DomainBlock_Fail;
    // Asked before the reward is marked, since a marked one can't be taken again.
    if (!rewards::HaveRoom(rewards[place])) return eErrorId::PlayerItem_Full;
    takenRewards[theme->Pkey][place] = 1;
    state::Changed();
    rewards::Give(rewards[place]);
    return eErrorId::Success;
}

TWIN_FUNCTIONS(DBSetManager, Themes) {
    twins.Function("GetThemeBuildingData", &GetThemeBuildingData);
    twins.Function(
        "Q_GetThemeBuildingList", +[](Twin&) {});  // they are always known
    twins.Request("Q_TakeReward", &TakeReward, [](Twin& manager, eErrorId result, auto, auto) {
        if (Granted(result)) manager.Call("A_TakeRewardCS", std::int32_t{0});
    });
}

}  // namespace
