#include "ui/confirm/IconItem.h"

#include "engine/ui/graphics/Text.h"
#include "ui/confirm/IconItemData.h"
#include "ui/look/AutoRawImage.h"
#include "ui/tips/TipOperate.h"

namespace ConfirmBoxUI {

COMPONENT(IconItem);

void IconItem::Bind(Binder& bind) {
    BIND_FIELDS(bind, _icon, _textBg, _text, _tip);
}

void IconItem::setData(const IconItemData& data) {
    _icon->Reload(data.iconName);
    _text->SetText(data.text);
    _textBg->SetActive(!data.text.empty());
    _tip->SetOn(data.tipData.has_value());
    if (data.tipData) data.tipData->UpdateTip(*_tip);
}

}  // namespace ConfirmBoxUI
