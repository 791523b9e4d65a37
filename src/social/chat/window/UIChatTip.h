#pragma once

#include "engine/core/Binder.h"
#include "social/chat/items/UIChatItem.h"

/// A menu beside a line of the chat. It follows the line, and closes when that leaves the list.
class UIChatTip : public Component {
public:
    void Close() { object->SetActive(false); }
    void Bind(Binder& bind) override;

protected:
    void Show(UIChatItem& item, UIRect& targetTrans);
    /// Beside its target, whose place it has already.
    virtual void SetPosition() = 0;
    void Update() override;

    /// Reports whoever wrote the line, if the player means it.
    void BtnClick_Impeach();
    static void SendImpeachCallBack(const ChatItemData::ChatInfo& said);

    UIRect& RTrans() const { return *object->Rect(); }
    UIRect& Target() const { return *targetTrans; }
    /// The line that it was opened for: what is done is done to this one.
    UIChatItem::Line line;
    Ref<UIChatItem> curChatItem;

private:
    void Place();

    static constexpr float updateInterval = 0.2f;  // seconds
    float curTime = 0;
    Ref<UIRect> targetTrans;
};
