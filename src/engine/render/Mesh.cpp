/*
 * Works out boxes and patches from the lists when they are asked for, and copies the lists to
 * OpenGL buffers at the next draw. The results stay in mutable members until `Changed` clears them
 * and marks the buffers stale. Whoever edits a list must therefore call `Changed` before the mesh
 * is used again, or old results may stay in use.
 */
#include "engine/render/Mesh.h"

#include <algorithm>
#include <cstddef>
#include <span>

#include <GLES3/gl3.h>

#include "engine/render/Screen.h"
#include "engine/render/gl/Shader.h"

Mesh::~Mesh() {
    // A mesh that was never uploaded has nothing to delete, and without graphics no OpenGL call
    // may be made.
    if (!_arrays || !Screen::HasGraphics()) return;
    glDeleteVertexArrays(1, &_arrays);
    glDeleteBuffers(1, &_vertexBuffer);
    glDeleteBuffers(1, &_indexBuffer);
}

void Mesh::Changed() {
    _stale = true;
    _bounds = {};
    _boneBounds.clear();
    _patches.clear();
}

const Bounds& Mesh::GetBounds() const {
    if (_bounds.IsEmpty())
        for (Vector3 position : positions)
            _bounds.Add(position);
    return _bounds;
}

// One box for each bind pose; a bone that no vertex follows keeps an empty one. A bone number past
// the bind poses is skipped.
const std::vector<Bounds>& Mesh::BoneBounds() const {
    if (!_boneBounds.empty()) return _boneBounds;
    _boneBounds.resize(bindPoses.size());
    for (std::size_t i = 0; i < bones.size(); ++i)
        for (int k = 0; k < 4; ++k)
            if ((weights.empty() ? k == 0 : weights[i][k] > 0) && bones[i][k] < _boneBounds.size())
                _boneBounds[bones[i][k]].Add(positions[i]);
    return _boneBounds;
}

Mesh::Section Mesh::SectionAt(std::size_t index) const {
    return sections.empty() ? Section{0, static_cast<std::uint32_t>(indices.size())} : sections[index];
}

const std::vector<Mesh::Patch>& Mesh::PatchesOf(std::size_t section) const {
    if (!_patches.empty()) return _patches[section];
    // Sized even where no patches follow: callers then get an empty list, and the tests below
    // aren't repeated.
    _patches.resize(SectionCount());
    constexpr std::uint32_t patch = 3 * 128, many = 3 * 4000;
    constexpr float wide = 50;
    if (indices.size() < many || GetBounds().Size().x < wide || !bones.empty()) return _patches[section];
    for (std::size_t i = 0; i < _patches.size(); ++i) {
        const Section all = SectionAt(i);
        // A patch has up to 128 triangles, so a section of 900 indices gives parts of 384, 384 and
        // 132.
        for (std::uint32_t first = 0; first < all.count; first += patch) {
            Patch& made =
                _patches[i].emplace_back(Patch{{all.first + first, std::min(patch, all.count - first)}, {}});
            for (std::uint32_t k = 0; k < made.part.count; ++k)
                made.bounds.Add(positions[indices[made.part.first + k]]);
        }
    }
    return _patches[section];
}

void Mesh::Upload() const {
    if (!_arrays) {
        glGenVertexArrays(1, &_arrays);
        glGenBuffers(1, &_vertexBuffer);
        glGenBuffers(1, &_indexBuffer);
    }
    glBindVertexArray(_arrays);
    glBindBuffer(GL_ARRAY_BUFFER, _vertexBuffer);
    std::vector<std::byte> all;
    // One list after the other; a list of another length than the positions is left out.
    const auto add = [&](VertexInput input, const auto& list, int parts, unsigned type, bool share) {
        const auto place = static_cast<unsigned>(input);
        // Switched off first, as the vertex array remembers inputs from an earlier upload whose
        // list may since have been emptied.
        glDisableVertexAttribArray(place);
        if (list.size() != positions.size() || list.empty()) return;
        // The offset is what has been gathered so far: with 100 vertices of three floats the
        // normals start at byte 1200.
        glVertexAttribPointer(place, parts, type, share, 0, reinterpret_cast<const void*>(all.size()));
        glEnableVertexAttribArray(place);
        const auto bytes = std::as_bytes(std::span(list));
        all.insert(all.end(), bytes.begin(), bytes.end());
    };
    add(VertexInput::Position, positions, 3, GL_FLOAT, false);
    add(VertexInput::Normal, normals, 3, GL_FLOAT, false);
    add(VertexInput::Uv, uvs, 2, GL_FLOAT, false);
    add(VertexInput::Color, colors, 4, GL_UNSIGNED_BYTE, true);
    // Not scaled to 0..1 as the colours are: bone 3 has to arrive as 3.
    add(VertexInput::Bones, bones, 4, GL_UNSIGNED_BYTE, false);
    add(VertexInput::Weights, weights, 4, GL_FLOAT, false);
    glBufferData(GL_ARRAY_BUFFER, static_cast<GLsizeiptr>(all.size()), all.data(), GL_DYNAMIC_DRAW);
    // The vertex array also records this binding, so `Draw` needs to bind the array alone.
    glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, _indexBuffer);
    glBufferData(GL_ELEMENT_ARRAY_BUFFER, static_cast<GLsizeiptr>(indices.size() * sizeof indices[0]),
                 indices.data(), GL_DYNAMIC_DRAW);
    _stale = false;
}

void Mesh::Draw(const Section& section, int copies) const {
    if (_stale) Upload();
    glBindVertexArray(_arrays);
    glDrawElementsInstanced(GL_TRIANGLES, static_cast<GLsizei>(section.count), GL_UNSIGNED_INT,
                            reinterpret_cast<const void*>(section.first * sizeof indices[0]), copies);
}
