#include "social/chat/ShowInfo_ChatBox.h"

#include "data/GameDataManager.h"
#include "engine/core/time/Clock.h"
#include "events/RegEvent.h"
#include "events/SocialEvents.h"
#include "social/chat/UIChatPop.h"
#include "world/control/taps/PointClick_Creatures.h"
#include "world/entities/Inhabitants.h"
#include "world/entities/players/PlayerEntity.h"
#include "world/labels/ShowInfoLinkObj.h"

COMPONENT(ShowInfo_ChatBox);

/// What is said in the village stands over its speaker.
static void EventAddChatMsg(const OnAddChatMsg& said) {
    if (!Inhabitants::players || said.Channel != ChannelType::Villiage || !said.IsNew) return;
    const auto id = said.chatItemData->data().nPlayerId;
    if (auto* speaker = dynamic_cast<PlayerEntity*>(Inhabitants::players->FindEntity(id)))
        speaker->PlayerTalk(*said.chatItemData);
}
static const RegEvent listener = &EventAddChatMsg;

void PlayerEntity::PlayerTalk(const ChatItemData& itemData) {
    object->GetOrAdd<ShowInfo_ChatBox>()->ShowPop(itemData);
}

void ShowInfo_ChatBox::Start() {
    constexpr std::int32_t height = 2000026;  // in hundredths
    _offset3D = {0, static_cast<float>(GameDataManager::GetVariableInteger(height, 0)) / 100, 0};
    ShowInfoBase::Start();
}

void ShowInfo_ChatBox::OnLink() {
    _chatPop = LinkUIObj->object->GetBelow<UIChatPop>(true);
    remainTime = 0;  // the widget still has somebody else's line
}

void ShowInfo_ChatBox::ckickBtn(int) {
    if (auto* speaker = object->Get<PointClick_Players>()) speaker->OnObjectClick();
}

/// Also behind the camera: what was said there is over when the speaker comes into sight.
void ShowInfo_ChatBox::LateUpdate() {
    if (LinkUIObj && !waitShowDataQueue.empty())
        ShowNext();
    else if (remainTime > 0)
        remainTime -= Clock::Delta();
    ShowInfoBase::LateUpdate();
}

void ShowInfo_ChatBox::ShowNext() {
    const ChatItemData line = std::move(waitShowDataQueue.front());
    waitShowDataQueue.pop_front();
    if (!_chatPop) return;
    if (line.msgType == ChatMsgType::Sticker)
        _chatPop->ShowSticker(line.intValue1);
    else if (line.msgType == ChatMsgType::Text)
        _chatPop->ShowMsg(line.msg);
    else
        return;  // a bubble can't show it
    remainTime = 3;
}
