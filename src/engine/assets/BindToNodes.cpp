#include "engine/assets/BindToNodes.h"

#include <fmt/core.h>

#include "engine/core/Binder.h"

std::vector<MissingNode> BindToNodes(Component& component, std::span<Object* const> nodes) {
    Binder bind;
    component.Bind(bind);

    std::vector<MissingNode> missing;
    for (const auto& field : bind.fields) {
        if (!field.kind->link) continue;
        bool named = false, linked = false;
        for (Object* node : nodes) {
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
