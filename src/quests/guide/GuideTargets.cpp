// Where guidance leads.

#include <algorithm>
#include <array>
#include <cstdlib>
#include <limits>

#include "data/GameDataManager.h"
#include "data/rows/BuildingsRows.h"
#include "engine/core/Log.h"
#include "events/BuildingEvents.h"
#include "events/ZOREvent.h"
#include "farm/FarmInteractService.h"
#include "farm/gathering/CollectEntity.h"
#include "farm/plots/FarmAction.h"
#include "farm/plots/FarmlandData.h"
#include "partners/UIPartnerNew.h"
#include "player/CacheLoginData.h"
#include "player/PlayerData.h"
#include "player/bag/UIWarehouseNew.h"
#include "quests/guide/PlayerGuideManager.h"
#include "quests/guide/QuestGuidePoint.h"
#include "quests/orders/window/UIOrder.h"
#include "quests/window/UIQuest.h"
#include "session/TimeComponent.h"
#include "ui/UIManager.h"
#include "ui/dialog/UIPromptMessage.h"
#include "world/control/taps/PointClick_Places.h"
#include "world/creatures/NpcEntity.h"
#include "world/domain/Building.h"
#include "world/domain/Domain.h"
#include "world/domain/DomainBlock.h"
#include "world/entities/Inhabitants.h"
#include "world/entities/players/PlayerEntity.h"

namespace PlayerGuideManager {
namespace {

// The walking distance used where a target has no radius of its own, such as a crop, a fishing
// point or a sign.
constexpr float onTheSpot = 0.1f;

/// The nearest to the player of all that it was shown.
template <class T>
class Nearest {
public:
    /// Of two at the same distance: the first, or the last.
    explicit Nearest(bool takesLast = false) : _takesLast(takesLast) {}

    // A candidate replaces the one held when it is closer, or equally close if the last is wanted.
    // With distances 5, 3, 3 the default keeps the second and `takesLast` the third. Without a
    // main player each distance counts as 0, so all are ties and the first or the last one shown
    // wins.
    void Look(const T& candidate, Vector3 place) {
        const PlayerEntity* player = PlayerEntity::mainPlayer();
        const float distance = player ? glm::distance(player->position(), place) : 0;
        if (found && (_takesLast ? distance > _shortest : distance >= _shortest)) return;
        found = candidate;
        _shortest = distance;
    }
    // Empty until the first `Look`, which takes its candidate whatever the distance. Callers read
    // an empty value as "nothing suitable" and tell the player so, or fall back to something else.
    std::optional<T> found;

private:
    bool _takesLast;
    float _shortest = std::numeric_limits<float>::max();
};

// Sets the player walking, then closes the quest window, so a caller that ends in this function
// need not close it. `next` is handed to `WalkTo` as the follow-up and is empty by default.
void Walk(Vector3 place, float distance = onTheSpot, Callback<void()> next = {}) {
    PlayerEntity::WalkTo(place, distance, std::move(next));
    checkToCloseQuestUi();
}

void Tell(std::int32_t text) {
    UIPromptMessage::CenterMsg(text);
}

}  // namespace

void checkToCloseQuestUi() {
    UIManager::CloseUI<UIQuest>();
}

// People and places

void GuideRunToNPC(std::int32_t pKeyNpc) {
    constexpr std::int32_t nobodyOfThatName = 1900104;
    // Stays null when no inhabitant has the key. If several share it, the first one visited is
    // kept, not the nearest.
    NpcEntity* villager = nullptr;
    Inhabitants::Each<NpcEntity>([&](NpcEntity& one) {
        if (!villager && one.biologyListKey == pKeyNpc) villager = &one;
    });
    if (!villager) return Tell(nobodyOfThatName);
    // The villager's own radius serves as the stopping distance, so the player halts in front of
    // them and not inside them.
    Walk(villager->position(), villager->fightAttribute.radius,
         {villager, [villager] {
              // The row is read when the follow-up runs, not when the walk begins. Without a row
              // the greeting passed on is 0.
              const auto row = villager->biologyList;
              villager->PlayTalk(row ? row->BiologyGreetTalk : 0, nullptr);
          }});
}

void GuideRunToPosition(std::int32_t pKeyScene, std::int32_t x, std::int32_t y) {
    // Another scene ends the request with a log entry: no walk, no message to the player, and the
    // quest window stays open.
    if (pKeyScene != CacheLoginData::GetNowSceneId()) return Log::Info("Not in the {} scene", pKeyScene);
    // The second number of a position is the z of the world; the height is given as 0.
    Walk({x, 0, y});
}

// Buildings and windows

void GuideRunToBuilding(const std::vector<Building*>& buildings, std::int32_t buildingGroup,
                        std::int32_t buildingGroupSort) {
    Nearest<Building*> nearest;
    for (Building* building : buildings)
        nearest.Look(building, building->object->transform.Position());
    // An empty list means the player has no such building, so the build window opens on the page
    // given by the two numbers, which are not used otherwise.
    if (!nearest.found) return GuideOpenUI(eGuideOpenUIType::UIBuild, buildingGroup, buildingGroupSort);
    Building* building = *nearest.found;
    // A finished building is clicked at once, without this function walking the player there. As
    // `Walk` isn't involved, the quest window is closed by hand.
    if (building->GetModelStatus() == Building::ModelStatus::Final) {
        building->DoEvent_Click();
        return checkToCloseQuestUi();
    }
    // For a building that isn't final yet the player goes there first. The status is read again in
    // the follow-up because the work may have moved on during the walk: one still being created is
    // shaken, any other goes to `DealFinish`.
    building->MoveToBuilding({building, [building] {
                                  building->GetModelStatus() == Building::ModelStatus::Creating
                                      ? building->ShakeBuilding(true)
                                      : building->DealFinish();
                              }});
}

void GuideOpenUI(eGuideOpenUIType type, std::int32_t param1, std::int32_t param2) {
    // The order must match `eGuideOpenUIType`, whose values start at 1: UIShopNew (1) is at index
    // 0, UIBuild (9) at index 8. A window added to one has to be added at the same place in the
    // other.
    static constexpr std::array windows{"UIShopNew",      "UIWarehouseNew", "UIDomainblockSetNew",
                                        "UITalent",       "UIPartnerNew",   "UIFriend",
                                        "UIGuild_Create", "UIOrder",        "UIBuild"};
    constexpr std::int32_t nobody = -1;  // no partner is chosen
    // Being unsigned, this lets a single comparison refuse values on both sides: type 0 wraps
    // round to the largest `size_t`, and type 10 gives 9, which is already past the nine names.
    const auto place = static_cast<std::size_t>(type) - 1;
    if (place >= windows.size())
        return Log::Error("界面列舉名稱無法取得界面類別：{}", static_cast<std::int32_t>(type));
    // The cases listed here need their numbers turned into the type that the window or event
    // expects. A new window that takes a parameter needs a case too, or the parameter is dropped.
    switch (type) {
        case eGuideOpenUIType::UIWarehouseNew:
            UIManager::OpenUI<UIWarehouseNew>(static_cast<Protocol::eItemType>(param1));
            break;
        case eGuideOpenUIType::UIPartnerNew:
            UIPartnerNew::ShowPartnerUI(static_cast<PartnerType>(param1), nobody);
            break;
        case eGuideOpenUIType::UIOrder:
            UIManager::OpenUI<UIOrder>(static_cast<std::uint8_t>(param1));
            break;
        case eGuideOpenUIType::UIBuild:
            ZOREvent::Raise(RequestBuildPage{param1, param2});
            break;
        // Opened by name alone; `param1` and `param2` have no effect here.
        default:
            UIManager::OpenUI(windows[place]);
    }
    checkToCloseQuestUi();
}

// What grows

void GuideToCollectPoint(std::int32_t toolGroup, std::uint32_t blockGroupId) {
    constexpr std::int32_t nothingToGather = 1900060;
    Nearest<Vector3> nearest;
    Inhabitants::Each<CollectEntity>([&](const CollectEntity& point) {
        // The row tells which block group the point's land belongs to. It may be missing; such a
        // point then counts only when `blockGroupId` is 0, that is, when the land doesn't matter.
        const auto land = GameDataManager::GetData<DomainBlockList>(point.PKeyDomain, Key::Any, false);
        const bool isThere =
            blockGroupId == 0 || (land && static_cast<std::uint32_t>(land->GroupId) == blockGroupId);
        // Three conditions have to hold together: the right land, the right tool group (-1 accepts
        // any) and a point that can be gathered now. Exhausted points are thus left out before
        // distances are compared.
        if (isThere && (toolGroup == -1 || point.GetCollectToolGroup() == toolGroup) && point.IsCollect())
            nearest.Look(point.GuidePoint, point.GuidePoint);
    });
    if (nearest.found) return Walk(*nearest.found);
    Tell(nothingToGather);
    Log::Error("找不到指定資源：{}, BomainBlock：{}", toolGroup, blockGroupId);
}

void GuideToNearestHarvest() {
    constexpr std::int32_t nothingRipe = 1900062;
    Nearest<Vector3> nearest;
    // The place is both the candidate and the spot it is measured by, as nothing but the position
    // is needed afterwards.
    for (const Vector3& place : PlayerData::Of<FarmlandData>().GetHarvestCrop(0))
        nearest.Look(place, place);
    nearest.found ? Walk(*nearest.found) : Tell(nothingRipe);
}

namespace {

/// The free cell nearest to a place, where a field can be dug.
std::optional<Vector3> FreeGroundNear(Domain& farm, Vector3 place) {
    // Limits the search to a square of 25 by 25 cells, so at most 625 are tested when nothing is
    // free.
    constexpr int farthest = 12;
    const auto& fields = PlayerData::Of<FarmlandData>();
    const GridPosition middle = farm.PosToGrid(place);
    // Searches square rings from the middle outwards: ring 0 is the middle cell, ring 1 the eight
    // cells around it, and so on. Nearness is counted in rings, so a diagonal neighbour is as near
    // as a straight one, and within ring 1 the cell (-1, -1) is tried first.
    for (int ring = 0; ring <= farthest; ++ring)
        for (int x = -ring; x <= ring; ++x)
            for (int y = -ring; y <= ring; ++y) {
                const GridPosition cell{middle.x + x, middle.y + y};
                // The two inner loops run over the whole square; this skips its inside, which
                // earlier rings have already tested.
                const bool isOnRing = std::max(std::abs(x), std::abs(y)) == ring;
                // Both tests are needed: the cell must allow building, and it must not be a field
                // already.
                if (isOnRing && farm.CheckBuildingPlace(cell.x, cell.y) &&
                    !fields.isFarm(farm._DomainID, cell.x, cell.y))
                    return farm.GridToPos(cell.x, cell.y, true);
            }
    return std::nullopt;
}

}  // namespace

void GuideToFarm(ToolFuncType tool, Vector3 firstField) {
    Domain* farm = Domain::GetMyDomain();
    const FarmAction* action = FarmAction::Of(tool);
    // Without a domain of their own, or for a tool that has no farm action, the player is led to
    // the place the request named.
    if (!farm || !action) return Walk(firstField);
    // Taken once, so that every plot is judged by the same moment.
    const std::uint64_t now = TimeComponent::GetServerTime();
    // Whoever has watered everything reaps and sows.
    const auto mayFollow = [&](const UpdatePlant& plot) {
        const auto suits = [&](ToolFuncType other) { return FarmAction::Of(other)->suits(&plot, now); };
        return tool == ToolFuncType::watering &&
               (suits(ToolFuncType::planting) || suits(ToolFuncType::harvest));
    };
    // Three ranks of fields gathered in one pass: any field of the player's, those that suit a
    // follow-up to watering, and those where the tool itself is of use now.
    Nearest<Vector3> any, soon, useful;
    PlayerData::Of<FarmlandData>().LoopNowFramCrops(
        [&](Domain& domain, int x, int y, const UpdatePlant& plot) {
            // Crops may be reported for other domains too; those are passed over, and the loop
            // goes on.
            if (&domain != farm) return true;
            const Vector3 place = domain.GridToPos(x, y, true);
            any.Look(place, place);
            if (mayFollow(plot)) soon.Look(place, place);
            if (action->suits(&plot, now)) useful.Look(place, place);
            return true;
        });
    // Rank goes before distance. When watering, if no plot needs water, a plot to harvest 20 away
    // is chosen over one 5 away that needs nothing. `firstField` is left for a farm without any
    // field.
    const Vector3 nearest = useful.found.value_or(soon.found.value_or(any.found.value_or(firstField)));
    // The format tool needs ground that isn't a field yet, so it goes to a free cell near the
    // chosen field. If none lies within reach, the field itself is the target.
    Walk(tool == ToolFuncType::format ? FreeGroundNear(*farm, nearest).value_or(nearest) : nearest);
}

void GuideToOtherVillageFarm(bool isBorrowElseWatering) {
    using enum Protocol::eHelpActionType;
    constexpr std::int32_t nothingToHarvest = 1900057, nothingToWater = 1900058;
    const std::uint64_t now = TimeComponent::GetServerTime();
    Nearest<Vector3> nearest;
    const auto look = [&](Domain& domain, int x, int y, const UpdatePlant& plot) {
        // A guest id of 0 means that no guest has harvested or watered this crop yet. Harvesting
        // asks for a ripe crop, watering for one still growing.
        const bool isDue = isBorrowElseWatering ? plot.IsRipe(now) && plot.HarvestGuestId == 0
                                                : plot.IsGrowing(now) && plot.WateringGuestId == 0;
        const Vector3 place = domain.GridToPos(x, y, true);
        if (isDue) nearest.Look(place, place);
        return true;
    };
    // With no help left the crops aren't searched at all, and the player gets the same message as
    // when no crop is due.
    if (FarmInteractService::HelpNumber(isBorrowElseWatering ? Harvest : Watering) > 0)
        PlayerData::Of<FarmlandData>().LoopNowFramCrops(look);
    if (nearest.found) return Walk(*nearest.found);
    Tell(isBorrowElseWatering ? nothingToHarvest : nothingToWater);
    Log::Error("{}", isBorrowElseWatering ? "沒有找到可借的菜" : "沒有找到可澆水的菜");
}

// Where fish are

static std::vector<Ref<QuestGuidePoint>> FishingPoints() {
    // The points are returned as a copy, so a caller may remove some of them without changing the
    // shared collection. No entry for fishing gives an empty list.
    const auto& all = QuestGuidePoint::EnabledGuidePoints();
    const auto found = all.find(QuestGuidePointType::Fishing);
    return found == all.end() ? std::vector<Ref<QuestGuidePoint>>() : found->second;
}

// Leads to the nearest point and returns true, or does nothing and returns false, so that each
// caller can word its own failure. Null references are skipped, and of equally near points the
// last is taken.
bool GuideToNearestQuestGuidePoint(const std::vector<Ref<QuestGuidePoint>>& points) {
    Nearest<Vector3> nearest(true);
    for (const QuestGuidePoint* point : points)
        if (point) nearest.Look(point->catchTrans().Position(), point->catchTrans().Position());
    if (nearest.found) Walk(*nearest.found);
    return nearest.found.has_value();
}

constexpr std::int32_t noPlaceToFish = 1900059;

void GuideToNearestFishingPoint() {
    if (GuideToNearestQuestGuidePoint(FishingPoints())) return;
    Tell(noPlaceToFish);
    Log::Error("沒有任何釣魚引導點");
}

void GuideToDomainBlockNearestFishingPoint(std::uint32_t blockGroupId) {
    auto points = FishingPoints();
    // Keeps the points whose land is of the group, at any level (-1). Null points and points that
    // stand on no land go as well.
    std::erase_if(points, [&](const QuestGuidePoint* point) {
        const DomainBlock* land = point ? point->domainBlock() : nullptr;
        return !land || !land->IsOf(blockGroupId, -1);
    });
    if (GuideToNearestQuestGuidePoint(points)) return;
    Tell(noPlaceToFish);
    Log::Error("指定的地塊沒有任何釣魚引導點：{}", blockGroupId);
}

// Land

void GuideToDomainBlock(std::uint32_t blockGroupId, std::int32_t level) {
    constexpr std::int32_t noSuchLand = 1900063, isThere = 1773005;
    // Whoever stands there already is told so instead of being walked to the border. The quest
    // window is closed here because `Walk` isn't reached.
    if (Domain::CheckAtDomainBlock(blockGroupId, level)) {
        checkToCloseQuestUi();
        Tell(isThere);
        return Log::Info("已經在指定的 Domain Block");
    }
    const DomainBlock* land = nullptr;
    Domain::LoopAllDomains([&](const Domain& domain) {
        // Each visit overwrites `land`, so the loop is asked to stop as soon as one is found;
        // otherwise the next domain could replace it with null.
        land = domain.GetDomainBlockByGroupId(blockGroupId, level);
        return !land;
    });
    if (!land) {
        Tell(noSuchLand);
        return Log::Error("場上沒有找到任何指定地塊：{}，level：{}", blockGroupId, level);
    }
    // Around its middle, a little inside its borders
    static constexpr std::array<std::array<float, 2>, 16> border{{{-18, -18},
                                                                  {-9, -18},
                                                                  {0, -18},
                                                                  {9, -18},
                                                                  {18, -18},
                                                                  {18, -9},
                                                                  {18, 0},
                                                                  {18, 9},
                                                                  {18, 18},
                                                                  {9, 18},
                                                                  {0, 18},
                                                                  {-9, 18},
                                                                  {-18, 18},
                                                                  {-18, 9},
                                                                  {-18, 0},
                                                                  {-18, -9}}};
    Nearest<Vector3> nearest(true);
    for (const auto& [x, z] : border) {
        // The offsets are in the land's own space and turn and move with it. On unscaled land, a
        // player at (30, 0, 4) in that space is led to (18, 0, 0), with a squared distance of 160
        // against 169 for (18, 0, 9).
        const Vector3 place = land->object->transform.PointToWorld({x, 0, z});
        nearest.Look(place, place);
    }
    // No test for an empty result is needed: the border has sixteen points, and the first one
    // looked at is always taken.
    Walk(*nearest.found);
}

void GuideToNearestFarmLock() {
    // Block indices run from 0 to 49; an index without a block is skipped.
    constexpr std::int32_t noLockedLand = 1900071, blocks = 50;
    const Domain* farm = Domain::GetMyDomain();
    if (!farm) return Log::Error("找不到 Domain 物件 !");
    Nearest<PointClick_StreetSigh*> nearest(true);
    for (std::int32_t i = 0; i < blocks; ++i) {
        const DomainBlock* land = farm->GetDomainBlock(i);
        if (!land) continue;  // covered by another
        for (const Object* one : land->UnlockNPCs()) {
            // A hidden object doesn't count, and neither does a shown one without a sign below it.
            auto* sign = one && one->IsShown() ? one->GetBelow<PointClick_StreetSigh>() : nullptr;
            if (sign) nearest.Look(sign, one->transform.Position());
        }
    }
    if (!nearest.found) {
        Tell(noLockedLand);
        return Log::Error("場上沒有找到任何立牌！");
    }
    PointClick_StreetSigh* sign = *nearest.found;
    // Distances were compared by the object that carries the sign, but the walk goes to the sign
    // itself. The follow-up then clicks it for the player.
    Walk(sign->object->transform.Position(), onTheSpot, {sign, [sign] { sign->OnObjectClick(); }});
}

}  // namespace PlayerGuideManager
