/*
 * Opens the chat's entry with one of its part files absent or broken at a time, and expects the
 * log to name that part while the run goes on to the next case.
 */
#include <gmock/gmock.h>

#include "engine/assets/Assets.h"
#include "social/chat/UIChatEnter.h"
#include "ui/Shown.h"

namespace {

using testing::Contains;
using testing::HasSubstr;

TEST_F(ShownWindows, AMissingPartOfTheChatIsNamedAndEndsNothing) {
    for (const std::string part :
         {"widgets/UIChatEnterDot", "widgets/UIChatEnterScrollItem", "widgets/UIChatEnterMsgItem"}) {
        // No value makes a file that is absent, "{" one that can't be parsed.
        for (const std::optional<std::string>& file :
             {std::optional<std::string>(), std::optional<std::string>("{")}) {
            Assets::Pretend(part + ".json", file);
            Assets::FreeUnused();
            UIManager::OpenUI<UIChatEnter>();
            Run(20);
            EXPECT_THAT(log, Contains(HasSubstr(part)));
            log.clear();
            UIManager::instance()->UnloadOther();
            Run(3);
        }
        Assets::StopPretending();
    }
}

}  // namespace
