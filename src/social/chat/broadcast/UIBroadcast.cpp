/*
 * Moves waiting lines across the banner from right to left. Each frame takes at most one line from
 * the service, fills an item from the pool of its kind, puts it behind the last and shifts all
 * that are on show. The front one goes back to its pool once it has left. When none remains here
 * or in the service, the closing clip plays, and its end decides between closing and starting
 * again.
 */
#include "social/chat/broadcast/UIBroadcast.h"

#include <algorithm>

#include "data/StringReader.h"
#include "engine/core/time/Clock.h"
#include "engine/motion/Animator.h"
#include "engine/ui/Interface.h"
#include "engine/ui/UIRect.h"
#include "engine/ui/graphics/Text.h"

COMPONENT(UIBroadcast);
COMPONENT(UIBroadcastText);
COMPONENT(UIBroadcastVipItem);

// A line

void UIBroadcastText::Bind(Binder& bind) {
    UIBroadcastItem::Bind(bind);
    BIND_FIELDS(bind, TextPlayerName, TextMsg);
}
void UIBroadcastText::SetInfo(const BroadcastData& data) {
    TextMsg->SetText(data.msg);
    TextPlayerName->SetText(data.playerName + ":");
}

void UIBroadcastVipItem::Bind(Binder& bind) {
    UIBroadcastItem::Bind(bind);
    BIND_FIELDS(bind, TextPlayerName, TextVip);
}
void UIBroadcastVipItem::SetInfo(const BroadcastData& data) {
    TextPlayerName->SetText(data.playerName);
    TextVip->SetText(StringReader::GetVipLevel(data.vipLv));
}

// The banner

void UIBroadcast::Bind(Binder& bind) {
    UIBase::Bind(bind);
    BIND_FIELDS(bind, RTransItemParent, animator, Templates, itemSpace, itemPadding, itemSpeed, startAnimName,
                stopAnimName);
    BIND_HANDLERS(bind, Callback_StartPlay, Callback_StopPlay);
}

void UIBroadcast::Init() {
    // AddItem and HaveNext use the service without a null check, so it must exist before the first
    // frame.
    BroadcastService::Init();
    for (std::size_t i = 0; i < itemPools.size(); ++i)
        itemPools[i] = BasePolymorphicPool<UIBroadcastItem>([this, i] {
            return Templates.at(i)->object->Clone(RTransItemParent->object)->Get<UIBroadcastItem>();
        });
}

void UIBroadcast::Clear() {
    // Items on show go back first, or Release would miss them: a pool knows only what was put
    // back.
    RecyclePool();
    for (auto& pool : itemPools)
        pool.Release();
}

void UIBroadcast::Update() {
    if (isEnding) return;
    AddItem();
    if (showItemList.empty()) return;
    for (const UIBroadcastItem* item : showItemList) {
        UIRect& place = *item->object->Rect();
        place.SetAnchoredPosition(place.AnchoredPosition() - Vector2(itemSpeed * Clock::Delta(), 0));
    }
    if (!IsFirstItemPassed()) return;
    RecycleFirst();
    if (!HaveNext()) Stop();
}

void UIBroadcast::Play() {
    isEnding = false;
    animator->Play(startAnimName);
}
void UIBroadcast::Stop() {
    isEnding = true;
    animator->Play(stopAnimName);
}

void UIBroadcast::AddItem() {
    const auto data = BroadcastService::instance()->GetData();
    if (!data) return;
    UIBroadcastItem& item = *itemPools.at(static_cast<std::size_t>(data->type)).Get();
    UIRect& place = *item.object->Rect();
    float x = RTransItemParent->Size().x + itemPadding;
    if (!showItemList.empty()) {
        const UIRect& last = *showItemList.back()->object->Rect();
        // With a width of 600 and a padding of 10 a line begins at 610; behind one at 580 that is
        // 200 wide, with 60 between, it begins at 840.
        x = std::max(x, last.AnchoredPosition().x + last.Size().x + itemSpace);
    }
    place.SetAnchoredPosition({x, place.AnchoredPosition().y});
    item.SetInfo(*data);
    // The next line's place is reckoned from this one's width, so the width must fit the new text
    // now.
    Interface::LayoutNow(*item.object);
    showItemList.emplace_back(&item);
}

void UIBroadcast::RecycleFirst() {
    UIBroadcastItem& first = *showItemList.front();
    showItemList.pop_front();
    // Type must match the item's place in Templates, or it would land in the wrong pool.
    itemPools.at(static_cast<std::size_t>(first.Type)).Recycle(first);
}

void UIBroadcast::RecyclePool() {
    while (!showItemList.empty())
        RecycleFirst();
}

bool UIBroadcast::IsFirstItemPassed() const {
    const UIRect& first = *showItemList.front()->object->Rect();
    return first.AnchoredPosition().x + first.Size().x + itemSpace < 0;
}

bool UIBroadcast::HaveNext() const {
    return !showItemList.empty() || BroadcastService::instance()->HaveNext();
}

/// A line may have come while it closed.
void UIBroadcast::Callback_StopPlay() {
    HaveNext() ? Play() : Close();
}
