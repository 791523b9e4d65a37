/*
 * Keeps the marker of the player's village and the banners with place names in step with the
 * camera. Each Update takes the ground point under the camera's pivot, finds its region, and
 * passes both on: ShowSelf places the marker, ShowNames decides whether a name is due. The two
 * banners share one memory of the last region, land and zoom step, and Announce lets one replace
 * the other. The buttons first close the windows that tell about a place, then fly, leave or
 * search.
 */
#include "bigmap/windows/UIBigMap.h"

#include <cmath>

#include "bigmap/camera/BigMapCameraAnimation.h"
#include "bigmap/places/BigMapRegion.h"
#include "bigmap/search/UIMapSearch.h"
#include "bigmap/units/BigMapEntity.h"
#include "bigmap/view/BigMapView.h"
#include "bigmap/windows/PlaceTexts.h"
#include "bigmap/windows/UIBigMapTouch.h"
#include "data/StringReader.h"
#include "engine/motion/Animator.h"
#include "engine/ui/Interface.h"
#include "engine/ui/UIRect.h"
#include "engine/ui/graphics/Picture.h"
#include "engine/ui/graphics/Text.h"
#include "events/BigMapEvents.h"
#include "events/SocialEvents.h"
#include "player/CacheLoginData.h"
#include "player/PlayerData.h"
#include "player/PlayerProfile.h"
#include "player/cards/ProfilePicture.h"
#include "ui/UIManager.h"
#include "ui/look/IconManager.h"
#include "world/control/UIBasicControlCamera.h"
#include "world/labels/CoversNames.h"

COMPONENT(UIBigMap);

void UIBigMap::Bind(Binder& bind) {
    UIBase::Bind(bind);
    BIND_FIELDS(bind, SafeArea, FullArea, selfRect, selfDirection, selfIcon, selfDistance, regionNameObj,
                areaNameObj);
    BIND_HANDLERS(bind, BtnClick_Self, BtnClick_Home, BtnClick_Search);
}

void UIBigMap::Init() {
    ShowProfilePicture();
    // These must be read before ShowSelf moves the marker, because it returns to them whenever the
    // village is out of sight.
    selfRectMin = selfRect->AnchorMin();
    selfRectMax = selfRect->AnchorMax();
    selfRectPos = selfRect->AnchoredPosition();
    for (const std::string_view panel :
         {"UIBigMapControl", "UIMainInfo", "UIMainQuestAndOrderDetail", "UIChatEnter", "UIMiniWorldMap"})
        UIManager::OpenUI(panel);
}

void UIBigMap::RegisterEvent() {
    Listen(&UIBigMap::EventGetMeishi);
}

void UIBigMap::ShowProfilePicture() {
    IconManager::GetRawImageIcon(selfIcon,
                                 AddressOfProfile(PlayerData::Of<PlayerProfile>().data.PKeyProfile));
}

void UIBigMap::EventGetMeishi(const OnGetMeishi& card) {
    // Cards of other players arrive by the same event and must not change the marker's picture.
    if (card.Meishi.PlayerId == OwnId()) ShowProfilePicture();
}

void UIBigMap::Update() {
    const UIBasicControlCamera* camera = UIBasicControlCamera::instance();
    // ShowSelf and ShowNames use the view and the village without checking again, so this test has
    // to come first.
    if (!BigMapView::instance() || !camera || !BigMapEntity::mainPlayer()) return;
    const Vector3 place = camera->Pivot()->transform.Position();
    const BigMapRegion* region = BigMapRegion::FindRegion(place.x, place.z);
    if (!region) return;
    ShowSelf(place);
    // In a locked region the marker goes on working, but no name is announced.
    if (!region->isLock) ShowNames(*region, place);
}

// The own village

void UIBigMap::ShowSelf(Vector3 camera) {
    const Vector3 village = BigMapEntity::mainPlayer()->position();
    const Vector2 size = selfRect->Size(), canvas = Interface::Root()->Rect()->Size();
    const Vector2 place = BigMapView::instance()->ScreenPosition(village);
    // The marker hangs one and a half of its own heights above the village's point.
    const Vector2 above(place.x, place.y + 1.5f * size.y);
    const auto isInside = [&](Vector2 point) {
        return point.x >= size.x && point.y >= size.y && point.x < canvas.x - size.x &&
               point.y < canvas.y - size.y;
    };
    // Village and marker must both keep one marker's size away from the canvas's edges, and no
    // name may be in the way. Otherwise the marker goes back to its resting place and shows
    // distance and direction.
    const bool isSeen = isInside(place) && isInside(above) && !CoversNames::IsAt(above, size);
    Object* parent = isSeen ? FullArea : SafeArea;
    // Parent and anchors change together, and only when the marker passes between the two states;
    // the position below is set at each call.
    if (selfRect->object->Parent() != parent) {
        selfRect->object->SetParent(parent);
        selfRect->SetAnchors(isSeen ? Vector2(0) : selfRectMin, isSeen ? Vector2(0) : selfRectMax);
    }
    selfRect->SetAnchoredPosition(isSeen ? above : selfRectPos);
    const Vector3 way = village - camera;
    selfDistance->SetText(isSeen ? "" : PlaceTexts::Away(glm::length(way)));
    // The angle is 0 for a village towards smaller z, 90 towards larger x and 180 towards larger
    // z. Over the village itself the pointer is turned back to 0.
    selfDirection->object->transform.SetLocalRotation(
        Rotation::FromEuler({0, 0, isSeen ? 0 : glm::degrees(std::atan2(way.x, -way.z))}));
}

void UIBigMap::BtnClick_Self() {
    UIBigMapTouch::CloseUI();
    const BigMapEntity* village = BigMapEntity::mainPlayer();
    BigMapCameraAnimation* flight = BigMapCameraAnimation::instance();
    if (village && flight) flight->Play(village->position(), 0);
}

// Names of places

void UIBigMap::ShowNames(const BigMapRegion& region, Vector3 camera) {
    const auto hasEnded = [](Animator& banner) { return banner.Now().share >= 1; };
    // A new region goes before everything else, even a banner that is still running. Land and zoom
    // step are left unrecorded here, so they are compared once this banner has ended.
    if (region.nID != regionID) {
        regionID = region.nID;
        return PlayerRegionName(region);
    }
    if (regionNameObj->object->IsShownItself()) {
        // While the region's name plays, changes of land or zoom wait; the remembered values stay
        // old, so the change is still noticed afterwards.
        if (!hasEnded(*regionNameObj)) return;
        regionNameObj->object->SetActive(false);
    }
    if (areaNameObj->object->IsShownItself() && hasEnded(*areaNameObj)) areaNameObj->object->SetActive(false);
    const std::int32_t area = BigMapRegion::GetAreaID(camera.x, camera.z);
    const std::int32_t step = BigMapView::instance()->bigMapScale();
    // Going from step 0 to 1 names the land, and so does entering another land at step 1. At step
    // 2 the same changes name the region. Steps 0 and 3 are only remembered.
    if (area == areaID && step == scale) return;
    areaID = area;
    scale = step;
    if (scale == 2) PlayerRegionName(region);
    if (scale == 1) PlayAreaName(camera.x, camera.z);
}

void UIBigMap::Announce(Animator& banner, std::string name, Animator& other) {
    banner.object->GetBelow<Text>(true)->SetText(std::move(name));
    banner.object->SetActive(true);
    banner.Play(banner.Now().name);
    // Hiding the other banner keeps two names from standing over each other.
    other.object->SetActive(false);
}

void UIBigMap::PlayerRegionName(const BigMapRegion& region) {
    Announce(*regionNameObj, StringReader::GetString(region.worldServerList.WorldName), *areaNameObj);
}

void UIBigMap::PlayAreaName(float x, float z) {
    Announce(*areaNameObj, PlaceTexts::Land({x, 0, z}), *regionNameObj);
}

// Buttons

void UIBigMap::BtnClick_Home() {
    ZOREvent::Raise(OnHomeFromBigMap{});
    UIBigMapTouch::CloseUI();
    CacheLoginData::EnterOwnVillage();
}

void UIBigMap::BtnClick_Search() {
    UIBigMapTouch::CloseUI();
    UIManager::OpenUI<UIMapSearch>();
}
