/*
 * Takes a cast from the wait for a bite to its outcome, as a chain of states. `SetStatus` enters a
 * state, restarts its clock and sets the screen; `Update` does the state's work each frame and
 * moves on when its time is up. Waiting and Alarm take turns until a press strikes or the player
 * leaves. After a strike the game library must answer through `SetFishingFightPkey`, which ends
 * the cast, lands a plain fish or loads the values for the fight.
 */
#include "farm/fishing/UIFishingFight.h"

#include <array>
#include <cmath>

#include "data/AddressReader.h"
#include "data/GameDataManager.h"
#include "data/LoadFileManager.h"
#include "data/StringReader.h"
#include "data/rows/CreaturesRows.h"
#include "engine/core/time/Clock.h"
#include "engine/input/Input.h"
#include "engine/math/Blend.h"
#include "engine/math/Random.h"
#include "engine/math/Rotation.h"
#include "engine/ui/graphics/Image.h"
#include "engine/ui/graphics/Text.h"
#include "farm/fishing/FishingBuoy.h"
#include "farm/fishing/FishingManager.h"
#include "farm/fishing/UIFishingCasting.h"
#include "farm/fishing/UIFishingSet.h"
#include "native/Read.h"
#include "protocol/enums/quests/NpcQuestState.h"
#include "ui/dialog/UIPromptMessage.h"
#include "world/entities/players/PlayerEntity.h"
#include "world/labels/UINPCQuestIcon.h"

COMPONENT(UIFishingFight);

namespace {

using Action = FishingBuoy::ActionType;

constexpr std::int32_t landed = 27000021, lost = 27000022, waiting = 27000024, bites = 27000025;

/// One of a row's lengths; a second without any.
float AnyOf(const NArray& seconds) {
    const auto all = seconds.GetArray<float>();
    return all && !all->empty() ? Random::Entry(*all) : 1;
}

void Turn(Object& node, float angle) {
    node.transform.SetLocalRotation(Rotation::FromEuler({0, 0, angle}));
}

}  // namespace

void UIFishingFight::Bind(Binder& bind) {
    BIND_FIELDS(bind, _waitRoot, _fightRoot, _circleRoot, _fishRoot, _pullRoot, _submit, _hitMark, _exit,
                _resultFXRoot, _resultFXPerfect, _resultFXGood, _fishOKImage, _fishImage, _waitObjs,
                _hookObjs, _waitText, _enterFightText, _circleFill);
    BIND_HANDLERS(bind, OnExit);
}

void UIFishingFight::Created() {
    _instance = this;
}

// Null entries are passed over, so callers may list `_playerIcon` before it has loaded.
void UIFishingFight::SetArrayObject(const std::vector<Ref<Object>>& objs, bool show) {
    for (const auto& object : objs)
        if (object) object->SetActive(show);
}

void UIFishingFight::Enabled() {
    // No swing has the number -1, so with Style2 the first frame of a fight draws a new goal.
    _swing.times = _shake.times = -1;
    _timeCircle = 0;
    // Must come before `SetStatus`: it makes `BeginWaiting` start the float with its first action.
    _startWait = false;
    SetStatus(Status::Waiting);
    SetArrayObject({_pullRoot, _fishOKImage, _hitMark, _enterFightText->object, _resultFXRoot,
                    _resultFXPerfect, _resultFXGood},
                   false);
    _circleFill->SetFill(0);
    LoadMark();
}

void UIFishingFight::Disabled() {
    // The mark hangs on the player, so it wouldn't go with this panel. Clearing the reference lets
    // the next `LoadMark` keep its own.
    if (_playerIcon) _playerIcon->Destroy();
    _playerIcon = nullptr;
    _waitRoot->SetActive(false);
    _fightRoot->SetActive(false);
}

/// It hangs over the player's head and is seen while a fish bites.
void UIFishingFight::LoadMark() {
    constexpr std::int32_t mark = 89000014;
    const std::string address = AddressReader::GetAddress(mark);
    if (address.empty()) return;
    LoadFileManager::LoadAndInstantiate<Object>(address).Completed.Add(
        {this, [this](Object* made) {
             const PlayerEntity* player = PlayerEntity::mainPlayer();
             if (!made) return;
             // Loading takes time: the player or the panel may be gone by now, or another mark may
             // be there already. The new one is then dropped.
             if (!player || !IsActive() || _playerIcon) return made->Destroy();
             _playerIcon = made;
             made->SetParent(player->object);
             const auto creature = player->BiologyListData();
             made->transform.SetLocalPosition({0, creature ? creature->NameHeight : 2, 0});
             if (auto* sign = made->Get<UINPCQuestIcon>())
                 sign->SetInfo(static_cast<int>(eNPCQuestState::AcceptOtherQuest));  // an exclamation mark
             // A bite may have begun or ended while the mark was loading.
             made->SetActive(_status == Status::Alarm);
         }});
}

// What happens one after the other

void UIFishingFight::SetStatus(Status status) {
    constexpr std::int32_t strike = 1810937, bigOne = 1810943, keepIt = 1810944, easy = 1810942;
    _time = 0;
    // One second, unless the case below sets its own; the three endings rely on it.
    _timeMax = 1;
    _status = status;
    const auto say = [this](std::int32_t text) {
        _enterFightText->SetText(StringReader::GetStringEX(text));
        _enterFightText->object->SetActive(true);
    };
    switch (status) {
        case Status::Waiting:
            return BeginWaiting();
        case Status::Alarm:
            _timeMax =
                UIFishing::_FishingCastingData ? AnyOf(UIFishing::_FishingCastingData->SetHookTime) : 1;
            SetArrayObject(_waitObjs, false);
            SetArrayObject(_hookObjs, true);
            if (_playerIcon) _playerIcon->SetActive(true);
            UIFishing::SetPlayerAction(bites);
            UIFishing::SetTipText(strike);
            return FishingBuoy::SetAction(Action::SW_fishing03_bait);
        case Status::SetupFighting:
            SetArrayObject({_submit, _pullRoot, _exit}, false);
            return UIFishing::SetTipText(0);
        case Status::EnterFighting:
            _timeMax = 2;
            _waitRoot->SetActive(false);
            _exit->SetActive(false);
            return say(bigOne);
        case Status::Fighting:
            _fightRoot->SetActive(true);
            _pullRoot->SetActive(true);
            SetArrayObject({_submit, _exit, _playerIcon}, false);
            UIFishing::SetTipText(keepIt);
            return FishingBuoy::SetAction(Action::SW_fishing04_reel);
        case Status::End_Normal:
            _waitRoot->SetActive(false);
            return say(easy);
        case Status::End_Success:
            return SetArrayObject({_resultFXRoot, _resultFXPerfect}, true);
        case Status::End_Fail:
            return SetArrayObject({_resultFXRoot, _resultFXGood}, true);
        case Status::End:
            return;
    }
}

void UIFishingFight::BeginWaiting() {
    constexpr std::array<std::int32_t, 4> _waitTextPkeys{1810932, 1810933, 1810955, 1810956};
    _timeMax = UIFishing::_FishingCastingData ? AnyOf(UIFishing::_FishingCastingData->SetHookCdTime) : 1;
    SetArrayObject({_waitRoot, _submit, _exit}, true);
    SetArrayObject({_fightRoot, _playerIcon}, false);
    SetArrayObject(_waitObjs, true);
    SetArrayObject(_hookObjs, false);
    _waitText->SetText(StringReader::GetStringEX(Random::Entry(_waitTextPkeys)));
    UIFishing::SetPlayerAction(waiting);
    UIFishing::SetTipText(0);
    FishingBuoy::Create();
    // `_startWait` is false just for the first wait after enabling; later waits skip the start
    // action.
    FishingBuoy::SetAction(std::exchange(_startWait, true) ? Action::SW_fishing02_waiting
                                                           : Action::SW_fishing01_start);
}

void UIFishingFight::Update() {
    switch (_status) {
        case Status::Waiting:
            return Advance(Status::Alarm);
        case Status::Alarm:
            return Advance(Status::Waiting);
        case Status::EnterFighting:
            Advance(Status::Fighting);
            // `Advance` may have changed the state in this very frame, and only then does the
            // announcement go.
            if (_status == Status::Fighting) _enterFightText->object->SetActive(false);
            return;
        case Status::Fighting:
            // Both angles must be new before they are compared, and `UpdateResult` comes last
            // because it may leave the fight.
            UpdateFish();
            UpdateCircle();
            return UpdateResult();
        case Status::End_Normal:
        case Status::End_Fail:
            return Finish(0);
        case Status::End_Success:
            return Finish(1);
        case Status::SetupFighting:
        case Status::End:
            return WaitForAnswer();
    }
}

/// No button is left meanwhile: without an answer the cast ends.
void UIFishingFight::WaitForAnswer() {
    constexpr float patience = 10;  // seconds, as long as a locked screen
    _time += Clock::Delta();
    if (_time < patience) return;
    FishingManager::Q_Cancel::Do(FishingManager::_instance());
    // Taken as the answer that there is no fish: the player stands, the setup panel returns and a
    // message says so.
    SetFishingFightPkey(0);
}

void UIFishingFight::Advance(Status next) {
    _time += Clock::Delta();
    if (_time >= _timeMax) SetStatus(next);
}

void UIFishingFight::Finish(std::int32_t success) {
    Advance(Status::End);
    // The state turns to End in one frame only, as `Update` no longer comes here afterwards, so
    // the result is sent once.
    if (_status == Status::End) FishingManager::Q_Finish::Do(FishingManager::_instance(), success);
}

void UIFishingFight::Strike() {
    if (_status != Status::Alarm) return;
    // The state changes before the question is put. An answer that came within the call would
    // otherwise be overwritten, and a second tap could ask again.
    SetStatus(Status::SetupFighting);
    FishingManager::Q_FishHooked::Do(FishingManager::_instance(), UIFishingCasting::_Result);
}

/// Once a fish has been struck, the player sees it through.
void UIFishingFight::OnExit() {
    if (_status != Status::Waiting && _status != Status::Alarm) return;
    FishingManager::Q_Cancel::Do(FishingManager::_instance());
    UIFishing::Switch<UIFishingSet>();
    UIFishing::SetPlayerAction(lost);
}

void UIFishingFight::SetFishingFightPkey(std::int32_t pkey) {
    constexpr std::int32_t noFish = 1900080;
    if (pkey == 0) {
        UIFishing::SetPlayerAction(0);
        UIFishing::Switch<UIFishingSet>();
        return UIPromptMessage::CenterMsg(noFish);
    }
    const auto fish = GameDataManager::GetData<FishingList>(pkey, Key::Any);
    if (!fish) {
        FishingManager::Q_Cancel::Do(FishingManager::_instance());
        return UIFishing::Switch<UIFishingSet>();
    }
    if (fish->SpecialFish == 0) return SetStatus(Status::End_Normal);
    const auto time = [](float seconds, float otherwise) { return seconds > 0 ? seconds : otherwise; };
    // These three are divided by later, so 0 or less gives the usual length: a `TimeFishMax1` of 0
    // becomes 2.5 seconds.
    _timeFishMax1 = time(fish->TimeFishMax1, usualSwing);
    _timeFishMax2 = time(fish->TimeFishMax2, usualShake);
    _timeCircleMax = time(fish->TimeCircleMax, usualPull);
    _fillAddRate = fish->FillAddRate;
    _fillSubRate = fish->FillAddSub;
    _fillStartValue = fish->FillStartValue;
    _angleMax = fish->AngleMax;
    _shakeAngle = fish->ShakeAngle;
    _collisionAngle = fish->CollisionAngle;
    _circleFillValue = _fillStartValue;
    // The ring starts at the lower end and is on its way up, as if the screen had just been let
    // go. A finger already down changes nothing until the next press.
    _circleAngle = -_angleMax;
    _circleAngleRange = {-_angleMax, _angleMax};
    SetStatus(Status::EnterFighting);
}

// The fight

float UIFishingFight::Swing::Angle(float time, float once, float limit, Style style) {
    const float swings = time / once;
    const int whole = static_cast<int>(swings);
    if (style == Style::Style1) {
        range = whole % 2 == 0 ? Segment{-limit, limit} : Segment{limit, -limit};
    } else if (whole != times) {
        // A new swing starts at the last goal, so the motion has no jump. With 2.5 seconds a
        // swing, second 6 is 2.4 swings: the present goal was drawn at second 5, and 0.4 of the
        // swing's time has passed.
        times = whole;
        range = {range.to, Random::Range(-limit, limit)};
    }
    return SmoothStep(range.from, range.to, swings - static_cast<float>(whole));
}

void UIFishingFight::UpdateFish() {
    _time += Clock::Delta();
    if (_style != Style::Style1 && _style != Style::Style2) return;
    const float before = _fishAngle;
    // The slow motion gives up the room that the shake needs, so the sum stays within `_angleMax`:
    // 57.68 - 20 leaves 37.68 for the one and 20 for the other.
    _fishAngle = _swing.Angle(_time, _timeFishMax1, _angleMax - _shakeAngle, _style) +
                 _shake.Angle(_time, _timeFishMax2, _shakeAngle, _style);
    Turn(*_fishRoot, _fishAngle);
    _fishImage->transform.SetLocalScale({_fishAngle > before ? 1 : -1, 1, 1});
}

void UIFishingFight::UpdateCircle() {
    _timeCircle += Clock::Delta();
    _circleAngle = SmoothStep(_circleAngleRange.from, _circleAngleRange.to, _timeCircle / _timeCircleMax);
    Turn(*_circleRoot, _circleAngle);
    // Turned back by the same angle, so the children stay upright: 30 degrees on the ring, -30 on
    // each.
    for (Object* child : _circleRoot->Children())
        Turn(*child, -_circleAngle);
}

void UIFishingFight::Pull(float towards) {
    if (_status != Status::Fighting) return;
    // Starting from the present angle avoids a jump. Each way takes `_timeCircleMax` whatever its
    // length, so a short way is slower: from the middle to the edge takes as long as from the far
    // edge.
    _timeCircle = 0;
    _circleAngleRange = {_circleAngle, towards};
}

void UIFishingFight::PointerDown(PointerEvent& event) {
    // Asked before `Strike`, which leaves Alarm. `Pull` works only in Fighting, and a strike never
    // leads there at once, so one press does not do both.
    if (_status == Status::Waiting || _status == Status::Alarm) UIFishing::TurnView(event);
    Strike();
    Pull(-_angleMax);
}

/// Of several fingers the last one lets go.
void UIFishingFight::PointerUp(PointerEvent&) {
    if (!Input::IsPressed()) Pull(_angleMax);
}

void UIFishingFight::UpdateResult() {
    const bool isCovered = std::abs(_circleAngle - _fishAngle) <= _collisionAngle;
    // With the default values the meter begins at 0.5 and gains 0.5 a second, so one second of
    // cover wins; uncovered it loses 0.3 a second and is empty after about 1.7.
    _circleFillValue += Clock::Delta() * (isCovered ? _fillAddRate : -_fillSubRate);
    _hitMark->SetActive(isCovered && _circleFillValue < 1);
    if (_circleFillValue >= 1) {
        _circleFillValue = 1;
        SetStatus(Status::End_Success);
        _fishOKImage->SetActive(true);
        UIFishing::SetPlayerAction(landed);
    } else if (_circleFillValue <= 0) {
        _circleFillValue = 0;
        SetStatus(Status::End_Fail);
        UIFishing::SetPlayerAction(lost);
    }
    // Drawn after the limits are applied, so the last frame shows a full or an empty meter.
    _circleFill->SetFill(_circleFillValue);
}
