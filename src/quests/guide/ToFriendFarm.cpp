// To a friend's village. The list may be old, or without cards: then both are asked for first.

#include <memory>

#include "events/SocialEvents.h"
#include "events/ZOREvent.h"
#include "player/VillageVisit.h"
#include "quests/guide/PlayerGuideManager.h"
#include "social/friends/FriendRequests.h"
#include "social/friends/PlayerFriends.h"
#include "ui/dialog/ScreenLock.h"
#include "ui/dialog/UIPromptMessage.h"

namespace {

bool VisitFriend() {
    const std::uint32_t target = Friends().GetRandomFriendPlayerID();
    if (target == 0) return false;
    CheckBeforeEnterVillage(target, Friends().GetSocialVillageIdByPlayerID(eFriendPageType::Friend, target));
    return true;
}

/// Waits for the friends and their cards, as long as the screen is locked.
class FriendSearch : public Tracked {
public:
    static void Begin() {
        _now = std::make_unique<FriendSearch>();
        ZORProtocol::Request_Q_Subscribe();
    }

    FriendSearch() {
        ZOREvent::Register<OnFinishSubscribe>(this, [this] {
            if (!GoOn()) Friends().GetScoialDetailByUIDs(eFriendPageType::Friend);
        });
        ZOREvent::Register<OnUpdateUIFriend>(this, [this](const OnUpdateUIFriend& update) {
            if (update.updateType == eFriendPageType::Friend) GoOn();
        });
    }

private:
    /// False while cards are missing.
    static bool GoOn() {
        constexpr std::int32_t noFriend = 1900064;
        if (!Friends().CheckFriendReadyGet(eFriendPageType::Friend)) return false;
        _now.reset();
        if (!VisitFriend()) UIPromptMessage::CenterMsg(noFriend);
        return true;
    }

    static inline std::unique_ptr<FriendSearch> _now;

    /// Somebody's card may never come, or nobody's.
    ScreenLock _lock{+[] {
        constexpr std::int32_t tryAgain = 1810056;
        _now.reset();
        if (!VisitFriend()) UIPromptMessage::CenterMsg(tryAgain);
    }};
};

}  // namespace

void PlayerGuideManager::GuideToFriendFarm() {
    if (!Friends().CheckFriendReadyGet(eFriendPageType::Friend) || !VisitFriend()) FriendSearch::Begin();
}
