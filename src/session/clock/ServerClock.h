#pragma once

#include <cstdint>
#include <string>

#include "engine/core/Component.h"

/// Makes the text beside it tell the server's date and time, by the minute.
class ServerClock : public Component {
public:
    /// Where its dates hold, such as "UTC+10".
    static std::string Zone();

protected:
    void Update() override;

private:
    std::uint64_t _shownMinute = 0;
};
