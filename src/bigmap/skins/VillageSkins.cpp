/*
 * Keeps the list of looks that the player owns and trades questions and answers about them with
 * the server. An answer that brings looks fills `_owned` first and raises `OnGetVillageSkin`
 * after, so that listeners read a finished list. A change of look waits in `asked` for its answer
 * before it becomes the worn one in `PlayerUnit`. `TryOn` alters just the village on the map.
 */
#include "bigmap/skins/VillageSkins.h"

#include <algorithm>
#include <utility>
#include <vector>

#include "bigmap/units/BigMapEntity.h"
#include "data/GameDataManager.h"
#include "data/rows/BuildingsRows.h"
#include "engine/core/Log.h"
#include "events/RegEvent.h"
#include "events/SessionEvents.h"
#include "events/WorldEvents.h"
#include "events/ZOREvent.h"
#include "player/PlayerPart.h"
#include "player/PlayerUnit.h"
#include "protocol/PacketIds.h"
#include "session/MessageTable.h"
#include "session/SendOnce.h"
#include "session/SysPluginNet.h"
#include "ui/dialog/UIPromptMessage.h"

PLAYER_PART(VillageSkins);

using Protocol::eErrorId;
using Protocol::Outer::VillageSkin::ePacketId;

bool VillageSkins::Has(std::int32_t fullKey) const {
    return std::ranges::find(_owned, fullKey) != _owned.end();
}

void VillageSkins::ClearVillageSkin() {
    _owned = {TableTool<PlayerFarmVillageSkin>::MakeFullID(0)};
}

// A key without a row in the table is dropped. One that is already there isn't added twice, such
// as row 0, which `ClearVillageSkin` puts in before the bits are read.
void VillageSkins::AddVillageSkin(std::int32_t key) {
    const std::int32_t full = TableTool<PlayerFarmVillageSkin>::MakeFullID(key);
    if (!Has(full) && GameDataManager::GetData<PlayerFarmVillageSkin>(full, Key::Full, false))
        _owned.push_back(full);
}

std::int32_t VillageSkins::Worn() {
    return PlayerData::Of<PlayerUnit>().Unit.Param_1;
}

void VillageSkins::TryOn(std::int32_t fullKey) {
    BigMapEntity* village = BigMapEntity::mainPlayer();
    if (!village || village->SelfUnit.Param_1 == fullKey) return;
    village->SelfUnit.Param_1 = fullKey;
    village->LoadFromSelfUnit();
}

// Requests

/// Which looks the village is to wear, as far as there is no answer yet: answers don't name them.
static std::vector<std::int32_t> asked;

void ZORProtocol::VillageSkin_Q_QuerySelf() {
    Log::Info("VillageSkin_Q_QuerySelf");
    Send(ePacketId::Q_QuerySelf);
}

void ZORProtocol::VillageSkin_Q_BuySkin(std::int32_t PKey) {
    Log::Info("VillageSkin_Q_BuySkin");
    SendOnce(ePacketId::Q_BuySkin, PKey);
}

void ZORProtocol::VillageSkin_Q_ChangeSkin(std::int32_t PKey) {
    Log::Info("VillageSkin_Q_ChangeSkin");
    // Noted only if `Send` succeeds: an entry without a question would spoil the count in
    // `A_ChangeSkin`.
    if (Send(ePacketId::Q_ChangeSkin, PKey)) asked.push_back(PKey);
}

// Answers

namespace {

/// A bit for each look, by row id.
void A_QuerySelf(const Protocol::PktVariableHeader& header, const std::vector<std::uint64_t>& words) {
    constexpr std::int32_t bitsOfWord = 64;
    Log::Info("VillageSkin_A_QuerySelf");
    // An empty answer leaves the list as it was.
    if (header.Count == 0) return;
    auto& skins = PlayerData::Of<VillageSkins>();
    skins.ClearVillageSkin();
    std::int32_t first = 0;
    for (const std::uint64_t word : words) {
        for (std::int32_t bit = 0; bit < bitsOfWord; ++bit)
            if ((word >> bit & 1) != 0) skins.AddVillageSkin(first + bit);
        // Bit 3 of the second word is row 64 + 3 = 67.
        first += bitsOfWord;
    }
    ZOREvent::Raise(OnGetVillageSkin{});
}

void A_BuySkin(eErrorId Res, std::int32_t PKey) {
    Log::Info("VillageSkin_A_BuySkin");
    if (!SysPluginNet::CheckSuccess(Res)) return;
    PlayerData::Of<VillageSkins>().AddVillageSkin(PKey);
    ZOREvent::Raise(OnGetVillageSkin{});
}

void A_ChangeSkin(eErrorId Res) {
    constexpr std::int32_t newLook = 1900100;
    Log::Info("VillageSkin_A_ChangeSkin");
    const bool isDone = SysPluginNet::CheckSuccess(Res);
    if (isDone) UIPromptMessage::CenterMsg(newLook);
    // Emptied before the count is looked at. With two looks asked for, the first answer finds two
    // and the second none, so both end in the query.
    const auto looks = std::exchange(asked, {});
    if (looks.size() != 1)
        return ZORProtocol::Q_QuerySelf();  // one may be lost: the server tells which it is
    if (isDone) PlayerData::Of<PlayerUnit>().Unit.Param_1 = looks.front();
    // After a refusal this puts the worn look back on the map in place of the one tried on.
    VillageSkins::TryOn(VillageSkins::Worn());
    ZOREvent::Raise(OnGetVillageSkin{});  // the window may be trying the next one
}

const RegProtocol handlers[] = {
    {ePacketId::A_QuerySelf, &A_QuerySelf},
    {ePacketId::A_BuySkin, &A_BuySkin},
    {ePacketId::A_ChangeSkin, &A_ChangeSkin},
};

// Otherwise a question from the lost connection would be counted together with the next one.
const RegEvent listeners[] = {+[](const OnConnectionLost&) { asked.clear(); }};

}  // namespace
