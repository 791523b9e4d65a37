// The set of land blocks has no rules yet.

#include "ivra/core/Twin.h"

namespace {

struct DBSetManager : Twin {};
TWIN(DBSetManager) {}

struct UIDomainblockSetC : Twin {};
TWIN(UIDomainblockSetC) {}

struct UIConsume2C : Twin {};
TWIN(UIConsume2C) {}

}  // namespace
