// What members share: what is asked for, and what the server says.

#include "engine/core/Log.h"
#include "events/GuildEvents.h"
#include "events/ZOREvent.h"
#include "player/PlayerData.h"
#include "player/guild/GuildBonuses.h"
#include "player/guild/GuildDailyQuest.h"
#include "player/guild/GuildHelp.h"
#include "player/guild/GuildShareRequests.h"
#include "protocol/PacketIds.h"
#include "session/ApiCaller.h"
#include "session/SendOnce.h"
#include "session/SysPluginNet.h"
#include "session/TimeComponent.h"

using namespace Protocol::Outer::Guild;
using Protocol::eErrorId;
using Protocol::PktVariableHeader;

namespace {

GuildBonuses& Bonuses() {
    return PlayerData::Of<GuildBonuses>();
}
GuildHelp& Help() {
    return PlayerData::Of<GuildHelp>();
}

// Bonus boxes and the mile treasure

void Response_N_BonusList(const PktVariableHeader& header, const std::vector<GuildBonusData>& boxes) {
    Bonuses().SetKeepBonusData(header, boxes);
}
void Response_A_BonusList(const A_BonusList_Result& answer) {
    if (!SysPluginNet::CheckSuccess(answer.Result)) return Bonuses().ClearKeepBonusDatas();
    Bonuses().SetBonusInfo(answer.LastGotGuildBonusId, answer.GuildBonusVer, answer.GuildBonusLv,
                           answer.GuildBonusExp);
    ZOREvent::Raise(OnSetBonusUIInfo{});
}
ApiCaller<> bonusList(ePacketId::A_BonusList, &Response_A_BonusList);

void Response_A_GetBonus(eErrorId result, std::int64_t box) {
    if (SysPluginNet::CheckSuccess(result))
        ZOREvent::Raise(OnGetBonusResult{box});
    else
        ZOREvent::Raise(OnRefuseBonus{});
}

void Response_A_MileList(const A_MileList_Result& answer) {
    if (!SysPluginNet::CheckSuccess(answer.Result)) return;
    Bonuses().SetMileInfo(answer.LastGotGuildMileIndex, answer.GuildMileExp, answer.GuildMileDatas);
    ZOREvent::Raise(OnSetMileUIInfo{});
}
void Response_A_GetMile(eErrorId result, std::int32_t index) {
    if (!SysPluginNet::CheckSuccess(result)) return;
    Bonuses().UpdateLastGotMileIndex(index);
    ZOREvent::Raise(OnGetMileBonusResult{});
}

// The day's quest

void Response_A_ResetQuestCheck(const A_ResetQuestCheck_Result& answer) {
    Log::Info("check Response_A_ResetQuestCheck: {}", NameOf(answer.Result));
    if (PlayerData::Of<GuildDailyQuest>().IsOpenUIGuildQuest) ZOREvent::Raise(OnOpenUIGuildQuest{});
}
void Response_A_GetQuest(const A_GetQuest_Result& answer) {
    if (SysPluginNet::CheckSuccess(answer.Result))
        PlayerData::Of<GuildDailyQuest>().SetGuildQuestInfo(answer);
}
void Response_A_GetQuestReward(eErrorId result) {
    if (!SysPluginNet::CheckSuccess(result)) return;
    PlayerData::Of<GuildDailyQuest>().UpdateGetGuildQuestReward(true);
    ZOREvent::Raise(OnGetGuildQuestRewardResult{});
}

// Help

void Response_N_HelpDataList(const PktVariableHeader& header, const std::vector<GuildHelpData>& all) {
    Log::Info("GuildResponse_N_HelpDataList");
    Log::Info("GuildResponse_N_HelpDataList List Count is:{}，finish is:{}", header.Count, header.Finish);
    for (const GuildHelpData& data : all)
        Help().AddHelpData(GuildHelpItemData(data));
}
void Response_A_GetAllHelpData(const A_GetAllHelpData& answer) {
    Log::Info("GuildResponse_A_GetAllHelpData HelpCooldownEndTime:{}", answer.HelpCooldownEndTime);
    if (!SysPluginNet::CheckSuccess(answer.Result)) return;
    Help().requestGuildDataFinish = true;
    Help().requestGuildDataCDEndTime = answer.HelpCooldownEndTime;
    // Since the connection broke a window may have taken it for over.
    if (const auto* own = Help().SelfGuildHelpData()) ZOREvent::Raise(OnHelpDataUpdate{own->helpId});
}

void Response_N_HelpUpdate(const N_HelpUpdate& notice) {
    using enum eGuildHelpUpdateType;
    Log::Info("GuildResponse_N_HelpUpdate");
    Log::Info("GuildRequest_N_HelpUpdate updateType is:{}", TextOf(notice.UpdateType));
    if (notice.UpdateType == Add) Help().AddHelpData(GuildHelpItemData(notice.HelpData));
    if (notice.UpdateType == Update) Help().UpdateHelpData(notice.HelpData);
    if (notice.UpdateType == Delete) Help().RemoveHelpData(notice.HelpData.HelpId);
}

void Response_A_CreateHelp(const A_CreateHelp& answer) {
    Log::Info("GuildResponse_A_CreateHelp Help id:{}, HelpCooldownEndTime:{}", answer.HelpId,
              answer.HelpCooldownEndTime);
    if (!SysPluginNet::CheckSuccess(answer.Result)) return;
    Help().selfGuildHelpID = answer.HelpId;
    Help().requestGuildDataCDEndTime = answer.HelpCooldownEndTime;
    ZOREvent::Raise(OnHelpDataCreate{});
}
void Response_A_DonateHelp(const A_DonateHelp& answer) {
    Log::Info(
        "GuildResponse_A_DonateHelp get exp:{}, get coin:{}, get guildCoin:{}, get guildcontribution:{}",
        answer.GetExp, answer.GetCoin, answer.GetGuildCoin, answer.GetGuildContribution);
    if (SysPluginNet::CheckSuccess(answer.Result))
        ZOREvent::Raise(OnDonateGuildHelp{answer.GetExp, answer.GetCoin, answer.GetGuildCoin,
                                          answer.GetGuildContribution});
}
void Response_A_TakeHelpItem(const A_TakeHelpItem& answer) {
    Log::Info("GuildResponse_A_TakeHelpItem TakeItemPKey id:{}, TakeItemCount:{}", answer.TakeItemPKey,
              answer.TakeItemCount);
    if (SysPluginNet::CheckSuccess(answer.Result)) ZOREvent::Raise(OnTakeHelpItem{});
}

const RegProtocol handlers[] = {
    {ePacketId::N_BonusList, &Response_N_BonusList},
    {ePacketId::A_GetBonus, &Response_A_GetBonus},
    {ePacketId::A_MileList, &Response_A_MileList},
    {ePacketId::A_GetMile, &Response_A_GetMile},
    {ePacketId::A_ResetQuestCheck, &Response_A_ResetQuestCheck},
    {ePacketId::A_GetQuest, &Response_A_GetQuest},
    {ePacketId::A_GetQuestReward, &Response_A_GetQuestReward},
    {ePacketId::N_HelpDataList, &Response_N_HelpDataList},
    {ePacketId::A_GetAllHelpData, &Response_A_GetAllHelpData},
    {ePacketId::N_HelpUpdate, &Response_N_HelpUpdate},
    {ePacketId::A_CreateHelp, &Response_A_CreateHelp},
    {ePacketId::A_DonateHelp, &Response_A_DonateHelp},
    {ePacketId::A_TakeHelpItem, &Response_A_TakeHelpItem},
};

}  // namespace

// Requests

void ZORProtocol::Request_Q_BonusList(std::int32_t guildBonusVer) {
    bonusList.callApi(ePacketId::Q_BonusList, {}, guildBonusVer);
}
void ZORProtocol::Request_Q_GetBonus() {
    SendOnce(ePacketId::Q_GetBonus);
}
bool ZORProtocol::IsGettingBonus() {
    return IsWaiting(ePacketId::Q_GetBonus);
}
void ZORProtocol::Request_Q_MileList() {
    Send(ePacketId::Q_MileList);
}
void ZORProtocol::Request_Q_GetMile() {
    SendOnce(ePacketId::Q_GetMile);
}

void ZORProtocol::Request_Q_ResetQuestCheck() {
    Send(ePacketId::Q_ResetQuestCheck);
}
void ZORProtocol::Request_Q_GetQuest() {
    SendOnce(ePacketId::Q_GetQuest);
}
void ZORProtocol::Request_Q_GetQuestReward() {
    SendOnce(ePacketId::Q_GetQuestReward);
}

void ZORProtocol::Request_Q_GetAllHelpData() {
    Log::Info("GuildRequest_Q_GetAllHelpData");
    Help().requestGuildDataFinish = false;
    Send(ePacketId::Q_GetAllHelpData);
}
void ZORProtocol::Request_Q_CreateHelp(std::int32_t pItemKey) {
    if (TimeComponent::GetServerTime() < Help().requestGuildDataCDEndTime)
        return Log::Error("GuildRequest_Q_CreateHelp failed. in CD");
    Log::Info("GuildRequest_Q_CreateHelp itemKey is:{}", pItemKey);
    SendOnce(ePacketId::Q_CreateHelp, Q_CreateHelp{pItemKey});
}
void ZORProtocol::Request_Q_DonateHelp(std::uint32_t helpId) {
    Log::Info("GuildRequest_Q_DonateHelp helpId is:{}", helpId);
    SendOnce(ePacketId::Q_DonateHelp, Q_DonateHelp{helpId});
}
void ZORProtocol::Request_Q_TakeHelpItem(std::uint32_t helpId) {
    Log::Info("GuildRequest_Q_TakeHelpItem helpId is:{}", helpId);
    SendOnce(ePacketId::Q_TakeHelpItem, Q_TakeHelpItem{helpId});
}

void ZORProtocol::PrintGuildHelpData(const GuildHelpData& data) {
    Log::Info(
        "guild help data: help id:{}; ownerid is:{}; itrempkey is:{}; item count is:{};begin time is:{};end "
        "time is:{};donatelist count is:{}",
        data.HelpId, data.OwnerId, data.ItemPKey, data.ItemCount, data.BeginTime, data.EndTime,
        data.DonateListCount);
}
void ZORProtocol::PrintGuildHelpDonateData(const GuildHelpDonateData& data) {
    Log::Info("guild help data: member id:{}; donate count is:{}; take count is:{}", data.DonateMemberId,
              data.DonateCount, data.TakeCount);
}
