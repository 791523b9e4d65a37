/*
 * Answers who a player id belongs to and whether a name is still free. Ids are matched against the
 * neighbour, the player and a fixed table of writers, and each match fills a card from its own
 * source. The name check covers the same neighbour and writers, but not the player's own name.
 */
#include "ivra/player/People.h"

#include <algorithm>
#include <iterator>

#include "ivra/player/Profile.h"
#include "ivra/world/Neighbour.h"

using Protocol::Outer::Meishi::MeishiGeneric;

namespace {

struct Writer {
    const char* name;
    std::uint32_t gender, level, vipLevel;
};
// The id of a writer is `firstWriter` plus the place in this table, so add new ones at the end.
constexpr Writer writers[] = {
    {"Mira", 2, 24, 0}, {"Old Tom", 1, 41, 8}, {"Pepper", 2, 33, 3}, {"Captain Jo", 1, 52, 0},
    {"阿福", 1, 17, 0}, {"小雨", 2, 28, 7},    {"大樹", 1, 36, 0},   {"糖糖", 2, 11, 0},
};

}  // namespace

/// Signs of other scripts have no two cases here.
static bool IsSameName(std::string_view one, std::string_view other) {
    const auto small = [](char letter) {
        return letter >= 'A' && letter <= 'Z' ? letter - 'A' + 'a' : letter;
    };
    return std::ranges::equal(one, other, {}, small, small);
}

bool people::IsNameFree(std::string_view name) {
    const auto hasIt = [&](const Writer& writer) { return IsSameName(writer.name, name); };
    // An empty name counts as taken.
    return !name.empty() && !IsSameName(neighbour::Looks().RoleName, name) &&
           std::ranges::none_of(writers, hasIt);
}

MeishiGeneric people::CardOf(std::uint32_t player) {
    const Profile& self = TheProfile();
    MeishiGeneric card;
    if (player == neighbour::id) {
        card = {.PlayerId = player, .VillageId = neighbour::village.VillageId, .PlayerLevel = 12};
        card.PKeyProfile = 2;
        card.RoleName = neighbour::Looks().RoleName;
        card.Gender = neighbour::Looks().Gender;
    } else if (player == self.data.PlayerId) {
        card = {.PlayerId = player, .VillageId = self.village.VillageId, .PlayerLevel = self.data.Level};
        card.PKeyProfile = self.data.PKeyProfile;
        card.RoleName = self.looks.RoleName;
        card.Gender = self.looks.Gender;
    } else if (player - firstWriter < std::size(writers)) {
        // The subtraction is unsigned, so smaller ids wrap around and fail the range check; 900103
        // gives 2, which is Pepper.
        const Writer& writer = writers[player - firstWriter];
        card = {.PlayerId = player, .PlayerLevel = writer.level, .PKeyProfile = 1};
        card.RoleName = writer.name;
        card.Gender = writer.gender;
        card.VIPLevel = writer.vipLevel;
    }
    return card;
}
