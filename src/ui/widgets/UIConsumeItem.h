#pragma once

#include "data/resources/RowGroups.h"
#include "engine/core/Binder.h"

class AutoRawImage;
class Text;
class TipOperate;

/// One thing of a cost, with how many of it the player has and needs:
///
///     { "name": "cost", "template": "widgets/UIConsumeItem" }
///
///     cost->DisplayItem({itemPKey, 12});
///
/// It hears when the player has more or less of it.
/// In its window's file `"showPlayerNum": false` leaves out how many the player has.
class UIConsumeItem : public Component {
public:
    /// Gives how many the player has.
    std::uint32_t DisplayItem(ItemCount item);
    /// The same in halves: the picture with its tip, the numbers.
    void DisplayItemIcon();
    std::uint32_t DisplayItemInfo();

    void Bind(Binder& bind) override;

protected:
    void Created() override;

private:
    void OnBuyItemBtnClicked();

    Ref<AutoRawImage> m_iconRawImage;
    Ref<Text> m_requireText;
    Ref<Object> m_enoughObj, m_buyBtn;
    Ref<TipOperate> ConsumeTip;
    bool showPlayerNum = true;
    std::int32_t m_pKeyItem = 0, m_requireNum = 0;
};
