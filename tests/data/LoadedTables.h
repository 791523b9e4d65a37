/*
 * Gives tests the game's loaded tables and a record of what is logged. The constructor takes over
 * the log handler, starts the library, reads the language and loads the tables unless they are
 * there already; then it clears the log so that a test starts with none of this in it. The
 * destructor puts the former handler back.
 */
#pragma once

#include <string>
#include <utility>
#include <vector>

#include <gtest/gtest.h>

#include "data/GameDataManager.h"
#include "engine/Frame.h"
#include "engine/core/Log.h"
#include "native/Ivra.h"
#include "native/NativeManager.h"
#include "session/SysPlugin.h"

/// The game's own tables in the real library, and what is logged.
class LoadedTables : public testing::Test {
public:
    static void StartLibrary() {
        if (!Native::IsLoaded()) {
            Ivra::Load("libivra.so");
            NativeManager::Initial();
        }
        // Checked apart from the library, as a test may have destroyed the manager while the
        // library stayed loaded.
        if (!GameDataManager::_instance()) Object::FindShown("NativeManager")->Add<GameDataManager>();
    }
    static void RunFrames() {
        for (int i = 0; i < 5; ++i)
            Frame::Run(0.1, false);
    }

protected:
    LoadedTables() {
        _before = Log::SetHandler(
            [this](Log::Level, std::string_view text, const Object*) { log.emplace_back(text); });
        StartLibrary();
        SysPlugin::Sys_ReadLastLanguage();
        if (!GameDataManager::IsLoaded()) GameDataManager::LoadData(nullptr);
        RunFrames();
        log.clear();
    }
    ~LoadedTables() override { Log::SetHandler(std::move(_before)); }

    std::vector<std::string> TakeLog() { return std::exchange(log, {}); }

    std::vector<std::string> log;

private:
    Log::Handler _before;
};
