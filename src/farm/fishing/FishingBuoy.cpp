/*
 * Keeps the one fishing float: its place on the water, its animation and the line to the rod. Its
 * model loads after creation, so an action is stored first and played once the animator is there.
 * Each frame the line is drawn anew between rod tip and float, and its sag depends on the current
 * action.
 */
#include "farm/fishing/FishingBuoy.h"

#include <algorithm>
#include <array>

#include "data/AddressReader.h"
#include "data/LoadFileManager.h"
#include "engine/core/Binder.h"
#include "engine/core/Log.h"
#include "engine/motion/Animator.h"
#include "engine/motion/Line.h"
#include "farm/fishing/FishingArea.h"
#include "world/entities/players/PlayerEntity.h"

COMPONENT(FishingBuoy);

namespace {

Ref<FishingBuoy> buoy;

// Indexed by the value of ActionType, so both must keep the same order: SW_fishing04_reel is 3 and
// picks the fourth name.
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
                            _line = made ? made->GetBelow<Line>(true) : nullptr;
                            SetActionType(_actionType, 0);  // it falls from the air, not out of the water
                        }});
}

void FishingBuoy::Start() {
    const FishingArea* area = FishingArea::FocusArea();
    const PlayerEntity* player = PlayerEntity::mainPlayer();
    // Without an area, a player or a water point the float stays where it was created.
    const Object* target = area && player ? area->FindNearestTarget(player->position()) : nullptr;
    if (!target) return;
    object->transform.SetPosition(target->transform.Position());
    object->transform.SetRotation(player->object->transform.Rotation());
}

/// The line hangs from the rod, and is tight while a fish pulls.
void FishingBuoy::LateUpdate() {
    constexpr int pieces = 12;
    constexpr float slack = 0.08f, mostSag = 0.35f, overWater = 0.2f;
    const PlayerEntity* player = PlayerEntity::mainPlayer();
    const Object* rod = player ? player->fishingRodLook()->entityObj.Get() : nullptr;
    const Object* tip = rod ? rod->FindDeep("tip") : nullptr;
    const Object* end = _line ? _line->object->Parent()->Find("Float") : nullptr;
    // Until the model and the rod are both there, the line's points are left alone.
    if (!tip || !end) return;
    const Vector3 from = tip->transform.Position();
    const Vector3 to = end->transform.Position() + Vector3(0, overWater, 0);
    const bool isTight =
        _actionType == ActionType::SW_fishing03_bait || _actionType == ActionType::SW_fishing04_reel;
    // The sag is 8 % of the distance, at most 0.35: a line of 3 sags 0.24, one of 10 sags 0.35.
    const float sag = isTight ? 0 : std::min(slack * glm::distance(from, to), mostSag);
    _line->points.clear();
    for (int i = 0; i <= pieces; ++i) {
        const float share = static_cast<float>(i) / pieces;
        // A parabola that is 0 at both ends and the full sag in the middle: a share of 0.25 gives
        // 0.75 of it, 0.5 gives all. Twelve pieces need thirteen points, hence the <= in the loop.
        const Vector3 down(0, sag * 4 * share * (1 - share), 0);
        _line->points.push_back(_line->object->transform.PointToLocal(glm::mix(from, to, share) - down));
    }
}

void FishingBuoy::SetAction(ActionType type) {
    if (buoy) buoy->SetActionType(type);
}

void FishingBuoy::SetActionType(ActionType type, float fade) {
    // Stored before the animator is checked, because the load callback in Created plays whatever
    // is stored here.
    _actionType = type;
    if (!_animator) return;
    const std::string_view state = states.at(static_cast<std::size_t>(type));
    _animator->CrossFade(state, fade);
    Log::Info("BuoyAction {}", state);
}
