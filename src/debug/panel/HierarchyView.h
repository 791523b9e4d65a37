#pragma once

#include <set>

#include "engine/core/Panel.h"
#include "ui/lists/LongList.h"

class Text;

/// One object of the scene.
class HierarchyRow : public Component {
public:
    void Show(std::string shown, Callback<void()> onClick);
    void Bind(Binder& bind) override;

private:
    void Click() { _onClick(); }

    Ref<Text> text;
    Callback<void()> _onClick;
};

/// Shows the tree of all objects, with their components. A tap opens or closes what lies below one.
class HierarchyView : public Panel {
public:
    void Bind(Binder& bind) override;

protected:
    void Shown() override;

private:
    struct Entry {
        Ref<Object> object;
        int depth;
    };
    void ShowTree();
    void Add(Object& top, int depth, std::vector<Entry>& entries) const;
    void ShowRow(HierarchyRow& row, const Entry& entry);

    LongList<HierarchyRow, Entry> rows;
    Ref<Object> row;
    std::set<int> _open;  // by their ids
    bool _isSetUp = false;
};
