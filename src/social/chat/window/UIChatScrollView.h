#pragma once

#include <deque>
#include <vector>

#include "engine/core/Binder.h"
#include "engine/input/Pointer.h"
#include "social/chat/items/UIChatItemPool.h"

class ScrollView;

/// The chat's list, the newest line on top. Lines that come wait their turn: one in each frame finds its
/// place.
class UIChatScrollView : public Component, public TakesEndDrag, public TakesWheel {
public:
    /// `dragTrigger` is called when the player has pulled, or turned the wheel, beyond the oldest line.
    void Init(Callback<void()> dragTrigger);

    // Lines, by their `dataID`

    void AddMsg(bool isNew, int msgId);
    /// Older ones below those that are there, the newest first, all at once; then the view is at the top.
    void AddMsgRange(const std::vector<int>& msgIds);
    /// It is to be measured again, and then seen.
    void TranslateMsg(int msgId) { waitTranslateMsgQueue.push_back(msgId); }
    void UpdateMsg(int msgId) { freeScrollInfinite->UpdateItem(msgId); }
    /// Brings it to the top of the view; false when it has no place in the list.
    bool LocateMsg(int msgId);

    void Clear();
    void Release();

    void EndDrag(PointerEvent& event) override;
    void Wheel(PointerEvent& event) override;
    void Bind(Binder& bind) override;

protected:
    void Enabled() override;
    void Update() override;

private:
    using Queue = std::deque<int>;

    void AddNew(int msgId);
    void MeasureAgain(int msgId);
    UIChatItem* Delegate_InfiniteGetItem(int msgId);
    void Delegate_InfiniteRecycleItem(IFreeInfiniteScrollItem& item);

    float triggerAutoTopDist = 200;      // so near to the top a new line pushes the others down
    float triggerDelegateDragDist = 30;  // a shorter pull asks for nothing

    Ref<ScrollView> scrollRect;
    Ref<UIFreeInfiniteScroll> freeScrollInfinite;
    Callback<void()> dragTriggerDelegate;
    Queue waitNewMsgQueue, waitHistoryMsgQueue, waitTranslateMsgQueue;
    double _wheelRests = 0;  // until then
    UIChatItemPool itemPool;
};
