/*
 * Keeps one reference for each bone of the mesh and turns them into matrices and bounds. Enabled
 * and SetMesh fill an empty list through MakeBones, which looks the names up with BindTo and makes
 * objects for those not found. BoneMatrices and GetBounds go by index, so the list must keep the
 * order of the mesh's bones.
 */
#include "engine/render/renderers/SkinnedRenderer.h"

#include "engine/core/Binder.h"

COMPONENT(SkinnedRenderer);

void SkinnedRenderer::Enabled() {
    if (bones.empty()) MakeBones();
    ModelRenderer::Enabled();
}

void SkinnedRenderer::SetMesh(std::shared_ptr<const Mesh> mesh) {
    // The first mesh doesn't clear the list, so bones that were bound before it arrived are kept.
    if (GetMesh() && mesh != GetMesh()) bones.clear();  // another mesh has its bones in another order
    ModelRenderer::SetMesh(std::move(mesh));
    if (IsActive() && bones.empty()) MakeBones();
}

void SkinnedRenderer::Bind(Binder& bind) {
    ModelRenderer::Bind(bind);
    BIND_FIELDS(bind, bones);
}

const std::vector<std::string>& SkinnedRenderer::BoneNames() const {
    static const std::vector<std::string> none;
    return GetMesh() ? GetMesh()->boneNames : none;
}

void SkinnedRenderer::BindTo(const Object& skeleton) {
    bones.clear();
    for (const std::string& name : BoneNames())
        bones.emplace_back(skeleton.FindDeep(name));
}

void SkinnedRenderer::MakeBones() {
    BindTo(*object);
    for (std::size_t i = 0; i < bones.size(); ++i) {
        if (bones[i]) continue;
        const Mesh& mesh = *GetMesh();
        const int parent = i < mesh.boneParents.size() ? mesh.boneParents[i] : -1;
        // The parent's entry must already be filled, so parents have to stand before their
        // children in the mesh.
        Object* bone = Object::Create(mesh.boneNames[i], parent < 0 ? object : bones[parent].Get());
        // The inverse bind pose is the bone at rest in the mesh's space, and the parent's bind
        // pose makes it local. With the parent at height 1 and the bone at 1.5, 0.5 is left.
        Matrix rest = glm::inverse(mesh.bindPoses[i]);
        if (parent >= 0) rest = mesh.bindPoses[parent] * rest;
        bone->transform.SetLocalPosition(Vector3(rest[3]));
        bone->transform.SetLocalRotation(glm::quat_cast(glm::mat3(rest)));
        bones[i] = bone;
    }
}

std::vector<Matrix> SkinnedRenderer::BoneMatrices() const {
    std::vector<Matrix> matrices;
    if (!GetMesh()) return matrices;
    const auto& bindPoses = GetMesh()->bindPoses;
    for (std::size_t i = 0; i < bindPoses.size(); ++i) {
        // A gap takes this object's matrix without a bind pose, so its vertices stay as they are
        // at rest.
        const Object* bone = i < bones.size() ? bones[i].Get() : nullptr;
        matrices.push_back(bone ? bone->transform.ToWorld() * bindPoses[i] : object->transform.ToWorld());
    }
    return matrices;
}

Bounds SkinnedRenderer::GetBounds() const {
    Bounds all;
    if (!GetMesh()) return all;
    const auto matrices = BoneMatrices();
    const auto& parts = GetMesh()->BoneBounds();
    for (std::size_t i = 0; i < matrices.size(); ++i)
        if (!parts[i].IsEmpty()) all.Add(parts[i].Moved(matrices[i]));
    return all;
}
