/*
 * Shapes a face by its sliders and can melt the result into its meshes. Prepare runs once, on
 * first use: it finds the bones, ties the slider changes to them and lists the sliders.
 * ForceUpdate then lets each slider record its changes in `skinedBonesInfo` and applies them to
 * the bones together. CollapseSkinnedBones works out a pose for each bone from the transforms as
 * they stand, and Bake moves the vertices by these poses and hands them over to the skeleton's
 * bones.
 */
#include "render/shape/ShapeSystem.h"

#include <algorithm>
#include <array>

#include "engine/core/Log.h"
#include "engine/render/renderers/SkinnedRenderer.h"

COMPONENT(ShapeSystem);

using BoneType = SkinedBoneInfo::BoneType;

void ShapeSystem::Bind(Binder& bind) {
    BIND_FIELDS(bind, headItems, eyeItems, eyebrowItems, noseItems, mouthItems, earItems);
}

// What the model brings

void ShapeSystem::Prepare() {
    if (std::exchange(_isPrepared, true)) return;
    for (SkinnedRenderer* mesh : object->GetAllBelow<SkinnedRenderer>(true))
        if (mesh->GetMesh() && !mesh->BoneNames().empty()) smRenderers.emplace_back(mesh);
    // The bones have to be known before CheckItem runs, because it drops changes whose number lies
    // outside `skinedBonesInfo`.
    if (!smRenderers.empty()) FindBones();
    _allItems = {nullptr};
    for (auto* group : {&headItems, &eyeItems, &eyebrowItems, &noseItems, &mouthItems, &earItems})
        for (ShapeItem& item : *group) {
            CheckItem(item);
            // These pointers lead into the six lists, so adding or removing sliders there later
            // would leave them dangling.
            _allItems.push_back(&item);
        }
}

/// Bones rest where the mesh has them, whatever the animator has done to them since.
void ShapeSystem::FindBones() {
    SkinnedRenderer& finest = *smRenderers.front();
    if (finest.bones.empty()) finest.MakeBones();
    const Mesh& mesh = *finest.GetMesh();
    for (std::size_t i = 0; i < mesh.boneNames.size(); ++i) {
        SkinedBoneInfo& info = skinedBonesInfo.emplace_back();
        const BoneType type = SkinedBoneInfo::GetBoneType(mesh.boneNames[i]);
        // Bones with a name of neither kind count as part of the skeleton, so that sliders leave
        // them alone.
        info.boneType = type == BoneType::Illegal ? BoneType::Bip : type;
        info.bone = finest.bones[i];
        info.bindpose = mesh.bindPoses[i];
        info.erasable = type == BoneType::Shape;

        const int parent = mesh.boneParents[i];
        Matrix rest = glm::inverse(mesh.bindPoses[i]);
        // A bind pose leads from the mesh to the bone, so its inverse is the bone's place in the
        // mesh, and the parent's bind pose makes that local. With the parent at x = 1 and the bone
        // at x = 3, the local x is 3 - 1 = 2.
        if (parent >= 0) rest = mesh.bindPoses[parent] * rest;
        info.original.position = info.local.position = Vector3(rest[3]);
        info.original.rotation = info.local.rotation = glm::quat_cast(glm::mat3(rest));

        info.rootID = static_cast<std::int32_t>(i);
        // Climbs past bones that are only there for shaping, up to the first one of another kind
        // or one without a parent. A bone that isn't of the Shape kind is its own root and gets no
        // `bipParents`.
        while (mesh.boneParents[info.rootID] >= 0 &&
               SkinedBoneInfo::GetBoneType(mesh.boneNames[info.rootID]) == BoneType::Shape) {
            info.bipParents.push_back(finest.bones[info.rootID]);
            info.rootID = mesh.boneParents[info.rootID];
        }
        info.rootMatrix = glm::inverse(mesh.bindPoses[info.rootID]);
    }
}

/// Leaves out what names no bone of the model.
void ShapeSystem::CheckItem(ShapeItem& item) {
    const auto names =
        smRenderers.empty() ? std::span<const std::string>() : smRenderers.front()->BoneNames();
    std::erase_if(item.boneItems, [&](ShapeBoneItem& change) {
        // A name wins over the number in the file, which counts only when there is no name. What
        // is left after this has a valid number, and ForceUpdate uses it as an index without
        // looking again.
        if (!change.bone.empty()) {
            const auto found = std::ranges::find(names, change.bone);
            change.boneID = found == names.end() ? -1 : static_cast<std::int32_t>(found - names.begin());
        }
        const bool isThere = change.boneID >= 0 && change.boneID < std::ssize(skinedBonesInfo);
        if (!isThere)
            Log::Error("{}: the slider '{}' has no bone {} '{}'", object->Name(), item.name, change.boneID,
                       change.bone);
        return !isThere;
    });
}

std::span<ShapeItem* const> ShapeSystem::allItems() {
    Prepare();
    return _allItems;
}

// Sliders

std::vector<std::uint8_t> ShapeSystem::GetShapeProperties() {
    std::vector<std::uint8_t> bytes;
    // The empty first place still gives a byte, so that each slider's number is also the place of
    // its byte.
    for (const ShapeItem* item : allItems())
        bytes.push_back(item ? static_cast<std::uint8_t>(item->Value()) : 0);
    return bytes;
}

void ShapeSystem::LoadShapeProperties(std::span<const std::uint8_t> bytes) {
    const auto items = allItems();
    for (std::size_t i = 1; i < std::min(items.size(), bytes.size()); ++i)
        items[i]->SetValue(bytes[i]);
}

void ShapeSystem::ForceUpdate() {
    // All sliders record before any bone is applied, because several of them may change the same
    // bone and their changes have to add up.
    for (const ShapeItem* item : allItems()) {
        if (!item) continue;
        for (const ShapeBoneItem& change : item->boneItems)
            skinedBonesInfo[change.boneID].RecordChanges(change.type, change.ChangeAt(item->process));
    }
    for (SkinedBoneInfo& bone : skinedBonesInfo)
        bone.ApplyChanges();
}

// Melting the shape in

namespace {

/// The first of that name, or the other one.
std::size_t IndexOf(std::span<const Ref<Object>> bones, const Object* wanted, std::size_t otherwise) {
    // Names are compared rather than objects, so a bone is also found in a list that holds another
    // object of that name. An empty reference matches nothing.
    const auto isIt = [&](const Object* bone) { return bone && wanted && bone->Name() == wanted->Name(); };
    const auto found = std::ranges::find_if(bones, isIt);
    return found == bones.end() ? otherwise : static_cast<std::size_t>(found - bones.begin());
}

}  // namespace

// Needs the bones that Prepare finds and the poses from CalculateShapedPose; CollapseSkinnedBones
// sees to both.
std::shared_ptr<const Mesh> ShapeSystem::Bake(const Mesh& mesh, std::span<const Ref<Object>> bones) const {
    /// What becomes of the vertices that follow each bone.
    struct Target {
        const SkinedBoneInfo* shape;
        std::uint8_t bone;
    };
    std::vector<Ref<Object>> shaped;
    for (const SkinedBoneInfo& info : skinedBonesInfo)
        shaped.push_back(info.bone);
    std::vector<Target> targets;
    for (std::size_t i = 0; i < bones.size(); ++i) {
        const SkinedBoneInfo& info =
            skinedBonesInfo[IndexOf(shaped, bones[i], std::min(i, shaped.size() - 1))];
        const bool follows = info.boneType == BoneType::Bip;
        // A shaped bone hands its vertices to its root, looked up by name in this mesh's own list,
        // or to bone 0 when the root isn't there.
        const auto bone = follows ? i : IndexOf(bones, shaped[info.rootID], 0);
        targets.push_back({&info, static_cast<std::uint8_t>(bone)});
    }

    auto baked = std::make_shared<Mesh>(mesh);
    for (std::size_t v = 0; v < mesh.bones.size(); ++v) {
        const Vector4 weights = mesh.weights.empty() ? Vector4(1, 0, 0, 0) : mesh.weights[v];
        Matrix pose(0);
        std::array<std::uint8_t, 4> merged{};
        Vector4 mergedWeights(0);
        int count = 0;
        for (int k = 0; k < 4; ++k) {
            const Target& target = targets[mesh.bones[v][k]];
            pose += target.shape->GetShapedPose() * weights[k];
            // Bones that now lead to the same target share one slot, and their weights add up.
            // Targets 7, 7, 4, 4 with weights 0.5, 0.3, 0.2, 0 become bones 7, 4, 0, 0 with
            // weights 0.8, 0.2, 0, 0.
            const auto end = merged.begin() + count;
            const auto slot = std::find(merged.begin(), end, target.bone) - merged.begin();
            if (slot == count) merged[count++] = target.bone;
            mergedWeights[slot] += weights[k];
        }
        baked->positions[v] = Vector3(pose * Vector4(mesh.positions[v], 1));
        if (!mesh.normals.empty()) baked->normals[v] = glm::mat3(pose) * mesh.normals[v];
        baked->bones[v] = merged;
        if (!mesh.weights.empty()) baked->weights[v] = mergedWeights;
    }
    baked->Changed();
    return baked;
}

Object* ShapeSystem::CollapseSkinnedBones() {
    Prepare();
    // Bake reads the poses of all bones, so they are worked out before the first mesh.
    for (SkinedBoneInfo& bone : skinedBonesInfo)
        bone.CalculateShapedPose();
    for (SkinnedRenderer* mesh : smRenderers) {
        if (!mesh) continue;
        const auto bones = mesh->bones;  // another mesh forgets them
        mesh->SetMesh(Bake(*mesh->GetMesh(), bones));
        mesh->bones = bones;
    }
    for (const SkinedBoneInfo& bone : skinedBonesInfo)
        if (bone.erasable && bone.bone) bone.bone->SetActive(false);
    return object;
}
