/*
 * Builds a player out of several entities on one object: the body, the parts of its looks, a
 * mount, a fishing rod and a name display. Created makes them all, and SetShow and PlayAnimation
 * pass each change on to those it concerns. Static state holds the main player, the list of
 * players and the wish to show names. For the main player it also follows the domain underfoot and
 * counts the running time after which the mount comes.
 */
#include "world/entities/players/PlayerEntity.h"

#include <algorithm>

#include "data/GameDataManager.h"
#include "data/rows/CreaturesRows.h"
#include "engine/core/time/Clock.h"
#include "engine/render/Material.h"
#include "engine/ui/graphics/RichText.h"
#include "player/PlayerData.h"
#include "player/PlayerProfile.h"
#include "render/environment/WeatherFX.h"
#include "session/StateManager.h"
#include "world/PathFindComponent.h"
#include "world/domain/Domain.h"
#include "world/domain/GridCursors.h"
#include "world/entities/players/PlayerRide.h"
#include "world/labels/ShowInfoKinds.h"
#include "world/streaming/DynamicObjectTarget.h"

COMPONENT(PlayerEntity);

/// Row of a person on foot.
static constexpr std::int32_t footBiology = 2000083;

/// All that there are.
static std::vector<PlayerEntity*>& Players() {
    // Made at the first call and never destroyed, so a player that goes at the very end of the
    // program can still take itself out of the list.
    static auto& players = *new std::vector<PlayerEntity*>;
    return players;
}

/// How long the player runs before the mount comes by itself; 0 or less: never.
static float AutoRideSeconds() {
    // The value is in milliseconds: 5000 gives 5 seconds. The fallback of -1000000 gives -1000,
    // which keeps the timer from starting.
    return static_cast<float>(GameDataManager::GetVariableInteger(2000025, -1000000)) / 1000;
}

Signal<PlayerEntity*>& PlayerEntity::MainPlayerChanged() {
    static auto& changed = *new Signal<PlayerEntity*>;
    return changed;
}

// The reference, the weather and the focus are set before the signal, so listeners find the new
// state. Null is allowed and tells them that there is no main player.
void PlayerEntity::SetMainPlayer(PlayerEntity* player) {
    _mainPlayer = player;
    WeatherFX::around = player ? player->object : nullptr;
    if (player) player->object->GetOrAdd<DynamicObjectTarget>()->SetFocus();
    MainPlayerChanged()(player);
}

void PlayerEntity::SetShowHUD(bool show) {
    // Kept for players that come later, too: Created reads it. A name shows only when both this
    // wish and its player's own show are true.
    _showHUD = show;
    for (PlayerEntity* player : Players())
        if (player->_hud) player->_hud->SetShow(show && player->show());
}

// Walking

static std::vector<bool (*)()>& Works() {
    // Made at the first use, so a Work that is a static object in another file can register
    // whatever the order in which statics are set up.
    static auto& works = *new std::vector<bool (*)()>;
    return works;
}

PlayerEntity::Work::Work(bool (*isUnderWay)()) {
    Works().push_back(isUnderWay);
}

// The registered works hold up the main player alone; other players are judged by BlockEntity.
bool PlayerEntity::IsBusy() const {
    return BlockEntity::IsBusy() ||
           (IsMainPlayer() && std::ranges::any_of(Works(), [](auto isUnderWay) { return isUnderWay(); }));
}

// False means that no walk was asked for and `next` will not be called: there is no main player,
// or it is busy. True does not mean that the place has been reached.
bool PlayerEntity::WalkTo(Vector3 place, float distance, Callback<void()> next, bool tryAgain) {
    PlayerEntity* player = mainPlayer();
    if (!player || player->IsBusy()) return false;
    const PathFindComponent::Arrived arrived{player, [next = std::move(next)](BlockEntity&) { next(); }};
    if (tryAgain)
        player->pathFind()->TryMovePath(place, distance, true, arrived);
    else
        player->pathFind()->MovePath(place, distance, true, arrived, true);
    return true;
}

// Its life

PlayerPartEntity* PlayerEntity::AddPart() {
    auto* part = object->Add<PlayerPartEntity>();
    // Connected before the part is handed out, so the player hears of its first load as well.
    part->actionLoad.Add({this, &PlayerEntity::OnLoadPart});
    part->actionUnload.Add({this, &PlayerEntity::OnUnloadPart});
    part->PlayAnimation(aniIdleName(), 0, 0);
    return part;
}

// The parts, mount, rod and name display must exist from here on, since SetShow and PlayAnimation
// use them without a test.
void PlayerEntity::Created() {
    Players().push_back(this);
    for (auto& part : _partLooks)
        part = AddPart();
    _rideLook = AddPart();
    _fishingRodLook = AddPart();
    _hud = object->Add<ObjectEntity>();
    _hud->SetShow(_showHUD);
    // UpdateHUD does nothing while the display has no model, so it is called again when the load
    // ends.
    _hud->actionLoad.Add({this, [this](ObjectEntity&) { UpdateHUD(); }});
}

void PlayerEntity::Start() {
    BlockEntity::Start();
    _hud->Load("Character/Player/Tip/PlayerName");
}

void PlayerEntity::Destroyed() {
    std::erase(Players(), this);
    // A reference that was set but now reads as null means that the main player itself has gone,
    // so the listeners are told null. When another player goes, this does not apply.
    if (_mainPlayer.WasSet() && !_mainPlayer) SetMainPlayer(nullptr);
    BlockEntity::Destroyed();
}

bool PlayerEntity::isLoaded() const {
    // A part that is null counts as loaded, so it does not hold up the answer.
    const auto isThere = [](const PlayerPartEntity* part) { return !part || part->isLoaded(); };
    return BlockEntity::isLoaded() && isThere(_rideLook) && isThere(_fishingRodLook) &&
           std::all_of(_partLooks.begin(), _partLooks.end(), isThere);
}

// Each frame

void PlayerEntity::Update() {
    BlockEntity::Update();
    if (IsMainPlayer()) FollowDomain();
    // Below 0 the timer is off. With a limit of 5 seconds it climbs from 0 by each frame's time
    // and calls the mount once it reaches 5.
    if (_autoRideTimer < 0) return;
    _autoRideTimer += Clock::Delta();
    if (_autoRideTimer < AutoRideSeconds()) return;
    // Switched off before the call, so that a timer which SetUpRide may start through
    // SetCurrentAniName is not wiped out afterwards.
    _autoRideTimer = -1;
    PlayerRide::SetUpRide(false, false);
}

/// The mark on the player's cell goes along.
void PlayerEntity::FollowDomain() {
    Domain* domain = Domain::GetDomainByPos(position());
    // The mark in the domain being left is closed before the next is drawn; where there is no
    // domain, no mark remains.
    if (domain != _nowDomain && _nowDomain) _nowDomain->Cursors().ClosePlayerGrid();
    _nowDomain = domain;
    if (domain) domain->Cursors().UpdatePlayerGrid();
}

void PlayerEntity::LateUpdate() {
    // Grass and water make way for the player.
    if (IsMainPlayer()) ShaderValues::ForAll().Set("_ObstacleParams", Vector4(position(), 0));
}

Domain* PlayerEntity::NowDomain() const {
    return IsMainPlayer() ? _nowDomain.Get() : nullptr;
}

// Place, show, animations

void PlayerEntity::SetPosition(Vector3 position) {
    // The base moves the player first, so the quest check sees the new place.
    BlockEntity::SetPosition(position);
    if (IsMainPlayer()) QuestCheckPositionCallback();
}

void PlayerEntity::SetShow(bool show) {
    BlockEntity::SetShow(show);
    for (const auto& part : _partLooks)
        part->SetShow(show);
    _rideLook->SetShow(show);
    _fishingRodLook->SetShow(show);
    _hud->SetShow(show && _showHUD);
    // Goes on from the share reached, such as 0.4. Animate sets currentAniTime to 0 on the way,
    // but the share was passed by value and survives.
    if (show) PlayAnimation(currentAniName(), 0.1f, currentAniTime);
}

void PlayerEntity::SetCurrentAniName(const std::string& aniName) {
    const bool runs = aniName == aniRunName();
    _currentAniName = aniName;
    // Only the start or end of running touches the timer. Naming the run again while running
    // leaves it counting instead of starting from 0.
    if (runs == _isWalking) return;
    _isWalking = runs;
    // Time counts only for the main player, on foot, in the state of basic control and with a
    // limit above 0. In all other cases the timer is switched off.
    const bool counts = runs && IsMainPlayer() && AutoRideSeconds() > 0 &&
                        StateManager::IsState<StateBasicControl>() &&
                        !PlayerData::Of<PlayerProfile>().looks.Avatar.RideState;
    _autoRideTimer = counts ? 0.0f : -1.0f;
}

void PlayerEntity::PlayAnimation(const std::string& aniName, float fadeLength, float normalizedTime) {
    std::string body = aniName;
    // While riding, body and rod take a riding pose and the mount gets the plain name. A run thus
    // plays "MO_ride01_walk" on the rider and the run itself on the mount.
    if (IsRiding()) {
        if (aniName == aniIdleName()) body = "ID_ride01";
        if (aniName == aniWalkName() || aniName == aniRunName()) body = "MO_ride01_walk";
    }
    // The plain name is stored, not the riding pose, because the timer and the queue compare with
    // the plain names.
    SetCurrentAniName(aniName);
    Animate(body, fadeLength, normalizedTime);
    _fishingRodLook->PlayAnimation(body, fadeLength, normalizedTime);
    _rideLook->PlayAnimation(aniName, fadeLength, normalizedTime);
}

// What it is

std::optional<BiologyList> PlayerEntity::BiologyListData() const {
    // A mount without a row of its own falls through to the row of a person on foot.
    if (IsRiding())
        if (auto mount = GameDataManager::GetData<BiologyList>(looks.Avatar.RideAvatar, Key::Full))
            return mount;
    return GameDataManager::GetData<BiologyList>(GameDataManager::GetVariableInteger(footBiology, 0),
                                                 Key::Full);
}

void PlayerEntity::CalculateAttribute() {
    // If no row is found, LoadFromTable leaves the earlier attributes as they are.
    fightAttribute.LoadFromTable(BiologyListData());
    UpdateHUD();
}

void PlayerEntity::ShowOwnHUD(bool show) {
    // Does not look at the common wish in _showHUD, and holds until the next SetShow or SetShowHUD
    // decides again.
    _hud->SetShow(show);
}

void PlayerEntity::UpdateHUD() {
    if (!_hud->entityObj) return;
    const auto biology = BiologyListData();
    if (!biology) return;
    // The height comes from the same row as the attributes, so the name moves when the player
    // mounts and CalculateAttribute runs.
    _hud->entityObj->transform.SetLocalPosition({0, biology->NameHeight, 0});
    if (auto* name = _hud->entityObj->GetBelow<ShowInfo_Notice>(true))
        name->SetText(RichText::Quote(looks.RoleName));
}
