// For trying a scene without playing: `scene scenes/Village`, then `look` from a place at another.

#include <sstream>

#include "engine/assets/Assets.h"
#include "engine/core/Object.h"
#include "engine/render/Camera.h"
#include "engine/script/Script.h"

namespace {

[[maybe_unused]] const bool registered = [] {
    Script::AddCommand("scene", [](const std::string& address) {
        Assets::LoadScene(address, Assets::SceneMode::Alone, nullptr);
    });
    Script::AddCommand("look", [](const std::string& rest) {
        std::istringstream numbers(rest);
        Vector3 from{0}, at{0};
        // Numbers left out stay 0, so `look 0 5 10` looks from there at the origin.
        numbers >> from.x >> from.y >> from.z >> at.x >> at.y >> at.z;
        // A scene may bring no camera. The new one is marked as main so that the next line, and
        // later `look` commands, find it.
        if (!Camera::Main()) Object::Create("eye")->Add<Camera>()->main = true;
        Transform& eye = Camera::Main()->object->transform;
        eye.SetPosition(from);
        eye.SetRotation(Rotation::Look(at - from));
    });
    return true;
}();

}  // namespace
