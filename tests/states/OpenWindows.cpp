#include <filesystem>
#include <map>
#include <regex>

#include "engine/assets/Template.h"
#include "engine/system/Json.h"
#include "engine/system/Paths.h"
#include "engine/ui/graphics/Text.h"
#include "quests/orders/OrderRequests.h"
#include "world/VillageTest.h"

namespace {

/// These don't, and why.
const std::map<std::string, const char*> others{
    {"UILaunch", "belongs to the login"},
    {"UIMapTrade_M6", "wants to know which market"},
    {"UIDispatch_M6", "wants to know which market"},
    {"UIChat", "people go on talking"},
    {"UIEvent", "stays with the feast that was chosen, also when that is over"},
    {"UIAchievement", "rows that come up by themselves would jump under the finger"},
    {"UIRank", "the board is as the server had it when it was asked"},
    {"UIRequestList", "its order holds until it is hidden"},
};

/// The player at home, and every window that opens without being told what it is about.
class OpenWindows : public VillageTest {
protected:
    using Texts = std::vector<std::string>;

    void SetUp() override {
        camera = Assets::LoadNow<Template>("scenes/PlayCamera")->Make();
        RunFrame();  // from now on it stays over scenes
        Begin();
        Arrive();
        ZORProtocol::Request_Q_GetOrderData();
        Do("invite 900001");
    }
    void TearDown() override { camera->Destroy(); }

    /// Those of the place and of features. What lies above them only says what it is told.
    static std::vector<std::string> Names() {
        constexpr int aboveThem = 20;
        std::vector<std::string> names;
        for (const auto& file : std::filesystem::directory_iterator(Paths::Assets() / "windows")) {
            std::ifstream text(file.path());
            const std::string name = file.path().stem();
            if (Json::parse(text, nullptr, true, true).value("layer", aboveThem) < aboveThem &&
                !others.contains(name))
                names.push_back(name);
        }
        std::ranges::sort(names);
        return names;
    }
    static void Wait(int frames = 15) {
        for (int frame = 0; frame < frames; ++frame)
            RunFrame();
    }
    /// What the player reads in it; nothing while it is closed. Clocks run on.
    static Texts Look(const std::string& name) {
        static const std::regex clock(R"(\d+:\d\d|\d+ ?(d|h|min|s)\b)");
        Texts texts;
        if (!UIManager::IsShow(UIManager::HashOf(name))) return texts;
        for (const Text* text : UIManager::GetUI(UIManager::HashOf(name))->object->GetAllBelow<Text>())
            if (!text->object->Name().starts_with("RedPoint"))
                texts.push_back(std::regex_replace(text->GetText(), clock, ""));
        return texts;
    }
    static Texts Open(const std::string& name) {
        UIManager::OpenUI(name);
        Wait();
        return Look(name);
    }
    static void Close(const std::string& name) {
        UIManager::CloseUI(UIManager::HashOf(name));
        Wait(3);
    }

    Ref<Object> camera;
};

/// Whatever happens meanwhile, they go on to show what they would show when opened anew.
TEST_F(OpenWindows, KeepUpWithWhatHappens) {
    int day = 0;
    const std::pair<const char*, std::function<void()>> changes[] = {
        {"a new level", [this] { Do("level 9"); }},
        {"more things", [this] { Do("additem 2001 2"), Do("additem 3002"), Do("mail 9"); }},
        {"more money", [this] { Do("addmoney 0 7"), Do("addmoney 1 7"), Do("vippoints 300"); }},
        {"midnight", [&] { Do(fmt::format("day {}", ++day)); }},
    };
    for (const std::string& name : Names()) {
        Do("level 5");
        if (Open(name).empty()) continue;
        for (const auto& [what, happen] : changes) {
            happen();
            Wait();
            const Texts open = Look(name);
            Close(name);
            EXPECT_EQ(open, Open(name)) << name << " after " << what;
        }
        Close(name);
    }
}

}  // namespace
