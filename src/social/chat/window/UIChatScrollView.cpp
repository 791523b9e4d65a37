/*
 * Fills the chat's endless list with lines and moves its view. Ids from `AddMsg` and
 * `TranslateMsg` wait in three queues, from which `Update` takes one a frame; `AddMsgRange` goes
 * past the queues. The list asks for a row by id through the delegates set in `Enabled`, and the
 * rows come from `itemPool` and go back there. `Init` has to run before the rest, since it finds
 * the scroll view and the list.
 */
#include "social/chat/window/UIChatScrollView.h"

#include "engine/core/Log.h"
#include "engine/core/time/Clock.h"
#include "engine/ui/Interface.h"
#include "engine/ui/UIRect.h"
#include "engine/ui/controls/ScrollView.h"
#include "social/chat/window/UIChat.h"

COMPONENT(UIChatScrollView);

void UIChatScrollView::Bind(Binder& bind) {
    BIND_FIELDS(bind, triggerAutoTopDist, triggerDelegateDragDist);
}

void UIChatScrollView::Init(Callback<void()> dragTrigger) {
    dragTriggerDelegate = std::move(dragTrigger);
    scrollRect = object->Get<ScrollView>();
    freeScrollInfinite = object->Get<UIFreeInfiniteScroll>();
    freeScrollInfinite->Init();
}

/// All free lists have the same.
void UIChatScrollView::Enabled() {
    // The delegates are static, so the view that was enabled last serves rows to every free list,
    // out of its own pool.
    UIFreeInfiniteScroll::GetItemDelegate = [this](int msgId) { return Delegate_InfiniteGetItem(msgId); };
    UIFreeInfiniteScroll::RecycleItemDelegate = [this](IFreeInfiniteScrollItem& item) {
        Delegate_InfiniteRecycleItem(item);
    };
}

UIChatItem* UIChatScrollView::Delegate_InfiniteGetItem(int msgId) {
    const UIChat::Line line = UIChat::instance()->GetChatItemData(msgId);
    if (line) return itemPool.GetItem(line->type);
    Log::Error("get msg id:{} is null", msgId);
    return nullptr;
}
void UIChatScrollView::Delegate_InfiniteRecycleItem(IFreeInfiniteScrollItem& item) {
    itemPool.Recycle(static_cast<UIChatItem&>(item));
}

// Lines come

void UIChatScrollView::AddMsg(bool isNew, int msgId) {
    (isNew ? waitNewMsgQueue : waitHistoryMsgQueue).push_back(msgId);
}

// The queue must not be empty: `front` has no defined result then. `Update` checks that before
// each call.
static int Take(std::deque<int>& queue) {
    const int first = queue.front();
    queue.pop_front();
    return first;
}

void UIChatScrollView::Update() {
    // Translations go before history, and history before new lines. With three old lines and one
    // new one waiting, the new one gets its place in the fourth frame.
    if (!waitTranslateMsgQueue.empty())
        MeasureAgain(Take(waitTranslateMsgQueue));
    else if (!waitHistoryMsgQueue.empty())
        freeScrollInfinite->AddItem(Take(waitHistoryMsgQueue), false);
    else if (!waitNewMsgQueue.empty())
        AddNew(Take(waitNewMsgQueue));
}

/// Whoever reads what was said before isn't disturbed.
void UIChatScrollView::AddNew(int msgId) {
    const auto add = [=, this] { freeScrollInfinite->AddItem(msgId, true); };
    // The content's y grows as the player scrolls away from the top. With the default of 200, a
    // line that comes at 350 is added through `KeepSeen`, while at 150 it is added and the view
    // goes to the top, which is place 1.
    if (scrollRect->Content()->AnchoredPosition().y >= triggerAutoTopDist) return scrollRect->KeepSeen(add);
    add();
    scrollRect->SetPlace({0, 1});
}

void UIChatScrollView::AddMsgRange(const std::vector<int>& msgIds) {
    for (const int msgId : msgIds)
        freeScrollInfinite->AddItem(msgId, false);
    // Place and refresh come once, after the whole range, and not for each line.
    scrollRect->SetPlace({0, 1});
    freeScrollInfinite->ForceRefreshScroll();
}

void UIChatScrollView::MeasureAgain(int msgId) {
    const Object* place = freeScrollInfinite->ExpandItem(msgId);
    if (!place) return;
    const Rect line = place->Rect()->ScreenRect(), view = object->Rect()->ScreenRect();
    // A rect's y is its lower edge. With the line at 80 and the view at 100, the content goes up
    // by 20. A line that sticks out above moves down by the excess instead. When it sticks out at
    // both ends, the lower edge wins.
    if (line.y < view.y)
        scrollRect->MoveContent({0, view.y - line.y});
    else if (line.y + line.height > view.y + view.height)
        scrollRect->MoveContent({0, view.y + view.height - line.y - line.height});
}

// Moving about

bool UIChatScrollView::LocateMsg(int msgId) {
    const Object* place = freeScrollInfinite->GetItemRTrans(msgId);
    if (!place) return false;
    const UIRect& content = *scrollRect->Content();
    // Sizes and places are read below, so the layout has to be up to date first.
    Interface::LayoutNow(*content.object);
    const auto top = [](const UIRect& rect) { return rect.ScreenRect().y + rect.ScreenRect().height; };
    const float hidden = content.Size().y - object->Rect()->Size().y;
    const float before = top(content) - top(*place->Rect());
    scrollRect->SetPlace({0, hidden > 0 ? 1 - std::min(before / hidden, 1.0f) : 1});
    return true;
}

void UIChatScrollView::EndDrag(PointerEvent&) {
    if (scrollRect->Pull().y > triggerDelegateDragDist) dragTriggerDelegate();
}

/// A wheel can't pull: at the end, its next notch does. One turn has many of them.
void UIChatScrollView::Wheel(PointerEvent& event) {
    constexpr double aTurn = 0.5;  // seconds
    // Only a downward turn at the very end counts. After a call at second 10, further notches do
    // nothing until 10.5.
    if (event.wheel.y >= 0 || scrollRect->Place().y > 0 || Clock::Now() < _wheelRests) return;
    _wheelRests = Clock::Now() + aTurn;
    dragTriggerDelegate();
}

void UIChatScrollView::Clear() {
    // Waiting ids go too, or `Update` would put them into the emptied list.
    waitNewMsgQueue.clear();
    waitHistoryMsgQueue.clear();
    waitTranslateMsgQueue.clear();
    freeScrollInfinite->Clear();
}

void UIChatScrollView::Release() {
    Clear();
    itemPool.Release();
}
