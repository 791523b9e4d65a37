#pragma once

#include <string>
#include <vector>

#include "engine/core/Component.h"
#include "engine/math/Rotation.h"
#include "world/control/FreeSight.h"

class Animator;
class BlockEntity;
class Camera;
struct RequestLockCamera;

/// The camera of villages and of the big map, and the one place that moves it. It sits on the camera, whose
/// parent is the pivot: the point that it looks at and turns about. The pivot follows the player, the touch
/// area turns it, and an animator on it holds the camera somewhere on its zoom path.
///
/// For a close-up the camera is locked at a place of its own; `Unlock` brings it back.
class UIBasicControlCamera : public Component {
public:
    /// None before the first scene has one. It stays over scenes.
    static UIBasicControlCamera* instance() { return _instance; }
    static Camera* main();
    Object* Pivot() const { return object->Parent(); }

    // Zoom: 0 is nearest. The limits hold from the next change on.

    static inline float zoomMin = 0, zoomMax = 1;
    float zoom() const { return _zoom; }
    void SetZoom(float zoom);
    /// Where the pivot looks, in degrees.
    float direction() const;
    void SetView(float zoom, float direction);

    // Close-ups. Places are the pivot's own, times in seconds; 0 or less: at once.

    bool isLock() const { return _isLock; }
    void Lock(Vector3 position, const Quaternion& rotation, float time);
    /// The same with a place in the world.
    void LockToGlobal(Vector3 position, const Quaternion& rotation, float time);
    /// Back to where the first lock found the camera. Without a lock nothing changes.
    void Unlock(float time);
    /// The next lock still leads back to where the one before found the camera: going from one close-up
    /// straight to another.
    static inline bool _SkipKeepPos = false;
    /// Somebody is looked at, until it is nobody again: nothing and no one stands before them. Whoever is
    /// followed is always seen, but people may walk past.
    void KeepInSight(const BlockEntity* one);

    // What the pivot follows; none leaves it where it is, or as it is turned. It waits for a lock's motion.

    void AttachTransform(Object* position, Object* rotation);

    // Another zoom path for a while. The way back has the zoom and direction of before.

    /// Names a state of the animator; seen from the next change of the zoom on. False for no name.
    bool PushAniState(std::string stateName);
    /// False when there is none to go back to.
    bool PopAniState();

protected:
    void Created() override;
    void Start() override;
    void LateUpdate() override;
    LateStage StageOfLateUpdate() const override { return LateStage::Camera; }

private:
    struct Pose {
        Vector3 position{0, 0, 0};
        Quaternion rotation{1, 0, 0, 0};
    };
    struct CameraParam {
        std::string stateName;
        float zoom, dir;
    };

    Pose PoseNow() const;
    void SetPose(const Pose& pose);
    void BlendTo(const Pose& target, float time);
    bool IsBlending() const { return fadeTime < fadeTimeTotal; }
    void Blend();
    void Follow();
    void HandleLock(const RequestLockCamera& request);

    static inline Ref<UIBasicControlCamera> _instance;

    Ref<Animator> cameraAnimator;
    std::string _stateName = "CameraZoom";
    std::vector<CameraParam> camearParams;
    float _zoom = 0;

    FreeSight _sight;
    Ref<const BlockEntity> _faced;

    bool _isLock = false;
    Pose _orig, _source, _target;
    float fadeTime = 0, fadeTimeTotal = 0;
    Ref<Object> attachPosition, attachRotation;
};
