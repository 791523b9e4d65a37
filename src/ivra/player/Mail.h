#pragma once

#include <array>
#include <cstdint>

#include "ivra/time/ServerTime.h"
#include "protocol/records/social/MailRecords.h"

/// Letters to the player, for all who have something to tell or to give:
///
///     mail::Send({.title = row.MailTitle, .words = row.MailContext, .presents = {{{Item, pie, 1}}}});
namespace mail {

using Presents = std::array<Protocol::Outer::Mail::sMailAttach, 4>;

struct Letter {
    Protocol::eMailType type = Protocol::eMailType::System;  // who writes
    std::int32_t title = 0, words = 0;  // texts; `GM`: the title is a text of the maker's
    Presents presents{};
    std::int32_t days = 30;  // until it can't be read any more
    bool isDone = false;     // read, and the presents taken
};

/// It lies in the mailbox at once, or as soon as there is room. One that came while the player was away has
/// its own time.
void Send(const Letter& letter, std::uint64_t when = servertime::Now());

/// What a row of `RewardList` gives: things, money and experience.
Presents PresentsOf(std::int32_t rewards);

}  // namespace mail
