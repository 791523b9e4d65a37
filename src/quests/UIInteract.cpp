/*
 * Opens the talk window whenever a RequestTalk is raised, handing on the speaker, the dialogue and
 * a copy of the creature's row if there is one.
 */
#include "quests/UIInteract.h"

#include "events/QuestEvents.h"
#include "events/ZOREvent.h"
#include "ui/UIManager.h"
#include "world/entities/BlockEntity.h"

static void OpenTalk(const RequestTalk& request) {
    UIManager::OpenUI<UIInteract>(request.Speaker, request.DialogGroup,
                                  request.Creature ? std::optional(*request.Creature) : std::nullopt);
}
// The registration runs while this variable is initialized; the comma expression only gives it a
// value.
[[maybe_unused]] static const bool listens = (ZOREvent::Register<RequestTalk>(&OpenTalk), true);
