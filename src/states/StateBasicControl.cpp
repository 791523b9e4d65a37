/*
 * Builds the place that the player walks around in, asks the server to let them in, and keeps
 * labels and names there up to date. Init makes one root object with four registries below it,
 * shared through Inhabitants, then lets Reset send the request and ComeIn start the loading
 * routine. Reset also serves a lost connection: it clears out the other players, asks again and
 * restarts the routine if that was still running. Each frame, Update decides afresh which entities
 * near the player show their labels.
 */
#include "states/StateBasicControl.h"

#include <algorithm>

#include "bigmap/dungeons/DungeonRequests.h"
#include "common/steps/SkipFrameManager.h"
#include "engine/render/renderers/ModelRenderer.h"
#include "events/PlayerEvents.h"
#include "events/SocialEvents.h"
#include "events/WorldEvents.h"
#include "events/ZOREvent.h"
#include "farm/gathering/CollectEntity.h"
#include "farm/gathering/ShowInfo_Collection.h"
#include "farm/plots/FarmlandData.h"
#include "partners/village/ShowPartnerManager.h"
#include "player/CacheLoginData.h"
#include "player/PlayerData.h"
#include "player/PlayerProfile.h"
#include "player/cards/MeishiManager.h"
#include "protocol/PacketIds.h"
#include "session/StateCoroutine.h"
#include "session/StateManager.h"
#include "session/ZORProtocol.h"
#include "social/chat/broadcast/BroadcastService.h"
#include "states/UILoading.h"
#include "states/VillageMessages.h"
#include "ui/TutorialManager2.h"
#include "ui/UIManager.h"
#include "world/AiComponent.h"
#include "world/entities/players/PlayerEntity.h"
#include "world/labels/UICharShowInfo.h"

STATE(StateBasicControl);

using namespace Protocol::Outer;

// Compares addresses, not ids, because the list mixes entities of several registries and each
// registry counts its ids for itself.
static bool Contains(const std::vector<Ref<BlockEntity>>& entities, const BlockEntity& wanted) {
    return std::any_of(entities.begin(), entities.end(),
                       [&](const Ref<BlockEntity>& entity) { return entity.Get() == &wanted; });
}

void StateBasicControl::Init(StateBase* preState) {
    _instance = this;
    UIManager::OpenUI<UILoading>();  // nobody sees the place before it is finished
    _rootObj = Object::Create("StateBasicControl");
    _rootObj->KeepOverScenes();
    _entityContainer = Object::Create("entities", _rootObj);
    constexpr std::int32_t wide = 20, narrow = 4;
    // The registries must exist before AddMainPlayer, which puts the player into the first, and
    // before Reset, which returns at once without it.
    Inhabitants::players = AddRegistry("players", wide);
    Inhabitants::animals = AddRegistry("animals", wide);
    Inhabitants::partners = AddRegistry("partners", wide);
    Inhabitants::collects = AddRegistry("collects", narrow);
    AddMainPlayer();

    // The village wins if both flags are up. If neither is, UnitType keeps its earlier value, and
    // Reset acts on that.
    if (CacheLoginData::has_village_id())
        CacheLoginData::UnitType = eBigMapUnitType::Village;
    else if (CacheLoginData::has_dungeon_id())
        CacheLoginData::UnitType = eBigMapUnitType::Dungeon;

    BroadcastService::Init();
    _nearby.emplace(*Inhabitants::players);
    ZOREvent::Register<OnAvatarChanged>(this, &StateBasicControl::EventAvatarChanged);
    ZOREvent::Register<OnRoleNameChanged>(this, &StateBasicControl::EventRoleNameChanged);
    ZOREvent::Register<RequestSelectCollectionPoint>(this, &StateBasicControl::SelectCollectionPoint);

    _isFromBigMap = preState && preState->Name() == TypeName<StateBigMap>();
    // On first entry no routine is running yet, so Reset only sends the request, and ComeIn then
    // starts the routine once.
    Reset();
    ComeIn();
}

// The handle is kept so that Reset can tell whether the player is still on the way in, and stop
// the routine.
void StateBasicControl::ComeIn() {
    TutorialManager2::GetAllRecord();
    constexpr int secondsToWait = 10;
    if (StateCoroutine* host = StateCoroutine::instance())
        _comingIn = host->StartRoutine(InitCoroutine(secondsToWait));
}

BlockEntityManager* StateBasicControl::AddRegistry(const char* name, std::int32_t cellSize) {
    constexpr float largestRadius = 6;
    // The registry hangs below the container and so goes with the root object in Del; the pointer
    // returned doesn't own it.
    auto* registry = Object::Create(name, _entityContainer)->Add<BlockEntityManager>();
    registry->Init(largestRadius, cellSize);
    return registry;
}

void StateBasicControl::AddMainPlayer() {
    const std::uint32_t id = OwnId();
    PlayerEntity* player = Inhabitants::players->AddEntity<PlayerEntity>(id, "");
    // If the entity can't be added there is no main player, which is why the other methods test
    // for null.
    if (!player) return;
    PlayerEntity::SetMainPlayer(player);
    player->SetPosition(CacheLoginData::playerPos);
    player->SetDirection(CacheLoginData::playerDir);
}

void StateBasicControl::Reset() {
    if (!Inhabitants::players) return;  // it hasn't begun yet, and will enter by itself
    PlayerEntity* self = PlayerEntity::mainPlayer();
    // The loop runs over a copy, as RemoveEntity changes the registry's own map. Only ids above 0
    // go, and never the main player: of -3, 0, 7 and 12, with 7 the player's own, just 12 is
    // removed.
    for (const auto& [id, entity] : std::map(Inhabitants::players->entities()))
        if (id > 0 && entity != self) Inhabitants::players->RemoveEntity(id, true);
    if (self) self->PlayAction(0, self->position(), self->direction(), 0, false);

    // The id is read for the request before its flag is lowered. From then on, a raised flag can't
    // be a leftover from an earlier entry.
    if (CacheLoginData::UnitType == eBigMapUnitType::Dungeon) {
        ZORProtocol::Request_Q_EnterDungeon(CacheLoginData::dungeon_id());
        CacheLoginData::set_has_dungeon_id(false);
    } else if (CacheLoginData::UnitType == eBigMapUnitType::Village) {
        ZORProtocol::Q_EnterVillage(static_cast<std::uint32_t>(CacheLoginData::village_id()));
        CacheLoginData::set_has_village_id(false);
    }
    if (UIManager* windows = UIManager::instance()) windows->Unload(UIManager::HashOf("UIAnimalHouse"));

    // The connection was lost on the way in, and with it the answers that the way waits for.
    if (!_comingIn.IsRunning()) return;
    // Stopped first, or two routines would load the same place side by side. A player who is
    // already inside doesn't get this far and sees no loading again.
    _comingIn.Stop();
    ComeIn();
}

void StateBasicControl::Del() {
    UIManager::OpenUI<UILoading>();
    UICharShowInfo::Instance()->SetIsEnable(false);
    PlayerData::Of<FarmlandData>().Leave();
    if (auto* partners = ShowPartnerManager::Instance()) partners->clear();
    // NearbyPlayers was built on the players' registry, so it goes before the root object takes
    // that registry along.
    _nearby.reset();
    if (SkipFrameManager::instance) SkipFrameManager::instance->Clear();
    if (_rootObj) _rootObj->Destroy();  // with all who live here
    PlayerEntity::SetMainPlayer(nullptr);
    AiComponent::ClearGlobalAiFlag();
    _sceneBasic.Unload();
    if (_collectPointFX) _collectPointFX->Destroy();
    // Another state of this kind may have put itself here in the meantime; it must not be wiped
    // out.
    if (_instance == this) _instance = nullptr;
}

// Works in three passes: labels of the last frame go off, those in reach go on, and whoever is
// still off leaves the list. An entity that stays near is switched off and on within one call and
// keeps its single entry; one that walked away is dropped at the end.
void StateBasicControl::Update() {
    const PlayerEntity* self = PlayerEntity::mainPlayer();
    if (!self) return;
    // Entities may have been removed since the last frame, and their empty references must go
    // before the loop uses them.
    std::erase_if(_showList, [](BlockEntity* entity) { return !entity; });
    for (BlockEntity* entity : _showList)
        entity->ForceShow(false);

    const float radius = self->fightAttribute.radius;
    for (BlockEntityManager* registry : Inhabitants::Registries()) {
        registry->FindEntity(self->position(), radius, [&](BlockEntity& entity) {
            // Real players are left out here. The players' registry can also hold entities with
            // negative ids, and these count as inhabitants: id -5 gets its label, id 5 doesn't.
            const bool isPlayer = registry == Inhabitants::players && entity.entityID >= 0;
            if (!isPlayer && entity.ForceShow(true) && !Contains(_showList, entity))
                _showList.emplace_back(&entity);
            return false;
        });
    }
    std::erase_if(_showList, [](BlockEntity* entity) { return !entity || !entity->IsForceShow(); });
}

// How others look

void StateBasicControl::EventAvatarChanged(const OnAvatarChanged& changed) {
    // A player who isn't here gives null and is passed over, but their cached card below is still
    // brought up to date.
    if (auto* player = dynamic_cast<PlayerEntity*>(Inhabitants::players->FindEntity(changed.entityID)))
        player->LoadFromLooks(changed.looks);

    const auto id = static_cast<std::uint32_t>(changed.entityID);
    // This is a copy, so the new name has to be written back. A card that isn't cached shows by a
    // different PlayerId; an unchanged name raises no event.
    auto card = MeishiManager::Instance().GetMeishiInCache(id);
    if (card.PlayerId != id || card.RoleName == changed.looks.RoleName) return;
    card.RoleName = changed.looks.RoleName;
    MeishiManager::Instance().SetMeishiCache(card);
    ZOREvent::Raise(OnGetMeishi{card});
}

void StateBasicControl::EventRoleNameChanged(const OnRoleNameChanged&) {
    PlayerEntity* self = PlayerEntity::mainPlayer();
    if (!self) return;
    // The event only says that something changed; the name itself comes from the profile.
    self->looks.RoleName = PlayerData::Of<PlayerProfile>().looks.RoleName;
    self->UpdateHUD();
}

// The chosen place to gather

void StateBasicControl::SelectCollectionPoint(const RequestSelectCollectionPoint& request) {
    // The choice is kept even while there is no mark to show it with.
    _selectCollectionPoint = request.Point;
    MarkCollectPoint();
}

void StateBasicControl::MarkCollectPoint() {
    if (!_collectPointFX) return;
    if (_selectCollectionPoint) {
        constexpr float least = 0.3f, above = 0.7f;
        // It stands over the button, too, which would hide all but its end.
        const auto* button = _selectCollectionPoint->object->Get<ShowInfo_Collection>();
        // Models can only raise this height; x and z stay. Without a button, a point at y 2 starts
        // at 2.3; a model reaching up to 3.1 lifts that to 3.1, and the mark floats at 3.8.
        Vector3 top =
            _selectCollectionPoint->position() + (button ? button->_offset3D : Vector3(0, least, 0));
        for (const ModelRenderer* model : _selectCollectionPoint->object->GetAllBelow<ModelRenderer>())
            top.y = std::max(top.y, model->GetBounds().max.y);
        _collectPointFX->transform.SetPosition(top + Vector3(0, above, 0));
    }
    // With no point chosen, the mark is hidden where it last stood.
    _collectPointFX->SetActive(_selectCollectionPoint);
}
