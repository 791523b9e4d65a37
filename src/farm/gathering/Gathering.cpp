// How the player gathers at a place, from the tap to what the server gives.

#include <algorithm>

#include "data/GameDataManager.h"
#include "data/rows/CreaturesRows.h"
#include "engine/core/Log.h"
#include "engine/core/time/Timers.h"
#include "events/FlyToRequests.h"
#include "events/WorldEvents.h"
#include "events/ZOREvent.h"
#include "farm/gathering/CollectEntity.h"
#include "farm/gathering/CollectMessages.h"
#include "farm/gathering/VillageCollects.h"
#include "player/CacheLoginData.h"
#include "player/PlayerData.h"
#include "render/VFXAnimator.h"
#include "ui/TutorialManager2.h"
#include "ui/dialog/UIPromptMessage.h"
#include "world/entities/players/PlayerEntity.h"
#include "world/entities/players/PlayerRide.h"

namespace {

/// What the player does with a tool.
struct ToolUse {
    // `tool` is matched against a place's `ToolBarFunction`; `motion` is the key of the
    // `MotionList` row to play with it.
    std::int32_t tool, motion;
};
constexpr std::int32_t COLLECT_AX_TOOL_PKEY = 26000005, AX_MOTION_PKEY = 27000014;
constexpr std::int32_t COLLECT_CROSS_TOOL_PKEY = 26000006, CROSS_MOTION_PKEY = 27000013;
constexpr std::int32_t COLLECT_GLOVES_TOOL_PKEY = 26000008, GLOVES_MOTION_PKEY = 27000023;
constexpr ToolUse toolUses[] = {{COLLECT_AX_TOOL_PKEY, AX_MOTION_PKEY},
                                {COLLECT_CROSS_TOOL_PKEY, CROSS_MOTION_PKEY},
                                {COLLECT_GLOVES_TOOL_PKEY, GLOVES_MOTION_PKEY}};

// A tool without a row in `toolUses` gives 0 and not an error. For example, 26000006 is found in
// the second row and gives 27000013.
std::int32_t MotionFor(std::int32_t tool) {
    const auto* use = std::ranges::find(toolUses, tool, &ToolUse::tool);
    return use == std::end(toolUses) ? 0 : use->motion;
}

}  // namespace

void CollectEntity::clickCollect(std::int32_t) {
    Log::Info("collect:{}", entityID);
    // Goes out before the refusal check, so a place that can be gathered is still selected when
    // the player is refused. After a refusal nothing below runs, and `_collecting` stays as it
    // was.
    if (IsCollect()) ZOREvent::Raise(RequestSelectCollectionPoint{this});
    if (UIPromptMessage::Refuse(WhyNotGather())) return;

    _collecting = this;
    // If there was no ride to leave, the action starts at once. Otherwise it waits half a second,
    // so that the motion doesn't begin while the player is still getting off.
    if (!PlayerRide::GetOff()) return collectPreAction();
    constexpr float toDismount = 0.5f;
    CallLater({this, &CollectEntity::collectPreAction}, toDismount);
}

/// The server is asked when the tool strikes.
void CollectEntity::collectPreAction() {
    if (!CollectData) return SendCollectItem();
    // Set before the request is sent, so that it is in place whenever the answer comes.
    PlayerData::Of<VillageCollects>().m_nowCollectEntity = this;
    float untilStrike = 0;
    PlayerEntity* player = PlayerEntity::mainPlayer();
    const std::int32_t action = MotionFor(CollectData->ToolBarFunction);
    const auto motion = GameDataManager::GetData<MotionList>(action, Key::Full);
    // Without a player or a row for the motion, `untilStrike` stays 0: the request is still sent,
    // only without the turn and the motion.
    if (player && motion) {
        untilStrike = motion->Sendtime;
        player->FaceTo(position() - player->position(), 0);
        player->PlayAction(action, player->position(), player->direction(), untilStrike, false);
    }
    CallLater({this, &CollectEntity::SendCollectItem}, untilStrike);
}

// Both the dismounting and the swing may have delayed this, so `IsCollect` is asked again here and
// not taken over from the tap. `_collecting` is cleared first, so it is released even when nothing
// is sent.
void CollectEntity::SendCollectItem() {
    _collecting = nullptr;
    if (!IsCollect()) return;  // the day has ended meanwhile, and this grows elsewhere now
    Log::Info("Collect Send");
    // A dungeon's request names the place by its point key and index alone. The village requests
    // below also carry `PKeyDomain`, and in another's village the owner's id goes in front of the
    // same model.
    if (CollectEntityType == eCollectEntityType::Dungeon)
        return ZORProtocol::Request_Q_CollectItem(
            {PKeyCollectPoint, CollectPointIndex, CollectData->ToolBarFunction, 0});
    const Protocol::Outer::VillageCollect::ProtocolVillageCollectModel asked{
        PKeyDomain, PKeyCollectPoint, CollectPointIndex, CollectData->ToolBarFunction, 0};
    if (CacheLoginData::IsOtherVillage())
        ZORProtocol::Request_Q_GuestCollectItem(CacheLoginData::VillageOwnerId, asked);
    else
        ZORProtocol::Request_Q_VillageCollectItem(asked);
}

// The server has given it

void CollectEntity::DisplayFlyObject(const std::vector<ItemData>& items) const {
    if (items.empty()) return;
    RequestFlyObjectByItems request;
    request.Items = items;
    // One start for each item, all at this place: three items give three equal positions.
    request.FromPositions.assign(items.size(), position());
    ZOREvent::Raise(request);
}

void CollectEntity::CollectSuccess(bool isSpirt) {
    TutorialManager2::CheckStepFinish(TeachConditionType::Collect_Success);
    if (isSpirt) PlayBonus();
    ReFreshInfo(true);
}

void CollectEntity::PlayBonus() const {
    PlayerEntity* player = PlayerEntity::mainPlayer();
    const std::int32_t group = GetCollectToolGroup();
    // For any other tool group `effect` stays null, and nothing is played.
    const char* effect = group == WOOD_TOOL_GROUP     ? "Effect/Collection/VFA_collect01_plus"
                         : group == MINING_TOOL_GROUP ? "Effect/Collection/VFA_collect02_plus"
                         : group == PICK_TOOL_GROUP   ? "Effect/Collection/VFA_collect03_plus"
                                                      : nullptr;
    if (player && effect) player->vfxAnimator()->LoadAndPlay(effect);
}
