#pragma once

#include <cstdint>
#include <memory>

#include "engine/core/Binder.h"

class ChatItemData;
class Text;

/// In the guild's channel: asks the guild for things, and leads from one open request to the next.
class UIChatRequest : public Component {
public:
    void Init();
    void SetActive(bool active);
    /// Another channel is on show: its requests are counted anew.
    void SetRequestLocation();
    void AddChatMsg(const ChatItemData& itemData);

    void Bind(Binder& bind) override;

private:
    enum class RequestState : std::int32_t { Null, Request, Receive, CD };

    void SetRequestState();
    void SetStateRequest() { ShowState(RequestState::Request); }
    void SetStateReceive() { ShowState(RequestState::Receive); }
    void SetStateCD();
    void ShowState(RequestState state);
    void Event_OnHelpFinish() { SetRequestState(); }
    void Event_OnHelpCreate() { SetRequestState(); }
    void BtnClick_Request();
    void BtnClick_LocateRequest();

    Ref<Object> BtnRequest, GoRequestCan, GoRequesting, GoRedPoint, GoRequestLocate;
    Ref<Text> TextRequestCD, TextRequestLocate;

    RequestState curState = RequestState::Null;
    std::unique_ptr<Tracked> _isActive;  // it hears of the player's own request meanwhile
    std::size_t locateCount = 0;         // requests that came since the channel is on show
    std::size_t locateIndex = 0;         // the next to show, from the newest on
    std::shared_ptr<ChatItemData> lastLocateItem;
};
