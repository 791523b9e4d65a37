// What the dispatch window tells of the chosen ride.

#include "bigmap/places/BigMapRegion.h"
#include "bigmap/trade/TradeDeployTools.h"
#include "bigmap/trade/TradeWarService.h"
#include "bigmap/trade/UIDispatch_M6.h"
#include "data/GameDataManager.h"
#include "data/StringReader.h"
#include "engine/core/Log.h"
#include "engine/ui/graphics/Text.h"
#include "events/RenderRequests.h"
#include "events/ZOREvent.h"
#include "native/Read.h"
#include "player/PlayerData.h"
#include "player/partners/PartnerService.h"
#include "player/partners/PlayerPartners.h"
#include "ui/look/AutoRawImage.h"
#include "ui/tips/TipOperate.h"
#include "ui/widgets/UIGray.h"

using Protocol::eRideState;
using Protocol::Data::PartnerData;

// Stands in for the terrain's key where the target's area has no terrain row.
static constexpr std::int32_t noTerrain = -1;

std::int32_t UIDispatch_M6::m_nowSelectRideGroup() const {
    return PartnerData::GetPartnerId(_selectedPlayerRideData.PKey);
}

// Terrain of the target and not of the place where the ride is. It is looked up afresh on each
// call, and callers must cope with none.
std::optional<MapAreaTerrain> UIDispatch_M6::Terrain() const {
    return GameDataManager::GetData<MapAreaTerrain>(_paramData->coordinateData.mapAreaLayout.AreaType,
                                                    Key::Any, false);
}

float UIDispatch_M6::RangeOf(const RideList& ride) const {
    const auto terrain = Terrain();
    return PlayerPartners::GetRideDist(ride, true, terrain ? terrain->Pkey : noTerrain);
}

// Makes a ride the chosen one and redraws all that the window tells of it. Both lookups come
// before the first change, so on false the earlier choice and its texts are untouched. The `Show`
// methods take no ride: they read the two fields set here, which must therefore be set first.
bool UIDispatch_M6::setSelectRide(std::int32_t partnerID) {
    const PartnerData* ride = PlayerData::Of<PlayerPartners>().TryGetPartnerData(partnerID);
    if (!ride) return false;
    const auto row = PlayerData::Of<PartnerService>().rideData.GetListData(*ride);
    if (!row || row->Pkey == 0) {
        Log::Error("No ride data playerRide.Group = {},playerRide.Level = {}", partnerID, ride->Level);
        return false;
    }
    _baseDataDeployTool->deployArrow(*row);
    // Has to be compared before the next line overwrites the old choice.
    const bool isOther = _selectedPlayerRideData.PKey != ride->PKey;
    _selectedPlayerRideData = *ride;
    m_nowSelectRideData = row;
    ShowName(isOther);
    ShowTerrains();
    ShowAbilities();
    ShowPlace();
    // A ride that can't trade may still be chosen and looked at; it is only the start button that
    // turns grey.
    UIGray::SetUIGray(_startBtn, true, !checkCanTrade(*ride));
    return true;
}

void UIDispatch_M6::ShowName(bool isOther) {
    constexpr std::int32_t level = 1880019;
    const auto creature = GameDataManager::GetData<BiologyList>(m_nowSelectRideData->BiologyId, Key::Full);
    _rideNameText->SetText(creature ? StringReader::GetString(creature->BiologyNameId) : "");
    _rideLevelText->SetText(StringReader::GetString(level, _selectedPlayerRideData.Level));
    _rideEquipedTag->SetActive(false);
    // The model is asked for only when the ride changes, so choosing the same one again just
    // refreshes its texts.
    if (isOther && creature)
        ZOREvent::Raise(RequestRender3DModel{creature->UIbiologyModel._String(), m_renderTexture, {0, 0, 0}});
}

void UIDispatch_M6::ShowTerrains() {
    const auto terrains = ListOf<std::int32_t>(m_nowSelectRideData->AdaptEnvirenment);
    // Runs over the icons and not the terrains, so that icons left from a ride with more terrains
    // are emptied. With three icons and two terrains, the third gets key 0 and no picture.
    // Terrains beyond the last icon aren't shown.
    for (std::size_t i = 0; i < _terrainIconRawImages.size(); ++i) {
        const std::int32_t key = i < terrains.size() ? terrains[i] : 0;
        const auto terrain = GameDataManager::GetData<MapAreaTerrain>(key, Key::Any, false);
        // Key 0 means that nothing is set and is no error; any other key must have a row.
        if (key != 0 && !terrain)
            Log::Error("設定的地形沒有對應的 MapAreaTerrain 資料：RideList: {}, 設定: {}",
                       m_nowSelectRideData->Pkey, key);
        _terrainIconRawImages[i]->Reload(terrain ? terrain->TerrainIcon._String() : "");
        // There may be fewer tips than icons, so their index is checked on its own.
        if (terrain && i < _terrainIconTips.size())
            _terrainIconTips[i]->UpdateTipData(TipType::Text_OnlyContent, "",
                                               StringReader::GetString(terrain->Tips));
    }
}

void UIDispatch_M6::ShowAbilities() {
    constexpr std::int32_t enough = 811093, tooLittle = 811094;
    const RideList& row = *m_nowSelectRideData;
    const auto terrain = Terrain();
    const std::uint32_t from = TradeWarService::getRideGrid(_selectedPlayerRideData.PartnerId);
    // Having just as much as is needed is enough: 250 of 250 takes the first text, 249 of 250 the
    // second.
    const auto show = [](Text& text, std::int32_t has, std::int32_t needs) {
        text.SetText(StringReader::GetString(has >= needs ? enough : tooLittle, has, needs));
    };

    // Filled in by `CalculateTime`, so the line with the trade distance must stay below that call.
    float distance = 0;
    const auto seconds = TradeWarService::CalculateTime(from, TargetGrid(), _selectedPlayerRideData.PartnerId,
                                                        terrain, distance);
    // Relies on the order of `eRideState`: the trip and every state after it hide the time needed.
    const bool isTravelling = _selectedPlayerRideData.FixRideState() >= eRideState::TradingTrip;
    _needTimeObj->SetActive(seconds && !isTravelling);
    if (seconds) _needTimeText->SetText(TradeWarService::GetTimeFormat(static_cast<std::int32_t>(*seconds)));

    // `GetRideTradeSpeed` writes its verdict here. Without a terrain there is nothing to compare
    // with, and the speed is shown as at home.
    bool isAtHome = true;
    const auto speed = static_cast<std::int32_t>(
        PlayerPartners::GetRideTradeSpeed(row, true, terrain ? terrain->Pkey : noTerrain, &isAtHome));
    _tradeSpeedText->SetText(StringReader::GetAmount(speed, isAtHome || !terrain));  // slow elsewhere
    // Both distances lose their fractions before they are compared, so the test agrees with the
    // numbers that the player reads: 120.9 counts as 120.
    show(*_tradeDistanceText, static_cast<std::int32_t>(RangeOf(row)), static_cast<std::int32_t>(distance));
    show(*_tradeLoadText, row.Cargo, _paramData->cargoReqire());
}

// The road comes first, then the village, and only then the name of an area. Here only
// `TradingTrip` itself counts as the road; in later states the ride's grid decides.
void UIDispatch_M6::ShowPlace() {
    constexpr std::int32_t onTheRoad = 1800319, inTheVillage = 1800318;
    if (_selectedPlayerRideData.FixRideState() == eRideState::TradingTrip)
        return _ridePosNameText->SetText(StringReader::GetString(onTheRoad));
    const std::uint32_t grid = TradeWarService::getRideGrid(_selectedPlayerRideData.PartnerId);
    if (grid == TradeWarService::VillageGrid())
        return _ridePosNameText->SetText(StringReader::GetString(inTheVillage));
    // Areas are found by position, so the grid is turned into one first. Without a row the text is
    // emptied, or the place of the ride chosen before would remain.
    const Vector3 place = BigMapRegion::UnitGridToPos(grid, 0);
    const auto area =
        GameDataManager::GetData<MapAreaLayout>(BigMapRegion::GetAreaKey(place.x, place.z), Key::Row, false);
    if (!area) Log::Error("馬所在位置沒有地點資料：{} {}", place.x, place.z);
    _ridePosNameText->SetText(area ? StringReader::GetString(area->AreaName) : "");
}
