#include "ivra/player/Profile.h"

#include <algorithm>

#include "data/rows/BuildingsRows.h"
#include "data/rows/CreaturesRows.h"
#include "data/rows/SystemRows.h"
#include "ivra/core/Network.h"
#include "ivra/core/RecordJson.h"
#include "ivra/core/State.h"
#include "ivra/debug/Commands.h"
#include "ivra/player/Items.h"
#include "ivra/tables/Tables.h"
#include "ivra/time/ServerTime.h"
#include "session/protocol/ErrorId.h"

namespace player {
namespace {

using Protocol::eErrorId;
using namespace Protocol::Data;

Profile self;

/// Ready to play, without an avatar editor: at home, and looking like the first of the presets.
Profile NewPlayer() {
    constexpr std::uint64_t firstInvented = 900'000;  // ids from there on are the neighbours'
    Profile fresh;
    fresh.data.PlayerId = static_cast<std::uint32_t>(state::Account() % (firstInvented - 1) + 1);
    fresh.data.Level = 1;
    fresh.data.PKeyProfile = 1;
    fresh.data.FlagData = {0b110, 0};  // both check-ins
    fresh.locate = {Protocol::eLocateType::Village, fresh.data.PlayerId};
    fresh.village = {fresh.data.PlayerId, fresh.data.PlayerId};
    fresh.looks.RoleName = "Robin";
    fresh.looks.Gender = 1;
    if (const auto* preset = tables::Find<AvatarPresetCharacter>(tables::Variable(78, 1))) {
        fresh.looks.Gender = static_cast<std::uint32_t>(preset->SexType);
        fresh.looks.Avatar.StyleData = {preset->AvatarBody, preset->AvatarFace, preset->AvatarHair};
        fresh.looks.Avatar.ColorData = {0,
                                        preset->HairColor,
                                        preset->EyeColor,
                                        preset->EyebrowColor,
                                        preset->LipColor,
                                        preset->SkinColor};
    }
    return fresh;
}

const state::Part kept(
    "player",
    [] {
        Profile now = self;
        now.resume = {servertime::Now(), self.data.PKeyProfile};  // for the next login
        return ToJson(now);
    },
    [](const Json& json) {
        self = NewPlayer();
        FromJson(json, self);
    });

/// What is asked for at game entry, one record each.
template <class T>
network::On Answers(std::int32_t number, const char* name, T Profile::*record) {
    return {number, name, PackedSize<eErrorId> + PackedSize<T>, [number, record](network::Request&) {
                network::Send(number + 1, eErrorId::Success, self.*record);
            }};
}
const network::On questions[] = {
    Answers(6003, "Q_PlayerData", &Profile::data), Answers(6005, "Q_Locate", &Profile::locate),
    Answers(6009, "Q_Looks", &Profile::looks),     Answers(6011, "Q_Resume", &Profile::resume),
    Answers(6013, "Q_Village", &Profile::village),
};

const network::On decoration(8624, "Q_GetDecorativePoint", 8, [](network::Request&) {
    network::Send(8625, eErrorId::Success, self.data.DecorativePoint);
});

const network::On rename(8005, "Q_AlterRoleName", 4, [](network::Request& request) {
    const auto name = request.Read<FixedText<33>>();
    if (name.Text().empty()) return network::Send(8006, eErrorId::EnterGame_SensitiveRoleName);
    if (!items::Take(tables::Variable(37, 0), 1)) return network::Send(8006, eErrorId::PlayerItem_NotEnough);
    self.looks.RoleName = name;
    state::Changed();
    network::Send(5016, name);
    network::Send(8006, eErrorId::Success);
});

const network::On profile(8007, "Q_AlterProfile", 4, [](network::Request& request) {
    const auto picture = request.Read<std::int32_t>();
    if (!tables::Find<ProfileList>(picture)) return network::Send(8008, eErrorId::PlayerItem_NotFound);
    self.data.PKeyProfile = picture;
    state::Changed();
    network::Send(8008, eErrorId::Success);
});

const Command addExp("addexp", [](const Words& words) {
    AddExp(static_cast<std::uint32_t>(std::max(NumberAt(words, 1), 0)));
});

/// Experience that leads from a level to the next; 0 on the last one.
std::uint32_t ExpOfLevel(std::uint32_t level) {
    const auto* row = tables::Find<LevelList>(static_cast<std::int32_t>(level));
    const bool isLast = !tables::Find<LevelList>(static_cast<std::int32_t>(level + 1));
    return row && !isLast ? static_cast<std::uint32_t>(row->LevelExp) : 0;
}

}  // namespace

Profile& Self() {
    return self;
}

void AddExp(std::uint32_t amount) {
    auto& exp = self.data.Exp;
    auto& level = self.data.Level;
    std::uint64_t all = std::uint64_t{exp} + amount;
    const std::uint32_t before = level;
    for (std::uint32_t next = ExpOfLevel(level); next > 0 && all >= next; next = ExpOfLevel(++level))
        all -= next;
    exp = static_cast<std::uint32_t>(std::min<std::uint64_t>(all, UINT32_MAX));
    state::Changed();
    network::Send(5002, exp);
    // The client congratulates on each.
    for (std::uint32_t reached = before + 1; reached <= level; ++reached)
        network::Send(5001, reached);
}

}  // namespace player
