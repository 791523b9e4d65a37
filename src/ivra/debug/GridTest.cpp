#include "ivra/core/Twin.h"

namespace {

// The test scenes' grid does without the library.
struct GridTerrain : Twin {};
TWIN(GridTerrain) {}

struct GridObject : Twin {};
TWIN(GridObject) {}

struct GridNavigation : Twin {};
TWIN(GridNavigation) {}

}  // namespace
