#pragma once

#include <string>
#include <vector>

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "engine/Frame.h"
#include "engine/core/Log.h"
#include "native/Ivra.h"
#include "native/NativeManager.h"

/// The real game library, started once for all tests of this program, and what is logged.
class GameLibrary : public testing::Test {
protected:
    static void SetUpTestSuite() {
        if (Native::IsLoaded()) return;
        Ivra::Load("libivra.so");
        NativeManager::Initial();
    }

    void SetUp() override {
        _before = Log::SetHandler(
            [this](Log::Level, std::string_view text, const Object*) { log.emplace_back(text); });
    }
    void TearDown() override { Log::SetHandler(_before); }

    static void RunFrame() { Frame::Run(1.0 / 30, false); }
    /// Nobody else updates the library in these tests.
    static void UpdateLibrary(float seconds = 0.1f) { Ivra::Call.Ivra_Update(seconds); }

    std::vector<std::string> log;

private:
    Log::Handler _before;
};
