/*
 * Shows whose village the player is visiting and lets them give the owner a like. The owner's card
 * comes from FarmInteractService, the total from an answer to AskForTotal, and the player's own
 * likes from PlayerLikes. Cards and totals may belong to somebody else, so they are compared with
 * CacheLoginData::VillageOwnerId before they are shown. RegisterEvent first listens, then draws
 * what is already known, and then asks for the total.
 */
#include "farm/UIFarmInteract.h"

#include <string>

#include "data/StringReader.h"
#include "engine/ui/graphics/Text.h"
#include "events/SessionEvents.h"
#include "events/SocialEvents.h"
#include "events/ZOREvent.h"
#include "farm/FarmInteractService.h"
#include "player/CacheLoginData.h"
#include "player/PlayerData.h"
#include "player/PlayerProfile.h"
#include "player/cards/FriendshipRequests.h"
#include "player/cards/PlayerLikes.h"
#include "player/cards/ProfilePicture.h"
#include "ui/dialog/UIPromptMessage.h"
#include "ui/look/AutoRawImage.h"

COMPONENT(UIFarmInteract);

void UIFarmInteract::Bind(Binder& bind) {
    UIBase::Bind(bind);
    BIND_FIELDS(bind, playerIcon, playerName, playerLevel, likeNumberText, likeLeftText, totalLike,
                pressLike);
    BIND_HANDLERS(bind, ClickInfo, ClickLike);
}

void UIFarmInteract::RegisterEvent() {
    Listen(&UIFarmInteract::HandleGetMeishi);
    Listen(&UIFarmInteract::HandleTotalLikes);
    Listen<OnLikePushChanged>(&UIFarmInteract::HandleLikes);
    Listen<OnReadyGame>(&UIFarmInteract::AskForTotal);  // the old connection may have taken the answer along
    // The card may have come before this window did. If not, HandleGetMeishi calls this again when
    // it arrives.
    ShowOwner();
    likeNumberText->SetText("");  // another owner's
    HandleLikes();
    AskForTotal();
}

/// Seen as soon as the player has given theirs.
void UIFarmInteract::AskForTotal() {
    ZORProtocol::Q_QueryTotalLikePushNum(CacheLoginData::VillageOwnerId);
}

void UIFarmInteract::ShowOwner() {
    const FarmInteractService* visit = FarmInteractService::instance;
    // The service can still hold the card of an earlier owner. The labels then stay as they are
    // until the right one comes.
    if (!visit || visit->meishi.PlayerId != CacheLoginData::VillageOwnerId) return;
    playerIcon->Reload(ProfileIconOf(visit->meishi.PKeyProfile));
    playerName->SetText(visit->meishi.RoleName);
    playerLevel->SetText(std::to_string(visit->meishi.PlayerLevel));
}

/// The likes of the owner, or how many the player has left for today.
void UIFarmInteract::ShowLikes(bool isLiked) {
    constexpr std::int32_t left = 1811124;
    const int given = PlayerData::Of<PlayerLikes>().GivenToday();
    // One of the two objects is always on and the other off. When the day's likes are used up, the
    // total shows even for an owner who hasn't been liked, and the text counts 0 left.
    const bool canLike = !isLiked && given < PlayerLikes::aDay;
    totalLike->SetActive(!canLike);
    pressLike->SetActive(canLike);
    likeLeftText->SetText(StringReader::GetString(left, PlayerLikes::aDay - given, PlayerLikes::aDay));
}

/// With a new day the player can like the owner again.
void UIFarmInteract::HandleLikes() {
    ShowLikes(PlayerData::Of<PlayerLikes>().HasLikedToday(CacheLoginData::VillageOwnerId));
}

void UIFarmInteract::HandleGetMeishi(const OnGetMeishi& got) {
    if (got.Meishi.PlayerId == CacheLoginData::VillageOwnerId) ShowOwner();
}

void UIFarmInteract::HandleTotalLikes(const OnTotalLikePushNumChange& change) {
    if (change.TargetId == CacheLoginData::VillageOwnerId)
        likeNumberText->SetText(std::to_string(change.Total));
}

void UIFarmInteract::ClickInfo() {
    const FarmInteractService* visit = FarmInteractService::instance;
    // The same test as in ShowOwner, so a tap can't open the details of an earlier owner.
    if (visit && visit->meishi.PlayerId == CacheLoginData::VillageOwnerId)
        ZOREvent::Raise(RequestOtherInfo{visit->meishi});
}

void UIFarmInteract::ClickLike() {
    constexpr std::int32_t notNow = 1811034;
    const FarmInteractService* visit = FarmInteractService::instance;
    if (!visit) return;
    const std::uint32_t needed = visit->unlockLevel;
    // Both the player and the owner must have reached the level, and reaching it exactly is
    // enough. All three refusals give the same message and send nothing.
    if (PlayerData::Of<PlayerProfile>().data.Level < needed || visit->meishi.PlayerLevel < needed ||
        visit->dailyLikePushNum() >= PlayerLikes::aDay)
        return UIPromptMessage::CenterMsg(notNow);
    ZORProtocol::Q_LikePushPlayer(CacheLoginData::VillageOwnerId);
    // Given as true and not looked up, so the button goes at once without waiting for an answer.
    // The next OnLikePushChanged draws again from what PlayerLikes holds.
    ShowLikes(true);
}
