/*
 * Shows a long list with a fixed pool of copied items, which are moved and refilled as the content
 * scrolls. Initial links the scroll view, fills the pool and sizes the content; LateUpdate then
 * compares the scrolled distance with the first item's line and has Recycle bring items round. The
 * pool stays in entry order: pool index i shows entry m_currentItemNo + i, and m_currentItemNo
 * moves by whole lines. Until the pool is filled, LateUpdate and both forms of Refresh do nothing.
 */
#include "ui/lists/InfiniteScrollBase.h"

#include <algorithm>
#include <cmath>

#include "engine/core/Log.h"
#include "engine/input/Input.h"
#include "engine/ui/UIRect.h"
#include "engine/ui/controls/ScrollView.h"

COMPONENT(InfiniteScrollVertical);
COMPONENT(InfiniteScrollHorizontal);

void InfiniteScrollBase::Bind(Binder& bind) {
    BIND_FIELDS(bind, m_lessCountEnableType, m_instantateCount, m_rowCount, m_padding, m_borader,
                m_itemScale);
}

// The order counts: the handler is stored before Show calls it, the set-up settles the item size
// before the copies take it, and the content is sized last because SetContentSize stops early at
// an empty pool.
void InfiniteScrollBase::Initial(Binding binding, int totalDataCount, Object* itemPrototype) {
    OnItemPositionChanged = std::move(binding);
    if (!SetUpView(*itemPrototype)) return;
    for (int index = 0; index < m_instantateCount; ++index) {
        Object* item = itemPrototype->Clone(object);
        item->SetName(std::to_string(index));
        item->Rect()->SetAnchors({0, 1}, {0, 1});
        item->Rect()->SetPivot({0, 1});
        item->Rect()->SetSizeDelta(m_itemScale);
        m_itemList.push_back(item->Rect());
        // Switched on before Show, so that the handler can still hide an item without an entry.
        item->SetActive(true);
        Show(index);
    }
    SetContentSize(totalDataCount);
}

/// False, and a line in the log, when the file makes no list.
bool InfiniteScrollBase::SetUpView(const Object& itemPrototype) {
    m_scrollRect = object->Parent() ? object->Parent()->Get<ScrollView>() : nullptr;
    // Has to come before the check below, since LineStep is built from this size and LateUpdate
    // divides by it.
    if (m_itemScale == Vector2(0, 0)) m_itemScale = itemPrototype.Rect()->Size();
    if (!m_scrollRect)
        Log::Error("{} must be placed under a scroll view", KindName());
    else if (LineStep() <= 0 || m_rowCount < 1)
        Log::Error("{}: the items of '{}' have no size", KindName(), object->Path());
    if (!m_scrollRect || LineStep() <= 0 || m_rowCount < 1) return false;

    const bool horizontal = m_direction == EDirection::Horizontal;
    m_scrollRect->elastic = true;
    m_scrollRect->horizontal = horizontal;
    m_scrollRect->vertical = !horizontal;
    UIRect& content = *object->Rect();
    // Sideways the content is stretched over the view, so its size delta counts what goes beyond
    // that; up and down it hangs from the top edge and the size delta is its full height.
    content.SetAnchors({0, horizontal ? 0 : 1}, {1, 1});
    content.SetPivot({0, 1});
    content.SetOffsets({0, 0}, {0, 0});
    m_scrollRect->SetContent(content);
    return true;
}

/// Puts an item of the pool to the place of its entry and has the owner fill it.
void InfiniteScrollBase::Show(int poolIndex) {
    const int dataIndex = m_currentItemNo + poolIndex;
    // Rounds down before the first entry too, where plain division would round towards zero. With
    // 3 in a line, entry -1 gives (-1 - 3 + 1) / 3 = -1 and slot -1 + 3 = 2.
    const int line = (dataIndex < 0 ? dataIndex - m_rowCount + 1 : dataIndex) / m_rowCount;
    const int slot = dataIndex - line * m_rowCount;
    const Vector2 cell = m_direction == EDirection::Horizontal ? Vector2(line, slot) : Vector2(slot, line);
    const Vector2 place = m_borader + (m_itemScale + m_padding) * cell;
    UIRect& item = *m_itemList[poolIndex];
    item.SetAnchoredPosition({place.x, -place.y});
    OnItemPositionChanged(dataIndex, *item.object);
}

void InfiniteScrollBase::SetContentSize(int totalDataCount) {
    if (totalDataCount < m_totalDataCount) Input::EndTaps(object);  // the next entry moves up
    m_totalDataCount = totalDataCount;
    if (m_itemList.empty()) return;
    UIRect& content = *object->Rect();
    Vector2 size = content.SizeDelta();
    size[Axis()] = ContentLength((totalDataCount + m_rowCount - 1) / m_rowCount);
    content.SetSizeDelta(size);
    if (totalDataCount > m_instantateCount) return m_scrollRect->SetOn(true);
    switch (m_lessCountEnableType) {
        case EnableType::EnableScroll:
            return m_scrollRect->SetOn(true);
        case EnableType::DisableScroll:
        case EnableType::DisableScrollAndAnchorToCenter:
            return m_scrollRect->SetOn(false);
    }
    Log::Error("例外的類型：{}", static_cast<int>(m_lessCountEnableType));
}

// Scrolling

/// How far it is scrolled towards its end.
float InfiniteScrollBase::m_anchoredPosition() const {
    const Vector2 position = object->Rect()->AnchoredPosition();
    return m_direction == EDirection::Horizontal ? -position.x : position.y;
}

bool InfiniteScrollBase::StandsInTheMiddle() const {
    return m_totalDataCount <= m_instantateCount &&
           m_lessCountEnableType == EnableType::DisableScrollAndAnchorToCenter;
}

void InfiniteScrollBase::SetAnchoredPosition(float position) {
    UIRect& content = *object->Rect();
    Vector2 place = content.AnchoredPosition();
    if (m_scrollRect) m_scrollRect->Stop();  // it may have been thrown, and would glide on from there
    if (StandsInTheMiddle() && m_scrollRect) {
        const UIRect& view = *m_scrollRect->object->Rect();
        // The shift is the distance between the two centres, so the position passed in plays no
        // part here.
        const Vector2 center = view.ScreenToLocal(content.ScreenRect().Center());
        place[Axis()] += (view.LocalRect().Center() - center)[Axis()];
    } else {
        place[Axis()] = m_direction == EDirection::Horizontal ? -position : position;
    }
    content.SetAnchoredPosition(place);
}

/// After the scroll view has moved, so that the picture is right in the same frame.
void InfiniteScrollBase::LateUpdate() {
    if (m_itemList.empty()) return;
    const float line = StandsInTheMiddle() ? 0 : m_anchoredPosition() / LineStep();
    const float ahead = line - static_cast<float>(m_currentItemNo / m_rowCount);
    // The first line may be passed by up to one whole line before items move. At 2.5 lines ahead,
    // ceil gives 3 and the list moves on by 2, leaving 0.5; at -0.2, floor gives -1 and leaves
    // 0.8.
    if (ahead > 1) Recycle(static_cast<int>(std::ceil(ahead)) - 1);
    if (ahead < 0) Recycle(static_cast<int>(std::floor(ahead)));
}

/// Moves the items on by so many lines. Those in between are passed over: a jump through the whole list fills
/// each item once.
void InfiniteScrollBase::Recycle(int lines) {
    m_currentItemNo += lines * m_rowCount;
    const int count = static_cast<int>(m_itemList.size());
    // With 8 items in single lines, 2 lines on put the first two at the end, and just indices 6
    // and 7 are filled. A jump beyond the pool refills all 8.
    const int moved = std::min(std::abs(lines) * m_rowCount, count);
    if (lines > 0) {
        std::rotate(m_itemList.begin(), m_itemList.begin() + moved, m_itemList.end());
        for (int index = count - moved; index < count; ++index)
            Show(index);
    } else {
        std::rotate(m_itemList.begin(), m_itemList.end() - moved, m_itemList.end());
        for (int index = moved - 1; index >= 0; --index)
            Show(index);
    }
}

void InfiniteScrollBase::JumpToData(int dataIndex) {
    SetAnchoredPosition(LineStep() * static_cast<float>(std::max(dataIndex, 0) / m_rowCount));
}

void InfiniteScrollBase::ResetToBegining() {
    SetAnchoredPosition(0);
    // Recycle fills just the items that come round, so those that stay in place get their new data
    // from this.
    Refresh();
}

// Items

void InfiniteScrollBase::Refresh() {
    for (int index = 0; index < static_cast<int>(m_itemList.size()); ++index)
        OnItemPositionChanged(m_currentItemNo + index, *m_itemList[index]->object);
}

void InfiniteScrollBase::Refresh(int dataIndex) {
    if (Object* item = CheckAndGetIndexObj(dataIndex)) OnItemPositionChanged(dataIndex, *item);
}

Object* InfiniteScrollBase::CheckAndGetIndexObj(int dataIndex) const {
    const int index = dataIndex - m_currentItemNo;
    return index >= 0 && index < static_cast<int>(m_itemList.size()) ? m_itemList[index]->object : nullptr;
}

// The two kinds

float InfiniteScrollVertical::ContentLength(int lines) const {
    return 2 * m_borader.y + m_itemScale.y * lines + m_padding.y * (lines - 1);
}

/// Beyond one view, over which the content is stretched.
float InfiniteScrollHorizontal::ContentLength(int lines) const {
    // 10 columns of 100 with gaps of 10, of which 4 are seen, and no border: 110 * 6 = 660.
    return 2 * m_borader.x + (m_itemScale.x + m_padding.x) * (lines - m_eachPageRowNum);
}

void InfiniteScrollHorizontal::Bind(Binder& bind) {
    InfiniteScrollBase::Bind(bind);
    BIND_FIELDS(bind, m_eachPageRowNum);
}
