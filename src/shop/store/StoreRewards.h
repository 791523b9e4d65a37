#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "engine/core/Binder.h"
#include "protocol/records/PlayerRecords.h"

class ScrollView;
class TipOperate;
class UIItemIcon;

/// The things that come with an offer, in a row of icons; a tap names one:
///
///     { "name": "Rewards", "template": "widgets/StoreRewards", "scrollsOver": 4 }
///
///     Rewards->Show(entry.RewardPKey);
class StoreRewards : public Component {
public:
    /// A row of `RewardList`; with diamonds, those come first.
    void Show(std::int32_t rewardListPKey, std::int32_t diamonds = 0);
    void Bind(Binder& bind) override;

private:
    std::vector<Ref<UIItemIcon>> RewardItems;
    std::vector<Ref<TipOperate>> RewardTips;
    Ref<ScrollView> RewardRect;
    int scrollsOver = 3;  // so many things have room
};

// What the player gets flies from where it was got to its counter. Money flies to the counters on the right,
// which windows of shops have, or to those of the village.

void FlyFrom(const Object& start, std::vector<ItemData> items);
void FlyRewardsFrom(const Object& start, std::int32_t rewardListPKey, bool isInShop = true);

// The time until then, in server milliseconds; by itself, or within a text.

std::string TimeLeft(std::uint64_t end);
std::string TextWithTimeLeft(std::int32_t textId, std::uint64_t end);
