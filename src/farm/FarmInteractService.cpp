/*
 * Keeps what a visit to a village needs: the owner's card and how often the player may still help
 * there. Creation and each `OnReadyGame` ask for likes and friendship points; their answers, or
 * the owner's card, make the visit ready and open the guest's window once. `Update` asks for the
 * help counts whenever `NextResetTime` has come, so that one field serves as the server's reset
 * time, as the wait between two tries and, at 0, as the order to ask at once.
 */
#include "farm/FarmInteractService.h"

#include <algorithm>

#include "data/GameDataManager.h"
#include "data/rows/ProductionRows.h"
#include "engine/core/Log.h"
#include "engine/math/Random.h"
#include "events/SessionEvents.h"
#include "events/SocialEvents.h"
#include "events/ZOREvent.h"
#include "farm/UIFarmInteract.h"
#include "player/CacheLoginData.h"
#include "player/PlayerData.h"
#include "player/cards/FriendshipRequests.h"
#include "player/cards/MeishiRequests.h"
#include "player/cards/PlayerLikes.h"
#include "protocol/PacketIds.h"
#include "session/MessageTable.h"
#include "session/TimeComponent.h"
#include "ui/UIManager.h"
#include "world/entities/players/PlayerEntity.h"
#include "world/labels/ShowInfoKinds.h"

using Protocol::eHelpActionType;
using Protocol::Data::sHelpActionNumInfo;

void FarmInteractService::Created() {
    instance = this;
    using Protocol::Outer::Friendship::ePacketId;
    MessageTable::On(ePacketId::A_QueryHelpActionNum, this, &FarmInteractService::A_QueryHelpActionNum);
    MessageTable::On(ePacketId::N_HelpActionNum, this, &FarmInteractService::N_HelpActionNum);
    ZOREvent::Register<OnLikePushChanged>(this, &FarmInteractService::EventGetLikePush);
    // The lambda takes the card out of the event, as `EventGetMeishi` is also called directly with
    // a card.
    ZOREvent::Register<OnGetMeishi>(this, [this](const OnGetMeishi& got) { EventGetMeishi(got.Meishi); });
    // What was on its way when the line broke never comes: the answer to a like, or all of it.
    ZOREvent::Register<OnReadyGame>(this, &FarmInteractService::AskForStanding);
    unlockLevel = static_cast<std::uint32_t>(GameDataManager::GetVariableInteger(48, 0));
    AskForStanding();
}

void FarmInteractService::AskForStanding() {
    // Makes the next `Update` in another's village ask again. The old counts stay readable until
    // the answer replaces them.
    helpActionNum.NextResetTime = 0;
    ZORProtocol::Q_QueryLikePush();
    ZORProtocol::Q_QueryFriendShipPt();
}

void FarmInteractService::Destroyed() {
    UIManager::CloseUI<UIFarmInteract>();
}

// Whose village it is

int FarmInteractService::dailyLikePushNum() const {
    return PlayerData::Of<PlayerLikes>().GivenToday();
}

void FarmInteractService::EventGetLikePush() {
    if (isReady) return;
    // At home there is no card to wait for, so the likes alone make it ready.
    if (!CacheLoginData::IsOtherVillage()) {
        isReady = true;
        return;
    }
    // If the owner's card isn't there yet, nothing happens now, and the `OnGetMeishi` that brings
    // it finishes the work.
    if (const auto card = CardOf(CacheLoginData::VillageOwnerId)) EventGetMeishi(*card);
}

void FarmInteractService::EventGetMeishi(const Protocol::Outer::Meishi::MeishiGeneric& card) {
    // The event tells of anybody's card; only the owner's counts here.
    if (card.PlayerId != CacheLoginData::VillageOwnerId) return;
    meishi = card;
    // A later card of the same owner still renews `meishi` above, but doesn't open the window a
    // second time.
    if (isReady) return;
    isReady = true;
    if (CacheLoginData::IsOtherVillage()) UIManager::OpenUI<UIFarmInteract>();
}

// Help

std::uint8_t FarmInteractService::HelpNumber(eHelpActionType kind) {
    if (!instance) return 0;
    const auto& all = instance->helpActionNum.HelpActionNum;
    const auto found = std::ranges::find(all, kind, &sHelpActionNumInfo::Type);
    // A kind that the server hasn't listed counts as none left, so `CheckCost` refuses it to a
    // guest.
    return found == all.end() ? std::uint8_t{0} : found->LaveNum;
}

/// The action points that an action takes.
static std::int32_t CostOf(eHelpActionType kind, std::int32_t pkey) {
    // A row that isn't found costs nothing, and `DoCost` then shows no number.
    const auto costOf = [](const auto& row) { return row ? row->ConsumeAp : 0; };
    switch (kind) {
        case eHelpActionType::Harvest:
            return costOf(GameDataManager::GetData<FarmProductList>(pkey, Key::Full));
        case eHelpActionType::Fishing:
            return costOf(GameDataManager::GetData<FishingDrop>(pkey, Key::Any));
        case eHelpActionType::Collect:
            return costOf(GameDataManager::GetData<CollectionList>(pkey, Key::Any));
        default:
            return 0;
    }
}

void FarmInteractService::DoCost(eHelpActionType kind, std::int32_t pkey) {
    const std::int32_t cost = CostOf(kind, pkey);
    const PlayerEntity* player = PlayerEntity::mainPlayer();
    auto* number = player ? player->object->Get<ShowInfo_Damage>() : nullptr;
    // The cost is shown as a loss: 5 points rise as -5. Without a player's character only the
    // display is left out; the friendship points are asked for all the same.
    if (number && cost != 0) number->ActionPt(-cost);
    ZORProtocol::Q_QueryFriendShipPt();
}

/// The counts are asked for when the visit begins, on each new connection, and when they begin anew; every
/// ten seconds until there is an answer.
void FarmInteractService::Update() {
    if (!CacheLoginData::IsOtherVillage()) return;
    const std::uint64_t now = TimeComponent::GetServerTimestamp();
    if (now < helpActionNum.NextResetTime) return;
    ZORProtocol::Q_QueryHelpActionNum(CacheLoginData::VillageOwnerId);
    // Set right after asking, or every frame would send another request. Asked at 1000, it tries
    // again at 1010 unless the answer has put its own time there.
    helpActionNum.NextResetTime = now + 10;
}

void FarmInteractService::A_QueryHelpActionNum(
    const Protocol::Outer::Friendship::A_QueryHelpActionNum& answer) {
    Log::Info("A_QueryHelpActionNum");
    // Stored before the event goes out, so that a listener who calls `HelpNumber` gets the new
    // counts.
    EventGetHelpActionNum(answer);
    ZOREvent::Raise(OnHelpActionNumChange{answer});
}

void FarmInteractService::EventGetHelpActionNum(
    const Protocol::Outer::Friendship::A_QueryHelpActionNum& all) {
    helpActionNum = all;
    // Not all players ask at once when the server is late to begin the day.
    const std::uint64_t now = TimeComponent::GetServerTimestamp();
    // A reset time that has already passed would make `Update` ask again at once, and again after
    // each such answer. With now at 1000 and a reset at 990, the next question waits for a random
    // moment from 1000 up to about 1060.
    if (helpActionNum.NextResetTime < now)
        helpActionNum.NextResetTime = now + static_cast<std::uint64_t>(Random::Whole(0, 60));
}

void FarmInteractService::N_HelpActionNum(const Protocol::Outer::Friendship::N_HelpActionNum& news) {
    Log::Info("N_HelpActionNum");
    EventGetHelpActionNumInfo(news.HelpActionNumInfo);
    ZOREvent::Raise(OnHelpActionNumInfoChange{news.HelpActionNumInfo});
}

void FarmInteractService::EventGetHelpActionNumInfo(const sHelpActionNumInfo& news) {
    const auto info = std::ranges::find(helpActionNum.HelpActionNum, news.Type, &sHelpActionNumInfo::Type);
    // Only the number is taken over; the reset time stays. News of a kind that isn't in the list,
    // as before the first answer, changes nothing here, though its event is still raised.
    if (info != helpActionNum.HelpActionNum.end()) info->LaveNum = news.LaveNum;
}
