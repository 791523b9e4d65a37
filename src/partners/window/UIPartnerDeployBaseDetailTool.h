#pragma once

#include "engine/core/Binder.h"

class Slider;
class Text;
class TipOperate;
class UIPartnerData;

/// How the chosen ride is called, and how far it has grown.
class UIPartnerDeployBaseDetailTool : public Component {
public:
    void deploy_ride(const UIPartnerData& nowData);

    void Bind(Binder& bind) override;

private:
    Ref<Text> _nameText, _expText, _levelText;
    Ref<Object> _levelMaxTag;
    Ref<TipOperate> _infoTip;
    Ref<Slider> _expSlider;
};
