// Who writes to the player, and when.

#include <algorithm>

#include "ivra/core/Library.h"
#include "ivra/core/Network.h"
#include "ivra/core/RecordJson.h"
#include "ivra/core/State.h"
#include "ivra/debug/Commands.h"
#include "ivra/player/Mail.h"
#include "ivra/player/Profile.h"
#include "ivra/time/ServerTime.h"

namespace {

using Protocol::eMailType;

/// Their texts and presents have the same numbers.
struct Kind {
    std::int32_t letter = 0;
    // Both must be reached. Days count from Sent::since, with 0 for the first day.
    std::int32_t level = 0, day = 0;  // from when on it comes
    eMailType type = eMailType::System;
    std::int32_t days = 30;
};
// The place in this table is the place in Sent::hasCome, which is saved. Moving a letter would
// give it the mark of another, and the first ofReady places also go to a ready player at once.
constexpr Kind once[] = {{.letter = 1},
                         {.letter = 2, .level = 3},
                         {.letter = 3, .level = 5, .type = eMailType::Announcement},
                         {.letter = 4, .level = 8, .type = eMailType::GameEvent, .days = 1},
                         {.letter = 5, .day = 1, .type = eMailType::GM, .days = 7},
                         {.letter = 10, .level = 4},
                         {.letter = 11, .level = 9},
                         {.letter = 12, .level = 11}};
constexpr std::size_t ofReady = 5;  // the first ones
/// These come in turn, one every so many days.
constexpr std::int32_t regular[] = {6, 7, 8, 13, 14, 15, 16, 17, 18, 19}, between = 3;
constexpr std::int32_t lastLetter = 19;

void Write(std::int32_t letter, std::uint64_t when, bool isDone = false) {
    constexpr std::int32_t titles = 1756100, words = 1756200, presents = 430;
    constexpr std::int32_t firstOfMakers = 1;  // by the account service
    const auto* found = std::ranges::find(once, letter, &Kind::letter);
    // The regular letters aren't in the table and get the defaults: System, 30 days. Letter 6 has
    // title 1756106, words 1756206 and presents 436.
    const Kind kind = found == std::end(once) ? Kind() : *found;
    mail::Send({.type = kind.type,
                .title = kind.type == eMailType::GM ? firstOfMakers : titles + letter,
                .words = words + letter,
                .presents = mail::PresentsOf(presents + letter),
                .days = kind.days,
                .isDone = isDone},
               when);
}

struct Sent {
    // 0 until the first update, which sets it.
    std::uint64_t since = 0;  // the player's first day
    std::array<Bool8, std::size(once)> hasCome{};
    std::int32_t regular = 0;  // so many
};
Sent sent;
bool isReady = false;  // a ready player has had some letters

const state::Part keptLetters(
    "letters", [] { return ToJson(sent); },
    [](const Json& json) {
        sent = {};
        // Nothing saved about letters, yet no newcomer: such a player is treated as one who has
        // been here for some time.
        isReady = json.is_null() && !state::IsNewcomer();
        FromJson(json, sent);
        servertime::MoveAlong(sent.since);
    });

void WriteOnce(std::size_t place, std::uint64_t when, bool isDone = false) {
    // The mark is set and tested in one step, so the callers may try each letter at every update
    // and it is still written once.
    if (std::exchange(sent.hasCome[place], true)) return;
    Write(once[place].letter, when, isDone);
    state::Changed();
}

bool IsGrownFor(const Kind& kind) {
    return TheProfile().data.Level >= static_cast<std::uint32_t>(kind.level);
}

/// Also what came while the client was closed.
void WriteWhatIsDue() {
    const std::uint64_t now = servertime::Now(), today = servertime::Today();
    if (sent.since == 0) sent.since = today;
    // The flag is cleared as it is read, so this happens once after loading.
    if (std::exchange(isReady, false)) {
        for (std::size_t place = 0; place < ofReady; ++place)
            WriteOnce(place, now, place == 0);
        // Letters for levels already reached are marked as come without being written. At level 9
        // that is letters 10 and 11, while 12 still comes at level 11.
        for (std::size_t place = ofReady; place < std::size(once); ++place)
            sent.hasCome[place] = IsGrownFor(once[place]);
    }
    const auto morning = [](std::int32_t day) {
        return sent.since + static_cast<std::uint64_t>(day) * servertime::day;
    };
    for (std::size_t place = 0; place < std::size(once); ++place)
        if (IsGrownFor(once[place]) && today >= morning(once[place].day))
            WriteOnce(place, once[place].day > 0 ? morning(once[place].day) : now);
    // Letter n of the turn, counted from 1, is due on day 3n. If none has come by day 10, the loop
    // writes three, dated days 3, 6 and 9. The eleventh begins the turn again with letter 6.
    while (today >= morning((sent.regular + 1) * between)) {
        const std::int32_t number = sent.regular++;
        Write(regular[number % std::ssize(regular)], morning((number + 1) * between));
        state::Changed();
    }
}

const network::EachUpdate writes(&WriteWhatIsDue);

const Command letter("mail", [](const Words& words) {
    const std::int32_t number = NumberAt(words, 1);
    // This leaves the marks in sent alone, so the letter also comes at its proper time.
    if (number >= 1 && number <= lastLetter) return Write(number, servertime::Now());
    library::Write(library::LogLevel::Warning, "there is no such letter");
});

}  // namespace
