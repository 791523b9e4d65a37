/*
 * Flies an icon along a list of steps and then lets it fade out. A StartTween method builds the
 * steps, LoadIconAddress loads the picture, and the routine Begin sets up one step after another
 * and waits out its duration. Update runs beside it as a time limit. Both lead to SetEndFly, which
 * reports the arrival once and starts the fading that ends in the object's destruction.
 */
#include "player/reward/UIFlyObjIcon.h"

#include <utility>

#include "engine/core/Log.h"
#include "engine/core/time/Clock.h"
#include "engine/motion/Animator.h"
#include "engine/motion/Particles.h"
#include "engine/motion/Trail.h"
#include "engine/motion/Tween.h"
#include "engine/ui/graphics/Picture.h"

COMPONENT(UIFlyObjIcon_FlyToTarget);
COMPONENT(UIFlyObjIcon_DropAndFlyToTarget);

void UIFlyObjIcon_Abstract::Bind(Binder& bind) {
    BIND_FIELDS(bind, m_iconRawImage, m_flyCurve, m_flyDuration, m_deleteTime);
}

void UIFlyObjIcon_DropAndFlyToTarget::Bind(Binder& bind) {
    UIFlyObjIcon_Abstract::Bind(bind);
    BIND_FIELDS(bind, m_anim, m_dropCurve, m_waitDuration);
}

// The two flights

void UIFlyObjIcon_FlyToTarget::StartTween_FlyToTarget(Vector3 from, Vector3 to, const std::string& address,
                                                      Callback<void()> onFlyEndFunc) {
    // The only step clears the trail, since the icon has just been put at its start.
    LoadIconAddress(address, {{m_flyDuration, from, to, m_flyCurve, "", true}}, std::move(onFlyEndFunc));
}

void UIFlyObjIcon_DropAndFlyToTarget::StartTween_DropAndFlyToTarget(const std::string& address,
                                                                    Callback<void()> onFlyEndFunc,
                                                                    Vector3 from, Vector3 dropPos,
                                                                    Vector3 to) {
    constexpr const char* drop = "DropAnim";
    // The drop lasts as long as its animation clip, so that both end together; without animator,
    // state or clip it takes 0 seconds.
    const auto* state = m_anim && m_anim->controller ? m_anim->controller->Find(drop) : nullptr;
    const float dropDuration = state && state->clip ? state->clip->length : 0;
    // Drop, rest, flight. The rest has no places, which turns the tween off, and the flight begins
    // where the drop ended, so only the first step clears the trail.
    LoadIconAddress(address,
                    {{dropDuration, from, dropPos, m_dropCurve, drop, true},
                     {m_waitDuration, {}, {}, {}, "", false},
                     {m_flyDuration, dropPos, to, m_flyCurve, "", false}},
                    std::move(onFlyEndFunc));
}

// What they share

void UIFlyObjIcon_Abstract::LoadIconAddress(const std::string& address, std::vector<UIFlyTask> tasks,
                                            Callback<void()> onFlyEndFunc) {
    object->SetActive(false);
    _onFlyEndFunc = std::move(onFlyEndFunc);
    m_iconRawImage->Load(address, {this, [this, address, tasks = std::move(tasks)](bool ok) {
                                       if (!ok) {
                                           // The end callback isn't called on this path, so a
                                           // caller can't count on one call for each icon.
                                           Log::Error("飛行物品圖載入失敗失敗直接移除：{}", address);
                                           return object->Destroy();
                                       }
                                       object->SetActive(true);
                                       _flight = StartRoutine(Begin(tasks));
                                   }});
}

// The steps are taken by value: the routine is suspended between them and needs a copy of its own
// that lives as long as it does.
Routine UIFlyObjIcon_Abstract::Begin(std::vector<UIFlyTask> tasks) {
    for (const UIFlyTask& task : tasks) {
        BeginTask(task);
        co_await Seconds(task.duration);
    }
    SetEndFly();
}

void UIFlyObjIcon_Abstract::BeginTask(const UIFlyTask& task) {
    // A step needs both places to move; with only one it counts as resting.
    const bool moves = task.tweenFrom && task.tweenTo;
    if (auto* tween = object->Get<TweenPosition>()) {
        tween->SetOn(moves);
        if (moves) {
            tween->from = *task.tweenFrom;
            tween->to = *task.tweenTo;
            tween->curve = task.curve;
            tween->seconds = task.duration;
            // One tween serves all steps, so it is wound back before it plays again.
            tween->ToBeginning();
            tween->PlayForward();
        }
    } else if (moves) {
        Log::Write(Log::Level::Error, "a flying icon needs a TweenPosition", object);
    }

    const bool plays = !task.animClipName.empty();
    if (m_anim) {
        m_anim->SetOn(plays);
        if (plays) m_anim->Play(task.animClipName);
    } else if (plays) {
        Log::Write(Log::Level::Error, "a flying icon needs an Animator to play " + task.animClipName, object);
    }

    if (!task.clearTrail) return;
    // Looked up at the first clearing and kept, because DealFxDestroy fades the same trail.
    if (!m_trail) m_trail = object->GetBelow<Trail>();
    if (m_trail) m_trail->Clear();
}

void UIFlyObjIcon_Abstract::Update() {
    if (m_isDelete) return;
    m_countTime += Clock::Delta();
    // With the default of 3 seconds, a drop of 1, a rest of 0.3 and a flight of 0.5 end in time at
    // 1.8; a longer flight is cut off here and still counts as arrived.
    if (m_countTime <= m_deleteTime) return;
    // Stopped first, or a later step could start the tween again after the end.
    _flight.Stop();
    SetEndFly();
}

void UIFlyObjIcon_Abstract::SetEndFly() {
    // Begin and Update can both get here; the flag lets only the first through.
    if (std::exchange(m_isDelete, true)) return;
    // A trail that is still pulled along wouldn't fade.
    if (auto* tween = object->Get<TweenPosition>()) tween->Stop();
    StartRoutine(DealFxDestroy(2));
    std::exchange(_onFlyEndFunc, {})();
}

Routine UIFlyObjIcon_Abstract::DealFxDestroy(float waitSecToDestroy) {
    for (Graphic* graphic : object->GetAllBelow<Graphic>())
        graphic->SetOn(false);
    for (Particles* particles : object->GetAllBelow<Particles>())
        particles->StopLooping(false);
    if (m_trail) {
        // Shortens the trail by 0.05 every 0.1 seconds, so a lifetime of 0.5 is gone after about a
        // second, then waits until its last points have vanished.
        while (m_trail->lifetime > 0 || m_trail->HasPoints()) {
            m_trail->lifetime -= 0.05f;
            co_await Seconds(0.1f);
        }
        m_trail->SetOn(false);
    }
    co_await Seconds(waitSecToDestroy);
    object->Destroy();
}
