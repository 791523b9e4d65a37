#pragma once

#include <deque>
#include <string_view>

#include "engine/core/life/Signal.h"
#include "world/entities/BaseEntity.h"

class Animator;
class VFXAnimator;
namespace LoadFileManager {
template <class T>
class OnFinishEvent;
}

/// An entity with a model, which it loads, shows and hides, and moves through a queue of animations.
class ObjectEntity : public BaseEntity {
public:
    // Its place in the world. Writing moves the object.

    virtual Vector3 position() const { return _position; }
    virtual void SetPosition(Vector3 position);
    /// Degrees about the upward axis; 0 looks along z.
    virtual float direction() const { return _direction; }
    virtual void SetDirection(float direction);
    /// Whether the model is to be seen.
    virtual bool show() const { return _show; }
    virtual void SetShow(bool show);

    // The model

    /// Loads the model of an address, or takes the given object for it. No name stands for the present one,
    /// an empty one unloads. True when the model is there.
    bool Load(std::optional<std::string> modelName, Object* entityObj = nullptr) override;
    void Unload() override;
    /// Puts an object in the model's place; `reset` fits one that has just been loaded to the scene.
    virtual bool ResetEntityObject(Object* entityObj, bool reset);

    /// Told whenever a load has ended, well or not.
    Signal<ObjectEntity&> actionLoad;
    /// Told before the model goes.
    Signal<ObjectEntity&> actionUnload;

    Ref<Object> entityObj;
    /// The model's own, if it has one.
    Ref<Animator> animator;
    /// Plays effects on it. The model's own, or one that is added at the first call.
    VFXAnimator* vfxAnimator();

    /// The first object of that name below the root, depth first; null when there is none.
    static Object* FindBone(const Object* root, std::string_view boneName);
    /// What it has of that kind.
    template <class T>
    static T* FindBoneComponent(const Object* root, std::string_view boneName) {
        const Object* bone = FindBone(root, boneName);
        return bone ? bone->Get<T>() : nullptr;
    }

    // Animations, by the names of the animator's states

    /// Begins at once, or over `fadeLength` seconds, at a share of the animation's length.
    virtual void PlayAnimation(const std::string& aniName, float fadeLength, float normalizedTime);
    /// Whether it is the current one, or waits in the queue.
    virtual bool IsAnimationPlay(std::string_view aniName, bool checkCurrent = true,
                                 bool checkList = true) const;
    /// Whether nothing comes after it.
    virtual bool IsAnimationLast(std::string_view aniName) const;
    /// Queues it, unless it is found by one of the checks. What is queued begins when the animation before
    /// it ends; one that loops gives way at once.
    virtual bool AddAnimation(const std::string& aniName, bool checkCurrent, bool checkList,
                              bool toLast = true);
    virtual void ClearAnimation(bool clearCurrent, bool clearList);
    bool AnimatorHasState(std::string_view aniName) const;

    /// The animation begun last.
    virtual const std::string& currentAniName() const { return _currentAniName; }
    virtual void SetCurrentAniName(const std::string& aniName) { _currentAniName = aniName; }
    /// Its share done, kept while there is no model.
    float currentAniTime = 0;
    std::deque<std::string> playAniName;

protected:
    void Start() override;
    void Update() override;
    void Destroyed() override;

    /// Has the animator play it, if it can.
    void Animate(std::string_view aniName, float fadeLength, float normalizedTime);

    std::string _currentAniName;

private:
    void OnLoadFinish(Object* made);
    /// Nobody waited for it any more.
    static void OnLoadFinishDestroy(Object* made);
    void DropLoading();
    bool CanAnimate() const;

    Vector3 _position{0, 0, 0};
    float _direction = 0;
    bool _show = true;
    bool _skipUpdate = false;                                      // an animation has just begun
    LoadFileManager::OnFinishEvent<Object>* _operation = nullptr;  // while a model is on the way
    Ref<VFXAnimator> _vfxAnimator;
};
