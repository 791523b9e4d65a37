/*
 * Keeps the player's guild and its members, and answers questions about ranks, posts and rights.
 * The member list grows in two steps: base records bring ids, ranks and contributions, then name
 * cards bring names, levels and the time last online. The player's rights are read from the
 * player's own entry, so that entry is put in first and survives a reload of the list. The own
 * card also brings the guild's name and emblem.
 */
#include "player/guild/GuildData.h"

#include <algorithm>
#include <utility>

#include "data/GameDataManager.h"
#include "data/StringReader.h"
#include "data/rows/MapRows.h"
#include "events/GuildEvents.h"
#include "events/ZOREvent.h"
#include "player/PlayerPart.h"
#include "player/PlayerProfile.h"
#include "player/cards/MeishiRequests.h"
#include "player/cards/ProfilePicture.h"
#include "player/guild/GuildBonuses.h"
#include "player/guild/GuildDailyQuest.h"
#include "player/guild/GuildHelp.h"
#include "player/guild/GuildLists.h"
#include "player/guild/GuildRequests.h"
#include "protocol/records/social/GuildRecords.h"
#include "ui/badges/RedPointKinds.h"

PLAYER_PART(GuildData);

using Protocol::Outer::Guild::GuildMemberData;
using Protocol::Outer::Meishi::MeishiGeneric;

// A member

void GuildMember::UpdateBaseData(eGuildRank rank, std::int32_t week, std::int32_t total) {
    Rank = rank;
    Contribtion = week;
    TotalContribtion = total;
}

void GuildMember::UpdateDetailData(const MeishiGeneric& card) {
    PlayerLevel = card.PlayerLevel;
    RoleName = card.RoleName;
    LastOnline = card.LastOnline;
    VillageId = card.VillageId;
    VipLevel = card.VIPLevel;
    PKeyProfile = AddressOfProfile(card.PKeyProfile);
    // Keeps GetGuildMemberDetailByUIDs from asking for this card again.
    DetailFlag = true;
}

// The guild

void GuildData::ResetGuildData() {
    auto& data = PlayerData::Of<GuildData>();
    data.PlayerGuild = {};
    PlayerData::Of<GuildLists>().initNoGuildData();
    data.initMemberData();
    PlayerData::Of<GuildLists>().initApplyData();
    PlayerData::Of<GuildBonuses>().initBonusData();
    PlayerData::Of<GuildDailyQuest>().initQuestData();
    PlayerData::Of<GuildHelp>().initHelpData();
    // Comes after the guild is emptied: with id 0, the badge for applicants goes out.
    data.CheckBadges();
}

void GuildData::CheckBadges() const {
    using enum GuildSubType;
    // Badges are just put out here, not lit. A player whose own entry is missing from the list
    // counts as having no right, so the second badge goes out then, too.
    if (PlayerGuild.GuildID != 0) RedPointGuildSub::SetStatusForCall(PlayerAnswerInvite, false);
    if (PlayerGuild.GuildID == 0 || !GetAuthorityFlagByPID(AuthorityType::JoinMember, OwnId()))
        RedPointGuildSub::SetStatusForCall(GuildAnswerJoin, false);
}

// Asks with the same kind as for members, so the answer passes through SetMemberDetailDatas, which
// hands the player's own card to TakeSign.
void GuildData::AskForSign() {
    SendServerToGetGeneric(eMeishiGenericType::GuildMember, {OwnId()});
}

void GuildData::TakeSign(const MeishiGeneric& ownCard) {
    // A card without an emblem leaves the name and emblem as they are.
    if (PlayerGuild.GuildID == 0 || ownCard.GuildEmblemBack == 0) return;
    // Has to be read before the name is set. An empty name means that the guild wasn't named yet,
    // so OnJoinGuild follows; later cards find a name and raise just OnGetGuildMainData.
    const bool isNew = PlayerGuild.GuildName.empty();
    PlayerGuild.SetGuildName(ownCard.GuildName);
    PlayerGuild.SaveGuildEmblem(ownCard.GuildEmblemBack, ownCard.GuildEmblemFront);
    ZOREvent::Raise(OnGetGuildMainData{});
    if (isNew) ZOREvent::Raise(OnJoinGuild{});  // it has let the player in
}

// Members

void GuildData::initMemberData() {
    _memberList.clear();
    // A new object supplies the initial map, so each post is still listed, with 0 for nobody.
    _officers = GuildData()._officers;
}

void GuildData::LoginSelfToMemberData(std::uint32_t playerId, eGuildRank rank) {
    _memberList = {GuildMember(playerId, rank)};
    CheckBadges();
}

/// What the player may do follows from the own entry, so that one stays.
void GuildData::GetMemberDataFromServer() {
    // The rank is looked up before the list is replaced, so it carries over. Without an own entry
    // it falls back to Member until the server answers.
    LoginSelfToMemberData(OwnId(), GetGuildRank(OwnId()));
    ZORProtocol::Request_Q_GetMemberList();
}

// Known members are updated in place and keep what their cards brought; new ones are appended
// without details. Nobody is dropped for being absent from the records, which is why a reload
// starts from a fresh list.
void GuildData::SetMemberBaseDatas(std::span<const GuildMemberData> members) {
    if (members.empty()) return;
    for (const GuildMemberData& data : members)
        if (GuildMember* known = Find(data.Id))
            known->UpdateBaseData(data.Rank, data.ContributionOfWeek, data.Contribution);
        else
            _memberList.emplace_back(data.Id, data.Rank, data.ContributionOfWeek, data.Contribution);
    // By rank alone, since new entries have no time last online before their cards come.
    std::ranges::stable_sort(_memberList, {}, &GuildMember::Rank);
    CheckBadges();
}

bool GuildData::GetGuildMemberDetailByUIDs() const {
    std::vector<std::uint32_t> missing;
    for (const GuildMember& member : _memberList)
        if (!member.DetailFlag) missing.push_back(member.PlayerId);
    if (missing.empty()) return false;
    SendServerToGetGeneric(eMeishiGenericType::GuildMember, std::move(missing));
    return true;
}

void GuildData::SetMemberDetailDatas(const std::vector<MeishiGeneric>& cards) {
    for (const MeishiGeneric& card : cards) {
        if (GuildMember* member = Find(card.PlayerId)) member->UpdateDetailData(card);
        // Done even if the player isn't in the list, because the guild's sign doesn't depend on an
        // entry there.
        if (card.PlayerId == OwnId()) TakeSign(card);
    }
    // Sorted before the event, so that listeners read the final order.
    sortGuildMembers();
    ZOREvent::Raise(OnUpdateUIGuildMember{});
}
static const MeishiReceiver cardReceivers[] = {
    {eMeishiGenericType::GuildMember, +[](const std::vector<MeishiGeneric>& cards) {
         PlayerData::Of<GuildData>().SetMemberDetailDatas(cards);
     }}};

bool GuildData::CheckGuildMemberReadyGet() const {
    // True for an empty list as well.
    return std::ranges::all_of(_memberList, &GuildMember::DetailFlag);
}

void GuildData::sortGuildMembers() {
    std::ranges::stable_sort(_memberList, {}, [](const GuildMember& member) {
        // False sorts before true, so members online, whose LastOnline is 0, come first, and
        // within each group the lower rank value does. A plain member online thus stands before a
        // president who is offline. An entry without a card also has 0 and counts as online.
        return std::pair(member.LastOnline != 0, member.Rank);
    });
}

static auto* FindIn(auto& members, std::uint32_t playerId) {
    const auto found = std::ranges::find(members, playerId, &GuildMember::PlayerId);
    // Points into the list itself: adding, removing or sorting members makes it invalid or lets it
    // show somebody else.
    return found == members.end() ? nullptr : &*found;
}
GuildMember* GuildData::Find(std::uint32_t playerId) {
    return FindIn(_memberList, playerId);
}
const GuildMember* GuildData::GetGuildMemberByPID(std::uint32_t playerId) const {
    return FindIn(_memberList, playerId);
}
const GuildMember* GuildData::GetGuildMemberByIndex(std::int32_t index) const {
    return index >= 0 && index < GetMemeberCount() ? &_memberList[static_cast<std::size_t>(index)] : nullptr;
}

eGuildRank GuildData::GetGuildRank(std::uint32_t playerId) const {
    const GuildMember* member = GetGuildMemberByPID(playerId);
    return member ? member->Rank : eGuildRank::Member;
}
std::uint32_t GuildData::GetGuildVillageId(std::uint32_t playerId) const {
    const GuildMember* member = GetGuildMemberByPID(playerId);
    return member ? member->VillageId : 0;
}

void GuildData::RemoveMember(std::uint32_t playerId) {
    // The count goes down just when an entry was really removed, so a repeated notice for the same
    // player doesn't lower it twice.
    if (std::erase_if(_memberList, [=](const auto& member) { return member.PlayerId == playerId; }) == 0)
        return;
    --PlayerGuild.MemberCount;
    ZOREvent::Raise(OnUpdateUIGuildMember{});
}

void GuildData::UpdateMemeberRank(std::uint32_t playerId, eGuildRank rank) {
    GuildMember* member = Find(playerId);
    if (!member) return;
    member->UpdateRank(rank);
    sortGuildMembers();
    // The rank may be the player's own, and with it the right to answer applicants may be gone.
    CheckBadges();
}

// Posts

void GuildData::UpdateMemberOfficer(std::uint32_t playerId, OfficerType type) {
    if (GuildMember* member = Find(playerId)) member->UpdateOfficerType(type);
}

void GuildData::ResetOfficer(std::uint32_t playerId) {
    const auto held = std::ranges::find(_officers, playerId, [](const auto& post) { return post.second; });
    // The post keeps its entry, with 0 for nobody.
    if (held != _officers.end()) held->second = 0;
}

std::uint32_t GuildData::GetOfficerMemberID(OfficerType type) const {
    const auto found = _officers.find(type);
    return found == _officers.end() ? 0 : found->second;
}

// Ranks and rights

std::string GuildData::GetRankName(eGuildRank rank) {
    const auto row = GameDataManager::GetData<GuildRank>(static_cast<std::int32_t>(rank), Key::Full, false);
    return row ? StringReader::GetString(row->RankName) : std::string();
}

static AuthorityStatus StatusOf(const GuildAuthority& row, eGuildRank rank) {
    // Lower values are higher ranks, so a right reaches down to its AuthorityClass: with class 3,
    // ranks of value 3 or less may use it and 4 may not.
    return row.AuthorityClass >= static_cast<std::int32_t>(rank) ? AuthorityStatus::CanUse
                                                                 : AuthorityStatus::NoAuthoority;
}

AuthorityStatus GuildData::GetAuthority(AuthorityType authority, eGuildRank rank) {
    using enum eGuildRank;
    const auto key = static_cast<std::int32_t>(authority);
    const auto row = GameDataManager::GetData<GuildAuthority>(key, Key::Full, false);
    // The range is checked first because a value below President would pass the comparison in
    // StatusOf. Without a row, not even the president has the right.
    if (!row || rank < President || rank > Member) return AuthorityStatus::NoAuthoority;
    // The president has each right in the table, whatever its class.
    return rank == President ? AuthorityStatus::CanUse : StatusOf(*row, rank);
}

bool GuildData::GetAuthorityFlagByPID(AuthorityType authority, std::uint32_t playerId) const {
    const GuildMember* member = GetGuildMemberByPID(playerId);
    return member && GetAuthority(authority, member->Rank) == AuthorityStatus::CanUse;
}

std::map<AuthorityType, std::vector<AuthorityStatus>> GuildData::GetAllAuthority() {
    using enum eGuildRank;
    std::map<AuthorityType, std::vector<AuthorityStatus>> all;
    GameDataManager::LoopTable<GuildAuthority>([&](const GuildAuthority& row) {
        // The order fixes the positions in each list: 0 is the vice president, 3 the member. The
        // president is left out, having all of these rights anyway.
        for (const eGuildRank rank : {VicePresident, Minister, Cadre, Member})
            all[AuthorityType{row.Pkey}].push_back(StatusOf(row, rank));
    });
    return all;
}
