/*
 * Fills a row of icons with what an offer brings, and sends goods flying to their counters. `Show`
 * and `FlyRewardsFrom` ask `RewardService` for rewards in the same way; only `Show` adds diamonds.
 * A flight is an event: this code fills in the goods with a starting place for each and raises it.
 * The countdown texts go through `TimeLeft`, which measures by the server's clock.
 */
#include "shop/store/StoreRewards.h"

#include "data/GameDataManager.h"
#include "data/StringReader.h"
#include "data/resources/Reward.h"
#include "data/resources/RowGroups.h"
#include "data/rows/ItemsRows.h"
#include "engine/ui/UIRect.h"
#include "engine/ui/controls/ScrollView.h"
#include "events/FlyToRequests.h"
#include "events/ZOREvent.h"
#include "session/TimeComponent.h"
#include "ui/tips/TipOperate.h"
#include "ui/widgets/UIItemIcon.h"

COMPONENT(StoreRewards);

void StoreRewards::Bind(Binder& bind) {
    BIND_FIELDS(bind, RewardItems, RewardTips, RewardRect, scrollsOver);
}

void StoreRewards::Show(std::int32_t rewardListPKey, std::int32_t diamonds) {
    std::vector<ItemCount> things;
    if (diamonds > 0) things.push_back({Reward::DIAMOND_ITEM_PKEY, diamonds});
    for (const Reward& reward : RewardService::GetRewards(rewardListPKey, false, false))
        things.push_back({reward.GetRewardId(), reward.Num});
    // From here on there are as many things as icons: with five icons, two things get three
    // default entries, and of seven the last two are dropped. `RewardTips` is read with the same
    // index, so it needs at least as many entries.
    things.resize(RewardItems.size());

    int shown = 0;
    for (std::size_t i = 0; i < things.size(); ++i) {
        const auto item = GameDataManager::GetData<Itemlist>(things[i].pkey, Key::Full, false);
        RewardTips[i]->object->SetActive(item.has_value());
        if (!item) {
            RewardItems[i]->SetEmpty();
            continue;
        }
        ++shown;
        RewardItems[i]->SetItem(item->Pkey, things[i].count);
        const bool isMoney = i == 0 && diamonds > 0;
        RewardTips[i]->UpdateTipData(isMoney ? TipType::Text_OnlyTitle : TipType::Text,
                                     StringReader::GetString(item->ItemName),
                                     isMoney ? "" : StringReader::GetString(item->ItemDesc));
    }
    // Counts only the things whose item was found: with `scrollsOver` at 3, three leave scrolling
    // off and a fourth turns it on.
    RewardRect->SetOn(shown > scrollsOver);
    RewardRect->SetPlaceQuietly({0, 0});
}

void FlyFrom(const Object& start, std::vector<ItemData> items) {
    RequestFlyObjectByItems flight;
    flight.Items = std::move(items);
    flight.FlyObjPositionType = eFlyObjPositionType::UIObj;
    // The size comes from `flight.Items`, since `items` has been moved from.
    flight.FromPositions.assign(flight.Items.size(), start.transform.Position());
    flight.CoinGoldToRight = true;
    ZOREvent::Raise(flight);
}

void FlyRewardsFrom(const Object& start, std::int32_t rewardListPKey, bool isInShop) {
    RequestFlyObjectByRewards flight;
    flight.Rewards = RewardService::GetRewards(rewardListPKey, false, false);
    flight.FlyObjPositionType = eFlyObjPositionType::UIObj;
    flight.FromPositions.assign(flight.Rewards.size(), start.transform.Position());
    flight.CoinGoldToRight = isInShop;
    ZOREvent::Raise(flight);
}

std::string TimeLeft(std::uint64_t end) {
    const std::uint64_t now = TimeComponent::GetServerTime();
    // Both times are unsigned: without the test, an end already past would wrap to a huge rest
    // instead of 0.
    return StringReader::GetCountDownTimeMilliseconds(end > now ? end - now : 0);
}
std::string TextWithTimeLeft(std::int32_t textId, std::uint64_t end) {
    return StringReader::GetString(textId, TimeLeft(end));
}
