/*
 * Fills one icon of a confirm page with its picture, text and tip.
 */
#include "ui/confirm/IconItem.h"

#include "ui/confirm/IconItemData.h"
#include "ui/tips/TipOperate.h"
#include "ui/widgets/UIItemIcon.h"

namespace ConfirmBoxUI {

COMPONENT(IconItem);

void IconItem::Bind(Binder& bind) {
    BIND_FIELDS(bind, _icon, _tip);
}

void IconItem::setData(const IconItemData& data) {
    _icon->ShowPicture(data.iconName);
    _icon->ShowText(data.text);
    // Switched off without tip data, so a reused icon doesn't show its former tip.
    _tip->SetOn(data.tipData.has_value());
    if (data.tipData) data.tipData->UpdateTip(*_tip);
}

}  // namespace ConfirmBoxUI
