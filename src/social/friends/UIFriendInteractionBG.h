#pragma once

#include "ui/touch/InteractionEvent.h"

/// Behind the buttons for a player: a press beside the rows closes them.
class UIFriendInteractionBG : public InteractionEvent {
protected:
    bool IsRow(const Object& beneath) const override;
};
