/*
 * Gives a test the state of a first start: stored settings are deleted, a behaviour sits on a
 * fresh object and the shared configuration is filled for game 1001. Log lines reach sdkLog in two
 * ways, through a replaced Java class and through the engine's log handler, so a test can search
 * one string for both. Tests drive the engine themselves, with Frame or with the functions that
 * repeat it. The log, the settings and the configuration manager are global, which is why the
 * constructor resets them before it configures anything.
 */
#pragma once

#include <chrono>
#include <functional>
#include <mutex>
#include <string>
#include <thread>

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "android/Java.h"
#include "engine/core/Log.h"
#include "engine/core/time/Arrivals.h"
#include "engine/core/time/Clock.h"
#include "engine/core/time/Steps.h"
#include "engine/core/time/Timers.h"
#include "engine/system/Json.h"
#include "engine/system/Settings.h"
#include "sdk/core/framework/configuration/Deployment.h"
#include "sdk/core/framework/configuration/JUXConfiguration.h"

namespace JUX {

/// Everything that was logged, by the SDK and by the engine.
inline std::string sdkLog;

struct TestGame : JUXGameDelegate {
    JUXGameCharacter GetGameCharacter() override { return {.charId = "1", .charName = name, .level = "5"}; }
    JUXGameServer GetGameServer() override { return {}; }

    std::string name = "Kim";
};

class TestProvider : public JUXConfigurationProvider {
public:
    TestProvider(JUXQuenbyBehaviour* behaviour, std::string gameId)
        : JUXConfigurationProvider(std::move(gameId)), _behaviour(behaviour) {}
    JUXQuenbyBehaviour* QuenbyBehaviour() const override { return _behaviour; }
    JUXGameDelegate* GameDelegate() const override { return &game; }

    // One game for all providers, so a name that a test changes here stays changed for the tests
    // after it.
    static inline TestGame game;

private:
    Ref<JUXQuenbyBehaviour> _behaviour;  // the SDK may keep this longer than a test
};

/// An installation that starts for the first time, with the SDK configured and frames to run.
class SdkTest : public testing::Test, public Tracked {
protected:
    static void SetUpTestSuite() {
        // The initialiser of a local static runs once, so the Java class is defined a single time
        // however many suites derive from this fixture.
        static const bool captured = [] {
            const auto keep = [](const Java::Object&, const Java::Arguments& given) {
                static std::mutex lock;  // other threads log as well
                const std::lock_guard guard(lock);
                sdkLog += Java::At(given, 0).Text() + ": " + Java::At(given, 1).Text() + '\n';
                return Java::Value();
            };
            const auto start = [](const Java::Object&, const Java::Arguments&) { return Java::Value(); };
            Java::Define({"com.jux.util.LogUtils", {{"init", start}, {"i", keep}, {"w", keep}, {"e", keep}}});
            return true;
        }();
        EXPECT_TRUE(captured);
    }

    SdkTest() {
        sdkLog.clear();
        _before = Log::SetHandler(
            [](Log::Level, std::string_view text, const Object*) { sdkLog += std::string(text) + '\n'; });
        Settings::DeleteAll();
        Deployment::SetLocalService("");
        behaviour = _object->Add<JUXQuenbyBehaviour>();
        Configure("1001");
    }
    // The old log handler comes back last, so what is logged while the object is destroyed still
    // lands in sdkLog.
    ~SdkTest() override {
        _object->Destroy();
        Steps::DestroyDoomed();
        Log::SetHandler(_before);
    }

    std::shared_ptr<TestProvider> Provider(const std::string& gameId) const {
        return std::make_shared<TestProvider>(behaviour, gameId);
    }
    void Configure(const std::string& gameId) const {
        const auto provider = Provider(gameId);
        provider->Init();
        JUXConfigurationManager::SharedInstance().Configurate(*provider);
    }

    // The clock moves first, so that arrivals, updates and timers of this frame work with the new
    // time.
    static void Frame(double seconds = 0.01) {
        Clock::Advance(seconds);
        Arrivals::Run();
        Steps::StartAll();
        Steps::Update(UpdateStage::Usual);
        Timers::Run();
        Steps::DestroyDoomed();
    }
    /// Gives up after some seconds.
    static void FramesUntil(const std::function<bool()>& done, double seconds = 0.01) {
        // With the 2 ms sleep, 3000 rounds take at least 6 real seconds, and at 0.01 per frame the
        // engine's clock moves on by 30. The sleep leaves other threads time to deliver something.
        for (int frame = 0; frame < 3000 && !done(); ++frame) {
            std::this_thread::sleep_for(std::chrono::milliseconds(2));
            Frame(seconds);
        }
        // The condition is asked once more here, so it must give the same answer when repeated.
        EXPECT_TRUE(done()) << "gave up waiting";
    }
    static void Frames(int count) {
        while (count-- > 0) {
            std::this_thread::sleep_for(std::chrono::milliseconds(2));
            Frame();
        }
    }

    static bool Logged(const std::string& text) { return sdkLog.find(text) != sdkLog.npos; }

    JUXQuenbyBehaviour* behaviour = nullptr;

private:
    Log::Handler _before;
    // Created before the constructor's body runs, which adds the behaviour to it.
    Object* _object = Object::Create("sdk");
};

}  // namespace JUX
