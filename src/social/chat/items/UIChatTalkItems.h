/*
 * Defines the chat's plain lines: each kind sets in its constructor what the menu of a tapped line
 * offers, and overrides how a line is filled, measured, copied or tapped where the common way
 * doesn't fit.
 */
#pragma once

#include "social/chat/items/UIChatItem.h"

// Lines that only say something.

/// The player's text or sticker.
class UIChatItemMeTalk : public UIChatItem {
public:
    UIChatItemMeTalk() { showCopyTip = true; }
    std::string GetCopyMsg() const override;
    float GetHeight() const override;
    void Bind(Binder& bind) override;

protected:
    void ShowLine() override;
    void SetMsgAndSticker(bool isSticker, const std::string& msg, std::int32_t stickerId);

private:
    UIRect& Bubble() const override;

    static constexpr float StickerStateHeight = 165;

    Ref<Picture> RawImageSticker;
    Ref<Object> TalkImage;  // the bubble
    bool isSticker = false;
};

class UIChatItemOtherTalk : public UIChatItemMeTalk {
public:
    // The base's constructor has run before, so copying is offered too.
    UIChatItemOtherTalk() { showTranslateTip = showImpeachTip = true; }
    void BtnClick_Translate();
};

class UIChatItemSystemTalk : public UIChatItem {
public:
    UIChatItemSystemTalk() { showCopyTip = true; }

protected:
    void ShowLine() override;
};

/// Somebody has another VIP level.
class UIChatItemVipInform : public UIChatItem {
public:
    UIChatItemVipInform() { showCopyTip = true; }
    std::string GetCopyMsg() const override { return {}; }
    float GetHeight() const override { return 43; }

protected:
    void ShowLine() override;
    // Its ShowLine leaves TextMsg alone, so the whole line serves as the bubble.
    UIRect& Bubble() const override { return *TalkRectTrans; }
};
