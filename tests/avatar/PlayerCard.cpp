// The player's card, a new level and the talents, against the offline game's own rules.

#include "avatar/card/UIPlayerInfo.h"
#include "engine/ui/controls/Slider.h"
#include "engine/ui/controls/TextField.h"
#include "events/SessionEvents.h"
#include "farm/FarmInteractService.h"
#include "player/OfflineWindows.h"
#include "player/cards/FriendshipRequests.h"
#include "player/levelup/LevelUps.h"
#include "player/levelup/UILevelUP.h"
#include "player/progress/UITalent.h"
#include "ui/confirm/UIConfirmBox.h"

namespace {

using Protocol::eProfessionType;
using testing::Contains;
using testing::ElementsAre;
using testing::IsSupersetOf;
using testing::Not;

// Opens the card and reads or presses what is on it. The helpers look into the open window, so
// OpenCard() has to come first.
class PlayerCard : public OfflineWindows {
protected:
    static void OpenCard() {
        UIManager::OpenUI<UIPlayerInfo>();
        Run(40);
    }
    static std::string Says(std::string_view node) { return OfflineWindows::Says<UIPlayerInfo>(node); }
    static TextField& Name() { return *In<UIPlayerInfo>().FindDeep("NameInput")->Get<TextField>(); }
    // Lists the pictures in the order shown, by the last six digits of their keys, with "locked"
    // added where the lock is on: "5" or "8locked". IsShownItself() asks about the lock alone,
    // whatever its parents do.
    static Texts Pictures() {
        Texts levels;
        for (const UIProfileItem* item : In<UIPlayerInfo>().GetAllBelow<UIProfileItem>())
            levels.push_back(
                fmt::format("{}{}", item->profileInfoData().ProfilePKey % 1000000,
                            item->object->FindDeep("LockedObj")->IsShownItself() ? "locked" : ""));
        return levels;
    }
    // Clicks the first picture with that number. If there is none, nothing happens and the checks
    // that follow have to notice.
    static void Choose(std::int32_t picture) {
        for (const UIProfileItem* item : In<UIPlayerInfo>().GetAllBelow<UIProfileItem>())
            if (item->profileInfoData().ProfilePKey % 1000000 == picture)
                return item->object->Get<Button>()->click();
    }
    static bool CanTake() { return In<UIPlayerInfo>().FindDeep("ChangeBtn")->IsShown(); }
};

TEST_F(PlayerCard, ShowsThePlayerAndSlidesAway) {
    // 135 of the 540 points that level 5 needs are a quarter, hence 0.25 on the slider.
    Do("addexp 135");
    OpenCard();
    EXPECT_TRUE(In<UIPlayerInfo>().FindDeep("InfoAnim")->IsShown());
    EXPECT_EQ(Says("PlayerName"), "Kim");
    EXPECT_EQ(Says("PlayerLevel"), "5");
    EXPECT_EQ(Says("ExpText"), "135/540");
    EXPECT_FLOAT_EQ(In<UIPlayerInfo>().FindDeep("ExpSlider")->Get<Slider>()->Value(), 0.25f);
    In<UIPlayerInfo>().FindDeep("CloseBtn")->Get<Button>()->click();
    Run();
    EXPECT_FALSE(UIManager::IsShow<UIPlayerInfo>());
}

TEST_F(PlayerCard, PromisesNothingBeyondTheLastLevel) {
    Do("addexp 1000000");
    // Points beyond the last level. The card must show a full bar and words instead of a fraction.
    Do("addexp 50");
    OpenCard();
    EXPECT_EQ(profile.data.Level, profile.PlayerMaxLevel);
    EXPECT_EQ(Says("ExpText"), "Highest level");
    EXPECT_EQ(In<UIPlayerInfo>().FindDeep("ExpSlider")->Get<Slider>()->Value(), 1);
}

TEST_F(PlayerCard, CountsTheLikesThatAreGivenOverIt) {
    OpenCard();
    const int before = std::stoi(Says("ManageTotal"));
    // The card stays open, so its total has to rise without being opened again.
    ZORProtocol::Q_LikePushPlayer(900101);
    Run();
    EXPECT_EQ(Says("ManageTotal"), std::to_string(before + 1));
}

TEST_F(PlayerCard, LikesAreGreyWhereTheyCantBeOpened) {
    // Opens the card anew for each question, so that the button is judged by what exists at that
    // moment.
    const auto isGrey = [] {
        OpenCard();
        const bool grey = In<UIPlayerInfo>().FindDeep("likeBtn")->Get<Graphic>()->IsGrey();
        UIManager::CloseUI<UIPlayerInfo>();
        return grey;
    };
    EXPECT_TRUE(isGrey());
    Object* village = Object::Create("village");
    // This service is what makes the likes open. It goes at the end, or later tests would find it
    // too.
    village->Add<FarmInteractService>();
    EXPECT_FALSE(isGrey());
    village->Destroy();
}

TEST_F(PlayerCard, ANewNameIsOneLineAndCostsAThing) {
    OpenCard();
    Press<UIPlayerInfo>("Change");
    In<UIPlayerInfo>().FindDeep("ChangeNameObj")->SetActive(true);
    const std::string wide(40, 'x');
    // What is typed, what the field shows during typing and what remains when the editing ends. A
    // space at the end survives while typing, since another word may follow, and goes at the end.
    const struct {
        std::string typed, shown, sent;
    } cases[] = {{"Ella ", "Ella ", "Ella"},
                 {"  Ella   of\u3000the  mill ", " Ella of the mill ", "Ella of the mill"},
                 {"Ella\U00013000", "Ella", "Ella"},  // no font has that sign
                 {wide, wide.substr(0, 32), wide.substr(0, 32)},
                 {"村村村村村村村村村村村村", "村村村村村村村村村村", "村村村村村村村村村村"}};
    for (const auto& [typed, shown, sent] : cases) {
        Name().SetValue(typed);
        EXPECT_EQ(Name().Value(), shown);
        // The signal is raised by hand, as there is no keyboard here to leave the field.
        Name().endEdit(Name().Value());
        EXPECT_EQ(Name().Value(), sent);
    }
    Do("additem 15005001 3");
    // Hits the first of the two names below. "Refused" leaves Kim as he was and costs nothing;
    // "Ella" goes through and takes one tag.
    Do("refuse Q_AlterRoleName 103020");
    const std::int32_t tags = Count(15005001);
    for (const char* name : {"Refused", "Ella"}) {
        In<UIPlayerInfo>().FindDeep("ChangeNameObj")->SetActive(true);
        Name().SetValue(name);
        Press<UIPlayerInfo>("OK");
        Run(5);
        EXPECT_EQ(Says("PlayerName"), std::string_view(name) == "Ella" ? "Ella" : "Kim");
    }
    EXPECT_EQ(Count(15005001), tags - 1);
    EXPECT_FALSE(In<UIPlayerInfo>().FindDeep("ChangeNameObj")->IsShown());
}

TEST_F(PlayerCard, ANameWhoseAnswerGetsLostHasntChanged) {
    OpenCard();
    Do("additem 15005001 1");
    // No answer will come, so the card is left waiting with the new name sent.
    Do("silent Q_AlterRoleName");
    In<UIPlayerInfo>().FindDeep("ChangeNameObj")->SetActive(true);
    Name().SetValue("Ella");
    Press<UIPlayerInfo>("OK");
    // Tells whether the card has really closed, as the button may do nothing.
    const auto close = [] {
        In<UIPlayerInfo>().FindDeep("CloseBtn")->Get<Button>()->click();
        Run();
        return !UIManager::IsShow<UIPlayerInfo>();
    };
    EXPECT_FALSE(close()) << "until the answer";
    // A lost connection ends the wait. The old name stays, and the card can be closed again.
    ZOREvent::Raise(OnConnectionLost{});
    EXPECT_EQ(profile.looks.RoleName, "Kim");
    EXPECT_TRUE(close());
}

TEST_F(PlayerCard, PicturesComeWithTheLevel) {
    OpenCard();
    In<UIPlayerInfo>().FindDeep("ProfileAnim")->SetActive(true);
    Run(3);
    const Texts pictures = Pictures();
    EXPECT_THAT(pictures, IsSupersetOf({"1", "5", "8locked"}));
    // Positions are compared, so a missing "7" fails as well: find() would then give the end,
    // which lies behind every picture.
    EXPECT_LT(std::ranges::find(pictures, "7"), std::ranges::find(pictures, "8locked"))
        << "the others come last";
    Choose(10);
    EXPECT_FALSE(CanTake());
    EXPECT_EQ(Says("Description"), "So there is one.");
    Choose(4);
    EXPECT_TRUE(CanTake());
    // Choosing nothing by way of one's own picture must forget the 4 chosen before, so it is
    // chosen again below before it is taken.
    In<UIPlayerInfo>().FindDeep("PlayerProfile")->Parent()->Get<Button>()->click();
    EXPECT_FALSE(CanTake()) << "the next time one's own picture stands there";
    Choose(4);
    Press<UIPlayerInfo>("Take it");
    Run();
    EXPECT_EQ(profile.resume.PKeyProfile % 1000000, 4);
    // The picture is kept in two places, and both have to change together.
    EXPECT_EQ(profile.data.PKeyProfile, profile.resume.PKeyProfile) << "others show the picture from there";
    EXPECT_FALSE(CanTake());
}

TEST_F(PlayerCard, ANewLevelOpensPicturesWhileTheyAreLookedAt) {
    OpenCard();
    In<UIPlayerInfo>().FindDeep("ProfileAnim")->SetActive(true);
    Run(3);
    Choose(8);
    EXPECT_FALSE(CanTake());
    // More than the 540 points that level 5 needs, so the player rises. The picture chosen while
    // it was locked must lose its lock and become takeable without another click.
    Do("addexp 800");
    Run(3);
    EXPECT_THAT(Pictures(), Contains("8"));
    EXPECT_TRUE(CanTake());
}

TEST_F(PlayerCard, LevelsAreAnnouncedOneAfterTheOther) {
    int seen = 0;
    const Callback<void()> count(this, [&] { ++seen; });
    auto& levels = PlayerData::Of<LevelUps>();
    // No announcement is open or waiting, so the answer is false and the callback isn't kept: the
    // count is still 0 further down.
    EXPECT_FALSE(levels.OnTurnOnFeatureFlagChange(count, true)) << "nothing to wait for";
    // 540 points lead to level 6, and the remaining 780 are enough for level 7. Both are
    // announced, the second after the first is confirmed.
    Do("addexp 1320");  // to the levels 6 and 7
    Run(30);
    EXPECT_EQ(OfflineWindows::Says<UILevelUP>("lvText"), "6");
    EXPECT_TRUE(levels.OnTurnOnFeatureFlagChange(count, true));
    // Handed over twice on purpose. When the last window closes it must still be called once, so
    // seen becomes 1 and not 2.
    EXPECT_TRUE(levels.OnTurnOnFeatureFlagChange(count, true));
    Press<UILevelUP>("OK");
    Run(3);
    EXPECT_EQ(OfflineWindows::Says<UILevelUP>("lvText"), "7");
    EXPECT_EQ(seen, 0);
    Press<UILevelUP>("OK");
    Run(3);
    EXPECT_FALSE(UIManager::IsShow<UILevelUP>());
    EXPECT_EQ(seen, 1);
    // Professions report their levels through the same class but open no window.
    levels.OnLevelUp(eProfessionType::Farming, 3);
    Run(3);
    EXPECT_FALSE(UIManager::IsShow<UILevelUP>()) << "a profession";
}

TEST_F(PlayerCard, TalentsGrow) {
    // One text per talent, such as "Lv. 1 0.62": the second text of its row and the slider to two
    // places, which makes small rounding differences vanish.
    const auto bars = [] {
        Texts shown;
        for (const UITalentToggle* talent : In<UITalent>().GetAllBelow<UITalentToggle>())
            shown.push_back(fmt::format("{} {:.2f}", Look::TextsOf(*talent->object).at(1),
                                        talent->object->FindDeep("_EXP")->Get<Slider>()->Value()));
        return shown;
    };
    Do("additem 15005003 1");
    UIManager::OpenUI<UITalent>();
    Run(20);
    EXPECT_THAT(Look::TextsOf(In<UITalent>()), IsSupersetOf({"Farming", "Fishing", "Gathering", "Trading"}));
    EXPECT_THAT(bars(), ElementsAre("Lv. 1 0.00", "Lv. 1 0.00", "Lv. 1 0.00", "Lv. 1 0.00"));

    constexpr std::int32_t almanac = 15005031;
    Do("additem 5031 2");
    // The second almanac fills the first level and carries the rest over: from 0.62 at level 1 to
    // 0.42 at level 2. The bars have to follow in the open window, and the other three talents
    // stay as they are.
    for (const char* farming : {"Lv. 1 0.62", "Lv. 2 0.42"}) {  // while they are looked at
        ZORProtocol::Request_Q_Item_Use(almanac);
        Run(20);
        EXPECT_THAT(bars(), ElementsAre(farming, "Lv. 1 0.00", "Lv. 1 0.00", "Lv. 1 0.00"));
    }
}

}  // namespace
