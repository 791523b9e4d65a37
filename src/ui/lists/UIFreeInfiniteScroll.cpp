/*
 * Keeps a place for each entry, as high as its item was measured, and lends items to a window of
 * entries around the middle of the view. Init comes first, as it finds the scroll view and the
 * column that the rest works with. AddItem and ExpandItem measure an item and keep
 * shellsTotalHeight up to date; from that and the scrolled distance CenterIndex works out the
 * window, and RefreshScroll hides and shows the shells to match. LateUpdate calls it when the
 * content has moved.
 */
#include "ui/lists/UIFreeInfiniteScroll.h"

#include <algorithm>
#include <cmath>

#include "engine/core/Binder.h"
#include "engine/ui/Interface.h"
#include "engine/ui/UIRect.h"
#include "engine/ui/controls/ScrollView.h"
#include "engine/ui/layout/LineLayout.h"

COMPONENT(UIFreeInfiniteScroll);

std::function<IFreeInfiniteScrollItem*(int)> UIFreeInfiniteScroll::GetItemDelegate;
std::function<void(IFreeInfiniteScrollItem&)> UIFreeInfiniteScroll::RecycleItemDelegate;

void UIFreeInfiniteScroll::Bind(Binder& bind) {
    BIND_FIELDS(bind, MaxShowCount);
}

void UIFreeInfiniteScroll::Init() {
    scrollRect = object->Get<ScrollView>();
    layoutGroup = scrollRect->Content()->object->Get<LineLayout>();
    layoutGroup->SetAlignment({0.5f, 1});
}

// The places

float UIFreeInfiniteScroll::ItemShell::Expand(float width) {
    if (!item) return 0;
    const Vector2 before = rtTrans->SizeDelta();
    if (width <= 0) width = before.x;
    rtTrans->SetSizeDelta({width, before.y});  // what the item's lines are broken for
    item->SetInfo(dataID);
    // The height is asked for after SetInfo, once the item holds its entry at the right width. A
    // place that goes from 40 to 64 gives 24, and one that shrinks gives a negative number.
    rtTrans->SetSizeDelta({width, item->GetHeight()});
    return rtTrans->SizeDelta().y - before.y;
}

void UIFreeInfiniteScroll::ItemShell::Show() {
    if (item) return;
    item = GetItemDelegate(dataID);
    if (!item) return;
    item->SetParent(*rtTrans->object);
    item->SetInfo(dataID);
}

void UIFreeInfiniteScroll::ItemShell::Hide() {
    if (!item) return;
    // The shell lets go of the item before it is handed back, so it already counts as empty during
    // that call.
    const Ref<IFreeInfiniteScrollItem> lent = std::exchange(item, nullptr);
    RecycleItemDelegate ? RecycleItemDelegate(*lent) : lent->object->Destroy();
}

Object* UIFreeInfiniteScroll::AddItem(int dataID, bool addFirst) {
    UIRect& content = *scrollRect->Content();
    Object* place = Object::Create(std::to_string(dataID), content.object);
    ItemShell shell{place->GetOrAdd<UIRect>(), GetItemDelegate(dataID), dataID};
    // From zero, so that Expand gives the full height. An item is borrowed even for an entry out
    // of sight, because the height is measured on it; RefreshScroll then takes it back.
    shell.rtTrans->SetSizeDelta({0, 0});
    if (shell.item) shell.item->SetParent(*place);
    const float height = shell.Expand(content.Size().x);
    if (addFirst) place->SetSiblingIndex(0);
    shellList.insert(addFirst ? shellList.begin() : shellList.end(), shell);
    // Heights of 40 and 60 with a gap of 10 give 40 and then 40 + 70 = 110.
    shellsTotalHeight += height + (shellList.size() > 1 ? layoutGroup->Gap() : 0);
    RefreshScroll(true);
    return place;
}

Object* UIFreeInfiniteScroll::ExpandItem(int dataID) {
    ItemShell* shell = FindLive(dataID);
    if (!shell) return nullptr;
    shellsTotalHeight += shell->Expand(0);
    Interface::LayoutNow(*scrollRect->Content()->object);
    return shell->rtTrans->object;
}

void UIFreeInfiniteScroll::UpdateItem(int dataID) {
    if (ItemShell* shell = FindLive(dataID)) shell->item->SetInfo(dataID);
}

UIFreeInfiniteScroll::ItemShell* UIFreeInfiniteScroll::FindLive(int dataID) {
    const auto found = std::find_if(shellList.begin(), shellList.end(), [=](const ItemShell& shell) {
        return shell.item && shell.dataID == dataID;
    });
    return found == shellList.end() ? nullptr : &*found;
}

Object* UIFreeInfiniteScroll::GetItemRTrans(int dataID) const {
    const auto found = std::find_if(shellList.begin(), shellList.end(),
                                    [=](const ItemShell& shell) { return shell.dataID == dataID; });
    return found == shellList.end() ? nullptr : found->rtTrans->object;
}

void UIFreeInfiniteScroll::Clear() {
    // The list is emptied before the items go back, and an item is given back before the place
    // that holds it is destroyed.
    for (ItemShell& shell : std::exchange(shellList, {})) {
        shell.Hide();
        shell.rtTrans->object->Destroy();
    }
    curShowFirstIdx = -1;
    shellsTotalHeight = 0;
}

// The items

/// After the scroll view has moved, so that the picture is right in the same frame.
void UIFreeInfiniteScroll::LateUpdate() {
    if (!scrollRect) return;
    const float scrolled = scrollRect->Content()->AnchoredPosition().y;
    if (std::exchange(_scrolled, scrolled) != scrolled) RefreshScroll(false);
}

void UIFreeInfiniteScroll::RefreshScroll(bool force) {
    const int first = CenterIndex();
    if (!force && first == curShowFirstIdx) return;
    curShowFirstIdx = first;
    const int count = static_cast<int>(shellList.size());
    // What is given back first can be lent again.
    for (int index = 0; index < count; ++index)
        if (!CheckIndexShow(index, first)) shellList[index].Hide();
    // Both ends count: from 5 with a MaxShowCount of 10, entries 5 to 15 hold an item. Show leaves
    // a shell alone that already has one.
    for (int index = std::max(first, 0); index < count && CheckIndexShow(index, first); ++index)
        shellList[index].Show();
}

/// The first entry that holds an item, so that the one in the middle of the view has as many on either side.
/// -1 without entries.
int UIFreeInfiniteScroll::CenterIndex() const {
    if (shellList.empty()) return -1;
    const Vector4 padding = layoutGroup->Padding();
    const float view = object->Rect()->Size().y;
    const float hidden = shellsTotalHeight + padding.y + padding.w - view;
    if (hidden <= 0) return 0;
    const float scrolled = std::clamp(scrollRect->Content()->AnchoredPosition().y, 0.0f, hidden);
    const float middle = scrolled + view / 2;
    // Counted here, since the new places are laid out later in the frame.
    float top = padding.w, nearest = INFINITY;
    int index = 0, center = 0;
    for (const ItemShell& shell : shellList) {
        const float height = shell.rtTrans->SizeDelta().y;
        const float distance = std::abs(top + height / 2 - middle);
        // The centres run downwards, so once the distance grows the nearest has been passed. With
        // heights of 40, gaps of 10, no padding and the middle at 100, the centres 20, 70, 120 and
        // 170 are 80, 30, 20 and 70 away: index 2 wins.
        if (distance > nearest) break;
        nearest = distance;
        center = index++;
        top += height + layoutGroup->Gap();
    }
    return std::max(center - MaxShowCount / 2, 0);
}
