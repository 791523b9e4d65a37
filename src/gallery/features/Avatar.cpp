/*
 * Adds the choice of a character and the dressing window to the gallery. For the latter a player
 * is built in the meadow in front of the play camera, and the window opens on that player with
 * every row of the clothes table.
 */
#include "avatar/UIAvatar.h"
#include "avatar/UIAvatarSet.h"
#include "data/GameDataManager.h"
#include "data/LoadFileManager.h"
#include "engine/assets/Assets.h"
#include "engine/core/AtStart.h"
#include "gallery/Gallery.h"
#include "gallery/UIGallery.h"
#include "player/PlayerData.h"
#include "player/PlayerProfile.h"
#include "ui/UIManager.h"
#include "world/control/UIBasicControlCamera.h"
#include "world/entities/players/PlayerEntity.h"

namespace {

constexpr const char* group = "Looks and clothes";

/// Somebody stands in the meadow, seen by the play camera.
template <std::int64_t id>
void Show() {
    UIManager::CloseUI<UIGallery>();
    LoadFileManager::set_IsDownloadFinish(true);
    PlayerData::Of<PlayerProfile>().data.Level = 20;  // changes cost something
    // Removed before the play camera is made, so that only one camera looks at the scene.
    if (Object* camera = Object::FindShown("camera")) camera->Destroy();
    Assets::Instantiate(
        "scenes/PlayCamera", nullptr,
        {UIManager::instance(), [](Object*) {
             auto* person = Object::Create("player")->Add<PlayerEntity>();
             // The id is set before the looks are loaded, and the window opens last, when the
             // person and the clothes are ready to be handed to it.
             person->entityID = id;
             person->object->transform.SetPosition({0.5f, 0, -1.5f});
             person->object->transform.SetRotation(Rotation::FromEuler({0, 190, 0}));
             person->LoadFromGender(2);
             std::vector<UIAvatarSet::Cloth> clothes;
             GameDataManager::LoopTable<AvatarList>([&](const AvatarList& row) { clothes.push_back({row}); });
             UIManager::OpenUI<UIAvatarSet>(Ref(person), clothes);
         }});
}

const AtStart avatarWindows([] {
    Gallery::Add(group, "Choose a character", [] { UIManager::OpenUI<UIAvatar>(); });
    Gallery::Add(group, "New character", &Show<0>);
    Gallery::Add(group, "Wardrobe", &Show<1>);
});

}  // namespace
