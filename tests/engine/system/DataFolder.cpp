#include <cstdlib>
#include <filesystem>

#include <gtest/gtest.h>

#include "engine/system/Paths.h"
#include "engine/system/Settings.h"

namespace {

/// Each test program has a data folder of its own and leaves the player's alone. A program that a test starts
/// finds it in TEST_DATA.
class DataFolder : public testing::Environment {
    void SetUp() override {
        if (const char* parents = std::getenv("TEST_DATA")) return Paths::SetData(parents);
        std::string name = std::filesystem::temp_directory_path() / "client-tests-XXXXXX";
        ASSERT_NE(mkdtemp(name.data()), nullptr);
        Paths::SetData(_folder = name);
        setenv("TEST_DATA", name.c_str(), 1);
    }
    void TearDown() override {
        if (_folder.empty()) return;
        Settings::Write();  // nothing is left for the program's end
        std::filesystem::remove_all(_folder);
    }

    std::filesystem::path _folder;
};

const auto* const environment = testing::AddGlobalTestEnvironment(new DataFolder);

}  // namespace
