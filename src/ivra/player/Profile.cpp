/*
 * Owns the one profile of the player: builds it for a first start, saves and loads it, answers the
 * questions about its records and changes name, picture, level and experience. Loading starts from
 * a fresh profile and lays the saved values over it. Other code reaches the same object through
 * `TheProfile`. A change here is made first, then marked with `state::Changed`, then sent to the
 * client.
 */
#include "ivra/player/Profile.h"

#include <algorithm>

#include "data/rows/BuildingsRows.h"
#include "data/rows/SystemRows.h"
#include "ivra/core/Network.h"
#include "ivra/core/RecordJson.h"
#include "ivra/core/State.h"
#include "ivra/debug/Commands.h"
#include "ivra/player/Deeds.h"
#include "ivra/player/people/Looks.h"
#include "ivra/player/people/People.h"
#include "ivra/player/things/Items.h"
#include "ivra/tables/Tables.h"
#include "ivra/time/ServerTime.h"
#include "protocol/ErrorId.h"

namespace {

using Protocol::eErrorId;
using namespace Protocol::Outer;
using namespace Protocol::Data;

Profile self;

std::uint32_t firstLevel = 0;  // 0: as newcomers and ready players have it
const Command level("level", [](const Words& words) {
    // The number also stays for profiles built later; 0 or less brings back the usual first level.
    firstLevel = static_cast<std::uint32_t>(std::max(NumberAt(words, 1), 0));
    if (firstLevel == 0 || self.data.PlayerId == 0) return;
    self.data.Level = firstLevel;
    self.data.Exp = 0;
    state::Changed();
    network::Send(Refresh::ePacketId::N_RefreshPlayerLevel, firstLevel);
});

/// At home, looking like the first of the presets. Newcomers make character and village first.
Profile FirstProfile() {
    // Ids of 32 bits are made from the account's; the village's and the farm's can be told from the player's.
    const auto id = static_cast<std::uint32_t>(state::Account() % 1'000'000'000);
    Profile made;
    // A level set by the command goes first; otherwise newcomers begin at 1 and ready players at
    // 5.
    made.data = {.PlayerId = id, .Level = firstLevel ? firstLevel : state::IsNewcomer() ? 1u : 5u};
    made.hasRole = made.hasVillage = !state::IsNewcomer();
    made.locate = {Protocol::eLocateType::Village, 0};
    // The account 7345678901 gives the player 345678901, so the two here are 345678902 and
    // 345678903.
    made.village = {id + 1, std::uint64_t{id} + 2};
    made.looks = looks::OfPreset(tables::Variable(78, 1));
    made.looks.RoleName = "Kim";
    return made;
}

// The village ids aren't saved, since they follow from the account. `lastOnline` is the time of
// this saving.
Json Save() {
    Json saved = {{"data", ToJson(self.data)},     {"looks", ToJson(self.looks)},
                  {"locate", ToJson(self.locate)}, {"lastOnline", servertime::Now()},
                  {"hasRole", self.hasRole},       {"hasVillage", self.hasVillage}};
    if (self.place) saved["place"] = ToJson(*self.place);
    return saved;
}

/// Whoever has never chosen a picture has the first one.
void GivePicture() {
    const auto* first = tables::Find<ProfileList>(1);
    if (self.data.PKeyProfile == 0 && first) self.data.PKeyProfile = first->Pkey;
    // `resume` has a copy of the picture, so this must run again whenever `data` has been read.
    self.resume.PKeyProfile = self.data.PKeyProfile;
}

void Load(const Json& saved) {
    self = FirstProfile();
    // Needed here for the early return below; the call at the end repeats it because reading
    // `data` can replace the picture.
    GivePicture();
    if (!saved.is_object()) return;
    const auto read = [&](const char* name, auto& value) { FromJson(saved.value(name, Json()), value); };
    read("data", self.data);
    read("looks", self.looks);
    if (saved.contains("locate")) read("locate", self.locate);
    looks::GiveShape(self.looks.Avatar);
    read("lastOnline", self.resume.LastOnline);
    read("hasRole", self.hasRole);
    read("hasVillage", self.hasVillage);
    if (saved.contains("place")) read("place", self.place.emplace());
    GivePicture();
}

const state::Part keptPlayer("player", Save, Load);

/// What is asked for at game entry, one record each.
template <class T>
network::On Answers(std::int32_t number, const char* name, T Profile::*record) {
    // The answer has the number after the question's: 6003 is answered with 6004. The record is
    // read from `self` when the question comes, so it is up to date.
    return {number, name, PackedSize<eErrorId> + PackedSize<T>, [number, record](network::Request&) {
                network::Send(number + 1, eErrorId::Success, self.*record);
            }};
}
const network::On questions[] = {
    Answers(6003, "Q_PlayerData", &Profile::data), Answers(6005, "Q_Locate", &Profile::locate),
    Answers(6009, "Q_Looks", &Profile::looks),     Answers(6011, "Q_Resume", &Profile::resume),
    Answers(6013, "Q_Village", &Profile::village),
};

const network::On rename(8005, "Q_AlterRoleName", 4, [](network::Request& request) {
    const auto name = request.Read<FixedText<33>>();
    if (!people::IsNameFree(name))
        return network::Send(Character::ePacketId::A_AlterRoleName, eErrorId::EnterGame_SensitiveRoleName);
    // The name is checked before this, so a refused one costs no item.
    if (!items::Take(tables::Variable(37, 0), 1))
        return network::Send(Character::ePacketId::A_AlterRoleName, eErrorId::PlayerItem_NotEnough);
    self.looks.RoleName = name;
    state::Changed();
    network::Send(Refresh::ePacketId::N_RefreshRoleName, name);
    network::Send(Character::ePacketId::A_AlterRoleName, eErrorId::Success);
});

const network::On profile(8007, "Q_AlterProfile", 4, [](network::Request& request) {
    const auto picture = request.Read<std::int32_t>();
    const auto* row = tables::Find<ProfileList>(picture);
    // Widened to 64 bits, so a negative unlock level isn't compared as a huge unsigned one.
    if (!row || std::int64_t{row->ProfileUnlockLv} > self.data.Level)
        return network::Send(Character::ePacketId::A_AlterProfile, eErrorId::PlayerItem_NotFound);
    self.data.PKeyProfile = self.resume.PKeyProfile = picture;
    state::Changed();
    network::Send(Character::ePacketId::A_AlterProfile, eErrorId::Success);
});

const Command addExp("addexp", [](const Words& words) {
    AddPlayerExp(static_cast<std::uint32_t>(std::max(NumberAt(words, 1), 0)));
});

/// Experience that leads from a level to the next; 0 on the last one.
std::uint32_t ExpOfLevel(std::uint32_t level) {
    // An unknown level gives 0 as well, which ends the loop in `AddPlayerExp`.
    const auto* row = tables::Find<LevelList>(static_cast<std::int32_t>(level));
    const bool isLast = !tables::Find<LevelList>(static_cast<std::int32_t>(level + 1));
    return row && !isLast ? static_cast<std::uint32_t>(row->LevelExp) : 0;
}

}  // namespace

Profile& TheProfile() {
    return self;
}

void AddPlayPoints(std::uint32_t amount) {
    if (amount == 0) return;
    self.data.PlayPoint += amount;
    state::Changed();
    network::Send(Refresh::ePacketId::N_RefreshPlayPoint, self.data.PlayPoint);
}

void AddPlayerExp(std::uint32_t amount) {
    auto& exp = self.data.Exp;
    auto& level = self.data.Level;
    // Summed in 64 bits, so a large amount can't overflow.
    std::uint64_t all = std::uint64_t{exp} + amount;
    const std::uint32_t before = level;
    // If level 3 needs 100 and level 4 needs 150, then 80 held and 200 gained make 280: 180 remain
    // at level 4 and 30 at level 5, if that needs more. The last level gives 0 and stops it.
    for (std::uint32_t next = ExpOfLevel(level); next > 0 && all >= next; next = ExpOfLevel(++level))
        all -= next;
    // The last level is full at some time, and stays so.
    const auto* row = tables::Find<LevelList>(static_cast<std::int32_t>(level));
    // On the last level a surplus is cut to its `LevelExp`; without a row only the 32-bit range
    // limits it.
    const std::uint64_t most = row ? static_cast<std::uint32_t>(row->LevelExp) : UINT32_MAX;
    exp = static_cast<std::uint32_t>(std::min(all, most));
    state::Changed();
    network::Send(Refresh::ePacketId::N_RefreshPlayerExp, exp);
    // The client congratulates on each.
    for (std::uint32_t reached = before + 1; reached <= level; ++reached) {
        // From level 3 to 5 this sends 4 and then 5, and tells each as a deed.
        network::Send(Refresh::ePacketId::N_RefreshPlayerLevel, reached);
        deeds::Did(Protocol::eQuestCondition::PlayerLevel, static_cast<std::int32_t>(reached));
    }
}
