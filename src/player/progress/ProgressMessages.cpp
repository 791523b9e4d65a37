// Levels, money, tools, bonuses, action points and what begins anew each day, as the server says.

#include "player/progress/ProgressMessages.h"

#include "engine/core/Log.h"
#include "events/PlayerEvents.h"
#include "events/ZOREvent.h"
#include "player/PlayerData.h"
#include "player/PlayerMoney.h"
#include "player/PlayerProfile.h"
#include "player/levelup/LevelUps.h"
#include "player/progress/ActionPoints.h"
#include "player/progress/FixedEvents.h"
#include "player/progress/PlayerBuffs.h"
#include "player/progress/PlayerTools.h"
#include "player/progress/ProfessionManager.h"
#include "protocol/PacketIds.h"
#include "protocol/records/ProgressRecords.h"
#include "session/SysPluginNet.h"

// Built on first use and left undeleted, so static objects can use it at start and exit in
// whatever order they come and go.
Signal<std::uint32_t, std::uint32_t>& ZORProtocol::onRefreshPlayerPointEvent() {
    static auto& changed = *new Signal<std::uint32_t, std::uint32_t>;
    return changed;
}

namespace {

using namespace Protocol::Outer;
using Protocol::eErrorId;
using Protocol::eProfessionType;

// Gives the profile's own record, not a copy: handlers write into it directly and have to tell the
// listeners themselves.
Protocol::Data::PlayerData& Data() {
    return PlayerData::Of<PlayerProfile>().data;
}

// Notices

void Response_N_RefreshPlayerLv(std::uint32_t level) {
    // exchange stores the new level and hands back the old one. Going from 4 to 5, the event
    // carries 4 and 5, and a listener already finds 5 in the profile.
    const std::uint32_t before = std::exchange(Data().Level, level);
    ZOREvent::Raise(OnLevelChanged{before, level});
    // Called for a notice that repeats the level as well, since the two levels aren't compared;
    // None stands for the player and not a profession.
    PlayerData::Of<LevelUps>().OnLevelUp(eProfessionType::None, static_cast<std::int32_t>(level));
}

void Response_N_RefreshPlayerExp(std::uint32_t exp) {
    const std::uint32_t before = std::exchange(Data().Exp, exp);
    ZOREvent::Raise(OnExpChanged{before, exp});
}

void Response_N_RefreshCurrency(Protocol::eCurrencyType type, std::uint32_t amount) {
    PlayerData::Of<PlayerMoney>().SetCurrency(type, amount);
}

void Response_N_RefreshProfession(eProfessionType type, std::uint32_t level) {
    // No level is stored here, because the game library keeps the professions; the event and
    // LevelUps get it straight from the notice.
    ZOREvent::Raise(OnProfessionLevelChanged{level, type});
    PlayerData::Of<LevelUps>().OnLevelUp(type, static_cast<std::int32_t>(level));
}

void Response_N_RefreshPlayerTool(std::int32_t toolKey, std::int16_t level) {
    Log::Info("N_RefreshPlayerTool");
    PlayerData::Of<PlayerTools>().SetToolLevel(toolKey, level);
    // Raised after the level is stored, so a listener can read it with GetToolLevel.
    ZOREvent::Raise(OnPlayerToolRefreshed{});
}

void Response_N_RefreshPlayPoint(std::uint32_t points) {
    const std::uint32_t before = std::exchange(Data().PlayPoint, points);
    // Told through the signal and not as a ZOREvent, so listeners have to connect to
    // onRefreshPlayerPointEvent.
    ZORProtocol::onRefreshPlayerPointEvent()(before, points);
}

void N_ActionPt(const Friendship::N_ActionPt& news) {
    Log::Info("N_ActionPt");
    PlayerData::Of<ActionPoints>().UpdateActionPtInfo(news.ActionPtInfo);
}

// Answers

void A_QueryActionPt(const Friendship::A_QueryActionPt& answer) {
    Log::Info("A_QueryActionPt");
    // A refused answer leaves the points and their time as they were.
    if (SysPluginNet::CheckSuccess(answer.Result))
        PlayerData::Of<ActionPoints>().UpdateActionPtInfo(answer.ActionPtInfo);
}

/// Each part counts at once; what it doesn't name stays as it is.
void A_PlayerToolList(const Protocol::PktVariableHeader&,
                      const std::vector<Protocol::Data::PlayerTool>& tools) {
    Log::Info("A_PlayerTool");
    for (const auto& tool : tools)
        PlayerData::Of<PlayerTools>().SetToolLevel(tool.PKeyTool, tool.Level);
    // Raised once after the whole list, so listeners don't run between two tools with half of it
    // in place.
    ZOREvent::Raise(OnPlayerToolRefreshed{});
}
void A_PlayerTool(eErrorId) {
    Log::Info("A_PlayerTool");
}

void Buff_A_BuffInfo(const Buff::A_BuffInfo& answer) {
    Log::Info("Buff_A_BuffInfo");
    // Has to come before CleanBuff, or a failed answer would take the player's bonuses away.
    if (!SysPluginNet::CheckSuccess(answer.Res)) return;
    auto& buffs = PlayerData::Of<PlayerBuffs>();
    // The answer counts as the whole set: a bonus it doesn't name is gone afterwards.
    buffs.CleanBuff();
    // A key of 0 is None and is passed over; of two entries with the same type the later value
    // stays.
    for (const auto& buff : answer.buffData)
        if (buff.buffPKey != 0) buffs.AddBuff(eBuffType{buff.buffPKey}, buff.value);
    ZOREvent::Raise(OnBuffsChanged{});
}

void Response_A_FixedEvent(const FixedEvent::A_FixedEvent& answer) {
    if (!SysPluginNet::CheckSuccess(answer.ErrorId)) return;
    Log::Info("Response_A_FixedEvent");
    // Replaces the earlier time for that type and raises OnFixedEvent, which ends what the request
    // on the hour began.
    PlayerData::Of<FixedEvents>().SetFixedEventData(answer.Type, answer.Time);
}

/// The server's notice, by another way.
REACHED_BY_LIBRARY(ProfessionManager) {
    // The same function as in the table below, so both ways have the same effect.
    table.Function("N_RefreshProfession", &Response_N_RefreshProfession);
}

// Ties packet ids to handlers, which differ in their parameters: some take single values, others
// the whole message. A further message needs its row here to reach its handler.
const RegProtocol handlers[] = {
    {Refresh::ePacketId::N_RefreshPlayerLevel, &Response_N_RefreshPlayerLv},
    {Refresh::ePacketId::N_RefreshPlayerExp, &Response_N_RefreshPlayerExp},
    {Refresh::ePacketId::N_RefreshCurrency, &Response_N_RefreshCurrency},
    {Refresh::ePacketId::N_RefreshProfession, &Response_N_RefreshProfession},
    {Refresh::ePacketId::N_RefreshPlayerTool, &Response_N_RefreshPlayerTool},
    {Refresh::ePacketId::N_RefreshPlayPoint, &Response_N_RefreshPlayPoint},
    {Information::ePacketId::A_ToolList, &A_PlayerToolList},
    {Information::ePacketId::A_Tool, &A_PlayerTool},
    {Friendship::ePacketId::N_ActionPt, &N_ActionPt},
    {Friendship::ePacketId::A_QueryActionPt, &A_QueryActionPt},
    {Buff::ePacketId::A_BuffInfo, &Buff_A_BuffInfo},
    {FixedEvent::ePacketId::A_FixedEvent, &Response_A_FixedEvent},
};

}  // namespace
