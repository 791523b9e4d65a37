#pragma once

#include <vector>

#include "engine/core/Binder.h"

class Picture;
class Text;

/// The player's own place in a race, and the way to a better prize.
class UIEvent_RankMine : public Component {
public:
    /// The rank counts from 1; `title` is the text of its prize, 0 for none.
    void UpdateBaseData(std::int32_t rank, std::uint32_t score, std::int32_t title);
    /// Points that are missing for the next better prize; nothing is shown for less than one.
    void UpdateRankNextScore(std::int64_t points);

    void Bind(Binder& bind) override;

private:
    Ref<Picture> Profile;
    Ref<Text> Level, RankText, Score, PlayerName, TxtRewardName, TxtNextRewardName;
    std::vector<Ref<Object>> TopRankImgs;  // for the ranks 1, 2 and 3
};
