#pragma once

#include <string>
#include <vector>

#include "partners/window/UIPartnerPanel_Abstract.h"
#include "protocol/records/PartnerRecords.h"

class Text;
class UIPartnerAbilityItem;
class UIPartnerCommandItem;
class UIPartnerDeployBaseDetailTool;
class UIPartnerSkillItem;

/// What the chosen ride can do, and what it does: it is saddled, or settles in the village. Both are choices
/// until the window closes.
class UIPartnerPanel_Detail : public UIPartnerPanel_Abstract {
public:
    void onPartnerUIInit(UIPartnerNew& window) override;

    /// Saddles it, and takes the saddle off.
    void click_CommandBtn1();
    void click_CommandBtn2();

    void Bind(Binder& bind) override;

protected:
    void Shown() override;

private:
    void onChangePartnerTypeEvent();
    void onChangeSelectPartnerDataEvent();
    void ShowSkills(const Protocol::Data::PartnerData& ride);
    void ShowCommands(std::int32_t ride);
    bool WarnOfOverRent() const;
    bool settleVeto(bool isOn) const;
    void settleChanged(bool isOn);

    Ref<Object> _layoutGroup, commandBtn1, commandBtn2;
    Ref<Text> riderSpeedText;
    Ref<UIPartnerDeployBaseDetailTool> _baseDetail;
    std::vector<Ref<UIPartnerAbilityItem>> abilityViews;  // cargo, distance, speed
    std::vector<Ref<UIPartnerSkillItem>> skillItems;
    Ref<UIPartnerCommandItem> command1;
};
