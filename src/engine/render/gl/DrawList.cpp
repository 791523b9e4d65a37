/*
 * Gathers the meshes of a frame, picks what one viewer can see of them, sorts that and draws it.
 * `Shown::Collect` runs first and sends the bone matrices to one texture. A `DrawList` is then
 * built for a camera or the sun: `Add` and `AddPart` cull and make calls, and the constructor
 * sorts them. `Draw` later walks a range of calls and asks `VariantOf` which shader fits. The
 * calls point into the items of `Shown`, so `Collect` must not run again while a list is still to
 * be drawn.
 */
#include "engine/render/gl/DrawList.h"

#include <algorithm>
#include <utility>

#include <GLES3/gl3.h>
#include <glm/gtc/matrix_transform.hpp>

#include "engine/render/Camera.h"
#include "engine/render/Environment.h"
#include "engine/render/Material.h"
#include "engine/render/Texture.h"
#include "engine/render/gl/Shader.h"
#include "engine/render/renderers/Copies.h"
#include "engine/render/renderers/SkinnedRenderer.h"

// The items hold plain pointers to meshes, materials and copies. Whoever owns these, `frame`
// included, must keep them until the lists made from the items are drawn.
void Shown::Collect(std::span<const OneFrameMesh> frame) {
    _items.clear();
    _bones.clear();
    for (const ModelRenderer* renderer : ModelRenderer::Active()) {
        const Mesh* mesh = renderer->GetMesh().get();
        if (!mesh || mesh->indices.empty() || !renderer->isInDetail || !renderer->IsAlive()) continue;
        int firstBone = -1;
        if (const auto* skinned = dynamic_cast<const SkinnedRenderer*>(renderer)) {
            const auto bones = skinned->BoneMatrices();
            // Taken before the bones are appended, so it is the place of the first one. If two
            // skinned renderers have 30 and 20 bones, they get 0 and 30. Without bones it stays
            // -1, and the mesh is drawn by its matrix alone.
            if (!bones.empty()) firstBone = static_cast<int>(_bones.size());
            _bones.insert(_bones.end(), bones.begin(), bones.end());
        }
        _items.push_back({mesh, renderer->object->transform.ToWorld(), renderer->GetBounds(), renderer,
                          nullptr, renderer->object->Layer(), firstBone, nullptr, renderer->castsShadow});
    }
    for (const OneFrameMesh& one : frame) {
        if (one.mesh->indices.empty()) continue;
        // Copies bring bounds that hold for all of them, since the matrix of the item doesn't tell
        // where they lie.
        const Bounds bounds = one.copies ? one.copies->GetBounds() : one.mesh->GetBounds().Moved(one.matrix);
        _items.push_back({one.mesh.get(), one.matrix, bounds, nullptr, one.material.get(), one.layer, -1,
                          one.copies.get(), one.castsShadow});
    }
    if (!_bones.empty()) SendBones();
}

// The first call makes the texture, so it needs a graphics context, and it leaves `MatricesUnit`
// active. The filters must be nearest: float textures of this format can't be blended in GLES 3,
// and the usual filter would wait for smaller levels that are never sent.
unsigned Shown::BonesTexture() {
    static const unsigned texture = [] {
        unsigned made = 0;
        glGenTextures(1, &made);
        glActiveTexture(GL_TEXTURE0 + MatricesUnit);
        glBindTexture(GL_TEXTURE_2D, made);
        glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, GL_NEAREST);
        glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MAG_FILTER, GL_NEAREST);
        return made;
    }();
    return texture;
}

/// They lie in one texture, four pixels a matrix and 256 matrices a row.
void Shown::SendBones() {
    const unsigned texture = BonesTexture();
    glActiveTexture(GL_TEXTURE0 + MatricesUnit);
    glBindTexture(GL_TEXTURE_2D, texture);
    // Filled up to whole rows, as the upload reads whole rows and would run past the end
    // otherwise. 300 matrices become (300 + 255) / 256 * 256 = 512, which is two rows of 1024
    // pixels.
    _bones.resize((_bones.size() + 255) / 256 * 256);
    glTexImage2D(GL_TEXTURE_2D, 0, GL_RGBA32F, 1024, static_cast<GLsizei>(_bones.size() / 256), 0, GL_RGBA,
                 GL_FLOAT, _bones.data());
    glActiveTexture(GL_TEXTURE0 + FirstMaterialUnit);  // a texture that is made now binds itself
}

/// Around where the shaders put it, too, when the world is curved.
static Bounds Curved(Bounds bounds) {
    const ShaderValues& all = ShaderValues::ForAll();
    const float scale = all.Float("_CurvatureScale") * 0.00001f;
    if (scale == 0) return bounds;
    const Vector3 origin(all.Vector("_CurveOrigin"));
    // For each axis the corner that is farther from the origin counts, so the rise is that of the
    // most curved point. With a scale of 0.001, both curvatures 1 and distances of 10 in x and 20
    // in z, it is 0.001 * (100 + 400) = 0.5.
    const Vector3 away = glm::max(glm::abs(bounds.min - origin), glm::abs(bounds.max - origin));
    const float rise =
        scale * (away.x * away.x * all.Float("_XCurvature") + away.z * away.z * all.Float("_ZCurvature"));
    // Added to the old bounds instead of replacing them, because points near the origin hardly
    // move.
    bounds.Add({bounds.min + Vector3(0, rise, 0), bounds.max + Vector3(0, rise, 0)});
    return bounds;
}

// Meshes of one frame have no renderer and so never dissolve.
static float GoneOf(const Shown::Item& item) {
    return item.renderer ? item.renderer->gone : 0;
}

DrawList::DrawList(const Shown& shown, const View& view) : _variant(view.variant), _shader(view.shader) {
    for (const Shown::Item& item : shown.Items())
        if (item.layer >= 0 && item.layer < 32 && (static_cast<unsigned>(view.layers) >> item.layer & 1))
            Add(item, view);
    // Sections that lie in one place keep their order.
    std::stable_sort(_calls.begin(), _calls.end(), [](const Call& a, const Call& b) {
        const bool aSeen = a.material->seeThrough, bSeen = b.material->seeThrough;
        if (aSeen != bSeen) return bSeen;
        if (a.order != b.order) return a.order < b.order;
        if (aSeen) return a.distance > b.distance;  // what lies behind comes first
        return a.distance < b.distance;             // what hides others comes first
    });
    const auto solid = [](const Call& call) { return !call.material->seeThrough; };
    // The binary search relies on the sort above. With three solid calls and two see-through ones
    // it gives 3, where `DrawSolid` ends and `DrawSeeThrough` begins.
    _firstSeeThrough = std::partition_point(_calls.begin(), _calls.end(), solid) - _calls.begin();
}

// Culls the item as a whole before it looks at sections, then hands over one part for each run of
// sections or for each patch.
void DrawList::Add(const Shown::Item& item, const View& view) {
    const bool isShadow = view.variant & Shader::Shadow;
    const Bounds bounds = Curved(item.bounds);
    // What has dissolved keeps its shadow: else the ground would be lit and dark by turns.
    const bool isSeen = isShadow ? item.castsShadow : GoneOf(item) < 1;
    if (!isSeen || !IsInView(view.toPicture, bounds)) return;
    const auto materialOf = [&](std::size_t section) -> const Material& {
        return item.renderer ? item.renderer->MaterialOf(section) : *item.material;
    };
    for (std::size_t i = 0; i < item.mesh->SectionCount(); ++i) {
        Mesh::Section section = item.mesh->SectionAt(i);
        const Material& material = materialOf(i);
        const auto& patches = item.mesh->PatchesOf(i);
        // Sections that look alike are drawn at once.
        for (; i + 1 < item.mesh->SectionCount() && &materialOf(i + 1) == &material; ++i) {
            const Mesh::Section next = item.mesh->SectionAt(i + 1);
            if (next.first != section.first + section.count || !patches.empty() ||
                !item.mesh->PatchesOf(i + 1).empty())
                break;
            section.count += next.count;
        }
        if (section.count == 0 || (isShadow && material.seeThrough)) continue;
        // The bounds of a patch are moved by the item's matrix alone, which is wrong for copies.
        // These are drawn whole, with the bounds of all.
        if (patches.empty() || item.copies)
            AddPart(item, material, section, bounds, view);
        else
            for (const Mesh::Patch& patch : patches)
                AddPart(item, material, patch.part, Curved(patch.bounds.Moved(item.matrix)), view);
    }
}

void DrawList::AddPart(const Shown::Item& item, const Material& material, const Mesh::Section& part,
                       const Bounds& bounds, const View& view) {
    if (!IsInView(view.toPicture, bounds)) return;
    const Vector3 beside(1);  // grass in the picture is lit at corners that may lie outside of it
    const Bounds wider{bounds.min - beside, bounds.max + beside};
    if (view.variant & Shader::Shadow && !IsInView(view.toCamera, wider, view.sunWay)) return;
    // The length to the farthest possible corner: from an eye at 0, bounds from (1, 0, 2) to (3,
    // 0, 4) give (3, 0, 4) and so 5. No point of the part lies farther away, so it can do without
    // fog if this isn't beyond `fogFrom`.
    const float farEnd =
        glm::length(glm::max(glm::abs(bounds.min - view.eye), glm::abs(bounds.max - view.eye)));
    // Solid parts sort by their far end, so a wide floor comes after small things that stand near
    // on it. See-through parts sort by their middle.
    const float distance = material.seeThrough ? glm::distance(bounds.Center(), view.eye) : farEnd;
    _calls.push_back({&item, part, &material, material.Order(), distance, farEnd > view.fogFrom,
                      IsInView(view.toShadow, bounds)});
}

// Remembers shader, material, own values and matrix texture of the call before, and sets them
// again only when they change. All of it starts empty, so the first call sets everything it needs.
void DrawList::Draw(std::size_t from, std::size_t to) const {
    const Shader* shader = nullptr;
    const Material* material = nullptr;
    const ShaderValues* own = nullptr;
    unsigned matrices = 0;
    for (std::size_t i = from; i < to; ++i) {
        const Call& call = _calls[i];
        const Shown::Item& item = *call.item;
        const ShaderValues* callOwn =
            item.renderer && !item.renderer->values.IsEmpty() ? &item.renderer->values : nullptr;
        const Shader& needed =
            Shader::Find(_shader.empty() ? call.material->shader : _shader, VariantOf(call, callOwn));
        if (&needed != shader) needed.Use();
        // Values belong to a shader, so a new shader needs them even if the material stays. The
        // renderer's own values are compared too, since two renderers may share a material.
        if (&needed != shader || call.material != material || callOwn != own)
            needed.SetValues({callOwn, call.material, &ShaderValues::ForAll()});
        shader = &needed;
        material = call.material;
        own = callOwn;
        material->twoSided || _variant& Shader::Shadow ? glDisable(GL_CULL_FACE) : glEnable(GL_CULL_FACE);
        // Pictures have their top row first, which turns all faces over; so does a mirrored object.
        glFrontFace(glm::determinant(glm::mat3(item.matrix)) < 0 ? GL_CW : GL_CCW);
        if (item.copies || item.firstBone >= 0) {
            glActiveTexture(GL_TEXTURE0 + MatricesUnit);  // first: a texture that is made now binds itself
            const unsigned texture = item.copies ? item.copies->Matrices().Id() : Shown::BonesTexture();
            if (std::exchange(matrices, texture) != texture) glBindTexture(GL_TEXTURE_2D, texture);
            glActiveTexture(GL_TEXTURE0 + FirstMaterialUnit);
            // Set for each call, because items share the bones' texture but start at different
            // places in it. Copies have a texture of their own and start at 0.
            glUniform1i(shader->firstMatrix, item.copies ? 0 : item.firstBone);
        }
        if (shader->matrix >= 0) glUniformMatrix4fv(shader->matrix, 1, GL_FALSE, &item.matrix[0][0]);
        if (shader->gone >= 0) glUniform1f(shader->gone, GoneOf(item));
        item.mesh->Draw(call.section, item.copies ? item.copies->Count() : 1);
    }
}

unsigned DrawList::VariantOf(const Call& call, const ShaderValues* own) const {
    const auto has = [&](const char* name) { return call.material->Has(name) || (own && own->Has(name)); };
    const bool copied = call.item->copies, bends = call.item->firstBone >= 0;
    // A bool times a flag is the flag or 0, here and below.
    const unsigned bent = Shader::Bent | (Environment::Quality("bones") == 2) * Shader::TwoBones;
    // A mesh without weights can't blend between bones, so it gets `Jointed` instead.
    const unsigned bones = call.item->mesh->weights.empty() ? Shader::Jointed : bent;
    // A part outside of the sun's picture can't receive a shadow, so it takes the shader that
    // doesn't look for one.
    const unsigned lit = call.isShaded ? _variant : _variant & ~(Shader::Shaded | Shader::Soft);
    // What moves by itself shakes off snow and rain.
    const unsigned world = bends ? lit & ~(Shader::Winter | Shader::Rain | Shader::Rings) : lit;
    const unsigned variant = world | bends * bones | copied * Shader::Copied |
                             has("picture") * Shader::Pictured |
                             (GoneOf(*call.item) > 0) * Shader::Dissolves | call.isFoggy * Shader::Foggy;
    // Without `Dissolves` the shadow of a dissolving item stays whole, which fits `Add`, where
    // `gone` doesn't matter for shadows.
    if (variant & Shader::Shadow) return variant & ~(Shader::Foggy | Shader::Dissolves);  // only a shape
    return variant | call.material->twoSided * Shader::TwoSided | has("shine") * Shader::Shines;
}
