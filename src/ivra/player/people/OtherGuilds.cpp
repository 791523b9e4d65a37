/*
 * Makes up the guilds that other people belong to and tells who sits in which. The list is built
 * once, on first use: the fixed guilds, then the seats given by hand, then the people of the home
 * country and of the squares after it, who take the first guild of their language with a free
 * seat. Find and Of give pointers into that one list, so it must stay as it is once it is made.
 */
#include "ivra/player/people/OtherGuilds.h"

#include <algorithm>
#include <map>

#include "data/rows/MapRows.h"
#include "engine/system/NumberIn.h"
#include "ivra/player/people/People.h"
#include "ivra/tables/Tables.h"

namespace guilds {
namespace {

using enum Takes;
using enum LangList;

constexpr std::uint32_t opensAt = 5;  // the player's level

/// Who sits where among those made by hand.
constexpr std::pair<std::uint32_t, std::string_view> seats[] = {
    {people::robin, "TABLE"}, {900101, "TABLE"}, {900102, "EARS"},  {900103, "RAIN"},   {900104, "OWLS"},
    {900105, "FULLS"},        {900106, "RAINT"}, {900107, "OWLST"}, {900108, "TABLES"},
};

std::vector<Guild> Fill() {
    std::vector<Guild> all{
        {"TABLE", "The Long Table", Eng, Everybody, 5, 2, 11, 2, 1, "There is always one chair more."},
        {"RAIN", "Rain Club", Eng, ByRequest, 5, 3, 16, 4, 7,
         "We meet when it pours. Bring your own umbrella."},
        {"EARS", "Golden Ears", Eng, Everybody, 15, 4, 21, 1, 2, "We count every ear of wheat. Twice."},
        {"OWLS", "Night Owls", Eng, Nobody, 5, 2, 9, 5, 5, "Shh. Some of us are asleep."},
        {"FULL", "Not One More", Eng, Everybody, 5, 1, 10, 6, 3,
         "We would love to. But where would you sit?"},
        {"TABLET", "長桌會", Cht, Everybody, 5, 2, 11, 2, 1, "這裡永遠多一張椅子。"},
        {"RAINT", "聽雨社", Cht, ByRequest, 5, 3, 16, 4, 7, "下雨就聚會，傘請自備。"},
        {"EARST", "金穗社", Cht, Everybody, 15, 4, 21, 1, 2, "每一根麥穗我們都數，數兩遍。"},
        {"OWLST", "夜貓子", Cht, Nobody, 5, 2, 9, 5, 5, "噓，有人在睡覺。"},
        {"FULLT", "客滿", Cht, Everybody, 5, 1, 10, 6, 3, "很想請你進來，可是你坐哪裡呢？"},
        {"TABLES", "长桌会", Chs, Everybody, 5, 2, 11, 2, 1, "这里永远多一张椅子。"},
        {"RAINS", "听雨社", Chs, ByRequest, 5, 3, 16, 4, 7, "下雨就聚会，伞请自备。"},
        {"EARSS", "金穗社", Chs, Everybody, 15, 4, 21, 1, 2, "每一根麦穗我们都数，数两遍。"},
        {"OWLSS", "夜猫子", Chs, Nobody, 5, 2, 9, 5, 5, "嘘，有人在睡觉。"},
        {"FULLS", "客满", Chs, Everybody, 5, 1, 10, 6, 3, "很想请你进来，可是你坐哪里呢？"},
    };
    // These go first, so that their seats count as taken when the others are placed. Each code
    // must be one of those above, since the result of the search is used unchecked.
    for (const auto& [player, code] : seats)
        std::ranges::find(all, code, &Guild::code)->members.push_back(player);
    const auto seat = [&](std::uint32_t player) {
        const people::Person person = people::Of(player);
        // Holds only for those placed here; the seats given by hand don't ask for a level.
        if (person.level < opensAt) return;
        // Only language and room decide, in the order of the list; whom a guild takes plays no
        // part.
        const auto free = std::ranges::find_if(all, [&](const Guild& guild) {
            return guild.language == person.language && guild.members.size() < guild.memberCount;
        });
        if (free != all.end()) free->members.push_back(player);
    };
    std::ranges::for_each(people::HomeCountry(), seat);
    // The last seats of the smaller languages go to those who live next to it.
    const std::uint32_t last = people::HomeCountry().back() % 1'000'000 / 10;
    // The square is the player's number without its millions and its last digit: 1000457 would
    // give 457, then 45, and the search would go on at square 46. The home country must have
    // somebody in it, as its last entry is read.
    for (std::uint32_t square = last + 1; square <= people::squares; ++square)
        if (const std::uint32_t player = people::InSquare(1, square)) seat(player);
    return all;
}

std::int32_t EmblemRow(std::int32_t row) {
    const auto* found = tables::Find<GuildEmblem>(row);
    return found ? found->Pkey : 0;
}

}  // namespace

std::uint64_t Guild::Id() const {
    // The code is read as a number with base 36, so RAIN is 1273343. Codes have to differ for Find
    // to tell guilds apart, and one that can't be read gives 0.
    return NumberIn<std::uint64_t>(code, 36).value_or(0);
}
std::int32_t Guild::EmblemBack() const {
    // Backs are looked up from 10000 on and fronts from 20000 on, so back 5 is row 10005 and front
    // 5 is row 20005. A missing row gives 0.
    return EmblemRow(10000 + back);
}
std::int32_t Guild::EmblemFront() const {
    return EmblemRow(20000 + front);
}

std::span<const Guild> All() {
    static const std::vector<Guild> all = Fill();
    return all;
}

const Guild* Find(std::uint64_t id) {
    const auto found = std::ranges::find(All(), id, &Guild::Id);
    // Both calls of All look at the same vector, which is why their iterators can be compared.
    return found == All().end() ? nullptr : &*found;
}

const Guild* Of(std::uint32_t player) {
    // Turned round once, from guild and members to member and guild, so that later questions
    // needn't search all the guilds. Somebody who sat in two would be found in the later one.
    static const auto guildOf = [] {
        std::map<std::uint32_t, const Guild*> made;
        for (const Guild& guild : All())
            for (const std::uint32_t member : guild.members)
                made[member] = &guild;
        return made;
    }();
    const auto found = guildOf.find(player);
    return found == guildOf.end() ? nullptr : found->second;
}

}  // namespace guilds
