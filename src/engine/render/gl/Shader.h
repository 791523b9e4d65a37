#pragma once

#include <cstdint>
#include <initializer_list>
#include <string>
#include <string_view>
#include <vector>

#include "engine/math/Rotation.h"

class ShaderValues;
class Texture;

/// The places of a vertex's parts, the same in all shaders.
enum class VertexInput : unsigned { Position, Normal, Uv, Color, Bones, Weights };

/// What all shaders of one camera's picture share. Laid out as in the shaders' `Frame` block; colours are
/// light, not screen values.
struct ShaderFrame {
    Matrix toPicture{1};
    Matrix toShadow{1};
    Matrix toWorld{1};  // from the picture's space back
    Vector4 eye{0};
    Vector4 toSun{0};  // w: how dark the shadow is
    Vector4 sunLight{0};
    Vector4 skyLight{0};  // w: how dark it is
    Vector4 sideLight{0};
    Vector4 groundLight{0};
    Vector4 fog{0};    // colour as seen; w: 0 without fog
    Vector4 range{0};  // fog from, 1 / (to - from), seconds since the start
};

/// One program on the graphics card.
class Shader {
public:
    /// A shader has only what is used: many drivers reckon both sides of an `if`.
    enum Variant : unsigned {
        Plain = 0,
        Jointed = 1,  // each vertex follows one bone
        Copied = 2,
        Pictured = 4,
        Dissolves = 8,
        TwoSided = 16,
        Shines = 32,
        Shadow = 64,   // drawn into the shadow map
        Shaded = 128,  // shadows may fall on it
        Soft = 256,    // with soft edges
        Bent = 512,    // each vertex follows up to four bones
        Foggy = 1024,  // some of it may lie in the fog
        // What the world is like, the same for all that the main camera sees
        Night = 2048,
        Winter = 4096,
        Rain = 8192,
        Rings = 16384,    // each drop of the rain makes one
        TwoBones = 32768  // no more bend a point
    };

    /// Made when it is first asked for. An unknown or faulty shader is logged once, and "Lit" takes its
    /// place.
    static const Shader& Find(std::string_view name, unsigned variant);
    /// Those of `Night`, `Winter` and `Rain` whose switches are on, and `Rings` where the quality has them.
    static unsigned WorldVariant();
    /// From the whole text of both stages, for what isn't a surface.
    Shader(std::string_view name, std::string_view vertexText, std::string_view fragmentText);

    explicit operator bool() const { return _program; }
    void Use() const;
    int Place(const char* name) const;
    /// Sets every value that the shader has, from the first that knows its name.
    void SetValues(std::initializer_list<const ShaderValues*> values) const;

    // Places of the values that change with every object; -1 where the shader has none.
    int matrix = -1;
    int firstMatrix = -1;
    int gone = -1;

    /// For all shaders, until the next call.
    static void SetFrame(const ShaderFrame& frame);

private:
    struct Uniform {
        std::string name;
        int place;
        unsigned type;
        int unit;  // of a texture
    };
    void FindUniforms();

    unsigned _program = 0;
    std::vector<Uniform> _uniforms;
};

/// Texture units that the engine keeps for itself; materials have those after them.
enum TextureUnit { ShadowUnit, MatricesUnit, PaintUnit, FirstMaterialUnit };
