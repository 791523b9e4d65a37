#pragma once

#include <cstdint>

#include "engine/core/Component.h"

/// Makes the text beside it tell the server's date and time, by the minute.
class ServerClock : public Component {
protected:
    void Update() override;

private:
    std::uint64_t _shownMinute = 0;
};
