// The player's own village on the big map, and its moves.

#include "bigmap/places/BigMapRegion.h"
#include "bigmap/units/BigMapUnits.h"
#include "bigmap/view/BigMapView.h"
#include "data/AddressReader.h"
#include "engine/core/Log.h"
#include "player/CacheLoginData.h"
#include "player/PlayerData.h"
#include "player/PlayerProfile.h"
#include "player/PlayerUnit.h"
#include "player/caravans/CaravanRequests.h"
#include "player/cards/MeishiManager.h"
#include "player/guild/GuildData.h"
#include "protocol/PacketIds.h"
#include "session/SysPluginNet.h"
#include "session/ZORProtocol.h"
#include "ui/dialog/UIHint.h"

/// What the client knows itself is newer than a card that has come before.
static Protocol::Outer::Meishi::MeishiGeneric OwnCard() {
    // The cached card only fills in what isn't set below. The id is set as well, because the cache
    // may have no card for the player and `EventGetMeishi` finds the village by it.
    const auto& profile = PlayerData::Of<PlayerProfile>();
    auto card = MeishiManager::Instance().GetMeishiInCache(profile.PlayerId());
    card.PlayerId = profile.PlayerId();
    card.PlayerLevel = profile.data.Level;
    card.RoleName = profile.looks.RoleName;
    card.Gender = profile.looks.Gender;
    card.PKeyProfile = profile.data.PKeyProfile;
    const Guild& guild = PlayerData::Of<GuildData>().PlayerGuild;
    // Outside a guild the name and emblems are emptied, or those of a guild that was left would
    // stay from the cached card.
    const bool isMember = guild.GuildID != 0;
    card.GuildName = isMember ? guild.GuildName : "";
    card.GuildEmblemFront = isMember ? guild.EmblemFront : 0;
    card.GuildEmblemBack = isMember ? guild.EmblemBack : 0;
    return card;
}

void BigMapUnits::PlaceMainPlayer() {
    const auto& own = PlayerData::Of<PlayerUnit>();
    // The village must be in place first: `ShowOwnCard` looks for it among the units by its owner
    // and does nothing if it isn't there.
    PutMainPlayer(own.MapId, own.Unit);
    ShowOwnCard();
}

void BigMapUnits::ShowOwnCard() {
    EventGetMeishi({OwnCard()});
}

void BigMapUnits::PutMainPlayer(std::uint32_t MapId, const sDynUnitData& record) {
    const std::int64_t id = BigMapRegion::UnitID(MapId, record.Grid);
    BigMapEntity* unit = BigMapEntity::mainPlayer();
    // The own village leaves the list before its target cell is cleared. If both are the same
    // cell, the second removal would otherwise strike the very entity that is entered again below.
    if (unit) RemoveEntity(unit->entityID, false);
    RemoveEntity(id, true);  // what the last view had there
    unit = AddEntity<BigMapEntity>(id, unit ? unit->modelName : "", unit);
    // Set before the unit is loaded, since `ShowOwner` compares with `mainPlayer()` to choose the
    // form of the name.
    BigMapEntity::SetMainPlayer(unit);
    unit->MapId = MapId;
    unit->SelfUnit = record;
    unit->LoadFromSelfUnit();
}

void BigMapUnits::Q_MoveTo(std::uint32_t grid) {
    Log::Info("Q_MoveTo {}", grid);
    // The answer brings only a result, so the cell is remembered here. The player's own data keep
    // the old cell until the move has succeeded.
    _movesTo = grid;
    if (BigMapEntity* own = BigMapEntity::mainPlayer()) own->SelfUnit.Grid = grid;
    ZORProtocol::Send(Protocol::Outer::BigMap::ePacketId::Q_MoveTo, grid);
}

void BigMapUnits::A_MoveTo(Protocol::eErrorId result) {
    constexpr std::int32_t failed = 1810529, cantMoveThere = 1810524, moveEffect = 89000046;
    constexpr std::uint8_t allCaravans = 255;
    Log::Info("A_MoveTo");
    const bool isDone = SysPluginNet::CheckSuccess(result);
    BigMapEntity* own = BigMapEntity::mainPlayer();
    auto& unit = PlayerData::Of<PlayerUnit>();
    if (!isDone) {
        // The player's data weren't touched by the question, so they still have the cell to go
        // back to.
        if (own) own->SelfUnit.Grid = unit.Unit.Grid;
        ZORProtocol::Q_QuerySelf();  // it may have been sent on before it had arrived
        return UIHint::ShowHint(HintType::Yes, failed, cantMoveThere);
    }
    // The map begins at the village that was entered last, also after a dungeon.
    if (CacheLoginData::BigMapId == unit.MapId && CacheLoginData::BigMapGrid == unit.Unit.Grid)
        CacheLoginData::BigMapGrid = _movesTo;
    // Only after the comparison above, which needs the cell that was left.
    unit.Unit.Grid = _movesTo;
    if (own) {
        sDynUnitData moved = own->SelfUnit;  // it may be trying a skin
        moved.Grid = _movesTo;
        // Units are listed by region and cell, so changing the grid alone wouldn't move it. The
        // entity is reused, which keeps `own` valid for the effect below.
        PutMainPlayer(unit.MapId, moved);
        if (BigMapView* view = BigMapView::instance())
            view->ShowFx(own->position(), AddressReader::GetAddress(moveEffect));
    }
    ZORProtocol::Request_Q_QueryCaravan(allCaravans);
}
