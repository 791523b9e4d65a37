#pragma once

#include <set>

#include "build/DBSetManager.h"
#include "engine/core/Binder.h"
#include "engine/core/Panel.h"

class Button;
class ScrollView;
class Text;
class Toggle;
class ToggleGroup;
class UIDBSetAllListItem;
class UIDBSetInfo;

/// Part of the editor of the land: all of it, what the player has, and what can be got. The one that is
/// chosen is described beside the list.
class UIDBSetAllList : public Panel {
public:
    static UIDBSetAllList* Instance() { return _instance; }

    /// 0 all, 1 the player's own, 2 on offer.
    void SetPage(int index);
    void SetInfo(std::int32_t pkey);
    void ResetDataCS();
    /// The player has more now, or less: each line stays in its place.
    void Renew();
    /// How many kinds of land the player has.
    void UpdateCount();

    void UpdateAllRedPoint(bool show) { RedPointAll->SetActive(show); }
    void UpdateStorageRedPoint(bool show) { RedPointStorage->SetActive(show); }
    void UpdateStoreRedPoint(bool show) { RedPointStore->SetActive(show); }
    /// The player has seen what is new on this page.
    void CloseListProcessRedPoint();

    void Bind(Binder& bind) override;

protected:
    void Created() override { _instance = this; }
    void Shown() override;

private:
    using Line = DBSetManager::DomainBlockSortData;
    bool TakeLine(const DomainBlockList& row, std::set<std::int32_t>& seen, Line& line) const;
    void ChoosePage(int page);
    void BtnClick_Exit();

    static inline Ref<UIDBSetAllList> _instance;

    Ref<UIDBSetInfo> _info;
    Ref<ToggleGroup> _pages;
    Ref<ScrollView> _list;
    Ref<UIDBSetAllListItem> _itemStorage, _itemStore;
    Ref<Text> _domainBlockCount, _pageTitle;
    Ref<Object> nothing, RedPointAll, RedPointStorage, RedPointStore;
    int _page = 0;
};
