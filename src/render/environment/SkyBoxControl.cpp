/*
 * Keeps far scenery centred on the camera's rig, turns it slowly, and points heads at the sun.
 * Controls register by object name in a shared map, which `SetSkyBoxScale` searches. Camera and
 * light are looked up during updates, so either may appear later than these components.
 */
#include "render/environment/SkyBoxControl.h"

#include <cmath>

#include "engine/core/Binder.h"
#include "engine/core/time/Clock.h"
#include "engine/render/Camera.h"
#include "engine/render/Sun.h"
#include "engine/system/Settings.h"
#include "render/GraphicsPreference.h"
#include "render/environment/LightController.h"

COMPONENT(SkyBoxControl);
COMPONENT(SkyBoxObject);
COMPONENT(LookAtSun);

/// The pivot that the camera turns about.
static Object* CameraRig() {
    const Camera* camera = Camera::Main();
    return camera ? camera->object->Parent() : nullptr;
}

void SkyBoxControl::Bind(Binder& bind) {
    BIND_FIELDS(bind, _UseControl, eulerAngles, _target);
}

void SkyBoxControl::Created() {
    _name = object->Name();
    allSkyBoxObject[_name] = this;
}
// The map holds a bare pointer, so it must be taken out here. Only its own entry goes: a later
// object of the same name may have replaced it.
void SkyBoxControl::Destroyed() {
    const auto found = allSkyBoxObject.find(_name);
    if (found != allSkyBoxObject.end() && found->second == this) allSkyBoxObject.erase(found);
}

void SkyBoxControl::Start() {
    _instance = this;
    GraphicsPreference::SetQuality(Settings::GetInt("quality"));
}

void SkyBoxControl::SetSkyBoxScale(const std::string& name, float Scale) {
    const auto found = allSkyBoxObject.find(name);
    if (found != allSkyBoxObject.end()) found->second->object->transform.SetLocalScale(Vector3(Scale));
}

void SkyBoxControl::Update() {
    if (_UseControl) {
        if (!_target) _target = CameraRig();
        if (_target) object->transform.SetLocalPosition(_target->transform.LocalPosition());
    }
    // Wraps at 360: 359.9 plus 0.3 becomes 0.2, so the float stays fine enough for small steps.
    Rotation = std::fmod(Rotation + Clock::Delta(), 360.0f);
    eulerAngles.y = Rotation;
    object->transform.SetLocalRotation(::Rotation::FromEuler(eulerAngles));
}

void SkyBoxObject::Update() {
    if (const Object* rig = CameraRig()) object->transform.SetLocalPosition(rig->transform.LocalPosition());
}

void LookAtSun::Bind(Binder& bind) {
    BIND_FIELDS(bind, _heads);
}

void LookAtSun::Start() {
    // An empty head still takes a place, so both lists keep the same indexes.
    for (const auto& head : _heads)
        _originLocalRotation.push_back(head ? head->transform.LocalRotation() : Quaternion(1, 0, 0, 0));
}

void LookAtSun::Update() {
    const LightController* light = LightController::Instance();
    const Sun* sun = light ? light->_DirectionalLight() : nullptr;
    if (!sun) return;
    for (std::size_t i = 0; i < _heads.size(); ++i) {
        if (!_heads[i]) continue;
        Transform& head = _heads[i]->transform;
        // Starts from the rest pose each frame; otherwise the turns would add up and twist the
        // head.
        head.SetLocalRotation(_originLocalRotation[i]);
        head.SetRotation(::Rotation::Between(head.Forward(), -sun->object->transform.Forward()) *
                         head.Rotation());
    }
}
