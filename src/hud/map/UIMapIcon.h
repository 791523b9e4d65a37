#pragma once

#include <string>

#include "engine/core/Binder.h"
#include "engine/math/Rotation.h"

class Animator;
class Picture;

/// The kinds of marks on a local map, in the order of their containers.
enum class eMapIconType : std::int32_t { Player, Mission, Building, FarmLand, NPC, All };

/// The rows of `MapList` with their pictures.
enum class eMapIconPkey : std::int32_t {
    None = 62000000,
    Player,
    QuestAccept,
    QuestCheck,
    Harvest,
    Farm,
    Npc = 62000009,
    All
};

/// A mark on a map.
class UIMapIcon : public Component {
public:
    /// Shows the row's picture once it is there.
    void SetMapIconData(eMapIconPkey usePKey);
    /// Shows another picture.
    void SetPicture(std::string address);

    /// For a map that is zoomed in so far.
    void UpdateMapPosition(Vector3 objPos, float mapScale, float proportion);
    /// From 0, all of the map, to 1, as near as it goes.
    void UpdateMapScale(float ratio);
    /// Only the player's mark turns.
    void UpdateMapRotation(float direction);

    /// Its size at both ends of the zoom.
    Vector2 scaleRange{1, 1};

    void Bind(Binder& bind) override;

protected:
    void Update() override;

private:
    static constexpr float UPDATE_ANIMATOR_TIME = 0.0625f;

    Ref<Picture> IconImg;
    Ref<Animator> IconAnimator;  // stepped here, which is seldom enough for many marks
    float _refreshTime = 0;
    eMapIconPkey _iconPKey = eMapIconPkey::None;
};
