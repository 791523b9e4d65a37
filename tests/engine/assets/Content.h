/*
 * Gives a test a temporary assets folder and collects what is logged above the plain level,
 * warnings included. The constructor first lets earlier loads finish, then switches folder and log
 * handler; the destructor puts both back and deletes the files. Tests write files with Write and
 * move loading on with RunFrame.
 */
#pragma once

#include <filesystem>
#include <fstream>
#include <string>
#include <utility>
#include <vector>

#include <gtest/gtest.h>
#include <unistd.h>

#include "engine/Frame.h"
#include "engine/assets/Assets.h"
#include "engine/core/Log.h"
#include "engine/system/Paths.h"

/// An assets folder of the test's own, and the errors that were logged.
class Content : public testing::Test {
protected:
    Content() {
        while (Assets::IsBusy())  // what earlier tests have left
            RunFrame();
        Assets::SetFolder(_folder);
        _before = Log::SetHandler([this](Log::Level level, std::string_view text, const Object*) {
            if (level != Log::Level::Log) errors.emplace_back(text);
        });
    }
    ~Content() override {
        // The handler holds `this`, so it has to go before the members do.
        Log::SetHandler(std::move(_before));
        Assets::SetFolder(Paths::Assets());
        std::filesystem::remove_all(_folder);
    }

    /// The full path of a file to be written.
    std::string PathOf(const std::string& path) const {
        const auto file = _folder / path;
        std::filesystem::create_directories(file.parent_path());
        return file;
    }
    void Write(const std::string& path, std::string_view text) { std::ofstream(PathOf(path)) << text; }
    static void RunFrame() { Frame::Run(0.1, false); }
    std::vector<std::string> TakeErrors() { return std::exchange(errors, {}); }

    std::vector<std::string> errors;

private:
    // The process id keeps test programs that run side by side out of each other's files.
    std::filesystem::path _folder =
        std::filesystem::temp_directory_path() / ("content" + std::to_string(getpid()));
    Log::Handler _before;
};
