#pragma once

#include "engine/core/Component.h"
#include "quests/NpcQuestState.h"

class Picture;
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

/// A mark on a map, with the picture of a row of `MapList`.
class UIMapIcon : public Component {
public:
    void SetMapIconData(std::int32_t usePKey);
    void Bind(Binder& bind) override;

private:
    Ref<Picture> IconImg;
};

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
