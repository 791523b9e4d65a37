// The way in: the login server, then a character and a village for those who have none, then all that the
// client asks of the player.

#include <cstdlib>
#include <optional>
#include <utility>
#include <vector>

#include "engine/core/AtStart.h"
#include "ivra/avatar/Wardrobe.h"
#include "ivra/core/Cache.h"
#include "ivra/core/Library.h"
#include "ivra/core/Network.h"
#include "ivra/core/State.h"
#include "ivra/debug/Commands.h"
#include "ivra/player/Profile.h"
#include "ivra/player/people/Looks.h"
#include "ivra/player/people/People.h"
#include "ivra/session/Entry.h"
#include "protocol/ErrorId.h"
#include "protocol/records/SessionRecords.h"

namespace {

using Protocol::eErrorId;
using namespace Protocol::Outer;

constexpr std::size_t onlyResult = PackedSize<eErrorId>;

// Failures to try: they hold for the next connection

std::optional<eErrorId> nextLogin;
bool isNewPlayer = false;

/// Tests set it for all of their accounts.
bool areReady = std::getenv("IVRA_READY") != nullptr;

/// `login 101016`; 0 for no answer at all.
const Command login("login",
                    [](const Words& words) { nextLogin = static_cast<eErrorId>(NumberAt(words, 1)); });
const Command newPlayer("newplayer", [](const Words&) { isNewPlayer = true; });
/// Accounts without a file have a player who can begin at once, with a bit of everything.
const Command ready("ready", [](const Words&) { areReady = true; });

// The login server

bool IsOfEntry(eErrorId code) {
    return code >= eErrorId::EnterGame_AllocateSocialServer;
}

void Refuse(eErrorId code) {
    network::Close();
    library::Later([code] { cache::SetInt("error", static_cast<std::int32_t>(code)); });
}

void HandleLogin(std::uint64_t account, const std::string& token) {
    cache::SetInt("error", 0);  // the client looks at it right after the call
    if (account == 0) return Refuse(eErrorId::LoginFirst_EmptyJuxId);
    if (token.empty()) return Refuse(eErrorId::LoginFirst_EmptyToken);
    if (nextLogin && !IsOfEntry(*nextLogin)) {
        const eErrorId code = *std::exchange(nextLogin, std::nullopt);
        if (code != eErrorId::Success) Refuse(code);
        return;
    }
    try {
        state::Open(account, areReady && !isNewPlayer, isNewPlayer);
    } catch (const std::exception& error) {
        library::Write(library::LogLevel::Error, error.what());
        return Refuse(eErrorId::LoginFirst_LoginSystemError);
    }
    if (std::exchange(isNewPlayer, false)) state::Changed();
    library::Later([] { cache::SetString("key", "session"); });
}

const AtStart logins([] { network::OnLogin(HandleLogin); });

// Into the game

const network::On enterGame(7805, "Q_EnterGame", onlyResult, [](auto&) {
    const Profile& player = TheProfile();
    eErrorId result = eErrorId::Success;
    if (nextLogin && IsOfEntry(*nextLogin))
        result = *std::exchange(nextLogin, std::nullopt);
    else if (!player.hasRole)
        result = eErrorId::EnterGame_CreateRole;
    else if (!player.hasVillage)
        result = eErrorId::EnterGame_CreateVillage;
    network::Send(Login::ePacketId::A_EnterGame, result);
});

const network::On createRole(7807, "Q_CreateRole", onlyResult, [](auto& request) {
    const auto looks = request.template Read<Protocol::Data::PlayerLooks>();
    if (!people::IsNameFree(looks.RoleName))
        return network::Send(Login::ePacketId::A_CreateRole, eErrorId::EnterGame_SensitiveRoleName);
    if (!wardrobe::IsForNewcomers(looks))
        return network::Send(Login::ePacketId::A_CreateRole, eErrorId::EnterGame_Wardrobe);
    Profile& player = TheProfile();
    player.looks = looks;
    player.data.PKeyProfile = player.resume.PKeyProfile = looks::PortraitOf(looks);
    player.hasRole = true;
    state::Changed();
    network::Send(Login::ePacketId::A_CreateRole,
                  player.hasVillage ? eErrorId::Success : eErrorId::EnterGame_CreateVillage);
});

const network::On createVillage(7809, "Q_CreateVillage", onlyResult, [](auto&) {
    TheProfile().hasVillage = true;
    state::Changed();
    network::Send(Login::ePacketId::A_CreateVillage, eErrorId::Success);
});

auto& WhoWaits() {
    static std::vector<void (*)()> all;
    return all;
}
const network::On readyGame(7811, "Q_ReadyGame", 0, [](auto&) {
    network::Send(Login::ePacketId::A_ReadyGame);
    for (const auto tell : WhoWaits())
        tell();
});
const network::On heartbeat(7007, "Q_Heartbeat", 0, [](auto&) {});

/// Each question is answered as if it had come alone.
const network::On enquire(6001, "Q_Enquire", 0, [](auto& request) {
    for (const auto& question : request.template Read<Information::Q_Enquire>().Data) {
        if (question.Type == 0) continue;
        std::array<std::byte, PackedSize<std::int32_t>> bytes{};
        Pack(bytes.data(), question.Param);
        network::Handle(question.Type, bytes);
    }
    network::Send(Information::ePacketId::A_Enquire);
});

}  // namespace

entry::Ready::Ready(void (*tell)()) {
    WhoWaits().push_back(tell);
}
