#pragma once

/// The events of these days. There are none yet.
namespace PlayerActivity {

/// One is open, and the player may take part.
inline bool ActivityOpen() {
    return false;
}

}  // namespace PlayerActivity
