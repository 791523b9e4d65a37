#include "farm/fishing/FishingBuoy.h"

#include <array>

#include "data/AddressReader.h"
#include "data/LoadFileManager.h"
#include "engine/core/Binder.h"
#include "engine/core/Log.h"
#include "engine/motion/Animator.h"
#include "farm/fishing/FishingArea.h"
#include "world/entities/players/PlayerEntity.h"

COMPONENT(FishingBuoy);

namespace {

Ref<FishingBuoy> buoy;

constexpr std::array<std::string_view, 5> states{"SW_fishing01_start", "SW_fishing02_waiting",
                                                 "SW_fishing03_bait", "SW_fishing04_reel",
                                                 "SW_fishing05_success"};

}  // namespace

FishingBuoy* FishingBuoy::Create() {
    if (!buoy) buoy = Object::Create("FishingBuoy")->Add<FishingBuoy>();
    return buoy;
}

void FishingBuoy::Remove() {
    if (buoy) buoy->object->Destroy();
    buoy = nullptr;
}

void FishingBuoy::Created() {
    constexpr std::int32_t model = 89000062;
    LoadFileManager::LoadAndInstantiate<Object>(AddressReader::GetAddress(model), object)
        .Completed.Add({this, [this](Object* made) {
                            _animator = made ? made->GetBelow<Animator>(true) : nullptr;
                            SetActionType(_actionType, 0);  // it falls from the air, not out of the water
                        }});
}

void FishingBuoy::Start() {
    const FishingArea* area = FishingArea::FocusArea();
    const PlayerEntity* player = PlayerEntity::mainPlayer();
    const Object* target = area && player ? area->FindNearestTarget(player->position()) : nullptr;
    if (!target) return;
    object->transform.SetPosition(target->transform.Position());
    object->transform.SetRotation(player->object->transform.Rotation());
}

void FishingBuoy::SetAction(ActionType type) {
    if (buoy) buoy->SetActionType(type);
}

void FishingBuoy::SetActionType(ActionType type, float fade) {
    _actionType = type;
    if (!_animator) return;
    const std::string_view state = states.at(static_cast<std::size_t>(type));
    _animator->CrossFade(state, fade);
    Log::Info("BuoyAction {}", state);
}
