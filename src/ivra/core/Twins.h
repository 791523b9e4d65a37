#pragma once

#include <memory>
#include <vector>

#include "ivra/core/Twin.h"

/// The twins that live, from `NewComponent` to `ComponentOnDestroy`.
namespace twins {
const std::vector<std::unique_ptr<Twin>>& Live();
Twin* Make(const char* className);
void Remove(Twin* twin);
}  // namespace twins
