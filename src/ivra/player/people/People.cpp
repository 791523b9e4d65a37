/*
 * Derives the invented players from their numbers: a number holds a region and a square of the big
 * map, and `Draw` turns it and a word into fixed values such as level or village. Thirteen come
 * from a table instead, so lookups try `FindByHand` before they take a number apart. `InSquare`
 * decides who lives where, and `Of` accepts a drawn number only if `InSquare` gives the same one
 * back. Names, cards, searches and lists build on these; `AtHome` keeps its list from the first
 * call on.
 */
#include "ivra/player/people/People.h"

#include <algorithm>
#include <array>

#include "engine/system/NumberIn.h"
#include "ivra/player/Profile.h"
#include "ivra/player/Progress.h"
#include "ivra/player/people/Looks.h"
#include "ivra/player/people/OtherGuilds.h"
#include "ivra/player/people/PeopleNames.h"
#include "ivra/time/ServerTime.h"
#include "protocol/BigMapGrid.h"

using Protocol::Outer::Meishi::MeishiGeneric;

namespace people {
namespace {

// Region × 1,000,000 + square × 10: square 3242 of region 2 gives 2032420. The last digit stays 0,
// which leaves room for the ids of village and farm, 1 and 2 above.
constexpr std::uint32_t ofRegion = 1'000'000, ofSquare = 10;  // in a number
constexpr std::uint32_t squareWidth = 10, squaresInRow = 80;
// Six whole rows of 80 squares: 3041 begins row 38, counted from 0, and 3520 ends row 43. The
// player's is row 40.
constexpr std::uint32_t home = 1, firstOfHome = 3041, lastOfHome = 3520;
constexpr std::uint32_t playersSquare = 3240;  // of the first village

struct ByHand {
    std::uint32_t id;
    const char* name;
    LangList language;
    std::int32_t look;
    std::uint32_t level, vipLevel;
    Village village;
    std::uint32_t square;  // around the player's
    std::uint32_t daysAway = 0;
    bool hasBlockedPlayer = false;
};
using enum LangList;
using enum Village;
// These numbers must stay such that `SquareOf` gives 0 for them: 900110 ends in 0, but would be
// square 90011. Robin stays first, because the lists keep this order.
constexpr ByHand byHand[] = {
    {robin, "Robin", Eng, 2, 12, 0, Orchard, 3241},
    {900101, "Mira", Eng, 4, 9, 0, Garden, 3239},
    {900102, "Old Tom", Eng, 1, 15, 8, Workshops, 3160},
    {900103, "Pepper", Eng, 6, 10, 3, Waterside, 3320},
    {900104, "Captain Jo", Eng, 5, 14, 0, Waterside, 3159},
    {900105, "阿福", Chs, 3, 6, 0, Orchard, 3161},
    {900106, "小雨", Cht, 2, 13, 7, Garden, 3319},
    {900107, "大樹", Cht, 5, 12, 0, Workshops, 3321},
    {900108, "糖糖", Chs, 6, 11, 0, Garden, 3242},
    {900109, "Wilma", Eng, 4, 7, 0, Orchard, 3238, 12},
    {900110, "Fritz", Eng, 1, 3, 0, Workshops, 3162},
    {900111, "Mr. Badger", Eng, 3, 8, 0, Waterside, 3322, 0, true},
    {greta, "Greta", Eng, 4, 15, 0, Garden, 0},  // by the sea, on no map
};

const ByHand* FindByHand(std::uint32_t player) {
    const auto* found = std::ranges::find(byHand, player, &ByHand::id);
    return found == std::end(byHand) ? nullptr : found;
}

/// From 1 to `squares`; 0 for a number that isn't made from one.
std::uint32_t SquareOf(std::uint32_t player) {
    const std::uint32_t rest = player % ofRegion;
    return rest % ofSquare == 0 && rest / ofSquare <= squares ? rest / ofSquare : 0;
}

/// Never at a square's edge: so no two villages touch each other.
std::uint32_t CellIn(std::uint32_t square, std::uint32_t player) {
    constexpr std::uint32_t robins = 320405;
    if (player == robin) return robins;
    const auto place = [&](std::uint32_t number, const char* way) {
        // The draw gives 0 to 7, so the place within the square is 1 to 8 out of 0 to 9. Square
        // 3242 is column 41 of row 40: its x lies from 411 to 418. A square of 0 would wrap around
        // below.
        return static_cast<std::int32_t>(number * squareWidth + 1 + Draw(player, way, squareWidth - 2));
    };
    return BigMapGrid::GridAt(place((square - 1) % squaresInRow, "x"),
                              place((square - 1) / squaresInRow, "z"));
}

/// What the level has opened.
std::int32_t SkinOf(const Person& person) {
    // Level 9 reaches 0 and 7, so two skins are open and the draw gives 0 or 1. The 0 keeps one
    // open at the lowest level.
    constexpr std::array<std::uint32_t, 4> levels{0, 7, 10, 12};
    const auto open = std::ranges::count_if(levels, [&](auto level) { return level <= person.level; });
    return static_cast<std::int32_t>(Draw(person.id, "skin", static_cast<std::uint32_t>(open)));
}

char Small(char letter) {
    return letter >= 'A' && letter <= 'Z' ? static_cast<char>(letter - 'A' + 'a') : letter;
}
/// Signs of other scripts have no two cases here.
bool IsSame(std::string_view one, std::string_view other) {
    return std::ranges::equal(one, other, {}, Small, Small);
}
// False for an empty part, since the search then returns an empty range.
bool Has(std::string_view name, std::string_view part) {
    return !std::ranges::search(name, part, {}, Small, Small).empty();
}

void ShowGuild(MeishiGeneric& card) {
    const guilds::Sign guild = guilds::SignOf(card.PlayerId);
    card.GuildName = guild.name;
    card.GuildEmblemBack = guild.emblemBack;
    card.GuildEmblemFront = guild.emblemFront;
}

/// Visits all, those at home first, until it has enough.
template <class Visit>
void UntilDone(const Visit& visit) {
    for (const ByHand& one : byHand)
        if (visit(one.id)) return;
    // `InSquare` also returns those made by hand who live in region 1; the check against the table
    // keeps them from being visited twice.
    for (std::uint32_t region = 1; region <= regions; ++region)
        for (std::uint32_t square = 1; square <= squares; ++square)
            if (const std::uint32_t player = InSquare(region, square); player && !FindByHand(player))
                if (visit(player)) return;
}

}  // namespace

// Hashes the number with the bytes of `what`, so each word gives a draw of its own. Another
// constant or another word changes who lives where, their levels and their hours, for everybody
// drawn with it.
std::uint32_t Draw(std::uint32_t player, std::string_view what, std::uint32_t count) {
    std::uint64_t mixed = 0xcbf29ce484222325 ^ player;
    for (const char letter : what)
        mixed = (mixed ^ static_cast<unsigned char>(letter)) * 0x100000001b3;
    for (const std::uint64_t factor : {0xff51afd7ed558ccd, 0xc4ceb9fe1a85ec53})
        mixed = (mixed ^ mixed >> 33) * factor;
    // The shift leaves the upper 31 bits, which fit the result. A count of 0 must not reach the
    // division.
    return count == 0 ? 0 : static_cast<std::uint32_t>((mixed >> 33) % count);
}

std::uint32_t InSquare(std::uint32_t region, std::uint32_t square) {
    if (region < 1 || region > regions || square < 1 || square > squares) return 0;
    if (region == home) {
        if (square == playersSquare) return 0;
        const auto* found = std::ranges::find(byHand, square, &ByHand::square);
        if (found != std::end(byHand)) return found->id;
    }
    const std::uint32_t player = region * ofRegion + square * ofSquare;
    return Draw(player, "lives", 3) != 0 ? player : 0;
}

Person Of(std::uint32_t player) {
    Person person;
    const ByHand* made = FindByHand(player);
    const std::uint32_t square = made ? made->square : SquareOf(player);
    if (made) {
        person = {player, made->language, made->level, made->vipLevel, made->look, made->village};
        person.region = square ? home : 0;
        person.hasBlockedPlayer = made->hasBlockedPlayer;
    } else {
        const std::uint32_t region = player / ofRegion;
        // Turns away empty squares, unknown regions and squares taken by somebody made by hand:
        // 1032410 means square 3241 of region 1, but Robin lives there, so nobody has that number.
        if (square == 0 || InSquare(region, square) != player) return person;
        person = {player,
                  LanguageIn(region, square),
                  1 + Draw(player, "level", 15),
                  0,
                  1 + static_cast<std::int32_t>(square % 6),  // unlike the neighbours, who share a guild
                  Village{static_cast<std::uint8_t>(Draw(player, "village", 4))}};
        person.region = region;
    }
    // Greta has no square and keeps cell 0. The skin comes last because it needs the level and the
    // number.
    if (square) person.cell = CellIn(square, player);
    person.skin = SkinOf(person);
    return person;
}

std::string NameOf(std::uint32_t player) {
    if (const ByHand* made = FindByHand(player)) return made->name;
    return Of(player).id ? NameIn(player / ofRegion, SquareOf(player)).text : std::string();
}

std::uint64_t LastOnline(std::uint32_t player) {
    // No day has whole rounds.
    constexpr std::uint64_t minute = 60 * 1000, there = 130 * minute, round = 400 * minute;
    if (player == robin || player == TheProfile().data.PlayerId) return 0;
    const ByHand* made = FindByHand(player);
    const std::uint32_t away = made                              ? made->daysAway
                               : Draw(player, "isAway", 10) == 0 ? 3 + Draw(player, "away", 38)
                                                                 : 0;
    // Counted back from today, so the absence stays as many days long whenever one asks.
    if (away) return servertime::Today() - away * servertime::day + Draw(player, "hours", 1440) * minute;
    // Each round is 130 minutes there and 270 away, shifted by the player's own draw. At minute
    // 150 of a round somebody left 20 minutes ago.
    const std::uint64_t since = (servertime::Now() + Draw(player, "hours", 400) * minute) % round;
    return since < there ? 0 : servertime::Now() - (since - there);
}

MeishiGeneric CardOf(std::uint32_t player) {
    const Profile& self = TheProfile();
    MeishiGeneric card;
    if (player == self.data.PlayerId) {
        card = {.PlayerId = player, .VillageId = self.village.VillageId, .PlayerLevel = self.data.Level};
        card.PKeyProfile = self.data.PKeyProfile;
        card.RoleName = self.looks.RoleName;
        card.Gender = self.looks.Gender;
        card.VIPLevel = vip::Level();
        ShowGuild(card);
        return card;
    }
    const Person person = Of(player);
    if (person.id == 0) return card;
    // This replaces the whole card, so it has to come before the single fields, and `ShowGuild`
    // after it, as that reads `PlayerId`.
    card = {.PlayerId = player, .VillageId = person.VillageId(), .PlayerLevel = person.level};
    card.PKeyProfile = looks::PortraitOfPreset(person.look);
    card.RoleName = NameOf(player);
    card.LastOnline = LastOnline(player);
    card.Gender = person.look % 2 == 0 ? 2 : 1;
    card.VIPLevel = person.vipLevel;
    ShowGuild(card);
    return card;
}

// Lists

std::span<const std::uint32_t> AtHome() {
    // Made once and never changed, so the spans handed out stay valid. Those made by hand come
    // first, without Greta; `MadeByHand` and `HomeCountry` cut the list at that place.
    static const auto all = [] {
        std::vector<std::uint32_t> made;
        for (const ByHand& one : byHand)
            if (one.id != greta) made.push_back(one.id);
        for (std::uint32_t square = firstOfHome; square <= lastOfHome; ++square)
            if (const std::uint32_t player = InSquare(home, square); player && !FindByHand(player))
                made.push_back(player);
        return made;
    }();
    return all;
}
std::span<const std::uint32_t> MadeByHand() {
    return AtHome().first(std::size(byHand) - 1);
}
std::span<const std::uint32_t> HomeCountry() {
    return AtHome().subspan(std::size(byHand) - 1);
}

std::uint32_t OwnerOf(std::uint64_t villageOrFarm) {
    // Undoes `VillageId()`, then `FarmId()`: for 2032422 the first try, 2032421, is nobody, and
    // the second is 2032420. Ids of 0 or 1 wrap to huge numbers, which the limit skips.
    for (const std::uint64_t player : {villageOrFarm - 1, villageOrFarm - 2})
        if (player <= UINT32_MAX && player != TheProfile().data.PlayerId)
            if (const Person person = Of(static_cast<std::uint32_t>(player)); person.id) return person.id;
    return 0;
}

std::vector<std::uint32_t> Search(std::string_view text, std::size_t most) {
    std::vector<std::uint32_t> found;
    if (text.empty() || most == 0) return found;
    if (const auto number = NumberIn<std::uint32_t>(text); number && Of(*number).id) found.push_back(*number);
    UntilDone([&](std::uint32_t player) {
        // The number found above may have filled the list already, so the size is checked before
        // adding, too.
        if (found.size() < most && Has(NameOf(player), text)) found.push_back(player);
        return found.size() == most;
    });
    return found;
}

bool IsNameFree(std::string_view name) {
    bool isFree = !name.empty();
    // The assignment inside returns true at the first equal name, which ends the walk. A free name
    // costs a walk through everybody.
    if (isFree) UntilDone([&](std::uint32_t player) { return !(isFree = !IsSame(NameOf(player), name)); });
    return isFree;
}

}  // namespace people
