/*
 * Links a component's fields to the nodes named like them below an object, and returns a message
 * for each link that found nothing. `Collect` lists the nodes, and their order decides which one a
 * single link gets.
 */
#include "engine/assets/BindToNodes.h"

#include <algorithm>

#include <fmt/core.h>

#include "engine/core/Binder.h"

namespace {

void Collect(const Object& top, std::span<Object* const> widgets, std::vector<Object*>& nodes) {
    for (Object* child : top.Children()) {
        // A parent comes before its children, and these before its next sibling. A widget is
        // listed itself, but nothing below it.
        nodes.push_back(child);
        if (std::find(widgets.begin(), widgets.end(), child) == widgets.end())
            Collect(*child, widgets, nodes);
    }
}

}  // namespace

std::vector<MissingNode> BindToNodes(Component& component, Object& top, std::span<Object* const> widgets) {
    std::vector<Object*> nodes;
    Collect(top, widgets, nodes);
    Binder bind;
    component.Bind(bind);

    std::vector<MissingNode> missing;
    for (const auto& field : bind.fields) {
        if (!field.kind->link) continue;
        bool named = false, linked = false;
        for (Object* node : nodes) {
            // A single link stops at its first success; a node of the right name without the
            // wanted kind is passed over, and the next is tried.
            if (node->Name() != field.name || (linked && !field.kind->isList)) continue;
            named = true;
            linked |= field.kind->link(field.place, *node);
        }
        if (linked) continue;
        missing.push_back(
            {field.name, named ? fmt::format("{}: node '{}' has no {}", component.KindName(), field.name,
                                             field.kind->linkedKind)
                               : fmt::format("{}: there is no node '{}'", component.KindName(), field.name)});
    }
    return missing;
}
