/*
 * Draws the interface and passes pictures through shaders. `DrawPaint` sends a painter's triangles
 * to the card when they have changed and draws them batch by batch. `DrawPainted` lays a finished
 * layer over the picture, where possible only on the squares that shapes reach. `Blit`,
 * `BlitPixels` and `SmoothEdges` all end in `DrawLook`, which fills the target with one triangle.
 * `DrawPaint` and `DrawLook` share the shaders of `FindShader`, whose uniforms keep their values
 * between uses, so both set all they need. The picture is read from `PaintUnit` throughout.
 */
#include "engine/render/gl/PaintPass.h"

#include <algorithm>
#include <cmath>
#include <cstddef>
#include <map>

#include <GLES3/gl3.h>

#include "engine/assets/Assets.h"
#include "engine/core/Log.h"
#include "engine/render/Material.h"
#include "engine/render/Mesh.h"
#include "engine/render/Screen.h"
#include "engine/render/gl/Shader.h"
#include "engine/render/gl/ShaderTexts.h"
#include "engine/render/renderers/Renderer.h"
#include "engine/ui/Painter.h"

namespace {

// Places run from 0 to `size`, with y upwards. For a size of 800 by 600 the point (400, 150)
// becomes (0, -0.5), and with `upwards` -1 it lands at (0, 0.5). Meshes whose places are shares of
// the picture use a size of 1 by 1.
constexpr char vertexText[] = R"(#version 300 es
layout(location = 0) in vec2 inPosition;
layout(location = 2) in vec2 inUv;
layout(location = 3) in vec4 inTint;
uniform vec2 size;
uniform float upwards;
out vec2 uv;
out vec4 tint;
void main() {
    uv = inUv;
    tint = inTint;
    vec2 place = inPosition / size * 2.0 - 1.0;
    gl_Position = vec4(place.x, place.y * upwards, 0, 1);
}
)";

// Stands before every look, which can therefore use `uv`, `tint` and `Seen` and must not have a
// version line of its own. Effect 2 takes the one channel of a letter texture as alpha.
constexpr char fragmentHead[] = R"(#version 300 es
precision highp float;
precision highp sampler2D;
in vec2 uv;
in vec4 tint;
uniform sampler2D painted;
uniform int effect;
out vec4 result;

// The picture at a point of it; letters are white.
vec4 Seen(vec2 at) {
    vec4 seen = texture(painted, at);
    return effect == 2 ? vec4(1, 1, 1, seen.r) : seen;
}
)";

// A look is text that defines `Look`; the tail calls it.
constexpr char usualLook[] = "vec4 Look() { return Seen(uv) * tint; }";

// Effect 1 comes after the look and leaves alpha alone. The weights add up to 1, so white becomes
// (1, 0.95, 0.86).
constexpr char fragmentTail[] = R"(
void main() {
    result = Look();
    if (effect == 1) result.rgb = dot(result.rgb, vec3(0.299, 0.587, 0.114)) * vec3(1.0, 0.95, 0.86);
}
)";

/// Nothing but the picture: software drivers have a quick way for just this.
constexpr char layerText[] = R"(#version 300 es
precision highp float;
precision highp sampler2D;
in vec2 uv;
uniform sampler2D painted;
out vec4 result;
void main() {
    result = texture(painted, uv);
}
)";

// `shader` must stay the first member: members are set up in the order of their declaration, and
// the places are asked of it. A place of -1 is ignored by the graphics library.
struct PaintShader {
    PaintShader(std::string_view name, std::string_view look)
        : shader(name, vertexText, fragmentHead + std::string(look) + fragmentTail) {}

    Shader shader;
    int size = shader ? shader.Place("size") : -1;
    int upwards = shader ? shader.Place("upwards") : -1;  // -1 onto textures, which have their top row first
    int effect = shader ? shader.Place("effect") : -1;
};

/// One of the engine's, or a file.
std::string LookText(std::string_view name) {
    for (const auto& look : ShaderTexts::looks)
        if (look.name == name) return look.text;
    return Assets::ReadBuiltIn("shaders/" + std::string(name) + ".glsl").value_or("");
}

/// Made when it is first asked for. An unknown or faulty one is logged once, and the usual look takes its
/// place.
const PaintShader& FindShader(const Material* material) {
    static const PaintShader usual("Interface", usualLook);
    // Never destroyed, so no shader is freed at the program's end, when the graphics context may
    // be gone. A map doesn't move its entries, so references given out stay good when others are
    // added.
    static auto& own = *new std::map<std::string, PaintShader, std::less<>>;
    if (!material || material->shader == "Interface") return usual;
    auto found = own.find(material->shader);
    if (found == own.end()) {
        const std::string text = LookText(material->shader);
        if (text.empty()) Log::Error("Shader {}: not found", material->shader);
        // An unknown name is kept with the usual look, so the next call finds it and doesn't log
        // again.
        found = own.try_emplace(material->shader, material->shader, text.empty() ? usualLook : text).first;
    }
    // A shader that failed stays in the map as well, which keeps it from being built anew for each
    // batch.
    return found->second.shader ? found->second : usual;
}

// One set for all painters. `painter` and `version` tell whose triangles are in it now; two
// painters that take turns are sent each time.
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
    // Bound before the rest, because it records the index buffer and the inputs that are set
    // below. `DrawPaint` later needs to bind only this.
    glBindVertexArray(buffers.arrays);
    glBindBuffer(GL_ARRAY_BUFFER, buffers.vertices);
    glBufferData(GL_ARRAY_BUFFER, static_cast<GLsizeiptr>(vertices.size() * sizeof(Vertex)), vertices.data(),
                 GL_DYNAMIC_DRAW);
    glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, buffers.indices);
    glBufferData(GL_ELEMENT_ARRAY_BUFFER, static_cast<GLsizeiptr>(indices.size() * sizeof indices[0]),
                 indices.data(), GL_DYNAMIC_DRAW);
    const auto add = [](VertexInput input, int parts, unsigned type, std::size_t offset) {
        const auto place = static_cast<unsigned>(input);
        // Colours are bytes and get normalized, so 255 arrives as 1.0 in the shader; floats pass
        // as they are.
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
    // Edges are rounded, not widths, so neighbours neither overlap nor leave a gap. At a sharpness
    // of 1.5 an area from 1 to 2 covers pixels 2 to 3, and the next one, from 2 to 3, begins at 3.
    const auto pixel = [](float place) { return std::lround(place * Screen::Sharpness()); };
    const auto left = pixel(area.x), right = pixel(area.x + area.width);
    // Turned over, since the target has its top row first. In a height of 100, an area at y 10
    // that is 20 high lies between 70 and 90 at a sharpness of 1.
    const auto top = pixel(size.y - area.y - area.height), bottom = pixel(size.y - area.y);
    // A negative size would be an error and leave the clip of the batch before in force; 0 draws
    // nothing.
    glScissor(static_cast<int>(left), static_cast<int>(top), static_cast<int>(std::max(right - left, 0l)),
              static_cast<int>(std::max(bottom - top, 0l)));
}

}  // namespace

// Draws into the surface that is bound. `size` is in the painter's own units, and `version` must
// change whenever the painter's triangles do, or old ones are shown.
void DrawPaint(const Painter& painter, int version, Vector2 size) {
    if (painter.Batches().empty()) return;
    if (&painter != buffers.painter || version != buffers.version) {
        Send(painter);
        buffers.painter = &painter;
        buffers.version = version;
    }
    glBindVertexArray(buffers.arrays);
    glDisable(GL_DEPTH_TEST);
    glDisable(GL_CULL_FACE);
    // Alpha is added up apart from colour, so an empty layer ends with its colours already
    // multiplied by alpha. White at alpha 0.5 leaves 0.5 in all four channels, which is what
    // `DrawLayer` counts on.
    glBlendFuncSeparate(GL_SRC_ALPHA, GL_ONE_MINUS_SRC_ALPHA, GL_ONE, GL_ONE_MINUS_SRC_ALPHA);
    glEnable(GL_SCISSOR_TEST);
    const PaintShader* used = nullptr;
    const Material* material = nullptr;
    for (const Painter::Batch& batch : painter.Batches()) {
        // `used` is asked too, because a first batch without a material equals the null that
        // `material` starts with.
        if (!used || batch.material.get() != material) {
            material = batch.material.get();
            used = &FindShader(material);
            used->shader.Use();
            used->shader.SetValues({material, &ShaderValues::ForAll()});
            glUniform2f(used->size, size.x, size.y);
            glUniform1f(used->upwards, -1);
        }
        Clip(batch.clip, size);
        glActiveTexture(GL_TEXTURE0 + PaintUnit);  // first: a texture that is made now binds itself
        const unsigned id = (batch.texture ? *batch.texture : *Texture::White()).Id();
        glBindTexture(GL_TEXTURE_2D, id);
        glUniform1i(used->effect, static_cast<int>(batch.effect));
        batch.covers ? glDisable(GL_BLEND) : glEnable(GL_BLEND);
        // The start is counted in bytes: index 6 lies at 24.
        glDrawElements(GL_TRIANGLES, static_cast<GLsizei>(batch.count), GL_UNSIGNED_INT,
                       reinterpret_cast<const void*>(batch.first * sizeof(std::uint32_t)));
    }
    // A clip left on would also cut later clears and copies.
    glDisable(GL_SCISSOR_TEST);
}

/// Covers the squares that shapes reach; the places are shares of the picture.
static void CoverPainted(MeshData& mesh, const Painter& painter, Vector2 pixels) {
    constexpr float side = 32;  // pixels: edges between them would be seen if they cut one
    const int columns = static_cast<int>(std::ceil(pixels.x / side));
    const int rows = static_cast<int>(std::ceil(pixels.y / side));
    std::vector<char> painted(static_cast<std::size_t>(columns * rows));
    const float sharpness = Screen::Sharpness();
    const auto square = [&](float place, int count) {
        // From the painter's units to a square: at a sharpness of 2, place 50 is pixel 100 and
        // lies in column 3. Places outside are held at the border, so the fill below stays within
        // the grid.
        return std::clamp(static_cast<int>(std::floor(place * sharpness / side)), 0, count - 1);
    };
    for (const Painter::Batch& batch : painter.Batches()) {
        const Vector2 clipLow(batch.clip.x, batch.clip.y);
        const Vector2 clipHigh = clipLow + Vector2(batch.clip.width, batch.clip.height);
        for (std::uint32_t i = batch.first; i < batch.first + batch.count; i += 3) {
            Vector2 low = clipHigh, high = clipLow;
            for (std::uint32_t k = i; k < i + 3; ++k) {
                const Painter::Vertex& corner = painter.Vertices()[painter.Indices()[k]];
                low = glm::min(low, Vector2(corner.x, corner.y));
                high = glm::max(high, Vector2(corner.x, corner.y));
            }
            low = glm::max(low, clipLow) - 1.0f;  // a stretched picture blends with its neighbours
            high = glm::min(high, clipHigh) + 1.0f;
            if (low.x > high.x || low.y > high.y) continue;
            const int left = square(low.x, columns), right = square(high.x, columns);
            // Marks the whole box around the triangle. Squares too many do no harm, since empty
            // pixels of the layer change nothing when blended.
            for (int y = square(low.y, rows); y <= square(high.y, rows); ++y)
                std::fill_n(painted.begin() + y * columns + left, right - left + 1, 1);
        }
    }
    mesh.positions.clear();
    mesh.uvs.clear();
    mesh.indices.clear();
    const auto add = [&](int left, int right, int row) {
        const Vector2 low = Vector2(left, row) * side / pixels;
        // The last square may reach beyond the picture: 4 * 32 / 100 is 1.28 and is cut to 1, for
        // the uvs as well.
        const Vector2 high = glm::min(Vector2(right, row + 1) * side / pixels, Vector2(1));
        const auto first = static_cast<std::uint32_t>(mesh.positions.size());
        for (const Vector2& at : {low, Vector2(high.x, low.y), high, Vector2(low.x, high.y)}) {
            mesh.positions.emplace_back(at, 0);
            // Places count from below, but the layer has its top row first.
            mesh.uvs.emplace_back(at.x, 1 - at.y);
        }
        for (const std::uint32_t corner : {0, 1, 2, 0, 2, 3})
            mesh.indices.push_back(first + corner);
    };
    for (int row = 0; row < rows; ++row) {
        const auto begin = painted.begin() + row * columns, end = begin + columns;
        // `right` is the first square that isn't marked. A row of 0 1 1 0 1 gives the runs 1 to 3
        // and 4 to 5.
        for (auto left = std::find(begin, end, 1); left != end;) {
            const auto right = std::find(left, end, 0);
            add(static_cast<int>(left - begin), static_cast<int>(right - begin), row);
            left = std::find(right, end, 1);
        }
    }
}

static void DrawLayer(const RenderTexture& layer, bool topFirst, bool covers, const Mesh& mesh) {
    static const Shader shader("Layer", vertexText, layerText);
    static const int size = shader.Place("size"), upwards = shader.Place("upwards");
    shader.Use();
    glUniform2f(size, 1, 1);
    glUniform1f(upwards, topFirst ? -1 : 1);
    glActiveTexture(GL_TEXTURE0 + PaintUnit);
    glBindTexture(GL_TEXTURE_2D, layer.Id());
    for (const unsigned off : {GL_SCISSOR_TEST, GL_DEPTH_TEST, GL_CULL_FACE})
        glDisable(off);
    covers ? glDisable(GL_BLEND) : glEnable(GL_BLEND);
    // The layer's colours are multiplied by alpha already; doing it again would darken half-clear
    // edges. With `covers`, blending is off and this has no effect.
    glBlendFunc(GL_ONE, GL_ONE_MINUS_SRC_ALPHA);
    mesh.Draw(mesh.SectionAt(0));
}

void DrawLayer(const RenderTexture& layer, bool topFirst) {
    static const auto& whole = *[] {
        auto* mesh = new Mesh;
        mesh->positions = {{0, 0, 0}, {1, 0, 0}, {1, 1, 0}, {0, 1, 0}};
        mesh->uvs = {{0, 1}, {1, 1}, {1, 0}, {0, 0}};
        mesh->indices = {0, 1, 2, 0, 2, 3};
        return mesh;
    }();
    // Without blending, so the layer replaces all that was there.
    DrawLayer(layer, topFirst, true, whole);
}

// Keeps the squares of the last painter, version and layer size, as the grid depends on all three.
// If nothing is painted, nothing is drawn.
void DrawPainted(const RenderTexture& layer, const Painter& painter, int version, bool topFirst) {
    if (painter.CoversAll()) return DrawLayer(layer, topFirst);
    static auto& mesh = *new Mesh;
    static const Painter* shown = nullptr;
    static int shownVersion = 0;
    static Vector2 shownSize(0);
    const Vector2 pixels(layer.Width(), layer.Height());
    if (&painter != shown || version != shownVersion || pixels != shownSize) {
        CoverPainted(mesh, painter, pixels);
        // Must follow each rebuild, because the lists were changed in place.
        mesh.Changed();
        shown = &painter;
        shownVersion = version;
        shownSize = pixels;
    }
    if (!mesh.indices.empty()) DrawLayer(layer, topFirst, false, mesh);
}

/// Draws over all of the surface that is in use.
static void DrawLook(const Texture& from, const Material* material) {
    // The corners at 2 are cut off at the picture's border, and no diagonal runs through it as
    // with two triangles. At the corner (1, 1) the uv comes out as (1, 0), the end of the first
    // row.
    static const auto& whole = *[] {
        auto* mesh = new Mesh;  // one triangle that is larger than the picture
        mesh->positions = {{0, 0, 0}, {2, 0, 0}, {0, 2, 0}};
        mesh->uvs = {{0, 1}, {2, 1}, {0, -1}};
        mesh->indices = {0, 1, 2};
        return mesh;
    }();
    const PaintShader& used = FindShader(material);
    used.shader.Use();
    used.shader.SetValues({material, &ShaderValues::ForAll()});
    glUniform2f(used.size, 1, 1);
    glUniform1f(used.upwards, -1);
    // `DrawPaint` may have left another effect in the same shader.
    glUniform1i(used.effect, 0);
    // The triangle has no colours, so this one stands in for all corners. Unset, the tint would
    // start out black.
    glVertexAttrib4f(static_cast<unsigned>(VertexInput::Color), 1, 1, 1, 1);
    glActiveTexture(GL_TEXTURE0 + PaintUnit);
    glBindTexture(GL_TEXTURE_2D, from.Id());
    whole.Draw({0, 3});
}

// Replaces all of `to`, whatever its alpha. `from` must be another texture, since reading what is
// being drawn into is undefined. Without graphics nothing happens.
void Renderer::Blit(const Texture& from, const RenderTexture& to, const Material* material) {
    if (!Screen::HasGraphics()) return;
    from.Id();
    to.Begin();  // both first: textures that are made now bind themselves
    for (const unsigned off : {GL_SCISSOR_TEST, GL_DEPTH_TEST, GL_CULL_FACE, GL_BLEND})
        glDisable(off);
    DrawLook(from, material);
    to.End();
}

void BlitPixels(const Texture& from, const RenderTexture& to, const Material& look) {
    static const unsigned nearest = [] {
        unsigned made = 0;
        glGenSamplers(1, &made);
        for (const unsigned filter : {GL_TEXTURE_MIN_FILTER, GL_TEXTURE_MAG_FILTER})
            glSamplerParameteri(made, filter, GL_NEAREST);
        for (const unsigned way : {GL_TEXTURE_WRAP_S, GL_TEXTURE_WRAP_T})
            glSamplerParameteri(made, way, GL_CLAMP_TO_EDGE);
        return made;
    }();
    const bool fits = from.Width() == to.Width() && from.Height() == to.Height();
    // A sampler overrules the filters of the texture on its unit. If both sizes agree, pixels are
    // taken over one to one; otherwise 0 leaves the texture's own filters in force.
    glBindSampler(PaintUnit, fits ? nearest : 0);
    Renderer::Blit(from, to, &look);
    // Taken off again, or it would rule whatever is drawn with this unit later.
    glBindSampler(PaintUnit, 0);
}

// Copies the picture, marks the edges in the depth buffer and then smooths just the marked pixels.
// `to` needs a depth buffer for that.
void SmoothEdges(const RenderTexture& from, const RenderTexture& to) {
    static const Material edges("Edges"), smooth("Smooth");
    const unsigned source = from.Surface(), target = to.Surface();
    // Before the copy, because a clip would cut that too.
    for (const unsigned off : {GL_SCISSOR_TEST, GL_CULL_FACE, GL_BLEND})
        glDisable(off);
    glBindFramebuffer(GL_READ_FRAMEBUFFER, source);
    glBindFramebuffer(GL_DRAW_FRAMEBUFFER, target);
    glBlitFramebuffer(0, 0, from.Width(), from.Height(), 0, 0, to.Width(), to.Height(), GL_COLOR_BUFFER_BIT,
                      GL_NEAREST);
    to.Begin();
    glEnable(GL_DEPTH_TEST);
    // Clearing obeys this mask, so it must be on first.
    glDepthMask(GL_TRUE);
    glClear(GL_DEPTH_BUFFER_BIT);
    glColorMask(GL_FALSE, GL_FALSE, GL_FALSE, GL_FALSE);
    DrawLook(from, &edges);  // they alone get a depth, so the search along them is left out elsewhere
    glColorMask(GL_TRUE, GL_TRUE, GL_TRUE, GL_TRUE);
    glDepthMask(GL_FALSE);
    // Both passes draw the same triangle with the same vertex shader, so their depths are exactly
    // equal where an edge was marked. Elsewhere the cleared depth differs and the copied pixel
    // stays.
    glDepthFunc(GL_EQUAL);
    DrawLook(from, &smooth);
    // Puts back what the passes changed, for those who draw next.
    glDepthFunc(GL_LESS);
    glDepthMask(GL_TRUE);
    to.End();
}
