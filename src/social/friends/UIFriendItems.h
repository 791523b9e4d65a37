#pragma once

#include <cstdint>

#include "engine/core/Binder.h"
#include "engine/input/Pointer.h"
#include "ui/widgets/TeachMarkItemInterface.h"

class Graphic;
class MeishiData;
class Picture;
class Text;

// The rows of the friends' window.

/// A player: picture, level, name, VIP. A tap opens the buttons for them.
class UIFriendBaseItem : public Component, public TakesClick, public TeachMarkItemInterface {
public:
    virtual void UpdateItem(const MeishiData& player) { updateBaseItem(player); }
    std::uint32_t TargetID() const { return _targetID; }
    const std::string& TargetName() const;
    std::int32_t GetPKey() const override { return static_cast<std::int32_t>(_targetID); }

    void Click(PointerEvent&) override;
    void Bind(Binder& bind) override;

protected:
    /// What all rows show.
    void updateBaseItem(const MeishiData& player);
    /// When they were there last, with a grey picture; nothing for somebody who is online.
    void ShowLastTime(Text& text, const MeishiData& player);

private:
    Ref<Picture> PlayerIcon;
    Ref<Text> Level, Name, VipLevelText;
    Ref<Object> VipObj;
    std::uint32_t _targetID = 0;
};

/// Also whether they need help, and gifts of energy.
class UIFriendListItem : public UIFriendBaseItem {
public:
    void UpdateItem(const MeishiData& player) override;
    void Bind(Binder& bind) override;

private:
    void BtnClick_SendPt();
    void BtnClick_TakePt();

    Ref<Text> LastOnline;
    Ref<Graphic> HelpImage;
    Ref<Object> AlreadySentPtObj, CanSendPtObj, TakePtGiftObj;
};

class UIFriendInviteSendItem : public UIFriendBaseItem {
public:
    void Bind(Binder& bind) override;

private:
    void BtnClick_InviteCancel();
};

class UIFriendInviteRecvItem : public UIFriendBaseItem {
public:
    void Bind(Binder& bind) override;

private:
    void BtnClick_AcceptRecv();
    void BtnClick_RefuseRecv();
};

class UIFriendBlackItem : public UIFriendBaseItem {
public:
    void Bind(Binder& bind) override;

private:
    void BtnClick_CancelBlack();
};

class UIFriendVisitorItem : public UIFriendBaseItem {
public:
    void UpdateItem(const MeishiData& player) override;
    void Bind(Binder& bind) override;

private:
    Ref<Text> LastVisitorOnline;
};
