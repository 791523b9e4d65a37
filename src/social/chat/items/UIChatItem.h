#pragma once

#include <memory>
#include <string>

#include "engine/core/Binder.h"
#include "social/chat/ChatItemData.h"
#include "social/chat/items/BasePolymorphicPool.h"
#include "ui/lists/UIFreeInfiniteScroll.h"

class Picture;
class Text;

/// A line in the chat's window. It shows one line after the other, as the list needs it.
class UIChatItem : public IFreeInfiniteScrollItem, public IPoolObj {
public:
    using Line = std::shared_ptr<ChatItemData>;

    ChatItemType itemType{};
    /// The line on show. None before the first.
    Line data;

    // What the menu of a tapped line offers
    bool showCopyTip = false, showTranslateTip = false, showJumpTip = false, showImpeachTip = false;
    /// Any of these.
    bool ShowTip() const { return showCopyTip || showTranslateTip || showJumpTip || showImpeachTip; }
    /// What its copy has in it.
    virtual std::string GetCopyMsg() const { return data->msg; }

    void SetParent(Object& place) override;
    void SetInfo(int dataID) override;
    float GetHeight() const override;
    void OnRecycle() override;

    void Bind(Binder& bind) override;

protected:
    /// Another line comes: shows all of it that doesn't change.
    virtual void ShowLine() = 0;
    /// Shows the rest: at each look, before its height is measured.
    virtual void Refresh() {}

    void SetPlayerNameAndIcon();
    void SetPlayerNameAndIcon(const std::string& name, std::uint32_t vipLv, std::uint64_t timeStamp,
                              std::uint32_t lv, std::int32_t playerIcon);
    /// What says something, and is tapped.
    virtual UIRect& Bubble() const;
    /// In lines that fit its widest bubble.
    void ShowWrapped(const std::string& msg);

    void BtnClick_SelectItem();
    void BtnClick_SelectPlayerIcon();

    Ref<Text> TxtPlayerName, TxtVipLv, TxtTime, TxtPlayerLv, TextMsg;
    Ref<Object> ImgVip;
    Ref<Picture> ImgPlayerIcon;
    Ref<UIRect> TalkRectTrans;  // name and bubble, as high as the line
    float textWidth = 400;      // at most
};
