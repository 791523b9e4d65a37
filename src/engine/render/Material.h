#pragma once

#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <utility>
#include <variant>
#include <vector>

#include "engine/math/Vector.h"
#include "engine/system/JsonFwd.h"

class Texture;

/// Values for shaders by their names there. A shader looks for each of its own first in the values of the one
/// renderer, then in the material, then in those for all (`ShaderValues::ForAll`).
class ShaderValues {
public:
    using Value = std::variant<float, Vector4, std::shared_ptr<const Texture>>;

    void Set(std::string_view name, Value value);
    void SetColor(std::string_view name, Color color) {
        Set(name, Vector4(color.r, color.g, color.b, color.a));
    }
    /// A switch is a value that is 1 or 0 in the shader.
    void SetSwitch(std::string_view name, bool on) { Set(name, on ? 1.0f : 0.0f); }
    void Remove(std::string_view name);

    bool IsEmpty() const { return _values.empty(); }
    bool Has(std::string_view name) const { return Find(name); }
    const Value* Find(std::string_view name) const;
    // What isn't there reads as zero or none.
    float Float(std::string_view name) const;
    Vector4 Vector(std::string_view name) const;
    Color GetColor(std::string_view name) const;
    std::shared_ptr<const Texture> GetTexture(std::string_view name) const;
    bool IsOn(std::string_view name) const { return Float(name) != 0; }

    static ShaderValues& ForAll();

private:
    std::vector<std::pair<std::string, Value>> _values;
};

/// From an object of names with a number, four numbers, a colour or a picture's address each.
void ReadValue(const Json& from, ShaderValues& to);

/// How a surface looks: a shader and its values. May be shared by many renderers; a copy is one's own.
///
/// The engine's shaders are "Lit", "Cutout" (lit, with holes where the texture is clear), "Unlit" and "Sky";
/// all but the sky know `color` and `picture`. Any other name is a file of `assets/shaders`.
///
/// Values for all that the engine's shaders read: `reflectionMap`, a picture all around, which is mirrored by
/// the share `shine` of a lit material; `_CurveOrigin`, `_CurvatureScale`, `_XCurvature` and `_ZCurvature`,
/// with which far things rise or sink.
///
/// Three switches among them make other shaders, for what the main camera sees. `_GLOBAL_S_NIGHT` gives the
/// sky stars and a moon. With `_GLOBAL_S_WINTER` snow lies on what faces up: `_Global_S_StatusBlendFactors`
/// says how much (z), `_Global_S_SnowFactors` how steep it may lie, how soft its edge is and how often its
/// pictures repeat in a unit; `_Global_S_Snow_D` is its colour, `_Global_S_Snow_M` lets it lie longer where
/// it is light. With
/// `_RAIN_ON` the ground is wet: `_Global_S_RippleTex` has a ring for each drop, `_Global_S_RippleFactors`
/// says how dark wet things are, how strongly they mirror `_Global_S_ReflectColor`, and how often the picture
/// repeats. A surface with `#define STAYS_DRY` takes neither.
class Material : public ShaderValues {
public:
    explicit Material(std::string shaderName = "Lit", bool isSeeThrough = false)
        : shader(std::move(shaderName)), seeThrough(isSeeThrough) {}
    /// From a file:
    ///
    ///     { "shader": "Lit", "seeThrough": true, "color": "#80c0ff90", "picture": "textures/Water", "speed":
    ///     2 }
    ///
    /// Throws when the text is no JSON or a value can't be read.
    static std::shared_ptr<const Material> Read(std::string_view text, std::string name);

    /// Lower ones are drawn first. Solid ones have 2000, see-through ones 3000, unless set.
    int Order() const { return order.value_or(seeThrough ? 3000 : 2000); }

    std::string name;
    std::string shader;
    std::optional<int> order;
    bool seeThrough = false;
    bool twoSided = false;
};

/// Files name a material by its address.
void ReadValue(const Json& from, std::shared_ptr<const Material>& to);
