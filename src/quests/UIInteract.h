#pragma once

#include <optional>

#include "data/rows/CreaturesRows.h"
#include "ui/UIBase.h"

class BlockEntity;

/// Where villagers talk with the player. There are no talks yet.
class UIInteract : public UIBase {
public:
    void Open(Ref<BlockEntity> /*entity*/, std::int32_t /*dialogGroup*/,
              std::optional<BiologyList> /*data*/) {}
};
