#pragma once

#include <cstdint>
#include <span>
#include <string>
#include <string_view>
#include <vector>

#include "data/LangList.h"
#include "protocol/records/social/MeishiRecords.h"

/// Those who play the same game: invented, but for the player. All of anybody follows from the number, and
/// nothing is stored: ask as often as you like. A dozen are made by hand; of the others one lives in two of
/// three squares of the big map.
///
///     for (const std::uint32_t player : people::AtHome())
///         if (people::Of(player).level > 5 && people::IsOnline(player)) ...
namespace people {

/// Kept the player's village before.
inline constexpr std::uint32_t greta = 1;
/// The neighbour, who is always there.
inline constexpr std::uint32_t robin = 900001;

/// How somebody's village is laid.
enum class Village : std::uint8_t { Orchard, Garden, Waterside, Workshops };

struct Person {
    std::uint32_t id = 0;  // 0: there is nobody of that number
    LangList language = LangList::Eng;
    std::uint32_t level = 1, vipLevel = 0;
    std::int32_t look = 1;  // row of `AvatarPresetCharacter`
    Village village{};
    std::uint32_t region = 0, cell = 0;  // of the village on the big map
    std::int32_t skin = 0;               // of the village there: row of `PlayerFarmVillageSkin`
    bool hasBlockedPlayer = false;       // wants neither visits nor invitations

    std::uint32_t VillageId() const { return id + 1; }
    std::uint64_t FarmId() const { return std::uint64_t{id} + 2; }
};
/// Anybody but the player.
Person Of(std::uint32_t player);
std::string NameOf(std::uint32_t player);
/// A number below `count` that stays the same for that player: whatever else should differ from one to the
/// next.
std::uint32_t Draw(std::uint32_t player, std::string_view what, std::uint32_t count);

/// Anybody's, the player's too; an empty one for a number that nobody has.
Protocol::Outer::Meishi::MeishiGeneric CardOf(std::uint32_t player);
/// When somebody left, by the server's clock; 0 while they are there.
std::uint64_t LastOnline(std::uint32_t player);
inline bool IsOnline(std::uint32_t player) {
    return LastOnline(player) == 0;
}

// How they stand to the player: the room of friends answers

/// Greta always is.
bool IsFriend(std::uint32_t player);
bool IsBlocked(std::uint32_t player);
/// Without Greta.
std::span<const std::uint32_t> Friends();

// Lists

/// The dozen, Robin first.
std::span<const std::uint32_t> MadeByHand();
/// Those who live around the player's first village, some 320, by number.
std::span<const std::uint32_t> HomeCountry();
/// Both: who writes, invites, comes by, and is in guilds and rankings.
std::span<const std::uint32_t> AtHome();
/// Who lives in a square of 10 × 10 cells, from 1 to `squares`, 80 to a row; 0 for nobody.
std::uint32_t InSquare(std::uint32_t region, std::uint32_t square);
inline constexpr std::uint32_t squares = 6400, regions = 3;
/// Whose village or farm that is; 0 for nobody's, and for the player's.
std::uint32_t OwnerOf(std::uint64_t villageOrFarm);

/// Who has that number, or a name with these letters in it, large or small; at most so many.
std::vector<std::uint32_t> Search(std::string_view text, std::size_t most);
/// Nobody else is called so, in large letters or small.
bool IsNameFree(std::string_view name);

}  // namespace people
