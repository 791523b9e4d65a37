#pragma once

#include "protocol/enums/SocialEnums.h"
#include "ui/UIBase.h"

/// The chat itself: all lines of a channel, and a field to write. There is no window for it yet.
class UIChat : public UIBase {
public:
    /// The channel that it shows, or will show when it opens next.
    static inline ChannelType CurChannel = ChannelType::World;
};
