/*
 * Fills a panel with what a tapped cell asks for and brings, lays it over that cell and passes the
 * player's consent on to the galleon window. showTip keeps the cell in _data, from which the count
 * text and the send button read later. The panel is switched on and laid out before it is placed,
 * because its height decides how far it may go up or down.
 */
#include "bigmap/galleon/UIGalleonOrder_Tip.h"

#include "bigmap/galleon/UIGalleonOrder.h"
#include "bigmap/galleon/UIGalleonOrder_RewardInfo.h"
#include "data/StringReader.h"
#include "engine/ui/Interface.h"
#include "engine/ui/UIRect.h"
#include "engine/ui/graphics/Text.h"
#include "ui/look/AutoRawImage.h"

COMPONENT(UIGalleonOrder_Tip);

Signal<const ResData&>& UIGalleonOrder_Tip::OnShowTipEvent() {
    static auto& event = *new Signal<const ResData&>;
    return event;
}

void UIGalleonOrder_Tip::Bind(Binder& bind) {
    BIND_FIELDS(bind, _moveContent, _itemNameText, _itemIcon, _numText, _rewardItemSample);
    BIND_HANDLERS(bind, onClickMask, onClickBtn_send);
}

void UIGalleonOrder_Tip::showTip(UIGalleonOrder* galleonUi, const UIRect* view, const Cell& cell) {
    _galleonUi = galleonUi;
    // With no cell or no view the panel stays as it was, and _data still holds the earlier cell.
    if (!cell || !view) return;
    _data = cell;
    const ResData& asked = cell->resData();
    _itemNameText->SetText(asked.displayName());
    _itemIcon->Reload(asked.iconPath());
    ShowCount();
    _rewardItemSample.fill(cell->completeRewardDatas(), [](UIGalleonOrder_RewardItem& item,
                                                           const ResData& reward) { item.deploy(reward); });
    object->SetActive(true);
    PlaceOver(*view);
    OnShowTipEvent()(asked);
}

void UIGalleonOrder_Tip::ShowCount() {
    const ResData& asked = _data->resData();
    _numText->SetText(StringReader::GetOwnedOfNeeded(asked.playerOwneCount(), asked.count));
}

/// In the tapped cell's place, but within the window.
void UIGalleonOrder_Tip::PlaceOver(const UIRect& view) {
    // Texts and rewards have just changed, so the layout has to be renewed before the height is
    // read.
    Interface::LayoutNow(*object);
    Transform& panel = _moveContent->object->transform;
    panel.SetPosition(view.object->transform.Position());
    const Rect room = object->Rect()->LocalRect();
    const float half = _moveContent->LocalRect().height / 2;
    Vector3 place = panel.LocalPosition();
    // In a room from y -400 to 400, a panel 300 high at 350 would end at 500, so it goes down to
    // 250.
    if (place.y + half > room.y + room.height)
        place.y = room.y + room.height - half;
    else if (place.y - half < room.y)
        place.y = room.y + half;
    panel.SetLocalPosition(place);
    Interface::LayoutNow(*object);
}

void UIGalleonOrder_Tip::onClickBtn_send() {
    if (_data) _galleonUi->payOneMission(_data);
    object->SetActive(false);
}
