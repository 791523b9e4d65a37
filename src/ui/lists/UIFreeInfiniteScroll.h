#pragma once

#include <functional>
#include <vector>

#include "engine/core/Component.h"

class LineLayout;
class ScrollView;
class UIRect;

/// An item of a free list: the owner's component that shows an entry.
class IFreeInfiniteScrollItem : public Component {
public:
    /// Puts itself into the entry's place.
    virtual void SetParent(Object& place) = 0;
    /// Shows the entry of that id.
    virtual void SetInfo(int dataID) = 0;
    virtual float GetHeight() const = 0;
};

/// A list of entries of different heights, as in a chat. Each keeps an empty place of its height; only those
/// near the middle of the view hold an item, which the owner lends. It sits on a scroll view whose content is
/// a column.
class UIFreeInfiniteScroll : public Component {
public:
    /// Where all free lists get their items from; an entry may have none. To be set before the first one is
    /// added.
    static std::function<IFreeInfiniteScrollItem*(int dataID)> GetItemDelegate;
    /// Takes an item back; without it they are destroyed.
    static std::function<void(IFreeInfiniteScrollItem&)> RecycleItemDelegate;

    void Init();

    /// Gives the entry's place.
    Object* AddItem(int dataID, bool addFirst);
    /// The entry's height has changed. Null when no item shows it.
    Object* ExpandItem(int dataID);
    /// The entry has changed, but not its height.
    void UpdateItem(int dataID);
    /// Null for an unknown one.
    Object* GetItemRTrans(int dataID) const;
    void Clear();

    /// Lends and takes back items for what is seen now; without `force` only when that has changed.
    void RefreshScroll(bool force);
    void ForceRefreshScroll() { RefreshScroll(true); }
    bool CheckIndexShow(int index, int firstIndex) const {
        return firstIndex <= index && index <= firstIndex + MaxShowCount;
    }

    void Bind(Binder& bind) override;

protected:
    void LateUpdate() override;

private:
    /// The place of one entry.
    struct ItemShell {
        Ref<UIRect> rtTrans;
        Ref<IFreeInfiniteScrollItem> item;
        int dataID = 0;

        /// Fits the place to its item and gives by how much it has grown.
        float Expand(float width);
        void Show();
        void Hide();
    };

    int CenterIndex() const;
    ItemShell* FindLive(int dataID);

    int MaxShowCount = 10;  // and one more hold an item
    Ref<ScrollView> scrollRect;
    Ref<LineLayout> layoutGroup;
    std::vector<ItemShell> shellList;  // from the top
    float shellsTotalHeight = 0;       // with the gaps between them
    int curShowFirstIdx = -1;
    float _scrolled = 0;
};
