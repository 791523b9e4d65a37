#pragma once

#include "engine/core/Component.h"

/// On a window that shows what only the last connection told, or waits for its answers. All others hear what
/// has changed.
class ClosesOnReconnect : public Component {
public:
    /// There is another connection.
    static void CloseAll();
};
