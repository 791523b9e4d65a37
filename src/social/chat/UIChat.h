#pragma once

#include "player/PlayerData.h"
#include "protocol/enums/SocialEnums.h"
#include "social/chat/PlayerChat.h"
#include "ui/UIBase.h"

/// The chat itself: all lines of a channel, and a field to write. There is no window for it yet.
class UIChat : public UIBase {
public:
    /// The channel that it shows, or will show when it opens next.
    static inline ChannelType CurChannel = ChannelType::World;

protected:
    // New lines of the channel on show light no badge. Who turns to another channel says so there, too.
    void RegisterEvent() override { PlayerData::Of<PlayerChat>().LookedAt = CurChannel; }
    void UnregisterEvent() override { PlayerData::Of<PlayerChat>().LookedAt.reset(); }
};
