#include <gtest/gtest.h>

#include "engine/assets/AssetKinds.h"
#include "engine/core/time/Clock.h"
#include "engine/core/time/Steps.h"
#include "engine/render/Camera.h"
#include "engine/sound/Sound.h"
#include "engine/sound/SoundSource.h"
#include "engine/sound/Video.h"

namespace {

struct Sounding : testing::Test {
    Sounding() { setenv("SDL_AUDIODRIVER", "dummy", 0); }
    Object* object = Object::Create("speaker");
    ~Sounding() override {
        object->Destroy();
        Steps::DestroyDoomed();
    }
    static void Run(double seconds) {
        Clock::Advance(seconds);
        Steps::StartAll();
        Steps::Motion();
    }
};

TEST_F(Sounding, SourcesPlayClipsAndOthersOverThem) {
    const auto chime = Assets::LoadNow<Sound>("sounds/Chime"), click = Assets::LoadNow<Sound>("sounds/Click");
    ASSERT_TRUE(chime && click);
    auto* source = object->Add<SoundSource>();
    source->PlayOnce(chime);
    source->PlayOnce(click);
    Run(1);
    EXPECT_TRUE(source->IsPlaying());
    Run(1);
    EXPECT_FALSE(source->IsPlaying());
    source->SetClip(click);
    source->loop = true;
    source->Play();
    Run(60);
    EXPECT_TRUE(source->IsPlaying());
    source->Stop();
    EXPECT_FALSE(source->IsPlaying());
    source->Play();
    object->SetActive(false);
    EXPECT_FALSE(source->IsPlaying());

    EXPECT_EQ(source->Group(), Mixer::Group::Surroundings);
    source->SetGroup(Mixer::Group::Interface);
    EXPECT_EQ(Mixer::NameOf(source->Group()), "ui");
}

TEST_F(Sounding, FarIsHeardLess) {
    EXPECT_EQ(Sounds::StrengthAt({500, 0, 0}), 1) << "nobody listens";
    object->Add<Camera>()->main = true;
    EXPECT_EQ(Sounds::StrengthAt({5, 0, 0}), 1);
    EXPECT_GT(Sounds::StrengthAt({30, 0, 0}), Sounds::StrengthAt({70, 0, 0}));
    EXPECT_EQ(Sounds::StrengthAt({500, 0, 0}), 0);
}

TEST(SoundFiles, WavIsReadAndOtherThingsAreNot) {
    std::string wav = "RIFF....WAVEfmt ";
    const auto add = [&](std::uint32_t value, int size) {
        for (; size > 0; --size, value >>= 8)
            wav.push_back(static_cast<char>(value & 0xff));
    };
    add(16, 4), add(1, 2), add(1, 2), add(22050, 4), add(44100, 4), add(2, 2), add(16, 2);
    wav += "data";
    add(22050 * 2, 4);
    for (int i = 0; i < 22050; ++i)
        add(16384, 2);
    wav[4] = static_cast<char>((wav.size() - 8) & 0xff), wav[5] = static_cast<char>((wav.size() - 8) >> 8);
    wav[6] = wav[7] = 0;
    const auto sound = Sound::Decode(wav, "tone");
    ASSERT_TRUE(sound);
    EXPECT_NEAR(sound->Length(), 1, 0.01f);
    EXPECT_NEAR(sound->samples[44100], 16384, 300);
    EXPECT_FALSE(Sound::Decode(wav.substr(0, 20), "cut"));
    EXPECT_FALSE(Sound::Decode("OggS and nothing", "broken"));
    EXPECT_FALSE(Sound::Decode("", "empty"));
}

TEST_F(Sounding, VideosCountTheirTime) {
    auto* video = object->Add<Video>();
    int ends = 0;
    video->ended.Add({video, [&] { ++ends; }});
    video->Play();
    EXPECT_FALSE(video->IsPlaying()) << "without a clip";
    video->SetClip(std::make_shared<VideoClip>(VideoClip{"Film", 640, 360, 3}));
    video->loop = true;
    video->Play();
    Run(2);
    Run(2);
    EXPECT_EQ(ends, 1);
    EXPECT_FLOAT_EQ(video->Time(), 1);
    video->Pause();
    Run(9);
    EXPECT_TRUE(video->IsPaused());
    video->loop = false;
    video->Play();
    Run(2);
    EXPECT_EQ(ends, 2);
    EXPECT_FALSE(video->IsPlaying());
}

}  // namespace
