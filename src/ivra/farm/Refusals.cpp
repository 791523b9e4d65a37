/*
 * Turns a result into yes or no. For a refusal it picks one text key, where related errors share a
 * key and those not listed fall back to `notNow`, and passes it to the UIManagerC twin. Success
 * returns before that, and without such a twin the refusal is still returned, only without a
 * message.
 */
#include "ivra/farm/Refusals.h"

#include "ivra/core/Twin.h"

bool Granted(Protocol::eErrorId result) {
    using enum Protocol::eErrorId;
    constexpr std::int32_t needsMore = 1723002, notNow = 1723004, noRoom = 1810053, allBusy = 1810109,
                           enoughToday = 1810283, lowLevel = 1900114, isLocked = 1900009;
    const auto text = [&] {
        switch (result) {
            case PlayerItem_NotEnough:
            case PlayerCurrency_NotEnough:
                return needsMore;
            case PlayerItem_Full:
                return noRoom;
            case ProduceBuilding_ProduceFail:
                return allBusy;
            case ProduceBuilding_NoProductItem:
                return enoughToday;
            case DomainBlock_LevelLimit:
                return lowLevel;
            case DomainBlock_SpaceNotOpen:
            case DomainBlock_ErrIndex:
                return isLocked;
            default:
                return notNow;
        }
    };
    if (result == Success) return true;
    if (const Twin* windows = FindTwin("UIManagerC")) windows->Call("CenterMsgByPkey", text());
    return false;
}
