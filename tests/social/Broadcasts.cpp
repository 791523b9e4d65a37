// The banner for lines that everybody is to read, and the service that translates lines.

#include "engine/ui/UIRect.h"
#include "events/SocialEvents.h"
#include "events/ZOREvent.h"
#include "player/PlayerData.h"
#include "sdk/core/AnsweringServer.h"
#include "sdk/core/framework/configuration/SettingsFile.h"
#include "social/chat/ChatTranslationManager.h"
#include "social/chat/PlayerChat.h"
#include "social/chat/broadcast/UIBroadcast.h"
#include "ui/Shown.h"

namespace {

using testing::ElementsAre;

class Broadcasts : public ShownWindows {
protected:
    Broadcasts() {
        BroadcastService::Init();
        // Each call takes one waiting line off the queue, so the loop ends at the first call that
        // yields none.
        while (BroadcastService::instance()->GetData()) {  // what other tests have left
        }
    }
    ~Broadcasts() override { PlayerData::Reset(); }

    // Goes through PlayerChat, so the test also covers the way from a stored chat line to the
    // banner. With isNew false the line counts as history.
    static void Tell(const std::string& content, bool isNew = true) {
        const ChatItemData::ChatInfo line{.nSenderType = SenderType::SYSTEM_BROADCAST,
                                          .strRoleName = "Mira",
                                          .nVIPLevel = 3,
                                          .strContent = content};
        PlayerData::Of<PlayerChat>().AddChatMsg(0, ChatItemData(line), isNew);
    }
    // Gives an empty list both when the window doesn't exist and when it is hidden, so callers can
    // wait on emptiness alone.
    static std::vector<UIBroadcastItem*> Items() {
        auto* window = UIManager::GetUI<UIBroadcast>();
        return window && window->isShow() ? window->object->GetAllBelow<UIBroadcastItem>()
                                          : std::vector<UIBroadcastItem*>();
    }
};

TEST_F(Broadcasts, FollowEachOtherAndTheBannerCloses) {
    // Lines from the past are never shown, even after 20 frames.
    Tell("[Type]1[Msg]of the past", false);
    Run(20);
    EXPECT_TRUE(Items().empty());

    Tell("[Type]1[Msg]First");
    // This line has no text of its own: the banner supplies the words and adds the sender's VIP
    // level.
    Tell("[Type]6[Msg]");
    Tell("[Type]2[Msg]104");
    Run(20);
    const auto items = Items();
    ASSERT_EQ(items.size(), 3u);
    std::vector<std::string> said;
    // Every text is followed by a space, hence the space at the end of each expected line.
    for (std::size_t i = 0; i < items.size(); ++i) {
        std::string line;
        for (const std::string& text : TextsOf(*items[i]->object))
            line += text + " ";
        said.push_back(line);
        if (i == 0) continue;
        const Rect before = items[i - 1]->object->Rect()->ScreenRect();
        // An item must start at least 59 to the right of where the previous one ends: after one at
        // x 100 with width 200, that is 359 or more.
        EXPECT_GE(items[i]->object->Rect()->ScreenRect().x, before.x + before.width + 59);
    }
    EXPECT_THAT(said, ElementsAre("Mira: First ", "Mira VIP 3 A new honour! ", "Mira: 104 "));

    const auto runOut = [] {
        // The limit of 1000 frames keeps a banner that never empties from hanging the test.
        for (int i = 0; i < 1000 && !Items().empty(); ++i)
            Run(1);
    };
    runOut();
    // The items are gone but the window isn't closed yet, and a line that comes just then must
    // still be shown.
    Tell("[Type]1[Msg]Late");  // while it closes
    Run(6);
    EXPECT_EQ(Items().size(), 1u);
    runOut();
    Run(10);
    EXPECT_FALSE(UIManager::IsShow<UIBroadcast>());
}

// Translations

class ChatTranslation : public JUX::AnsweringServer {
protected:
    ChatTranslation() {
        JUX::Deployment::SetLocalService(host.substr(host.rfind('/') + 1));
        JUX::Deployment::Override(JUX::ReadSettingsFile().at("deployment"));
        ZOREvent::Register<OnTranslateData>(this, [this](const OnTranslateData& data) {
            told.push_back(fmt::format("{} {} {} {}", data.IsSuccess, data.TranslationText, data.ChatType,
                                       data.ChatIndex));
        });
    }
    std::vector<std::string> told;
};

TEST_F(ChatTranslation, KnowsWhichLineItIsFor) {
    auto& service = ChatTranslationManager::Instance();
    body = R"({"data": [{"t": "Good day", "l": "de"}]})";
    service.GetTranslateText("Guten Tag", 1, 7);
    // The same text is asked for twice, so only type and index tell the answers apart. They may
    // arrive in either order.
    service.GetTranslateText("Guten Tag", 2, 8);
    FramesUntil([&] { return told.size() == 2; });
    EXPECT_THAT(told, testing::UnorderedElementsAre("true Good day 1 7", "true Good day 2 8"));
    EXPECT_EQ(received.get_param_value("detect") + received.get_param_value("target"),
              "1" + ChatTranslationManager::getLanguageString());
    told.clear();
    body = R"({"data": []})";
    service.GetTranslateText("Guten Tag", 3, 9);
    FramesUntil([&] { return !told.empty(); });
    // An empty list counts as a failure. The translation is empty then, which leaves two spaces
    // before the 3.
    EXPECT_THAT(told, ElementsAre("false  3 9"));
}

}  // namespace
