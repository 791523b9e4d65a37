/*
 * Keeps a renderer's mesh and materials, lists the enabled renderers for others to go through, and
 * makes a renderer from a node's "model" key. ReadValue turns the model's name into a mesh, both
 * for that key and for reading a bare mesh.
 */
#include "engine/render/renderers/ModelRenderer.h"

#include <algorithm>
#include <stdexcept>

#include "engine/assets/AssetKinds.h"
#include "engine/assets/Template.h"
#include "engine/core/AtStart.h"
#include "engine/core/Binder.h"
#include "engine/render/Model.h"
#include "engine/render/renderers/SkinnedRenderer.h"

COMPONENT(ModelRenderer);

static std::vector<ModelRenderer*>& Renderers() {
    // Made at first use and never destroyed, so renderers can still take themselves off the list
    // while the program ends.
    static auto& renderers = *new std::vector<ModelRenderer*>;
    return renderers;
}

const std::vector<ModelRenderer*>& ModelRenderer::Active() {
    return Renderers();
}

void ModelRenderer::Enabled() {
    Renderers().push_back(this);
}
void ModelRenderer::Disabled() {
    std::erase(Renderers(), this);
}

void ModelRenderer::SetModel(const std::shared_ptr<const Model>& model) {
    SetMesh(Model::MeshOf(model));
}
void ModelRenderer::SetMesh(std::shared_ptr<const Mesh> mesh) {
    _mesh = std::move(mesh);
}

const Material& ModelRenderer::MaterialOf(std::size_t section) const {
    static const Material solid;
    static const Material seeThrough("Lit", true);
    if (_materials.empty()) return section == 0 ? solid : seeThrough;
    // With two materials, section 5 gets the second; an empty entry falls back to the plain one.
    const auto& material = _materials[std::min(section, _materials.size() - 1)];
    return material ? *material : solid;
}

Material& ModelRenderer::OwnMaterial(std::size_t section) {
    while (_materials.size() <= section)
        _materials.push_back(std::make_shared<Material>(MaterialOf(_materials.size())));
    _own.resize(_materials.size());
    // A new copy is due at the first call, and again when SetMaterials has put another material in
    // its place. Otherwise the same one comes back, with earlier changes kept.
    if (!_own[section] || _own[section] != _materials[section])
        _materials[section] = _own[section] = std::make_shared<Material>(MaterialOf(section));
    return *_own[section];
}

Bounds ModelRenderer::GetBounds() const {
    return _mesh ? _mesh->GetBounds().Moved(object->transform.ToWorld()) : Bounds{};
}

void ReadValue(const Json& from, std::shared_ptr<const Mesh>& to) {
    to = Model::MeshOf(Assets::LoadNow<Model>(TextOf(from)));
    // Callers may use the mesh without a check, as AddModel does.
    if (!to) throw std::runtime_error("no model '" + TextOf(from) + "'");
}

void ModelRenderer::Bind(Binder& bind) {
    bind.AddField("mesh", _mesh);
    bind.AddField("materials", _materials);
    BIND_FIELDS(bind, values, castsShadow);
}

static void AddModel(Object& node, const Json& value, const FieldReader&) {
    std::shared_ptr<const Mesh> mesh;
    ReadValue(value, mesh);
    // Bones decide the kind of renderer; one that the node already has is reused.
    if (mesh->boneNames.empty())
        node.GetOrAdd<ModelRenderer>()->SetMesh(mesh);
    else
        node.GetOrAdd<SkinnedRenderer>()->SetMesh(mesh);
}
static const AtStart modelKey([] { RegisterNodeKey("model", &AddModel); });
