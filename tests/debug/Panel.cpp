/*
 * Opens the debug panel by tapping, presses its buttons and gives its console commands, then reads
 * the effect from prompts, settings and the log. Tap goes through the pointer input and needs
 * frames to be noticed. Press calls a button's click handler directly, so it works while the panel
 * is closed. Prompts are read only after two more frames.
 */
#include "debug/panel/UIDebugTool.h"
#include "engine/input/Input.h"
#include "engine/render/renderers/Renderer.h"
#include "engine/system/Settings.h"
#include "engine/ui/UIRect.h"
#include "engine/ui/controls/TextField.h"
#include "player/OfflineWindows.h"
#include "ui/dialog/UIPromptMessage.h"

namespace {

using testing::Contains;
using testing::IsEmpty;
using testing::Not;
using testing::SizeIs;

class DebugPanel : public OfflineWindows {
protected:
    // Press and release each get a frame of their own, so that the input sees both.
    static void Tap() {
        const Vector2 zone = In<UIDebugTool>().FindDeep("_debugBtnObj")->Rect()->ScreenRect().Center();
        Input::PlayPointer(0, zone, true);
        Run(1);
        Input::PlayPointer(0, zone, false);
        Run(1);
    }
    /// All labels; the first is the sample's.
    static Object& Buttons() { return *In<UIDebugTool>().FindDeep("buttons"); }
    void Press(const std::string& label, int times = 1) {
        for (int i = 0; i < times; ++i)
            Buttons().Find(label)->Get<Button>()->click();
    }
    std::vector<std::string> TakeLog() { return std::exchange(log, {}); }
};

TEST_F(DebugPanel, OpensAfterThreeQuickTaps) {
    Tap();
    // Sixty frames outlast the time allowed for three taps, so the first no longer counts with the
    // next two.
    Run(60);
    Tap();
    Tap();
    EXPECT_FALSE(UIDebugTool::Instance()->isShowDebug()) << "more than five seconds after the first";
    // Lets those two lapse as well; otherwise the next tap would already be the third.
    Run(60);
    Tap();
    Input::EndTaps();  // something has come up beneath, as a place's menu on the big map does
    Tap();
    Tap();
    EXPECT_TRUE(UIDebugTool::Instance()->isShowDebug());
    EXPECT_FALSE(In<UIDebugTool>().FindDeep("_debugBtnObj")->IsShown());
    EXPECT_EQ(Buttons().ChildCount(), 1 + 55);
    Press("FPS Only");
    EXPECT_FALSE(UIDebugTool::Instance()->isShowDebug());
    EXPECT_TRUE(In<UIDebugTool>().FindDeep("_debugBtnObj")->IsShown());
}

TEST_F(DebugPanel, LetsTheWheelThroughWhereItOpens) {
    const Vector2 zone = In<UIDebugTool>().FindDeep("_debugBtnObj")->Rect()->ScreenRect().Center();
    TakeLog();
    // The pointer rests on the zone without pressing, and then the wheel turns. Only a log line
    // that mentions a pointer handler fails the test.
    Input::PlayPointer(-1, zone, false);
    Input::PlayWheel({0, 1});
    Run(1);
    EXPECT_THAT(log, Not(Contains(testing::HasSubstr("pointer handler"))));
}

TEST_F(DebugPanel, StepsThroughWhatThereIs) {
    // The steps build on each other. One press sets MSAA to 2 and four more go round to 2 again;
    // the shader LOD is back at 100 after three.
    const struct {
        std::string button;
        int times;
        std::string message;
    } steps[] = {{"MSAA", 1, "MSAA : 2"},
                 {"MSAA", 4, "MSAA : 2"},
                 {"Shader LOD", 1, "SHADER_LOD 100"},
                 {"Shader LOD", 3, "SHADER_LOD 100"},
                 {"LowTexture", 1, "LowTexture On , Please Restart"},
                 {"LowTexture", 1, "LowTexture Off , Please Restart"}};
    for (const auto& [button, times, message] : steps) {
        Press(button, times);
        Run(2);
        EXPECT_THAT(Look::TextsOf<UIPromptMessage>(), Contains(message));
    }
    // The default of 5 tells a stored 0 from a setting that was never written.
    EXPECT_EQ(Settings::GetInt("ForceLowTexture", 5), 0);
    // Twelve presses each way have to stop at the ends, 0.1 and 1.
    Press("Test New Low -", 12);
    EXPECT_FLOAT_EQ(Renderer::RenderScale(), 0.1f);
    Press("Test New Low +", 12);
    EXPECT_FLOAT_EQ(Renderer::RenderScale(), 1);

    log.clear();
    for (const char* needsMore : {"GetPos", "Speed100", "BolckImage", "UnlocAllArea"})
        Press(needsMore);
    EXPECT_THAT(log, IsEmpty()) << "there is no village";
    Press("PacketQueueBlock");
    Run(2);
    EXPECT_THAT(log, Contains("PacketQueueSize:0"));
}

TEST_F(DebugPanel, TheConsoleRunsWhatTheClientAndTheLibraryKnow) {
    UIDebugTool::Instance()->ShowDebug(true);
    Run(2);
    UICheatCode& console = *UICheatCode::Instance();
    std::vector<Script::Words> heard;
    for (int i = 0; i < 2; ++i)
        Script::AddCommand("panelTest", [&heard](Script::Words words) {
            if (words.size() > 1 && words[1] == "fail") throw std::runtime_error("as asked");
            heard.push_back(std::move(words));
        });
    // The command was added twice and both handlers hear it, hence two entries. Its name matches
    // in any case, but the words keep the spelling that was typed, and the double space leaves an
    // empty word between them.
    console.Do("PanelTEST  10");
    EXPECT_EQ(heard, std::vector(2, Script::Words{"PanelTEST", "", "10"}));
    log.clear();
    // Two handlers are there to throw, yet the failure is logged once.
    console.Do("paneltest fail");
    EXPECT_THAT(log, testing::ElementsAre("paneltest fail: as asked")) << "the library doesn't hear of it";

    const auto typed = [&](const std::string& line) {
        auto& field = *In<UIDebugTool>().FindDeep("_input")->Get<TextField>();
        field.SetValue(line);
        field.endEdit(line);
        Run(2);
    };
    TakeLog();
    typed("additem 15002001 2");
    EXPECT_THAT(TakeLog(), IsEmpty()) << "the field was left without the return key";
    console.Do("adddbmat");
    const auto lines = TakeLog();
    // The command logs a line for each of many additem commands. Only "more than five" is asked
    // for, so the exact number is free to change.
    EXPECT_EQ(std::ranges::count_if(lines, [](const auto& line) { return line.starts_with("additem "); }) > 5,
              true);

    // A word that is no number stores 0, and the default of 7 proves that something was stored.
    // Without a word the value stays as it was.
    console.Do("timesync x");
    EXPECT_EQ(Settings::GetInt("ForceTimeSync", 7), 0);
    console.Do("timesync 1");
    console.Do("timesync");
    EXPECT_EQ(Settings::GetInt("ForceTimeSync"), 1);
    // Settings outlast the test, so the key is removed for those that follow.
    Settings::Delete("ForceTimeSync");
}

}  // namespace
