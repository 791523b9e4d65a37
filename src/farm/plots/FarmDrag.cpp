/*
 * Turns a dragged farm tool into queued work. Start clears the shared drag state and shows the
 * player's grid. Move compares the touched cell with the player's, which makes the drag count, and
 * hands the cell to Queue, which tests it, marks it and enters it in FarmlandData. WhyNothing
 * reads the same state, so it must be asked before Stop, which forgets the domain. That state is
 * global to the file, so there is one drag at a time.
 */
#include "farm/plots/FarmDrag.h"

#include "farm/plots/FarmAction.h"
#include "farm/plots/FarmlandData.h"
#include "player/PlayerData.h"
#include "world/domain/Domain.h"
#include "world/domain/GridCursors.h"
#include "world/entities/players/PlayerEntity.h"

namespace {

Ref<Domain> effective;                       // the domain on which the present drag counts
bool isUnderWay = false, hasQueued = false;  // it has done something

Domain* FindReady(Vector3 position) {
    Domain* domain = Domain::GetDomainByPos(position);
    return domain && domain->Cursors().HasActionTempModel() ? domain : nullptr;
}

}  // namespace

bool FarmDrag::IsUnderWay() {
    return isUnderWay;
}

void FarmDrag::Start(ToolFuncType tool, Vector3 position) {
    Domain* domain = FindReady(position);
    const PlayerEntity* player = PlayerEntity::mainPlayer();
    if (!domain || !player || !FarmAction::Of(tool)) return;
    effective = nullptr;
    isUnderWay = true;
    hasQueued = false;
    domain->Cursors().OpenPlayerGrid();
    if (tool != ToolFuncType::format) return;
    // Tested once, at the player's place; mayDig reuses the result for whatever cell it is asked
    // about.
    const bool isGoodEnough = FarmlandData::checkToolLevel(player->position());
    const auto mayDig = [&](GridPosition cell) {
        return isGoodEnough &&
               PlayerData::Of<FarmlandData>().checkCanFarmAction(*domain, cell.x, cell.y, tool);
    };
    domain->Cursors().OpenPointerGrid_Farm(player->position(), domain->Cursors().ReclamationRange(), mayDig);
}

void FarmDrag::Move(ToolFuncType tool, Vector3 position, std::uint32_t product, bool force) {
    Domain* domain = FindReady(position);
    if (!domain) return;
    const GridPosition cell = domain->PosToGrid(position);
    const GridCursors& cursors = domain->Cursors();
    // From here on the drag counts in this domain even after it has left the player's cell. Cells
    // of another domain do not count until the player's cell there is touched.
    if (cell.x == cursors.PlayerGrid_X() && cell.y == cursors.PlayerGrid_Y()) effective = domain;
    Queue(*domain, tool, position, product, force);
}

void FarmDrag::Queue(Domain& domain, ToolFuncType tool, Vector3 position, std::uint32_t product, bool force) {
    const FarmAction* action = FarmAction::Of(tool);
    if (!action || (!force && effective != &domain)) return;
    // A forced dig skips the tool level; a dragged one, or another tool, must pass it.
    const bool needsLevel = !force || tool != ToolFuncType::format;
    if (needsLevel && !FarmlandData::checkToolLevel(position)) return;
    auto& farm = PlayerData::Of<FarmlandData>();
    const GridPosition cell = domain.PosToGrid(position);
    // Comes before the mark is made, as a refused cell must not leave a model behind.
    if (!farm.checkCanFarmAction(domain, cell.x, cell.y, tool)) return;
    Object* model = domain.Cursors().AddActionTempModel(position, action->action);
    farm.PushOneFarm(domain, cell.x, cell.y, action->action, model, product);
    hasQueued = true;
}

std::int32_t FarmDrag::WhyNothing(ToolFuncType tool) {
    constexpr std::int32_t beginAtYourFeet = 1748025;
    const FarmAction* action = FarmAction::Of(tool);
    if (hasQueued || !action) return 0;
    return effective ? action->whyNothing : beginAtYourFeet;
}

void FarmDrag::Stop(ToolFuncType tool, Vector3 position) {
    isUnderWay = false;
    Domain* domain = FindReady(position);
    if (!domain || !FarmAction::Of(tool)) return;
    effective = nullptr;
    domain->Cursors().ClosePlayerGrid();
    if (tool == ToolFuncType::format) domain->Cursors().ClosePointerGrid();
}
