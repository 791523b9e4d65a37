#pragma once

#include "data/rows/ProductionRows.h"
#include "protocol/records/farm/AnimalRecords.h"
#include "world/creatures/BioEntity.h"

/// An animal that lives in one of the player's animal houses and walks about near it. When its contract has
/// ended it goes away by itself.
class AnimalEntity : public BioEntity {
public:
    std::optional<AnimalData> animalData;
    std::optional<AnimalList> animalList;  // its row

    /// Becomes what `animalData` says. False without a row, and while its house isn't there.
    bool LoadFromData(bool loadModel) override;
    /// Its contract has ended.
    void ProductComplete() override;
    /// Shows its bubble when the player is near and it may be talked to, at home only.
    bool ForceShow(bool b) override;

protected:
    void Start() override;

private:
    void OnFinishLoadModel(ObjectEntity& entity);
};
