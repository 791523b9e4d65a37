/*
 * Clears a channel by switching its red point off, then raising OnClearChatChannelMsg.
 */
#include "social/PlayerChat.h"

#include "events/SocialEvents.h"
#include "events/ZOREvent.h"
#include "ui/badges/RedPointKinds.h"

void PlayerChat::ClearChannelChatMsg(ChannelType type) {
    RedPointChatItem::SetStatusForCall(type, false);
    ZOREvent::Raise(OnClearChatChannelMsg{type});
}
