/*
 * Keeps a menu beside a chat line while that line is shown. `Show` notes the row, its line and the
 * target; `Update` then checks them each frame and places the menu anew at intervals, or closes
 * it. Derived menus choose their side of the target in `SetPosition`.
 */
#include "social/chat/window/UIChatTip.h"

#include <algorithm>

#include "data/StringReader.h"
#include "engine/core/Log.h"
#include "engine/core/time/Clock.h"
#include "engine/ui/Interface.h"
#include "engine/ui/UIRect.h"
#include "engine/ui/graphics/RichText.h"
#include "events/ServiceEvents.h"
#include "events/ZOREvent.h"
#include "ui/dialog/UIHint.h"

void UIChatTip::Bind(Binder& bind) {
    BIND_HANDLERS(bind, Close, BtnClick_Impeach);
}

void UIChatTip::Show(UIChatItem& item, UIRect& target) {
    curChatItem = &item;
    line = item.data;
    targetTrans = &target;
    object->SetActive(true);
    Place();
}

void UIChatTip::Update() {
    // Rows are reused, so a row that is still shown may hold another line by now; its data is
    // compared as well.
    const bool isThere = curChatItem && curChatItem->object->IsShown() && curChatItem->data == line;
    if (!isThere || !targetTrans) return Close();
    curTime += Clock::Delta();
    if (curTime >= updateInterval) Place();
}

void UIChatTip::Place() {
    curTime = 0;
    Interface::LayoutNow(*object);
    object->transform.SetPosition(Target().object->transform.Position());
    SetPosition();

    const Rect menu = RTrans().ScreenRect(), screen = Interface::Root()->Rect()->ScreenRect();
    const Vector2 most(screen.width - menu.width, screen.height - menu.height);
    // Keeps the whole menu on the screen. At x 800, 300 wide on a screen of 1000, it is held at
    // 700, so it moves by -100. The inner `max` keeps the upper bound from falling below 0 when
    // the menu is larger than the screen, as `clamp` needs ordered bounds.
    const Vector2 place(std::clamp(menu.x, 0.0f, std::max(most.x, 0.0f)),
                        std::clamp(menu.y, 0.0f, std::max(most.y, 0.0f)));
    RTrans().SetAnchoredPosition(RTrans().AnchoredPosition() + place - Vector2(menu.x, menu.y));
}

void UIChatTip::BtnClick_Impeach() {
    constexpr std::int32_t title = 1810029, reportThem = 1811282;
    Log::Info("BtnClick_Impeach");
    UIHint::ShowHint(HintType::YesNo, StringReader::GetString(title),
                     StringReader::GetString(reportThem, RichText::Quote(line->data().strRoleName)),
                     {this, [said = line] { SendImpeachCallBack(said->data()); }});
    Close();
}

void UIChatTip::SendImpeachCallBack(const ChatItemData::ChatInfo& said) {
    ZOREvent::Raise(RequestReport{std::to_string(said.juxId), said.strRoleName, said.strContent});
}
