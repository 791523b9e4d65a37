#include "quests/NativeQuestManager.h"

COMPONENT(NativeQuestManager);
