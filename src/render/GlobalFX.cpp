/*
 * Loads an effect, puts it at a place and adds this component, which destroys the object once its
 * longest particle system has had its time.
 */
#include "render/GlobalFX.h"

#include "data/AddressReader.h"
#include "data/LoadFileManager.h"
#include "engine/core/time/Clock.h"
#include "engine/motion/Particles.h"

COMPONENT(GlobalFX);

void GlobalFX::PlayFX(std::int32_t pkey, Vector3 position) {
    const std::string path = AddressReader::GetAddress(pkey);
    if (AddressReader::IsValid(path)) PlayFX(path, position);
}

void GlobalFX::PlayFX(std::string path, Vector3 position) {
    const auto take = [position](Object* made) {
        if (!made) return;
        made->transform.SetPosition(position);
        made->Add<GlobalFX>();
    };
    LoadFileManager::LoadAndInstantiate<Object>(std::move(path), {}, 3).Completed.Add({Forever(), take});
}

void GlobalFX::Start() {
    // The initial 1 gives way to the lengths that are found. Without particles it stays 0, and the
    // first `Update` destroys the object.
    _timeMax = 0;
    for (const Particles* particles : object->GetAllBelow<Particles>(true))
        _timeMax = std::max(_timeMax, particles->Length());
}

void GlobalFX::Update() {
    _time += Clock::Delta();
    if (_time >= _timeMax) object->Destroy();
}
