// The chat: invented players write now and then, and all hear the player.

#include "ivra/social/Chat.h"

#include <algorithm>
#include <deque>
#include <span>
#include <string>
#include <vector>

#include "data/LangList.h"
#include "ivra/core/Library.h"
#include "ivra/core/Network.h"
#include "ivra/core/RecordJson.h"
#include "ivra/core/State.h"
#include "ivra/core/Twin.h"
#include "ivra/debug/Commands.h"
#include "ivra/player/Items.h"
#include "ivra/player/People.h"
#include "ivra/player/Profile.h"
#include "ivra/player/people/OtherGuilds.h"
#include "ivra/session/Village.h"
#include "ivra/social/ChatLines.h"
#include "ivra/tables/Tables.h"
#include "ivra/time/ServerTime.h"
#include "protocol/PacketIds.h"
#include "protocol/records/ChatRecords.h"

namespace {

using Protocol::eErrorId;
using namespace Protocol::Outer::Chat;

/// What was said in a channel, the oldest first.
struct Channel {
    std::deque<ChatInfo> lines;
    std::size_t untold = 0;  // so many of the oldest has the client not heard of
    double spoke = -1e9;     // when the player did last, in the library's seconds
};
std::array<Channel, 4> channels;
std::uint32_t lastIndex = 0;
std::uint32_t host = 0;  // whose village the village's channel belongs to

const state::Part kept(
    "chat",
    [] {
        Json all = Json::array();
        for (const Channel& channel : channels)
            for (const ChatInfo& line : channel.lines)
                all.push_back(ToJson(line));
        return all;
    },
    [](const Json& json) {
        channels = {};
        lastIndex = 0;
        for (const Json& one : json) {
            ChatInfo line;
            FromJson(one, line);
            const auto place = static_cast<std::size_t>(line.nChannelType);
            if (place >= channels.size()) continue;
            channels[place].lines.push_back(line);
            channels[place].untold = channels[place].lines.size();
            lastIndex = std::max(lastIndex, line.nIndex);
        }
    });

/// Another village has another chat.
Channel& ChannelOf(ChannelType type) {
    Channel& channel = channels.at(static_cast<std::size_t>(type));
    if (type == ChannelType::Villiage && std::exchange(host, village::Host()) != village::Host())
        channel = {};
    return channel;
}

void Say(std::uint32_t player, const Q_SendChat& said) {
    constexpr std::size_t most = 60;
    const auto card = people::CardOf(player);
    ChatInfo line{.nChannelType = said.nChannelType, .nSenderType = said.nSenderType, .nPlayerId = player};
    line.strGuildName = card.GuildName;
    line.strRoleName = card.RoleName;
    line.nLevel = card.PlayerLevel;
    line.nVIPLevel = card.VIPLevel;
    line.nGuildId = guilds::SignOf(player).id;
    line.nThatTime = servertime::Now();
    line.strContent = said.strContent;
    line.nIndex = ++lastIndex;
    line.VilliageId = card.VillageId;
    line.PKeyProfile = card.PKeyProfile;

    Channel& channel = ChannelOf(said.nChannelType);
    channel.lines.push_back(line);
    if (channel.lines.size() > most) {
        channel.lines.pop_front();
        channel.untold -= std::min<std::size_t>(channel.untold, 1);
    }
    state::Changed();
    network::Send(ePacketId::N_SendChat, line);
}

// The player

/// Why the player isn't heard.
eErrorId Refusal(const Q_SendChat& said) {
    constexpr std::int32_t farCooldown = 38, nearCooldown = 39, neededLevel = 129, broadcastItem = 121;
    const bool isFar = said.nChannelType == ChannelType::World || said.nChannelType == ChannelType::Language;
    const bool isToGuild =
        said.nChannelType == ChannelType::Guild && guilds::SignOf(TheProfile().data.PlayerId).id != 0;
    if (!isFar && !isToGuild && said.nChannelType != ChannelType::Villiage)
        return eErrorId::PlayerChat_NoPlayer;
    if (said.nSenderType != SenderType::PERSONAL && said.nSenderType != SenderType::PERSONAL_BROADCAST)
        return eErrorId::PlayerChat_NoPlayer;  // the system has no player
    if (std::cmp_less(TheProfile().data.Level, tables::Variable(neededLevel, 0)))
        return eErrorId::PlayerChat_LevelLimit;
    constexpr double slack = 1;  // the client's clock is another one
    const double wait = tables::Variable(isFar ? farCooldown : nearCooldown, 0) - slack;
    if (library::Seconds() - ChannelOf(said.nChannelType).spoke < wait) return eErrorId::PlayerChat_InCD;
    if (said.nSenderType == SenderType::PERSONAL_BROADCAST &&
        !items::Take(tables::Variable(broadcastItem, 0), 1))
        return eErrorId::PlayerChat_BroadcastChatCostItemLimit;
    return eErrorId::Success;
}

const network::On send(16003, "Q_SendChat", PackedSize<eErrorId>, [](auto& request) {
    const auto said = request.template Read<Q_SendChat>();
    if (request.broken) return;
    if (const eErrorId refusal = Refusal(said); refusal != eErrorId::Success)
        return network::Send(ePacketId::A_SendChatError, refusal);
    ChannelOf(said.nChannelType).spoke = library::Seconds();
    Say(TheProfile().data.PlayerId, said);
});

/// In pairs, the newest first. Without an older line there is no answer.
const network::On past(16007, "Q_GetChatRecord", 0, [](auto& request) {
    const auto asked = request.template Read<Q_GetChatRecord>();
    if (static_cast<std::size_t>(asked.nChannelType) >= channels.size()) return;
    Channel& channel = ChannelOf(asked.nChannelType);
    const std::size_t end = channel.untold - std::min<std::size_t>(channel.untold, asked.nCount);
    while (channel.untold > end) {
        N_SendChatRecordInfo pair;
        while (channel.untold > end && pair.nSendCount < pair.chatInfoArray.size())
            pair.chatInfoArray[pair.nSendCount++] = channel.lines[--channel.untold];
        pair.nTag = channel.untold == end;
        network::Send(ePacketId::N_SendChatRecordInfo, pair);
    }
});

// The others

std::int32_t language = 0;  // the player's
const network::On setLanguage(7813, "Q_SetLanguage", 0,
                              [](auto& request) { language = request.template Read<std::uint16_t>(); });

using chat::PlayersLanguage;

std::array<std::size_t, 4> turns{};         // how many lines were said in a channel
std::array<std::uint32_t, 4> lastWriter{};  // by channel

/// Somebody of that language who is online, another one each time: those made by hand first, since one soon
/// knows them.
std::uint32_t WriterOf(LangList wanted, ChannelType channel) {
    const std::size_t place = static_cast<std::size_t>(channel), turn = turns.at(place);
    std::vector<std::uint32_t> writers;
    const auto add = [&](std::span<const std::uint32_t> players) {
        for (const std::uint32_t player : players)
            if (player != people::robin && player != lastWriter.at(place) &&
                people::Of(player).language == wanted && people::IsOnline(player))
                writers.push_back(player);
    };
    if (turn % 2 == 0) add(people::MadeByHand());
    if (writers.empty()) add(people::HomeCountry());
    return writers.empty() ? people::robin : writers[turn / 2 % writers.size()];
}

void Say(std::uint32_t player, ChannelType channel, std::string text) {
    const std::uint32_t before = std::exchange(lastWriter.at(static_cast<std::size_t>(channel)), player);
    if (const auto name = text.find("{}"); name != std::string::npos)
        text.replace(name, 2, people::CardOf(before).RoleName);
    Say(player, {channel, "[Type]1[Msg]" + text});
}

const chat::Line& LineOf(std::size_t turn) {
    return chat::toAll[turn % std::size(chat::toAll)];
}
bool IsAnswer(std::size_t turn) {
    return std::string_view(LineOf(turn).english).find("{}") != std::string_view::npos;
}

/// To all: in the player's language, but for a few in the world's channel, whom nobody answers.
void SayNext(ChannelType channel) {
    const std::size_t turn = turns.at(static_cast<std::size_t>(channel));
    LangList spoken = PlayersLanguage();
    if (channel == ChannelType::World && turn % 5 == 1 && !IsAnswer(turn) && !IsAnswer(turn + 1))
        spoken = spoken != LangList::Eng ? LangList::Eng : turn % 2 == 0 ? LangList::Cht : LangList::Chs;
    Say(WriterOf(spoken, channel), channel, LineOf(turn).In(spoken));
    ++turns.at(static_cast<std::size_t>(channel));
}

double wait = 0;  // until the next one writes
bool isWorldsTurn = false;

void Update(double seconds) {
    if (!network::IsConnected() || !FindTwin("World")) {
        wait = 3;
        return;
    }
    wait -= seconds;
    if (wait > 0) return;
    wait = 14;
    isWorldsTurn = !isWorldsTurn;
    SayNext(isWorldsTurn ? ChannelType::World : ChannelType::Language);
}
[[maybe_unused]] const bool started = (library::EachUpdate(Update), true);

/// Somebody writes now.
const Command talk("talk", [](const Words&) { wait = 0; });

}  // namespace

LangList chat::PlayersLanguage() {
    const LangList chosen{language};
    return chosen == LangList::Cht || chosen == LangList::Chs ? chosen : LangList::Eng;
}

void chat::TellGuild(std::uint32_t player, std::string content) {
    Say(player, {ChannelType::Guild, content});
}
void chat::TellGuild(const Line& news, const std::string& name) {
    std::string text = news.In(PlayersLanguage());
    if (const auto place = text.find("{}"); place != std::string::npos) text.replace(place, 2, name);
    Say(0, {ChannelType::Guild, text, SenderType::SYSTEM});
}
void chat::ForgetGuild() {
    ChannelOf(ChannelType::Guild) = {};
    state::Changed();
}

void chat::TalkInVillage(std::uint32_t player, Occasion occasion) {
    static std::array<std::size_t, 3> said{};
    const std::span<const Line> all = occasion == Occasion::ComesBy    ? std::span<const Line>(comesBy)
                                      : occasion == Occasion::HasGuest ? std::span<const Line>(hasGuest)
                                                                       : std::span<const Line>(leaves);
    const Line& line = all[said.at(static_cast<std::size_t>(occasion))++ % all.size()];
    // Robin has learnt the player's language.
    Say(player, ChannelType::Villiage,
        line.In(player == people::robin ? PlayersLanguage() : people::Of(player).language));
}
