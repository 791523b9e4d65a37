#pragma once

#include "world/entities/ObjectEntity.h"

class BigMapFoggy;

/// Covers a piece of ground outside of all open regions.
class BigMapAreaOutside : public ObjectEntity {
public:
    void SetShow(bool show) override;

protected:
    void Attached() override;

private:
    Ref<BigMapFoggy> foggy;
};
