/*
 * Ties a part's model to another model in one of two ways, chosen by parentName: hanging on the
 * named bone, or bending with the other's bones. ResetLink picks the way, and a null model undoes
 * the link. Bending can't be taken back for a loaded model, as its own skeleton is destroyed the
 * first time.
 */
#include "world/entities/players/PlayerPartEntity.h"

#include "engine/motion/Animator.h"
#include "engine/render/renderers/SkinnedRenderer.h"

COMPONENT(PlayerPartEntity);

void PlayerPartEntity::ResetLink(Object* obj, bool t, bool r, bool s) {
    if (parentName.empty())
        LinkBones(obj);
    else
        LinkParent(obj, t, r, s);
}

bool PlayerPartEntity::LinkParent(Object* obj, bool t, bool r, bool s) {
    if (!entityObj) return false;
    Object* bone = parentName.empty() ? nullptr : FindBone(obj, parentName);
    entityObj->SetParent(bone ? bone : object);
    Transform& place = entityObj->transform;
    // Without a bone the model sits under the part's own object and gives up all three, whatever
    // the flags say.
    if (t || !bone) place.SetLocalPosition({0, 0, 0});
    if (r || !bone) place.SetLocalRotation({1, 0, 0, 0});
    if (s || !bone) place.SetLocalScale({1, 1, 1});
    return true;
}

void PlayerPartEntity::LinkBones(Object* obj) {
    if (!entityObj) return;
    if (!std::exchange(isLinkBones, true)) {
        // From now on its own bones move nothing.
        _skinnedMeshRenderers.clear();
        for (SkinnedRenderer* mesh : entityObj->GetAllBelow<SkinnedRenderer>(true))
            _skinnedMeshRenderers.emplace_back(mesh);
        if (animator) animator->Destroy();
        if (Object* bones = entityObj->Find("Bip")) bones->Destroy();
    }
    for (const auto& mesh : _skinnedMeshRenderers) {
        if (!mesh) continue;
        if (obj)
            mesh->BindTo(*obj);
        else
            mesh->bones.assign(mesh->BoneNames().size(), nullptr);
    }
}
