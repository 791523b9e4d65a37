#pragma once

#include <cstdint>
#include <deque>
#include <string>

#include "data/LangList.h"
#include "ivra/social/ChatLines.h"
#include "protocol/records/social/ChatRecords.h"

// What is said where: everybody, each language, guild and village has a room of its own.

namespace chat {

/// A line, as short as it can be kept: who said which phrase when.
struct Said {
    std::uint32_t player = 0;  // 0: the system
    SenderType sender = SenderType::PERSONAL;
    std::uint64_t time = 0;  // server time in milliseconds
    // A phrase, in a language, to somebody; none when the text says it all, as messages hold it
    Topic topic = Topic::Count;
    std::uint32_t phrase = 0;
    LangList language{};
    std::uint32_t to = 0;
    std::string text{};

    std::uint32_t index = 0;  // in messages
    bool IsPhrase() const { return topic != Topic::Count; }
};

struct Room {
    std::deque<Said> lines;  // the oldest first
    std::size_t untold = 0;  // so many of the oldest has the client not heard of
    double spoke = -1e9;     // when the player did last, in the library's seconds
};

/// Where the player is heard now in that channel.
Room& RoomOf(ChannelType channel);
/// The time is now. The client hears it once it knows what was said before.
void Say(ChannelType channel, Said said);
/// The room is that of another time: it gets lines at its end without telling.
void Remember(Room& room, Said said);

/// The others have gone on talking while nobody was there.
void GoOnTalking(ChannelType channel);
/// The player has just said that: somebody may have an answer to it, after some seconds.
void AnswerPlayer(ChannelType channel, const std::string& said);

}  // namespace chat
