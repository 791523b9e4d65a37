/*
 * Turns the state of a villager's quests into a mark on the map: the state gives a row of MapList,
 * and the row names the picture for the icon. MiniMapNpcQuestData does this when it is made and
 * again with each update. An icon whose state has no mark is hidden, not destroyed.
 */
#include "world/hud/MapMarks.h"

#include "data/GameDataManager.h"
#include "data/rows/SystemRows.h"
#include "engine/core/Binder.h"
#include "engine/ui/UIRect.h"
#include "engine/ui/graphics/Picture.h"
#include "events/QuestEvents.h"
#include "ui/look/IconManager.h"

COMPONENT(UIMapIcon);

void UIMapIcon::Bind(Binder& bind) {
    BIND_FIELDS(bind, IconImg);
}

void UIMapIcon::SetMapIconData(std::int32_t usePKey) {
    if (const auto row = GameDataManager::GetData<MapList>(usePKey, Key::Full))
        IconManager::GetRawImageIcon(IconImg, row->MapIcon._String());
}

// A null icon is allowed: state and position are still kept, but nothing is drawn.
MiniMapNpcQuestData::MiniMapNpcQuestData(UIMapIcon* icon, const RequestUIMapDisplayIcon& event)
    : QuestObj(icon), QuestRectTransform(icon ? icon->object->Rect() : nullptr) {
    UpdateParameter(event);
}

/// The mark's row of `MapList`, or 0 when there is nothing to show.
static std::int32_t MarkOf(eNPCQuestState state) {
    switch (state) {
        case eNPCQuestState::AcceptOtherQuest:
        case eNPCQuestState::AcceptMainQuest:
            return 62000002;
        case eNPCQuestState::CompleteOther:
        case eNPCQuestState::CompleteMain:
            return 62000003;
        default:
            return 0;
    }
}

void MiniMapNpcQuestData::UpdateParameter(const RequestUIMapDisplayIcon& event) {
    QuestState = event.QuestState;
    Position = event.Position;
    if (!QuestObj) return;
    const std::int32_t mark = MarkOf(QuestState);
    // A mark of 0 hides the icon and leaves its picture as it was; CompleteMain gives 62000003,
    // which shows it with that row's picture.
    QuestObj->object->SetActive(mark != 0);
    if (mark) QuestObj->SetMapIconData(mark);
}
