#pragma once

#include <deque>

#include "social/chat/ChatItemData.h"
#include "world/labels/ShowInfoBase.h"

class UIChatPop;

/// The bubble over a character that speaks.
class ShowInfo_ChatBox : public ShowInfoBase {
public:
    ShowInfo_ChatBox() : ShowInfoBase(ShowInfoType::ShowInfo_ChatBox) {}

    /// Shows a text or a sticker for three seconds, or until the next one.
    void ShowPop(const ChatItemData& itemData) { waitShowDataQueue.push_back(itemData); }

    void ckickBtn(int idx) override;

protected:
    void Start() override;
    void LateUpdate() override;

private:
    void OnLink() override;
    bool IsWanted() override { return remainTime > 0; }
    void ShowNext();

    Ref<UIChatPop> _chatPop;
    std::deque<ChatItemData> waitShowDataQueue;
    float remainTime = 0;
};
