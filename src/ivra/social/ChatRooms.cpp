#include "ivra/social/ChatRooms.h"

#include <algorithm>
#include <array>
#include <map>
#include <optional>
#include <sstream>

#include <nlohmann/json.hpp>

#include "ivra/core/Library.h"
#include "ivra/core/Network.h"
#include "ivra/core/State.h"
#include "ivra/core/Twin.h"
#include "ivra/player/Profile.h"
#include "ivra/player/people/OtherGuilds.h"
#include "ivra/player/people/People.h"
#include "ivra/session/Entry.h"
#include "ivra/session/Village.h"
#include "ivra/social/Chat.h"
#include "ivra/time/ServerTime.h"
#include "protocol/PacketIds.h"

namespace chat {
namespace {

using namespace Protocol::Outer::Chat;
using enum ChannelType;

constexpr std::size_t most = 200, channels = 4;

/// A channel, and whose: of a language, a guild or a village.
using Place = std::pair<ChannelType, std::uint64_t>;
std::map<Place, Room> rooms;
std::uint32_t lastIndex = 0;

std::uint32_t PlayerId() {
    return TheProfile().data.PlayerId;
}

Place PlaceOf(ChannelType channel) {
    switch (channel) {
        case Language:
            return {channel, static_cast<std::uint64_t>(PlayersLanguage())};
        case Guild:
            return {channel, guilds::SignOf(PlayerId()).id};
        case Villiage:
            return {channel, village::Host()};
        default:
            return {channel, 0};
    }
}

// What is kept: a word for each value, the text last. Of others' villages nothing is.

std::string Write(const Said& said) {
    std::ostringstream line;
    line << said.player << ' ' << static_cast<int>(said.sender) << ' ' << said.time << ' ';
    if (said.IsPhrase())
        line << static_cast<int>(said.topic) << ' ' << said.phrase << ' ' << static_cast<int>(said.language)
             << ' ' << said.to;
    else
        line << "- " << said.text;
    return line.str();
}

Said Read(const std::string& text) {
    std::istringstream line(text);
    Said said;
    int sender = 0, language = 0;
    std::string topic;
    line >> said.player >> sender >> said.time >> topic;
    said.sender = SenderType{sender};
    if (topic == "-") {
        line.get();
        std::getline(line, said.text, '\0');
        return said;
    }
    said.topic = static_cast<Topic>(std::stoi(topic));
    line >> said.phrase >> language >> said.to;
    said.language = LangList{language};
    if (!line || said.topic >= Topic::Count) throw std::runtime_error("no line: " + text);
    return said;
}

std::array<std::optional<Place>, channels> heard;  // whose lines the client has
bool hasEntered = false, knowsRequests = false, wasInVillage = false;

const state::Part keptTalk(
    "talk",
    [] {
        Json all = Json::array();
        for (const auto& [place, room] : rooms) {
            if (room.lines.empty() || (place.first == Villiage && place.second != PlayerId())) continue;
            Json lines = Json::array();
            for (const Said& said : room.lines)
                lines.push_back(Write(said));
            all.push_back({static_cast<int>(place.first), place.second, std::move(lines)});
        }
        return all;
    },
    [](const Json& json) {
        rooms.clear();
        heard = {};
        hasEntered = knowsRequests = wasInVillage = false;
        for (const Json& one : json) {
            Room& room = rooms[{ChannelType{one.at(0).get<int>()}, one.at(1).get<std::uint64_t>()}];
            for (const Json& line : one.at(2))
                Remember(room, Read(line.get<std::string>()));
        }
    });

// To the client

std::string ContentOf(const Said& said) {
    if (!said.IsPhrase()) return said.text;
    const auto all = LinesOf(said.topic);
    std::string text = all[said.phrase % all.size()].In(said.language);
    if (text[0] == '=') return "[Type]2[Msg]" + text.substr(1);
    if (text[0] == '<') text.erase(0, 1);
    if (const auto name = text.find("{}"); name != std::string::npos)
        text.replace(name, 2, std::string(people::CardOf(said.to).RoleName));
    return "[Type]1[Msg]" + text;
}

ChatInfo InfoOf(const Said& said, ChannelType channel) {
    const auto card = people::CardOf(said.player);
    ChatInfo line{.nChannelType = channel, .nSenderType = said.sender, .nPlayerId = said.player};
    line.strGuildName = card.GuildName;
    line.strRoleName = card.RoleName;
    line.nLevel = card.PlayerLevel;
    line.nVIPLevel = card.VIPLevel;
    line.nGuildId = guilds::SignOf(said.player).id;
    line.nThatTime = said.time;
    line.strContent = ContentOf(said);
    line.nIndex = said.index;
    line.VilliageId = card.VillageId;
    line.PKeyProfile = card.PKeyProfile;
    line.juxId = said.player;
    return line;
}

/// In pairs, the newest first. Without an older line there is no answer.
void SendPast(Room& room, ChannelType channel, std::size_t count) {
    const std::size_t end = room.untold - std::min(room.untold, count);
    while (room.untold > end) {
        N_SendChatRecordInfo pair;
        while (room.untold > end && pair.nSendCount < pair.chatInfoArray.size())
            pair.chatInfoArray[pair.nSendCount++] = InfoOf(room.lines[--room.untold], channel);
        pair.nTag = room.untold == end;
        network::Send(ePacketId::N_SendChatRecordInfo, pair);
    }
}

const network::On past(16007, "Q_GetChatRecord", 0, [](auto& request) {
    const auto asked = request.template Read<Q_GetChatRecord>();
    if (static_cast<std::size_t>(asked.nChannelType) < channels)
        SendPast(RoomOf(asked.nChannelType), asked.nChannelType, asked.nCount);
});

// The client asks for older lines only when a list is pulled. So it gets the newest of each room that it
// comes to: at the game's entry, the guild's after the requests that they speak of, and a village's when it
// is there.

/// On the big map the client keeps the lines of the village that the player comes from.
bool IsThere(ChannelType channel) {
    if (channel == Guild) return knowsRequests && PlaceOf(Guild).second != 0;
    if (channel != Villiage) return true;
    const bool isInVillage = FindTwin("World");
    return !std::exchange(wasInVillage, isInVillage) && isInVillage;
}

void Follow() {
    constexpr std::size_t aPage = 20;
    if (!hasEntered) return;
    for (const ChannelType channel : {World, Language, Guild, Villiage}) {
        std::optional<Place>& known = heard.at(static_cast<std::size_t>(channel));
        if (!IsThere(channel) || known == PlaceOf(channel)) continue;
        known = PlaceOf(channel);
        GoOnTalking(channel);
        Room& room = RoomOf(channel);
        room.untold = room.lines.size();
        SendPast(room, channel, aPage);
    }
}
const network::EachUpdate followsTalk(&Follow);

const entry::Ready ready([] { hasEntered = true; });

std::int32_t language = 0;  // the player's
const network::On setLanguage(7813, "Q_SetLanguage", 0,
                              [](auto& request) { language = request.template Read<std::uint16_t>(); });

}  // namespace

LangList PlayersLanguage() {
    const LangList chosen{language};
    return chosen == LangList::Cht || chosen == LangList::Chs ? chosen : LangList::Eng;
}

void GuildIsKnown() {
    knowsRequests = true;
}
/// Whoever has just become a member hears of the requests first.
void ForgetGuild() {
    std::erase_if(rooms, [](const auto& room) { return room.first.first == Guild; });
    heard.at(static_cast<std::size_t>(Guild)).reset();
    knowsRequests = true;
    if (PlaceOf(Guild).second != 0) GoOnTalking(Guild);
    state::Changed();
}

Room& RoomOf(ChannelType channel) {
    return rooms[PlaceOf(channel)];
}

void Remember(Room& room, Said said) {
    said.index = ++lastIndex;
    room.lines.push_back(std::move(said));
    if (room.lines.size() <= most) return;
    room.lines.pop_front();
    room.untold -= std::min<std::size_t>(room.untold, 1);
}

void Say(ChannelType channel, Said said) {
    said.time = servertime::Now();
    Room& room = RoomOf(channel);
    Remember(room, std::move(said));
    state::ChangedALittle();
    if (heard.at(static_cast<std::size_t>(channel)) == PlaceOf(channel))
        network::Send(ePacketId::N_SendChat, InfoOf(room.lines.back(), channel));
}

}  // namespace chat
