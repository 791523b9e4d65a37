#include "hud/map/UIMapItemDomain.h"

#include <algorithm>
#include <iterator>
#include <utility>
#include <vector>

#include "build/DBSetManager.h"
#include "build/blocks/UIDBSetUnlock.h"
#include "data/GameDataManager.h"
#include "data/StringReader.h"
#include "data/resources/RowGroups.h"
#include "data/rows/BuildingsRows.h"
#include "engine/ui/UIRect.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/graphics/Picture.h"
#include "engine/ui/graphics/Text.h"
#include "hud/map/UIMapTouch.h"
#include "player/PlayerData.h"
#include "player/PlayerProfile.h"
#include "ui/dialog/UIPromptMessage.h"
#include "ui/look/IconManager.h"
#include "world/domain/Domain.h"

COMPONENT(UIMapItemDomain);

void UIMapItemDomain::Bind(Binder& bind) {
    BIND_FIELDS(bind, RootRect, DomainRect, DomainImg, DomainLockBtn, DomainName, DomainNameText,
                DomainNameGroup, MapTouch);
}

/// What opens the land: it is opened one after the other, beside what is open already.
static std::string HowToOpen(std::int32_t slot) {
    constexpr std::int32_t noWay = 1900076, fromLevel = 1765023, atItsSign = 1765024, farOff = 1900009;
    const auto next = GameDataManager::GetData<DomainBlockSpaceUnlock>(
        UIDBSetUnlock::GetNextDomainSpacePkey(), Key::Row, false);
    if (!next) return StringReader::GetString(noWay);  // it is somebody else's
    if (next->Level > static_cast<std::int32_t>(PlayerData::Of<PlayerProfile>().data.Level))
        return StringReader::GetString(fromLevel, next->Level);
    DBSetManager::BlockData land;
    land.index = slot;
    if (DBSetManager::GetBlockDataC::Ask(DBSetManager::_instance(), land).unlockable == 0)
        return StringReader::GetString(farOff);
    std::vector<ItemCount> costs{{Reward::COIN_ITEM_PKEY, next->Coin}};
    std::ranges::copy(ItemsOf(*next), std::back_inserter(costs));
    return StringReader::GetString(atItsSign, NamesAndCounts(costs));
}

void UIMapItemDomain::Created() {
    DomainLockBtn->click.Add({this, [this] { UIPromptMessage::CenterMsg(HowToOpen(blockIndex)); }});
}

void UIMapItemDomain::UpdateItemData(std::int32_t index, const SimpleDomainBlockData& block, bool isCovered) {
    blockIndex = index;
    const auto row = GameDataManager::GetData<DomainBlockList>(block.BlockPKey, Key::Row);
    object->SetActive(row || !isCovered);
    RootRect->object->SetActive(row.has_value());
    DomainLockBtn->object->SetActive(block.IsLock);
    showName = row && !block.IsLock;
    if (!row) return;
    setBlockSizeAndRotation(row->SizeX, row->SizeY, block.Rotation);
    IconManager::GetRawImageIcon(DomainImg, row->DomainIcon1._String());
    if (!showName) return;
    DomainNameText->SetText(StringReader::GetString(row->DomainName));
    DomainName->object->SetParent(DomainNameGroup->object);
}

void UIMapItemDomain::setBlockSizeAndRotation(std::int32_t dataSizeX, std::int32_t dataSizeY,
                                              std::int32_t rotation) {
    const Vector2 size = Vector2(dataSizeX, dataSizeY) * BASE_SIZE;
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
