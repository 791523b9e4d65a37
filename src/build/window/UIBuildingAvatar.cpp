/*
 * Lists the looks that a building may have and passes the player's choice on to the world. Setup
 * asks the world for the looks and clones one card for each from one of two samples. A tap on a
 * card sends its look, and the building's level-up event fills the list anew while it is shown.
 */
#include "build/window/UIBuildingAvatar.h"

#include "data/GameDataManager.h"
#include "data/StringReader.h"
#include "data/rows/BuildingsRows.h"
#include "engine/ui/UIRect.h"
#include "engine/ui/controls/ScrollView.h"
#include "engine/ui/graphics/Text.h"
#include "events/BuildingEvents.h"
#include "events/ZOREvent.h"
#include "native/Read.h"
#include "ui/look/AutoRawImage.h"
#include "world/World.h"
#include "world/domain/Domain.h"

COMPONENT(UIBuildingAvatarCard);
COMPONENT(UIBuildingAvatar);

void UIBuildingAvatarCard::Bind(Binder& bind) {
    BIND_FIELDS(bind, _style, _selectedMark, _icon);
    BIND_HANDLERS(bind, Submit);
}

void UIBuildingAvatarCard::Setup(std::uint64_t buildingID, std::int32_t defaultLook, std::int32_t look,
                                 bool isSelected) {
    _id = buildingID;
    _pkeyBuildingAvatar = defaultLook;
    _pkeyAvatar = look;
    const auto row = GameDataManager::GetData<BuildingListAvatar>(look, Key::Full);
    // Without a row the card keeps what its sample shows, but its keys are already set.
    if (!row) return;
    _style->SetText(row->AvatargDescId != 0 ? StringReader::GetString(row->AvatargDescId) : "");
    _icon->Reload(row->BuildingIcon._String());
    _selectedMark->SetActive(isSelected);
}

void UIBuildingAvatarCard::Submit() {
    // The building's own look is sent as 0, matching the list, which takes 0 for no other look
    // chosen. If the own look is 500, a tap on 500 sends 0 and one on 501 sends 501.
    World::Q_SetAvatar::Do(World::Instance(), _id, _pkeyAvatar == _pkeyBuildingAvatar ? 0 : _pkeyAvatar);
}

void UIBuildingAvatar::Bind(Binder& bind) {
    BIND_FIELDS(bind, _scrollRect, _item, _itemLock);
    BIND_HANDLERS(bind, Hide);
}

void UIBuildingAvatar::Created() {
    ZOREvent::Register<OnBuildingLevelUp>(this, &UIBuildingAvatar::HandleChange);
}

/// It has the look that the player chose.
void UIBuildingAvatar::HandleChange(const OnBuildingLevelUp& event) {
    if (object->IsShown() && event.BuildingID == _id) Setup(_id, _pkey);
}

void UIBuildingAvatar::Setup(std::uint64_t buildingID, std::int32_t pkey) {
    _id = buildingID;
    _pkey = pkey;
    const auto row = GameDataManager::GetData<BuildingListList>(pkey, Key::Full);
    const auto building = Domain::GetNetData_Building(buildingID);
    if (!row || !building) return;
    // The member is emptied first, so the new cards don't mix with the old ones. Cards that are
    // already gone are skipped.
    for (Object* card : std::exchange(_cards, {}))
        if (card) card->Destroy();
    const std::int32_t current = building->PKeyBuildingAvatar;
    const auto looks = World::GetBuildingAvatarsByPkeyC::Ask(World::Instance(), pkey);
    for (const auto& look : ListOf<World::AvatarData>(looks)) {
        const bool isOwn = look.pkey == row->BuildingModel;
        // The own look gets the unlocked sample even when the answer doesn't count it as had.
        const UIBuildingAvatarCard& sample = look.have != 0 || isOwn ? *_item : *_itemLock;
        Object* made = sample.object->Clone(sample.object->Parent());
        _cards.emplace_back(made);
        made->SetActive(true);
        made->Get<UIBuildingAvatarCard>()->Setup(buildingID, row->BuildingModel, look.pkey,
                                                 current == look.pkey || (current == 0 && isOwn));
        // Puts the own look first, wherever it came in the answer.
        if (isOwn) made->SetSiblingIndex(0);
    }
    _scrollRect->SetPlace({0, 0});
}
