#pragma once

#include <cstdint>
#include <optional>
#include <vector>

#include "ivra/core/Network.h"
#include "ivra/player/people/OtherGuilds.h"
#include "protocol/records/social/GuildRecords.h"

/// All guilds as they are by now: the invented ones, and whatever the player has founded, joined or left.
namespace guilds {

using Protocol::eErrorId;
using Protocol::Outer::Guild::GuildMainData;
using Protocol::Outer::Guild::GuildMemberData;
using Protocol::Outer::Guild::GuildSimpleDataPacket;

struct Record {
    GuildMainData data;
    std::vector<GuildMemberData> members;  // the president first in a guild that nobody has changed
    std::vector<std::int32_t> unlocked;    // what its shop sells besides: full keys of `ShopList`

    bool IsFull() const;
    const GuildMemberData* Find(std::uint32_t player) const;
    GuildMemberData* Find(std::uint32_t player);
    GuildSimpleDataPacket InList() const;
};

std::vector<std::uint64_t> AllIds();
/// None for an id that no guild has.
std::optional<Record> Look(std::uint64_t id);
/// In which guild somebody is; 0 for none.
std::uint64_t GuildOf(std::uint32_t player);

// Coming and going

/// Somebody who may join a guild soon, or who has just left one, has to wait: milliseconds.
std::uint64_t LockOf(std::uint32_t player);
/// The next one at home, or near it, whom a guild could have.
std::uint32_t NextNewcomer(const Record& guild, const std::vector<std::uint32_t>& besides);
void AddMember(Record& guild, std::uint32_t player);
/// Not the player.
void DropMember(Record& guild, std::uint32_t player);

// The player's guild

/// Null when there is none. Whoever changes it says `state::Changed()`.
Record* Own();
/// What the player is in it. Only for a member.
GuildMemberData& Self();
/// The player is a member now, or the president of a new guild. The client is told of what it will want to
/// know, but not of this.
void Enter(std::uint64_t id);
void Found(const GuildMainData& data);
/// Nor is it told of this. When nobody is left there is no guild any longer.
void Leave(bool hasToWait = true);
void AddExp(std::int32_t amount);

/// Success for a member whose rank has that right.
eErrorId WhyNot(AuthorityType right);
/// Success for any member.
eErrorId WhyNot();

/// What the player has a share in as a member. It begins anew with each guild, and goes on with the time,
/// also while the client is closed: then all that has happened since comes at once. At its end the player is
/// no member any more.
struct Share {
    Share(void (*begin)(Record& guild), void (*goOn)(Record& guild, std::uint64_t now),
          void (*end)() = nullptr);
};
/// Brings all up to the present time. Requests do so by themselves.
void GoOn();
/// The same for a player without a guild: others answer, and invite.
void GoOnOutside(std::uint64_t now);

// Requests. All of them come after what has happened meanwhile.

network::On Request(std::int32_t number, const char* name, network::Refusal refusal,
                    network::Handler handler);
/// One that is answered by a result alone.
network::On Request(std::int32_t number, const char* name, eErrorId (*act)(network::Request& request));

}  // namespace guilds
