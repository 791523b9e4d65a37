#pragma once

#include <optional>

#include "data/rows/CreaturesRows.h"
#include "world/entities/BlockEntity.h"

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
};
