#pragma once

/// Beside the kinds of event that it takes: a background that lets touches through to what lies beneath.
struct HandsTouchesOn {
protected:
    ~HandsTouchesOn() = default;
};
