/*
 * Shows rare rewards as short notices, using a fixed set of items in turn. The window's Update
 * watches the queue in RareRewards and, when it is time, either shows the next reward or first
 * sends the previous notice on its way. That one moves to its end position and calls back, and
 * only then does the next appear. A notice goes from Idle to Show, and back to Idle when its time
 * is up or by way of MoveStart and MoveEnd.
 */
#include "player/reward/UIRaityReward.h"

#include <algorithm>
#include <utility>

#include <glm/geometric.hpp>

#include "data/GameDataManager.h"
#include "data/rows/ItemsRows.h"
#include "engine/core/time/Clock.h"
#include "engine/ui/graphics/Image.h"
#include "player/PlayerPart.h"
#include "player/reward/RareRewards.h"
#include "ui/widgets/UIItemIcon.h"

PLAYER_PART(RareRewards);

COMPONENT(UIRaityReward);
COMPONENT(UIRaityRewardItem);

// The window

void UIRaityReward::Bind(Binder& bind) {
    UIBase::Bind(bind);
    BIND_FIELDS(bind, _raityRewards, rarityBackImgs);
}

void UIRaityReward::Init() {
    // Set here because ShowItem gets its background through Instance().
    _instance = this;
    _rewardShowFlags.assign(_raityRewards.size(), false);
    for (std::size_t i = 0; i < _raityRewards.size(); ++i)
        _raityRewards[i]->initRaityItem(static_cast<int>(i));
}

bool UIRaityReward::checkHasQueueInRun() const {
    return std::ranges::count(_rewardShowFlags, true) > 0;
}

void UIRaityReward::Update() {
    _refreshTime += Clock::Delta();
    if (PlayerData::Of<RareRewards>().NowRareRewardQueueCount() == 0) return;
    // With no flag set, a reward is shown at once; otherwise the interval has to pass first.
    if (checkHasQueueInRun() && _refreshTime <= NEXT_REWARD_SHOW_QUEUE_TIME) return;
    UpdateRewardToAction();
    // Also reset when nothing could be shown, so the next try waits for the interval while a flag
    // is set.
    _refreshTime = 0;
}

void UIRaityReward::UpdateRewardToAction() {
    using enum UIRaityRewardItem::RaityStatus;
    // The next item is still in use, so the reward stays in the queue for a later try.
    if (_raityRewards.at(_nextShowIndex)->Status() != Idle) return;
    UIRaityRewardItem& previous = *_raityRewards[GetPrevIndex()];
    // A previous notice that is standing makes room first, and ShowNextRare follows from its
    // callback. While it is moving, or resting at its end, nothing happens in this round.
    if (previous.Status() == Idle)
        ShowNextRare();
    else if (previous.Status() == Show)
        previous.StartMoveItem({this, &UIRaityReward::OldRareMoveEndCallBack});
}

void UIRaityReward::ShowNextRare() {
    const auto reward = PlayerData::Of<RareRewards>().SendRareRewardToShow();
    if (!reward) return;
    _rewardShowFlags[_nextShowIndex] = true;
    _raityRewards[_nextShowIndex]->ShowItem(*reward);
    // Goes round: with three items, 2 is followed by 0.
    _nextShowIndex = (_nextShowIndex + 1) % static_cast<int>(_raityRewards.size());
}

int UIRaityReward::GetPrevIndex() const {
    return std::max(_nextShowIndex - 1, 0);
}

void UIRaityReward::OldRareMoveEndCallBack(int itemIndex) {
    _rewardShowFlags[itemIndex] = false;
    ShowNextRare();
}

std::string UIRaityReward::GetRarityImage(ItemRarityType typeInTable) const {
    const auto index = static_cast<std::size_t>(typeInTable);
    // A rarity without an image gives an empty string, and ShowItem then keeps the background it
    // has.
    return index < rarityBackImgs.size() ? rarityBackImgs[index] : "";
}

// One notice

void UIRaityRewardItem::Bind(Binder& bind) {
    BIND_FIELDS(bind, MOVE_SPEED, HIDE_TIME, AFTER_REMOVE_HIDE_TIME, _startPosition, _endPosition, ItemIcon,
                RarityBackImg, PreviousItem);
}

void UIRaityRewardItem::initRaityItem(int index) {
    _itemIndex = index;
    // Brings the item into its first state: hidden, at the start position and Idle.
    RemoveItem();
}

void UIRaityRewardItem::ShowItem(const Reward& rewardItem) {
    object->SetActive(true);
    const std::int32_t itemPKey = rewardItem.GetRewardId();
    ItemIcon->SetItem(itemPKey, rewardItem.Num);
    const auto item = GameDataManager::GetData<Itemlist>(itemPKey, Key::Full);
    if (item) {
        const auto rarity = static_cast<UIRaityReward::ItemRarityType>(item->ItemRarity);
        const std::string image = UIRaityReward::Instance()->GetRarityImage(rarity);
        if (!image.empty()) RarityBackImg->SetAddress(image);
    }
    _status = RaityStatus::Show;
}

void UIRaityRewardItem::Update() {
    // The time stands still during the move, so the wait at the end position is counted in full
    // from the arrival.
    if (_status == RaityStatus::MoveStart) return MoveItem();
    _countTime += Clock::Delta();
    if (_countTime >= (_status == RaityStatus::Show ? HIDE_TIME : AFTER_REMOVE_HIDE_TIME)) RemoveItem();
}

void UIRaityRewardItem::StartMoveItem(Callback<void(int)> endMoveCallBack) {
    _countTime = 0;
    _status = RaityStatus::MoveStart;
    _endMoveCallBack = std::move(endMoveCallBack);
    // A notice that still rests at its end is removed at once, so that this one doesn't come to
    // lie over it.
    if (PreviousItem && PreviousItem->_status == RaityStatus::MoveEnd) PreviousItem->RemoveItem();
}

void UIRaityRewardItem::MoveItem() {
    const Vector3 way = _endPosition - object->transform.LocalPosition();
    const float left = glm::length(way), step = MOVE_SPEED * Clock::Delta();
    // With 10 left and a step of 2, the item is put at 8 tenths of the way before the end. The
    // test also keeps the division from a distance of zero, and the last bit is a jump exactly
    // onto the end.
    if (left - step > 0.01f)
        return object->transform.SetLocalPosition(_endPosition - way * (1 - step / left));
    object->transform.SetLocalPosition(_endPosition);
    _status = RaityStatus::MoveEnd;
    // Emptied before the call, so one move reports only once; the index tells the window whose
    // flag to clear.
    std::exchange(_endMoveCallBack, {})(_itemIndex);
}

void UIRaityRewardItem::RemoveItem() {
    object->SetActive(false);
    _countTime = 0;
    object->transform.SetLocalPosition(_startPosition);
    _status = RaityStatus::Idle;
}
