// The chat: invented players write now and then, and all hear the player.

#include "ivra/social/Chat.h"

#include <algorithm>
#include <deque>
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
#include "ivra/session/Village.h"
#include "ivra/tables/Tables.h"
#include "ivra/time/ServerTime.h"
#include "ivra/world/Neighbour.h"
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
    if (!isFar && said.nChannelType != ChannelType::Villiage) return eErrorId::PlayerChat_NoPlayer;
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

struct Phrase {
    std::uint32_t player;
    LangList language;
    const char* text;
};
constexpr std::uint32_t mira = people::firstWriter, tom = mira + 1, pepper = mira + 2, jo = mira + 3,
                        fu = mira + 4, yu = mira + 5, shu = mira + 6, tang = mira + 7;
constexpr Phrase phrases[] = {
    {mira, LangList::Eng, "Good morning, everyone!"},
    {yu, LangList::Cht, "大家早安！今天種什麼好呢？"},
    {tom, LangList::Eng, "My wheat is ready at last. Forty fields of it!"},
    {tang, LangList::Chs, "刚升到11级，开心！"},
    {pepper, LangList::Eng, "Does anybody know where carp bite in the rain?"},
    {jo, LangList::Eng, "In the pond behind the mill, Pepper. Bring worms."},
    {shu, LangList::Cht, "下雨天釣魚最棒了"},
    {fu, LangList::Chs, "谁知道哪里能买到草莓种子？"},
    {mira, LangList::Eng, "I painted my barn blue. Come and see it!"},
    {tang, LangList::Chs, "阿福，村庄商店里有"},
    {yu, LangList::Cht, "我的小雞長大了，好可愛"},
    {jo, LangList::Eng, "My caravan is back from the desert. What a trip."},
    {fu, LangList::Chs, "谢谢糖糖！"},
    {tom, LangList::Eng, "Rain again tomorrow, says my knee."},
    {shu, LangList::Cht, "明天一起去森林採集吧"},
    {pepper, LangList::Eng, "Three carp! Thank you, Captain."},
    {neighbour::id, LangList::Eng, "Hello! Your village looks lovely today."},
    {neighbour::id, LangList::Cht, "你好！你的村莊今天真漂亮。"},
    {neighbour::id, LangList::Chs, "你好！你的村庄今天真漂亮。"},
    {neighbour::id, LangList::Eng, "I have to go and feed my hens. See you!"},
    {neighbour::id, LangList::Cht, "我得回去餵雞了，再見！"},
    {neighbour::id, LangList::Chs, "我得回去喂鸡了，再见！"},
};

bool IsPlayers(LangList other) {
    const bool isChinese =
        language == static_cast<int>(LangList::Chs) || language == static_cast<int>(LangList::Cht);
    return other == (isChinese ? LangList{language} : LangList::Eng);
}

/// The next phrase that fits, after the last one in that channel.
template <class Fits>
void SayNext(ChannelType channel, const Fits& fits) {
    static std::array<std::size_t, 4> places{};
    std::size_t& place = places.at(static_cast<std::size_t>(channel));
    for (std::size_t i = 0; i < std::size(phrases); ++i) {
        const Phrase& phrase = phrases[place++ % std::size(phrases)];
        if (fits(phrase)) return Say(phrase.player, {channel, std::string("[Type]1[Msg]") + phrase.text});
    }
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
    SayNext(isWorldsTurn ? ChannelType::World : ChannelType::Language, [](const Phrase& phrase) {
        return phrase.player != neighbour::id && (isWorldsTurn || IsPlayers(phrase.language));
    });
}
[[maybe_unused]] const bool started = (library::EachUpdate(Update), true);

/// Somebody writes now.
const Command talk("talk", [](const Words&) { wait = 0; });

}  // namespace

void chat::TalkInVillage(std::uint32_t player) {
    SayNext(ChannelType::Villiage,
            [player](const Phrase& phrase) { return phrase.player == player && IsPlayers(phrase.language); });
}
