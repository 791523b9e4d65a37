#include "player/progress/UITalent.h"

#include "events/PlayerEvents.h"
#include "events/RegEvent.h"

static const RegEvent listener = +[](const OnProfessionsChanged&) { UITalent::UpdateUI(); };
