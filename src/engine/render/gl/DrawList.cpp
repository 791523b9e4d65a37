#include "engine/render/gl/DrawList.h"

#include <algorithm>
#include <tuple>

#include <GLES3/gl3.h>

#include "engine/render/Camera.h"
#include "engine/render/Material.h"
#include "engine/render/SkinnedRenderer.h"
#include "engine/render/gl/Shader.h"

Shown::Shown(const std::vector<OneFrameMesh>& meshes) {
    std::vector<Matrix> bones;
    for (const ModelRenderer* renderer : ModelRenderer::Active()) {
        const Mesh* mesh = renderer->GetMesh().get();
        if (!mesh || mesh->indices.empty() || !renderer->isInDetail || !renderer->IsAlive()) continue;
        int firstBone = -1;
        if (const auto* skinned = dynamic_cast<const SkinnedRenderer*>(renderer);
            skinned && !mesh->bindPoses.empty()) {
            firstBone = static_cast<int>(bones.size());
            const auto own = skinned->BoneMatrices();
            bones.insert(bones.end(), own.begin(), own.end());
        }
        _items.push_back({mesh, renderer->object->transform.ToWorld(), renderer->GetBounds(), renderer,
                          nullptr, renderer->object->Layer(), firstBone});
    }
    for (const OneFrameMesh& one : meshes)
        if (!one.mesh->indices.empty())
            _items.push_back({one.mesh.get(), one.matrix, one.mesh->GetBounds().Moved(one.matrix), nullptr,
                              one.material.get(), one.layer, -1});
    if (!bones.empty()) SendBones(bones);
}

/// All bones of the frame lie in one texture, four pixels a matrix and 256 matrices a row.
void Shown::SendBones(const std::vector<Matrix>& matrices) const {
    static unsigned texture = 0;
    glActiveTexture(GL_TEXTURE0 + BonesUnit);
    if (!texture) {
        glGenTextures(1, &texture);
        glBindTexture(GL_TEXTURE_2D, texture);
        glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, GL_NEAREST);
        glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MAG_FILTER, GL_NEAREST);
    }
    glBindTexture(GL_TEXTURE_2D, texture);
    std::vector<Matrix> rows = matrices;
    rows.resize((matrices.size() + 255) / 256 * 256);
    glTexImage2D(GL_TEXTURE_2D, 0, GL_RGBA32F, 1024, static_cast<GLsizei>(rows.size() / 256), 0, GL_RGBA,
                 GL_FLOAT, rows.data());
}

DrawList::DrawList(const Shown& shown, const View& view) : _shadow(view.shadow) {
    for (const Shown::Item& item : shown.Items())
        if (item.layer >= 0 && item.layer < 32 && (static_cast<unsigned>(view.layers) >> item.layer & 1) &&
            IsInView(view.toPicture, item.bounds))
            Add(item, view);
    std::sort(_calls.begin(), _calls.end(), [](const Call& a, const Call& b) {
        const bool aSeen = a.material->seeThrough, bSeen = b.material->seeThrough;
        if (aSeen != bSeen) return bSeen;
        if (a.order != b.order) return a.order < b.order;
        if (aSeen) return a.distance > b.distance;  // what lies behind comes first
        return std::tie(a.material, a.item->mesh) < std::tie(b.material, b.item->mesh);
    });
    const auto solid = [](const Call& call) { return !call.material->seeThrough; };
    _firstSeeThrough = std::partition_point(_calls.begin(), _calls.end(), solid) - _calls.begin();
}

void DrawList::Add(const Shown::Item& item, const View& view) {
    if (view.shadow && item.renderer && !item.renderer->castsShadow) return;
    const float distance = glm::distance(item.bounds.Center(), view.eye);
    std::size_t index = 0;
    for (const auto& section : item.mesh->Sections()) {
        const Material& material = item.renderer ? item.renderer->MaterialOf(index) : *item.material;
        ++index;
        if (section.count == 0 || (view.shadow && material.seeThrough)) continue;
        _calls.push_back({&item, section, &material, material.Order(), distance});
    }
}

void DrawList::Draw(std::size_t from, std::size_t to) const {
    const Shader* shader = nullptr;
    const Material* material = nullptr;
    const ShaderValues* own = nullptr;
    bool bends = false;
    for (std::size_t i = from; i < to; ++i) {
        const Call& call = _calls[i];
        const bool callBends = call.item->firstBone >= 0;
        const ShaderValues* callOwn = call.item->renderer ? &call.item->renderer->values : nullptr;
        if (callOwn && callOwn->IsEmpty()) callOwn = nullptr;
        if (!shader || call.material != material || callBends != bends) {
            material = call.material;
            bends = callBends;
            const unsigned variant = bends * Shader::Bent + _shadow * Shader::Shadow;
            shader = &Shader::Find(material->shader, variant);
            shader->Use();
            shader->SetValues({callOwn, material, &ShaderValues::ForAll()});
            material->twoSided || _shadow ? glDisable(GL_CULL_FACE) : glEnable(GL_CULL_FACE);
        } else if (callOwn != own) {
            shader->SetValues({callOwn, material, &ShaderValues::ForAll()});
        }
        own = callOwn;
        const Matrix& matrix = call.item->matrix;
        if (bends) glUniform1i(shader->firstBone, call.item->firstBone);
        if (shader->matrix >= 0) glUniformMatrix4fv(shader->matrix, 1, GL_FALSE, &matrix[0][0]);
        // Pictures have their top row first, which turns all faces over; so does a mirrored object.
        glFrontFace(glm::determinant(glm::mat3(matrix)) < 0 ? GL_CW : GL_CCW);
        call.item->mesh->Draw(call.section);
    }
}
