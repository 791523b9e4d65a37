#pragma once

#include "native/TNativeCacheFunction.h"

/// The library's side of the window `UIConsume2`, which adds it to itself.
class UIConsume2C : public NativeComponent {
public:
    /// Slot of the current domain, 0 to 15.
    struct Q_DomainBlockUnlock : TNativeCacheFunction<UIConsume2C, Q_DomainBlockUnlock, std::int32_t> {};
};
