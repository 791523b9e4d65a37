// What works in a building, and what it has ready.

#include <algorithm>

#include "build/UIBuildInfo.h"
#include "data/GameDataManager.h"
#include "data/rows/ItemsRows.h"
#include "data/rows/ProductionRows.h"
#include "engine/core/Log.h"
#include "engine/motion/Animator.h"
#include "events/BuildingEvents.h"
#include "events/ZOREvent.h"
#include "player/PlayerProfile.h"
#include "session/StateManager.h"
#include "session/TimeComponent.h"
#include "world/domain/Building.h"
#include "world/domain/MusicFlowerTemplate.h"

// These blocks are shared with the library byte by byte, so a field added or resized in one of the
// records stops the build here.
static_assert(
    BlockSizes<Building::GetAnimalHouseData, Building::GetAnimalData, Building::GetNextAnimalHouseID> ==
    std::array{74, 52, 20});

// Goods

void Building::SetWorking(bool isWorking) {
    // A building without animators leaves here, so `producing` keeps its former value.
    if (animator.empty()) return;
    producing = isWorking;
    for (Animator* moving : animator)
        if (moving) moving->SetBool("Doing", producing);
}

// Ignored until the building has started. An item below 1 takes the marker away, because AddReady
// treats it as a removal, and the event then reports that nothing is ready.
void Building::SetProducingCS(std::int32_t isWorking, std::int32_t item, std::int32_t count) {
    if (!started) return;
    SetWorking(isWorking != 0);
    UIBuildInfo::AddProductFinish(this, item, count);
    ZOREvent::Raise(OnBuildingReady{BuildingID, count > 0 && item > 0});
}

void Building::UpdateReciveUICS(UpdateReciveUICSData data) {
    // Here the count decides both: above 0 the animators run and the marker shows, otherwise they
    // stop and it goes.
    SetWorking(data.count > 0);
    UIBuildInfo::AddReceive(this, data.pkey, data.count);
}

void Building::SetProducingFinishItemCS(std::int32_t slot, std::int32_t product) {
    if (slot < 0 || slot >= std::ssize(ProductFinishItems)) return;
    const auto place = static_cast<std::size_t>(slot);
    if (!ProductFinishItems[place] || ProductFinishItemsPkey[place] == product) return;
    // Noted before the model is loaded, for two reasons: a repeated call with the same product
    // ends above, and the callback can tell whether its model is still wanted.
    ProductFinishItemsPkey[place] = product;
    const auto row = GameDataManager::GetData<ProductList>(product, Key::Full);
    const auto item = GameDataManager::GetLinked<Itemlist>(row, &ProductList::ProductId);
    if (!item) return;
    const std::string address = item->ItemModel._String();
    if (address.empty()) return Log::Warning("資料表({}) Itemlist.ItemModel 是空值", item->Pkey);
    const auto lay = [this, place, product](Object* made) {
        if (!made) return;
        Object* anchor = ProductFinishItems[place];
        // While the model was loading, the slot may have been cleared or given another product.
        // The late model then belongs to nobody and is destroyed.
        if (!anchor || ProductFinishItemsPkey[place] != product) return made->Destroy();
        made->SetParent(anchor);
        StateManager::ResetAll(*made, true);
    };
    Load<Object>(address, nullptr, {this, lay});
}

void Building::ClearProducingFinishItemCS() {
    // Zeroing the keys also turns away models that are still being loaded, since their product no
    // longer matches.
    std::ranges::fill(ProductFinishItemsPkey, 0);
    for (Object* anchor : ProductFinishItems) {
        if (!anchor) continue;
        // A copy, so that destroying the goods can't disturb the list being walked.
        const std::vector<Object*> goods(anchor->Children().begin(), anchor->Children().end());
        for (Object* item : goods)
            item->Destroy();
    }
}

void Building::PlayMusicFlowerCS() {
    if (!musicFlower) return;
    musicFlower->Play(musicScale);
    // Without the click sound, which would mix with the flower's own music.
    ShakeBuilding(false);
}

// Animals

bool Building::isAnimalHouse() {
    // The 1 that goes in must not come back as the answer of a building that the library doesn't know.
    return _NativeComponentPtr() && IsAnimalHouse::Ask(this, BuildingID, 1) == 1;
}

AnimalHouseData Building::GetAnimalHouse(std::uint64_t id) {
    return GetAnimalHouseData::Ask(this, id);
}

AnimalData Building::GetAnimal(std::int32_t animalID) {
    return GetAnimalData::Ask(this, animalID);
}

std::uint64_t Building::GetNextAnimalHouse(std::int32_t next, std::uint64_t buildingID) {
    // A buildingID of 0 means this building. The 0 after it is the place for the answer, which
    // Ask<1> picks out, counting from 0.
    return GetNextAnimalHouseID::Ask<1>(this, buildingID ? buildingID : BuildingID, 0, next);
}

bool Building::IsOwnAnimalHouse() {
    const AnimalHouseData house = GetAnimalHouse();
    // The id is compared as well as the owner, so a record that isn't this building's doesn't
    // pass.
    return house.AnimalHouseId == BuildingID && house.OwnerId == OwnId();
}

std::optional<AnimalData> Building::FindReadyAnimal() {
    const AnimalHouseData house = GetAnimalHouse();
    const std::uint64_t now = TimeComponent::GetServerTime();
    // The count comes from the library and is held within the list: -1 gives no slots, and a count
    // above the list's size gives that size.
    const auto slots = std::clamp<std::size_t>(std::max<int>(house.SlotCount, 0), 0, house.AnimalList.size());
    for (std::size_t slot = 0; slot < slots; ++slot) {
        const std::int32_t id = house.AnimalList[slot];
        if (id == 0) continue;
        const AnimalData animal = GetAnimal(id);
        // The speed-up is added to the present time instead of being taken from the end, which
        // could fall below zero in unsigned numbers. With an end of 1000, a speed-up of 1500 and
        // now 100, 1000 < 1600 holds and the animal is ready. An animal whose time is up exactly
        // now has to wait a moment longer.
        if (animal.AnimalId == id && animal.ProduceEndTime < now + animal.ProduceSpeedUpDuration)
            return animal;
    }
    return std::nullopt;
}

// At the start a marker is only added. Later calls also take it away when no animal is ready, but
// only from a building in its final state, and they tell the listeners. A ready animal is reported
// in any state.
void Building::CheckAnimals(bool isStart) {
    if (BuildingType != eBuildingType::AnimalHouse || !isAnimalHouse() || !IsOwnAnimalHouse()) return;
    const auto animal = FindReadyAnimal();
    const auto row = GameDataManager::GetLinked<AnimalList>(animal, &AnimalData::PkeyAnimal);
    if (row) UIBuildInfo::AddAnimalFinish(this, row->RewardId, row->RewardNum);
    if (isStart) return;
    if (!row && modelStatus == ModelStatus::Final) UIBuildInfo::AddAnimalFinish(this, 0, 0);
    if (row || modelStatus == ModelStatus::Final)
        ZOREvent::Raise(OnBuildingReady{BuildingID, row.has_value()});
}
