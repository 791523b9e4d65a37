/*
 * Runs the casting meter, from the request to the game library to the hand-over to
 * `UIFishingFight`. Enabling the panel resets it and asks the library to begin; the needle stands
 * still until `Begin` is called with a row's key. `Update` then swings it, and a tap inside a zone
 * freezes it, keeps the result in `_Result` and starts the last second before the fight. `_begin`
 * and `_stop` mark these two steps, and taps count only between them.
 */
#include "farm/fishing/UIFishingCasting.h"

#include <cmath>

#include "data/GameDataManager.h"
#include "data/rows/BuildingsRows.h"
#include "engine/core/time/Clock.h"
#include "engine/math/Blend.h"
#include "engine/math/Rotation.h"
#include "farm/fishing/FishingArea.h"
#include "farm/fishing/FishingManager.h"
#include "farm/fishing/UIFishingFight.h"
#include "farm/fishing/UIFishingSet.h"
#include "world/control/UIBasicControlCamera.h"
#include "world/domain/DomainBlock.h"
#include "world/entities/players/PlayerEntity.h"

COMPONENT(FishingZone);
COMPONENT(UIFishingCasting);

void FishingZone::Bind(Binder& bind) {
    BIND_FIELDS(bind, angle);
}

void UIFishingCasting::Bind(Binder& bind) {
    BIND_FIELDS(bind, _arrowRoot, _areaRoot, _resultRoot, _areaGood, _areaGreat, _areaPerfect, _results,
                _resultPlayerPerfectText, _angleMax);
    BIND_HANDLERS(bind, OnExit);
}

void UIFishingCasting::Created() {
    _instance = this;
}

void UIFishingCasting::Enabled() {
    constexpr std::int32_t whatToDo = 1810931;
    _begin = _stop = false;
    _time = 0;
    _Result = -1;
    ShowResult(-1);
    _arrowRoot->SetActive(false);
    _areaRoot->SetActive(false);

    const FishingArea* area = FishingArea::FocusArea();
    const DomainBlock* block = area ? area->DomainBlock() : nullptr;
    const auto row = block ? GameDataManager::GetData<DomainBlockList>(block->_Pkey, Key::Row) : std::nullopt;
    // Both numbers are 0 when the water has no block or the block has no row.
    FishingManager::Q_Begin::Do(FishingManager::_instance(), row ? block->domainID : 0,
                                row ? row->GroupId : 0);
    StartRoutine(LookAtWater());
    // `Disabled` leaves these two as they are, since the fight still passes drags to the camera
    // control.
    UIFishing::SetCameraControl(true);
    UIFishing::SetPlayerMove(false);
    UIFishing::SetTipText(whatToDo);
}

/// The view swings round until the float will be seen beside the player.
Routine UIFishingCasting::LookAtWater() {
    constexpr float seconds = 0.8f, aside = 48;
    const FishingArea* area = FishingArea::FocusArea();
    const PlayerEntity* player = PlayerEntity::mainPlayer();
    const Object* water = area && player ? area->FindNearestTarget(player->position()) : nullptr;
    const UIBasicControlCamera* camera = UIBasicControlCamera::instance();
    if (!water || !camera) co_return;
    Transform& pivot = camera->Pivot()->transform;
    const Vector3 way = water->transform.Position() - player->position();
    const Quaternion from = pivot.Rotation();
    // The angle is measured from the z axis and leaves out height: water straight along x gives 90
    // degrees, and the view ends at 138.
    const Quaternion to = Rotation::FromEuler({0, glm::degrees(std::atan2(way.x, way.z)) + aside, 0});
    for (float time = 0; time < seconds;) {
        co_await NextFrame();
        time += Clock::Delta();
        pivot.SetRotation(glm::slerp(from, to, SmoothStep(0, 1, time / seconds)));
    }
}

void UIFishingCasting::Disabled() {
    UIFishing::SetTipText(0);
}

void UIFishingCasting::Begin(std::int32_t castingPkey) {
    const auto row = GameDataManager::GetData<FishingCasting>(castingPkey, Key::Full);
    // The fight draws its waiting times from this row.
    UIFishing::_FishingCastingData = row;
    if (!row) {
        UIFishing::Switch<UIFishingSet>();
        FishingManager::Q_Cancel::Do(FishingManager::_instance());
        return;
    }
    // `Update` divides by this, so it must stay above 0.
    _timeOnce = row->MeterTime > 0 ? row->MeterTime : 1;
    SetAreaSize(row->Range3, row->Range2, row->Range1);
    ShowResult(-1);
    _begin = true;
    _arrowRoot->SetActive(true);
}

void UIFishingCasting::SetAreaSize(std::int32_t good, std::int32_t great, std::int32_t perfect) {
    SelectArea(_areaGood, _good = good);
    SelectArea(_areaGreat, _great = great);
    SelectArea(_areaPerfect, _perfect = perfect);
    _areaRoot->SetActive(true);
}

// An index outside the list hides every zone, and `ResultOfNeedle` then counts it as missed.
void UIFishingCasting::SelectArea(const Zones& zones, std::int32_t index) {
    for (std::size_t i = 0; i < zones.size(); ++i)
        zones[i]->object->SetActive(static_cast<std::int32_t>(i) == index);
}

void UIFishingCasting::ShowResult(int index) {
    resultIndex = index;
    _resultRoot->SetActive(index >= 0);
    for (std::size_t i = 0; i < _results.size(); ++i)
        _results[i]->SetActive(static_cast<int>(i) == index);
    _resultPlayerPerfectText->SetActive(index == 2);
}

void UIFishingCasting::Update() {
    if (!_begin) return;
    if (_stop) {
        _timeToEnd -= Clock::Delta();
        if (_timeToEnd <= 0) UIFishing::Switch<UIFishingFight>();
        return;
    }
    _time += Clock::Delta();
    // Even swings go from plus to minus `_angleMax`, odd ones back, so each begins where the last
    // ended. With 2 seconds a swing, second 3 is 1.5 swings: halfway through the second one, with
    // the needle in the middle.
    const float swings = _time / _timeOnce, whole = std::floor(swings);
    const float from = std::fmod(whole, 2.0f) == 0 ? _angleMax : -_angleMax;
    _angle = SmoothStep(from, -from, swings - whole);
    _arrowRoot->transform.SetLocalRotation(Rotation::FromEuler({0, 0, _angle}));
}

int UIFishingCasting::ResultOfNeedle() const {
    const auto isIn = [this](const Zones& zones, std::int32_t size) {
        return size >= 0 && size < static_cast<std::int32_t>(zones.size()) &&
               std::abs(_angle) <= zones[static_cast<std::size_t>(size)]->angle;
    };
    // A needle in the perfect zone is in the others too, so the best is asked first.
    return isIn(_areaPerfect, _perfect) ? 2 : isIn(_areaGreat, _great) ? 1 : isIn(_areaGood, _good) ? 0 : -1;
}

/// The second of two quick taps on the button that begins would always be too early.
void UIFishingCasting::PointerDown(PointerEvent& event) {
    if (event.clicks || ResultOfNeedle() >= 0) OnSubmit();
}

/// The first tap counts. One beside the zones ends the cast that the game library has begun.
void UIFishingCasting::OnSubmit() {
    constexpr std::int32_t cast = 27000020;
    if (!_begin || _stop) return;
    const int result = ResultOfNeedle();
    if (result < 0) return OnExit();
    _stop = true;
    _timeToEnd = 1;
    // Stored the other way round from what is shown: perfect is 2 on screen and 0 here, good is 0
    // on screen and 2 here. The fight sends this value when a fish is struck.
    _Result = 2 - result;
    ShowResult(result);
    UIFishing::SetPlayerAction(cast);
}

void UIFishingCasting::OnExit() {
    // After a hit `Update` goes on to the fight, so leaving is refused for that second.
    if (_stop) return;
    FishingManager::Q_Cancel::Do(FishingManager::_instance());
    UIFishing::Switch<UIFishingSet>();
}
