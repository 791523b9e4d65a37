/*
 * Shows two kinds of short messages in one window. Stacked ones are clones of `sample` in `Group`,
 * listed in `_msgList` with the time at which they end; when that has passed, or newer ones need
 * the room, they move to `Ani` and play their exit. A message at a place reuses a single node and
 * waits in the static `_waiting` until the window is there to show it. `StayClearOf` moves both
 * containers of the stack below the places that others have registered.
 */
#include "ui/dialog/UIPromptMessage.h"

#include <algorithm>
#include <functional>
#include <utility>
#include <vector>

#include "data/StringReader.h"
#include "engine/core/time/Clock.h"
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
    constexpr std::size_t most = 3;
    // Told again, it begins anew.
    const auto same = std::ranges::find_if(_msgList, [&](const StackMsgData& one) {
        // The reference is checked first, as the node may have gone while its entry is still
        // listed.
        return one.objData && one.objData->showMsg->GetText() == msg;
    });
    if (same != _msgList.end()) {
        same->objData->object->Destroy();
        _msgList.erase(same);
    }
    Object* copy = sample->object->Clone(Group);
    auto* node = copy->Get<StackMsgNode>();
    node->showMsg->SetText(std::move(msg));
    copy->SetActive(true);
    Interface::LayoutNow(*Group);  // the next one may send it away before it is ever seen
    _msgList.push_back({node, Clock::Now() + SecondsToRead(*node->showMsg)});
    // The oldest go first, so a fourth message sends away the first. The newest stays even if it
    // alone is too wide, since the second condition needs more than one.
    while (_msgList.size() > most || (_msgList.size() > 1 && !HaveRoom()))
        RemoveOldMsg(_msgList.begin());
}

/// They stand side by side: a second row would cover the titles of tall windows.
bool UIPromptMessage::HaveRoom() const {
    constexpr float gap = 8;
    // Begins with one gap and adds another after each message: two that are 300 wide need 8 + 308
    // + 308 = 624.
    float width = gap;
    for (const StackMsgData& message : _msgList)
        if (message.objData) width += message.objData->object->Rect()->Size().x + gap;
    return width <= Interface::Root()->Rect()->Size().x;
}

/// By the room that it takes, which is the same in all languages.
float UIPromptMessage::SecondsToRead(const Text& message) const {
    constexpr float widthASecond = 200;
    // With a `waitingTime` of 2, a message 600 wide gets 3 seconds, and one 100 wide still gets 2.
    return std::max(waitingTime, message.PreferredSize().x / widthASecond);
}

void UIPromptMessage::RemoveOldMsg(std::vector<StackMsgData>::iterator message) {
    // Taken out before the erase, which invalidates the iterator.
    const Ref<StackMsgNode> old = message->objData;
    _msgList.erase(message);
    if (!old) return;
    // Under `Ani` it no longer counts as one of the `Group`, yet keeps its world position while it
    // leaves.
    old->object->SetParent(Ani, Object::Keep::World);
    old->Leave();
}

void UIPromptMessage::Update() {
    const auto read =
        std::ranges::find_if(_msgList, [](const StackMsgData& one) { return Clock::Now() > one.endTime; });
    // One message at most leaves in each update; others that are due follow in the next ones.
    if (read != _msgList.end()) RemoveOldMsg(read);
}

void StackMsgNode::Bind(Binder& bind) {
    BIND_FIELDS(bind, showMsg);
    BIND_HANDLERS(bind, OnfinishAni);
}

void StackMsgNode::Leave() {
    object->Get<Animator>()->Play("stackMsgNode");
}

namespace {

/// A place that somebody wants to be read.
struct Readable {
    Ref<const Component> who;
    Rect place;
};
// Never freed, so it can still be used while other statics are being destroyed.
auto& readable = *new std::vector<Readable>;  // the highest first

/// Just below the place, if it would cover that.
void MoveBelow(UIRect& messages, const Rect& place) {
    constexpr float gap = 8;
    const Rect now = messages.ScreenRect();
    // Only heights are compared, with y growing upwards. At a scale of 1, messages from 900 to 950
    // and a place from 920 to 1000 overlap: the shift is 950 - 920 = 30, and with the gap they go
    // down by 38, to a top of 912.
    if (now.y >= place.y + place.height || now.y + now.height <= place.y) return;
    const float shift =
        messages.ScreenToLocal({0, now.y + now.height}).y - messages.ScreenToLocal({0, place.y}).y;
    messages.SetAnchoredPosition(messages.AnchoredPosition() - Vector2(0, shift + gap));
}

}  // namespace

void UIPromptMessage::StayClearOf(const Component& who, Rect place) {
    constexpr float usualTop = -8;
    // Drops the caller's earlier place along with those of components that have gone, so each has
    // one entry at most. A place without height is not added again, which is how a caller
    // withdraws.
    std::erase_if(readable, [&](const Readable& one) { return !one.who || one.who.Get() == &who; });
    if (place.height > 0) readable.push_back({&who, place});
    // Going down from the highest matters: moved below one place, the messages may land on a lower
    // one, which is then still to be checked.
    std::ranges::sort(readable, std::greater(), [](const Readable& one) { return one.place.y; });
    auto* window = UIManager::GetUI<UIPromptMessage>();
    if (!window) return;
    for (Object* messages : {window->Group.Get(), window->Ani.Get()}) {
        // Starts from the usual place each time, so that the messages rise again once a place is
        // withdrawn.
        messages->Rect()->SetAnchoredPosition({0, usualTop});
        for (const Readable& one : readable)
            MoveBelow(*messages->Rect(), one.place);
    }
}

// Messages at a place

void UIPromptMessage::PositionMsg(std::string msg, eFlyObjPositionType posType, Vector3 position) {
    // Stored before the window is looked up: if it has yet to open, `OnUIFinishedProcesss` picks
    // the message up from here. A newer message replaces one that still waits.
    _waiting = {std::move(msg), posType, position};
    if (auto* window = UIManager::GetUI<UIPromptMessage>()) return window->startPositionMsg();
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

/// A button at the screen's edge has no room for it on both sides.
static void KeepOnScreen(Object& message, const Object& box) {
    constexpr float gap = 8;
    // The text has just been changed, and the size of the box is read right below.
    Interface::LayoutNow(message);
    // On a screen 1000 wide, a box of 300 may be (1000 - 300) / 2 - 8 = 342 off the middle to
    // either side. A box too wide for the screen gets 0 and stays in the middle.
    const float room = (Interface::Root()->Rect()->Size().x - box.Rect()->Size().x) / 2 - gap;
    Vector3 place = message.transform.LocalPosition();
    place.x = std::clamp(place.x, -std::max(room, 0.0f), std::max(room, 0.0f));
    message.transform.SetLocalPosition(place);
}

void UIPromptMessage::startPositionMsg() {
    if (!_waiting) return;
    // Emptied as it is read, so a message is shown once.
    const PositionMsgData message = *std::exchange(_waiting, std::nullopt);
    positionText->SetText(message.showMsg);
    // The middle of the screen remains the choice for a world position when there is no main
    // camera.
    Vector2 point = Interface::Root()->Rect()->Size() / 2.0f;
    if (message.msgPositionType == eFlyObjPositionType::UIObj)
        point = message.FromPosition;
    else if (const Camera* camera = Camera::Main())
        point = camera->WorldToScreen(message.FromPosition);
    UIManager::SetLocalPositionByScreen(positionMsg->object, point);
    positionMsg->object->SetActive(true);
    KeepOnScreen(*positionMsg->object, *positionText->object->Parent());
    // Longer texts slow the animation down: with a `waitingTime` of 2, a text 800 wide needs 4
    // seconds and plays at half speed.
    positionMsg->speed = waitingTime / SecondsToRead(*positionText);
    positionMsg->Play("PositionMsg");
}

void UIPromptMessage::positionMsgFinish() {
    positionMsg->object->SetActive(false);
}
