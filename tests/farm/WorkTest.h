/*
 * Enters the village for tests of buildings that work, and gives them short ways to build, to hand
 * out things and to use windows as a player would. Build and Open wait until the thing is there.
 * Pass, Open and Press let some frames run at their end, so a test can check the result right
 * away.
 */
#pragma once

#include "engine/assets/Template.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/graphics/Text.h"
#include "session/ServerTime.h"
#include "world/VillageTest.h"
#include "world/domain/Building.h"

/// The player at home, among buildings that work.
class WorkTest : public VillageTest {
protected:
    static constexpr std::int32_t mill = 40000301, oven = 40000302, well = 40001001, stable = 40000701;
    static constexpr std::int32_t flour = 15003001, bread = 15003002, water = 15001201, shortNap = 15005021;

    void SetUp() override {
        camera = Assets::LoadNow<Template>("scenes/PlayCamera")->Make();
        RunFrame();  // from now on it stays over scenes
        Begin();
        Arrive();
    }
    // Whatever a test left open is closed by name. The camera has to be destroyed by hand, as it
    // outlives the scenes.
    void TearDown() override {
        for (const char* window : {"UIProduct", "UIReceive", "UIAnimalHouse", "UIAccelerate", "UIConfirmBox"})
            UIManager::CloseUI(UIManager::HashOf(window));
        camera->Destroy();
    }

    static void Wait(int frames = 10) {
        for (int frame = 0; frame < frames; ++frame)
            RunFrame();
    }
    static void Pass(int seconds) {
        PassServerTime(seconds * 1000);
        Wait();
    }
    Building* Build(std::int32_t kind, int x, int y) {
        Do(fmt::format("build {} {} {} 0", kind, x, y));
        // Looked up anew at each try, and null if it never appears, as the EXPECT below doesn't
        // stop the test.
        const auto find = [=] { return Building::FindGridPointHitBuilding(x, y, false); };
        EXPECT_TRUE(Until([=] { return find() && find()->BuildingPkey == kind; }));
        return find();
    }
    void Give(std::int32_t item, int count) { Do(fmt::format("additem {} {}", item, count)); }

    template <class Window, class... Args>
    static Window& Open(Args... args) {
        UIManager::OpenUI<Window>(args...);
        EXPECT_TRUE(Until([] { return UIManager::IsShow<Window>(); }));
        Wait();
        return *UIManager::GetUI<Window>();
    }
    static bool IsSeen(const Component& in, const char* node) {
        const Object* found = in.object->FindDeep(node);
        return found && found->IsShown();
    }
    static std::string TextOf(const Component& in, const char* node) {
        return in.object->FindDeep(node)->template Get<Text>()->GetText();
    }
    static void Press(const Component& in, const char* button) {
        const Object* node = in.object->FindDeep(button);
        // A hidden button fails, as no player could tap it. ASSERT leaves only Press; the test
        // goes on.
        ASSERT_TRUE(node && node->IsShown()) << button;
        node->Get<Button>()->click();
        Wait();
    }

    Ref<Object> camera;
};
