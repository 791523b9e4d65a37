// The others in the chat: they talk to each other, also while nobody is there, and answer the player who
// greets, asks something or names somebody.

#include <algorithm>
#include <array>
#include <cctype>
#include <optional>

#include "ivra/core/Library.h"
#include "ivra/core/Network.h"
#include "ivra/core/State.h"
#include "ivra/core/Twin.h"
#include "ivra/debug/Commands.h"
#include "ivra/player/Profile.h"
#include "ivra/player/people/OtherGuilds.h"
#include "ivra/player/people/People.h"
#include "ivra/session/Village.h"
#include "ivra/social/Chat.h"
#include "ivra/social/ChatRooms.h"
#include "ivra/tables/Tables.h"
#include "ivra/time/ServerTime.h"
#include "protocol/BigMapGrid.h"

namespace chat {
namespace {

using enum ChannelType;
using Players = std::vector<std::uint32_t>;

std::uint32_t present = 0;  // who is about in the village, and talks; 0: nobody

std::uint32_t PlayerId() {
    return TheProfile().data.PlayerId;
}

// Who speaks

/// Of the guild, or of that language, those made by hand first. Nobody whom the player has blocked.
Players Speakers(ChannelType channel, LangList language, bool isNow) {
    constexpr std::int32_t neededLevel = 129;
    const std::int32_t least = tables::Variable(neededLevel, 0);
    const std::uint64_t guild = channel == Guild ? guilds::SignOf(PlayerId()).id : 0;
    Players all;
    for (const std::uint32_t player : people::AtHome()) {
        const bool suits =
            guild != 0 ? guilds::SignOf(player).id == guild : people::Of(player).language == language;
        if (suits && std::cmp_greater_equal(people::Of(player).level, least) && !people::IsBlocked(player) &&
            (!isNow || people::IsOnline(player)))
            all.push_back(player);
    }
    return all;
}

/// Each second time one of those made by hand: one soon knows them.
std::uint32_t NextOf(const Players& all, std::size_t turn, std::uint32_t before) {
    const auto others = std::ranges::find_first_of(all, people::HomeCountry());
    const std::span<const std::uint32_t> known(all.begin(), others), rest(others, all.end());
    const auto from = (turn % 2 == 0 && !known.empty()) || rest.empty() ? known : rest;
    for (std::size_t i = 0; i < from.size(); ++i)
        if (const std::uint32_t player = from[(turn / 2 + i) % from.size()]; player != before) return player;
    return 0;
}

// What comes next

/// Where a talk begins. What is said to everybody isn't said in the player's language at the same time, and
/// each host has words of their own.
std::uint32_t FirstPhrase(const Room& room, Topic topic) {
    const auto all = LinesOf(topic);
    const auto count = static_cast<std::uint32_t>(all.size());
    if (&room == &RoomOf(Villiage) && village::IsGuest())
        return people::Draw(village::Host(), "first words", count);
    if (&room != &RoomOf(Language) || topic != Topic::ToAll) return 0;
    std::uint32_t first = count / 2;
    while (all[first].Follows())
        ++first;
    return first;
}

/// From that one on. One that doesn't fit now is left out, with the answers to it.
std::uint32_t FittingPhrase(Topic topic, std::uint32_t phrase, bool isTimeless) {
    const auto all = LinesOf(topic);
    bool isSaid = true;
    for (std::size_t i = 0; i < all.size(); ++i, ++phrase) {
        const Line& line = all[phrase % all.size()];
        if (!line.Follows()) isSaid = line.when == When::Always || (!isTimeless && IsNow(line.when));
        if (isSaid) break;
    }
    return phrase;
}

/// The phrases follow each other: a part of them answers the one before. Player 0: there is nobody to say it.
/// A timeless one fits always: nobody knows how the weather was.
Said NextPhrase(const Room& room, Topic topic, LangList language, const Players& speakers,
                bool isTimeless = false) {
    const auto all = LinesOf(topic);
    const auto last = std::find_if(room.lines.rbegin(), room.lines.rend(), [&](const Said& said) {
        return said.topic == topic && (!isTimeless || all[said.phrase % all.size()].when == When::Always);
    });
    const Said before = last == room.lines.rend() ? Said{.phrase = FirstPhrase(room, topic) - 1} : *last;
    Said next{.topic = topic,
              .phrase = FittingPhrase(topic, before.phrase + 1, isTimeless),
              .language = language,
              .to = before.player};
    const bool isReply = all[next.phrase % all.size()].english[0] == '<';
    next.player = isReply ? before.to : NextOf(speakers, next.phrase, before.player);
    return next;
}

/// In the player's language, but for a few that are for all, whom nobody answers.
LangList LanguageOfNext(const Room& room, ChannelType channel) {
    const LangList players = PlayersLanguage();
    if (channel != World) return players;
    const std::uint32_t turn = NextPhrase(room, Topic::ToAll, players, {}).phrase;
    const auto all = LinesOf(Topic::ToAll);
    const auto follows = [&](std::uint32_t place) { return all[place % all.size()].Follows(); };
    if (turn % 5 != 0 || follows(turn) || follows(turn + 1)) return players;
    return players != LangList::Eng ? LangList::Eng : turn % 2 == 0 ? LangList::Cht : LangList::Chs;
}

Topic TopicOf(ChannelType channel) {
    return channel == Guild ? Topic::ToGuild : Topic::ToAll;
}

void TalkNow(ChannelType channel) {
    const Room& room = RoomOf(channel);
    const LangList language = LanguageOfNext(room, channel);
    const Said next = NextPhrase(room, TopicOf(channel), language, Speakers(channel, language, true));
    if (next.player != 0) Say(channel, next);
}

// Now and then something else

std::uint32_t SomebodyOnline(std::size_t turn) {
    return NextOf(Speakers(World, PlayersLanguage(), true), turn, 0);
}

/// Of those who live in the meadows, where the map is open to everybody.
void SharePlace(std::size_t turn) {
    constexpr std::int32_t firstColumn = 5 * BigMapGrid::areaWidth, lastColumn = 11 * BigMapGrid::areaWidth;
    Players all = Speakers(World, PlayersLanguage(), true);
    std::erase_if(all, [](std::uint32_t player) {
        const std::int32_t column = BigMapGrid::XOf(people::Of(player).cell);
        return column < firstColumn || column >= lastColumn;
    });
    const people::Person person = people::Of(NextOf(all, turn, 0));
    if (person.region == 0) return;
    std::string place = villageOf.In(PlayersLanguage());
    place.replace(place.find("{}"), 2, people::NameOf(person.id));
    std::string content = "[Type]3[Msg]" + place + "[Split]";
    for (const std::uint32_t part :
         {person.region, BigMapGrid::XOf(person.cell) + 1u, BigMapGrid::ZOf(person.cell) + 1u})
        content += std::to_string(part) + "[Split]";
    Say(World, {.player = person.id, .text = content});
}

void TellEverybody(std::size_t turn) {
    const Said next = NextPhrase(RoomOf(World), Topic::ForAll, PlayersLanguage(), {});
    if (const std::uint32_t player = SomebodyOnline(turn))
        Say(World, {.player = player,
                    .sender = SenderType::PERSONAL_BROADCAST,
                    .topic = next.topic,
                    .phrase = next.phrase,
                    .language = next.language});
}

void TellOfVip(std::size_t turn) {
    Players risen;
    for (const std::uint32_t player : people::AtHome())
        if (people::Of(player).vipLevel > 0 && !people::IsBlocked(player)) risen.push_back(player);
    if (!risen.empty())
        Say(World, {.player = risen[turn % risen.size()],
                    .sender = SenderType::SYSTEM_BROADCAST,
                    .text = "[Type]6[Msg]"});
}

constexpr double betweenLines = 14;  // seconds
double wait = 0;                     // until the next one writes
std::size_t turn = 0;

void TalkOn() {
    const std::size_t now = turn++;
    if (now % 100 == 30) return SharePlace(now);
    if (now % 100 == 60) return TellEverybody(now);
    if (now % 100 == 90) return TellOfVip(now);
    const bool isForGuild = now % 8 == 7 && guilds::SignOf(PlayerId()).id != 0;
    TalkNow(isForGuild ? Guild : now % 2 == 0 ? World : Language);
}

void Update(double seconds) {
    if (!network::IsConnected() || !FindTwin("World")) {
        wait = 3;
        return;
    }
    wait -= seconds;
    if (wait > 0) return;
    wait = betweenLines;
    TalkOn();
}
const library::EachUpdate talks(Update);

/// Somebody writes now; `talk place`, `talk all` and `talk vip` for what is rare. Nobody else does meanwhile.
const Command talk("talk", [](const Words& words) {
    wait = betweenLines;
    const std::string what = words.size() > 1 ? words[1] : "";
    if (what == "place") return SharePlace(turn++);
    if (what == "all") return TellEverybody(turn++);
    if (what == "vip") return TellOfVip(turn++);
    wait = 0;
});

// Answers

/// By the letters that only one of the two Chinese writings has. All Chinese letters take three bytes.
LangList LanguageOf(std::string_view text) {
    bool isChinese = false;
    int traditional = 0;
    for (std::size_t i = 0; i + 3 <= text.size(); ++i) {
        const std::string_view letter = text.substr(i, 3);
        if (static_cast<unsigned char>(letter[0]) < 0xe2) continue;
        isChinese = true;
        for (const Line& line : LinesOf(Topic::ToAll))
            traditional += (std::string_view(line.traditional).find(letter) != letter.npos) -
                           (std::string_view(line.simplified).find(letter) != letter.npos);
    }
    if (!isChinese) return LangList::Eng;
    if (traditional != 0) return traditional > 0 ? LangList::Cht : LangList::Chs;
    return PlayersLanguage() == LangList::Chs ? LangList::Chs : LangList::Cht;
}

std::string InSmallLetters(std::string text) {
    std::ranges::transform(text, text.begin(), [](unsigned char c) { return std::tolower(c); });
    return text;
}

/// As a word of its own, where the writing has blanks.
bool HasWord(const std::string& text, std::string_view word) {
    const auto isLetter = [&](std::size_t place) {
        return place < text.size() && std::isalpha(static_cast<unsigned char>(text[place]));
    };
    for (std::size_t at = text.find(word); at != text.npos; at = text.find(word, at + 1))
        if ((at == 0 || !isLetter(at - 1)) && !isLetter(at + word.size())) return true;
    return false;
}

struct Answer {
    std::uint32_t player = 0;  // 0: nobody answers
    Topic topic{};
};

Answer WhoAnswers(ChannelType channel, const std::string& text, LangList language) {
    Players all = channel == Villiage ? Players{present} : Speakers(channel, language, true);
    std::erase_if(all, [](std::uint32_t player) { return player == 0 || people::IsBlocked(player); });
    const Room& room = RoomOf(channel);
    Players known = all;  // who is named comes, unless they are away for longer
    if (channel != Villiage)
        for (const std::uint32_t player : Speakers(channel, language, false))
            if (people::LastOnline(player) + servertime::day > servertime::Now()) known.push_back(player);
    for (const std::uint32_t player : known)
        if (HasWord(text, InSmallLetters(people::NameOf(player)))) return {player, Topic::Named};

    constexpr std::array greetings{"hello",    "hi",   "hey",    "good morning", "good evening",
                                   "good day", "你好", "大家好", "早安",         "早上好",
                                   "晚上好",   "晚安", "哈囉",   "哈喽",         "嗨"};
    const bool greets = std::ranges::any_of(greetings, [&](const char* word) { return HasWord(text, word); });
    const bool asks = text.find('?') != text.npos || text.find("？") != text.npos;
    if (all.empty() || (!greets && !asks)) return {};
    return {all[room.lines.size() % all.size()], greets ? Topic::Greeted : Topic::Asked};
}

}  // namespace

void GoOnTalking(ChannelType channel) {
    Room& room = RoomOf(channel);
    const std::uint64_t now = servertime::Now();
    if (channel == Villiage) {
        if (!room.lines.empty()) return;
        std::string text = (village::IsHome() ? isHome : isVisit).In(PlayersLanguage());
        if (const auto name = text.find("{}"); name != text.npos)
            text.replace(name, 2, people::NameOf(village::Host()));
        return Remember(room, {.sender = SenderType::SYSTEM, .time = now, .text = text});
    }
    constexpr std::uint64_t pause = 4 * 60 * 1000;
    const std::uint64_t before = pause * (channel == Guild ? 40 : 120);
    const Players speakers = Speakers(channel, PlayersLanguage(), false);
    std::uint64_t time = std::max(room.lines.empty() ? 0 : room.lines.back().time, now - before) + pause;
    for (; time < now; time += pause) {
        Said next = NextPhrase(room, TopicOf(channel), PlayersLanguage(), speakers, true);
        if (next.player == 0) return;
        next.time = time;
        Remember(room, next);
        state::ChangedALittle();
    }
}

void AnswerPlayer(ChannelType channel, const std::string& said) {
    const LangList language = LanguageOf(said);
    const Answer answer = WhoAnswers(channel, InSmallLetters(said), language);
    if (answer.player == 0) return;
    const std::uint32_t line = RoomOf(channel).lines.back().index;
    const double seconds = 3 + people::Draw(answer.player, "answers after", 4);
    library::After(seconds, [=] {
        const Room& room = RoomOf(channel);
        if (std::ranges::find(room.lines, line, &Said::index) == room.lines.end()) return;  // they have gone
        Said next = NextPhrase(room, answer.topic, language, {});
        next.player = answer.player;
        next.to = PlayerId();
        Say(channel, next);
    });
}

/// Every other time they speak of what is special now, once a day.
static std::optional<std::uint32_t> News(Topic topic) {
    const auto& lines = RoomOf(Villiage).lines;
    if (std::ranges::count(lines, topic, &Said::topic) % 2 == 0) return std::nullopt;
    const auto all = LinesOf(topic);
    for (std::uint32_t phrase = 0; phrase < all.size(); ++phrase) {
        const auto isSame = [&](const Said& said) {
            return said.topic == topic && said.phrase % all.size() == phrase &&
                   said.time >= servertime::Today();
        };
        if (all[phrase].when != When::Always && IsNow(all[phrase].when) &&
            std::ranges::none_of(lines, isSame))
            return phrase;
    }
    return std::nullopt;
}

void TalkInVillage(std::uint32_t player, Occasion occasion) {
    const Topic topic = occasion == Occasion::ComesBy    ? Topic::ComesBy
                        : occasion == Occasion::HasGuest ? Topic::HasGuest
                                                         : Topic::Leaves;
    present = occasion == Occasion::Leaves ? 0 : player;
    if (people::IsBlocked(player)) return;
    // Robin has learnt the player's language.
    const LangList language = player == people::robin ? PlayersLanguage() : people::Of(player).language;
    Said next = NextPhrase(RoomOf(Villiage), topic, language, {}, true);
    if (const auto news = News(topic)) next.phrase = *news;
    next.player = player;
    Say(Villiage, next);
}

void TellGuild(std::uint32_t player, std::string content) {
    Say(Guild, {.player = player, .text = std::move(content)});
}
void TellGuild(const Line& news, const std::string& name) {
    std::string text = news.In(PlayersLanguage());
    if (const auto place = text.find("{}"); place != std::string::npos) text.replace(place, 2, name);
    Say(Guild, {.sender = SenderType::SYSTEM, .text = text});
}

}  // namespace chat
