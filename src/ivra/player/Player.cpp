/*
 * Declares `ItemInformationManager` as a `Twin` with an empty `TWIN` body.
 */
#include "ivra/core/Twin.h"

namespace {

struct ItemInformationManager : Twin {};
TWIN(ItemInformationManager) {}

}  // namespace
