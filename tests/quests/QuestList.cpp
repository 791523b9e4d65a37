// The list of quests beside the village, with the offline library behind it.

#include <algorithm>
#include <set>

#include "engine/input/Input.h"
#include "engine/ui/UIRect.h"
#include "player/OfflineWindows.h"
#include "player/progress/PlayerQuests.h"
#include "quests/QuestRequests.h"
#include "quests/hud/UIMainQuestAndOrderDetail.h"
#include "quests/window/UIQuest.h"

namespace {

// Input goes in as real pointer presses and button presses, and the outcome is read from
// PlayerQuests, so a tap that hits the wrong row shows up as a wrong count of completed quests.
class QuestList : public OfflineWindows {
protected:
    ~QuestList() override { PlayerData::Of<PlayerQuests>().SetQuestDatas({}); }  // their badges go, too

    // Press and release each get their own Run(1), so the UI meets them as two separate states of
    // the pointer.
    static void Tap(Vector2 place) {
        for (const bool pressed : {true, false}) {
            Input::PlayPointer(0, place, pressed);
            Run(1);
        }
    }
};

TEST_F(QuestList, AQuickSecondTapIsNotForTheQuestThatMovesUp) {
    ZORProtocol::Request_Q_Quest();
    ZORProtocol::Request_Q_QuestProgress();
    Run();
    Do("quest 23");  // the season's favours come with it
    for (const char* deed : {"902 0", "909 0", "905 0", "908 0", "401 0", "1403 0", "910 26000005", "1001 0"})
        Do(fmt::format("deed {} 30", deed));
    const auto done = [] {
        std::set<std::int32_t> quests;
        for (const auto& quest : PlayerData::Of<PlayerQuests>().GetQuests(eQuestTabType::Season))
            if (quest.IsComplete()) quests.insert(quest.PKeyQuest);
        return quests;
    };
    // Two completed quests are needed: reporting one must leave another that can move up under the
    // finger.
    ASSERT_EQ(done().size(), 2u);
    UIManager::OpenUI<UIMainQuestAndOrderDetail>();
    Run();
    const auto rows = In<UIMainQuestAndOrderDetail>().GetAllBelow<UIMainQuestScrollItem>();
    const auto first = std::ranges::find_if(rows, [&](const UIMainQuestScrollItem* row) {
        return done().contains(row->PlayerQuestData.PKeyQuest);
    });
    ASSERT_NE(first, rows.end());
    // The point is worked out once, before the list moves, so the second tap lands on the same
    // spot of the screen and not on the same row.
    const Vector2 place = (*first)->object->Rect()->ScreenRect().Center();
    Tap(place);
    Tap(place);
    Run();
    EXPECT_EQ(done().size(), 1u);
}

TEST_F(QuestList, ABoxOfTheDayIsAskedForOnceThoughTheLineIsSlow) {
    ZORProtocol::Request_Info_Q_DailyReward();
    Do("addmoney 3 25");
    UIManager::OpenUI<UIQuest>(eQuestTabType::Daily);
    Run();
    const auto isOpen = [] { return PlayerData::Of<PlayerQuests>().GetSingleDailyQuestAvtiveRewardFlag(0); };
    // With the answer held back, neither of the next two presses may open the box. Only the press
    // after Run(100) gets through.
    Do("silent 14801");
    Press<UIQuest>("Take");
    Press<UIQuest>("Take");
    EXPECT_FALSE(isOpen()) << "the first answer may still come";
    Run(100);
    Press<UIQuest>("Take");
    EXPECT_TRUE(isOpen());
}

}  // namespace
