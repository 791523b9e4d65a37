#pragma once

#include <memory>

#include "engine/core/Binder.h"
#include "engine/core/life/Signal.h"
#include "ui/look/CloneList.h"

class AutoRawImage;
class PlayerGalleonOrderRequestItemData;
class ResData;
class Text;
class UIGalleonOrder;
class UIGalleonOrder_RewardItem;
class UIRect;

/// Lies over a tapped cell: the thing, how many the player has and needs, what loading it brings, and the
/// button that does it.
class UIGalleonOrder_Tip : public Component {
public:
    using Cell = std::shared_ptr<PlayerGalleonOrderRequestItemData>;

    void showTip(UIGalleonOrder* galleonUi, const UIRect* view, const Cell& cell);
    /// Told with the thing that is asked for.
    static Signal<const ResData&>& OnShowTipEvent();

    void Bind(Binder& bind) override;

private:
    void ShowCount();
    void PlaceOver(const UIRect& view);
    void onClickMask() { object->SetActive(false); }
    void onClickBtn_send();

    Ref<UIRect> _moveContent;
    Ref<Text> _itemNameText;
    Ref<AutoRawImage> _itemIcon;
    Ref<Text> _numText;
    CloneList<UIGalleonOrder_RewardItem> _rewardItemSample;
    Ref<UIGalleonOrder> _galleonUi;
    Cell _data;
};
