#include "engine/physics/Triggers.h"

namespace Triggers {
void Check() {}
}  // namespace Triggers
