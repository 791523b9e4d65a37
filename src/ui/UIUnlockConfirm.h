#pragma once

#include <functional>
#include <string>

struct UnlockResourseList;

/// Asks whether to unlock something, with all that it costs.
class UIUnlockConfirm {
public:
    static void Open(const UnlockResourseList& step, const std::string& contextText,
                     const std::string& btnText, std::function<void()> onEndFunc);
};
