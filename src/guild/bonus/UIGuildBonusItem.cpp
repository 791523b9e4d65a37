/*
 * Fills one row of the bonus list and counts down the time its box has left. The window hands it a
 * box, and the row keeps the id and the end time for its later checks. Whether the box was taken
 * is not stored with it but follows from comparing its id with the last one taken. A box that runs
 * out is removed from the shared data, and an event makes the window build its list anew.
 */
#include "guild/bonus/UIGuildBonusItem.h"

#include "data/GameDataManager.h"
#include "data/StringReader.h"
#include "data/resources/Reward.h"
#include "data/rows/ItemsRows.h"
#include "data/rows/MapRows.h"
#include "engine/core/Log.h"
#include "engine/ui/controls/Control.h"
#include "engine/ui/graphics/Picture.h"
#include "engine/ui/graphics/Text.h"
#include "events/GuildEvents.h"
#include "events/ZOREvent.h"
#include "guild/bonus/UIGuild_Bonus.h"
#include "player/PlayerData.h"
#include "player/guild/GuildBonuses.h"
#include "player/guild/GuildShareRequests.h"
#include "session/TimeComponent.h"
#include "ui/look/IconManager.h"
#include "ui/tips/TipOperate.h"
#include "ui/widgets/UIItemIcon.h"

COMPONENT(UIGuildBonusItem);

static GuildBonuses& OwnBonuses() {
    return PlayerData::Of<GuildBonuses>();
}

void UIGuildBonusItem::Bind(Binder& bind) {
    BIND_FIELDS(bind, TreasureName, CountdownTime, TreasureImg, CanGetBtn, AlreadyGetObj, Rewards,
                RewardTips);
    BIND_HANDLERS(bind, BtnClick_TakeBonusReward);
}

void UIGuildBonusItem::SetBonusItemData(bool isFirst, const GuildBonusSingleData& bonusData) {
    // Id and end time are kept before the table is read, so the countdown and the removal work for
    // this box even if its row is missing.
    _tempBonusID = bonusData.BonusID;
    _tempTime = bonusData.ExpiredTime;
    const auto row = GameDataManager::GetData<GuildBonusReward>(bonusData.BonusPKey, Key::Full);
    if (!row) return Log::Error("Error: Can not find GuildBonusReward Data PKEY : {}", bonusData.BonusPKey);
    TreasureName->SetText(StringReader::GetString(row->BonusName));
    IconManager::GetRawImageIcon(TreasureImg, row->BonusBoxIcon._String());
    ShowContents(*row);
    // Boxes are taken in the order of their ids. If the last one taken is 7, box 8 is still left,
    // while 7 and those below it count as taken.
    const bool isLeft = _tempBonusID > OwnBonuses().LastGotGuildBonusId;
    CanGetBtn->SetActive(isLeft);
    AlreadyGetObj->SetActive(!isLeft);
    CanGetBtn->Get<Control>()->SetUsable(isFirst);
    ShowTime();
}

void UIGuildBonusItem::ShowContents(const GuildBonusReward& row) {
    const std::vector<Reward> rewards = RewardService::GetRewards(row.RewardId, true, false);
    for (std::size_t i = 0; i < Rewards.size(); ++i) {
        // A place without a reward, or with one that has no item data, is hidden. Rewards beyond
        // the number of places are not shown.
        const auto item = i < rewards.size() ? rewards[i].getItemListData() : std::nullopt;
        Rewards[i]->object->SetActive(item.has_value());
        if (!item) continue;
        Rewards[i]->SetItem(item->Pkey, rewards[i].Num);
        RewardTips[i]->UpdateTipData(TipType::Text, StringReader::GetString(item->ItemName),
                                     StringReader::GetString(item->ItemDesc));
    }
}

void UIGuildBonusItem::ShowTime() {
    const std::uint64_t now = TimeComponent::GetServerTime();
    if (now < _tempTime) CountdownTime->SetText(StringReader::GetCountDownTimeMilliseconds(_tempTime - now));
}

bool UIGuildBonusItem::UpdateExpiredTime() {
    if (TimeComponent::GetServerTime() < _tempTime) {
        ShowTime();
        return false;
    }
    // The box must be gone from the data before the event, since the window reads its new list
    // from there. After the event this row may already show another box, so nothing more is done
    // with it.
    OwnBonuses().RemoveOverTimeBonus(_tempBonusID);
    ZOREvent::Raise(OnResetBonusScroll{});
    return true;
}

void UIGuildBonusItem::BtnClick_TakeBonusReward() {
    auto* window = object->GetAbove<UIGuild_Bonus>();
    if (!window || window->IsTakingAll() || _tempBonusID <= OwnBonuses().LastGotGuildBonusId) return;
    window->ClearShowRewardItems();
    // The request names no box, which is why only the first row's button can be used.
    ZORProtocol::Request_Q_GetBonus();
}
