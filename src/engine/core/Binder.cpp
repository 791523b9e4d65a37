/*
 * Turns JSON into field values and values into text, and looks fields and handlers up by name. A
 * component lists both when its Bind fills a Binder; HandlerOf and CopyFields fill a fresh one
 * each time and let it go. Value readers throw when the JSON has the wrong shape, which
 * TemplateMaker turns into an error of that key, while ReadLink tells its reader of a missing node
 * directly. LinkMap uses the same lists to copy the fields of components.
 */
#include "engine/core/Binder.h"

#include <algorithm>
#include <stdexcept>

#include <fmt/format.h>

#include "engine/core/Object.h"
#include "engine/math/Color.h"
#include "engine/system/Json.h"

namespace {

template <std::size_t Count>
std::array<float, Count> Numbers(const Json& from) {
    // The count must fit exactly: [1, 2] for a Vector3 throws "expected 3 numbers" rather than
    // leaving z at 0.
    if (!from.is_array() || from.size() != Count)
        throw std::runtime_error("expected " + std::to_string(Count) + " numbers");
    std::array<float, Count> numbers;
    std::transform(from.begin(), from.end(), numbers.begin(),
                   [](const Json& one) { return one.get<float>(); });
    return numbers;
}

}  // namespace

void ReadValue(const Json& from, bool& to) {
    to = from.get<bool>();
}
void ReadValue(const Json& from, int& to) {
    to = from.get<int>();
}
void ReadValue(const Json& from, float& to) {
    to = from.get<float>();
}
void ReadValue(const Json& from, std::string& to) {
    to = from.get<std::string>();
}

void ReadValue(const Json& from, Vector2& to) {
    const auto [x, y] = Numbers<2>(from);
    to = {x, y};
}
void ReadValue(const Json& from, Vector3& to) {
    const auto [x, y, z] = Numbers<3>(from);
    to = {x, y, z};
}
void ReadValue(const Json& from, Vector4& to) {
    const auto [x, y, z, w] = Numbers<4>(from);
    to = {x, y, z, w};
}
// Files give three angles in degrees. ShowValue prints the four raw parts instead, so its text is
// no model for what to write in a file.
void ReadValue(const Json& from, Quaternion& to) {
    Vector3 degrees;
    ReadValue(from, degrees);
    to = Rotation::FromEuler(degrees);
}
void ReadValue(const Json& from, Rect& to) {
    const auto [x, y, width, height] = Numbers<4>(from);
    to = {x, y, width, height};
}
void ReadValue(const Json& from, Color& to) {
    const auto text = from.get<std::string>();
    if (const auto color = ParseColor(text))
        to = *color;
    else
        throw std::runtime_error("'" + text + "' is no colour: #RRGGBB, #RRGGBBAA or a name of the theme is");
}

static void ShowNumbers(std::initializer_list<float> numbers, std::string& text) {
    text += fmt::format("({})", fmt::join(numbers, ", "));
}

void ShowValue(bool value, std::string& text) {
    text += value ? "true" : "false";
}
void ShowValue(int value, std::string& text) {
    text += std::to_string(value);
}
// Gives the shortest text that reads back as the same float: 0.1f shows as 0.1, where
// std::to_string would give 0.100000.
void ShowValue(float value, std::string& text) {
    text += fmt::format("{}", value);
}
void ShowValue(const std::string& value, std::string& text) {
    text += value;
}
void ShowValue(const Vector2& value, std::string& text) {
    ShowNumbers({value.x, value.y}, text);
}
void ShowValue(const Vector3& value, std::string& text) {
    ShowNumbers({value.x, value.y, value.z}, text);
}
void ShowValue(const Vector4& value, std::string& text) {
    ShowNumbers({value.x, value.y, value.z, value.w}, text);
}
void ShowValue(const Quaternion& value, std::string& text) {
    ShowNumbers({value.x, value.y, value.z, value.w}, text);
}
void ShowValue(const Color& value, std::string& text) {
    ShowNumbers({value.r, value.g, value.b, value.a}, text);
}
void ShowValue(const Rect& value, std::string& text) {
    ShowNumbers({value.x, value.y, value.width, value.height}, text);
}
void ShowValue(const Object* value, std::string& text) {
    text += value ? value->Path() : "null";
}

std::size_t ElementCount(const Json& list) {
    if (!list.is_array()) throw std::runtime_error("expected a list");
    return list.size();
}
// Has no check of its own: `index` must be below what ElementCount gave, which has also made sure
// that this is a list.
const Json& ElementAt(const Json& list, std::size_t index) {
    return list[index];
}

// Null means that the key is absent; anything but an object throws. The pointer leads into
// `object` and lives no longer than it.
const Json* MemberOf(const Json& object, std::string_view name) {
    if (!object.is_object()) throw std::runtime_error("expected an object");
    const auto found = object.find(name);
    return found == object.end() ? nullptr : &*found;
}

std::string TextOf(const Json& value) {
    if (!value.is_string()) throw std::runtime_error("expected a text");
    return value.get<std::string>();
}

void ReadLink(const FieldKind& kind, void* field, const Json& name, const FieldReader& reader) {
    const std::string path = TextOf(name);
    // An empty text leaves the field as it is, so a file can leave a link out on purpose without
    // an error.
    if (path.empty()) return;
    Object* node = reader.FindNode(path);
    if (!node) return reader.Error("no node '" + path + "'");
    if (!kind.link(field, *node)) reader.Error("node '" + path + "' has no " + std::string(kind.linkedKind));
}

// What isn't in the map was not copied, so a link to it keeps its old target.
Object* LinkMap::Of(Object* original) const {
    const auto found = _objects.find(original);
    return found == _objects.end() ? original : found->second;
}

Component* LinkMap::Of(Component* original) const {
    for (const auto& [from, copy] : _components)
        if (from == original) return copy;
    return original;
}

// Fields are paired by index, so Bind must list the same fields in the same order for original and
// copy. The map should be complete before this runs, since each field's copy gets it to find new
// targets.
void LinkMap::CopyFields() const {
    for (const auto& [original, copy] : _components) {
        Binder from, to;
        original->Bind(from);
        copy->Bind(to);
        for (std::size_t i = 0; i < to.fields.size(); ++i)
            to.fields[i].kind->copy(to.fields[i].place, from.fields[i].place, *this);
    }
}

void Binder::Add(Field field) {
    fields.push_back(field);
}
void Binder::Add(Handler handler) {
    handlers.push_back(std::move(handler));
}

const Binder::Field* Binder::FindField(std::string_view name) const {
    const auto found =
        std::find_if(fields.begin(), fields.end(), [&](auto& field) { return field.name == name; });
    return found == fields.end() ? nullptr : &*found;
}

const Binder::Handler* Binder::FindHandler(std::string_view name) const {
    const auto found =
        std::find_if(handlers.begin(), handlers.end(), [&](auto& handler) { return handler.name == name; });
    return found == handlers.end() ? nullptr : &*found;
}

// The call is copied out before the Binder goes. With no such handler the function is empty, which
// FindHandlerAbove tests.
std::function<void(Component&, const Argument&)> HandlerOf(Component& target, std::string_view handler) {
    Binder bind;
    target.Bind(bind);
    const auto* found = bind.FindHandler(handler);
    return found ? found->call : nullptr;
}

Component* FindHandlerAbove(Component& from, std::string_view handler) {
    for (Object* object = from.object; object; object = object->Parent())
        for (const auto& component : object->Components())
            if (HandlerOf(*component, handler)) return component.get();
    return nullptr;
}

std::pair<std::string, Argument> SplitHandler(std::string_view text) {
    // Only the first space splits: "Say Hello there" gives "Say" and the text "Hello there".
    // "Close" alone gets a default argument.
    const auto space = text.find(' ');
    std::string name(text.substr(0, space));
    if (space == std::string_view::npos) return {std::move(name), {}};
    const std::string_view constant = text.substr(space + 1);
    // Parses without exceptions: a plain word gives a discarded value, fails each test below and
    // stays text. Integers are asked for first because is_number takes them too, so 3 becomes an
    // int and 3.0 a float.
    const Json value = Json::parse(constant, nullptr, false);
    if (value.is_boolean()) return {std::move(name), value.get<bool>()};
    if (value.is_number_integer()) return {std::move(name), value.get<int>()};
    if (value.is_number()) return {std::move(name), value.get<float>()};
    return {std::move(name), std::string(constant)};
}
