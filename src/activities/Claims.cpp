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
    constexpr std::int32_t backpackIsFull = 1810055, warehouseIsFull = 1810053, makeRoom = 1810054;
    const auto tell = [] { UIPromptMessage::CenterMsg(backpackIsFull); };
    const auto askForMore = [&] {
        UIHint::ShowHint(HintType::YesNo, warehouseIsFull, makeRoom,
                         {UIManager::instance(), [leave] {
                              leave();
                              PlayerData::Of<WarehouseExpansion>().OpenUnlockWarehouseConfirmBox();
                          }});
    };
    return ItemRoom::CheckStorageSizeEnought(RewardService::GetRewards(reward, false, false), false, tell,
                                             askForMore);
}

void Claims::Fly(std::int32_t reward, const Vector3& from, bool isSameTime) {
    RequestFlyObjectByRewards flight{.Rewards = RewardService::GetRewards(reward, false, false),
                                     .FlyObjPositionType = eFlyObjPositionType::UIObj,
                                     .IsSameTime = isSameTime};
    flight.FromPositions.assign(flight.Rewards.size(), from);
    if (!flight.Rewards.empty()) ZOREvent::Raise(flight);
}
