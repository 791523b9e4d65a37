#pragma once

#include "engine/core/Binder.h"

class AutoRawImage;
class Text;
class TipOperate;

namespace ConfirmBoxUI {

struct IconItemData;

/// One icon of a confirm page.
class IconItem : public Component {
public:
    void setData(const IconItemData& data);
    void Bind(Binder& bind) override;

private:
    Ref<AutoRawImage> _icon;
    Ref<Object> _textBg;
    Ref<Text> _text;
    Ref<TipOperate> _tip;
};

}  // namespace ConfirmBoxUI
