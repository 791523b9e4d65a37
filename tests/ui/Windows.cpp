#include <gtest/gtest.h>

#include "engine/Frame.h"
#include "ui/UIManager.h"
#include "ui/dialog/UIHint.h"

TEST(Windows, OpenLoadsAndShows) {
    UIManager::OpenUI<UIHint>();
    for (int i = 0; i < 20; ++i)
        Frame::Run(0.1, false);
    EXPECT_TRUE(UIManager::IsShow<UIHint>());
    EXPECT_FALSE(UIManager::instance()->_IsLoading());
    EXPECT_TRUE(UIManager::CloseUI<UIHint>());
    EXPECT_FALSE(UIManager::IsShow<UIHint>());
}
