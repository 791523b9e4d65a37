/*
 * Checks how assets are loaded, shared, downloaded and made into objects and scenes. Each test
 * writes small files into its own folder, asks for them and then runs frames, because results are
 * reported in a later frame and not within the call. Callbacks are tied to an owner and are
 * dropped when it has gone. Told notes the life of its object in `steps`, which the fixture clears
 * at the start. Several tests count frames exactly, so an added RunFrame can change what they see.
 */
#include <gmock/gmock.h>

#include "engine/assets/Content.h"
#include "engine/assets/Template.h"
#include "engine/assets/Work.h"
#include "engine/core/Component.h"
#include "engine/core/Scene.h"
#include "engine/render/Png.h"
#include "engine/render/Texture.h"
#include "engine/sound/Sound.h"
#include "engine/system/Files.h"

namespace {

using testing::ElementsAre;
using testing::IsEmpty;

// Global because the components that write to it are made from files and know nothing of the test.
std::vector<std::string> steps;

// Created also notes the active scene, which tells whether a new scene was made active before its
// objects took their first step.
struct Told : Component {
    void Created() override { steps.push_back(object->Name() + " in " + Scene::Active().Name()); }
    void Destroyed() override { steps.push_back(object->Name() + " gone"); }
};
COMPONENT(Told);

class Loads : public Content {
protected:
    Loads() { steps.clear(); }

    // The callback lasts only as long as `owner`. A load that fails reports null, noted here as
    // "none".
    Callback<void(std::shared_ptr<const Assets::Bytes>)> Note(const std::string& name) {
        return {&owner, [this, name](const std::shared_ptr<const Assets::Bytes>& bytes) {
                    reports.push_back(name + "=" + (bytes ? *bytes : "none"));
                }};
    }

    Tracked owner;
    std::vector<std::string> reports;
};

TEST_F(Loads, ReportOnceInALaterFrame) {
    Write("Table/Price.txt", "5");
    Assets::Load("Table/Price", Note("price"));
    Assets::Load("", Note("empty"));
    Assets::Load("Table/Missing", Note("missing"));
    // Two ways to call off a load: dropping its handle, as here, and the end of its owner, as with
    // `gone` below. Neither may report.
    auto dropped = Assets::Load("Table/Price", Note("dropped"));
    dropped.Drop();
    {
        Tracked gone;
        Assets::Load<Assets::Bytes>("Table/Price", {&gone, [this](auto) { reports.push_back("gone"); }});
    }
    // Even the empty address, which needs no reading, has to wait for a frame.
    EXPECT_THAT(reports, IsEmpty());
    EXPECT_TRUE(Assets::IsBusy());
    RunFrame();
    EXPECT_THAT(reports, ElementsAre("price=5", "empty=none", "missing=none"));
    RunFrame();
    EXPECT_EQ(reports.size(), 3u);
    EXPECT_FALSE(Assets::IsBusy());
}

TEST_F(Loads, NoAddressLeavesTheFolder) {
    Write("inside.txt", "in");
    Write("sub/other.txt", "in");
    EXPECT_TRUE(Assets::ReadBuiltIn("inside.txt"));
    // "sub" is a folder, not a file. "sub/../inside.txt" would end up inside the folder, but it is
    // refused all the same, as are paths that climb out and absolute ones.
    for (const char* path : {"", "sub", "sub/../inside.txt", "../inside.txt", "/etc/passwd"})
        EXPECT_FALSE(Assets::ReadBuiltIn(path)) << path;
}

TEST_F(Loads, WhatIsKeptIsOne) {
    Write("Text.txt", "old");
    // While `first` is held, the same bytes come back although the file has changed. The store
    // doesn't keep them alive itself, so the file is read anew after the reset.
    auto first = Assets::LoadNow<Assets::Bytes>("Text");
    Write("Text.txt", "new");
    EXPECT_EQ(Assets::LoadNow<Assets::Bytes>("Text"), first);
    first.reset();
    EXPECT_EQ(*Assets::LoadNow<Assets::Bytes>("Text"), "new");
}

TEST_F(Loads, SpritesComeFromPicturesAndAtlases) {
    WritePng(PathOf("Icons/Coins.png"), 8, 4, std::vector<std::uint8_t>(8 * 4 * 4, 255));
    // The atlas belongs to the picture of the same name. Four numbers are the area, and four more
    // the border.
    Write("Icons/Coins.atlas", R"({ "coin": [0, 0, 4, 4], "frame": [4, 0, 4, 4, 1, 1, 1, 1] })");
    Write("Icons/Broken.png", "no picture");
    const auto frame = Assets::LoadNow<Sprite>("Icons/Coins[frame]");
    ASSERT_TRUE(frame);
    EXPECT_EQ(frame->area, (Rect{4, 0, 4, 4}));
    EXPECT_EQ(frame->border, Vector4(1));
    const auto whole = Assets::LoadNow<Sprite>("Icons/Coins");
    ASSERT_TRUE(whole);
    EXPECT_EQ(whole->area, (Rect{0, 0, 8, 4}));
    // Both sprites share one texture, so the picture is loaded once.
    EXPECT_EQ(whole->texture, frame->texture);
    for (const char* address : {"Icons/Coins[none]", "Icons/Coins[", "Icons/Broken", "Icons/Missing[coin]"})
        EXPECT_FALSE(Assets::LoadNow<Sprite>(address)) << address;
}

TEST_F(Loads, LargePicturesComeWhole) {
    constexpr int side = 300;
    WritePng(PathOf("Whole.png"), side, side, std::vector<std::uint8_t>(side * side * 4, 255));
    // The first 100 bytes take in the PNG's signature and header, 33 bytes, but not all of its
    // pixels.
    Write("Cut.png", Assets::ReadBuiltIn("Whole.png").value().substr(0, 100));
    Write("Drawn.drawn", R"({ "size": [300, 300], "shapes": [{ "box": [0, 0, 310, 310] }] })");
    // While this is on, a texture is reported only when its picture is complete, so IsComing must
    // be false inside the callback. It holds for all loads and is switched off again below.
    Assets::AwaitPictures(true);
    for (const char* address : {"Whole", "Drawn", "Cut"}) {
        std::shared_ptr<const Texture> came;
        bool wasComing = true;
        Assets::Load<Texture>(address, {&owner, [&](std::shared_ptr<const Texture> texture) {
                                            came = std::move(texture);
                                            wasComing = came && came->IsComing();
                                        }});
        // The callback writes to variables of this round of the loop, so the round can't end
        // before the load has.
        while (Assets::IsBusy())
            RunFrame();
        ASSERT_TRUE(came) << address;
        EXPECT_FALSE(wasComing) << address;
        // The cut picture still yields a texture, only not a solid one. The string_view makes this
        // compare the text and not the pointers.
        EXPECT_EQ(came->IsSolid(), address != std::string_view("Cut")) << address;
    }
    Assets::AwaitPictures(false);
    EXPECT_THAT(TakeErrors(), testing::Contains(testing::HasSubstr("Cut")).Times(1))
        << "a broken one stays clear, and the log says so";
}

TEST_F(Loads, SoundsAreMadeBesideTheFrameAndOnce) {
    Write("Beep.sound", R"({ "length": 0.5, "tones": [{ "pitch": 900 }] })");
    Write("Cut.sound", "{ ");
    Assets::AwaitPictures(true);
    std::vector<std::shared_ptr<const Sound>> came;
    for (const char* address : {"Beep", "Beep", "Cut"})
        Assets::Load<Sound>(
            address, {&owner, [&](std::shared_ptr<const Sound> sound) { came.push_back(std::move(sound)); }});
    while (Assets::IsBusy())
        RunFrame();
    Assets::AwaitPictures(false);
    ASSERT_EQ(came.size(), 3u);
    // The order in which the three arrive isn't relied on: the one null is counted and taken out,
    // and the two that remain must be the same sound.
    EXPECT_EQ(std::ranges::count(came, nullptr), 1) << "the broken one";
    std::erase(came, nullptr);
    EXPECT_EQ(came[0], came[1]);
    EXPECT_EQ(TakeErrors().size(), 1u);
}

TEST_F(Loads, InstancesNeedTheirParent) {
    Write("House.json", R"({ "components": { "Told": {} } })");
    const Ref<Object> parent = Object::Create("parent");
    const Ref<Object> gone = Object::Create("gone");
    std::vector<Ref<Object>> made;
    const Callback<void(Object*)> note(&owner, [&](Object* object) { made.emplace_back(object); });
    Assets::Instantiate("House", parent, note);
    Assets::Instantiate("House", gone, note);
    Assets::Instantiate("", nullptr, note);
    // The parent goes after the request but before the frame that would serve it, while the next
    // request names a parent that has already been destroyed. Both report null.
    gone->Destroy();
    Assets::Instantiate("House", gone, note);
    {
        Tracked nobody;
        Assets::Instantiate("House", nullptr, {&nobody, [](Object*) {}});
    }
    RunFrame();
    // Four of the five requests report. The fifth had an owner that was gone by then, so it made
    // no object either.
    ASSERT_EQ(made.size(), 4u);
    EXPECT_EQ(made[0]->Parent(), parent);
    EXPECT_FALSE(made[1] || made[2] || made[3]);
    EXPECT_EQ(steps.size(), 1u) << "and nothing was made for an owner that has gone";

    // Only a weak pointer is held, so it is the instance that keeps the template alive, until a
    // frame has cleared away the destroyed parent.
    std::weak_ptr<const Template> source = Assets::LoadNow<Template>("House");
    EXPECT_FALSE(source.expired()) << "kept by its instance";
    parent->Destroy();
    RunFrame();
    EXPECT_TRUE(source.expired());
}

TEST_F(Loads, GroupsAreDownloadedOnce) {
    Write("groups.json",
          R"({ "pk": { "a.txt": 300, "b.txt": 100 }, "bad": { "a.txt": 300, "none.txt": 5 } })");
    Write("a.txt", "a");
    Write("b.txt", "b");
    const std::int64_t before = Assets::CacheBytes();
    std::vector<std::optional<std::int64_t>> sizes;
    std::vector<bool> results;
    // The answer comes in the next frame, so that is run before the last size is read.
    const auto ask = [&](const char* label) {
        Assets::DownloadSize(label,
                             {&owner, [&](std::optional<std::int64_t> size) { sizes.push_back(size); }});
        RunFrame();
        return sizes.back();
    };
    const Callback<void(bool)> note(&owner, [&](bool ok) { results.push_back(ok); });
    EXPECT_EQ(ask("pk"), 400);
    EXPECT_EQ(ask("unknown"), 0);

    const auto loading = Assets::Download("pk", note);
    Assets::Download("pk", note);  // twice at once, but its bytes count once
    RunFrame();
    // The bytes make up the first half of the progress, and one file comes in per frame: 300 / 400
    // / 2 = 0.375. The sizes are those in groups.json; the files themselves hold one byte each.
    EXPECT_FLOAT_EQ(loading.Done(), 0.375f);
    const auto noted = Files::Read("downloads.json");
    EXPECT_TRUE(noted && noted->find("a.txt") != std::string::npos) << "a restart now goes on from here";
    RunFrame();
    EXPECT_FLOAT_EQ(loading.Done(), 0.5f) << "all bytes are in";
    RunFrame();
    EXPECT_FLOAT_EQ(loading.Done(), 1);
    RunFrame();
    EXPECT_THAT(results, ElementsAre(true, true));
    EXPECT_EQ(ask("pk"), 0);
    // Asked for twice, but counted once.
    EXPECT_EQ(Assets::CacheBytes() - before, 400);

    // a.txt is there already, so only the 5 bytes of none.txt are left. That file doesn't exist,
    // so the download fails and the 5 stay.
    EXPECT_EQ(ask("bad"), 5);
    Assets::Download("bad", note);
    RunFrame();
    EXPECT_THAT(results, ElementsAre(true, true, false));
    EXPECT_EQ(ask("bad"), 5);
    Write("groups.json", "{");
    // A list that can't be read gives no size at all, unlike an unknown label, which gives 0.
    EXPECT_EQ(ask("pk"), std::nullopt);
}

TEST_F(Loads, ASceneTakesThePlaceOfTheOthers) {
    Write("Meadow.json",
          R"({ "nodes": [{ "name": "tree", "components": { "Told": {} } }, { "name": "well" }] })");
    Write("Hill.json", R"({ "nodes": [{ "name": "stone", "components": { "Told": {} } }] })");
    Ref<Scene> scene;
    int reported = 0;
    const Callback<void(Scene*)> note(&owner, [&](Scene* loaded) { scene = loaded, ++reported; });
    const Ref<Object> old = Object::Create("old");
    const Ref<Object> kept = Object::Create("kept");
    old->Add<Told>();
    kept->KeepOverScenes();
    const std::string before = Scene::Active().Name();
    // Adding Told to `old` has already noted a step.
    steps.clear();

    Assets::LoadScene("Missing", Assets::SceneMode::Alone, note);
    RunFrame();
    EXPECT_EQ(reported, 1);
    // A scene that can't be found leaves the present one alone and reports null.
    EXPECT_TRUE(old && !scene);

    Assets::LoadScene("Meadow", Assets::SceneMode::Alone, note);
    RunFrame();
    // The change takes two frames: the old objects go in the first, and the new ones are made and
    // reported in the second.
    EXPECT_THAT(steps, ElementsAre("old gone"));
    EXPECT_EQ(reported, 1);
    RunFrame();
    EXPECT_THAT(steps, ElementsAre("old gone", "tree in Meadow"));
    ASSERT_TRUE(scene);
    EXPECT_EQ(scene->Roots().size(), 2u);
    EXPECT_EQ(Scene::Count(), 1);
    EXPECT_TRUE(kept);

    // The callback is about to overwrite `scene`, so Meadow is kept here for the comparison below.
    const Ref<Scene> meadow = scene;
    Assets::LoadScene("Hill", Assets::SceneMode::Beside, note);
    RunFrame();
    RunFrame();
    // A scene loaded beside another doesn't become the active one by itself.
    EXPECT_EQ(steps.back(), "stone in Meadow");
    EXPECT_EQ(scene->Roots()[0]->GetScene(), scene);
    EXPECT_EQ(Scene::Count(), 2);
    scene->MakeActive();
    scene->Unload();
    // The reference is empty at once, and the active scene falls back to Meadow, but the count
    // drops only with the next frame.
    EXPECT_FALSE(scene);
    EXPECT_EQ(Scene::Count(), 2) << "until its objects are gone";
    EXPECT_EQ(&Scene::Active(), meadow);
    RunFrame();
    EXPECT_EQ(Scene::Count(), 1);
    // It outlives scene changes, so it has to be removed by hand.
    kept->Destroy();
    RunFrame();
}

}  // namespace
