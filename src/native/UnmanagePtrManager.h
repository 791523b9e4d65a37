#pragma once

#include <cstddef>

/// Every buffer that packed blocks share with the game library. They live until the library has ended.
namespace UnmanagePtrManager {
void* CreatePtr(std::size_t size);
void End();
}  // namespace UnmanagePtrManager
