/*
 * Sets up a creature from its row of data and connects its talk label with the tap handler.
 * LoadFromData needs biologyList; without it nothing is changed and the result is false.
 */
#include "world/creatures/BioEntity.h"

#include "data/AddressReader.h"
#include "ui/look/AutoRawImage.h"
#include "world/AiComponent.h"
#include "world/control/taps/IObjectPointCLick.h"
#include "world/labels/ShowInfoKinds.h"

COMPONENT(BioEntity);

bool BioEntity::LoadFromData(bool loadModel) {
    if (!biologyList) return false;
    if (loadModel) Load(biologyList->BiologyModel._String());
    // A group set beforehand wins: 7 stays 7 whatever the row says. If both are 0, the AI is
    // neither loaded nor enabled.
    if (BiologyAiGroup == 0) BiologyAiGroup = biologyList->BiologyAiGroup;
    if (BiologyAiGroup != 0) {
        aiComponent()->Load(BiologyAiGroup);
        SetAiEnable(true);
    }
    CalculateAttribute();
    return true;
}

void BioEntity::FinishInteract() {
    aiComponent()->FinishlInteract();
}

void BioEntity::FindTalkInfo() {
    talkInfo = object->GetBelow<ShowInfo_Other>(true);
    if (!talkInfo) return;
    talkInfo->isForceShow = false;
    talkInfo->onLink = {this, [this] {
                            constexpr std::int32_t talkIcon = 106;
                            if (auto* icon = talkInfo->LinkUIObj->object->GetBelow<AutoRawImage>(true))
                                icon->Reload(AddressReader::GetAddress(talkIcon));
                        }};
    // The handler is looked up at the press, so it may register itself after this has run.
    talkInfo->onClickBtn = {this, [this](int) {
                                if (objectPointCLick) objectPointCLick->OnObjectClick();
                            }};
}

bool BioEntity::IsForceShow() const {
    return talkInfo && talkInfo->isForceShow;
}
