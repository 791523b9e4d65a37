#pragma once

#include "ui/UIBase.h"
#include "ui/lists/LongList.h"

class Text;

/// A region in the list of all.
class UIServerListItem : public Component {
public:
    void Show(std::uint32_t region);
    void Bind(Binder& bind) override;

private:
    Ref<Text> nameText;
    Ref<Object> newObj, repairObj, homeObj;
};

/// The regions of the big map that are open, the newest first.
class UIServerList : public UIBase {
public:
    void Open();
    void Bind(Binder& bind) override;

protected:
    void Init() override;

private:
    void OnServerItemScrollChanged(UIServerListItem& item, const std::uint32_t& region) { item.Show(region); }

    LongList<UIServerListItem, std::uint32_t> serverItemScroll;
    Ref<Object> serverItemRect;
};
