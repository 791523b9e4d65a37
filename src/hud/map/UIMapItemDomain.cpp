/*
 * Shows one slot of land: its block's picture, size and rotation, a lock, and a name.
 * UpdateItemData sets all of this at once and leaves showName behind, from which LateUpdate
 * decides about the name on later frames. The name is taken out of the slot, so this component has
 * to move and destroy it itself.
 */
#include "hud/map/UIMapItemDomain.h"

#include "data/GameDataManager.h"
#include "data/StringReader.h"
#include "data/rows/BuildingsRows.h"
#include "engine/ui/UIRect.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/graphics/Picture.h"
#include "engine/ui/graphics/Text.h"
#include "hud/map/UIMapTouch.h"
#include "ui/dialog/UIPromptMessage.h"
#include "ui/look/IconManager.h"
#include "world/domain/Domain.h"

COMPONENT(UIMapItemDomain);

void UIMapItemDomain::Bind(Binder& bind) {
    BIND_FIELDS(bind, RootRect, DomainRect, DomainImg, DomainLockBtn, DomainName, DomainNameText,
                DomainNameGroup, MapTouch);
}

void UIMapItemDomain::Created() {
    constexpr std::int32_t noWay = 1900076;
    DomainLockBtn->click.Add({this, [] { UIPromptMessage::CenterMsg(noWay); }});
}

void UIMapItemDomain::UpdateItemData(const SimpleDomainBlockData& block, bool isCovered) {
    const auto row = GameDataManager::GetData<DomainBlockList>(block.BlockPKey, Key::Row);
    // An empty slot stays active unless a neighbour's block covers it; only its RootRect is
    // switched off.
    object->SetActive(row || !isCovered);
    RootRect->object->SetActive(row.has_value());
    DomainLockBtn->object->SetActive(block.IsLock);
    showName = row && !block.IsLock;
    if (!row) return;
    setBlockSizeAndRotation(row->SizeX, row->SizeY, block.Rotation);
    IconManager::GetRawImageIcon(DomainImg, row->DomainIcon1._String());
    if (!showName) return;
    DomainNameText->SetText(StringReader::GetString(row->DomainName));
    // Under the shared group the name no longer moves with the slot, hence LateUpdate and
    // Destroyed.
    DomainName->object->SetParent(DomainNameGroup->object);
}

void UIMapItemDomain::setBlockSizeAndRotation(std::int32_t dataSizeX, std::int32_t dataSizeY,
                                              std::int32_t rotation) {
    const Vector2 size = Vector2(dataSizeX, dataSizeY) * BASE_SIZE;
    // A block of 2 by 1 measures 320 by 160. At rotation 1 the slot becomes 160 by 320, while the
    // picture keeps its 320 by 160 and is itself turned by -90 degrees, so that it fills the slot.
    const Vector2 turned = rotation % 2 == 0 ? size : Vector2(size.y, size.x);
    object->Rect()->SetSizeDelta(turned);
    RootRect->SetSizeDelta(turned);
    DomainRect->SetSizeDelta(size);
    DomainRect->object->transform.SetLocalRotation(
        Rotation::FromEuler({0, 0, static_cast<float>(rotation) * -90}));
}

/// The name follows the picture, which moves with the zoom.
void UIMapItemDomain::LateUpdate() {
    if (!DomainName) return;
    DomainName->object->SetActive(showName && MapTouch->SliderValue() >= MAP_SHOW_NAME_SCALE);
    if (showName) DomainName->object->transform.SetPosition(DomainRect->object->transform.Position());
}

void UIMapItemDomain::Destroyed() {
    if (DomainName) DomainName->object->Destroy();
}
