/*
 * Keeps the requests for help by id, each with totals worked out from its record's givers. Records
 * enter through AddHelpData, are refreshed by UpdateHelpData and leave through RemoveHelpData. The
 * id of the player's own request is held beside the map and decides when the badge changes.
 * Validity is worked out anew at each question from the server's clock and the totals, so an entry
 * can turn invalid while it stays in the map.
 */
#include "player/guild/GuildHelp.h"

#include <algorithm>
#include <span>

#include "engine/core/Log.h"
#include "events/GuildEvents.h"
#include "events/ZOREvent.h"
#include "player/PlayerPart.h"
#include "player/PlayerProfile.h"
#include "player/guild/GuildShareRequests.h"
#include "protocol/PacketIds.h"
#include "session/SendOnce.h"
#include "session/TimeComponent.h"
#include "ui/badges/RedPointKinds.h"

PLAYER_PART(GuildHelp);

// A request

void GuildHelpItemData::Update(const GuildHelpData& record) {
    helpId = record.HelpId;
    data = record;
    // A record carries its whole list of givers, so the totals start from zero; otherwise a second
    // Update would count the same gifts twice.
    donateCount = takeCount = 0;
    // The count arrives with the record, so the list's real size caps it: first() must not be
    // given more than the span holds.
    const std::size_t givers = std::min<std::size_t>(data.DonateListCount, data.DonateList.size());
    for (const auto& giver : std::span(data.DonateList).first(givers)) {
        donateCount += giver.DonateCount;
        takeCount += giver.TakeCount;
    }
}

bool GuildHelpItemData::IsSelf() const {
    return data.OwnerId == OwnId();
}
bool GuildHelpItemData::IsInDate() const {
    return TimeComponent::GetServerTime() < data.EndTime;
}

// All of them

static void ShowBadge(bool isLit) {
    RedPointChatHelp::SetStatusForCall(ChannelType::Guild, isLit);
}

const GuildHelpItemData* GuildHelp::GetHelpData(std::uint32_t helpId) const {
    const auto found = _guildHelpItemDataDic.find(helpId);
    return found == _guildHelpItemDataDic.end() ? nullptr : &found->second;
}
const GuildHelpItemData* GuildHelp::SelfGuildHelpData() const {
    const GuildHelpItemData* help = GetHelpData(selfGuildHelpID);
    return help && CheckHelpDataValid(*help) ? help : nullptr;
}

bool GuildHelp::CheckHelpDataValid(const GuildHelpItemData& help) {
    // With 5 given and 3 taken, the player's own request stays valid after EndTime, since 3 < 5.
    // Another member's ends with its time or its last needed gift.
    return help.IsSelf() ? help.IsInDate() || help.CanTake() : help.CanDonate();
}
bool GuildHelp::CheckHelpDataValid(std::uint32_t helpId) const {
    const GuildHelpItemData* help = GetHelpData(helpId);
    return help && CheckHelpDataValid(*help);
}
bool GuildHelp::CheckHelpDataTakeFinish(std::uint32_t helpId) const {
    const GuildHelpItemData* help = GetHelpData(helpId);
    return help && help->CanDonate();
}

bool GuildHelp::requestDonateHelpFinish() const {
    using namespace Protocol::Outer::Guild;
    return !ZORProtocol::IsWaiting(ePacketId::Q_DonateHelp, Q_DonateHelp{requestDonateHelpID});
}

void GuildHelp::AddHelpData(const GuildHelpItemData& help) {
    if (!CheckHelpDataValid(help)) return;
    _guildHelpItemDataDic.insert_or_assign(help.helpId, help);
    if (help.IsSelf()) {
        selfGuildHelpID = help.helpId;
        ShowBadge(help.CanTake());
    }
    Log::Info("AddHelpData data {}", help.helpId);
}

void GuildHelp::UpdateHelpData(const GuildHelpItemData::GuildHelpData& record) {
    const auto found = _guildHelpItemDataDic.find(record.HelpId);
    // Ids that AddHelpData turned down end here too, without an event.
    if (found == _guildHelpItemDataDic.end()) return;
    found->second.Update(record);
    if (record.HelpId == selfGuildHelpID) ShowBadge(found->second.CanTake());
    ZOREvent::Raise(OnHelpDataUpdate{record.HelpId});
    Log::Info("UpdateHelpData data");
    ZORProtocol::PrintGuildHelpData(record);
}

void GuildHelp::RemoveHelpData(std::uint32_t helpId) {
    _guildHelpItemDataDic.erase(helpId);
    if (helpId == selfGuildHelpID) {
        selfGuildHelpID = 0;
        ShowBadge(false);
        ZOREvent::Raise(OnHelpDataRemove{});
    }
    Log::Info("RemoveHelpData data {}", helpId);
}

void GuildHelp::initHelpData() {
    // Each field goes back to its initializer, so a new field is reset as well unless it is
    // carried over here.
    GuildHelp fresh;
    fresh.requestGuildDataCDEndTime = requestGuildDataCDEndTime;
    *this = fresh;
    ShowBadge(false);
}
