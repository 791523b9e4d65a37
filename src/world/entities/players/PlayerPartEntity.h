#pragma once

#include <vector>

#include "world/entities/ObjectEntity.h"

class SkinnedRenderer;

/// One part of a character: body, hair, hat, mount, fishing rod. It bends with another model's bones, or
/// hangs on one of them.
class PlayerPartEntity : public ObjectEntity {
public:
    /// The bone to hang on; empty for a part that bends.
    std::string parentName;
    /// Its meshes follow another model's bones.
    bool isLinkBones = false;

    /// Links it to a model, or to none. `t`, `r` and `s` say whether a part that hangs gives up its own
    /// place, turn and scale.
    void ResetLink(Object* obj, bool t, bool r, bool s);
    /// False without a model.
    bool LinkParent(Object* obj, bool t, bool r, bool s);
    void LinkBones(Object* obj);

private:
    std::vector<Ref<SkinnedRenderer>> _skinnedMeshRenderers;
};
