/*
 * Fills the name, level and experience of the chosen ride from the rows that UIPartnerData holds
 * and from the player's own record. It keeps no state, so it has to be called again after each
 * change.
 */
#include "partners/window/UIPartnerDeployBaseDetailTool.h"

#include "data/StringReader.h"
#include "engine/ui/controls/Slider.h"
#include "engine/ui/graphics/Text.h"
#include "partners/window/UIPartnerData.h"
#include "player/PlayerData.h"
#include "player/partners/PartnerService.h"
#include "ui/tips/TipOperate.h"

COMPONENT(UIPartnerDeployBaseDetailTool);

void UIPartnerDeployBaseDetailTool::Bind(Binder& bind) {
    BIND_FIELDS(bind, _nameText, _expText, _levelText, _levelMaxTag, _infoTip, _expSlider);
}

void UIPartnerDeployBaseDetailTool::deploy_ride(const UIPartnerData& nowData) {
    const auto& creature = nowData.select.biologyList;
    const auto* ride = nowData.selectPlayerPartnerData();
    _infoTip->object->SetActive(creature.has_value());
    // The tip depends on the creature row alone; without that row or the player's own ride, the
    // other parts keep what they showed before.
    if (!creature || !ride) return;

    const bool isGrown = PlayerData::Of<PartnerService>().rideData.CheckIsMaxLevel(*ride);
    const auto& growth = nowData.select.partnerListData;
    const std::int32_t needed = growth ? growth->LevelExp : 0;
    // A level that needs nothing counts as full, which also avoids dividing by zero; 30 of 120
    // gives 0.25.
    const float share = needed > 0 ? static_cast<float>(ride->Exp) / static_cast<float>(needed) : 1.0f;
    _levelText->SetText(std::to_string(ride->Level));
    // A fully grown ride fills the bar whatever its experience, and a missing growth row empties
    // it.
    _expSlider->SetValueQuietly(isGrown ? 1 : growth ? share : 0);
    _expText->SetText(StringReader::GetSomeOfAll(ride->Exp, needed));
    _expText->object->SetActive(!isGrown);
    _levelMaxTag->SetActive(isGrown);

    _nameText->SetText(StringReader::GetString(creature->BiologyNameId));
    _infoTip->UpdateTipData(TipType::Text_OnlyContent, "",
                            StringReader::GetString(creature->BiologyDescription));
}
