#pragma once

#include <map>
#include <string>
#include <vector>

#include "engine/core/Component.h"
#include "engine/math/Rotation.h"

/// What lies far away all around: it goes with whoever looks, and turns slowly. All of these share one angle,
/// to which each adds.
class SkyBoxControl : public Component {
public:
    static SkyBoxControl* Instance() { return _instance; }
    /// Of the one on the object of that name; nothing when there is none.
    static void SetSkyBoxScale(const std::string& name, float Scale);

    void Bind(Binder& bind) override;

protected:
    void Created() override;
    void Start() override;
    void Update() override;
    void Destroyed() override;

private:
    static inline Ref<SkyBoxControl> _instance;
    static inline std::map<std::string, SkyBoxControl*> allSkyBoxObject;
    static inline float Rotation = 0;  // degrees

    std::string _name;  // under which it is registered
    bool _UseControl = true;
    Vector3 eulerAngles{0, 0, 0};
    Ref<Object> _target;  // none: the camera's rig
};

/// Only goes with the camera's rig.
class SkyBoxObject : public Component {
protected:
    void Update() override;
};

/// Turns its heads to the sun of the scene's `LightController`.
class LookAtSun : public Component {
public:
    void Bind(Binder& bind) override;

protected:
    void Start() override;
    void Update() override;

private:
    std::vector<Ref<Object>> _heads;
    std::vector<Quaternion> _originLocalRotation;
};
