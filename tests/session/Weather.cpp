/*
 * Checks that TimeComponent gives the same forecast for an area's row id and for its full key, and
 * that the weather of the moment is the first entry of that forecast.
 */
#include "data/LoadedTables.h"
#include "data/rows/MapRows.h"
#include "data/rows/SystemRows.h"
#include "session/TimeComponent.h"

namespace {

using Weather = LoadedTables;

TEST_F(Weather, AreasAreNamedByRowIdOrFullKey) {
    const auto village = TimeComponent::GetWeatherForecast();
    ASSERT_TRUE(village);
    EXPECT_EQ(village->size(), 5);
    const std::int32_t full = TableTool<MapAreaLayout>::MakeFullID(2);
    const auto area = TimeComponent::GetWeatherForecastByAreaID(2);
    ASSERT_TRUE(area);
    EXPECT_EQ(area, TimeComponent::GetWeatherForecastByAreaID(full));
    const auto now = TimeComponent::GetNowWeatherDate(full);
    ASSERT_TRUE(now);
    EXPECT_EQ(now->Pkey, area->front());
}

}  // namespace
