/*
 * Checks whether a reward fits and starts its flight through the interface. Both resolve the
 * reward id with the same GetRewards arguments, so what is checked is also what flies.
 */
#include "activities/Claims.h"

#include "data/resources/Reward.h"
#include "events/FlyToRequests.h"
#include "events/ZOREvent.h"
#include "player/PlayerData.h"
#include "player/items/ItemRoom.h"
#include "player/items/WarehouseExpansion.h"
#include "ui/UIManager.h"
#include "ui/dialog/UIHint.h"
#include "ui/dialog/UIPromptMessage.h"

bool Claims::CheckStorageSizeEnough(std::int32_t reward, const Callback<void()>& leave) {
    constexpr std::int32_t makeRoom = 1810054;
    const std::int32_t why = ItemRoom::WhyNoRoom(RewardService::GetRewards(reward, false, false));
    // Every other result, including that there is room, goes to Refuse, whose negated answer is
    // returned.
    if (why != ItemRoom::warehouseIsFull) return !UIPromptMessage::Refuse(why);
    // The claim fails here even if the player agrees to expand, so it has to be made again
    // afterwards. On confirmation leave runs first, then the expansion box opens.
    UIHint::ShowHint(HintType::YesNo, why, makeRoom,
                     {UIManager::instance(), [leave] {
                          leave();
                          PlayerData::Of<WarehouseExpansion>().OpenUnlockWarehouseConfirmBox();
                      }});
    return false;
}

void Claims::Fly(std::int32_t reward, const Vector3& from, bool isSameTime) {
    RequestFlyObjectByRewards flight{.Rewards = RewardService::GetRewards(reward, false, false),
                                     .FlyObjPositionType = eFlyObjPositionType::UIObj,
                                     .IsSameTime = isSameTime};
    // One start for each reward: three rewards get three copies of the same position.
    flight.FromPositions.assign(flight.Rewards.size(), from);
    if (!flight.Rewards.empty()) ZOREvent::Raise(flight);
}
