// What the local map shows: the land, the marks with their legend, the weather.

#include <algorithm>
#include <array>

#include "data/GameDataManager.h"
#include "data/StringReader.h"
#include "data/rows/BuildingsRows.h"
#include "data/rows/SystemRows.h"
#include "engine/core/Log.h"
#include "engine/ui/graphics/Picture.h"
#include "engine/ui/graphics/Text.h"
#include "farm/plots/FarmlandData.h"
#include "hud/UIMapInfo.h"
#include "hud/map/UIMap.h"
#include "hud/map/UIMapForecast.h"
#include "hud/map/UIMapItemDomain.h"
#include "hud/map/UIMiniMap.h"
#include "player/CacheLoginData.h"
#include "player/PlayerData.h"
#include "protocol/BigMapGrid.h"
#include "session/TimeComponent.h"
#include "ui/look/IconManager.h"
#include "world/control/UIBasicControl.h"
#include "world/creatures/NpcEntity.h"
#include "world/domain/Building.h"
#include "world/domain/Domain.h"
#include "world/entities/Inhabitants.h"

COMPONENT(UIMapIconInfo);

// Legend

void UIMapIconInfo::Bind(Binder& bind) {
    BIND_FIELDS(bind, IconImage, TextDes);
}

void UIMapIconInfo::UpdateIconInfo(std::string iconName, std::int32_t stringPKey) {
    HideImage();
    // The text is set together with the showing, so an entry never appears half filled. The number
    // is captured by value, as the picture may arrive after this method has returned.
    IconManager::GetRawImageIcon(IconImage, std::move(iconName),
                                 {this, [this, stringPKey] {
                                      TextDes->SetText(StringReader::GetString(stringPKey));
                                      object->SetActive(true);
                                  }});
}

void UIMap::ShowLegend() {
    // Entries for which the table has no row stay hidden; rows beyond the last entry are left out.
    for (UIMapIconInfo* entry : InfoList)
        entry->HideImage();
    std::size_t next = 0;
    GameDataManager::LoopTable<MapList>([&](const MapList& row) {
        if (next < InfoList.size()) InfoList[next++]->UpdateIconInfo(row.MapIcon._String(), row.IconName);
    });
}

// Land

/// Whether the slot east of a land block is covered by it.
static bool CoversNext(std::int32_t blockPKey, std::int32_t rotation) {
    // An odd rotation swaps the sides: a block of 2 by 1 covers the next slot at rotation 0, but
    // not at rotation 1. A block without a row covers nothing.
    const auto block = GameDataManager::GetData<DomainBlockList>(blockPKey, Key::Row);
    return block && (rotation % 2 == 0 ? block->SizeX : block->SizeY) > 1;
}

void UIMap::ShowLand() {
    // Open has already switched the area on, so it is switched off again where there is no land.
    if (!Domain::GetDomainByIndex(0)) return DomainArenaObj->SetActive(false);
    // The smaller of the two counts, so that neither the layout's rows nor the land's are overrun.
    const auto rows = std::min<std::size_t>(HorizontalLayoutGroups.size(), Domain::_DomainBlockCountY);
    for (std::size_t row = 0; row < rows; ++row) {
        // Covering reaches only eastwards, so each row starts anew.
        bool isCovered = false;
        for (std::int32_t column = 0; column < Domain::_DomainBlockCountX; ++column) {
            // Slots are numbered row by row: with 5 columns, row 2 and column 3 give 13.
            const auto index = static_cast<std::int32_t>(row) * Domain::_DomainBlockCountX + column;
            Object* tile = DefaultItemDomain->object->Clone(HorizontalLayoutGroups[row]);
            tile->SetActive(true);
            const SimpleDomainBlockData* block = Domain::GetSimpleDomainBlockByIndex(index);
            // A slot without a block gets a tile too, with default data, so that those after it
            // keep their column.
            tile->Get<UIMapItemDomain>()->UpdateItemData(block ? *block : SimpleDomainBlockData{}, isCovered);
            // Set only after this tile is filled, because it speaks of the next one.
            if (block) isCovered = CoversNext(block->BlockPKey, block->Rotation);
        }
    }
}

// Weather

void UIMap::ShowForecast() {
    const auto weatherList =
        TimeComponent::GetWeatherForecastByAreaID(BigMapGrid::AreaOfGrid(CacheLoginData::BigMapGrid));
    // A missing list counts as 0 days.
    const std::size_t count = weatherList ? weatherList->size() : 0, days = WeatherForecast.size();
    if (count < days) Log::Error("weatherList count is not enough. count : {} need count : {}", count, days);
    for (std::size_t day = 0; day < days; ++day) {
        // A list that is too short is not used at all: with 2 entries for 3 days, all three are
        // shown as unknown. It also means the list is read only when it has an entry for each day.
        const auto weather = count < days
                                 ? std::nullopt
                                 : GameDataManager::GetData<WeatherAbout>((*weatherList)[day], Key::Row);
        if (weather)
            WeatherForecast[day]->updateForecast(true, weather->WeatherIcon._String(),
                                                 StringReader::GetString(weather->WeatherName));
        else
            WeatherForecast[day]->updateForecast(false, "", "");
    }
}

// Marks

Ref<UIMapIcon> UIMap::AddMark(eMapIconType type, eMapIconPkey picture, Vector3 position) {
    // The type picks both the parent and the group, so it must be a real one, below `All`.
    Object* made = DefaultItemIcon->object->Clone(IconTypeList[static_cast<std::size_t>(type)]);
    made->SetActive(true);
    Ref<UIMapIcon> icon = made->Get<UIMapIcon>();
    // With `None` the caller sets the picture, as ShowBuildings does.
    if (picture != eMapIconPkey::None) icon->SetMapIconData(picture);
    // The position is only noted here; updateAllIconTrans turns it into a place on the map.
    Marks(type).push_back({icon, position});
    return icon;
}

/// Where the villagers are that can be seen.
static std::vector<Vector3> Villagers() {
    std::vector<Vector3> positions;
    Inhabitants::Each<NpcEntity>([&](const NpcEntity& villager) {
        if (villager.entityObj && villager.show()) positions.push_back(villager.position());
    });
    return positions;
}

/// What the player has built to be used, where it stands and as its card shows it.
void UIMap::ShowBuildings() {
    for (const auto& [id, building] : Building::BuildingPool()) {
        using enum eBuildingType;
        constexpr std::array useful{Produce, Storage, AnimalHouse, OrderBuilding, Income};
        // The null check comes first, since the type is read through the pointer.
        if (!building || std::ranges::find(useful, building->BuildingType) == useful.end() || id <= 1)
            continue;
        const auto row = building->Row();
        const auto look =
            GameDataManager::GetLinked<BuildingListAvatar>(row, &BuildingListList::BuildingModel);
        // Checked before AddMark, so a building without a look doesn't leave a mark with no
        // picture.
        if (!look) continue;
        const Ref<UIMapIcon> mark =
            AddMark(eMapIconType::Building, eMapIconPkey::None, building->object->transform.Position());
        mark->SetPicture(look->BuildingIcon._String());
        // Set in time for updateAllIconTrans, which Open calls after all marks are made.
        mark->scaleRange = {1.2f, 2};
    }
}

void UIMap::initMapIcons(bool all) {
    // Each opening builds the marks anew. The objects are destroyed before the list is cleared, as
    // it holds the references by which they are found.
    for (auto& marks : _iconGroup) {
        for (const Mark& mark : marks)
            if (mark.icon) mark.icon->object->Destroy();
        marks.clear();
    }
    // This mark is there even when the others are not wanted. Its position is left at the origin
    // because PlacePlayer reads the real one from the player.
    AddMark(eMapIconType::Player, eMapIconPkey::Player, {});
    if (!all) return;

    constexpr Vector2 smallFromFar{0.34f, 1};  // plots lie close together
    if (UIBasicControl::Instance())
        for (const Vector3& plot : PlayerData::Of<FarmlandData>().GetFarmForMiniMap(false))
            AddMark(eMapIconType::FarmLand, eMapIconPkey::Farm, plot)->scaleRange = smallFromFar;
    ShowBuildings();
    for (const Vector3& villager : Villagers())
        AddMark(eMapIconType::NPC, eMapIconPkey::Npc, villager);
    const UIMapInfo* panel = UIMapInfo::Instance();
    // The marks below come from what the small map has gathered; without its panel there are none.
    if (!panel) return;
    // A building with something ready can thus have two marks in the same group, its card's
    // picture and this one.
    for (const auto& [id, building] : panel->UIMiniMap->BuildingDatas())
        if (building.ShowIcon) AddMark(eMapIconType::Building, eMapIconPkey::Harvest, building.ScenePos);
    // The same rule as on the small map, so a villager whose state has no picture is left out on
    // both.
    for (const auto& [id, villager] : panel->UIMiniMap->QuestDatas())
        if (const auto picture = QuestMarkOf(villager.QuestState))
            AddMark(eMapIconType::Mission, *picture, villager.Position);
}
