/*
 * Offers the channels to which a place can be sent, keeps the place's parts until one is chosen,
 * and then hands both to `UIChat`. `Init` has to come before a choice, as it stores the parts.
 */
#include "social/chat/window/UIChatSelectChannelBox.h"

#include "player/PlayerData.h"
#include "player/guild/GuildData.h"
#include "social/chat/window/UIChat.h"

COMPONENT(UIChatSelectChannelBox);

void UIChatSelectChannelBox::Bind(Binder& bind) {
    BIND_FIELDS(bind, GoChannelItems);
    BIND_HANDLERS(bind, BtnClick_SelectChannel, BtnClick_CloseSelectChannel);
}

void UIChatSelectChannelBox::Init(std::vector<std::string> values) {
    const bool isMember = PlayerData::Of<GuildData>().PlayerGuild.GuildID != 0;
    // A guild id of 0 means no guild, and hides that button. `at` throws if the bound list has no
    // entry for the channel.
    GoChannelItems.at(static_cast<std::size_t>(ChannelType::Guild))->SetActive(isMember);
    keepChatItemDataValues = std::move(values);
}

void UIChatSelectChannelBox::BtnClick_SelectChannel(int type) {
    UIChat::instance()->SelectChannelAndSendMsg(ChannelType{type}, keepChatItemDataValues);
}
void UIChatSelectChannelBox::BtnClick_CloseSelectChannel() {
    UIChat::instance()->Close();
}
