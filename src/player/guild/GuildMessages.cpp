// What is asked of guilds and their members, and what the server says of them.

#include <utility>

#include "data/GameDataManager.h"
#include "data/StringReader.h"
#include "data/rows/SystemRows.h"
#include "engine/core/Log.h"
#include "events/GuildEvents.h"
#include "events/RegEvent.h"
#include "events/SessionEvents.h"
#include "events/ZOREvent.h"
#include "player/PlayerData.h"
#include "player/PlayerProfile.h"
#include "player/guild/GuildDailyQuest.h"
#include "player/guild/GuildData.h"
#include "player/guild/GuildHelp.h"
#include "player/guild/GuildLists.h"
#include "player/guild/GuildRequests.h"
#include "player/guild/GuildShareRequests.h"
#include "protocol/PacketIds.h"
#include "protocol/records/social/GuildRecords.h"
#include "session/ApiCaller.h"
#include "session/SendOnce.h"
#include "session/SysPluginNet.h"
#include "ui/UIManager.h"
#include "ui/badges/RedPointKinds.h"
#include "ui/dialog/UIHint.h"
#include "ui/dialog/UIPromptMessage.h"

using namespace Protocol::Outer::Guild;
using Protocol::eErrorId;
using Protocol::PktVariableHeader;

namespace {

// This is the id under which the level is looked up, not the level itself. Both the refusal to
// found a guild and the way into UIGuild_Create read it.
constexpr std::int32_t leastLevel = 2000086;  // variable: of players in guilds

GuildData& Data() {
    return PlayerData::Of<GuildData>();
}
GuildLists& Lists() {
    return PlayerData::Of<GuildLists>();
}

/// The player is in no guild any longer.
void LoseGuild() {
    // The data go first, so that whoever listens to OnGuildGone already finds them reset.
    GuildData::ResetGuildData();
    ZOREvent::Raise(OnGuildGone{});
}

/// A member who is sent out, or has another rank, isn't told: any refusal may be the first sign.
const RegEvent refusals(+[](const OnRefused& refused) {
    // Without a guild, such a refusal is no news, and there is nothing to lose or to ask for
    // again.
    if (Data().PlayerGuild.GuildID == 0) return;
    if (refused.Code == eErrorId::Guild_Common_PlayerNotGuildMember) LoseGuild();
    // The refusal shows that the rank held here may be out of date; the list of members brings the
    // present ones through Response_N_MemberList.
    if (refused.Code == eErrorId::Guild_Manager_PermissionCheck_Permission)
        ZORProtocol::Request_Q_GetMemberList();
});

void ShowJoinLock(std::uint64_t milliseconds) {
    constexpr std::int32_t joinAgainIn = 1900112;
    UIHint::ShowHint(
        HintType::Yes, "",
        StringReader::GetString(joinAgainIn, StringReader::GetCountDownTimeMilliseconds(milliseconds)));
}

// At game entry

void Response_A_Guild(const A_Guild& answer) {
    Log::Info("Response_A_Guild");
    PlayerData::Of<GuildHelp>().initHelpData();  // what was open before may be over
    // A failed answer says nothing about the guild, so what is known of it stays. Only the
    // requests for help are gone by then.
    if (!SysPluginNet::CheckSuccess(answer.Result))
        return Log::Error("Guild Has Error : {}", NameOf(answer.Result));
    const A_GuildInfoData& info = answer.GuildInfoData;
    // The id is copied before LoseGuild resets the data, because the comparison further down still
    // needs the old one.
    const std::uint64_t known = Data().PlayerGuild.GuildID;
    // If 7 was known and the answer says 9, guild 7 is dropped with its event and 9 is then taken
    // up like a new one. If the answer says 0, the method ends in the branch below. With 7 again,
    // nothing is dropped.
    if (known != 0 && known != info.Guild) LoseGuild();  // sent out while the player was away
    if (info.Guild == 0) {
        Data().CheckBadges();  // another player's may be lit
        // The list of invitations hasn't been asked for here, so the badge follows the server's
        // flag. GuildLists::ShowInvitedBadge sets it from the list itself later.
        return RedPointGuildSub::SetStatusForCall(GuildSubType::PlayerAnswerInvite, info.HaveInviteToPlayer);
    }
    Data().PlayerGuild.SetGuildID(info.Guild);
    Data().PlayerGuild.SetGuildName(info.Name);
    GuildData::AskForSign();
    // The same id isn't enough: after Response_N_NotifyJoinGuild the guild is known, though that
    // method enters no member. The player must be found among the members before the rank alone
    // can be updated.
    if (known == info.Guild && Data().GetGuildMemberByPID(OwnId()))
        Data().UpdateMemeberRank(OwnId(), info.Rank);  // connected again: the others are known
    else
        Data().LoginSelfToMemberData(OwnId(), info.Rank);
    // The right is worked out from the rank in this very answer, not from the stored members.
    const bool mayAnswer =
        GuildData::GetAuthority(AuthorityType::JoinMember, info.Rank) == AuthorityStatus::CanUse;
    // As with invitations, the flag stands in for a list that isn't here yet;
    // GuildLists::ShowJoinBadge takes over when it comes.
    RedPointGuildSub::SetStatusForCall(GuildSubType::GuildAnswerJoin,
                                       mayAnswer && info.HaveJoinRequestToGuild);
    PlayerData::Of<GuildDailyQuest>().IsOpenUIGuildQuest = false;
    ZORProtocol::Request_Q_ResetQuestCheck();
    // Fetches anew what initHelpData emptied at the top, which is why it is asked only for a
    // player in a guild.
    ZORProtocol::Request_Q_GetAllHelpData();
}

// Founding, joining, leaving

void BecomeMember(std::uint64_t guild) {
    // Both ways of joining by the player's own act end here: a request granted at once and an
    // accepted invitation. The id and the rank are set before OnJoinGuild, so listeners can read
    // them.
    Data().PlayerGuild.SetGuildID(guild);
    Data().LoginSelfToMemberData(OwnId(), eGuildRank::Member);
    ZOREvent::Raise(OnJoinGuild{});
    GuildData::AskForSign();  // the window that asks for more may be closed by now
}

void Response_A_CreateGuild(const A_CreateGuild_Result& answer) {
    constexpr std::int32_t notAllowed = 1810196, opensLater = 1900116;
    if (SysPluginNet::CheckSuccess(answer.Result)) {
        // The answer brings the whole main data, so nothing more need be fetched before the
        // founder is entered as president.
        Data().PlayerGuild.UpdateGuild(answer.MainData);
        Data().LoginSelfToMemberData(OwnId(), eGuildRank::President);
        return ZOREvent::Raise(OnSuccessCreateGuild{});
    }
    // Of the refusals, only this one raises OnResetGuildName, since here it is the name that was
    // turned down.
    if (answer.Result == eErrorId::Guild_Manager_CreateGuildVerify_NameHaveSensitiveWord) {
        UIHint::ShowHint(HintType::Yes, notAllowed);
        ZOREvent::Raise(OnResetGuildName{});
    } else if (answer.Result == eErrorId::Guild_Manager_CreateGuildVerify_PlayerLevelNotEnough) {
        UIPromptMessage::CenterMsg(
            StringReader::GetString(opensLater, GameDataManager::GetVariableInteger(leastLevel, -1)));
    } else if (answer.Result == eErrorId::Guild_CreateGuild_HaveJoinLock) {
        ShowJoinLock(answer.JoinLockTimeLength);
    }
}
// The caller is given the answer's id together with its handler, so A_CreateGuild has no line in
// the table of handlers below.
ApiCaller<> createGuild(ePacketId::A_CreateGuild, &Response_A_CreateGuild);

void Response_A_JoinRequest(const A_JoinRequest& answer) {
    constexpr std::int32_t guildDecides = 1900147;
    // The lock is shown before the check, because the check ends the method for a refusal.
    if (answer.Result == eErrorId::Guild_JoinRequest_HaveJoinLock) ShowJoinLock(answer.JoinLockTimeLength);
    if (!SysPluginNet::CheckSuccess(answer.Result)) return;
    // Success has two meanings. Either the player is in the guild at once, or the request only
    // stands and the guild has yet to decide; then the guild data stay untouched.
    answer.BecomeMember ? BecomeMember(answer.TargetGuildId) : UIPromptMessage::CenterMsg(guildDecides);
}

void Response_A_CancelJoinRequest(eErrorId result, std::uint64_t guild) {
    if (SysPluginNet::CheckSuccess(result)) Lists().CancelJoinGuild(guild);
}

void Response_A_PlayerAnswerInvite(const A_PlayerAnswerInvite& answer) {
    if (!SysPluginNet::CheckSuccess(answer.Result)) return;
    // The invitation is settled whether it was accepted or declined, so it leaves the list in both
    // cases. It goes before BecomeMember, whose listeners then no longer find it.
    Lists().RemoveInviteGuild(answer.InviteGuildId);
    if (answer.Accept) BecomeMember(answer.InviteGuildId);
}

/// A request was granted, or met an invitation. More is asked for when the guild's window opens.
void Response_N_NotifyJoinGuild(eGuildEventJoinType type, std::uint64_t guild) {
    using enum eGuildEventJoinType;
    // Other kinds of joining are passed over here.
    if (type != GuildAcceptJoinRequest && type != GuildInviteAfterPlayerJoinRequest) return;
    const std::uint64_t known = Data().PlayerGuild.GuildID;
    // If the guild is already known, for example through BecomeMember, a late notice must not set
    // it up a second time.
    if (known == guild) return;
    if (known != 0) LoseGuild();  // sent out without a word
    // The notice brings a guild but no rank, so the player isn't entered among the members here.
    Data().PlayerGuild.SetGuildID(guild);
    Data().CheckBadges();
    GuildData::AskForSign();
}

void Response_A_DisbandGuild(eErrorId result) {
    if (!SysPluginNet::CheckSuccess(result)) return;
    LoseGuild();
    // LoseGuild has already raised OnGuildGone, so listeners to both events hear that one first.
    // Leaving a guild keeps the same order.
    ZOREvent::Raise(OnDisbandGuild{});
}
void Response_A_MemberLeave(eErrorId result) {
    if (!SysPluginNet::CheckSuccess(result)) return;
    LoseGuild();
    ZOREvent::Raise(OnLeaveGuild{});
}

// The guild

void Response_A_GetMainData(eErrorId result, const GuildMainData& data) {
    if (SysPluginNet::CheckSuccess(result)) {
        // The data are stored before the window opens, so UIGuild starts with the new ones.
        Data().PlayerGuild.UpdateGuild(data);
        ZOREvent::Raise(OnGetGuildMainData{});
        return UIManager::OpenUI("UIGuild");
    }
    // Only a player without a guild is led on to founding or finding one; other refusals open no
    // window.
    if (result != eErrorId::Guild_Common_PlayerNotGuildMember) return;
    const auto level = GameDataManager::GetData<VariableIntegerint>(leastLevel, Key::Full);
    // If the row says 10, a player of level 10 gets the window and one of level 9 doesn't. Without
    // the row, no window opens.
    if (level && OwnLevel() >= level->Value) UIManager::OpenUI("UIGuild_Create");
}

// What the server takes over is what was sent, whatever the windows show by then.
GuildSettingPacket sentSetting;
GuildEmblemPacket sentEmblem;

void Response_A_ChangeSetting(eErrorId result) {
    if (!SysPluginNet::CheckSuccess(result)) return;
    // The answer holds no more than a result, so the copy kept by Request_Q_ChangeSetting is the
    // only source for what to store.
    Data().PlayerGuild.SaveGuildSetting(sentSetting);
    ZOREvent::Raise(OnGuildSettingProcess{true});
}
ApiCaller<> changeSetting(ePacketId::A_ChangeSetting, &Response_A_ChangeSetting);

void Response_A_ChangeEmblem(eErrorId result) {
    if (SysPluginNet::CheckSuccess(result)) {
        Data().PlayerGuild.SaveGuildEmblem(sentEmblem.EmblemBack, sentEmblem.EmblemFront);
        return ZOREvent::Raise(OnSuccessChangeEmblem{true});
    }
    // Too little currency is the one refusal that listeners are told of; after others the event
    // isn't raised.
    if (result == eErrorId::PlayerCurrency_NotEnough) ZOREvent::Raise(OnSuccessChangeEmblem{false});
}
ApiCaller<> changeEmblem(ePacketId::A_ChangeEmblem, &Response_A_ChangeEmblem);

// Members

void Response_N_MemberList(const PktVariableHeader&, const std::vector<GuildMemberData>& members) {
    // Unlike the lists further down, members go straight into GuildData without waiting for the
    // closing answer, which only sets the count and raises the event.
    Data().SetMemberBaseDatas(members);
}
void Response_A_GetMemberList(eErrorId result) {
    if (!SysPluginNet::CheckSuccess(result)) return;
    Data().PlayerGuild.MemberCount = Data().GetMemeberCount();  // nobody tells of each that joins
    ZOREvent::Raise(OnFinishBaseGuildMember{});
}

void Response_A_InvitePlayer(const A_InvitePlayer& answer) {
    // Nothing is added to the Invite list on success; the new entry shows when that list is
    // fetched again.
    SysPluginNet::CheckSuccess(answer.Result);
}
void Response_A_CancelInvitePlayer(eErrorId result, std::uint32_t player) {
    if (SysPluginNet::CheckSuccess(result)) Lists().RemoveApplyData(MemberPageType::Invite, player);
}
void Response_A_GuildAnswerJoin(const A_GuildAnswerJoin& answer) {
    // A player who has found a guild elsewhere can't be answered any more, so this refusal settles
    // the request like a success and the entry goes.
    const bool isSettled = SysPluginNet::CheckSuccess(answer.Result) ||
                           answer.Result == eErrorId::Guild_Manager_CreateMemberVerify_PlayerAlreadyHaveGuild;
    // Only a real entry counts, not a request settled by the refusal above. From 29 members the
    // count goes to 30, and the next list of members sets it from what is stored.
    if (answer.Result == eErrorId::Success && answer.Accept) ++Data().PlayerGuild.MemberCount;
    if (isSettled) Lists().RemoveApplyData(MemberPageType::Join, answer.JoinPlayerId);
}

void Response_A_ChangePresident(eErrorId result, std::uint32_t president) {
    if (!SysPluginNet::CheckSuccess(result)) return;
    // The answer names only the successor. The one stepping down is the player, who becomes a
    // plain member and gives up any office as well.
    Data().UpdateMemeberRank(OwnId(), eGuildRank::Member);
    Data().UpdateMemberOfficer(OwnId(), OfficerType::None);
    Data().ResetOfficer(OwnId());
    Data().UpdateMemeberRank(president, eGuildRank::President);
    ZOREvent::Raise(OnUpdateUIGuildMember{});
}
// The player comes before the result here, the other way round from the neighbouring answers.
void Response_A_KickMember(std::uint32_t player, eErrorId result) {
    if (!SysPluginNet::CheckSuccess(result)) return;
    Data().RemoveMember(player);
    Data().ResetOfficer(player);
}
/// After a refusal, too: the chosen rank goes back.
void Response_A_SetRank(eErrorId result, std::uint32_t player, eGuildRank rank) {
    if (SysPluginNet::CheckSuccess(result)) Data().UpdateMemeberRank(player, rank);
    ZOREvent::Raise(OnRefreshUIGuildMember{});
}

// Lists: the parts, then the answer that closes them

template <CreatePage page>
void GuildsCome(const PktVariableHeader& header, const std::vector<GuildSimpleDataPacket>& guilds) {
    // A handler is given only the header and the guilds, so the page is fixed as a template
    // argument, with one function for each list.
    Lists().AddKeepData(page, header, guilds);
}
template <CreatePage page>
void GuildsHaveCome(eErrorId result) {
    // Either way the gathered parts are taken out of `coming`: to be shown after a success, or to
    // be dropped after a refusal. Parts of a refused list thus don't turn up in the next one.
    SysPluginNet::CheckSuccess(result) ? Lists().UpdateKeepToRealData(page) : Lists().ClearKeepData(page);
}
template <MemberPageType page>
void PlayersCome(const PktVariableHeader& header, const std::vector<std::uint32_t>& players) {
    Lists().AddApplyKeepUIDs(page, header, players);
}
template <MemberPageType page>
void PlayersHaveCome(eErrorId result) {
    SysPluginNet::CheckSuccess(result) ? Lists().UpdateApplyMeishiData(page)
                                       : Lists().ClearApplyKeepUIDs(page);
}

constexpr auto Response_N_SearchResult = &GuildsCome<CreatePage::Search>;
constexpr auto Response_A_NameSearch = &GuildsHaveCome<CreatePage::Search>;
// All three searches fill the same page, so a later result replaces an earlier one of another
// kind.
constexpr auto Response_A_IdSearch = Response_A_NameSearch;
constexpr auto Response_A_RecommendSearch = Response_A_NameSearch;
constexpr auto Response_N_PlayerJoinList = &GuildsCome<CreatePage::SendJoin>;
constexpr auto Response_A_GetPlayerJoinList = &GuildsHaveCome<CreatePage::SendJoin>;
constexpr auto Response_N_PlayerInviteList = &GuildsCome<CreatePage::Invited>;
constexpr auto Response_A_GetPlayerInviteList = &GuildsHaveCome<CreatePage::Invited>;
constexpr auto Response_N_GuildJoinList = &PlayersCome<MemberPageType::Join>;
constexpr auto Response_A_GetGuildJoinList = &PlayersHaveCome<MemberPageType::Join>;
constexpr auto Response_N_GuildInviteList = &PlayersCome<MemberPageType::Invite>;
constexpr auto Response_A_GetGuildInviteList = &PlayersHaveCome<MemberPageType::Invite>;

// The answers to founding a guild and to changing its setting or emblem are absent, because their
// ApiCaller objects hold the handlers. A_Guild belongs to another group of packets and needs its
// full name.
const RegProtocol handlers[] = {
    {Protocol::Outer::Information::ePacketId::A_Guild, &Response_A_Guild},

    {ePacketId::N_SearchResult, Response_N_SearchResult},
    {ePacketId::A_NameSearch, Response_A_NameSearch},
    {ePacketId::A_IdSearch, Response_A_IdSearch},
    {ePacketId::A_RecommendSearch, Response_A_RecommendSearch},
    {ePacketId::N_PlayerJoinList, Response_N_PlayerJoinList},
    {ePacketId::A_GetPlayerJoinList, Response_A_GetPlayerJoinList},
    {ePacketId::N_PlayerInviteList, Response_N_PlayerInviteList},
    {ePacketId::A_GetPlayerInviteList, Response_A_GetPlayerInviteList},
    {ePacketId::N_GuildJoinList, Response_N_GuildJoinList},
    {ePacketId::A_GetGuildJoinList, Response_A_GetGuildJoinList},
    {ePacketId::N_GuildInviteList, Response_N_GuildInviteList},
    {ePacketId::A_GetGuildInviteList, Response_A_GetGuildInviteList},

    {ePacketId::A_JoinRequest, &Response_A_JoinRequest},
    {ePacketId::A_CancelJoinRequest, &Response_A_CancelJoinRequest},
    {ePacketId::A_PlayerAnswerInvite, &Response_A_PlayerAnswerInvite},
    {ePacketId::N_NotifyJoinGuild, &Response_N_NotifyJoinGuild},
    {ePacketId::A_DisbandGuild, &Response_A_DisbandGuild},
    {ePacketId::A_MemberLeave, &Response_A_MemberLeave},

    {ePacketId::A_GetMainData, &Response_A_GetMainData},
    {ePacketId::N_MemberList, &Response_N_MemberList},
    {ePacketId::A_GetMemberList, &Response_A_GetMemberList},
    {ePacketId::A_InvitePlayer, &Response_A_InvitePlayer},
    {ePacketId::A_CancelInvitePlayer, &Response_A_CancelInvitePlayer},
    {ePacketId::A_GuildAnswerJoin, &Response_A_GuildAnswerJoin},
    {ePacketId::A_ChangePresident, &Response_A_ChangePresident},
    {ePacketId::A_KickMember, &Response_A_KickMember},
    {ePacketId::A_SetRank, &Response_A_SetRank},
};

}  // namespace

// Requests

void ZORProtocol::Request_Q_Guild() {
    Log::Info("Request_Q_Guild");
    Send(Protocol::Outer::Information::ePacketId::Q_Guild);
}
void ZORProtocol::Request_Q_GetMainData() {
    // The answer opens UIGuild or, for a player without a guild, perhaps UIGuild_Create. It is
    // therefore no quiet way to refresh the data.
    SendOnce(ePacketId::Q_GetMainData);
}

void ZORProtocol::Request_Q_NameSearch(std::string_view searchName) {
    // What is found comes in N_SearchResult parts and is shown only once A_NameSearch closes them.
    Send(ePacketId::Q_NameSearch, Q_NameSearch{searchName});
}
void ZORProtocol::Request_Q_IdSearch(std::uint64_t guildNumID) {
    Send(ePacketId::Q_IdSearch, guildNumID);
}
void ZORProtocol::Request_Q_RecommendSearch(std::int32_t languagePKey) {
    Send(ePacketId::Q_RecommendSearch, languagePKey);
}

void ZORProtocol::Request_Q_CreateGuild(const Q_CreateGuild& packetData) {
    createGuild.callApi(ePacketId::Q_CreateGuild, {}, packetData);
}
void ZORProtocol::Request_Q_JoinRequest(std::uint64_t targetGuildID) {
    SendOnce(ePacketId::Q_JoinRequest, targetGuildID);
}
void ZORProtocol::Request_Q_CancelJoinRequest(std::uint64_t targetGuildID) {
    // The request stays in the player's list until the server agrees; Response_A_CancelJoinRequest
    // takes it out.
    SendOnce(ePacketId::Q_CancelJoinRequest, targetGuildID);
}
void ZORProtocol::Request_Q_PlayerAnswerInvite(std::uint64_t guildID, bool isAccept) {
    SendOnce(ePacketId::Q_PlayerAnswerInvite, Q_PlayerAnswerInvite{guildID, isAccept});
}
void ZORProtocol::Request_Q_GetPlayerJoinList() {
    Send(ePacketId::Q_GetPlayerJoinList);
}
void ZORProtocol::Request_Q_GetPlayerInviteList() {
    Send(ePacketId::Q_GetPlayerInviteList);
}

void ZORProtocol::Request_Q_GetMemberList() {
    // Also sent by the watcher of refusals above, without the player's doing.
    Send(ePacketId::Q_GetMemberList);
}
void ZORProtocol::Request_Q_InvitePlayer(std::uint32_t targetPlayerID) {
    SendOnce(ePacketId::Q_InvitePlayer, targetPlayerID);
}
void ZORProtocol::Request_Q_CancelInvitePlayer(std::uint32_t targetID) {
    SendOnce(ePacketId::Q_CancelInvitePlayer, targetID);
}
void ZORProtocol::Request_Q_GuildAnswerJoin(std::uint32_t targetID, bool isAccept) {
    SendOnce(ePacketId::Q_GuildAnswerJoin, Q_GuildAnswerJoin{targetID, isAccept});
}
void ZORProtocol::Request_Q_GetGuildJoinList() {
    // Nothing here holds back a second question. GuildLists::ResetJoinTime tells when asking is
    // worthwhile again, 20 seconds after the last list closed.
    Send(ePacketId::Q_GetGuildJoinList);
}
void ZORProtocol::Request_Q_GetGuildInviteList() {
    Send(ePacketId::Q_GetGuildInviteList);
}
void ZORProtocol::Request_Q_ChangePresident(std::uint32_t targetID) {
    SendOnce(ePacketId::Q_ChangePresident, targetID);
}
void ZORProtocol::Request_Q_KickMember(std::uint32_t targetID) {
    SendOnce(ePacketId::Q_KickMember, targetID);
}
void ZORProtocol::Request_Q_SetRank(std::uint32_t targetID, std::int32_t guildRankPKey) {
    // The rank goes out as a number, and the stored one changes only when the answer names it as
    // an eGuildRank.
    Send(ePacketId::Q_SetRank, targetID, guildRankPKey);
}

void ZORProtocol::Request_Q_ChangeSetting(const GuildSettingPacket& packetData) {
    // While an answer is awaited, the copy must stay what was sent. If A is under way and B is
    // asked for, overwriting it would store B when A is confirmed. The test comes before callApi,
    // which itself may start the wait.
    if (!changeSetting.waitingResponse()) sentSetting = packetData;
    changeSetting.callApi(ePacketId::Q_ChangeSetting, {}, packetData);
}
void ZORProtocol::Request_Q_ChangeEmblem(const GuildEmblemPacket& packetData) {
    // The same rule as for the setting: the emblem under way is kept until its answer has come.
    if (!changeEmblem.waitingResponse()) sentEmblem = packetData;
    changeEmblem.callApi(ePacketId::Q_ChangeEmblem, {}, packetData);
}
void ZORProtocol::Request_Q_MemberLeave() {
    SendOnce(ePacketId::Q_MemberLeave);
}
void ZORProtocol::Request_Q_DisbandGuild() {
    // Nothing is reset yet: the guild is given up only in Response_A_DisbandGuild, so a refusal
    // leaves it as it was.
    SendOnce(ePacketId::Q_DisbandGuild);
}
