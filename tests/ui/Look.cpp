/*
 * Tests what a player gets to see of icons and texts. Icons load over some frames, so the tests
 * ask for one, run frames and then read the name of the texture shown, which must match the last
 * request, whatever was asked before. The text tests measure their widths with the same Text that
 * is filled, so they don't depend on the font. The last test looks up sprites in the shared atlas
 * and checks what is logged when one is missing.
 */
#include "common/StringHelper.h"
#include "data/StringReader.h"
#include "engine/render/Texture.h"
#include "engine/ui/Interface.h"
#include "engine/ui/graphics/Atlases.h"
#include "engine/ui/graphics/Picture.h"
#include "engine/ui/graphics/Text.h"
#include "ui/TestWindows.h"
#include "ui/look/AtlasDatabase.h"
#include "ui/look/AutoRawImage.h"
#include "ui/look/IconManager.h"
#include "ui/look/TextUtil.h"

namespace {

struct Icons : WindowTest {
    Icons() {
        // The name is copied into the loader, because that runs later, when the loop variable is
        // gone. Naming the texture is what lets Seen tell one icon from the other.
        for (const std::string name : {"Icon/cow", "Icon/hen"})
            Assets::ProvideAsset<Texture>(name, [name] {
                const std::vector<std::uint8_t> pixels(4);
                const auto texture = Texture::Make(1, 1, pixels);
                texture->name = name;
                return texture;
            });
        slot = Object::Create("slot", Interface::Root());
        picture = slot->Add<Picture>();
    }
    ~Icons() override { slot->Destroy(); }

    /// What a person sees of it.
    std::string Seen() const {
        return picture->IsActive() && picture->GetTexture() ? std::string(picture->TextureName()) : "";
    }

    Ref<Object> slot;
    Ref<Picture> picture;
};

TEST_F(Icons, AReusedSlotShowsOnlyWhatItWasLastGiven) {
    IconManager::GetRawImageIcon(picture, "Icon/cow");
    IconManager::GetRawImageIcon(picture, "Icon/hen");
    // The slot is empty until the load is done, so a reused one doesn't show its former icon
    // meanwhile. After the frames hen must win, whether or not cow arrives as well.
    EXPECT_EQ(Seen(), "");
    Run(3);
    EXPECT_EQ(Seen(), "Icon/hen");
    // A weak pointer doesn't keep the texture alive by itself, so it would expire if the second
    // request let go of the texture and read another.
    const std::weak_ptr<const Texture> hen = picture->GetTexture();
    IconManager::GetRawImageIcon(picture, "Icon/hen");
    Run(3);
    EXPECT_TRUE(Seen() == "Icon/hen" && !hen.expired()) << "the same one isn't read anew";
    IconManager::GetRawImageIcon(picture, "");
    EXPECT_EQ(Seen(), "");
    IconManager::GetRawImageIcon(picture, "Icon/cow");
    // An empty path must also end the load under way, or cow would turn up a few frames later.
    IconManager::GetRawImageIcon(picture, "");
    Run(3);
    EXPECT_EQ(Seen(), "");
    IconManager::GetRawImageIcon(picture, "Icon/none");
    Run(3);
    EXPECT_EQ(Seen(), "");
}

TEST_F(Icons, APictureThatLoadsItselfKnowsWhatItShows) {
    picture->SetTexture(Assets::LoadNow<Texture>("Icon/hen"));
    auto* icon = slot->Add<AutoRawImage>();
    EXPECT_EQ(Seen(), "Icon/hen");  // without an address it leaves the picture alone
    int loads = 0;
    icon->onLoadSuccessEvent.Add({icon, [&] { ++loads; }});
    const auto reload = [&](const std::string& path) {
        icon->Reload(path);
        Run(3);
        return Seen();
    };
    EXPECT_EQ(reload("Icon/cow"), "Icon/cow");
    icon->Reload("Icon/cow");
    EXPECT_EQ(Seen(), "Icon/cow");  // nothing to do
    EXPECT_EQ(loads, 1);

    icon->Hide();
    EXPECT_EQ(Seen(), "");
    // The path is the same as before, yet it has to load again: Hide must make the component
    // forget what it showed, or this would count as nothing to do. The same holds after a texture
    // was given directly.
    EXPECT_EQ(reload("Icon/cow"), "Icon/cow");
    icon->Reload(Assets::LoadNow<Texture>("Icon/hen"));
    EXPECT_EQ(Seen(), "Icon/hen");
    EXPECT_EQ(reload("Icon/cow"), "Icon/cow");

    icon->Reload("Icon/hen");
    // The cancelled hen doesn't arrive, and the cow from before doesn't come back either.
    icon->CancelLoad();
    Run(3);
    EXPECT_EQ(Seen(), "");
    EXPECT_EQ(reload("Icon/none"), "");
    EXPECT_EQ(reload(""), "");
}

TEST(TextHelpers, ClipCutsWholeCharacters) {
    // The result is at most count - 1 bytes long, and a character that doesn't fit whole is
    // dropped. With 25 there is room for 24 bytes, which is eight characters of three bytes; "a😀"
    // has five bytes and so needs a count of 6. A count of 0 must not wrap round to a huge one.
    const struct {
        std::string text;
        std::size_t count;
        std::string clipped;
    } cases[] = {
        {std::string(30, 'a'), 25, std::string(24, 'a')},
        {std::string(24, 'a'), 25, std::string(24, 'a')},
        {std::string(25, 'a'), 25, std::string(24, 'a')},
        {"中中中中中中中中中中", 25, "中中中中中中中中"},
        {"a😀", 5, "a"},
        {"a😀", 6, "a😀"},
        {"中", 3, ""},
        {"", 25, ""},
        {"a", 0, ""},
    };
    for (const auto& [text, count, clipped] : cases)
        EXPECT_EQ(StringHelper::ClipByBytes(text, count), clipped) << text << " " << count;
}

struct ChatTexts : Icons {
    // The text member is initialised before this body runs, and after the slot of the base class
    // that it hangs on.
    ChatTexts() { text->SetFontSize(20); }
    float WidthOf(std::string_view words) const { return text->PreferredSizeOf(words).x; }
    Text* text = Object::Create("text", slot)->Add<Text>();
};

TEST_F(ChatTexts, BreakBetweenWordsAndCutThoseThatAreTooWide) {
    const auto split = [&](std::string_view message, float width) {
        const auto lines = TextUtil::SplitText(message, width, *text);
        return lines.text + "|" + std::to_string(lines.count);
    };
    EXPECT_EQ(split("two words", 1000), "two words|1");
    // The word that doesn't fit moves down whole, and the space before it stays on the upper line.
    EXPECT_EQ(split("two words", WidthOf("two wor")), "two \nwords|2");
    EXPECT_EQ(split("now I'm off!", WidthOf("now I'")), "now \nI'm \noff!|3");
    EXPECT_EQ(split("mm i", WidthOf("mm") + 1), "mm i|2");  // the line ends with the space
    EXPECT_EQ(split("a\nb", 1000), "a\nb|2");
    EXPECT_EQ(split("中中中", WidthOf("中中") + 1), "中中\n中|2");
    EXPECT_EQ(split("mmmm", WidthOf("mm") + 1), "mm\nmm|2");
    // A line takes at least one character even when that is too wide; otherwise the splitting
    // would get no further.
    EXPECT_EQ(split("mm", 1), "m\nm|2");
    EXPECT_EQ(split("hm!!!!", WidthOf("hm!!") + 1), "hm!!\n!!|2");
    EXPECT_EQ(split("😀", 1000), "⍁⍁|1");
    EXPECT_EQ(split("", 1000), "|1");
}

TEST_F(ChatTexts, LeaveRoomForTheOmissionMark) {
    const std::string mark = StringReader::GetString(1800026);
    const auto shown = [&](std::string_view message, float width) {
        TextUtil::SetTextOmit(message, width, *text);
        return text->GetText();
    };
    EXPECT_EQ(shown("short", 1000), "short");
    EXPECT_EQ(shown("a long message of many words", WidthOf("a long mess" + mark)), "a long mess" + mark);
    // The mark stays even where it is wider than the room itself.
    EXPECT_EQ(shown("a long message", 1), mark);
    EXPECT_EQ(shown("", 100), "");  // not the message before
}

TEST_F(WindowTest, TheSharedAtlasIsThereForCode) {
    Atlases::Ask("UIShareAtlas", {});  // the manager may have been made before there were any addresses
    Run();
    // Drops what was logged while the atlas was loading, so that the last check sees just the two
    // failed lookups.
    log.clear();
    ASSERT_TRUE(AtlasDatabase::GetTabFocusSprite());
    EXPECT_EQ(AtlasDatabase::GetTabNotFocusSprite()->name, "btn_005");
    EXPECT_FALSE(AtlasDatabase::GetSprite("UIShareAtlas", "none"));
    EXPECT_FALSE(AtlasDatabase::GetSprite("none", "btn_005"));
    EXPECT_EQ(log, (std::vector<std::string>{"指定的 Atlas 無法找到 Sprite： UIShareAtlas => none",
                                             "沒有指定的 Atlas ：none"}));
}

}  // namespace
