/*
 * Keeps the names of held models in the order they were taken up, and shows the last of them below
 * the arm. `Hold`, `Drop` and `Disabled` change only that list; `Show` then brings the visible
 * object into line with it.
 */
#include "render/objects/HandTool.h"

#include <algorithm>

#include "engine/assets/Assets.h"
#include "engine/core/Binder.h"
#include "engine/core/Object.h"
#include "engine/render/Model.h"
#include "engine/render/renderers/ModelRenderer.h"

COMPONENT(HandTool);

void HandTool::Bind(Binder& bind) {
    BIND_FIELDS(bind, hand, material);
    BIND_HANDLERS(bind, Hold, Drop);
}

void HandTool::Hold(std::string model) {
    _held.push_back(std::move(model));
    Show();
}

void HandTool::Drop(std::string model) {
    // Removes one entry only, so a model held twice stays in the hand after the first drop.
    const auto found = std::ranges::find(_held, model);
    if (found != _held.end()) _held.erase(found);
    Show();
}

void HandTool::Disabled() {
    _held.clear();
    Show();
}

void HandTool::Show() {
    const std::string wanted = _held.empty() ? "" : _held.back();
    // The object bears the name of its model, so an unchanged tool is recognised and not built
    // anew.
    if (_tool && _tool->Name() == wanted) return;
    if (_tool) _tool->Destroy();
    _tool = nullptr;
    Object* arm = wanted.empty() ? nullptr : object->Find(hand);
    if (!arm) return;
    _tool = Object::Create(wanted, arm);
    auto* shown = _tool->Add<ModelRenderer>();
    if (material) shown->SetMaterial(material);
    Assets::Load<Model>(wanted,
                        {shown, [shown](std::shared_ptr<const Model> model) { shown->SetModel(model); }});
}
