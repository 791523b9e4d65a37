#pragma once

/// For a background that takes touches only to hand them on to what lies beneath: quick taps on it are meant
/// for whoever that is.
struct HandsTouchesOn {
protected:
    ~HandsTouchesOn() = default;
};
