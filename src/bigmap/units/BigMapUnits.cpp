/*
 * Keeps the units around the camera in step with the server's answers. A question waits until the
 * camera has rested, then goes out from `Update`; the answer may come in several parts. The first
 * part marks the old units as gone, each record then claims a unit by its cell, and the last part
 * shows or hides the models. Owners' cards are asked for in one request per part, while their
 * hints trickle out one a second. The player's own village stands among these units but isn't
 * taken from the answers.
 */
#include "bigmap/units/BigMapUnits.h"

#include <algorithm>
#include <utility>

#include "bigmap/places/AreaLocks.h"
#include "bigmap/places/BigMapRegion.h"
#include "engine/core/Log.h"
#include "engine/core/time/Clock.h"
#include "events/BigMapEvents.h"
#include "events/GuildEvents.h"
#include "events/PlayerEvents.h"
#include "events/ZOREvent.h"
#include "player/PlayerData.h"
#include "player/PlayerProfile.h"
#include "player/cards/MeishiManager.h"
#include "player/cards/MeishiRequests.h"
#include "player/cards/PlayerHints.h"
#include "player/guild/GuildData.h"
#include "protocol/PacketIds.h"
#include "session/MessageTable.h"
#include "session/TimeComponent.h"
#include "session/ZORProtocol.h"

COMPONENT(BigMapUnits);

using Protocol::Outer::BigMap::ePacketId;

void BigMapUnits::Attached() {
    constexpr float entityRadius = 1;
    constexpr std::int32_t blockSize = 50;
    _instance = this;
    Init(entityRadius, blockSize);
    MessageTable::On(ePacketId::A_QueryView, this, &BigMapUnits::A_QueryView);
    MessageTable::On(ePacketId::A_MoveTo, this, &BigMapUnits::A_MoveTo);
    ZOREvent::Register<OnGetMeishi>(this, &BigMapUnits::EventGetMeishi);
    ZOREvent::Register<OnGetHintDataSucceed>(this, &BigMapUnits::EventGetHintDataSucceed);
    ZOREvent::Register<OnPlayerUnitChanged>(this, [this] {
        // Without the check the event itself would make the village, since the first
        // `PlaceMainPlayer` creates it.
        if (BigMapEntity::mainPlayer()) PlaceMainPlayer();
    });
    ZOREvent::Register<OnLevelChanged, OnRoleNameChanged>(this, &BigMapUnits::ShowOwnCard);
    const auto showGuild = [this] {
        ShowOwnCard();
        Each([](BigMapEntity& unit) { unit.ShowWhoseItIs(); });
    };
    ZOREvent::Register<OnSuccessCreateGuild, OnGetGuildMainData, OnSuccessChangeEmblem, OnGuildGone>(
        this, showGuild);
    ZOREvent::Register<OnCaravanUpdated>(this, [this] {
        Each([](BigMapEntity& unit) {
            if (unit.SelfUnit.Type != eBigMapUnitType::Village) unit.UpdateInfoText();  // how many rest there
        });
    });
    TimeComponent::weatherChange.Add({this, &BigMapUnits::UpdateWeather});
}

// Questions

void BigMapUnits::Ask(const Protocol::Outer::BigMap::Q_QueryView& view) {
    constexpr double rest = 0.5;
    queryView = view;
    // Each further call puts the sending off again, so a camera that keeps moving replaces its
    // question instead of sending it.
    _mayAsk = Clock::Now() + rest;
}

void BigMapUnits::Update() {
    constexpr double aSecond = 1;
    const double now = Clock::Now();
    if (now >= _answerLapses) resetUsedEntityScale = eBigMapViewScale::None;
    if (queryView && now >= _mayAsk) Send();
    if (queryHintDatas.empty() || now < _mayAskHint) return;
    ZORProtocol::Request_Q_PlayerHint(queryHintDatas.front());
    queryHintDatas.pop_front();
    _mayAskHint = now + aSecond;
}

void BigMapUnits::Send() {
    constexpr double between = 0.5, patience = 10;
    resetUsedEntityScale = queryView->Scale;
    _isAnswered = false;
    // Hints for the view before are dropped. Villages that the new answer names again are queued
    // again by `Take`.
    queryHintDatas.clear();
    ZORProtocol::Send(ePacketId::Q_QueryView, *queryView);
    queryView.reset();
    _mayAsk = Clock::Now() + between;
    _answerLapses = Clock::Now() + patience;
}

// Answers

void BigMapUnits::A_QueryView(const Protocol::Outer::BigMap::A_QueryView& answer,
                              const std::vector<sDynUnitData>& units) {
    // This comes before any unit is marked, so an answer for a region that isn't found leaves the
    // present units as they are.
    if (!BigMapRegion::FindRegion(answer.MapId, true)) return Log::Error("A_QueryView : FindRegion Error");
    // What the answer doesn't name again has left the view. Until it comes, all of them are still there.
    if (!std::exchange(_isAnswered, true))
        Each([](BigMapEntity& unit) { unit.isUsed = &unit == BigMapEntity::mainPlayer(); });
    // Gathered over one part, so twenty villages with unknown owners cost one request and not
    // twenty.
    std::vector<std::uint32_t> unknownOwners;
    for (const sDynUnitData& record : units)
        Take(answer.MapId, record, unknownOwners);
    if (!unknownOwners.empty())
        SendServerToGetGeneric(eMeishiGenericType::GetMeishi, std::move(unknownOwners));
    if (answer.Data.Finish == 0) return;
    _mayAsk = 0;  // not before: what this answer still names would count as gone
    // Only now is it certain which units weren't named; doing this after an earlier part would
    // hide those that are still to come.
    Each([](BigMapEntity& unit) { unit.ShowModel(); });
    resetUsedEntityScale = eBigMapViewScale::None;
}

/// The player's own village isn't taken from here: it may be moving, or trying another skin.
void BigMapUnits::Take(std::uint32_t MapId, const sDynUnitData& record,
                       std::vector<std::uint32_t>& unknownOwners) {
    const std::int64_t id = BigMapRegion::UnitID(MapId, record.Grid);
    const BigMapEntity* own = BigMapEntity::mainPlayer();
    const bool isOwn =
        record.Type == eBigMapUnitType::Village && static_cast<std::uint32_t>(record.Param_2) == OwnId();
    // `IsToBeRead` gives false for null, so `own` is there when its owner is read.
    if (isOwn && IsToBeRead(own)) AskForHints(own->OwnerId());
    // A record for the cell where the own village stands is dropped too: `UnitFor` would find the
    // own village under that id and overwrite it.
    if (isOwn || (own && own->entityID == id)) return;
    const Vector3 place = BigMapRegion::UnitGridToPos(record.Grid, MapId);
    if (AreaLocks::IsInLockedArea(place.x, place.z)) return;

    BigMapEntity* unit = UnitFor(id, record);
    unit->MapId = MapId;
    unit->SelfUnit = record;
    // `LookUpOwner` reads the owner from `SelfUnit`, so the record has to be stored first, and the
    // card has to be in place before the unit is shown.
    if (record.Type == eBigMapUnitType::Village) LookUpOwner(*unit, unknownOwners);
    unit->LoadFromSelfUnit();
}

/// The one that is there, or one that has left the view, or a new one.
BigMapEntity* BigMapUnits::UnitFor(std::int64_t id, const sDynUnitData& record) {
    auto* unit = static_cast<BigMapEntity*>(FindEntity(id));
    if (!unit) {
        // A spare has the same type, so its model name can serve again. It may be a unit that a
        // later record names; that record then finds nothing under its id and takes another spare
        // or a new unit.
        const auto isSpare = [&](const auto& one) {
            const auto* other = static_cast<const BigMapEntity*>(one.second.Get());
            return other && !other->isUsed && other->SelfUnit.Type == record.Type;
        };
        const auto spare = std::ranges::find_if(entities(), isSpare);
        if (spare != entities().end()) unit = static_cast<BigMapEntity*>(spare->second.Get());
        // With false the entity outlives its removal, as the next line enters it again under the
        // new id. Without a spare, `unit` stays null and a new one is made.
        if (unit) RemoveEntity(unit->entityID, false);
        unit = AddEntity<BigMapEntity>(id, unit ? unit->modelName : "", unit);
    }
    unit->isUsed = true;
    return unit;
}

/// Cards are kept for minutes only. Until the next one comes, the old one is shown.
void BigMapUnits::LookUpOwner(BigMapEntity& unit, std::vector<std::uint32_t>& unknownOwners) {
    const std::uint32_t owner = unit.OwnerId();
    const auto card = MeishiManager::Instance().GetMeishiInCache(owner);
    const bool isThere = card.PlayerId == owner;
    // A reused unit still has the card of its last owner. If that was player 7 and the village
    // belongs to 9, the card is replaced even when the cache has none for 9, so 7's name can't
    // show up here.
    if (isThere || !unit.IsOwnerKnown()) unit.meishi = card;
    if (!IsToBeRead(&unit)) return;
    if (!isThere && std::ranges::find(unknownOwners, owner) == unknownOwners.end())
        unknownOwners.push_back(owner);
    AskForHints(owner);
}

/// From nearby everybody's name and signs are, from afar only those of the guild.
bool BigMapUnits::IsToBeRead(const BigMapEntity* village) const {
    // The scale is that of the question being answered. Once the answer is complete or has lapsed
    // it is `None`, and only guild members pass.
    return village && (resetUsedEntityScale == eBigMapViewScale::Level_1 ||
                       PlayerData::Of<GuildData>().GetGuildMemberByPID(village->OwnerId()));
}

void BigMapUnits::AskForHints(std::uint32_t owner) {
    if (PlayerData::Of<PlayerHints>().GetPlayerHintData(owner)) return;
    // Erasing first keeps an owner from being queued twice, and the newest goes to the front: 5,
    // 7, 9 becomes 9, 5, 7 when 9 is asked for again.
    std::erase(queryHintDatas, owner);
    queryHintDatas.push_front(owner);
}

// What changes meanwhile

void BigMapUnits::EventGetMeishi(const OnGetMeishi& card) {
    Each([&](BigMapEntity& unit) {
        // The type is checked first because `Param_2` is taken for an owner only in villages. One
        // player's card may reach several units, so the visit goes on after a match.
        if (unit.SelfUnit.Type != eBigMapUnitType::Village || unit.OwnerId() != card.Meishi.PlayerId) return;
        unit.meishi = card.Meishi;
        unit.UpdateInfoText();
    });
}

void BigMapUnits::EventGetHintDataSucceed(const OnGetHintDataSucceed& hints) {
    Each([&](BigMapEntity& unit) {
        if (unit.SelfUnit.Type == eBigMapUnitType::Village && unit.OwnerId() == hints.playerId)
            unit.UpdateInfoIcon();
    });
}

void BigMapUnits::UpdateWeather() {
    Each([](BigMapEntity& unit) { unit.UpdateInfoIcon(); });
}
