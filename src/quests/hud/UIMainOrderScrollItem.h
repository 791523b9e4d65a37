#pragma once

#include <memory>
#include <vector>

#include "engine/core/Binder.h"
#include "engine/core/life/Callback.h"

class AOrderModel;
class Image;
class Picture;
class Text;
class UIOrderInfoCondition;

/// An order in the list beside the village.
class UIMainOrderScrollItem : public Component {
public:
    /// `finish`: the player has all that it asks for.
    void Display(std::shared_ptr<AOrderModel> model, bool finish);
    std::shared_ptr<AOrderModel> orderModel;
    Callback<void(const AOrderModel&)> clicked;

    void Bind(Binder& bind) override;

private:
    void OnClicked();
    void DisplayConditions();

    Ref<Text> m_npcNameText;
    Ref<Picture> m_qualityRawImage;
    std::vector<Ref<UIOrderInfoCondition>> m_conditions;
    Ref<Image> m_bgImage;
    Ref<Object> m_moreTag;  // it asks for more than fits in
};
