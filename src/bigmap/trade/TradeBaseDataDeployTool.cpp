/*
 * Fills the part of a window that describes a trade point, in two steps. First deploy writes the
 * texts, looks up the terrain and the current weather and keeps both rows; then deployArrow judges
 * one ride against the kept rows. So deployArrow belongs after deploy, and a change of weather
 * reaches the arrows only after another deploy.
 */
#include "bigmap/trade/TradeDeployTools.h"
#include "bigmap/trade/TradeWarService.h"
#include "bigmap/trade/UIMapTradeItems.h"
#include "bigmap/windows/PlaceTexts.h"
#include "data/GameDataManager.h"
#include "data/StringReader.h"
#include "engine/ui/graphics/Text.h"
#include "session/TimeComponent.h"

COMPONENT(TradeBaseDataDeployTool);

void TradeBaseDataDeployTool::Bind(Binder& bind) {
    BIND_FIELDS(bind, m_mainText, m_levelText, m_titleText, m_coordinateText, m_terrainInfo, m_weatherInfo);
}

void TradeBaseDataDeployTool::deploy(const MapAreaLayout& area, const TradeBaseList& tradeBase,
                                     Vector3 tradePos) {
    // The layout may lack these three texts, but the coordinate text and both icon parts are used
    // unchecked and must be bound.
    if (m_mainText) m_mainText->SetText(StringReader::GetString(area.AreaName));
    if (m_levelText) m_levelText->SetText(StringReader::GetLevel(tradeBase.EnterLevel));
    if (m_titleText) m_titleText->SetText(StringReader::GetString(tradeBase.Tradebasetitle));
    m_coordinateText->SetText(PlaceTexts::Cell(tradePos));
    _terrainData = GameDataManager::GetData<MapAreaTerrain>(area.AreaType, Key::Any);
    m_terrainInfo->Show(_terrainData ? _terrainData->TerrainIcon._String() : "",
                        _terrainData ? _terrainData->Tips : 0);
    _weatherAboutData = TimeComponent::GetNowWeatherDate(area.Pkey);
    m_weatherInfo->Show(_weatherAboutData ? _weatherAboutData->WeatherIcon._String() : "",
                        _weatherAboutData ? _weatherAboutData->WeatherName : 0);
}

void TradeBaseDataDeployTool::deployArrow(const RideList& ride) {
    // Without a terrain row there is no arrow, and the test before && also guards the access to
    // its key.
    m_terrainInfo->ShowArrow(_terrainData &&
                             !TradeWarService::CheckAdaptEnvirenment(ride, _terrainData->Pkey));
    m_weatherInfo->ShowArrow(_weatherAboutData && _weatherAboutData->TradeDisasterEffect > 0);
}
