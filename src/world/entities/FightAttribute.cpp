/*
 * Copies speed, radius and view range from a creature's row; without a row the earlier values
 * stay.
 */
#include "world/entities/FightAttribute.h"

#include "data/rows/CreaturesRows.h"

void FightAttribute::LoadFromTable(const std::optional<BiologyList>& biologyList) {
    if (!biologyList) return;
    moveSpeed = biologyList->MoveSpeed;
    radius = biologyList->BiologyCollision;
    viewRange = biologyList->BiologyVision;
}
