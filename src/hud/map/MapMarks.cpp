/*
 * Picks the picture for a villager's quest state and keeps the icon to it. The constructor goes
 * through UpdateParameter just as later events do, so a new mark and a changed one follow the same
 * rule.
 */
#include "hud/map/MapMarks.h"

#include "engine/ui/UIRect.h"
#include "events/QuestEvents.h"

MiniMapNpcQuestData::MiniMapNpcQuestData(UIMapIcon* icon, const RequestUIMapDisplayIcon& event)
    : QuestObj(icon), QuestRectTransform(icon ? icon->object->Rect() : nullptr) {
    UpdateParameter(event);
}

std::optional<eMapIconPkey> QuestMarkOf(eNPCQuestState state) {
    switch (state) {
        case eNPCQuestState::AcceptOtherQuest:
        case eNPCQuestState::AcceptMainQuest:
            return eMapIconPkey::QuestAccept;
        case eNPCQuestState::CompleteOther:
        case eNPCQuestState::CompleteMain:
            return eMapIconPkey::QuestCheck;
        default:
            return std::nullopt;
    }
}

void MiniMapNpcQuestData::UpdateParameter(const RequestUIMapDisplayIcon& event) {
    QuestState = event.QuestState;
    Position = event.Position;
    // State and position are stored even without an icon, as the large map reads them too.
    if (!QuestObj) return;
    const auto mark = QuestMarkOf(QuestState);
    // A state with nothing to show only hides the icon, so a later one can bring it back.
    QuestObj->object->SetActive(mark.has_value());
    if (mark) QuestObj->SetMapIconData(*mark);
}
