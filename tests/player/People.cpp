// The other players: their cards, and their villages as a guest sees them.

#include <set>

#include "events/SocialEvents.h"
#include "events/ZOREvent.h"
#include "player/cards/MeishiRequests.h"
#include "world/VillageTest.h"
#include "world/World.h"
#include "world/domain/Building.h"
#include "world/domain/Domain.h"
#include "world/domain/DomainBlock.h"
#include "world/entities/players/AvatarMessages.h"

namespace {

using Card = Protocol::Outer::Meishi::MeishiGeneric;

// Asks the offline library for other players' cards and goes to see their villages. CardsOf sends
// one request for many players, ticks the library, and returns what OnGetMeishi brought meanwhile;
// a player without a card is missing from the map. The card tests hold the answers against fixed
// lists and rules. Visits then travels from village to village by console command, waits until
// each is loaded, and reads buildings and lands out of the world.
class People : public OfflinePlayer {
protected:
    People() {
        ZOREvent::Register<OnGetMeishi>(
            this, [this](const OnGetMeishi& event) { _cards[event.Meishi.PlayerId] = event.Meishi; });
    }
    /// Of those among them whom somebody knows.
    std::map<std::uint32_t, Card> CardsOf(const std::vector<std::uint32_t>& players) {
        // Cards of an earlier request must not pass for answers to this one. The result is a copy,
        // so it outlasts the next call.
        _cards.clear();
        SendServerToGetGeneric(eMeishiGenericType::GetMeishi, players);
        Update();
        return _cards;
    }
    // An unknown player gives an empty card with PlayerId 0, as operator[] adds what is missing.
    Card CardOf(std::uint32_t player) { return CardsOf({player})[player]; }

private:
    std::map<std::uint32_t, Card> _cards;
};

TEST_F(People, WhoeverIsNewGetsThePictureThatIsMostLikeThem) {
    constexpr std::int32_t bunches = 76000013, curls = 76000021, ponytail = 76000022;
    constexpr std::int32_t brown = 73000013, blond = 73000014, red = 73000015;
    constexpr std::int32_t palest = 73000052, pale = 73000051, dark = 73000055;
    // No single trait decides. Ponytail and blond give 14 with the palest skin but 16 with dark
    // skin, while curls, blond and pale give 14 again.
    const struct {
        std::int32_t hair, hairColor, skin, picture;
    } cases[] = {{bunches, brown, palest, 12}, {ponytail, blond, palest, 14}, {curls, red, dark, 16},
                 {ponytail, blond, dark, 16},  {ponytail, red, dark, 16},     {curls, blond, pale, 14}};
    for (const auto& [hair, hairColor, skin, picture] : cases) {
        Protocol::Data::PlayerLooks looks{.Gender = 2};
        looks.RoleName = "Nell";
        looks.Avatar.StyleData[2] = hair;
        looks.Avatar.ColorData[1] = hairColor;
        looks.Avatar.ColorData[5] = skin;
        // The same player is made anew for each row, and the card has to follow the latest looks.
        ZORProtocol::Q_CreateRole(looks);
        EXPECT_EQ(CardOf(PlayerData::Of<PlayerProfile>().data.PlayerId).PKeyProfile, picture)
            << hair << " " << hairColor << " " << skin;
    }
}

TEST_F(People, TheDozenAreAsTheyWereMade) {
    const struct {
        std::uint32_t id;
        const char* name;
        std::uint32_t level, vipLevel;
        const char* guild;
    } dozen[] = {
        {900001, "Robin", 12, 0, "The Long Table"},
        {900101, "Mira", 9, 0, "The Long Table"},
        {900102, "Old Tom", 15, 8, "Golden Ears"},
        {900103, "Pepper", 10, 3, "Rain Club"},
        {900104, "Captain Jo", 14, 0, "Night Owls"},
        {900105, "阿福", 6, 0, "客满"},
        {900106, "小雨", 13, 7, "聽雨社"},
        {900107, "大樹", 12, 0, "夜貓子"},
        {900108, "糖糖", 11, 0, "长桌会"},
        {900109, "Wilma", 7, 0, ""},
        {900110, "Fritz", 3, 0, ""},
        {900111, "Mr. Badger", 8, 0, ""},
    };
    for (const auto& [id, name, level, vipLevel, guild] : dozen) {
        const Card card = CardOf(id);
        EXPECT_EQ(std::tuple(std::string(card.RoleName), card.PlayerLevel, card.VIPLevel,
                             std::string(card.GuildName), card.VillageId),
                  std::tuple(name, level, vipLevel, guild, id + 1));
    }
    EXPECT_EQ(CardOf(900001).LastOnline, 0u) << "Robin is always there";
    EXPECT_GT(CardOf(900109).LastOnline, 0u) << "Wilma hasn't been for days";
}

/// Who they are follows from their numbers alone, whoever asks. Names are told apart, and guilds have seats.
TEST_F(People, EverybodyOfARegionHasANameOfTheirOwn) {
    std::vector<std::uint32_t> numbers;
    // 1'000'010 to 1'064'000 in steps of ten. About two thirds of these numbers belong to
    // somebody, 4266 give or take 150; the others get no card.
    for (std::uint32_t square = 1; square <= 6400; ++square)
        numbers.push_back(1'000'000 + 10 * square);
    const auto cards = CardsOf(numbers);
    EXPECT_NEAR(static_cast<double>(cards.size()), 6400 * 2 / 3, 150);
    // These names of the dozen stand in the set from the start, so a stranger who bears one fails
    // like any double name.
    std::set<std::string> names{"Robin", "Mira", "Old Tom", "Pepper", "Wilma"};
    std::map<std::string, int> seats;
    std::array<int, 16> levels{};
    for (const auto& [id, card] : cards) {
        EXPECT_TRUE(names.insert(card.RoleName).second) << std::string(card.RoleName);
        // at throws for a level above 15, the last place in the array.
        ++levels.at(card.PlayerLevel);
        ++seats[card.GuildName];
        EXPECT_TRUE(card.PlayerLevel >= 5 || std::string(card.GuildName).empty());
    }
    EXPECT_EQ(levels[0], 0);
    EXPECT_GT(*std::min_element(levels.begin() + 1, levels.end()), 200) << "all levels alike";
    EXPECT_EQ(seats["The Long Table"], 11 - 2) << "two of the dozen sit there, too";
    EXPECT_EQ(seats["客滿"], 10);

    // Enters as another player and asks again; cards.at(id) throws if somebody turns up who wasn't
    // there before.
    Enter(account += 2);
    for (const auto& [id, again] : CardsOf(numbers)) {
        const Card& before = cards.at(id);
        EXPECT_EQ(std::tuple(std::string(again.RoleName), again.PlayerLevel, again.PKeyProfile),
                  std::tuple(std::string(before.RoleName), before.PlayerLevel, before.PKeyProfile));
    }
}

class Visits : public VillageTest {
protected:
    static std::vector<std::int32_t> Kinds() {
        std::vector<std::int32_t> kinds;
        // Skips pool entries that are empty or have a Dummy, and cuts the key to its kind:
        // 40000501 becomes 501.
        for (const auto& [id, building] : Building::BuildingPool())
            if (building && building->Dummy == 0) kinds.push_back(building->BuildingPkey % 1'000'000);
        return kinds;
    }
    void Visit(std::uint32_t player) {
        Do(fmt::format("visit {}", player));
        // The owner's number is only the first sign of the new village. Arrive and the loading of
        // heights and files have to be over before buildings are read.
        ASSERT_TRUE(Until([=] { return CacheLoginData::VillageOwnerId == player; }));
        Arrive();
        ASSERT_TRUE(Until([] { return World::IsLoadHeightData() && !LoadFileManager::IsLoading(); }));
        RunFrame();
    }
};

/// One of each kind of village at the highest level, and some beginners.
TEST_F(Visits, VillagesAreLaidByTheirOwnersLevel) {
    enum { Kitchen = 304, Loom = 305, Bench = 202, Mill = 301, MusicFlower = 601, AnimalHouse = 701 };
    const struct {
        std::uint32_t player, level;
        std::vector<std::int32_t> has, lacks;
        std::int32_t group, landLevel;  // of a land that lies there; level 0: it doesn't
    } villages[] = {
        {900001, 12, {Kitchen, AnimalHouse}, {Loom}, 2, 3},   {1033640, 15, {MusicFlower, Bench}, {}, 8, 1},
        {1035150, 15, {Kitchen, Bench}, {MusicFlower}, 7, 3}, {1033080, 15, {Loom, Mill}, {Bench}, 6, 3},
        {1034280, 3, {Mill}, {Kitchen, AnimalHouse}, 2, 0},   {1034460, 2, {Mill}, {Loom}, 6, 0},
    };
    Begin();
    Arrive();
    const auto own = Kinds();
    for (const auto& [player, level, has, lacks, group, landLevel] : villages) {
        SCOPED_TRACE(player);
        Visit(player);
        const auto kinds = Kinds();
        EXPECT_THAT(kinds, testing::IsSupersetOf({501, 801}));
        EXPECT_THAT(kinds, testing::IsSupersetOf(has));
        for (const std::int32_t kind : lacks)
            EXPECT_THAT(kinds, testing::Not(testing::Contains(kind)));
        // The land is found through building 501, which each village here has to have; at(0)
        // throws where it is missing.
        const Domain* farm = Building::GetBuildingByPkey(40000501).at(0)->Parent();
        // A land lies there at one level only: for group 2 of player 900001 step 3 is there, and 1
        // and 2 are not. A landLevel of 0 matches no step, so all three have to be missing.
        for (std::int32_t step = 1; step <= 3; ++step)
            EXPECT_EQ(farm->GetDomainBlockByGroupId(static_cast<std::uint32_t>(group), step) != nullptr,
                      step == landLevel);
        for (const auto& [id, building] : Building::BuildingPool())
            EXPECT_TRUE(building->BuildingPkey == 0 ||  // a plot
                        Building::CheckBuildPlace::Ask(building.Get()) != 0)
                << building->BuildingPkey << " at " << building->x << " " << building->y;
    }
    Do("visit");
    ASSERT_TRUE(Until([] { return CacheLoginData::IsSelfVillage(); }));
    Arrive();
    // In any order, but each kind as often as before the visits: nothing of the other villages may
    // stay.
    EXPECT_THAT(Kinds(), testing::UnorderedElementsAreArray(own));
}

}  // namespace
