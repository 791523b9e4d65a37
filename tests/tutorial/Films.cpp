/*
 * Checks when a video player reports its end, and what looping, a missing clip, a newer clip or
 * being hidden change about that. SetUp puts made-up clips of length 1 and 5 in place of real ones
 * and makes one player. Each test sets a clip up, lets time pass in Wait and reads from the shared
 * counter how often the callback came.
 */
#include <gtest/gtest.h>

#include "data/LoadFileManager.h"
#include "engine/Frame.h"
#include "engine/assets/Assets.h"
#include "engine/sound/Video.h"
#include "engine/ui/Interface.h"
#include "engine/ui/graphics/Picture.h"
#include "tutorial/VideoController.h"

namespace {

class Films : public testing::Test, public Tracked {
protected:
    void SetUp() override {
        LoadFileManager::set_IsDownloadFinish(true);
        Say("Short", 1);
        Say("Long", 5);
        film = Object::Create("film", Interface::Root());
        film->Add<Picture>();
        player = film->Add<VideoController>();
    }
    void TearDown() override {
        film->Destroy();
        Frame::Run(0.1, false);
        Assets::StopPretending();
    }
    static void Say(const std::string& name, int length) {
        const std::string text = R"({ "size": [8, 8], "length": )" + std::to_string(length) + " }";
        Assets::Pretend("Video/" + name + ".video", text);
    }
    static void Wait(double seconds) {
        // Goes on past the given time while assets are still loading, so a short wait is enough to
        // have the clip ready.
        for (double time = 0; time < seconds || Assets::IsBusy(); time += 0.1)
            Frame::Run(0.1, false);
    }
    Callback<void()> Count() {
        return {this, [this] { ++ends; }};
    }

    Ref<Object> film;
    Ref<VideoController> player;
    int ends = 0;
};

TEST_F(Films, EndOnceAndNeverWhenTheyLoop) {
    player->Setup("Video/Short", false, Count());
    player->Play(true);
    EXPECT_TRUE(player->HasClip()) << "it is on its way";
    Wait(3);
    EXPECT_EQ(ends, 1);
    player->Setup("Video/Short", true, Count());
    player->Play(true);
    Wait(3);
    EXPECT_EQ(ends, 1);
    film->SetActive(false);
    EXPECT_FALSE(player->HasClip());
}

TEST_F(Films, ThatAreMissingEndAtOnce) {
    player->Setup("Video/Nowhere", false, Count());
    Wait(0.3);
    EXPECT_EQ(ends, 1);
    EXPECT_FALSE(film->IsShown());
}

TEST_F(Films, GiveWayToTheNewestAndWaitWhileHidden) {
    player->Setup("Video/Long", false, Count());
    player->Setup("Video/Short", false, Count());
    film->SetActive(false);
    Wait(0.5);
    // The clip of length 5 was asked for first and must not replace the newer one, nor call back:
    // the count ends at 1, not 2.
    EXPECT_EQ(film->Get<Video>()->Length(), 1);
    film->SetActive(true);
    player->Play(true);
    Wait(2);
    EXPECT_EQ(ends, 1);
}

}  // namespace
