/*
 * Decides what lies over the list of lines: the menu of a line, the menu of its sender, or the
 * lock for players without a guild. Taps on items come in here and are passed to one of the two
 * menus if the item allows it. `SwitchChannel` reads `UIChat::CurChannel`, which therefore has to
 * be set before.
 */
#include "social/chat/window/UIChatPageBox.h"

#include "data/GameDataManager.h"
#include "data/StringReader.h"
#include "engine/ui/graphics/Text.h"
#include "player/PlayerData.h"
#include "player/PlayerProfile.h"
#include "player/guild/GuildData.h"
#include "social/chat/items/UIChatItem.h"
#include "social/chat/window/UIChat.h"
#include "social/chat/window/UIChatInteractTip.h"
#include "social/chat/window/UIChatItemTip.h"
#include "ui/UIManager.h"
#include "ui/dialog/UIPromptMessage.h"

COMPONENT(UIChatPageBox);

void UIChatPageBox::Bind(Binder& bind) {
    BIND_FIELDS(bind, GoLock, TxtLock, ChatItemTip, ChatInteractTip);
    BIND_HANDLERS(bind, BtnClick_JoinGuild);
}

void UIChatPageBox::SwitchChannel() {
    constexpr std::int32_t joinAGuild = 1810210;
    // Both menus belong to a line of the channel that is being left.
    ChatItemTip->Close();
    ChatInteractTip->Close();
    TxtLock->SetText(StringReader::GetString(joinAGuild));
    GoLock->SetActive(UIChat::CurChannel == ChannelType::Guild &&
                      PlayerData::Of<GuildData>().PlayerGuild.GuildID == 0);
}

void UIChatPageBox::BtnClick_SelectItem(UIChatItem& item, UIRect& rectTrans) {
    // The item itself says whether it has anything to offer in a menu.
    if (item.ShowTip()) ChatItemTip->ShowTip(item, rectTrans);
}

/// Neither the player nor the system can be invited or blocked.
void UIChatPageBox::BtnClick_SelectPlayerIcon(UIChatItem& item, UIRect& rectTrans) {
    const std::uint32_t sender = item.data->data().nPlayerId;
    // Either sign is enough: the type of the line, or a sender of 0.
    const bool isSystem = item.data->type == ChatItemType::SystemTalk || sender == 0;
    if (!isSystem && sender != OwnId()) ChatInteractTip->ShowTip(item, rectTrans);
}

void UIChatPageBox::BtnClick_JoinGuild() {
    constexpr std::int32_t leastLevel = 2000086, opensLater = 1900116;
    const std::int32_t level = GameDataManager::GetVariableInteger(leastLevel, 0);
    // The level itself is enough: if 10 is needed, 9 is told so and 10 gets the window.
    if (OwnLevel() < level) return UIPromptMessage::CenterMsg(StringReader::GetString(opensLater, level));
    UIManager::OpenUI("UIGuild_Create");
}
