/*
 * Adds entries to the "Village" group that show parts of the village screen without a running
 * village. The controls replace the gallery and its camera, the card is fed by raised events, and
 * the place to gather is a tip that exists already and gets sample words.
 */
#include "engine/assets/Assets.h"
#include "engine/core/Object.h"
#include "engine/ui/UIRect.h"
#include "engine/ui/graphics/Text.h"
#include "events/SocialEvents.h"
#include "events/ZOREvent.h"
#include "farm/gathering/CollectTip.h"
#include "gallery/Gallery.h"
#include "gallery/UIGallery.h"
#include "hud/UISystemInfo.h"
#include "ui/UIManager.h"
#include "world/control/UIBasicControl.h"
#include "world/control/UIBasicControlCamera.h"

namespace {

constexpr const char* group = "Village";

/// The play camera takes over in the meadow, and nothing else is in the way.
void ShowControls() {
    UIManager::CloseUI<UIGallery>();
    // The camera of the gallery has to go first, or two would be in the scene.
    if (Object* camera = Object::FindShown("camera")) camera->Destroy();
    // The zoom is set in the callback, since the camera control is there only once the play camera
    // has been made.
    Assets::Instantiate("scenes/PlayCamera", nullptr, {UIManager::instance(), [](Object*) {
                                                           UIBasicControlCamera::instance()->SetZoom(0.4f);
                                                       }});
    UIManager::OpenUI<UIBasicControl>();
}

void ShowCard() {
    OnSearchMeishi found;
    found.Meishi.MeishiBase.PlayerId = 900001;
    found.Meishi.MeishiBase.PKeyProfile = 2;
    found.Meishi.MeishiBase.RoleName = "Anna of the Mill";
    // The request comes before the answer, and both name player 900001, so that the answer fits
    // what was asked for.
    ZOREvent::Raise(RequestShowProfile{900001});
    ZOREvent::Raise(found);
}

void ShowGathering() {
    // Takes the first tip that is found, so one must already exist when this is called.
    CollectTip& tip = *Object::FindAll<CollectTip>(true).front();
    // Opened before the labels are written, so that the sample words have the last say over what
    // opening may fill in.
    tip.OpenCollectTip();
    tip.CollectionGuest->SetActive(true);
    tip.CollectPointName->SetText("Old birch");
    tip.CollectPointLv->SetText("Level 3");
    tip.CollectGuestCount->SetText("Help left: 2/5");
}

[[maybe_unused]] const bool added = [] {
    Gallery::Add(group, "Village controls", &ShowControls);
    Gallery::Add(group, "Bar and tray", [] { UIManager::OpenUI<UISystemInfo>(); });
    Gallery::Add(group, "Card of a player", &ShowCard);
    Gallery::Add(group, "Place to gather", &ShowGathering);
    return true;
}();

}  // namespace
