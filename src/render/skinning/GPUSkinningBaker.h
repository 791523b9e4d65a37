#pragma once

#include <memory>
#include <vector>

#include "engine/motion/ClipPose.h"
#include "render/skinning/GPUSkinningAnimData.h"

class SkinnedRenderer;

namespace GPUSkinningHelper {
inline constexpr float Epsilon = 0.0001f;

Matrix MultiplyNumber(const Matrix& matrix, float number);
/// Both are made larger first: small parts lose nothing.
Matrix Multiply(const Matrix& left, const Matrix& right, float number);
/// Takes from each row what it shares with those before; their lengths stay.
Matrix Orthogonalize(const Matrix& matrix);
}  // namespace GPUSkinningHelper

/// Samples the clips of a model that has bones. Of its renderers, up to three, those that have "LOD" in their
/// names become the meshes for the distances; each vertex follows its first bone.
class GPUSkinningBaker {
public:
    explicit GPUSkinningBaker(Object& object);

    void SetClips(std::vector<std::shared_ptr<const Clip>> clips) { _clips = std::move(clips); }
    void StartSample();
    /// All of it.
    void Process();
    std::shared_ptr<GPUSkinningAnimData> GetData() const { return _data; }

    /// -1: it isn't one of the bones.
    int GetBoneIndex(const Object& transform) const;
    const GPUSkinningBone* GetBoneByTransform(const Object& transform) const;

private:
    void AddTransform(const Object& object, int parent);
    void AddLODMeshes();
    GPUSkinningClip Begin(const Clip& clip) const;
    GPUSkinningFrame Sample(const Clip& clip, float time);
    void MakeTexture();

    Object& _object;
    SkinnedRenderer* _renderer = nullptr;
    ClipPose _pose;
    std::vector<std::shared_ptr<const Clip>> _clips;
    std::shared_ptr<GPUSkinningAnimData> _data;
};
