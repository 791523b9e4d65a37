/*
 * Offers what can be done with a tapped chat line: copy it, translate it or jump to the place that
 * it names. The item's own flags decide in `ShowTip` which of the buttons appear. A jump is
 * checked, confirmed if the map isn't open, and then raised as an event that carries `Close`
 * along.
 */
#include "social/chat/window/UIChatItemTip.h"

#include <cmath>

#include "data/StringReader.h"
#include "engine/system/Device.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/UIRect.h"
#include "events/BigMapEvents.h"
#include "events/ZOREvent.h"
#include "player/PlayerData.h"
#include "player/PlayerUnit.h"
#include "protocol/BigMapGrid.h"
#include "session/StateManager.h"
#include "social/chat/items/UIChatTalkItems.h"
#include "ui/dialog/UIHint.h"
#include "ui/dialog/UIPromptMessage.h"
#include "ui/widgets/UIGray.h"

COMPONENT(UIChatItemTip);

void UIChatItemTip::Bind(Binder& bind) {
    UIChatTip::Bind(bind);
    BIND_FIELDS(bind, BtnCopy, BtnTranslate, BtnJump, BtnImpeach);
    BIND_HANDLERS(bind, BtnClick_Copy, BtnClick_Translate, BtnClick_Jump);
}

void UIChatItemTip::ShowTip(UIChatItem& item, UIRect& target) {
    BtnTranslate->SetActive(false);
    BtnCopy->SetActive(item.showCopyTip);
    BtnJump->SetActive(item.showJumpTip);
    Graphic* jump = BtnJump->Get<Graphic>();
    // Greyed but still there: a tap leads to `BtnClick_Jump`, which tells the reason.
    UIGray::SetUIGray(jump, true, PlayerData::Of<PlayerUnit>().WhyNoMap() != 0);
    BtnImpeach->SetActive(item.showImpeachTip);
    Show(item, target);
}

void UIChatItemTip::SetPosition() {
    constexpr float gap = 2;
    // Added to the position that it already has: a menu 60 high moves by 60 / 2 + 2 = 32.
    RTrans().SetAnchoredPosition(RTrans().AnchoredPosition() + Vector2(0, RTrans().Size().y / 2 + gap));
}

void UIChatItemTip::BtnClick_Copy() {
    Device::SetClipboard(curChatItem->GetCopyMsg());
    Close();
}

void UIChatItemTip::BtnClick_Translate() {
    // The cast gives null for other kinds of items, and then the menu only closes.
    if (auto* talk = dynamic_cast<UIChatItemOtherTalk*>(curChatItem.Get())) talk->BtnClick_Translate();
    Close();
}

/// Of a region of the map. The text is another player's, and may say anything.
static bool IsCell(float place) {
    // 12 passes; 12.5, -1 and `width` itself don't, nor does NaN, which fails each comparison. The
    // callback's casts to integers rely on this.
    return place >= 0 && place < BigMapGrid::width && place == std::floor(place);
}

/// On the map the menu stays open while there is no way.
void UIChatItemTip::BtnClick_Jump() {
    constexpr std::int32_t title = 1810029, goThere = 1811284;
    if (UIPromptMessage::Refuse(PlayerData::Of<PlayerUnit>().WhyNoMap())) return;
    const Vector2 cell = line->vec2Value;
    // A bad place ends here without a word, and the menu stays open.
    if (!IsCell(cell.x) || !IsCell(cell.y)) return;
    if (StateManager::IsState<StateBigMap>()) return JumpToCoordinateCallback(cell);
    // The callback has its own copy of the cell, as the menu closes before the player answers.
    UIHint::ShowHint(HintType::YesNo, StringReader::GetString(title),
                     StringReader::GetString(goThere, line->stringValue1),
                     {this, [=, this] { JumpToCoordinateCallback(cell); }});
    Close();
}

void UIChatItemTip::JumpToCoordinateCallback(Vector2 cell) {
    ZOREvent::Raise(RequestJumpToCoordinate{
        static_cast<std::int32_t>(cell.x), static_cast<std::int32_t>(cell.y), {this, &UIChatItemTip::Close}});
}
