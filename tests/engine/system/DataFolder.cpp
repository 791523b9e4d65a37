#include <cstdlib>
#include <filesystem>

#include <gtest/gtest.h>
#include <unistd.h>

#include "engine/system/Paths.h"
#include "engine/system/Settings.h"

namespace {

/// Each test program has a data folder of its own and leaves the player's alone. A program that a test starts
/// finds it in TEST_DATA, and has the game library keep its players in another part of it.
class DataFolder : public testing::Environment {
    void SetUp() override {
        const char* parents = std::getenv("TEST_DATA");
        std::string name = parents ? parents : std::filesystem::temp_directory_path() / "client-tests-XXXXXX";
        if (!parents) {
            ASSERT_NE(mkdtemp(name.data()), nullptr);
            _folder = name;
            setenv("TEST_DATA", name.c_str(), 1);
        }
        Paths::SetData(name);
        const std::string library = name + "/library" + std::to_string(getpid());
        std::filesystem::create_directories(library);
        setenv("IVRA_DATA_FOLDER", library.c_str(), 1);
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
