/*
 * Gives an entity a model that is loaded by address or handed over, and plays animations on it one
 * after another. Load starts an operation whose end leads through OnLoadFinish to
 * ResetEntityObject, or to Unload when nothing was made. Unload and DropLoading bring the state
 * back to no model and no pending load. Update watches the animator and takes the next name from
 * the queue when the current animation is done or loops.
 */
#include "world/entities/ObjectEntity.h"

#include <algorithm>
#include <cmath>

#include "data/LoadFileManager.h"
#include "engine/motion/Animator.h"
#include "render/VFXAnimator.h"
#include "render/shape/ShapeSystem.h"
#include "session/StateManager.h"

COMPONENT(ObjectEntity);

void ObjectEntity::SetPosition(Vector3 position) {
    _position = position;
    object->transform.SetPosition(position);
}

void ObjectEntity::SetDirection(float direction) {
    _direction = direction;
    object->transform.SetRotation(Rotation::FromEuler({0, direction, 0}));
}

void ObjectEntity::SetShow(bool show) {
    _show = show;
    if (entityObj) entityObj->SetActive(show);
}

// Takes over the placing that the object already has, through the virtual setters, so that the
// stored position and direction agree with the transform.
void ObjectEntity::Start() {
    SetPosition(object->transform.Position());
    SetDirection(Rotation::ToEuler(object->transform.Rotation()).y);
}

void ObjectEntity::Destroyed() {
    Unload();
}

// The model

bool ObjectEntity::Load(std::optional<std::string> name, Object* given) {
    // The same name again is answered without new work: true when its model is there, false while
    // it is still on the way. After a failed load neither case holds, so the name is tried again.
    // A call without a name never equals the present one and therefore loads it anew.
    if (name == modelName) {
        if (_isLoaded && entityObj && (!given || given == entityObj)) return true;
        if (!_isLoaded && !given) return false;
    }
    if (name) modelName = std::move(*name);
    if (modelName.empty()) {
        Unload();
    } else if (given) {
        ResetEntityObject(given, false);
    } else {
        // DropLoading marks the entity as loaded, so the flag has to be cleared after it, not
        // before.
        DropLoading();
        _isLoaded = false;
        _operation = &LoadFileManager::LoadAndInstantiate<Object>(modelName);
        _operation->Completed.Add({this, &ObjectEntity::OnLoadFinish});
        // This handler is not bound to the entity and stays when DropLoading takes the other one
        // away. A model that comes too late then has no parent, and that is how it is recognised
        // and destroyed.
        _operation->Completed.Add(&OnLoadFinishDestroy);
        return false;
    }
    actionLoad(*this);
    return _isLoaded;
}

void ObjectEntity::OnLoadFinish(Object* made) {
    _operation = nullptr;
    if (made)
        ResetEntityObject(made, true);
    else
        Unload();
    actionLoad(*this);
}

void ObjectEntity::OnLoadFinishDestroy(Object* made) {
    if (made && !made->Parent()) made->Destroy();
}

// Returns true only when an object has been put in place. With null it unloads and returns false.
bool ObjectEntity::ResetEntityObject(Object* given, bool reset) {
    if (!IsAlive()) return false;
    if (given) given->SetParent(object);  // first: it may be a part of the model that goes now
    // Unload destroys the present model, so it is left out when the same object is given again.
    // DropLoading then still ends a load that is under way.
    if (!given || given != entityObj) Unload();
    DropLoading();
    entityObj = given;
    if (!given) return false;
    // A model may bring entities of its own; they go, so that this one alone drives it.
    for (ObjectEntity* other : given->GetAllBelow<ObjectEntity>(true)) {
        other->SetOn(false);
        other->Destroy();
    }
    animator = given->GetBelow<Animator>(true);
    if (reset) StateManager::ResetAll(*given, !given->GetBelow<ShapeSystem>(true));
    // SetShow may have been called while there was no model; its wish takes effect here.
    given->SetActive(_show);
    return true;
}

// The order matters: the animation's share is read while the animator is there, and listeners are
// told while entityObj still points to the model.
void ObjectEntity::Unload() {
    if (CanAnimate()) currentAniTime = animator->Now().share;
    actionUnload(*this);
    if (entityObj) entityObj->Destroy();
    entityObj = nullptr;
    animator = nullptr;
    DropLoading();
}

// Here _isLoaded means that nothing is on the way, not that there is a model: it is also true
// after a failed load or an unload.
void ObjectEntity::DropLoading() {
    _isLoaded = true;
    if (_operation) _operation->Completed.Remove({this, &ObjectEntity::OnLoadFinish});
    _operation = nullptr;
}

VFXAnimator* ObjectEntity::vfxAnimator() {
    if (!_vfxAnimator && entityObj) _vfxAnimator = entityObj->GetBelow<VFXAnimator>(true);
    if (!_vfxAnimator) _vfxAnimator = object->GetOrAdd<VFXAnimator>();
    return _vfxAnimator;
}

Object* ObjectEntity::FindBone(const Object* root, std::string_view boneName) {
    return root ? root->FindDeep(boneName) : nullptr;
}

// Animations

bool ObjectEntity::CanAnimate() const {
    return animator && animator->IsActive() && animator->controller;
}

bool ObjectEntity::AnimatorHasState(std::string_view aniName) const {
    return CanAnimate() && animator->HasState(aniName);
}

void ObjectEntity::PlayAnimation(const std::string& aniName, float fadeLength, float normalizedTime) {
    SetCurrentAniName(aniName);
    Animate(aniName, fadeLength, normalizedTime);
}

// Sets the remembered share to 0 even when the animator lacks the state. A start above 1 keeps its
// fraction, so 2.25 begins at 0.25, while exactly 1 stays 1.
void ObjectEntity::Animate(std::string_view aniName, float fadeLength, float normalizedTime) {
    currentAniTime = 0;
    if (normalizedTime > 1) normalizedTime -= std::floor(normalizedTime);
    if (!AnimatorHasState(aniName)) return;
    // Without a length in the present state there is nothing to fade from, so the new one begins
    // at once.
    const float fade = animator->Now().length > 0 ? fadeLength : 0;
    animator->CrossFade(aniName, fade, normalizedTime);
    // The next Update is passed over. Otherwise it could read the share of the animation being
    // left and take another name from the queue too early.
    _skipUpdate = true;
}

bool ObjectEntity::IsAnimationPlay(std::string_view aniName, bool checkCurrent, bool checkList) const {
    return (checkCurrent && currentAniName() == aniName) ||
           (checkList && std::find(playAniName.begin(), playAniName.end(), aniName) != playAniName.end());
}

bool ObjectEntity::IsAnimationLast(std::string_view aniName) const {
    return (playAniName.empty() ? currentAniName() : playAniName.back()) == aniName;
}

bool ObjectEntity::AddAnimation(const std::string& aniName, bool checkCurrent, bool checkList, bool toLast) {
    if (aniName.empty() || IsAnimationPlay(aniName, checkCurrent, checkList)) return false;
    playAniName.insert(toLast ? playAniName.end() : playAniName.begin(), aniName);
    return true;
}

// Only names and the share are cleared; the animator goes on with what it plays. An empty current
// name also lets Update begin the same looping animation afresh.
void ObjectEntity::ClearAnimation(bool clearCurrent, bool clearList) {
    if (clearCurrent) {
        SetCurrentAniName("");
        currentAniTime = 0;
    }
    if (clearList) playAniName.clear();
}

void ObjectEntity::Update() {
    // The exchange stands first so that the flag is cleared in any case and holds back one Update
    // only.
    if (std::exchange(_skipUpdate, false) || !CanAnimate() || animator->Next()) return;
    const auto now = animator->Now();
    currentAniTime = now.share;
    // At a share of 0.6 an animation that does not loop keeps the queue waiting; at 1 it gives
    // way. A looping one gives way at any share.
    if (playAniName.empty() || (now.share < 1 && !now.loops)) return;
    const std::string next = std::move(playAniName.front());
    playAniName.pop_front();
    // If the looping animation is also the next in the queue, its name is taken out but it runs on
    // without a restart.
    if (!now.loops || currentAniName() != next) PlayAnimation(next, 0.1f, 0);
}
