/*
 * Stands between the production windows and the library that does the producing. Questions and
 * requests go to the library through typed calls on `_instance()`; its answers come back through
 * the table of functions, which renew the windows that are open, raise events or play the
 * character's part. Products to be shown flying are gathered in a queue that `Update` empties.
 */
#include "farm/ProduceManager.h"

#include "data/GameDataManager.h"
#include "data/resources/ResData.h"
#include "data/rows/ProductionRows.h"
#include "events/BuildingEvents.h"
#include "events/FlyToRequests.h"
#include "events/ZOREvent.h"
#include "farm/production/UIAccelerate.h"
#include "farm/production/UIProduct.h"
#include "farm/production/UIReceive.h"
#include "session/AskedOnce.h"
#include "ui/TutorialManager2.h"
#include "ui/dialog/ScreenLock.h"
#include "world/domain/Building.h"
#include "world/entities/players/PlayerEntity.h"

COMPONENT(ProduceManager);

// Shared by `Collect`, which sends its request only when `Begin` agrees, and the library's
// `UpdateUI`, which ends the wait.
static AskedOnce<std::uint64_t> collecting;

REACHED_BY_LIBRARY(ProduceManager) {
    table.Function("UpdateUI", [] {
        collecting.End();
        UIProduct::UpdateUI();
    });
    table.Function("A_ProduceCS", &ProduceManager::A_ProduceCS);
    table.Function("A_GetProductCS", [](std::uint64_t building) {
        ZOREvent::Raise(OnBuildingReady{building, false});
    });
    table.Function("AddFlyProduct", &ProduceManager::AddFlyProduct);
    table.Function("A_UnlockSlotCS", [] {
        if (UIProduct* window = UIProduct::Instance()) window->CreateQueueList();
    });
    table.Function("A_ReceiveIncomeCS", [] {
        // Ends the wait for the answer before the window is drawn anew.
        AnswerLock<ProduceManager::Q_ReceiveIncome>::End();
        UIReceive::UpdateUI();
    });
    table.Function("A_SpeedingCard_ProductCS", [] {
        if (UIAccelerate* window = UIAccelerate::Instance()) window->Setup();
        // A card used on a product also changes the product window; one used on a building, below,
        // renews only the window for speeding up.
        UIProduct::UpdateUI();
    });
    table.Function("A_SpeedingCard_BuildingCS", [] {
        if (UIAccelerate* window = UIAccelerate::Instance()) window->Setup();
    });
}

// Checks while compiling that each call's block has the size expected, in the order listed: 12
// bytes for the first, 28 for the second. Whoever changes the parameters of one of these calls
// must bring its number into line.
static_assert(BlockSizes<ProduceManager::CheckProtuctOKCS, ProduceManager::GetProductQueue,
                         ProduceManager::GetQueueDataByIndex, ProduceManager::GetReceiveCountC,
                         ProduceManager::GetReceiveDataC, ProduceManager::GetSpeedUpCostC,
                         ProduceManager::Q_SpeedingCard_Product> == std::array{12, 28, 32, 20, 64, 16, 16});

bool ProduceManager::CheckProduceOK(std::uint64_t buildingID) {
    return CheckProtuctOKCS::Ask(_instance(), buildingID) != 0;
}

bool ProduceManager::Collect(std::uint64_t buildingID) {
    if (!CheckProduceOK(buildingID)) return false;
    // True is returned even if `Begin` holds the request back: it means that something was ready,
    // not that a request was sent.
    if (collecting.Begin(buildingID)) Q_GetProduct::Do(_instance(), buildingID);
    return true;
}

bool ProduceManager::CheckProtucting(std::uint64_t buildingID) {
    return CheckProtuctingCS::Ask(_instance(), buildingID) != 0;
}

std::uint32_t ProduceManager::GetSpeedUpCost(eSpeedUpType type, std::uint64_t msec) {
    // Without a manager the cost is 0, which a caller can't tell from a real 0.
    if (!_instance()) return 0;
    return GetSpeedUpCostC::Ask(_instance(), static_cast<std::int32_t>(type), msec);
}

ProduceManager::Queue ProduceManager::QueueOf(std::uint64_t buildingID) {
    // The empty array and the 0 go in as places for the answer and come back as the slots and the
    // number open.
    const auto [id, slots, open] = GetProductQueue::DoInOut(_instance(), buildingID, NArray(), 0);
    auto data = slots.GetArray<ProduceSlotData>();
    // Tells a queue without entries from one that couldn't be read: both give an empty list, but
    // only the first is known.
    const bool isKnown = data.has_value();
    return {std::move(data).value_or(std::vector<ProduceSlotData>()), open, isKnown};
}

void ProduceManager::A_ProduceCS(std::uint64_t buildingID, std::int32_t product) {
    Building* building = Building::GetBuildingByID(buildingID);
    PlayerEntity* player = PlayerEntity::mainPlayer();
    // The character acts only when near enough and when the product has a row; the building shakes
    // and the tutorial's step is checked regardless of that.
    if (building && player && Building::CheckPlayerProduceRange::Ask(building, player->position(), 0) != 0)
        if (const auto row = GameDataManager::GetData<ProductList>(product, Key::Full))
            player->PlayAction(row->Performance, player->position(), player->direction(), 0, true);
    if (building) building->ShakeBuilding(true);
    TutorialManager2::CheckStepFinish(TeachConditionType::Produce);
}

void ProduceManager::Update() {
    NativeSingleton::Update();
    if (!_flyProductQueue.empty()) Fly();
}

void ProduceManager::Fly() {
    RequestFlyObjectByResDatas request;
    // The queue is emptied before its entries are worked on, so whatever is added meanwhile waits
    // for a later `Update`. An entry whose building is gone is dropped, not tried again.
    for (const auto& [id, key] : std::exchange(_flyProductQueue, {})) {
        const Building* building = Building::GetBuildingByID(id);
        if (!building) continue;
        // All rewards of one round share a single start, the first building found: with entries
        // from two buildings, those of the second fly from the first as well.
        if (request.FromPositions.empty())
            request.FromPositions = {building->ModelRoot()->transform.Position()};
        // The key may be a product's or an item's: one that isn't in the product table is taken as
        // a single item.
        const bool isProduct = TableTool<ProductList>::CheckTableID(key);
        if (const ResData thing = isProduct ? ResData::NewProductReward(key) : ResData::NewItem(key, 1, true))
            request.Rewards.push_back(thing);
    }
    if (request.Rewards.empty()) return;
    request.FlyObjPositionType = eFlyObjPositionType::SceneObj;
    ZOREvent::Raise(std::move(request));
}
