/*
 * Holds the lists of players for a guild's members and the lists of guilds for a player without
 * one, each under its page. The parts of a list gather in `coming` while `shown` still serves the
 * windows; the closing update swaps them, raises an event and asks for the players' cards. The
 * cards come back through the receivers below and fill in details and presidents' names. Taking an
 * entry out of a list changes `shown` directly, and the badges follow the Join and Invited lists.
 */
#include "player/guild/GuildLists.h"

#include <algorithm>

#include "events/GuildEvents.h"
#include "events/ZOREvent.h"
#include "player/PlayerPart.h"
#include "player/PlayerProfile.h"
#include "player/cards/MeishiRequests.h"
#include "player/guild/GuildData.h"
#include "session/TimeComponent.h"
#include "ui/badges/RedPointKinds.h"

PLAYER_PART(GuildLists);

static GuildLists& Lists() {
    return PlayerData::Of<GuildLists>();
}

// The unary plus turns each lambda into a plain function pointer. The entry for guilds hands the
// type on, because UpdatePresidentNames finds the page by it.
static const MeishiReceiver listReceivers[] = {
    {eMeishiGenericType::GuildJoin,
     +[](const GuildLists::Cards& cards) { Lists().SetJoinDetailData(cards); }},
    {eMeishiGenericType::GuildInvite,
     +[](const GuildLists::Cards& cards) { Lists().SetInviteDetailData(cards); }},
    {eMeishiGenericType::GuildCreate_Search, eMeishiGenericType::GuildCreate_SendJoin,
     +[](eMeishiGenericType type, const GuildLists::Cards& cards) {
         Lists().UpdatePresidentNames(type, cards);
     }},
};

/// Null for a page without a list.
static auto* ListOf(auto& lists, auto page) {
    const auto found = lists.find(page);
    return found == lists.end() ? nullptr : &found->second;
}
// The pointer leads into the list itself, so it holds only until the list is changed.
static auto* FindIn(auto& list, auto field, auto id) {
    const auto found = std::ranges::find(list, id, field);
    return found == list.end() ? nullptr : &*found;
}
/// Takes the first with that id away; false when there is none.
static bool Remove(auto& list, auto field, auto id) {
    const auto found = std::ranges::find(list, id, field);
    if (found == list.end()) return false;
    list.erase(found);
    return true;
}

void GuildLists::initApplyData() {
    // A newly built object brings the pages with their card types, empty lists and a nextTime of
    // 0. Clearing the map instead would lose the pages, and ResetJoinTime would throw at at().
    _players = GuildLists()._players;
}
void GuildLists::initNoGuildData() {
    _guilds = GuildLists()._guilds;
}

// For members

std::int32_t GuildLists::GetApplyCountByType(MemberPageType page) const {
    const auto* players = ListOf(_players, page);
    return players ? static_cast<std::int32_t>(players->shown.size()) : 0;
}

const MeishiData* GuildLists::GetGuildApplyByIndex(MemberPageType page, std::int32_t index) const {
    // A page without a list counts 0 entries, so at() is reached only for a page that exists. With
    // 3 players, indexes 0 to 2 pass, while -1 and 3 give null.
    const bool isThere = index >= 0 && index < GetApplyCountByType(page);
    return isThere ? &_players.at(page).shown[static_cast<std::size_t>(index)] : nullptr;
}

std::uint32_t GuildLists::GetApplyVillageIdByPlayerID(MemberPageType page, std::uint32_t playerId) const {
    const auto* players = ListOf(_players, page);
    const auto* player = players ? FindIn(players->shown, &MeishiData::PlayerId, playerId) : nullptr;
    return player ? player->PlayerVillageId : 0;
}

bool GuildLists::GetGuildApplyDetailByUIDs(MemberPageType page) const {
    const auto* players = ListOf(_players, page);
    if (!players) return false;
    std::vector<std::uint32_t> missing;
    for (const MeishiData& player : players->shown)
        if (!player.DetailFlag) missing.push_back(player.PlayerId);
    if (missing.empty()) return false;
    SendServerToGetGeneric(players->cards, std::move(missing));
    return true;
}

void GuildLists::AddApplyKeepUIDs(MemberPageType page, const PktVariableHeader& header,
                                  const std::vector<std::uint32_t>& players) {
    // Only `coming` grows here; the windows go on reading the former list until
    // UpdateApplyMeishiData.
    if (auto* list = ListOf(_players, page)) list->coming.Add(header, players);
}
void GuildLists::ClearApplyKeepUIDs(MemberPageType page) {
    // Take is called to drop the gathered parts; its result isn't used, and `shown` stays as it
    // was.
    if (auto* list = ListOf(_players, page)) list->coming.Take();
}

void GuildLists::UpdateApplyMeishiData(MemberPageType page) {
    if (auto* list = ListOf(_players, page)) {
        list->shown.clear();
        // Only ids have come, so each entry starts from its id alone and gets the rest in
        // SetDetailData.
        for (const std::uint32_t player : list->coming.Take())
            list->shown.emplace_back(player);
        // A list that closes at 1000000 needn't be asked for again before 1020000.
        list->nextTime = TimeComponent::GetServerTime() + GET_DATA_TIME_SPACE;
        if (page == MemberPageType::Join) ShowJoinBadge();
    }
    ZOREvent::Raise(OnUpdateUIGuildMember{});
    // The list is announced before its cards are asked for; SetDetailData raises the event again
    // when they arrive.
    GetGuildApplyDetailByUIDs(page);
}

void GuildLists::SetDetailData(MemberPageType page, const Cards& cards) {
    // A card whose player has left the list in the meantime is skipped. The page must be one of
    // the map's, as at() throws for others.
    for (const auto& card : cards)
        if (auto* player = FindIn(_players.at(page).shown, &MeishiData::PlayerId, card.PlayerId))
            player->UpdateMeishiData(card);
    ZOREvent::Raise(OnUpdateUIGuildMember{});
}

void GuildLists::RemoveApplyData(MemberPageType page, std::uint32_t playerId) {
    auto* list = ListOf(_players, page);
    // The badge is set again only if somebody was really taken out of the Join list; the event is
    // raised either way.
    if (list && Remove(list->shown, &MeishiData::PlayerId, playerId) && page == MemberPageType::Join)
        ShowJoinBadge();
    ZOREvent::Raise(OnUpdateUIGuildMember{});
}

void GuildLists::ShowJoinBadge() const {
    const auto& guild = PlayerData::Of<GuildData>();
    const std::uint32_t self = OwnId();
    // The badge is lit only for a player who may answer requests, however many are waiting.
    const bool mayAnswer = guild.GetAuthorityFlagByPID(AuthorityType::JoinMember, self);
    RedPointGuildSub::SetStatusForCall(GuildSubType::GuildAnswerJoin,
                                       mayAnswer && GetApplyCountByType(MemberPageType::Join) > 0);
}

// For a player without a guild

const std::vector<Guild>& GuildLists::GetGuildList(CreatePage page) const {
    // The method returns a reference, so the empty list for an unknown page has to outlive the
    // call.
    static const std::vector<Guild> none;
    const auto* guilds = ListOf(_guilds, page);
    return guilds ? guilds->shown : none;
}

bool GuildLists::CheckSearchGuildInApplyList(std::uint64_t guildId) const {
    return FindIn(GetGuildList(CreatePage::SendJoin), &Guild::GuildID, guildId) != nullptr;
}

void GuildLists::AddKeepData(CreatePage page, const PktVariableHeader& header,
                             const std::vector<GuildSimpleDataPacket>& guilds) {
    if (auto* list = ListOf(_guilds, page)) list->coming.Add(header, guilds);
}
void GuildLists::ClearKeepData(CreatePage page) {
    if (auto* list = ListOf(_guilds, page)) list->coming.Take();
}

void GuildLists::UpdateKeepToRealData(CreatePage page) {
    std::vector<std::uint32_t> presidents;
    auto* list = ListOf(_guilds, page);
    if (list) {
        list->shown.clear();
        for (const GuildSimpleDataPacket& data : list->coming.Take()) {
            list->shown.emplace_back().UpdateGuildBySimplePacket(data);
            presidents.push_back(data.PresidentId);
        }
        if (page == CreatePage::Invited) ShowInvitedBadge();
    }
    ZOREvent::Raise(OnUpdateGuildCreateScrolls{});
    // Presidents are gathered only where the page has a list, so `list` isn't null once there is
    // one to ask for.
    if (!presidents.empty()) SendServerToGetGeneric(list->cards, std::move(presidents));
}

void GuildLists::UpdatePresidentNames(eMeishiGenericType type, const Cards& cards) {
    for (auto& [page, guilds] : _guilds) {
        // Cards are applied only to the page that asked with this type; the same president on
        // another page is left alone.
        if (guilds.cards != type) continue;
        for (const auto& card : cards)
            if (Guild* guild = FindIn(guilds.shown, &Guild::PresidentId, card.PlayerId))
                guild->UpdateGuildPresidentName(card.RoleName);
    }
    ZOREvent::Raise(OnUpdateGuildCreateScrolls{});
}

void GuildLists::RemoveInviteGuild(std::uint64_t guildId) {
    // An unknown guild changes neither the list nor the badge, so nothing is raised.
    if (!Remove(_guilds.at(CreatePage::Invited).shown, &Guild::GuildID, guildId)) return;
    ZOREvent::Raise(OnUpdateGuildCreateScrolls{});
    ShowInvitedBadge();
}

void GuildLists::CancelJoinGuild(std::uint64_t guildId) {
    Remove(_guilds.at(CreatePage::SendJoin).shown, &Guild::GuildID, guildId);
    ZOREvent::Raise(OnUpdateGuildCreateScrolls{});
}

void GuildLists::ShowInvitedBadge() const {
    RedPointGuildSub::SetStatusForCall(GuildSubType::PlayerAnswerInvite,
                                       !GetGuildList(CreatePage::Invited).empty());
}
