// What the game library says of animals, and how the player's wishes for them went.

#include "data/StringReader.h"
#include "data/resources/Reward.h"
#include "data/rows/CreaturesRows.h"
#include "engine/core/Log.h"
#include "events/FlyToRequests.h"
#include "events/ZOREvent.h"
#include "farm/animals/AnimalEntity.h"
#include "farm/animals/UIAnimalHouse.h"
#include "farm/production/UIAccelerate.h"
#include "protocol/ErrorId.h"
#include "session/SysPluginNet.h"
#include "ui/UIManager.h"
#include "ui/dialog/ScreenLock.h"
#include "ui/dialog/UIPromptMessage.h"
#include "world/World.h"
#include "world/entities/Inhabitants.h"

using Protocol::eErrorId;

// Null when there is no list of animals, no entity with that id, or one of another type. Callers
// must test for it.
static AnimalEntity* Find(std::int32_t id) {
    return Inhabitants::animals ? dynamic_cast<AnimalEntity*>(Inhabitants::animals->FindEntity(id)) : nullptr;
}

// Serves for new animals and for changed ones: an id that isn't found gets an entity first, then
// both take the data in the same way.
static void UpdateAnimal(AnimalData data) {
    if (!Inhabitants::animals) return;
    AnimalEntity* animal = Find(data.AnimalId);
    if (animal)
        UIAnimalHouse::refreshMainUI();
    else
        animal = Inhabitants::animals->AddEntity<AnimalEntity>(data.AnimalId, "");
    if (!animal) return;
    // Must come before LoadFromData, which reads the row and the house from it.
    animal->animalData = data;
    animal->LoadFromData(true);
}

/// It is only taken off the list: it leaves by itself.
static void RemoveAnimal(std::int32_t id) {
    if (AnimalEntity* animal = Find(id)) {
        // The false keeps the entity alive, and the calls on it below depend on that.
        Inhabitants::animals->RemoveEntity(id, false);
        animal->ProductComplete();
        constexpr std::int32_t saysGoodbye = 1749025;
        // Without a row there is no name to put into the goodbye, so the animal leaves silently.
        if (const auto row = animal->BiologyListData())
            UIPromptMessage::StackMsg(
                StringReader::GetString(saysGoodbye, StringReader::GetString(row->BiologyNameId)));
    }
    // Also for an id that wasn't found, so the window doesn't depend on the entity being there.
    UIAnimalHouse::refreshMainUI();
}

// Sends up to three things flying from the interface to the player: the product, experience and an
// extra item. A key of 0 means that there is none.
static void ShowProducts(AnimalProductResult result) {
    const Vector3 from = UIManager::Create().object->transform.Position();
    const auto fly = [&](std::int32_t item, eFlyEndType to) {
        if (item != 0)
            ZOREvent::Raise(RequestFlyObject{.ItemPKey = item,
                                             .FlyObjPositionType = eFlyObjPositionType::UIObj,
                                             .FromPosition = from,
                                             .FlyEndType = to});
    };
    fly(result.GatherItemPKey, eFlyEndType::Bag);
    // One object flies whatever the amount: 1 and 500 points look alike, 0 shows nothing.
    fly(result.Exp != 0 ? Reward::ROLEEXP_ITEM_PKEY : 0, eFlyEndType::Exp);
    fly(result.ExtraItemPKey, eFlyEndType::Bag);
}

// Question must be the request whose lock was begun, as AnimalStatus::onRewardClick does with
// World::Q_GatherProduct. The lock ends before the result is looked at, so a refusal releases the
// screen too.
template <class Question>
static void End(eErrorId result) {
    AnswerLock<Question>::End();
    SysPluginNet::CheckSuccess(result);
}

// The window is set up again after a refusal as well, and no lock is ended here.
static void HandleSpeedUp(eErrorId result) {
    if (UIAccelerate* window = UIAccelerate::Instance()) window->Setup();
    SysPluginNet::CheckSuccess(result);
}

static void HandlePutIn(std::uint64_t house, eErrorId result, std::int32_t animal, std::int32_t isRare) {
    AnswerLock<World::Q_PutAnimalToHouse>::End();
    // CheckSuccess comes first so that it runs for every answer. Only a rare animal, marked by
    // exactly 1, goes on to the open window.
    if (!SysPluginNet::CheckSuccess(result) || isRare != 1 || !UIAnimalHouse::Instance()) return;
    UIAnimalHouse::SetVariative(house, animal);
    UIAnimalHouse::refreshMainUI();
}

// The strings are the names under which the library finds these functions, so renaming a C++
// function is harmless but changing a string is not.
REACHED_BY_LIBRARY(World) {
    table.Function("UpdateAnimalCS", &UpdateAnimal);
    table.Function("RemoveAnimalCS", &RemoveAnimal);
    table.Function("Pass_A_PutAnimalToHouseCS", &HandlePutIn);
    // Drops the arguments that aren't needed, so that diamonds and cards can share one handler.
    table.Function("Pass_A_SpeedUpProduceCS",
                   [](std::int32_t, eErrorId result, std::uint32_t) { HandleSpeedUp(result); });
    table.Function("Pass_A_SpeedingCardCS", &HandleSpeedUp);
    table.Function("Pass_A_GatherProductCS",
                   [](std::uint64_t, eErrorId result) { End<World::Q_GatherProduct>(result); });
    table.Function("Pass_A_GatherProductListCS", &ShowProducts);
    table.Function("Pass_A_AddAnimalSlotToHouseCS", &End<World::Q_AddAnimalSlotToHouse>);
    table.Function("Pass_N_UpdateAnimalHouseCS", [] {
        Log::Warning("N_UpdateAnimalHouse");
        UIAnimalHouse::refreshMainUI();
    });
    table.Function("Pass_N_UpdateAnimalInHouseCS", [] { UIAnimalHouse::refreshMainUI(); });
}
