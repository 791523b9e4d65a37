#pragma once

#include <string>
#include <vector>

#include "engine/render/renderers/ModelRenderer.h"

/// Shows a mesh that follows bones, which are objects.
class SkinnedRenderer : public ModelRenderer {
public:
    /// In the order of the mesh's bone names. A gap follows this object. While the list is empty, the bones
    /// are looked for below this object, and made there, as soon as it is shown.
    std::vector<Ref<Object>> bones;

    void SetMesh(std::shared_ptr<const Mesh> mesh) override;
    const std::vector<std::string>& BoneNames() const;
    /// Follows the objects of the right names below the given one; bones that it hasn't are gaps.
    void BindTo(const Object& skeleton);
    /// Makes objects for the bones that are missing below this one, at rest, and follows them all.
    void MakeBones();

    /// From the mesh at rest to the world, one for each bone.
    std::vector<Matrix> BoneMatrices() const;
    Bounds GetBounds() const override;

    void Bind(Binder& bind) override;

private:
    void Enabled() override;
};
