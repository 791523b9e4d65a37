/*
 * Switches models off and remembers them, so that its end switches the same ones on again.
 */
#include "world/control/sight/HiddenModels.h"

#include "engine/core/Object.h"
#include "engine/render/renderers/ModelRenderer.h"

HiddenModels::~HiddenModels() {
    for (ModelRenderer* model : _models)
        if (model) model->SetOn(true);
}

void HiddenModels::Hide(ModelRenderer& model) {
    model.SetOn(false);
    _models.emplace_back(&model);
}

void HiddenModels::HideAll(const Object& thing) {
    // Models that are off already are left out, or the destructor would turn them on.
    for (ModelRenderer* model : thing.GetAllBelow<ModelRenderer>())
        if (model->IsActive()) Hide(*model);
}
