#pragma once

#include <vector>

#include "engine/core/Binder.h"

class ScrollView;
class UIRect;

enum class EDirection { Horizontal, Vertical };
/// What a list does whose data all fit into its items.
enum class EnableType { EnableScroll, DisableScroll, DisableScrollAndAnchorToCenter };

/// A long list with a handful of items: those that are scrolled out at one end come back at the other and
/// show the next data. It lies in a scroll view and knows only how many entries there are:
///
///     { "scroll": "vertical", "nodes": [
///       { "name": "goods", "components": { "InfiniteScrollVertical": { "m_instantateCount": 8 } },
///         "nodes": [{ "name": "good", "widget": "ShopGood", "hidden": true, "box": [440, 68] }] } ] }
///
///     goods->Initial({this, &UIShop::ShowGood}, count, good);
///
/// It needs two lines more than are seen. The owner also gets indices before the first and after the last
/// entry, and hides their items.
class InfiniteScrollBase : public Component {
public:
    using Binding = Callback<void(int dataIndex, Object& item)>;

    /// Makes the items, once, as copies of the prototype.
    void Initial(Binding binding, int totalDataCount, Object* itemPrototype);
    /// For each change of the number of entries.
    void SetContentSize(int totalDataCount);

    /// The data have changed: shows them anew, all or one entry.
    void Refresh();
    void Refresh(int dataIndex);
    /// Scrolls so far that the entry's line is the first.
    void JumpToData(int dataIndex);
    void ResetToBegining();

    /// The item that shows the entry; null when none does.
    Object* CheckAndGetIndexObj(int dataIndex) const;
    const std::vector<Ref<UIRect>>& GetInstantateItems() const { return m_itemList; }
    int instantateCount() const { return m_instantateCount; }
    /// The one around it, once it has been set up.
    Ref<ScrollView> m_scrollRect;

    void Bind(Binder& bind) override;

protected:
    explicit InfiniteScrollBase(EDirection direction) : m_direction(direction) {}
    /// What the content's size is set to on the axis that scrolls.
    virtual float ContentLength(int lines) const = 0;
    void LateUpdate() override;

    int m_instantateCount = 1;  // items
    int m_rowCount = 3;         // of them in a line, across the way that it scrolls
    Vector2 m_padding{0, 0};    // between items
    Vector2 m_borader{0, 0};    // around them
    Vector2 m_itemScale{0, 0};  // their size; 0: that of the prototype

private:
    bool SetUpView(const Object& itemPrototype);
    int Axis() const { return m_direction == EDirection::Horizontal ? 0 : 1; }
    float LineStep() const { return m_itemScale[Axis()] + m_padding[Axis()]; }
    float m_anchoredPosition() const;
    void SetAnchoredPosition(float position);
    bool StandsInTheMiddle() const;
    void Recycle(int lines);
    void Show(int poolIndex);

    const EDirection m_direction;
    EnableType m_lessCountEnableType = EnableType::EnableScroll;
    Binding OnItemPositionChanged;
    std::vector<Ref<UIRect>> m_itemList;  // in the order of what they show
    int m_currentItemNo = 0;              // the entry of the first item
    int m_totalDataCount = 0;
};

/// Rows that scroll up and down, `m_rowCount` items in each.
class InfiniteScrollVertical : public InfiniteScrollBase {
public:
    InfiniteScrollVertical() : InfiniteScrollBase(EDirection::Vertical) {}

private:
    float ContentLength(int lines) const override;
};

/// Columns that scroll sideways, `m_rowCount` items in each.
class InfiniteScrollHorizontal : public InfiniteScrollBase {
public:
    InfiniteScrollHorizontal() : InfiniteScrollBase(EDirection::Horizontal) {}
    void Bind(Binder& bind) override;

private:
    float ContentLength(int lines) const override;

    int m_eachPageRowNum = 1;  // columns that are seen at once
};

/// What a list's item is. Without it, as when the item's file is broken, the handler ends with an error.
template <class Item>
Item& ItemOf(const Object& cell) {
    return *Ref<Item>(cell.Get<Item>());
}
