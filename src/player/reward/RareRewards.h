#pragma once

#include <optional>
#include <queue>

#include "data/resources/Reward.h"

/// Rare things that the player got and hasn't been shown yet: `PlayerData::Of<RareRewards>()`.
class RareRewards {
public:
    int NowRareRewardQueueCount() const { return static_cast<int>(_rareRewardToShowList.size()); }
    void AddRareRewardToShow(const Reward& reward) { _rareRewardToShowList.push(reward); }
    /// Takes the oldest.
    std::optional<Reward> SendRareRewardToShow() {
        if (_rareRewardToShowList.empty()) return std::nullopt;
        const Reward oldest = _rareRewardToShowList.front();
        _rareRewardToShowList.pop();
        return oldest;
    }

private:
    std::queue<Reward> _rareRewardToShowList;
};
