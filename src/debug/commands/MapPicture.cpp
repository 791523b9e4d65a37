// For making the pictures of maps: `map FILE 80 80 160 640` writes what lies within 160 units around a place,
// as seen from above, into a picture of 640 pixels. With an address behind it, `map FILE 0 0 40 160
// Block/Pond`, it shows that alone, without ground.

#include <cmath>
#include <sstream>

#include "engine/assets/Assets.h"
#include "engine/core/AtStart.h"
#include "engine/core/Object.h"
#include "engine/core/time/Timers.h"
#include "engine/render/Camera.h"
#include "engine/render/Environment.h"
#include "engine/render/Png.h"
#include "engine/render/Texture.h"
#include "engine/render/renderers/Renderer.h"
#include "engine/script/Script.h"
#include "world/creatures/NpcEntity.h"
#include "world/domain/Domain.h"
#include "world/entities/Inhabitants.h"
#include "world/entities/players/PlayerEntity.h"
#include "world/streaming/DynamicObjectTarget.h"

namespace {

/// Higher than all that isn't on maps: hill tops and clouds.
constexpr float ceiling = 32;

/// People, and what the player has built and sown there: it is elsewhere tomorrow.
void ShowPassing(bool show) {
    const auto change = [=](ObjectEntity& one) { one.SetShow(show); };
    Inhabitants::Each<PlayerEntity>(change);
    Inhabitants::Each<NpcEntity>(change);
    if (const Domain* farm = Domain::GetMyDomain())
        for (Object* root : {farm->BuildingRoot(), farm->PlantRoot()})
            root->SetActive(show);
}

void TakePicture(const std::string& rest) {
    constexpr float height = 900;
    std::istringstream words(rest);
    std::string file, address;
    Vector3 at{0};
    float width = 0;
    int pixels = 0;
    words >> file >> at.x >> at.z >> width >> pixels >> address;
    if (!address.empty()) at = {5000, 0, 5000};  // where nothing else is

    Object* eye = Object::Create("map camera");
    eye->transform.SetPosition(at + Vector3(0, height, 0));
    eye->transform.SetRotation(Rotation::FromEuler({90, 0, 0}));
    auto* camera = eye->Add<Camera>();
    camera->near = height - ceiling;
    camera->far = height + 10;
    camera->fieldOfView = glm::degrees(2 * std::atan(width / 2 / height));
    camera->showsSky = false;
    camera->clearColor = {0.5f, 0.72f, 0.4f, 0};  // grass, which the edges melt into
    camera->target = RenderTexture::Make(pixels, pixels, true, 4);

    Ref<Object> shown;
    if (!address.empty()) {
        shown = Object::Create("shown");
        shown->transform.SetPosition(at);
        Assets::Instantiate(address, shown, {});
    }
    ShowPassing(false);
    const float region = DynamicObjectTarget::RegionScale();
    DynamicObjectTarget::SetRegionScale(1000);  // small things, too, wherever the player is
    camera->SetOn(false);                       // it draws once, when all is there
    CallLater(eye, 2.0f, [=] {
        const bool fog = std::exchange(Environment::GetFog().on, false);
        Renderer::DrawNow(*camera);
        Environment::GetFog().on = fog;
        const auto& picture = *camera->target;
        WritePng(file, picture.Width(), picture.Height(), picture.ReadPixels());
        ShowPassing(true);
        DynamicObjectTarget::SetRegionScale(region);
        if (shown) shown->Destroy();
        eye->Destroy();
    });
}

const AtStart mapCommand([] { Script::AddCommand("map", &TakePicture); });

}  // namespace
