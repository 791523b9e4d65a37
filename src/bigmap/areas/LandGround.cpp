/*
 * Puts an area's ground and its things on screen from meshes that another thread makes. `Created`
 * sets up four renderers, near and far ones for different zoom levels, and asks `MeshesOf` for the
 * shapes; `Show` hands them over once they are there. The futures are kept by the name of the
 * cells, so a second area with the same cells starts no work.
 */
#include "bigmap/areas/LandGround.h"

#include <chrono>
#include <map>

#include "bigmap/camera/ZoomSettings.h"
#include "engine/assets/Assets.h"
#include "engine/core/Binder.h"
#include "engine/core/time/Timers.h"
#include "engine/render/renderers/ModelRenderer.h"

COMPONENT(LandGround);

void LandGround::Bind(Binder& bind) {
    BIND_FIELDS(bind, cells);
    bind.AddField("road", look.road);
    bind.AddField("filled", look.filled);
    bind.AddField("things", look.things);
}

using Coming = std::shared_future<std::unique_ptr<const LandMeshes>>;
/// All areas with the same cells share them. They take so long to make that one would see it: another thread
/// does.
static auto& kept = *new std::map<std::string, Coming>;
// Only the name of the cells is the key, so areas that share cells must share their look too: the
// first to ask decides it. The text is loaded before the thread starts, and the thread has its own
// copy of the look. Without a text all cells are free.
static Coming MeshesOf(const std::string& cells, const LandLook& look) {
    Coming& meshes = kept[cells];
    if (meshes.valid()) return meshes;
    const auto text = Assets::LoadNow<Assets::Bytes>(cells);
    return meshes = std::async(std::launch::async, [look, text] {
               return std::make_unique<const LandMeshes>(look, text ? *text : "");
           });
}
// Areas that still hold their future keep their shapes. One in the making that nobody else holds
// is waited for here, as the last future of `std::async` does.
void LandGround::ForgetMeshes() {
    kept.clear();
}

void LandGround::Created() {
    const auto add = [](const char* name, Object* parent, std::vector<bool> steps) {
        auto* renderer = Object::Create(name, parent)->Add<ModelRenderer>();
        renderer->object->Add<BigMapShowSetting>()->isShow = std::move(steps);
        return renderer;
    };
    _ground = add("ground", object, {true, true, true, false});
    _ground->SetMaterial(Assets::LoadNow<Material>("BigMap/Land/Ground"));
    _farGround = add("farGround", object, {false, false, false, true});
    _farGround->SetMaterial(Assets::LoadNow<Material>("BigMap/Land/Far"));
    _ground->castsShadow = _farGround->castsShadow = false;
    _things = Object::Create("things", object);
    _near = add("near", _things, {true, true, false, false});
    _far = add("far", _things, {false, false, true, true});
    _things->SetActive(!_isCovered);

    _meshes = MeshesOf(cells, look);
    // Waiting for zero seconds only asks. If they aren't ready, `Show` comes later and its `get()`
    // waits for the thread.
    if (_meshes.wait_for(std::chrono::seconds(0)) == std::future_status::ready)
        Show();
    else
        CallLater(this, 0, [this] { Show(); });  // most often they are there by then
}

void LandGround::Show() {
    const LandMeshes& meshes = *_meshes.get();
    _ground->SetMesh(meshes.ground);
    _farGround->SetMesh(meshes.farGround);
    _farGround->values.Set("ground", meshes.groundPicture);
    _near->SetMesh(meshes.near);
    _far->SetMesh(meshes.far);
}

void LandGround::SetCovered(bool covered) {
    _isCovered = covered;
    // Before `Created` there are no things yet; it reads `_isCovered` when it makes them.
    if (_things) _things->SetActive(!covered);
}
