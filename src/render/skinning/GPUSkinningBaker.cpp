/*
 * Turns a model and its clips into a picture of bone matrices that a material can read. The
 * constructor takes down the bones, objects and meshes. After SetClips and StartSample, Process
 * poses the model frame by frame, keeps a matrix for each bone, and writes them all to the texture
 * in the same order in which it counted their pixels. Reading a file builds a short-lived model
 * from its parts, bakes it and keeps only the data; the registration at the end ties this to
 * ".skinning" files.
 */
#include "render/skinning/GPUSkinningBaker.h"

#include <algorithm>
#include <cmath>
#include <stdexcept>

#include "engine/assets/AssetKinds.h"
#include "engine/core/AtStart.h"
#include "engine/motion/Animator.h"
#include "engine/render/Material.h"
#include "engine/render/Model.h"
#include "engine/render/Texture.h"
#include "engine/render/renderers/SkinnedRenderer.h"
#include "engine/system/Json.h"

Matrix GPUSkinningHelper::MultiplyNumber(const Matrix& matrix, float number) {
    return matrix * number;
}

// The factors cancel out: with 10000, both sides grow by 10000 and the product is divided by
// 100,000,000. The result is `left * right` but for rounding.
Matrix GPUSkinningHelper::Multiply(const Matrix& left, const Matrix& right, float number) {
    return MultiplyNumber(MultiplyNumber(left, number) * MultiplyNumber(right, number),
                          1 / (number * number));
}

// Takes from each row what it shares with the rows before it, so that they end up at right angles.
// The first row stays as it is and no row is brought to length 1.
Matrix GPUSkinningHelper::Orthogonalize(const Matrix& matrix) {
    // An index into a matrix gives a column, so it is transposed to reach the rows.
    Matrix rows = glm::transpose(matrix);
    for (int row = 1; row < 4; ++row)
        for (int before = row - 1; before >= 0; --before) {
            // A row of almost no length has no direction to take away, and dividing by it would
            // blow up.
            const float length = glm::dot(rows[before], rows[before]);
            if (length > Epsilon * Epsilon)
                rows[row] -= rows[before] * (glm::dot(rows[row], rows[before]) / length);
        }
    return glm::transpose(rows);
}

// The model

GPUSkinningBaker::GPUSkinningBaker(Object& object)
    : _object(object), _data(std::make_shared<GPUSkinningAnimData>()) {
    if (auto* animator = object.Get<Animator>()) animator->SetOn(false);
    _renderer = object.GetBelow<SkinnedRenderer>(true);
    if (!_renderer || !_renderer->GetMesh())
        throw std::runtime_error(object.Name() + " has no model with parts");
    if (_renderer->bones.empty()) _renderer->MakeBones();
    _data->Name = object.Name();
    // GetBoneIndex looks through the renderer's bones, so they have to be made before this.
    AddTransform(object, -1);
    const Mesh& mesh = *_renderer->GetMesh();
    for (std::size_t i = 0; i < mesh.boneNames.size(); ++i)
        _data->Bones.push_back({mesh.boneNames[i], mesh.bindPoses[i], {}, -1, {}});
    _data->NumBones = static_cast<int>(_data->Bones.size());
    AddLODMeshes();
    // Half the diagonal of the bounds: a size of (2, 2, 1) gives 3 / 2 = 1.5.
    _data->SphereRadius = glm::length(_renderer->GetBounds().Size()) / 2;
}

void GPUSkinningBaker::AddTransform(const Object& object, int parent) {
    auto& all = _data->TransformBones;
    const int index = static_cast<int>(all.size()), bone = GetBoneIndex(object);
    const Matrix bindpose = bone < 0 ? Matrix(1) : _renderer->GetMesh()->bindPoses[bone];
    all.push_back({object.Name(), bindpose, object.transform.Position(), parent, {}});
    for (const Object* child : object.Children()) {
        // The child's number is the current size, because the call below adds the child before
        // anything else. For a root with children A and B, where A has one child, the root lists 1
        // and 3. The parent is reached by number each time, since the list may move in memory as
        // it grows.
        all[index].childrenBonesIndices.push_back(static_cast<int>(all.size()));
        AddTransform(*child, index);
    }
}

void GPUSkinningBaker::AddLODMeshes() {
    const auto renderers = _object.GetAllBelow<SkinnedRenderer>(true);
    // `k` counts all renderers, so one without "LOD" in its name leaves its own place empty and
    // doesn't shift the later ones.
    for (std::size_t k = 0; k < std::min(renderers.size(), _data->LODMeshes.size()); ++k)
        if (renderers[k]->object->Name().find("LOD") != std::string::npos)
            _data->LODMeshes[k] = renderers[k]->GetMesh();
}

int GPUSkinningBaker::GetBoneIndex(const Object& transform) const {
    const auto& bones = _renderer->bones;
    const auto found = std::ranges::find_if(bones, [&](const auto& bone) { return bone == &transform; });
    return found == bones.end() ? -1 : static_cast<int>(found - bones.begin());
}

const GPUSkinningBone* GPUSkinningBaker::GetBoneByTransform(const Object& transform) const {
    const int index = GetBoneIndex(transform);
    return index < 0 ? nullptr : &_data->Bones[index];
}

// Its motions

static constexpr float frameRate = 30;

GPUSkinningClip GPUSkinningBaker::Begin(const Clip& clip) const {
    GPUSkinningClip made{clip.name, clip.length, clip.loops, 0, {}, 0};
    // Here `fps` is a count of frames: 0.5 seconds give 15 and 0.51 seconds give 16. Epsilon keeps
    // a rounding error just above a whole number from adding a frame, and a clip of no length
    // still gets one.
    made.fps = std::max(static_cast<int>(std::ceil(frameRate * clip.length - GPUSkinningHelper::Epsilon)), 1);
    return made;
}

void GPUSkinningBaker::StartSample() {
    // Process appends its clips and counts pixels from 0, so a second run without this would mix
    // old clips with new offsets.
    _data->Clips.clear();
}

GPUSkinningFrame GPUSkinningBaker::Sample(const Clip& clip, float time) {
    _pose.Show(_object, clip, std::min(time, clip.length));
    GPUSkinningFrame frame;
    for (std::size_t i = 0; i < _data->Bones.size(); ++i) {
        // A bone that the model lacks moves with the renderer's own object.
        const Object* bone = i < _renderer->bones.size() ? _renderer->bones[i].Get() : nullptr;
        const Matrix& place = (bone ? *bone : *_renderer->object).transform.ToWorld();
        frame.matrices.push_back(GPUSkinningHelper::Multiply(place, _data->Bones[i].bindpose, 10000));
    }
    return frame;
}

void GPUSkinningBaker::Process() {
    int pixels = 0;
    for (const auto& clip : _clips) {
        GPUSkinningClip& made = _data->Clips.emplace_back(Begin(*clip));
        for (int frame = 0; frame < made.fps; ++frame)
            made.frames.push_back(Sample(*clip, static_cast<float>(frame) / frameRate));
        made.pixelSegmentation = pixels;
        // With 2 bones, a clip of 15 frames takes 15 * 2 * 3 = 90 pixels, so the next one starts
        // at 90.
        pixels += made.fps * _data->NumBones * 3;
    }
    MakeTexture();
}

void GPUSkinningBaker::MakeTexture() {
    std::vector<Vector4> texels;
    for (const GPUSkinningClip& clip : _data->Clips)
        for (const GPUSkinningFrame& frame : clip.frames)
            for (const Matrix& matrix : frame.matrices)
                for (int row = 0; row < 3; ++row)
                    texels.push_back(glm::transpose(matrix)[row] * 0.25f + 0.5f);
    int bits = 0;
    // Finds the smallest power of two that holds all pixels, and an odd bit goes to the width. 270
    // pixels need 9 bits, which makes a picture of 32 by 16.
    while (std::size_t{1} << bits < texels.size())
        ++bits;
    _data->TextureWidth = 1 << (bits / 2 + bits % 2);
    _data->TextureHeight = 1 << bits / 2;
    texels.resize(std::size_t{1} << bits);
    const auto texture = Texture::MakeNumbers(_data->TextureWidth, _data->TextureHeight, texels);
    texture->name = "AnimTexture";
    _data->AnimTexture = texture;
    auto material = std::make_shared<Material>("BakedMotion");
    material->Set("motion", _data->AnimTexture);
    _data->Material = std::move(material);
}

// Files

/// All parts in one mesh, each with a bone at its origin.
static std::shared_ptr<const Mesh> Join(const Json& parts) {
    auto all = std::make_shared<Mesh>();
    for (const auto& [name, address] : parts.items()) {
        const auto part = Assets::LoadNow<Model>(address.get<std::string>());
        if (!part) throw std::runtime_error("no model for '" + name + "'");
        const Mesh& mesh = part->mesh;
        // Taken before the part's vertices are added, since its indices have to move up by the
        // number already there: after a part of 100 vertices, index 0 becomes 100.
        const auto first = static_cast<std::uint32_t>(all->positions.size());
        all->positions.insert(all->positions.end(), mesh.positions.begin(), mesh.positions.end());
        all->normals.insert(all->normals.end(), mesh.normals.begin(), mesh.normals.end());
        all->colors.insert(all->colors.end(), mesh.colors.begin(), mesh.colors.end());
        for (const std::uint32_t index : mesh.indices)
            all->indices.push_back(first + index);
        const auto bone = static_cast<std::uint8_t>(all->boneNames.size());
        // Only the vertices just added get this bone; resizing leaves the earlier ones alone.
        all->bones.resize(all->positions.size(), {bone, 0, 0, 0});
        all->boneNames.push_back(name);
        all->boneParents.push_back(-1);
        all->bindPoses.emplace_back(1);
    }
    return all;
}

std::shared_ptr<const GPUSkinningAnimData> GPUSkinningAnimData::Read(std::string_view text,
                                                                     const std::string& name) {
    const Json file = ParseJson(text);
    const auto controller = Assets::LoadNow<AnimatorController>(file.at("clips").get<std::string>());
    if (!controller) throw std::runtime_error("it has no clips");
    const auto mesh = Join(file.at("parts"));

    Object* model = Object::Create("LOD");
    model->SetActive(false);
    // Destroys the model on every way out, also when the baking throws.
    struct Away {
        Object* model;
        ~Away() { model->Destroy(); }
    } away{model};
    // The name matters: AddLODMeshes takes meshes only from objects with "LOD" in theirs.
    for (Object* detail : {model, Object::Create("LOD", model), Object::Create("LOD", model)})
        detail->Add<SkinnedRenderer>()->SetMesh(mesh);  // few corners: from afar it is the same
    GPUSkinningBaker baker(*model);
    std::vector<std::shared_ptr<const Clip>> clips;
    // States without a clip are left out, so a clip's number is its place among the states that
    // have one.
    for (const auto& state : controller->states)
        if (state.clip) clips.push_back(state.clip);
    baker.SetClips(std::move(clips));
    baker.StartSample();
    baker.Process();
    // The baker named the data after the model, which is "LOD" for each file.
    baker.GetData()->Name = name;
    return baker.GetData();
}

static const AtStart skinningKind([] {
    Assets::RegisterAssetKind<GPUSkinningAnimData>({".skinning"},
                                                   [](const Assets::Bytes& text, const std::string& address) {
                                                       return GPUSkinningAnimData::Read(text, address);
                                                   });
});
