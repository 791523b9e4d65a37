#pragma once

#include <array>

#include "engine/core/life/Callback.h"
#include "protocol/enums/AvatarType.h"
#include "protocol/records/PlayerRecords.h"
#include "world/entities/BlockEntity.h"
#include "world/entities/players/PlayerPartEntity.h"

class Domain;
class ShapeSystem;
struct AvatarPreset;
class ChatItemData;

/// A player's character: the own one, or somebody who is near. It is put together from parts that its looks
/// name.
class PlayerEntity : public BlockEntity {
public:
    using PlayerLooks = Protocol::Data::PlayerLooks;

    /// The player's own character; null before a village has made it.
    static PlayerEntity* mainPlayer() { return _mainPlayer; }
    static void SetMainPlayer(PlayerEntity* player);
    /// Told when it is another one, or none.
    static Signal<PlayerEntity*>& MainPlayerChanged();

    /// Whether names are shown over all players.
    static bool showHUD() { return _showHUD; }
    static void SetShowHUD(bool show);

    /// What the player is looking for lies at some place: called whenever the own character has moved.
    static inline Callback<void()> QuestCheckPositionCallback;

    // Walking

    /// The own character goes there, no nearer than `distance`, and then does what comes next:
    ///
    ///     PlayerEntity::WalkTo(place, 1, {this, &Barn::Open});
    ///
    /// False, and all stays as it is, while it is busy or there is none. Where it gets stuck it begins anew,
    /// some times, if `tryAgain`.
    static bool WalkTo(Vector3 place, float distance, Callback<void()> next = {}, bool tryAgain = false);
    bool IsBusy() const override;
    /// Work that keeps the own character where it is. Each feature enters its own:
    ///
    ///     const PlayerEntity::Work farming([] { return PlayerData::Of<FarmlandData>().isFarming(); });
    struct Work {
        explicit Work(bool (*isUnderWay)());
    };

    // Looks

    PlayerLooks looks;

    void LoadFromLooks(const PlayerLooks& looks);
    /// As a new player of that sex looks.
    void LoadFromGender(std::uint32_t genderType);
    /// As a row of `AvatarPresetCharacter` says.
    void LoadFromTable(std::int32_t avatarPresetCharacterKey);
    /// Puts on a row of `AvatarList`; 0 takes off.
    void LoadStyle(eAvatarType type, std::int32_t pkey);
    void LoadRideStyle(std::int32_t rideGroup, std::int32_t biologyListPkey, bool rideState);
    void LoadFishingRodStyle(std::int32_t fishingRodPKey);
    /// Colours all parts again.
    void ResetAllAvatarMaterial();

    // The shape of the face: 48 values of the looks

    /// From the model to the looks.
    void SaveFaceLooks();
    /// From the looks to the model.
    void LoadFaceLooks();
    void PresetChange(std::int32_t index, std::int32_t value);
    void PresetChange(const AvatarPreset& preset);
    /// Melts the shape into the model, which is then drawn faster but can't be changed.
    void BakeFace();
    /// Brings back a model that can be changed.
    void RestoreFace();
    void SetFaceState(bool active) { bakeFaceLooks = active; }
    /// The face's sliders; none once its shape has been melted in.
    ShapeSystem* shapeSystem() const { return _shapeSystem; }

    /// On its next load the face gives its shape to the looks, instead of taking it from them.
    bool saveFaceLooks = false;
    bool bakeFaceLooks = true;

    // The rest

    /// The domain that the own character stands on; null for others.
    Domain* NowDomain() const;
    /// The creature that it moves like: its mount, or a person on foot.
    std::optional<BiologyList> BiologyListData() const override;
    /// Puts its name over its head.
    void UpdateHUD();
    /// Shows or hides what is over its head: its name.
    void ShowOwnHUD(bool show);
    /// Shows what it says in a bubble.
    void PlayerTalk(const ChatItemData& itemData);

    const std::array<Ref<PlayerPartEntity>, 12>& partLooks() const { return _partLooks; }
    PlayerPartEntity* rideLook() const { return _rideLook; }
    PlayerPartEntity* fishingRodLook() const { return _fishingRodLook; }

    bool isLoaded() const override;
    void SetPosition(Vector3 position) override;
    void SetShow(bool show) override;
    void SetCurrentAniName(const std::string& aniName) override;
    void PlayAnimation(const std::string& aniName, float fadeLength, float normalizedTime) override;
    void CalculateAttribute() override;

protected:
    void Created() override;
    void Start() override;
    void Update() override;
    void LateUpdate() override;
    void Destroyed() override;

private:
    PlayerPartEntity* AddPart();
    PlayerPartEntity* Part(eAvatarType type) const { return _partLooks[static_cast<std::size_t>(type)]; }
    void OnLoadPart(ObjectEntity& part);
    void OnUnloadPart(ObjectEntity& part);
    void LinkAllPart();
    void UnlinkAllPart();
    void ResetAvatarMaterial(const ObjectEntity& part) const;
    /// The first body, face and hair of that sex, and the first colour of each kind.
    void TakeFirstParts(std::int32_t sexType);
    void ResetComponent();
    void FollowDomain();
    bool IsRiding() const { return looks.Avatar.RideState; }

    static inline Ref<PlayerEntity> _mainPlayer;
    static inline bool _showHUD = true;

    std::array<Ref<PlayerPartEntity>, 12> _partLooks;
    Ref<PlayerPartEntity> _rideLook, _fishingRodLook;
    Ref<ShapeSystem> _shapeSystem;
    Ref<ObjectEntity> _hud;
    Ref<Domain> _nowDomain;
    bool _isWalking = false;
    float _autoRideTimer = -1;  // seconds run so far; below 0: not counting
};
