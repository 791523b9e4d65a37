#pragma once

#include <optional>

#include "hud/map/UIMapIcon.h"
#include "protocol/enums/quests/NpcQuestState.h"

class UIRect;
struct RequestUIMapDisplayIcon;

/// A building on the small map.
struct MapIconData {
    void UpdateData(Vector3 scenePos, bool showIcon) { *this = {scenePos, showIcon}; }
    void UpdatePosition(Vector3 scenePos) { ScenePos = scenePos; }
    void UpdateShowIcon(bool showIcon) { ShowIcon = showIcon; }

    Vector3 ScenePos{0, 0, 0};
    bool ShowIcon = false;
};

/// What marks a villager with quests in that state; none when there is nothing to show.
std::optional<eMapIconPkey> QuestMarkOf(eNPCQuestState state);

/// What a villager has for the player, on the small map. It has its mark while there is something.
class MiniMapNpcQuestData {
public:
    MiniMapNpcQuestData(UIMapIcon* icon, const RequestUIMapDisplayIcon& event);
    void UpdateParameter(const RequestUIMapDisplayIcon& event);

    Ref<UIMapIcon> QuestObj;
    Ref<UIRect> QuestRectTransform;  // the mark's; the map moves it
    eNPCQuestState QuestState = eNPCQuestState::None;
    Vector3 Position{0, 0, 0};
};
