#pragma once

#include <optional>
#include <vector>

#include "data/rows/MapRows.h"
#include "data/rows/SystemRows.h"
#include "engine/core/Binder.h"
#include "engine/math/Vector.h"

class ResData;
class Text;
class UIMapTradeItem;
class UIMapTradeWeatherAndTerrainIconItem;
struct RewardList;
struct RideList;

namespace Protocol::Data {
struct sTradeMissionData;
}

// Parts of windows that tell of a trade point: `UIMapTradeItems.h` has the single ones.

/// Shows an order: the goods to bring, what the player has of them, and what the market gives for them today.
class OrderDataDeployTool : public Component {
public:
    using Cells = std::vector<Ref<UIMapTradeItem>>;

    void deploy(const Protocol::Data::sTradeMissionData& mission, const std::vector<ResData>& toDeliver,
                const RewardList& reward);
    /// The goods alone: what a place at a station costs.
    static void DeploySourceItems(const Cells& cells, const std::vector<ResData>& toDeliver);

    void Bind(Binder& bind) override;

private:
    void DeployRewards(const Cells& cells, const std::vector<ResData>& rewards, std::uint32_t prices);
    void ShowSwing(std::int32_t percent);

    // How much today's prices are above or below the usual; any of them may be missing
    Ref<Object> m_waveObj, m_waveUpTag, m_waveDnTag;
    Ref<Text> m_wavePercent;

    Cells m_sourceItems, m_rewardItems;
    Ref<Object> m_rewaredItemContent;
    // In place of a box that is the only reward, what may be in it; may be missing
    Ref<Object> m_rewaredItemContent_treasurebox;
    Cells m_rewardItems_treasurebox;
};

/// Shows where a trade point is and what the land and the weather are like there.
class TradeBaseDataDeployTool : public Component {
public:
    void deploy(const MapAreaLayout& area, const TradeBaseList& tradeBase, Vector3 tradePos);
    /// Marks what slows a ride down there.
    void deployArrow(const RideList& ride);

    void Bind(Binder& bind) override;

private:
    Ref<Text> m_mainText, m_levelText, m_titleText;  // the land, the level, the point; each may be missing
    Ref<Text> m_coordinateText;
    Ref<UIMapTradeWeatherAndTerrainIconItem> m_terrainInfo, m_weatherInfo;

    std::optional<MapAreaTerrain> _terrainData;
    std::optional<WeatherAbout> _weatherAboutData;
};
