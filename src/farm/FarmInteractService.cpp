#include "farm/FarmInteractService.h"

#include <algorithm>

#include "engine/math/Random.h"
#include "events/SocialEvents.h"
#include "events/ZOREvent.h"
#include "session/TimeComponent.h"
#include "session/assets/CacheLoginData.h"
#include "social/FriendshipRequests.h"

using Protocol::eHelpActionType;
using Protocol::Data::sHelpActionNumInfo;

void FarmInteractService::Created() {
    instance = this;
    ZOREvent::Register<OnHelpActionNumChange>(this, &FarmInteractService::EventGetHelpActionNum);
    ZOREvent::Register<OnHelpActionNumInfoChange>(this, &FarmInteractService::EventGetHelpActionNumInfo);
    ZORProtocol::Q_QueryFriendShipPt();
}

std::uint8_t FarmInteractService::HelpNumber(eHelpActionType kind) {
    if (!instance) return 0;
    const auto& all = instance->helpActionNum.HelpActionNum;
    const auto found = std::ranges::find(all, kind, &sHelpActionNumInfo::Type);
    return found == all.end() ? std::uint8_t{0} : found->LaveNum;
}

void FarmInteractService::DoCost(eHelpActionType, std::int32_t) {
    ZORProtocol::Q_QueryFriendShipPt();
}

/// The counts are asked for when the visit begins and when they begin anew; every ten seconds until there is
/// an answer.
void FarmInteractService::Update() {
    if (!CacheLoginData::IsOtherVillage()) return;
    const std::uint64_t now = TimeComponent::GetServerTimestamp();
    if (now < helpActionNum.NextResetTime) return;
    ZORProtocol::Q_QueryHelpActionNum(CacheLoginData::VillageOwnerId);
    helpActionNum.NextResetTime = now + 10;
}

void FarmInteractService::EventGetHelpActionNum(const OnHelpActionNumChange& news) {
    helpActionNum = news.helpActionNum;
    // Not all players ask at once when the server is late to begin the day.
    const std::uint64_t now = TimeComponent::GetServerTimestamp();
    if (helpActionNum.NextResetTime < now)
        helpActionNum.NextResetTime = now + static_cast<std::uint64_t>(Random::Whole(0, 60));
}

void FarmInteractService::EventGetHelpActionNumInfo(const OnHelpActionNumInfoChange& news) {
    for (sHelpActionNumInfo& info : helpActionNum.HelpActionNum)
        if (info.Type == news.helpActionNumInfo.Type) {
            info.LaveNum = news.helpActionNumInfo.LaveNum;
            return;
        }
}
