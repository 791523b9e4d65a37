/*
 * Builds a window from each template in the assets' windows directory and checks that it is a
 * UIBase of the file's name, with a layer and without any warning logged. The log is emptied after
 * each file, so a message is counted against the file that caused it.
 */
#include <filesystem>

#include "engine/system/Paths.h"
#include "engine/ui/Interface.h"
#include "ui/TestWindows.h"

/// Every window that there is: its file and its class fit together.
TEST_F(WindowTest, EveryFileFitsItsClass) {
    // An inactive parent keeps the windows from being shown while they are made.
    Object* hidden = Object::Create("hidden", Interface::Root());
    hidden->SetActive(false);
    for (const auto& file :
         std::filesystem::directory_iterator(std::filesystem::path(Paths::Assets()) / "windows")) {
        const std::string name = file.path().stem();
        SCOPED_TRACE(name);
        const auto made = Assets::LoadNow<Template>(name + "/" + name);
        ASSERT_TRUE(made);
        const Object* node = made->Make(hidden);
        if (name != "UIHintLoading") {  // lies on no layer
            const auto* window = node->Get<UIBase>();
            ASSERT_TRUE(window) << "its class is no UIBase";
            EXPECT_EQ(window->KindName(), name);
            EXPECT_GE(window->uiLayer, 0) << "it says no layer, or its class doesn't call UIBase::Bind";
        }
        EXPECT_EQ(log, std::vector<std::string>()) << "what its file or its class lacks";
        log.clear();
    }
    hidden->Destroy();
}
