#include "world/creatures/BioEntity.h"

#include "world/AiComponent.h"

COMPONENT(BioEntity);

bool BioEntity::LoadFromData(bool loadModel) {
    if (!biologyList) return false;
    if (loadModel) Load(biologyList->BiologyModel._String());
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
