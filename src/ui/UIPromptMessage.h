#pragma once

#include <cstdint>
#include <string>

/// Short messages that go by themselves.
class UIPromptMessage {
public:
    /// A text by its id, or as given, in the middle of the screen.
    static void CenterMsg(std::int32_t pkey);
    static void CenterMsg(const std::string& msg);
};
