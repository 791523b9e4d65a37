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

/// Nobody else comes any more.
void VisitFriendOrTell() {
    constexpr std::int32_t noFriend = 1900064;
    if (!VisitFriend()) UIPromptMessage::CenterMsg(noFriend);
}

/// Waits for the friends and their cards, as long as the screen is locked.
class FriendSearch : public Tracked {
public:
    static void Begin() {
        _now = std::make_unique<FriendSearch>();
        ZORProtocol::Request_Q_Subscribe();
    }

    FriendSearch() {
        ZOREvent::Register<OnFinishSubscribe>(this, [this](const OnFinishSubscribe&) {
            if (!GoOn()) Friends().GetScoialDetailByUIDs(eFriendPageType::Friend);
        });
        ZOREvent::Register<OnUpdateUIFriend>(this, [this](const OnUpdateUIFriend& update) {
            if (update.updateType == eFriendPageType::Friend) GoOn();
        });
    }

private:
    /// False while cards are missing.
    static bool GoOn() {
        if (!Friends().CheckFriendReadyGet(eFriendPageType::Friend)) return false;
        _now.reset();
        VisitFriendOrTell();
        return true;
    }

    static inline std::unique_ptr<FriendSearch> _now;

    /// Somebody's card may never come.
    ScreenLock _lock{+[] {
        _now.reset();
        VisitFriendOrTell();
    }};
};

}  // namespace

void PlayerGuideManager::GuideToFriendFarm() {
    if (!Friends().CheckFriendReadyGet(eFriendPageType::Friend) || !VisitFriend()) FriendSearch::Begin();
}
