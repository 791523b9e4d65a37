/*
 * Flattens the tree of objects into a list of rows with depths. ShowTree runs every second while
 * the panel is shown and starts from the roots of each scene; Add goes below an object only if its
 * id is in _open. A tap on a row flips that id and reads the tree again at once.
 */
#include "debug/panel/HierarchyView.h"

#include "engine/core/Scene.h"
#include "engine/core/time/Timers.h"
#include "engine/ui/graphics/Text.h"

COMPONENT(HierarchyRow);
COMPONENT(HierarchyView);

void HierarchyRow::Bind(Binder& bind) {
    BIND_FIELDS(bind, text);
    BIND_HANDLERS(bind, Click);
}

void HierarchyRow::Show(std::string shown, Callback<void()> onClick) {
    text->SetText(std::move(shown));
    _onClick = std::move(onClick);
}

void HierarchyView::Bind(Binder& bind) {
    BIND_FIELDS(bind, rows, row);
}

void HierarchyView::Shown() {
    if (!std::exchange(_isSetUp, true)) rows.SetUp(this, row, &HierarchyView::ShowRow);
    CallEvery({WhileShown(), [this] { ShowTree(); }}, 1);
}

void HierarchyView::ShowTree() {
    std::vector<Entry> entries;
    for (const Scene* scene : Scene::All())
        for (Object* top : scene->Roots())
            Add(*top, 0, entries);
    rows.Change(std::move(entries));
}

void HierarchyView::Add(Object& top, int depth, std::vector<Entry>& entries) const {
    // The parent goes in before its children, so the list reads from top to bottom.
    entries.push_back({&top, depth});
    if (!_open.contains(top.Id())) return;
    for (Object* child : top.Children())
        Add(*child, depth + 1, entries);
}

void HierarchyView::ShowRow(HierarchyRow& item, const Entry& entry) {
    // The object may have gone since the tree was last read; its row then stays blank until the
    // next reading.
    if (!entry.object) return item.Show("", {});
    const Object& shown = *entry.object;
    const bool isOpen = _open.contains(shown.Id());
    // Three spaces for each level, so depth 2 begins after six.
    std::string line(static_cast<std::size_t>(entry.depth) * 3, ' ');
    line += shown.ChildCount() == 0 ? "   " : isOpen ? "-  " : "+ ";
    line += fmt::format("<color={}>{}</color>", shown.IsShown() ? "onDark" : "hint", shown.Name());
    line += "<color=hint>";
    for (const auto& component : shown.Components())
        line += fmt::format("  {}", component->KindName());
    item.Show(line + "</color>", {this, [this, id = shown.Id()] {
                                      // Erasing nothing means that the row was closed, so it is
                                      // opened. The id is captured, not the object, which may be
                                      // gone by then.
                                      if (_open.erase(id) == 0) _open.insert(id);
                                      ShowTree();
                                  }});
}
