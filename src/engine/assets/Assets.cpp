#include "engine/assets/Assets.h"

namespace Assets {
std::optional<Bytes> ReadBuiltIn(std::string_view) {
    return std::nullopt;
}
bool IsBusy() {
    return false;
}
}  // namespace Assets
