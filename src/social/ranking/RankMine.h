#pragma once

#include <cstdint>
#include <vector>

#include "engine/core/Binder.h"
#include "engine/core/life/Callback.h"
#include "engine/input/Pointer.h"
#include "protocol/enums/SocialEnums.h"

class Picture;
class Text;

/// The player's own place, below a leaderboard.
class RankMine : public Component, public TakesClick {
public:
    /// The rank counts from 1; below that the player has none.
    void UpdateData(eRankType type, int rank, std::uint32_t score, Callback<void()> onClick);
    void UpdateScore(std::uint32_t score);
    void UpdatePlayer();

    void Click(PointerEvent&) override { _clickMineAction(); }
    void Bind(Binder& bind) override;

private:
    std::vector<Ref<Object>> TopRankImgs;  // for the ranks 1, 2 and 3
    Ref<Text> RankText, Score, Level, PlayerName, PlayerGuildName;
    Ref<Picture> Profile;
    Callback<void()> _clickMineAction;
};
