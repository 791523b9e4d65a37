/*
 * Draws a contract, explains it while a finger is on it and lights up the place where it can be
 * dropped. AnimalContractGrid::Show hands its row to the AnimalPointer on the draggable object,
 * which reads it at the next press. Both use IsOpen, so a contract that can't be dragged is also
 * the one that shows the lock tip. The tips belong to the UIAnimalHouse window, which may be
 * absent.
 */
#include "farm/animals/AnimalContracts.h"

#include "data/StringReader.h"
#include "engine/ui/graphics/Image.h"
#include "engine/ui/graphics/Text.h"
#include "farm/ProduceTip.h"
#include "farm/animals/UIAnimalHouse.h"
#include "farm/production/DropZone.h"
#include "farm/production/ProductIcons.h"
#include "player/PlayerData.h"
#include "player/PlayerProfile.h"
#include "player/items/PlayerStorage.h"
#include "ui/look/AutoRawImage.h"
#include "ui/touch/UIDragItem.h"
#include "ui/widgets/UIGray.h"

COMPONENT(AnimalContractGrid);
COMPONENT(AnimalPointer);
COMPONENT(AnimalDropEffect);

// The level itself is enough: with a limit of 10 a player of level 10 has it, one of level 9
// doesn't.
static bool IsOpen(const AnimalList& animal) {
    return OwnLevel() >= animal.LevelLimit;
}

void AnimalContractGrid::Bind(Binder& bind) {
    BIND_FIELDS(bind, animalIcon, productIcon, lock, NumObj, animalContractCount, drag);
}

void AnimalContractGrid::Show(const std::optional<AnimalList>& animal) {
    constexpr std::int32_t times = 1810145;
    object->SetActive(animal.has_value());
    // Set before the return below, so an emptied grid leaves no old row for PointerDown to explain
    // and can't be dragged.
    drag->object->Get<AnimalPointer>()->Data = animal;
    drag->canDrag = animal && IsOpen(*animal);
    if (!animal) return;
    idx = drag->IDX = animal->Pkey;
    animalIcon->Reload(animal->Animalicon._String());
    productIcon->Reload(ProductIcons::AddressOfItem(animal->RewardId));
    // Counts what the player owns of the reward, not of the contract.
    const auto owned = PlayerData::Of<PlayerItems>().GetSingleStorageItem(animal->RewardId).Num;
    animalContractCount->SetText(StringReader::GetString(times, owned));
    NumObj->SetActive(drag->canDrag);
    lock->SetActive(!drag->canDrag);
    for (const auto& icon : {animalIcon, productIcon}) {
        auto* picture = icon->object->Get<Graphic>();
        UIGray::SetUIGray(picture, false, !drag->canDrag);
    }
}

void AnimalPointer::Bind(Binder& bind) {
    BIND_FIELDS(bind, ShiftPos);
}

void AnimalPointer::PointerDown(PointerEvent&) {
    UIAnimalHouse* window = UIAnimalHouse::Instance();
    if (!Data || !window) return;
    const Vector3 place = object->transform.Position() + ShiftPos;
    // A locked contract returns here, so it never shows the produce tip.
    if (!IsOpen(*Data)) return window->ShowLockTip(Data->RewardId, Data->LevelLimit, place);
    window->Tip->ShowAnimalProduceTip(Data->RewardId, Data->Animalcontract, Data->RipeTime);
    window->Tip->setPos(place.x, place.y, place.z);
}

void AnimalPointer::PointerExit(PointerEvent&) {
    if (UIAnimalHouse* window = UIAnimalHouse::Instance()) window->ClickContractItem(0);
}

void AnimalDropEffect::Bind(Binder& bind) {
    BIND_FIELDS(bind, DropZone);
}
// Starts without the tint each time, even if it was hidden while a contract was over it.
void AnimalDropEffect::Enabled() {
    TintDropZone(DropZone, false);
}
void AnimalDropEffect::PointerEnter(PointerEvent&) {
    TintDropZone(DropZone, true);
}
void AnimalDropEffect::PointerExit(PointerEvent&) {
    TintDropZone(DropZone, false);
}
