#include "ui/dialog/UIPromptMessage.h"

#include <utility>

#include "data/StringReader.h"
#include "engine/core/time/Clock.h"
#include "engine/core/time/Timers.h"
#include "engine/motion/Animator.h"
#include "engine/render/Camera.h"
#include "engine/ui/Interface.h"
#include "engine/ui/UIRect.h"
#include "engine/ui/graphics/Text.h"
#include "ui/UIManager.h"

COMPONENT(UIPromptMessage);
COMPONENT(StackMsgNode);

void UIPromptMessage::Bind(Binder& bind) {
    UIBase::Bind(bind);
    BIND_FIELDS(bind, Group, Ani, sample, positionMsg, positionText, waitingTime);
    BIND_HANDLERS(bind, positionMsgFinish);
}

// The stack

void UIPromptMessage::StackMsg(std::string msg) {
    if (auto* window = UIManager::GetUI<UIPromptMessage>()) window->AddStackMsg(std::move(msg));
}

void UIPromptMessage::StackMsg(std::int32_t pkey) {
    StackMsg(StringReader::GetStringEX(pkey));
}

bool UIPromptMessage::Refuse(std::int32_t why) {
    if (why > 0) StackMsg(why);
    return why != 0;
}

void UIPromptMessage::AddStackMsg(std::string msg) {
    Object* copy = sample->object->Clone(Group);
    auto* node = copy->Get<StackMsgNode>();
    node->showMsg->SetText(std::move(msg));
    copy->SetActive(true);
    Interface::LayoutNow(*Group);  // the next one may send it away before it is ever seen
    _msgList.push_back({node, Clock::Now()});
    if (_msgList.size() > 1) RemoveOldMsg();
}

void UIPromptMessage::RemoveOldMsg() {
    const Ref<StackMsgNode> oldest = _msgList.front().objData;
    _msgList.erase(_msgList.begin());
    if (!oldest) return;
    oldest->object->SetParent(Ani, Object::Keep::World);
    oldest->Leave();
}

void UIPromptMessage::Update() {
    if (!_msgList.empty() && Clock::Now() - _msgList.front().startTime > waitingTime) RemoveOldMsg();
}

void StackMsgNode::Bind(Binder& bind) {
    BIND_FIELDS(bind, showMsg);
    BIND_HANDLERS(bind, OnfinishAni);
}

void StackMsgNode::Start() {
    CallLater(Callback<void()>(this, &StackMsgNode::OnfinishAni), 1);
}

void StackMsgNode::Leave() {
    object->Get<Animator>()->Play("stackMsgNode");
}

// Messages at a place

void UIPromptMessage::PositionMsg(std::string msg, eFlyObjPositionType posType, Vector3 position) {
    PositionMsgData message{std::move(msg), posType, position};
    if (auto* window = UIManager::GetUI<UIPromptMessage>()) return window->ShowPositionMsg(message);
    _waiting = std::move(message);
    UIManager::OpenUI<UIPromptMessage>();
}

void UIPromptMessage::PositionMsg(std::int32_t pkey, eFlyObjPositionType posType, Vector3 position) {
    PositionMsg(StringReader::GetString(pkey), posType, position);
}

void UIPromptMessage::PositionMsg(std::string msg) {
    PositionMsg(std::move(msg), eFlyObjPositionType::UIObj, UIManager::Create().object->transform.Position());
}

void UIPromptMessage::PositionMsg(std::int32_t pkey) {
    PositionMsg(StringReader::GetString(pkey));
}

void UIPromptMessage::OnUIFinishedProcesss() {
    if (_waiting) ShowPositionMsg(*std::exchange(_waiting, std::nullopt));
}

void UIPromptMessage::ShowPositionMsg(const PositionMsgData& message) {
    _waiting.reset();
    positionText->SetText(message.showMsg);
    Vector2 point = Interface::Root()->Rect()->Size() / 2.0f;
    if (message.msgPositionType == eFlyObjPositionType::UIObj)
        point = message.FromPosition;
    else if (const Camera* camera = Camera::Main())
        point = camera->WorldToScreen(message.FromPosition);
    UIManager::SetLocalPositionByScreen(positionMsg->object, point);
    positionMsg->object->SetActive(true);
    positionMsg->Play("PositionMsg");
}

void UIPromptMessage::positionMsgFinish() {
    positionMsg->object->SetActive(false);
}
