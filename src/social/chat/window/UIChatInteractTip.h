#pragma once

#include "social/chat/window/UIChatTip.h"

/// The menu of a tapped sender: what can be done with that player.
class UIChatInteractTip : public UIChatTip {
public:
    void ShowTip(UIChatItem& item, UIRect& targetTrans);
    void Bind(Binder& bind) override;

private:
    const ChatItemData::ChatInfo& chatInfo() const { return line->data(); }
    void SetPosition() override;

    void BtnClick_Info();
    void BtnClick_Visit();
    void BtnClick_InviteGuild();
    void BtnClick_AddFriend();
    void BtnClick_AddBlack();
    static void SendAddBlackCallBack(std::uint32_t sender);

    Ref<Object> BtnInfo, BtnVisit, BtnInviteGuild, BtnAddFriend, BtnAddBlack, BtnImpeach;
};
