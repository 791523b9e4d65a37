// What the player wants to have done on plots, and whether that can be done.

#include <algorithm>
#include <set>

#include "data/GameDataManager.h"
#include "data/rows/BuildingsRows.h"
#include "data/rows/ProductionRows.h"
#include "events/RegEvent.h"
#include "events/SessionEvents.h"
#include "events/WorldEvents.h"
#include "farm/FarmInteractService.h"
#include "farm/plots/FarmAction.h"
#include "farm/plots/FarmlandData.h"
#include "player/PlayerData.h"
#include "player/PlayerProfile.h"
#include "player/items/PlayerStorage.h"
#include "player/progress/PlayerBuffs.h"
#include "player/progress/PlayerTools.h"
#include "session/TimeComponent.h"
#include "ui/TutorialManager2.h"
#include "ui/dialog/UIPromptMessage.h"
#include "world/domain/Domain.h"
#include "world/domain/DomainBlock.h"
#include "world/domain/GridCursors.h"
#include "world/entities/players/PlayerEntity.h"

namespace {

const PlayerEntity::Work farming([] { return !GridCursors::CanMove(); });

void PlacePlots(const OnDomainGround& ground) {
    PlayerData::Of<FarmlandData>().UpdateTargetFarmPos(ground.DomainID);
}
void StopWork(const OnConnectionLost&) {
    PlayerData::Of<FarmlandData>().ClearAllPreList();
}
const RegEvent listeners[] = {&PlacePlots, &StopWork};

}  // namespace

bool GridCursors::CanMove() {
    return !PlayerData::Of<FarmlandData>().isFarming();
}

void FarmPreData::release() {
    if (model) model->Destroy();
    model = nullptr;
}

// The queue

void FarmlandData::SetCurrentDomain(Domain* domain) {
    // The queue belongs to one domain. Tests such as checkCanFarmAction pass through here too, so
    // merely asking about another domain throws away what was queued.
    if (_currentDomain != domain) ClearAllPreList();
    _currentDomain = domain;
}

Domain* FarmlandData::getDomain() const {
    return _currentDomain ? _currentDomain.Get() : Domain::FocusDomain();
}

// Tests nothing itself: the caller must have asked checkCanFarmAction about the same cell, or
// duplicates and too many entries get in.
void FarmlandData::PushOneFarm(Domain& domain, int x, int y, FarmActiveType action, Object* model,
                               std::uint32_t productID) {
    SetCurrentDomain(&domain);
    _preFarmList.push_back(std::make_shared<FarmPreData>(x, y, action, productID, model));
}

const FarmPreData* FarmlandData::GetNextPreFarm(Domain& domain) {
    SetCurrentDomain(&domain);
    return _preFarmList.empty() ? nullptr : _preFarmList.front().get();
}

FarmPreData* FarmlandData::PopNextPreFarm(Domain& domain) {
    // Asked before SetCurrentDomain, which makes the two equal and, for another domain, empties
    // the queue.
    const bool isAnother = _currentDomain != &domain;
    SetCurrentDomain(&domain);
    if (isAnother) return nullptr;
    // An entry in hand is returned again and nothing more is taken, so it must be released before
    // the next one can come. It no longer counts in _preFarmList.
    if (!_nowFarmActNode && !_preFarmList.empty()) {
        _nowFarmActNode = std::move(_preFarmList.front());
        _preFarmList.pop_front();
    }
    return _nowFarmActNode.get();
}

int FarmlandData::GetPreFarmCount(const Domain& domain) const {
    return _currentDomain == &domain ? static_cast<int>(_preFarmList.size()) : 0;
}

int FarmlandData::GetPreFarmCount(Vector3 position) const {
    const Domain* domain = Domain::GetDomainByPos(position);
    return domain ? GetPreFarmCount(*domain) : 0;
}

void FarmlandData::checktPreListWork(Domain& domain) {
    // Looks at the head alone and stops at the first entry that is still due; those behind it are
    // tested when they come to the front. GetNextPreFarm also sets _currentDomain, which
    // IsStillDue reads without a test.
    while (const FarmPreData* head = GetNextPreFarm(domain)) {
        if (IsStillDue(*head)) return;
        _preFarmList.pop_front();
    }
}

bool FarmlandData::IsStillDue(const FarmPreData& head) const {
    const FarmAction* action = FarmAction::Of(head.action);
    if (!action) return false;
    const auto plot = GetTargetFarmData(_currentDomain->_DomainID, head.x, head.y);
    const bool isDue = action->isStillDue(plot ? &*plot : nullptr, TimeComponent::GetServerTime());
    std::int32_t cost = 0;
    if (head.action == FarmActiveType::GuestHarvest) {
        // The plot is read when isDue holds, so for GuestHarvest isStillDue has to be false on a
        // null plot.
        const auto crop = isDue ? GameDataManager::GetData<FarmProductList>(plot->PKeyPlant, Key::Full)
                                : std::optional<FarmProductList>();
        if (!crop) return false;
        cost = crop->ConsumeAp;
    }
    // An action without a help type skips the price. For help other than a guest harvest,
    // CheckCost gets a cost of 0.
    const bool isFree = action->help == Protocol::eHelpActionType::None;
    return (isFree || !UIPromptMessage::Refuse(FarmInteractService::CheckCost(action->help, cost))) && isDue;
}

// What may be queued

/// Harvesting is taught first. Until then the player is told.
static bool MayReap() {
    constexpr std::int32_t later = 1900108;
    if (TutorialManager2::checkSystemPassTeachLock(TutorialSystemLockType::Harvest)) return true;
    const std::int32_t text = TutorialManager2::lockLanguagePkey();
    UIPromptMessage::StackMsg(text != 0 ? text : later);
    return false;
}

/// The player's level allows so many plots.
bool FarmlandData::HasRoomFor(const Domain& domain) const {
    const auto level =
        GameDataManager::GetData<LevelList>(PlayerData::Of<PlayerProfile>().data.Level, Key::Row);
    if (!level) return false;
    const auto more = PlayerData::Of<PlayerBuffs>().GetBuffIntValue(eBuffType::Buff_FarmCountLimit);
    // Entries count as plots to come, whatever their action. With a level number of 10 and a buff
    // of 2, 9 plots and 2 entries still let one more in (11 < 12); with 3 entries it is refused.
    return static_cast<int>(_preFarmList.size()) + getTargetFarmCount(domain._DomainID) <
           level->LevelFarmNumber + more;
}

/// What is queued uses up what the first of the queue does.
bool FarmlandData::HasEnoughFor(const FarmAction& action) const {
    // Below usesFrom entries the stock is not looked at. With usesFrom 1 and 3 seeds, the first
    // passes here, the second and third pass as 1 < 3 and 2 < 3, and a fourth fails at 3 < 3. The
    // test also keeps front() away from an empty queue.
    if (action.usesFrom == 0 || _preFarmList.size() < action.usesFrom) return true;
    const FarmPreData& head = *_preFarmList.front();
    if (head.action != action.action) return true;
    const std::int32_t item = FarmAction::ItemFor(head.action, head.ProdectID);
    return item != 0 && _preFarmList.size() < PlayerData::Of<PlayerItems>().GetSingleStorageItem(item).Num;
}

bool FarmlandData::IsQueued(int x, int y, std::optional<FarmActiveType> action) const {
    return std::ranges::any_of(_preFarmList, [&](const auto& entry) {
        return entry->x == x && entry->y == y && (!action || entry->action == *action);
    });
}

bool FarmlandData::checkCanFarmAction(Domain& domain, int x, int y, ToolFuncType tool) {
    SetCurrentDomain(&domain);
    const std::uint64_t id = domain._DomainID;
    const FarmAction* action = FarmAction::Of(tool);
    if (!action) return checkDefault(domain, x, y);
    // CanFarm has to be true for an owner's tool and false for a guest's, so equal values mean
    // that tool and domain do not go together.
    if (CanFarm(id) == action->isGuest) return false;

    const bool isNew = tool == ToolFuncType::format;
    if (tool == ToolFuncType::harvest && !MayReap()) return false;
    if (isNew ? !domain.CheckBuildingPlace(x, y) || isFarm(id, x, y) : !Suits(*action, id, x, y))
        return false;
    // The entry in hand has left the queue, so IsQueued would miss it.
    if (_nowFarmActNode && _nowFarmActNode->x == x && _nowFarmActNode->y == y) return false;
    if (_preFarmList.size() >= MaxQueueCount || (isNew && !HasRoomFor(domain))) return false;
    // With joinsOthers a cell may be queued for several actions, but once for each; without it,
    // one entry of whatever action blocks the cell.
    return HasEnoughFor(*action) &&
           !IsQueued(x, y, action->joinsOthers ? std::optional(action->action) : std::nullopt);
}

bool FarmlandData::checkDefault(Domain& domain, int x, int y) {
    SetCurrentDomain(&domain);
    return CanFarm(domain._DomainID) && domain.CheckBuildingPlace(x, y) && !isFarm(domain._DomainID, x, y);
}

bool FarmlandData::checkToolLevel(Vector3 position) {
    const DomainBlock* land = Domain::GetDomainBlockByPos(position);
    if (!land || !land->domainBlockList) return false;
    const auto plough = static_cast<std::int32_t>(ToolFuncType::format);
    return PlayerData::Of<PlayerTools>().GetToolLevel(plough) >= land->domainBlockList->ToolLimited;
}

bool FarmlandData::checkAllFarmAction(Domain& domain, int x, int y) const {
    return isFarm(domain._DomainID, x, y) || domain.CheckBuildingPlace(x, y);
}

bool FarmlandData::checkCanFarm() const {
    Domain* domain = Domain::GetCurDomain();
    return domain &&
           checkAllFarmAction(*domain, domain->Cursors().PlayerGrid_X(), domain->Cursors().PlayerGrid_Y());
}

// Free cells

constexpr int firstDug = 60;  // nothing is dug in the rows and columns before

/// As one who walks on as far as there are new cells: east first, then north, south, west.
static std::vector<Vector3> SearchFreeGrid(Domain& domain, GridPosition start, int count) {
    // Used as a stack: the neighbour pushed last is visited first, hence the reversed order of the
    // pushes below. From (60, 60) on free ground, a count of 3 gives (60, 60), (61, 60) and (62,
    // 60).
    std::vector<GridPosition> next{start};
    std::set<std::pair<int, int>> finishCheck;
    std::vector<Vector3> FreeGridResult;
    while (!next.empty() && static_cast<int>(FreeGridResult.size()) < count) {
        const GridPosition cell = next.back();
        next.pop_back();
        // Several neighbours may push the same cell. This lets it through one time, which also
        // makes the search come to an end.
        if (!finishCheck.emplace(cell.x, cell.y).second) continue;
        Log::Info("{} - {}", cell.x, cell.y);
        // A cell that is taken gives no result but is still walked through, so a building does not
        // close off the cells behind it.
        if (domain.CheckBuildingPlace(cell.x, cell.y)) {
            Log::Info("ADD:{} - {}", cell.x, cell.y);
            FreeGridResult.push_back(domain.GridToPos(cell.x, cell.y, true));
        }
        if (cell.x - 1 >= firstDug) next.push_back({cell.x - 1, cell.y});
        if (cell.y - 1 >= firstDug) next.push_back({cell.x, cell.y - 1});
        if (cell.y + 1 < domain.Height()) next.push_back({cell.x, cell.y + 1});
        if (cell.x + 1 < domain.Width()) next.push_back({cell.x + 1, cell.y});
    }
    return FreeGridResult;
}

std::vector<Vector3> FarmlandData::GetSelfFreeGrid(int count) {
    Domain* farm = Domain::GetMyDomain();
    const PlayerEntity* player = PlayerEntity::mainPlayer();
    if (!farm || !player) return {};
    // The start has to lie inside, as SearchFreeGrid tests the bounds of neighbours and not of the
    // start. With a width of 100, column 20 becomes 60 and column 150 becomes 99.
    const auto inside = [](int value, int end) { return std::min(std::max(value, firstDug), end - 1); };
    const GridPosition here = farm->PosToGrid(player->position());
    return SearchFreeGrid(*farm, {inside(here.x, farm->Width()), inside(here.y, farm->Height())}, count);
}
