/*
 * Checks how images get sprites from atlases that arrive late, and how texts fit themselves into
 * their rectangle. An image asks for its atlas by name and goes on without a sprite; the test
 * plays the answer later through Atlases::Arrived(), in whatever order it needs. The source of
 * atlases is global, so AtlasSource sets itself as the source when made and takes itself out again
 * when destroyed. Painted images are measured by the area of their triangles, texts by their
 * layout.
 */
#include <gtest/gtest.h>

#include "engine/assets/Template.h"
#include "engine/core/time/Steps.h"
#include "engine/ui/UIRect.h"
#include "engine/ui/graphics/Atlases.h"
#include "engine/ui/graphics/Image.h"
#include "engine/ui/graphics/Text.h"

namespace {

struct AtlasSource : Tracked {
    std::vector<std::string> asked;
    AtlasSource() { Atlases::SetSource({this, &AtlasSource::Ask}); }
    ~AtlasSource() override { Atlases::SetSource(nullptr); }
    // Only notes the name, so an atlas stays under way until Answer() is called.
    void Ask(std::string name) { asked.push_back(name); }

    // The atlas is also returned, so that a test can compare its sprites by pointer.
    std::shared_ptr<const Atlas> Answer(const std::string& name) {
        auto atlas = std::make_shared<Atlas>(
            name, std::vector<std::shared_ptr<const Sprite>>{std::make_shared<Sprite>(Sprite{"sign"})});
        Atlases::Arrived(name, atlas);
        return atlas;
    }
};

template <class T>
T* Make(bool shown = true) {
    Object* object = Object::Create("shown");
    // Switched on or off before the component is added, so a hidden one is not shown even for a
    // moment.
    object->SetActive(shown);
    object->Add<UIRect>();
    return object->Add<T>();
}

TEST(Images, AskForTheirAtlasOnceAndWhenShown) {
    AtlasSource source;
    Image* hidden = Make<Image>(false);
    hidden->SetAddress("Icons/First/sign");
    EXPECT_TRUE(source.asked.empty());
    hidden->object->SetActive(true);
    Image* second = Make<Image>();
    second->SetAddress("Icons/First/sign");
    // The last part of the address names the sprite, the rest the atlas. The second image waits
    // for the same request.
    EXPECT_EQ(source.asked, std::vector<std::string>{"Icons/First"});
    EXPECT_FALSE(second->GetSprite());
    source.Answer("Icons/First");
    EXPECT_TRUE(hidden->GetSprite());
    EXPECT_TRUE(second->GetSprite());
    Make<Image>()->SetAddress("Icons/First/sign");
    EXPECT_EQ(source.asked.size(), 1u) << "it is loaded, as images keep it";
}

TEST(Images, ALateAnswerNeverReplacesANewerSprite) {
    AtlasSource source;
    Image* image = Make<Image>();
    image->SetAddress("Late/sign");
    const auto own = std::make_shared<const Sprite>();
    image->SetSprite(own);
    source.Answer("Late");
    EXPECT_EQ(image->GetSprite(), own);

    image->SetAddress("Slow/sign");
    image->SetAddress("Quick/sign");
    // The answers come in the other order than the addresses were set: the last address counts,
    // not the last arrival.
    const auto quick = source.Answer("Quick");
    const auto slow = source.Answer("Slow");
    EXPECT_EQ(image->GetSprite(), quick->Find("sign"));

    image->SetAddress("Missing/sign");
    // A null atlas is an answer, too: the sprite from "Quick" must not stay.
    Atlases::Arrived("Missing", nullptr);
    EXPECT_FALSE(image->GetSprite());
    image->object->Destroy();
    Steps::DestroyDoomed();
}

TEST(Images, AFilledShareIsSeenOnEveryWay) {
    Image* image = Make<Image>();
    const auto shown = [&](FillWay way, float share) {
        image->SetFillWay(way);
        image->SetFill(share);
        Painter painter;
        image->Paint(painter);
        float area = 0;
        // Three indices make a triangle, and half the cross product of two sides is its area;
        // abs() makes the winding irrelevant. A share of 0.25 has to give 2500 of the 10000, and
        // nothing painted gives 0.
        for (std::size_t i = 0; i < painter.Indices().size(); i += 3) {
            const auto& a = painter.Vertices()[painter.Indices()[i]];
            const auto& b = painter.Vertices()[painter.Indices()[i + 1]];
            const auto& c = painter.Vertices()[painter.Indices()[i + 2]];
            area += std::abs((b.x - a.x) * (c.y - a.y) - (b.y - a.y) * (c.x - a.x)) / 2;
        }
        return area / (100 * 100);
    };
    for (const FillWay way : {FillWay::Horizontal, FillWay::Vertical, FillWay::Radial})
        for (const float share : {0.0f, 0.25f, 0.5f, 0.75f, 1.0f})
            EXPECT_NEAR(shown(way, share), share, 0.001f);
}

TEST(Texts, ANameStaysOnItsLine) {
    Text* text = Make<Text>();
    Binder bind;
    // Binding lists the fields by name with pointers to them. The cast has to name the field's
    // exact type, as nothing checks it.
    text->Bind(bind);
    *static_cast<bool*>(bind.FindField("rich")->place) = false;
    text->SetWrap(false);
    text->SetText("Bob\n\nSystem");
    EXPECT_EQ(text->Layout().lines, 1);
}

TEST(Texts, ShrinkOrEndInAMarkToFitTheirRectangle) {
    Text* text = Make<Text>();  // 100 by 100
    text->SetText("一二三四五六七八九十一二三四五六七八九十");
    EXPECT_GT(text->Layout().size.y, 100);
    Binder bind;
    text->Bind(bind);
    *static_cast<float*>(bind.FindField("leastSize")->place) = 10;
    // Writing through the pointer goes around the setters, so a new font size follows each time,
    // 30 here and 31 below, which gives the text a reason to be laid out again.
    text->SetFontSize(30);
    EXPECT_LE(text->Layout().size.y, 100);
    EXPECT_FALSE(text->Layout().cut);
    *static_cast<float*>(bind.FindField("leastSize")->place) = 0;
    *static_cast<bool*>(bind.FindField("omit")->place) = true;
    text->SetFontSize(31);
    EXPECT_TRUE(text->Layout().cut);
    EXPECT_LE(text->Layout().size.y, 100);
}

TEST(Texts, AreNoLongerThanAPersonReads) {
    Text* text = Make<Text>();
    const auto length = [&](std::string_view letter) {
        std::string all;
        for (int i = 0; i < 70'000; ++i)
            all += letter;
        text->SetText(std::move(all));
        return text->GetText().size();
    };
    EXPECT_EQ(length("a"), 65'536u);
    // The limit is in bytes: 21,845 letters of three bytes make 65,535, and the next letter would
    // be split by it.
    EXPECT_EQ(length("中"), 65'535u);
    EXPECT_EQ(length("\x80"), 0u) << "nothing but ends of letters";
}

TEST(Texts, AndImagesAreMadeFromFiles) {
    const auto made = Template::Read(
        R"({ "interface": true, "nodes": [
            { "name": "title", "text": "Hello", "size": 32, "align": "right", "color": "#ff0000" },
            { "name": "coin", "image": "ui/coin", "fill": 0.5, "fillWay": "radial" } ] })",
        "test");
    Object* top = made->Make();
    auto* title = top->Find("title")->Get<Text>();
    EXPECT_EQ(title->GetText(), "Hello");
    EXPECT_EQ(title->FontSize(), 32);
    EXPECT_EQ(title->GetColor(), (Color{1, 0, 0, 1}));
    const auto* coin = top->Find("coin")->Get<Image>();
    ASSERT_TRUE(coin->GetSprite()) << "the engine's own atlas is always there";
    EXPECT_EQ(coin->Fill(), 0.5f);

    Object* copy = top->Clone();
    EXPECT_EQ(copy->Find("coin")->Get<Image>()->GetSprite(), coin->GetSprite());
    EXPECT_EQ(copy->Find("title")->Get<Text>()->PreferredSize(), title->PreferredSize());
    top->Destroy();
    copy->Destroy();
    Steps::DestroyDoomed();
}

}  // namespace
