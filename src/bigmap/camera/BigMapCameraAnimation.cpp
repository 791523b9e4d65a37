/*
 * Runs a flight as a row of steps, one `Advance` a frame. `Play` notes start and end and sets the
 * first step; `Update` then moves the camera, zooms, shows the effect, calls back and waits for
 * the land, before it rests in `Idle`. The steps follow each other by number, so their order in
 * the enum is the order of the flight.
 */
#include "bigmap/camera/BigMapCameraAnimation.h"

#include <algorithm>
#include <cmath>
#include <utility>

#include "bigmap/areas/BigMapAreas.h"
#include "bigmap/view/BigMapView.h"
#include "engine/core/time/Clock.h"
#include "events/BigMapEvents.h"
#include "events/ZOREvent.h"
#include "render/environment/CloudPool.h"
#include "world/control/UIBasicControlCamera.h"

COMPONENT(BigMapCameraAnimation);

namespace {

constexpr float moveTime = 0.2f, zoomTime = 0.1f;

Vector3 MiddleOfCell(Vector3 pos) {
    return {std::trunc(pos.x) + 0.5f, pos.y, std::trunc(pos.z) + 0.5f};
}

}  // namespace

// Without a camera nothing begins and `finish` isn't called. Otherwise everything of an earlier
// flight is overwritten, its callback too.
void BigMapCameraAnimation::Play(Vector3 pos, float zoom, Vector3 effectPos, const std::string& effect,
                                 const Finish& finish) {
    const UIBasicControlCamera* camera = UIBasicControlCamera::instance();
    if (!camera) return;
    ZOREvent::Raise(RequestUnFocusCaravan{});  // a camera that follows something stays there
    step = Step::Move;
    time = 0;
    moveStart = camera->Pivot()->transform.Position();
    moveEnd = MiddleOfCell(pos);
    zoomStart = camera->zoom();
    zoomEnd = zoom;
    fxPos = MiddleOfCell(effectPos);
    fxName = effect;
    actionFinish = finish;
    CloudPool* clouds = CloudPool::cloudPoolInstance();
    if (moveStart == moveEnd || !clouds) return;
    clouds->BlendInt();
    clouds->is_Foggy = glm::distance(moveStart, moveEnd) > clouds->m_Distance;
}

void BigMapCameraAnimation::ShowFx(Vector3 pos, const std::string& fxName) {
    if (BigMapView* view = BigMapView::instance()) view->ShowFx(pos, fxName);
}

void BigMapCameraAnimation::Update() {
    if (step == Step::Idle || !BigMapView::instance() || !UIBasicControlCamera::instance()) return;
    // Before the time is added, so that a flight's first frame shows its start.
    Advance();
    time += Clock::Delta();
}

void BigMapCameraAnimation::Advance() {
    UIBasicControlCamera& camera = *UIBasicControlCamera::instance();
    const auto share = [this](float seconds) { return std::clamp(time / seconds, 0.0f, 1.0f); };
    // What is left of the time goes into the next step: 0.25 s in `Move` leaves 0.05 s for `Zoom`.
    // With 0 seconds it goes on at once, but still by one step a frame.
    const auto next = [this](float seconds) {
        if (time < seconds) return;
        time -= seconds;
        step = static_cast<Step>(static_cast<int>(step) + 1);
    };
    switch (step) {
        case Step::Move:
            camera.Pivot()->transform.SetPosition(glm::mix(moveStart, moveEnd, share(moveTime)));
            return next(moveTime);
        case Step::Zoom:
            camera.SetZoom(glm::mix(zoomStart, zoomEnd, share(zoomTime)));
            BigMapView::instance()->UpdateCameraPosition(false);
            return next(zoomTime);
        case Step::Effect:
            if (!fxName.empty()) ShowFx(fxPos, fxName);
            return next(0);
        case Step::Tell:
            // A `Play` from the callback sets `Move`; stepping on after it would skip that move.
            next(0);  // first: whoever is told may begin another flight
            return std::exchange(actionFinish, {})();
        case Step::Land:
            // Stays in this step, asking again each frame, until no area is on its way.
            if (const BigMapAreas* areas = BigMapAreas::instance(); areas && !areas->AreLoaded()) return;
            if (CloudPool* clouds = CloudPool::cloudPoolInstance(); clouds && moveStart != moveEnd)
                clouds->is_Loaded = true;
            step = Step::Idle;
            return;
        case Step::Idle:
            return;
    }
}
