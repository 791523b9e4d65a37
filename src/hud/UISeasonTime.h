#pragma once

#include <cstdint>
#include <optional>
#include <vector>

#include "data/rows/SystemRows.h"
#include "engine/core/Binder.h"
#include "engine/core/Panel.h"
#include "engine/core/time/Timers.h"

class Image;
class TipOperate;

/// Shows the season and how much of it is over, and whether it is day. Its tip names the season and counts
/// down to the next.
class UISeasonTime : public Panel {
public:
    void Bind(Binder& bind) override;

protected:
    void Shown() override;

private:
    /// When the next refresh is due, in seconds.
    float GetUpdateTime() const;
    void RefreshAfter(float seconds);
    void Refresh();
    void ShowTip() const;
    void BtnClick_OpenSeasonTip();

    std::vector<Ref<Object>> _seasons;  // from spring on
    std::vector<Ref<Object>> _times;    // day, night
    Ref<Image> _seasonProgress;
    Ref<TipOperate> _seasonTipOperate;
    Vector2 _tipOffset{-200, 0};

    DelayedCall _refreshing;
    std::int32_t _curSeason = 0;
    std::uint64_t _secondsToNxtSeason = 0;
    std::optional<TimeList> _curSeasonData;
    float _dayTimeSeconds = 0;  // length of one game day
};
