#include "bigmap/areas/LandGround.h"

#include <map>

#include "bigmap/camera/ZoomSettings.h"
#include "engine/assets/Assets.h"
#include "engine/core/Binder.h"
#include "engine/render/renderers/ModelRenderer.h"

COMPONENT(LandGround);

void LandGround::Bind(Binder& bind) {
    BIND_FIELDS(bind, cells);
    bind.AddField("road", look.road);
    bind.AddField("filled", look.filled);
    bind.AddField("things", look.things);
}

/// All areas with the same cells share them. They take so long to make that one sees it.
static auto& kept = *new std::map<std::string, std::shared_ptr<const LandMeshes>>;
static std::shared_ptr<const LandMeshes> MeshesOf(const std::string& cells, const LandLook& look) {
    auto& meshes = kept[cells];
    if (meshes) return meshes;
    const auto text = Assets::LoadNow<Assets::Bytes>(cells);
    return meshes = std::make_shared<const LandMeshes>(look, text ? *text : "");
}
void LandGround::ForgetMeshes() {
    kept.clear();
}

void LandGround::Created() {
    _meshes = MeshesOf(cells, look);
    const auto show = [](const char* name, Object* parent, const std::shared_ptr<const Mesh>& mesh,
                         std::vector<bool> steps) {
        auto* renderer = Object::Create(name, parent)->Add<ModelRenderer>();
        renderer->SetMesh(mesh);
        renderer->object->Add<BigMapShowSetting>()->isShow = std::move(steps);
        return renderer;
    };
    ModelRenderer* ground = show("ground", object, _meshes->ground, {true, true, true, false});
    ground->SetMaterial(Assets::LoadNow<Material>("BigMap/Land/Ground"));
    ModelRenderer* farGround = show("farGround", object, _meshes->farGround, {false, false, false, true});
    farGround->SetMaterial(Assets::LoadNow<Material>("BigMap/Land/Far"));
    farGround->values.Set("ground", _meshes->groundPicture);
    ground->castsShadow = farGround->castsShadow = false;
    _things = Object::Create("things", object);
    show("near", _things, _meshes->near, {true, true, false, false});
    show("far", _things, _meshes->far, {false, false, true, true});
    _things->SetActive(!_isCovered);
}

void LandGround::SetCovered(bool covered) {
    _isCovered = covered;
    if (_things) _things->SetActive(!covered);
}
