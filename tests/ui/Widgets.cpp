/*
 * Checks the small parts that windows are built from: item icons, greying, button text colours,
 * tweens and layouts. Each test makes its nodes from template text below top, acts on a component,
 * and reads back what the node shows. Pictures, tweens and some layouts need frames to take
 * effect, so the number of frames run before a check is part of what is tested.
 */
#include "engine/assets/Template.h"
#include "engine/ui/Interface.h"
#include "engine/ui/UIRect.h"
#include "engine/ui/graphics/Picture.h"
#include "ui/Shown.h"
#include "ui/badges/RedPointKinds.h"
#include "ui/widgets/SmallWidgets.h"
#include "ui/widgets/Tweens.h"
#include "ui/widgets/UIGray.h"
#include "ui/widgets/UIItemIcon.h"

namespace {

constexpr std::int32_t wheatSeed = 15001001, carrotSeed = 15001002, unknown = 15999999;

struct Widgets : ShownWindows {
    // The red point manager is shared by the tests, so what an earlier one left is cleared first.
    Widgets() { RedPointManager::Instance()->Reset(); }
    void TearDown() override { top->Destroy(); }

    Object& Make(const std::string& text) const { return *Template::Read(text, "file")->Make(top); }

    Ref<Object> top = [] {
        Object* made = Object::Create("top", Interface::Root());
        made->GetOrAdd<UIRect>();
        return made;
    }();
};

struct ItemIcons : Widgets {
    /// The picture that a person sees.
    std::string Seen() const {
        // Looks at the first picture below the icon; one that is missing or inactive counts as
        // nothing seen.
        const auto* picture = icon->object->GetBelow<Picture>();
        return picture && picture->IsActive() ? std::string(picture->TextureName()) : "";
    }
    bool IsShown(const char* part) const { return icon->object->FindDeep(part)->IsShown(); }

    // top belongs to the base and is therefore there before this is made below it.
    Ref<UIItemIcon> icon = Make(R"({"interface": true, "template": "widgets/UIItemIcon"})").Get<UIItemIcon>();
};

TEST_F(ItemIcons, ShowTheItemThatTheyWereLastGiven) {
    // Two items in a row before either picture has come: nothing is seen at first, and then the
    // wheat, never the carrot that was asked for earlier.
    icon->SetItem(carrotSeed, 3);
    icon->SetItem(wheatSeed, 5);
    EXPECT_EQ(Seen(), "");
    Run(3);
    EXPECT_EQ(Seen(), "seed_wheat");
    EXPECT_EQ(TextsOf(*icon->object), Texts{"5"});
    icon->SetItem(wheatSeed, 6);
    // Giving the same item again keeps its picture, without a frame in which it is gone.
    EXPECT_EQ(Seen(), "seed_wheat");
    icon->SetItemWithoutNum(wheatSeed);
    EXPECT_EQ(TextsOf(*icon->object), Texts());

    icon->SetEmpty();
    EXPECT_EQ(icon->ItemId(), 0);
    EXPECT_EQ(Seen(), "");
    // After SetEmpty the same item must count as new, or its picture would stay away.
    icon->SetItem(wheatSeed, 1);
    Run(3);
    EXPECT_EQ(Seen(), "seed_wheat");
    // The unknown item has no picture, and the carrot's, still on its way, must not appear in its
    // place.
    icon->SetItem(carrotSeed, 1);
    icon->SetItem(unknown, 1);
    Run(3);
    EXPECT_EQ(Seen(), "");
}

TEST_F(ItemIcons, ChoosingOneSwitchesItsBadgeOff) {
    // Changes of status are only carried out when the manager processes them.
    const auto pass = [] { RedPointManager::Instance()->ProcessChangedRedPoints(); };
    icon->SetItem(wheatSeed, 1);
    // The badge needs both: the icon must allow it and the item's status must be on. Each is tried
    // alone before the two together.
    icon->SetRedPoint(true);
    EXPECT_FALSE(IsShown("m_RedPoint"));
    RedPointItem::SetStatusForCall(wheatSeed, true);
    pass();
    icon->SetRedPoint(false);
    EXPECT_FALSE(IsShown("m_RedPoint"));
    icon->SetRedPoint(true);
    EXPECT_TRUE(IsShown("m_RedPoint"));

    RedPointUpdate::AddUpdateCallBack(RedPointUpdateID::Refresh_WarehouseItem,
                                      {this, [this](RedPointResults) { told.push_back("refresh"); }}, false);
    // Choosing the icon takes back the item's status, and the warehouse's callback hears of it
    // once.
    icon->SetSelect(true);
    EXPECT_TRUE(IsShown("m_selectObj"));
    pass();
    EXPECT_FALSE(RedPointItem::GetStatusForCall(wheatSeed));
    EXPECT_EQ(told, Texts{"refresh"});

    PointerEvent tap;
    // No handler is set yet, so this tap must pass without effect; only the second adds the item's
    // id.
    icon->Click(tap);
    icon->SetClickEvent(
        {this, [this](UIItemIcon& clicked) { told.push_back(std::to_string(clicked.ItemId())); }});
    icon->Click(tap);
    EXPECT_EQ(told, (Texts{"refresh", std::to_string(wheatSeed)}));
}

TEST_F(Widgets, GreyAndBack) {
    // Three graphics in all: the button's own image, its text and a hidden image.
    Object& button = Make(
        R"({"interface": true, "image": "", "nodes": [{"text": "Sow"}, {"hidden": true, "image": ""}]})");
    const auto greys = [&] {
        int count = 0;
        for (const Graphic* graphic : button.GetAllBelow<Graphic>(true))
            count += graphic->IsGrey();
        return count;
    };
    // Asks the painter, since a flag on the graphic doesn't prove that it is drawn grey.
    const auto isPaintedGrey = [] {
        const auto& batches = Interface::Paint().Batches();
        return std::any_of(batches.begin(), batches.end(),
                           [](const auto& batch) { return batch.effect == Painter::Effect::Grey; });
    };
    EXPECT_FALSE(isPaintedGrey());
    // Without the second argument only the button's own graphic turns grey; with it all three do,
    // the hidden one included.
    UIGray::SetUIGray(button.Get<Graphic>(), false);
    EXPECT_EQ(greys(), 1);
    EXPECT_TRUE(isPaintedGrey());
    UIGray::SetUIGray(button.Get<Graphic>(), true);
    EXPECT_EQ(greys(), 3);
    UIGray::Recovery(button.Get<Graphic>(), true);
    EXPECT_EQ(greys(), 0);
    UIGray::SetUIGray(nullptr, true);

    auto* animated = button.Add<UIGray_Animator>();
    animated->GrayState(true);
    EXPECT_EQ(greys(), 1);
    // Switching the node off must undo the grey, or it would still be there at the next showing.
    button.SetActive(false);
    EXPECT_EQ(greys(), 0);
}

TEST_F(Widgets, ButtonTextsCanBeReadOnAnySurface) {
    // The surfaces have a brightness of about 0.88 and 0.19, so a text must stay below 0.48 on the
    // first and above 0.59 on the second, whether the button is enabled or not.
    const auto brightness = [](Color color) { return (color.r + color.g + color.b) / 3; };
    for (const char* surface : {"#f2e4cc", "#4a2f1b"}) {
        Object& button = Make(fmt::format(
            R"({{"interface": true, "image": "", "color": "{}", "nodes": [{{"text": "OK"}}]}})", surface));
        const float below = brightness(button.Get<Graphic>()->GetColor());
        for (const bool enabled : {true, false}) {
            UIGray::SetButtonTextColor(button, enabled);
            EXPECT_GT(std::abs(brightness(button.GetBelow<Text>()->GetColor()) - below), 0.4f) << surface;
        }
    }
}

TEST_F(Widgets, MoveThereAndBack) {
    auto* tween =
        Make(R"({"interface": true, "components": {"FakeTweenPos": {"From": [0, 0], "To": [100, 0]}}})")
            .Get<FakeTweenPos>();
    const auto place = [&](int frames) {
        Run(frames);
        return tween->object->Rect()->AnchoredPosition().x;
    };
    // The way of 100 takes ten frames of 0.1, so five of them lead to 50.
    tween->Play();
    EXPECT_NEAR(place(5), 50, 0.01);
    // Starts at 100 and not at the 50 just reached, so one frame leads to 90.
    tween->PlayReverse();  // from its own start
    EXPECT_NEAR(place(1), 90, 0.01);
    tween->Stop();
    EXPECT_NEAR(place(1), 90, 0.01);
    tween->Play();
    EXPECT_EQ(place(11), 100);
    // So close to its end it is put there at once, before any frame runs.
    tween->object->Rect()->SetAnchoredPosition({99.95f, 0});
    tween->Play();
    EXPECT_EQ(place(0), 100);
}

TEST_F(Widgets, PlaceAndTurnWhatTheyHold) {
    const auto line = [&](const std::string& nodes) {
        Object& made = Make(
            R"({"interface": true, "components": {"UILineLayout": {"_start": [-50, 0], "_end": [50, 20]}}, "nodes": [)" +
            nodes + "]}");
        Run(1);
        std::vector<Vector2> places;
        for (const Object* child : made.Children())
            places.push_back(Vector2(child->transform.LocalPosition()));
        return places;
    };
    // A single child lies at the start. Three are spread evenly, the middle one halfway at (0,
    // 10).
    EXPECT_EQ(line("{}"), std::vector{Vector2(-50, 0)});
    EXPECT_EQ(line("{}, {}, {}"), (std::vector{Vector2(-50, 0), Vector2(0, 10), Vector2(50, 20)}));

    // The scale fits 1 / (|cos| + |sin|) of the angle, by which a turned square stays within its
    // old bounds: for -30 that is 1 / (0.866 + 0.5) = 0.732.
    for (const auto& [angle, scale] : {std::pair(0, 1.0f), {45, 0.7071f}, {135, 0.7071f}, {-30, 0.7320f}}) {
        Object& box = Make(R"({"interface": true, "widget": "UIParallelogram", "_rotateAngle": )" +
                           std::to_string(angle) + R"(, "nodes": [{"name": "_image"}]})");
        EXPECT_NEAR(box.Child(0)->transform.LocalScale().x, scale, 0.001) << angle;
    }
    Object& words = Make(
        R"({"interface": true, "text": "one two", "components": {"UINoBreakingSpaceTextComponent": {}}})");
    // The first text is changed as soon as it is made, a later one by the next frame.
    EXPECT_EQ(words.Get<Text>()->GetText(), "one\u00A0two");
    words.Get<Text>()->SetText("a b c");
    Run(1);
    EXPECT_EQ(words.Get<Text>()->GetText(), "a\u00A0b\u00A0c");
}

}  // namespace
