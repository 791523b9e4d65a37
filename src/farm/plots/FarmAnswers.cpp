// What the game library says of plots, and how the player's work on them went.

#include "farm/FarmInteractService.h"
#include "farm/plots/FarmlandData.h"
#include "player/PlayerData.h"
#include "session/RefusalText.h"
#include "session/SysPluginNet.h"
#include "ui/TutorialManager2.h"
#include "ui/dialog/UIPromptMessage.h"
#include "world/World.h"
#include "world/domain/Domain.h"
#include "world/entities/players/PlayerEntity.h"

using PlantRecords::A_GuestHarvest;
using PlantRecords::A_Harvest;
using Protocol::eErrorId;
using Protocol::eHelpActionType;

/// Also for plots of the farm that the player has left.
static void UpdatePlot(UpdatePlant plot) {
    auto& farm = PlayerData::Of<FarmlandData>();
    // Either status drops the entry, so later lookups no longer find the plot. Any other status
    // stores the plot under the `DomainId` that came with it, not under where the player is now.
    const bool hasGone = plot.status == ePlantState::None || plot.status == ePlantState::Remove;
    if (hasGone)
        farm.RemoveFarmData(plot.DomainId, plot.DomainObjId);
    else
        farm.UpdateFarmData(plot.DomainId, plot);
}

REACHED_BY_LIBRARY(Domain) {
    table.Function("UpdatePlant", &UpdatePlot);
}

/// A lesson may have waited for that.
static void Finish(eErrorId result, TeachConditionType taught) {
    // A failed result leaves the lesson's step open.
    if (SysPluginNet::CheckSuccess(result)) TutorialManager2::CheckStepFinish(taught);
}

/// Where the field was to be, too: several may be on their way.
static void HandleFormat(eErrorId result, std::uint64_t, std::uint8_t x, std::uint8_t y) {
    Finish(result, TeachConditionType::Farm_Format);
    const PlayerEntity* player = PlayerEntity::mainPlayer();
    Domain* domain = player ? player->NowDomain() : nullptr;
    const std::int32_t why = RefusalText::Of(result);
    // Shown at the grid cell that was asked for, so that with several requests under way each
    // refusal appears at its own field. Without a player, a domain or a text there is no message.
    if (domain && why != 0)
        UIPromptMessage::PositionMsg(why, eFlyObjPositionType::SceneObj, domain->GridToPos(x, y));
}

// The answer holds only the plot's id, while the cost is counted by crop, so the plot is looked up
// for its `PKeyPlant`. If the domain or the plot isn't found, `DoCost` isn't called.
static void HandleGuestHarvest(A_GuestHarvest answer) {
    if (!SysPluginNet::CheckSuccess(answer.Result)) return;
    const Domain* domain = Domain::GetCurDomain();
    if (!domain) return;
    const auto plot =
        PlayerData::Of<FarmlandData>().GetTargetFarmData(domain->_DomainID, answer.DomainObjectId);
    if (plot) FarmInteractService::DoCost(eHelpActionType::Harvest, plot->PKeyPlant);
}

// Each name in quotes is the one under which the library reaches the function, so a change here
// needs the same change there.
REACHED_BY_LIBRARY(World) {
    table.Function("PassFarm_A_FormatCS", &HandleFormat);
    table.Function("PassFarm_A_PlantingCS", [](eErrorId result, std::uint64_t /*plot*/) {
        Finish(result, TeachConditionType::Farm_Planting);
    });
    table.Function("PassFarm_A_HarvestCS",
                   [](A_Harvest answer) { Finish(answer.Result, TeachConditionType::Farm_Harvest); });
    table.Function("PassFarm_A_WateringCS", [](eErrorId result, std::uint64_t /*plot*/) {
        // Compared directly because `Finish` calls `CheckSuccess` just after, which thus runs once
        // for each answer.
        if (result == eErrorId::Success) FarmInteractService::DoCost(eHelpActionType::Watering, 0);
        Finish(result, TeachConditionType::Farm_Watering);
    });
    // This answer and the next call for no work here; the empty functions only keep their names
    // registered.
    table.Function("PassFarm_A_RemoveFormatedCS", [] {});
    table.Function("PassFarm_A_RemoveIdleExpireCS", [] {});
    // Here the plot comes before the result, unlike in the other answers. Success asks at once for
    // the harvest of the same plot, whose own answer then goes to `PassFarm_A_HarvestCS`.
    table.Function("PassFarm_A_SpeedUpCS", [](std::uint64_t plot, eErrorId result, std::uint32_t /*cost*/) {
        if (SysPluginNet::CheckSuccess(result)) World::Q_Harvest::Do(World::Instance(), plot);
    });
    // Unlike the player's own watering, this finishes no lesson. The cost is passed with 0, since
    // only the guest harvest counts by crop.
    table.Function("PassFarm_A_GuestWateringCS", [](eErrorId result, std::uint64_t /*plot*/) {
        if (SysPluginNet::CheckSuccess(result)) FarmInteractService::DoCost(eHelpActionType::Watering, 0);
    });
    table.Function("PassFarm_A_GuestHarvestCS", &HandleGuestHarvest);
}
