/*
 * Keeps shader values as a list of names with variants, fills it from JSON and registers the
 * reader for `.material` files. `Material::Read` first takes the settings of the material itself
 * out of the object; what remains goes through `ReadValue` into the inherited list. Reading throws
 * on a text that is neither a colour nor a picture, whereas the getters answer a missing name with
 * zero or none.
 */
#include "engine/render/Material.h"

#include <algorithm>
#include <stdexcept>

#include "engine/assets/AssetKinds.h"
#include "engine/core/AtStart.h"
#include "engine/core/Binder.h"
#include "engine/math/Color.h"
#include "engine/render/Texture.h"
#include "engine/system/Json.h"

// Overwriting in place keeps names unique, so `Find` may stop at the first match. The new value
// may be of another type than the old.
void ShaderValues::Set(std::string_view name, Value value) {
    for (auto& [known, old] : _values) {
        if (known != name) continue;
        old = std::move(value);
        return;
    }
    _values.emplace_back(name, std::move(value));
}

void ShaderValues::Remove(std::string_view name) {
    std::erase_if(_values, [&](const auto& one) { return one.first == name; });
}

// The pointer leads into the list: adding or removing a name may leave it dangling.
const ShaderValues::Value* ShaderValues::Find(std::string_view name) const {
    const auto found =
        std::find_if(_values.begin(), _values.end(), [&](const auto& one) { return one.first == name; });
    return found == _values.end() ? nullptr : &found->second;
}

// A value of another type counts as missing: `Float` on a name that holds a Vector4 gives 0, not
// its x.
template <class T>
static T ValueOr(const ShaderValues::Value* value, T fallback) {
    const T* held = value ? std::get_if<T>(value) : nullptr;
    return held ? *held : fallback;
}

float ShaderValues::Float(std::string_view name) const {
    return ValueOr(Find(name), 0.0f);
}
Vector4 ShaderValues::Vector(std::string_view name) const {
    return ValueOr(Find(name), Vector4(0));
}
Color ShaderValues::GetColor(std::string_view name) const {
    const Vector4 value = Vector(name);
    return {value.x, value.y, value.z, value.w};
}
std::shared_ptr<const Texture> ShaderValues::GetTexture(std::string_view name) const {
    return ValueOr(Find(name), std::shared_ptr<const Texture>());
}

ShaderValues& ShaderValues::ForAll() {
    static ShaderValues values;
    return values;
}

static ShaderValues::Value ReadShaderValue(const std::string& name, const Json& value) {
    if (value.is_boolean()) return value.get<bool>() ? 1.0f : 0.0f;
    if (value.is_number()) return value.get<float>();
    if (value.is_array()) {
        Vector4 vector;
        ReadValue(value, vector);
        return vector;
    }
    const std::string text = TextOf(value);
    // Colours go first, so a text that reads as a colour is not looked up as a picture.
    if (const auto color = ParseColor(text)) return Vector4(color->r, color->g, color->b, color->a);
    auto texture = Assets::LoadNow<Texture>(text);
    if (!texture) throw std::runtime_error(name + ": '" + text + "' is neither a colour nor a picture");
    return texture;
}

void ReadValue(const Json& from, ShaderValues& to) {
    for (const auto& [name, value] : from.items())
        to.Set(name, ReadShaderValue(name, value));
}

std::shared_ptr<const Material> Material::Read(std::string_view text, std::string name) {
    Json file = ParseJson(text);
    auto material = std::make_shared<Material>(file.value("shader", "Lit"), file.value("seeThrough", false));
    material->twoSided = file.value("twoSided", false);
    if (const Json* order = MemberOf(file, "order")) material->order = order->get<int>();
    // Left in, these would become shader values as well: `twoSided` a 1 or 0, `shader` a text to
    // look up as a colour or picture.
    for (const char* own : {"shader", "seeThrough", "twoSided", "order"})
        file.erase(own);
    ReadValue(file, static_cast<ShaderValues&>(*material));
    material->name = std::move(name);
    return material;
}

void ReadValue(const Json& from, std::shared_ptr<const Material>& to) {
    to = Assets::LoadNow<Material>(TextOf(from));
    if (!to) throw std::runtime_error("no material '" + TextOf(from) + "'");
}

static const AtStart materialKind([] {
    Assets::RegisterAssetKind<Material>(
        {".material"},
        [](const Assets::Bytes& text, const std::string& address) { return Material::Read(text, address); });
});
