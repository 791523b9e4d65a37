/*
 * Gives the lightmap to the materials of all model renderers below the building, once, at its
 * start. Materials that a renderer gets later aren't looked at.
 */
#include "render/objects/SceneBuilding.h"

#include "engine/assets/AssetField.h"
#include "engine/core/Binder.h"
#include "engine/render/Texture.h"
#include "engine/render/renderers/ModelRenderer.h"
#include "render/objects/SharedMaterial.h"

COMPONENT(SceneBuilding);

void SceneBuilding::Bind(Binder& bind) {
    BIND_FIELDS(bind, lightmap);
}

void SceneBuilding::Start() {
    for (const ModelRenderer* renderer : object->GetAllBelow<ModelRenderer>(true))
        for (const auto& material : renderer->Materials())
            SetForAllUsers(material, "_LightMap", lightmap);
}
