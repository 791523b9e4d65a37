/*
 * Answers whether an object may be made static and whether its model may be exported, without
 * changing it. Both look for the nearest script at or above the object: the first accepts it only
 * if it is on the white list, the second unless it is on the black list.
 */
#include "render/objects/SceneUtils.h"

#include <algorithm>

#include "engine/motion/Animator.h"
#include "engine/motion/ClipPlayer.h"
#include "engine/motion/Particles.h"
#include "engine/physics/Collider.h"
#include "engine/render/Camera.h"
#include "engine/render/Sun.h"
#include "engine/render/renderers/DetailLevels.h"
#include "engine/render/renderers/ModelRenderer.h"

COMPONENT(ScatterRoot);

namespace SceneUtils {
namespace {

/// Components that don't stand in the way of batches, and those that do in that of models for other programs.
constexpr std::string_view whiteList[] = {"ScatterRoot"};
// Empty, so `CanExportModelInfo` says yes to each object for now. A plain array can't have zero
// elements.
constexpr std::array<std::string_view, 0> blackListObj{};

template <class... Kinds>
bool IsAnyOf(const Component* component) {
    return (dynamic_cast<const Kinds*>(component) || ...);
}

/// The nearest component that does something of its own: not one that the engine draws, moves or touches.
const Component* NearestScript(const Object& go) {
    // Starts with the object itself and ends at the first hit, so a script farther up is never
    // judged.
    for (const Object* object = &go; object; object = object->Parent())
        for (const auto& component : object->Components())
            if (!IsAnyOf<ModelRenderer, DetailLevels, Animator, ClipPlayer, Particles, Collider, Camera, Sun>(
                    component.get()))
                return component.get();
    return nullptr;
}

bool HasParent(const Object& go, auto test) {
    for (const Object* parent = go.Parent(); parent; parent = parent->Parent())
        if (test(parent->Name())) return true;
    return false;
}

}  // namespace

bool CheckCanStatic(const Object& go) {
    constexpr std::size_t tooMany = 800;  // vertices
    // Each mesh counts by itself: several with 799 vertices pass, one with 800 doesn't.
    for (const ModelRenderer* renderer : go.GetAllBelow<ModelRenderer>(true))
        if (renderer->GetMesh() && renderer->GetMesh()->positions.size() >= tooMany) return false;
    const Component* script = NearestScript(go);
    if (script && std::ranges::find(whiteList, script->KindName()) == std::end(whiteList)) return false;
    if (go.GetAbove<Animator>() || go.GetAbove<ClipPlayer>() || go.GetBelow<Animator>(true)) return false;
    // Only the names of parents count. Below a parent with "_LodModelLightMap" in its name, an
    // object passes only if some parent's name ends with "_Lod0", so "House_Lod0" lets it through
    // and "House_Lod1" doesn't.
    return !HasParent(go, [](const std::string& name) {
        return name.find("_LodModelLightMap") != name.npos;
    }) || HasParent(go, [](const std::string& name) { return name.ends_with("_Lod0"); });
}

bool CanExportModelInfo(const Object& go) {
    const Component* script = NearestScript(go);
    return !script || std::ranges::find(blackListObj, script->KindName()) == blackListObj.end();
}

}  // namespace SceneUtils
