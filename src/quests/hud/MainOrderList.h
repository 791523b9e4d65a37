#pragma once

#include <memory>

#include "engine/core/Panel.h"
#include "quests/hud/UIMainOrderScrollItem.h"
#include "ui/look/CloneList.h"

class AOrderModel;
class ScrollView;
class Text;

/// The orders in the list beside the village: first those that the player can deliver.
class MainOrderList : public Panel {
public:
    /// Lights the badge of orders while one can be delivered.
    static void updateOrderRedPoint();

    void Bind(Binder& bind) override;

protected:
    void Shown() override;

private:
    void DisplayOrderScrollItems();
    void CheckResetOrders() { DisplayOrderScrollItems(); }
    static void OnOrderItemClicked(const AOrderModel& order);

    Ref<ScrollView> m_view;
    CloneList<UIMainOrderScrollItem> m_orderPrototype;
    /// While the player's level has no orders yet: from which on there are some.
    Ref<Object> m_laterObj;
    Ref<Text> m_laterText;
};
