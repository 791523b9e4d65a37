#pragma once

#include "engine/core/Binder.h"

class TipOperate;
class UIItemIcon;

namespace ConfirmBoxUI {

struct IconItemData;

/// One icon of a confirm page.
class IconItem : public Component {
public:
    void setData(const IconItemData& data);
    void Bind(Binder& bind) override;

private:
    Ref<UIItemIcon> _icon;
    Ref<TipOperate> _tip;
};

}  // namespace ConfirmBoxUI
