/*
 * Keeps the one player in memory, saves and loads it as the part "player", and answers the
 * client's questions about it. Load lays what was saved over a fresh ReadyPlayer, so anything not
 * saved comes from there. Other code reads and changes the same object through TheProfile, and the
 * answers send what it holds at the time of the question.
 */
#include "ivra/session/Profile.h"

#include <ctime>

#include <nlohmann/json.hpp>

#include "ivra/core/Network.h"
#include "ivra/core/State.h"
#include "session/protocol/ErrorId.h"

namespace {

using namespace Protocol::Data;
using Protocol::eErrorId;

Profile profile;

Profile ReadyPlayer() {
    // Ids of 32 bits are made from the account's; the village's and the farm's can be told from the player's.
    const auto id = static_cast<std::uint32_t>(state::Account() % 1'000'000'000);
    Profile made;
    made.data = {.PlayerId = id, .Level = 5, .Exp = 0, .PKeyProfile = 0};
    made.locate = {Protocol::eLocateType::Village, 0};
    made.money = {.Coin = 5000, .Cash = 100, .Coupon = 0, .WhiteGem = 10};
    made.looks.RoleName = "Robin";
    made.looks.Gender = 1;
    // Account 12 345 678 901 gives the player 345 678 901 and these two 345 678 902 and 345 678
    // 903. The remainder stays below a billion, so adding to it can't overflow 32 bits.
    made.village = {id + 1, std::uint64_t{id} + 2};
    return made;
}

// Ids and the place aren't saved, as ReadyPlayer makes them again. The time written is that of
// saving, not the one the profile holds.
Json Save() {
    const Avatar& avatar = profile.looks.Avatar;
    const PlayerCurrency& money = profile.money;
    return {
        {"level", profile.data.Level},
        {"experience", profile.data.Exp},
        {"playPoints", profile.data.PlayPoint},
        {"picture", profile.data.PKeyProfile},
        {"features", profile.data.FlagData},
        {"money",
         {money.Coin, money.Cash, money.Coupon, money.DailyActive, money.GuildCoin, money.TradeGrass,
          money.TradeSand, money.TradeIce, money.WhiteGem}},
        {"name", profile.looks.RoleName.Text()},
        {"gender", profile.looks.Gender},
        {"face", avatar.FaceData},
        {"parts", avatar.StyleData},
        {"colours", avatar.ColorData},
        {"rod", avatar.FishingRodPKey},
        {"lastOnline", std::time(nullptr)},
        {"hasRole", profile.hasRole},
        {"hasVillage", profile.hasVillage},
    };
}

void Load(const Json& saved) {
    // Replaces everything, so that nothing of a player loaded earlier remains. The account must be
    // known by now, because the ids are made from it.
    profile = ReadyPlayer();
    // Without a saved object the ready player stays as made.
    if (!saved.is_object()) return;
    // A missing name leaves the value alone: without "level" it stays 5. A value of the wrong type
    // throws.
    const auto read = [&](const char* name, auto& value) {
        if (saved.contains(name)) saved[name].get_to(value);
    };
    Avatar& avatar = profile.looks.Avatar;
    PlayerCurrency& money = profile.money;
    std::array<std::uint32_t, 9> amounts{};
    // Goes through a string that begins with the present name, so a save without one keeps it.
    std::string name(profile.looks.RoleName);
    read("level", profile.data.Level);
    read("experience", profile.data.Exp);
    read("playPoints", profile.data.PlayPoint);
    read("picture", profile.data.PKeyProfile);
    read("features", profile.data.FlagData);
    read("money", amounts);
    read("name", name);
    read("gender", profile.looks.Gender);
    read("face", avatar.FaceData);
    read("parts", avatar.StyleData);
    read("colours", avatar.ColorData);
    read("rod", avatar.FishingRodPKey);
    read("lastOnline", profile.resume.LastOnline);
    read("hasRole", profile.hasRole);
    read("hasVillage", profile.hasVillage);
    // Amounts are told apart by position alone, so this order and that in Save must change
    // together; the last one is WhiteGem.
    money = {amounts[0], amounts[1], amounts[2], amounts[3], amounts[4],
             amounts[5], amounts[6], amounts[7], amounts[8]};
    profile.looks.RoleName = name;
}

const state::Part part("player", Save, Load);

/// The answer to a question about the player: success, then the record.
template <class Record>
network::On Answer(std::int32_t question, const char* name, Record Profile::*record) {
    // The answer's number is one above the question's: 6003 is answered with 6004. The pointer to
    // the member is captured, not the record, so later changes are sent too.
    return {question, name, PackedSize<eErrorId> + PackedSize<Record>,
            [=](auto&) { network::Send(question + 1, eErrorId::Success, profile.*record); }};
}

const network::On questions[] = {
    Answer(6003, "Q_PlayerData", &Profile::data), Answer(6005, "Q_Locate", &Profile::locate),
    Answer(6007, "Q_Currency", &Profile::money),  Answer(6009, "Q_Looks", &Profile::looks),
    Answer(6011, "Q_Resume", &Profile::resume),   Answer(6013, "Q_Village", &Profile::village),
};

}  // namespace

// Changing the profile through this doesn't mark it for saving; whoever does so calls
// state::Changed afterwards.
Profile& TheProfile() {
    return profile;
}
