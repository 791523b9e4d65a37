#pragma once

#include "ui/touch/InteractionEvent.h"

/// Behind the buttons for a person: a press beside the rows closes them.
class GuildMemberInteractionEvent : public InteractionEvent {
protected:
    bool IsRow(const Object& beneath) const override;
};
