// For trying a scene without playing: `scene scenes/Village`, then `look` from a place at another. While one
// plays, `look` holds the camera there, `at 80 76` fails unless the player stands within a unit of that
// place, and `stands 40000301 50 22` fails unless that building has its smallest cell there. `walk 31 60`
// leads the player there as a tap would. On the big map `fly 1200 400 0.5` looks at that cell, half zoomed
// out, and `locks off` opens all land. `quality 0` draws in the lowest tier, 3 in the finest.

#include <cmath>
#include <sstream>
#include <stdexcept>

#include <fmt/format.h>

#include "bigmap/camera/BigMapCameraAnimation.h"
#include "bigmap/places/AreaLocks.h"
#include "engine/assets/Assets.h"
#include "engine/core/AtStart.h"
#include "engine/core/Object.h"
#include "engine/render/Camera.h"
#include "engine/script/Script.h"
#include "render/GraphicsPreference.h"
#include "world/control/UIBasicControlCamera.h"
#include "world/domain/Building.h"
#include "world/entities/players/PlayerEntity.h"

namespace {

const AtStart lookCommands([] {
    Script::AddCommand("scene", [](const std::string& address) {
        Assets::LoadScene(address, Assets::SceneMode::Alone, nullptr);
    });
    Script::AddCommand("look", [](const std::string& rest) {
        std::istringstream numbers(rest);
        Vector3 from{0}, at{0};
        numbers >> from.x >> from.y >> from.z >> at.x >> at.y >> at.z;
        const Quaternion turn = Rotation::Look(at - from);
        if (UIBasicControlCamera* rig = UIBasicControlCamera::instance())
            return rig->LockToGlobal(from, turn, 0);
        if (!Camera::Main()) Object::Create("eye")->Add<Camera>()->main = true;
        Transform& eye = Camera::Main()->object->transform;
        eye.SetPosition(from);
        eye.SetRotation(turn);
    });
    Script::AddCommand("at", [](const std::string& rest) {
        std::istringstream numbers(rest);
        Vector3 place{0};
        numbers >> place.x >> place.z;
        const PlayerEntity* player = PlayerEntity::mainPlayer();
        if (!player) throw std::runtime_error("there is no player");
        const Vector3 now = player->position();
        if (std::hypot(now.x - place.x, now.z - place.z) > 1)
            throw std::runtime_error(fmt::format("the player stands at {:.1f} {:.1f}", now.x, now.z));
    });
    Script::AddCommand("walk", [](const std::string& rest) {
        std::istringstream numbers(rest);
        Vector3 place{0};
        numbers >> place.x >> place.z;
        if (!PlayerEntity::WalkTo(place, 0)) throw std::runtime_error("the player can't go now");
    });
    Script::AddCommand("stands", [](const std::string& rest) {
        std::istringstream numbers(rest);
        std::int32_t kind = 0, x = 0, y = 0;
        numbers >> kind >> x >> y;
        std::string where;
        for (const Building* building : Building::GetBuildingByPkey(kind)) {
            if (building->x == x && building->y == y) return;
            where += fmt::format(" {} {}", building->x, building->y);
        }
        throw std::runtime_error("it stands at" + where);
    });
    Script::AddCommand("fly", [](const std::string& rest) {
        std::istringstream numbers(rest);
        Vector3 place{0};
        float zoom = 0;
        numbers >> place.x >> place.z >> zoom;
        BigMapCameraAnimation* camera = BigMapCameraAnimation::instance();
        if (!camera) throw std::runtime_error("the big map isn't open");
        camera->Play(place, zoom);
    });
    Script::AddCommand("locks", [](const std::string&) {
        if (AreaLocks* locks = AreaLocks::instance()) locks->UnlocAllArea();
    });
    Script::AddCommand("quality",
                       [](const std::string& tier) { GraphicsPreference::SetQuality(std::stoi(tier)); });
});

}  // namespace
