#pragma once

#include "engine/core/Binder.h"

class Text;
class UIChatInteractTip;
class UIChatItem;
class UIChatItemTip;
class UIRect;

/// What lies over the chat's list: the menus of its lines, and what those read who have no guild.
class UIChatPageBox : public Component {
public:
    /// The window shows another channel.
    void SwitchChannel();

    /// The player has tapped a line, there, or the picture of its sender.
    void BtnClick_SelectItem(UIChatItem& item, UIRect& rectTrans);
    void BtnClick_SelectPlayerIcon(UIChatItem& item, UIRect& rectTrans);

    void Bind(Binder& bind) override;

private:
    void BtnClick_JoinGuild();

    Ref<Object> GoLock;
    Ref<Text> TxtLock;
    Ref<UIChatItemTip> ChatItemTip;
    Ref<UIChatInteractTip> ChatInteractTip;
};
