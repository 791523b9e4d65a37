#pragma once

#include <array>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/core/life/Ref.h"
#include "engine/math/Rotation.h"

class Material;
class Mesh;
class Texture;

/// What a crop does one after the other. The numbers lie in its events.
enum class CropState { Seedling, Growing, Final, Harvest, Repeatedly };
enum class LODLevel { Zero, One, Two };

struct GPUSkinningVector {
    float x = 0, y = 0, z = 0;

    GPUSkinningVector() = default;
    GPUSkinningVector(const Vector3& from) : x(from.x), y(from.y), z(from.z) {}
    Vector3 ToVector3() const { return {x, y, z}; }
    Vector3 operator+(const Vector3& other) const { return ToVector3() + other; }
};

struct GPUSkinningTRS {
    Vector3 localPosition{0}, localEulerAngles{0}, localScale{1};

    Matrix GetMatrix() const {
        return MakeMatrix(localPosition, Rotation::FromEuler(localEulerAngles), localScale);
    }
};

/// Something that hangs on a bone.
struct GPUSkinningAttachment {
    Ref<Object> Target;
    int BoneIndex = -1;
};

struct GPUSkinningBone {
    std::string name;
    Matrix bindpose{1};
    GPUSkinningVector localPosition;  // in the world, when it was baked
    int parentBoneIndex = -1;
    std::vector<int> childrenBonesIndices;
};

struct GPUSkinningFrame {
    std::vector<Matrix> matrices;  // of each bone
};

struct GPUSkinningClip {
    std::string name;
    float length = 0;  // seconds
    bool isLooping = false;
    int fps = 0;  // how many frames there are
    std::vector<GPUSkinningFrame> frames;
    int pixelSegmentation = 0;  // its first pixel
};

/// A model whose motions have been worked out beforehand (`GPUSkinningBaker`). The shader reads them from a
/// picture: three pixels for each bone of a frame hold the rows of its matrix, as value / 4 + 0.5; the frames
/// lie one after the other, and so do the clips.
///
/// A file names the models of its parts, which the clips move; it is baked as it is loaded:
///
///     { "parts": { "young": "models/crops/WheatYoung", "ripe": "models/crops/Wheat" },
///       "clips": "clips/Crop" }
class GPUSkinningAnimData {
public:
    static std::shared_ptr<const GPUSkinningAnimData> Read(std::string_view text, const std::string& name);

    std::string Name;
    std::vector<GPUSkinningBone> Bones;           // as the meshes number them
    std::vector<GPUSkinningBone> TransformBones;  // all objects, depth first
    int NumBones = 0;
    std::shared_ptr<const Texture> AnimTexture;
    int TextureWidth = 0, TextureHeight = 0;
    std::vector<GPUSkinningClip> Clips;
    std::array<std::shared_ptr<const Mesh>, 3> LODMeshes;  // an empty one shows nothing
    std::shared_ptr<const ::Material> Material;
    float SphereRadius = 1;
};
