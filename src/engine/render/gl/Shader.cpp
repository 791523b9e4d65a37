/*
 * Puts the text of a surface shader together, compiles it and keeps the result for each name and
 * variant. `Find` is the way in: it reads the surface's own text, drops the variant bits for which
 * this text has no use, and has `MakeSurface` add the shared parts from `ShaderTexts`. The
 * constructor links both stages and gives the program's textures their units. To draw, call
 * `SetFrame` for the camera, then `Use` and after it `SetValues`, since uniforms are set on the
 * program in use. All of this needs a current GL context.
 */
#include "engine/render/gl/Shader.h"

#include <algorithm>
#include <map>
#include <memory>
#include <stdexcept>
#include <utility>

#include <GLES3/gl3.h>
#include <SDL2/SDL_video.h>
#include <fmt/core.h>

#include "engine/assets/Assets.h"
#include "engine/core/Log.h"
#include "engine/render/Environment.h"
#include "engine/render/Material.h"
#include "engine/render/Texture.h"
#include "engine/render/gl/ShaderTexts.h"

namespace {

// Gives 0 after logging the driver's message, which is cut at 999 characters. Otherwise the caller
// owns the stage and has to delete it.
unsigned Compile(unsigned kind, std::string_view name, std::string_view text) {
    const unsigned stage = glCreateShader(kind);
    const char* start = text.data();
    // Passed along because a string_view need not end in a zero.
    const auto length = static_cast<GLint>(text.size());
    glShaderSource(stage, 1, &start, &length);
    glCompileShader(stage);
    GLint good = 0;
    glGetShaderiv(stage, GL_COMPILE_STATUS, &good);
    if (good) return stage;
    char why[1000] = "";
    glGetShaderInfoLog(stage, sizeof why, nullptr, why);
    Log::Error("Shader {}: {}", name, why);
    glDeleteShader(stage);
    return 0;
}

/// The own text of a surface: one of the engine's, or a file.
std::string SurfaceText(std::string_view name) {
    // The built-in texts come first, so a file with the name of one of them is not read.
    for (const auto& surface : ShaderTexts::surfaces)
        if (surface.name == name) return surface.text;
    // A file that can't be read gives an empty text, which `MakeSurface` takes for "not found".
    return Assets::ReadBuiltIn("shaders/" + std::string(name) + ".glsl").value_or("");
}

/// What the surface never asks for makes no other shader.
unsigned Needed(std::string_view own, unsigned variant) {
    // A plain search of the text, so a word in a comment counts too. The built-in "Lit" has no
    // NIGHT: asked for with Night | Winter, it is made with Winter alone.
    const auto has = [&](std::string_view word) { return own.find(word) != own.npos; };
    if (!has("NIGHT")) variant &= ~Shader::Night;
    // Snow and wetness reach the colour through `Lit(`, so a surface without that call would look
    // the same with them.
    if (!has("Lit(") || has("STAYS_DRY")) variant &= ~(Shader::Winter | Shader::Rain | Shader::Rings);
    return variant;
}

/// Between them nothing changes but what may as well be blended.
bool IsFinishedAtCorners(std::string_view own, unsigned variant) {
    // Each of these needs the fragment stage or varies between corners: a picture,
    // `gl_FrontFacing`, a mirrored sky, the edge of a shadow, a ring on the water.
    constexpr unsigned uneven = Shader::Pictured | Shader::Dissolves | Shader::TwoSided | Shader::Shines |
                                Shader::Shadow | Shader::Shaded | Shader::Rings;
    return own.find("#define EVEN") != own.npos && !(variant & uneven);
}

// Gives null where there is no text or the driver refuses it. `own` has to be the text for `name`,
// which serves only for messages here.
std::shared_ptr<Shader> MakeSurface(std::string_view name, const std::string& own, unsigned variant) {
    if (own.empty()) {
        Log::Error("Shader {}: not found", name);
        return nullptr;
    }
    std::string head = ShaderTexts::head;
    static constexpr std::pair<Shader::Variant, const char*> words[] = {
        {Shader::Bent, "BENT"},         {Shader::Jointed, "JOINTED"},     {Shader::Copied, "COPIED"},
        {Shader::Pictured, "PICTURED"}, {Shader::Dissolves, "DISSOLVES"}, {Shader::TwoSided, "TWO_SIDED"},
        {Shader::Shines, "SHINES"},     {Shader::Shadow, "SHADOW"},       {Shader::Shaded, "SHADED"},
        {Shader::Soft, "SOFT"},         {Shader::Foggy, "FOGGY"},         {Shader::Night, "NIGHT"},
        {Shader::Winter, "WINTER"},     {Shader::Rain, "RAIN"},           {Shader::Rings, "RINGS"},
        {Shader::TwoBones, "TWO_BONES"}};
    // The words go behind `head`, since its #version line has to be the first of the shader.
    for (const auto& [bit, word] : words)
        if (variant & bit) head += fmt::format("#define {}\n", word);
    // `shadows` stands before the own text and already tests this word, so the define in the own
    // text would come too late for it.
    if (own.find("LIT_AT_CORNERS") != own.npos) head += "#define LIT_AT_CORNERS\n";
    std::shared_ptr<Shader> shader;
    if (IsFinishedAtCorners(own, variant))
        shader = std::make_shared<Shader>(name,
                                          head + "#define VERTEX\n#define FRAGMENT\n#define AT_CORNERS\n" +
                                              ShaderTexts::shadows + ShaderTexts::vertexHead +
                                              ShaderTexts::fragmentHead + own + ShaderTexts::vertexTail,
                                          ShaderTexts::finishedFragment);
    else
        shader = std::make_shared<Shader>(name,
                                          head + "#define VERTEX\n" + ShaderTexts::shadows +
                                              ShaderTexts::vertexHead + own + ShaderTexts::vertexTail,
                                          head + "#define FRAGMENT\n" + ShaderTexts::shadows +
                                              ShaderTexts::fragmentHead + own + ShaderTexts::fragmentTail);
    // `Find` stores the null as well, so a faulty shader is compiled and logged once for a variant
    // and not at each draw.
    return *shader ? shader : nullptr;
}

}  // namespace

const Shader& Shader::Find(std::string_view name, unsigned variant) {
    using Shaders = std::map<std::string, std::shared_ptr<Shader>, std::less<>>;
    // Never freed, so the references that `Find` gives out stay good until the program ends.
    static auto& variants = *new std::map<unsigned, Shaders>;
    Shaders& shaders = variants[variant];
    auto found = shaders.find(name);
    if (found == shaders.end()) {
        const std::string own = SurfaceText(name);
        const unsigned needed = Needed(own, variant);
        // Adding to a std::map moves none of its entries, so `shaders` stays valid here. If no bit
        // was dropped, both are the same map, and the `emplace` into `shaders` below merely finds
        // the entry just made.
        Shaders& same = variants[needed];
        auto made = same.find(name);
        if (made == same.end()) made = same.emplace(name, MakeSurface(name, own, needed)).first;
        found = shaders.emplace(name, made->second).first;
    }
    if (found->second) return *found->second;
    if (name == "Lit") throw std::runtime_error("the graphics driver refuses the engine's own shader");
    // With the variant that was asked for, not the reduced one, as "Lit" may need bits that the
    // faulty surface didn't. It goes one step deep at most, because "Lit" itself throws above.
    return Find("Lit", variant);
}

unsigned Shader::WorldVariant() {
    const ShaderValues& all = ShaderValues::ForAll();
    const unsigned rain = Environment::Quality("rings") != 0 ? Rain | Rings : Rain;
    // A switch counts as 0 or 1, so the product is either no bit or all bits of the flag.
    return all.IsOn("_GLOBAL_S_NIGHT") * Night | all.IsOn("_GLOBAL_S_WINTER") * Winter |
           all.IsOn("_RAIN_ON") * rain;
}

// On failure `_program` stays or becomes 0, which makes the shader false when tested.
Shader::Shader(std::string_view name, std::string_view vertexText, std::string_view fragmentText) {
    const unsigned vertex = Compile(GL_VERTEX_SHADER, name, vertexText);
    const unsigned fragment = Compile(GL_FRAGMENT_SHADER, name, fragmentText);
    if (!vertex || !fragment) {
        glDeleteShader(vertex);  // 0 is passed over
        glDeleteShader(fragment);
        return;
    }
    _program = glCreateProgram();
    glAttachShader(_program, vertex);
    glAttachShader(_program, fragment);
    glLinkProgram(_program);
    for (const unsigned stage : {vertex, fragment}) {
        glDetachShader(_program, stage);  // else it stays as long as the program
        glDeleteShader(stage);
    }
    GLint good = 0;
    glGetProgramiv(_program, GL_LINK_STATUS, &good);
    if (good) {
        FindUniforms();
        return;
    }
    char why[1000] = "";
    glGetProgramInfoLog(_program, sizeof why, nullptr, why);
    Log::Error("Shader {}: {}", name, why);
    glDeleteProgram(_program);
    _program = 0;
}

void Shader::FindUniforms() {
    const unsigned block = glGetUniformBlockIndex(_program, "Frame");
    // 0 is the binding point to which `SetFrame` ties its buffer; both have to change together.
    if (block != GL_INVALID_INDEX) glUniformBlockBinding(_program, block, 0);
    matrix = glGetUniformLocation(_program, "matrix");
    firstMatrix = glGetUniformLocation(_program, "firstMatrix");
    gone = glGetUniformLocation(_program, "gone");
    // glUniform1i below acts on the program in use. This one stays in use afterwards, so making a
    // shader in the midst of drawing calls for another `Use`.
    glUseProgram(_program);
    GLint count = 0;
    glGetProgramiv(_program, GL_ACTIVE_UNIFORMS, &count);
    int unit = FirstMaterialUnit;
    for (int i = 0; i < count; ++i) {
        char name[100] = "";
        GLint size = 0;
        GLenum type = 0;
        glGetActiveUniform(_program, i, sizeof name, nullptr, &size, &type, name);
        const int place = glGetUniformLocation(_program, name);
        if (place < 0) continue;  // in the block
        const std::string_view text = name;
        if (text == "shadowMap") {
            glUniform1i(place, ShadowUnit);
        } else if (text == "matrices") {
            glUniform1i(place, MatricesUnit);
        } else if (text == "painted") {
            glUniform1i(place, PaintUnit);
        } else if (type == GL_SAMPLER_2D) {
            // Units are counted from `FirstMaterialUnit` anew for each program: its first two
            // material textures get 3 and 4.
            glUniform1i(place, unit);
            _uniforms.push_back({name, place, type, unit++});
        } else if (type == GL_FLOAT || type == GL_FLOAT_VEC4) {
            // Other types, such as matrices, are left to the caller. `gone` is a float and so is
            // listed too: `SetValues` puts it to 0 unless a source has it, so set it after that
            // call.
            _uniforms.push_back({name, place, type, 0});
        }
    }
}

void Shader::Use() const {
    glUseProgram(_program);
}

int Shader::Place(const char* name) const {
    return glGetUniformLocation(_program, name);
}

/// Surfaces repeat their textures; in the interface their edges end.
static unsigned RepeatingSampler() {
    static const unsigned sampler = [] {
        unsigned made = 0;
        glGenSamplers(1, &made);
        glSamplerParameteri(made, GL_TEXTURE_MIN_FILTER, GL_LINEAR_MIPMAP_LINEAR);
        return made;
    }();
    return sampler;
}

/// Textures that lie flat stay sharp far away, where the quality has that.
static void Sharpen() {
    constexpr unsigned mostSamples = 0x84fe;  // the extension's own name is missing in the driver's headers
    static const bool isPossible = SDL_GL_ExtensionSupported("GL_EXT_texture_filter_anisotropic");
    static float samples = 1;
    // 1 means no sharpening and is the least that the extension accepts.
    const float wanted = isPossible ? std::max(Environment::Quality("anisotropy"), 1.0f) : 1;
    // `samples` begins at 1 as the sampler does, so the driver is called only when the quality
    // changes.
    if (std::exchange(samples, wanted) != wanted)
        glSamplerParameterf(RepeatingSampler(), mostSamples, wanted);
}

void Shader::SetValues(std::initializer_list<const ShaderValues*> values) const {
    for (const Uniform& uniform : _uniforms) {
        const ShaderValues::Value* value = nullptr;
        // Null sources are passed over. The first that has the name decides, even if its value is
        // of the wrong type: then the default is used and later sources aren't asked.
        for (const ShaderValues* source : values)
            if (source && (value = source->Find(uniform.name))) break;
        if (uniform.type == GL_SAMPLER_2D) {
            const auto* texture = value ? std::get_if<std::shared_ptr<const Texture>>(value) : nullptr;
            glActiveTexture(GL_TEXTURE0 + uniform.unit);
            // First the name: a texture that is made now binds itself.
            const unsigned id = texture && *texture ? (*texture)->Id() : Texture::White()->Id();
            glBindTexture(GL_TEXTURE_2D, id);
            const bool blends = !texture || !*texture || !(*texture)->HoldsNumbers();
            // Sampler 0 leaves the texture's own filter and edges in force, so numbers aren't
            // blended with their neighbours.
            glBindSampler(uniform.unit, blends ? RepeatingSampler() : 0);
        } else if (uniform.type == GL_FLOAT) {
            const float* number = value ? std::get_if<float>(value) : nullptr;
            glUniform1f(uniform.place, number ? *number : 0);
        } else {
            const Vector4* vector = value ? std::get_if<Vector4>(value) : nullptr;
            // `Look` multiplies by `color`, so without a value it has to be 1 to leave the picture
            // as it is.
            const Vector4 set = vector ? *vector : Vector4(uniform.name == "color" ? 1.0f : 0.0f);
            glUniform4f(uniform.place, set.x, set.y, set.z, set.w);
        }
    }
}

void Shader::SetFrame(const ShaderFrame& frame) {
    Sharpen();
    static unsigned buffer = 0;
    if (!buffer) glGenBuffers(1, &buffer);
    glBindBufferBase(GL_UNIFORM_BUFFER, 0, buffer);
    // Copied byte for byte, so `ShaderFrame` and the `Frame` block must keep the same members in
    // the same order.
    glBufferData(GL_UNIFORM_BUFFER, sizeof frame, &frame, GL_STREAM_DRAW);
}
