// Exchanges have no rules yet.

#include "ivra/core/Twin.h"

namespace {

struct ExchangeManager : Twin {};
TWIN(ExchangeManager) {}

}  // namespace
