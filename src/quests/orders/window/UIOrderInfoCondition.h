#pragma once

#include <optional>
#include <vector>

#include "data/resources/ResData.h"
#include "data/rows/ItemsRows.h"
#include "engine/core/Binder.h"

class AutoRawImage;
class Text;
class TipOperate;

/// One thing that an order asks for: its picture, how many the player has and needs, and a tick when that is
/// enough.
class UIOrderInfoCondition : public Component {
public:
    /// `HelpFinish`: it counts as fulfilled, whatever the player has.
    void Display(const ResData& resData, bool HelpFinish);
    /// The same for a `DropList` key. Throws when the tables don't know it, or its thing.
    void Display(std::int32_t pKeyDrop, bool HelpFinish);
    /// A tap tells what it is.
    void UpdateTipData();

    void Bind(Binder& bind) override;

private:
    void Show(bool HelpFinish);

    Ref<AutoRawImage> m_iconRawImage;
    Ref<Text> m_numText;  // may be missing
    Ref<Object> m_finishImage;
    Ref<TipOperate> m_tipOperate;
    std::optional<Itemlist> ItemData;
    std::int32_t ItemCount = 0;
};

/// All that an order asks for.
class UIOrderNeedInfo : public Component {
public:
    void DisplayConditions(const std::vector<ResData>& conditionDatas, bool helpFinish);
    void Bind(Binder& bind) override;

private:
    std::vector<Ref<UIOrderInfoCondition>> m_conditions;
};
