#pragma once

#include <optional>
#include <vector>

#include "data/rows/ItemsRows.h"
#include "engine/core/Binder.h"
#include "engine/input/Pointer.h"

class AutoRawImage;
class Text;

/// Something to eat, and how much a partner likes it: 0 to 3.
struct ItemFoodData {
    Itemlist item;
    int favoriteLevel = 0;
};

/// The picture of a food, which can be dragged. Pressing it tells what it is.
class UIPartnerItem_FoodIcon : public Component, public TakesPointerDown, public TakesPointerUp {
public:
    void setData(const Itemlist& item);

    void PointerDown(PointerEvent& event) override;
    void PointerUp(PointerEvent&) override { CloseTip(); }
    void Bind(Binder& bind) override;

protected:
    void Disabled() override { CloseTip(); }

private:
    static void CloseTip();

    Ref<AutoRawImage> _icon;
    std::int32_t _item = 0;
    static inline bool _ShowingTip = false;
};

/// A food on the feed page.
class UIPartnerItem_Food : public Component {
public:
    std::optional<ItemFoodData> foodData;

    /// None leaves the place empty.
    void setData(std::optional<ItemFoodData> itemFoodData);
    Object* iconGo() const { return _icon->object; }

    void Bind(Binder& bind) override;

private:
    Ref<UIPartnerItem_FoodIcon> _icon;
    Ref<Text> _num;
    std::vector<Ref<Object>> _harts;
};
