#pragma once

#include <memory>

#include "engine/assets/AssetKinds.h"
#include "engine/core/Binder.h"

/// Lets a component have an asset as a field: files name it by its address, copies keep it.
template <class T>
void ReadValue(const Json& from, std::shared_ptr<const T>& to) {
    to = Assets::LoadNow<T>(TextOf(from));  // which says what is wrong
}
