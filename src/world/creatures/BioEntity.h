#pragma once

#include <optional>

#include "data/rows/CreaturesRows.h"
#include "world/entities/BlockEntity.h"

class ShowInfo_Other;

/// A creature: its model, its pace and what it does by itself come from a row of `BiologyList`.
class BioEntity : public BlockEntity {
public:
    std::optional<BiologyList> biologyList;
    /// What it does by itself; 0: what its row says.
    std::int32_t BiologyAiGroup = 0;

    /// Becomes what its row says, with another model or with the one that it has. False without a row.
    virtual bool LoadFromData(bool loadModel);

    std::optional<BiologyList> BiologyListData() const override { return biologyList; }
    void CalculateAttribute() override { fightAttribute.LoadFromTable(biologyList); }
    void FinishInteract() override;
    bool IsForceShow() const override;

protected:
    /// Finds `talkInfo` in the model that has come, and makes a tap on it one on the creature.
    void FindTalkInfo();

    Ref<ShowInfo_Other> talkInfo;  // the bubble to talk to it
};
