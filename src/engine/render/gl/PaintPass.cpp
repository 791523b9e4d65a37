#include "engine/render/gl/PaintPass.h"

#include <cmath>
#include <cstddef>

#include <GLES3/gl3.h>

#include "engine/render/Screen.h"
#include "engine/render/gl/Shader.h"
#include "engine/ui/Painter.h"

namespace {

constexpr char vertexText[] = R"(#version 300 es
layout(location = 0) in vec2 inPosition;
layout(location = 2) in vec2 inUv;
layout(location = 3) in vec4 inTint;
uniform vec2 size;
out vec2 uv;
out vec4 tint;
void main() {
    uv = inUv;
    tint = inTint;
    vec2 place = inPosition / size * 2.0 - 1.0;
    gl_Position = vec4(place.x, -place.y, 0, 1);  // pictures have their top row first
}
)";

constexpr char fragmentText[] = R"(#version 300 es
precision mediump float;
in highp vec2 uv;
in vec4 tint;
uniform sampler2D picture;
uniform int effect;
out vec4 result;
void main() {
    vec4 seen = texture(picture, uv);
    if (effect == 2) seen = vec4(1, 1, 1, seen.r);
    result = seen * tint;
    if (effect == 1) result.rgb = vec3(dot(result.rgb, vec3(0.299, 0.587, 0.114)));
}
)";

struct Buffers {
    unsigned arrays = 0, vertices = 0, indices = 0;
    const Painter* painter = nullptr;
    int version = 0;
};
Buffers buffers;

void Send(const Painter& painter) {
    if (!buffers.arrays) {
        glGenVertexArrays(1, &buffers.arrays);
        glGenBuffers(1, &buffers.vertices);
        glGenBuffers(1, &buffers.indices);
    }
    using Vertex = Painter::Vertex;
    const auto& vertices = painter.Vertices();
    const auto& indices = painter.Indices();
    glBindVertexArray(buffers.arrays);
    glBindBuffer(GL_ARRAY_BUFFER, buffers.vertices);
    glBufferData(GL_ARRAY_BUFFER, static_cast<GLsizeiptr>(vertices.size() * sizeof(Vertex)), vertices.data(),
                 GL_DYNAMIC_DRAW);
    glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, buffers.indices);
    glBufferData(GL_ELEMENT_ARRAY_BUFFER, static_cast<GLsizeiptr>(indices.size() * sizeof indices[0]),
                 indices.data(), GL_DYNAMIC_DRAW);
    const auto add = [](VertexInput input, int parts, unsigned type, std::size_t offset) {
        const auto place = static_cast<unsigned>(input);
        glVertexAttribPointer(place, parts, type, type == GL_UNSIGNED_BYTE, sizeof(Vertex),
                              reinterpret_cast<const void*>(offset));
        glEnableVertexAttribArray(place);
    };
    add(VertexInput::Position, 2, GL_FLOAT, offsetof(Vertex, x));
    add(VertexInput::Uv, 2, GL_FLOAT, offsetof(Vertex, u));
    add(VertexInput::Color, 4, GL_UNSIGNED_BYTE, offsetof(Vertex, color));
}

/// Keeps what follows inside the area, which is counted from the lower left.
void Clip(const Rect& area, Vector2 size) {
    const auto left = std::lround(area.x), right = std::lround(area.x + area.width);
    const auto top = std::lround(size.y - area.y - area.height), bottom = std::lround(size.y - area.y);
    glScissor(static_cast<int>(left), static_cast<int>(top), static_cast<int>(std::max(right - left, 0l)),
              static_cast<int>(std::max(bottom - top, 0l)));
}

}  // namespace

void DrawPaint(const Painter& painter, int version) {
    if (painter.Batches().empty()) return;
    static const Shader shader("interface", vertexText, fragmentText);
    static const int sizePlace = shader.Place("size");
    static const int effectPlace = shader.Place("effect");
    if (&painter != buffers.painter || version != buffers.version) {
        Send(painter);
        buffers.painter = &painter;
        buffers.version = version;
    }
    const Vector2 size = Screen::Size();
    shader.Use();
    glUniform2f(sizePlace, size.x, size.y);
    glBindVertexArray(buffers.arrays);
    glDisable(GL_DEPTH_TEST);
    glDisable(GL_CULL_FACE);
    glEnable(GL_BLEND);
    glBlendFuncSeparate(GL_SRC_ALPHA, GL_ONE_MINUS_SRC_ALPHA, GL_ONE, GL_ONE_MINUS_SRC_ALPHA);
    glEnable(GL_SCISSOR_TEST);
    glActiveTexture(GL_TEXTURE0 + FirstMaterialUnit);
    glBindSampler(FirstMaterialUnit, 0);
    for (const Painter::Batch& batch : painter.Batches()) {
        Clip(batch.clip, size);
        const unsigned id = (batch.texture ? *batch.texture : *Texture::White()).Id();
        glBindTexture(GL_TEXTURE_2D, id);
        glUniform1i(effectPlace, static_cast<int>(batch.effect));
        glDrawElements(GL_TRIANGLES, static_cast<GLsizei>(batch.count), GL_UNSIGNED_INT,
                       reinterpret_cast<const void*>(batch.first * sizeof(std::uint32_t)));
    }
    glDisable(GL_SCISSOR_TEST);
}
