/*
 * Lists the prizes of a race, one entry for each range of places. The box gives each range to an
 * entry made from its prototype; the entry writes title and places, then fills its reward slots
 * from the row's type, key and value columns.
 */
#include "activities/races/UIEvent_RankRewardBox.h"

#include "data/StringReader.h"
#include "data/resources/Reward.h"
#include "engine/ui/graphics/Text.h"
#include "protocol/records/social/MailRecords.h"
#include "ui/widgets/UIMissionRewardIcon.h"

COMPONENT(UIEvent_RankRewardBox);
COMPONENT(UIEvent_RankRewardBoxItem);

void UIEvent_RankRewardBox::Bind(Binder& bind) {
    BIND_FIELDS(bind, ItemPrototype);
}

void UIEvent_RankRewardBox::SetInfo(const std::vector<ActivityRank>& ranges) {
    ItemPrototype.fill(
        ranges, [](UIEvent_RankRewardBoxItem& item, const ActivityRank& range) { item.SetInfo(range); });
}

void UIEvent_RankRewardBoxItem::Bind(Binder& bind) {
    BIND_FIELDS(bind, TxtRewardName, TxtNumber, RewardItems);
}

void UIEvent_RankRewardBoxItem::SetInfo(const ActivityRank& range) {
    constexpr std::int32_t onePlace = 1811362, places = 1811363;
    TxtRewardName->SetText(StringReader::GetString(range.RangeTitle));
    // A range from 4 to 10 takes the text with both ends, one from 1 to 1 the text with a single
    // number.
    TxtNumber->SetText(range.RangeMin == range.RangeMax
                           ? StringReader::GetString(onePlace, range.RangeMax)
                           : StringReader::GetString(places, range.RangeMin, range.RangeMax));
    SetReward(range.MailAttachType01, range.MailAttachKey01, range.MailAttachValue01, 0);
    SetReward(range.MailAttachType02, range.MailAttachKey02, range.MailAttachValue02, 1);
    SetReward(range.MailAttachType03, range.MailAttachKey03, range.MailAttachValue03, 2);
    SetReward(range.MailAttachType04, range.MailAttachKey04, range.MailAttachValue04, 3);
}

void UIEvent_RankRewardBoxItem::SetReward(std::int32_t type, std::int32_t key, std::int32_t value,
                                          std::size_t slot) {
    using enum Protocol::eMailAttachType;
    const auto kind = Protocol::eMailAttachType{static_cast<std::uint8_t>(type)};
    // An entry with fewer than four slots leaves out the rewards that have no place.
    if (slot >= RewardItems.size()) return;
    RewardItems[slot]->object->SetActive(kind == Item || kind == Currency);
    if (kind != Item && kind != Currency) return;
    // Currencies are drawn as items, so key 0 becomes the coin item and 1 the diamond item; other
    // keys pass through. Real items skip this, as their keys already name items.
    if (kind == Currency)
        key = key == 0 ? Reward::COIN_ITEM_PKEY : key == 1 ? Reward::DIAMOND_ITEM_PKEY : key;
    RewardItems[slot]->SetInfo(Reward(eRewardType::Item, key, value));
}
