/*
 * Runs the guild channel's button for asking for help, and a second button that leads through the
 * open requests among the chat lines. The first has three states, which `SetRequestState` works
 * out from `GuildHelp` and a tap reads back from `curState`. The second is fed by `AddChatMsg` as
 * lines come in and starts anew with `SetRequestLocation` when the channel changes.
 */
#include "social/chat/window/UIChatRequest.h"

#include <vector>

#include "engine/ui/graphics/Text.h"
#include "events/GuildEvents.h"
#include "events/ZOREvent.h"
#include "player/PlayerData.h"
#include "player/guild/GuildHelp.h"
#include "session/TimeComponent.h"
#include "session/clock/Countdown.h"
#include "social/chat/window/UIChat.h"
#include "ui/UIManager.h"
#include "ui/badges/RedPointKinds.h"
#include "ui/dialog/UIPromptMessage.h"

COMPONENT(UIChatRequest);

void UIChatRequest::Bind(Binder& bind) {
    BIND_FIELDS(bind, BtnRequest, GoRequestCan, GoRequesting, GoRedPoint, GoRequestLocate, TextRequestCD,
                TextRequestLocate);
    BIND_HANDLERS(bind, BtnClick_Request, BtnClick_LocateRequest);
}

void UIChatRequest::Init() {
    RedPointChatHelp::Light(ChannelType::Guild, GoRedPoint);
}

void UIChatRequest::SetActive(bool active) {
    BtnRequest->SetActive(active);
    GoRequestLocate->SetActive(active && locateCount != 0);
    if (!active) return _isActive.reset();
    // `_isActive` is the owner of both registrations, so calling this again while active doesn't
    // register twice; the state below is worked out anew each time.
    if (!_isActive) {
        _isActive = std::make_unique<Tracked>();
        ZOREvent::Register<OnHelpDataRemove>(_isActive.get(), [this] { Event_OnHelpFinish(); });
        ZOREvent::Register<OnHelpDataCreate>(_isActive.get(), [this] { Event_OnHelpCreate(); });
    }
    SetRequestState();
}

// Asking

void UIChatRequest::SetRequestState() {
    const auto& help = PlayerData::Of<GuildHelp>();
    // The end itself still belongs to the wait: with an end of 500, a server time of 500 has to
    // wait and 501 doesn't.
    const bool hasToWait = help.requestGuildDataCDEndTime >= TimeComponent::GetServerTime();
    // Stopped before any state is chosen, or a countdown from before could end later and call
    // `SetStateRequest` over the new state.
    Countdown::Stop(TextRequestCD);
    // The player's own open request goes before the wait.
    if (help.SelfGuildHelpData()) return SetStateReceive();
    hasToWait ? SetStateCD() : SetStateRequest();
}

void UIChatRequest::SetStateCD() {
    ShowState(RequestState::CD);
    Countdown::Show(TextRequestCD, PlayerData::Of<GuildHelp>().requestGuildDataCDEndTime,
                    {this, &UIChatRequest::SetStateRequest});
}

void UIChatRequest::ShowState(RequestState state) {
    curState = state;
    GoRequestCan->SetActive(state == RequestState::Request);
    GoRequesting->SetActive(state == RequestState::Receive);
    TextRequestCD->object->SetActive(state == RequestState::CD);
}

void UIChatRequest::BtnClick_Request() {
    constexpr std::int32_t notLongAgo = 1900152;
    if (curState == RequestState::CD) UIPromptMessage::CenterMsg(notLongAgo);
    if (curState == RequestState::Receive) UIManager::OpenUI("UIConfirmList");
    if (curState == RequestState::Request) UIManager::OpenUI("UIRequestList");
}

// Finding

void UIChatRequest::SetRequestLocation() {
    locateCount = locateIndex = 0;
    GoRequestLocate->SetActive(false);
}

void UIChatRequest::AddChatMsg(const ChatItemData& itemData) {
    // Only requests for crops count, open or not; the tap sorts out the closed ones.
    if (itemData.msgType != ChatMsgType::Help_Crops) return;
    ++locateCount;
    GoRequestLocate->SetActive(true);
    TextRequestLocate->SetText(std::to_string(locateCount));
}

/// Others may have been closed since they were counted.
void UIChatRequest::BtnClick_LocateRequest() {
    UIChat& window = *UIChat::instance();
    // The mark of the last find goes first, so that no two lines are marked, even if nothing is
    // found below.
    if (const auto last = std::exchange(lastLocateItem, nullptr)) {
        last->select = false;
        window.UpdateItem(last->dataID);
    }
    // Gathered anew with each tap, from the back of `Lines()`, so the newest comes first.
    std::vector<UIChat::Line> open;
    for (auto line = window.Lines().rbegin(); line != window.Lines().rend(); ++line)
        if ((*line)->msgType == ChatMsgType::Help_Crops && (*line)->CheckItemDataValid())
            open.push_back(*line);
    if (open.empty()) return;
    // With three open requests the fourth tap is back at the newest. It also catches a list that
    // has shrunk: an index of 2 with two left becomes 0.
    if (locateIndex >= open.size()) locateIndex = 0;
    const UIChat::Line& found = open[locateIndex];
    // Without a place in the list nothing is marked and the index stays, so the next tap tries the
    // same position.
    if (!window.LocateMsg(found->dataID)) return;
    found->select = true;
    window.UpdateItem(found->dataID);
    lastLocateItem = found;
    ++locateIndex;
}
