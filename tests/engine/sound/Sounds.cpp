/*
 * Plays sounds and videos on a clock that the tests advance themselves, records what the mixer
 * sends to a device, and feeds the decoder good and broken files. The fixture gives each of its
 * tests one object to hang components on, and time passes for them through its Run. The mixing
 * test goes another way: it plays in a child process whose SDL writes to disk, then the parent
 * reads the samples back and measures them. The decoding tests need neither the object nor the
 * clock.
 */
#include <algorithm>
#include <filesystem>
#include <fstream>
#include <sstream>
#include <thread>

#include <gtest/gtest.h>

#include "engine/assets/AssetKinds.h"
#include "engine/core/time/Arrivals.h"
#include "engine/core/time/Clock.h"
#include "engine/core/time/Steps.h"
#include "engine/render/Camera.h"
#include "engine/render/Model.h"
#include "engine/render/renderers/ModelRenderer.h"
#include "engine/sound/Footsteps.h"
#include "engine/sound/Sound.h"
#include "engine/sound/SoundSource.h"
#include "engine/sound/Video.h"
#include "engine/system/Files.h"
#include "engine/system/OwnProcess.h"
#include "engine/system/Paths.h"

namespace {

struct Sounding : testing::Test {
    Object* object = Object::Create("speaker");
    ~Sounding() override {
        // Destroy is followed by DestroyDoomed so that no speaker is left over for the next test.
        object->Destroy();
        Steps::DestroyDoomed();
    }
    // The clock moves first, so the steps that run after it see the new time.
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
    // Both clips sound together without SetClip. At least one lasts beyond the first second, and
    // both have ended after the next.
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
    // The source was started again just before, so the silence checked next comes from SetActive
    // and not from the earlier Stop.
    object->SetActive(false);
    EXPECT_FALSE(source->IsPlaying());

    EXPECT_EQ(source->Group(), Mixer::Group::Surroundings);
    source->SetGroup(Mixer::Group::Interface);
    EXPECT_EQ(Mixer::NameOf(source->Group()), "ui");
}

TEST_F(Sounding, FarIsHeardLess) {
    EXPECT_EQ(Sounds::StrengthAt({500, 0, 0}), 1) << "nobody listens";
    // From here on there is a listener: 5 units away is still full strength, 500 is silence, and
    // in between it falls with the distance.
    object->Add<Camera>()->main = true;
    EXPECT_EQ(Sounds::StrengthAt({5, 0, 0}), 1);
    EXPECT_GT(Sounds::StrengthAt({30, 0, 0}), Sounds::StrengthAt({70, 0, 0}));
    EXPECT_EQ(Sounds::StrengthAt({500, 0, 0}), 0);
}

constexpr const char* recording = "recorded.raw";

/// What a device plays: a process that has none open yet has SDL write it to a file, as fast as it can.
std::vector<float> Recorded(const std::function<void()>& play) {
    const std::string file = Files::PathOf(recording);
    RunInOwnProcess([&] {
        // SDL reads these when it opens its audio device, so they have to be set before play runs.
        // They change the child's environment alone.
        setenv("SDL_AUDIODRIVER", "disk", 1);
        setenv("SDL_DISKAUDIOFILE", file.c_str(), 1);
        setenv("SDL_DISKAUDIODELAY", "1", 1);
        play();
    });
    std::ifstream written(file, std::ios::binary);
    // The child has ended by now, so the file no longer grows. It holds raw floats, hence the
    // division.
    std::vector<float> samples(std::filesystem::file_size(file) / sizeof(float));
    written.read(reinterpret_cast<char*>(samples.data()),
                 static_cast<std::streamsize>(samples.size() * sizeof(float)));
    std::filesystem::remove(file);
    return samples;
}

TEST(Mixing, NothingClicksWhenSoundsComeChangeAndGo) {
    const auto samples = Recorded([] {
        const auto wait = [] {  // until half a second more has been played
            // Half a second of two-channel floats is rate / 2 * 2 * sizeof(float) bytes, which
            // comes to rate * sizeof(float).
            const std::uint64_t end = Files::Size(recording) + Sound::rate * sizeof(float);
            // The count ends the wait after some 30 seconds of 1 ms sleeps, so a device that never
            // opens can't hang the test.
            for (int i = 0; i < 30'000 && Files::Size(recording) < end; ++i) {
                std::this_thread::sleep_for(std::chrono::milliseconds(1));
                Arrivals::Run();  // the device, once it is open
            }
        };
        auto level = std::make_shared<Sound>();
        // One second for two channels at a steady half of full scale: 16384 / 32768 = 0.5. A flat
        // sound has no jump where it loops, so a leap in the recording comes from the mixing.
        level->samples.assign(std::size_t{2} * Sound::rate, 16384);
        const Mixer::Voice voice = Mixer::Start(level, Mixer::Group::Surroundings, 1, true);
        wait();
        Mixer::SetGroup(voice, Mixer::Group::Interface);  // where changes are quick
        wait();
        Mixer::SetVolume(Mixer::Group::Interface, -20);
        wait();
        Mixer::SetStrength(voice, 0.5f);
        wait();
        Mixer::Stop(voice);
        wait();
    });
    ASSERT_GT(samples.size(), 2u);
    float loudest = 0, leap = 0;
    // The channels alternate, so the previous sample of the same channel is two places back and
    // the loop has to start at 2.
    for (std::size_t i = 2; i < samples.size(); ++i) {
        loudest = std::max(loudest, samples[i]);
        leap = std::max(leap, std::abs(samples[i] - samples[i - 2]));
    }
    EXPECT_LT(samples.front(), 0.001f) << "surroundings come slowly";
    EXPECT_NEAR(loudest, 0.5f, 0.0001f);
    // Going from 0 to 0.5 in leaps below 0.001 takes more than 500 frames, so the start, the
    // changes and the stop all have to be gradual.
    EXPECT_LT(leap, 0.001f);
    EXPECT_EQ(samples.back(), 0) << "it has gone";
}

TEST_F(Sounding, StepsSoundLikeWhatIsUnderfoot) {
    auto* way = object->Add<ModelRenderer>();
    // An underfoot line applies to the shapes after it, so the large plane names nothing and the
    // caller's "grass" stands there. The model is moved to x = 100, which puts the wooden box at
    // 102 and the water at 98.
    way->SetModel(Model::Read(R"(plane size 8 1 8
underfoot wood
box at 2 0 0 size 2 0.4 2
box at 2 1 0.9 size 2 0.1 0.1
underfoot water
plane at -2 0.01 0 size 2 1 2)",
                              "way"));
    object->transform.SetPosition({100, 0, 0});
    Run(0.1);
    EXPECT_EQ(Footsteps::SoundAt({100, 0, 0}, "grass"), "grass") << "the model says nothing there";
    EXPECT_EQ(Footsteps::SoundAt({102, 0, 0}, "grass"), "wood");
    EXPECT_EQ(Footsteps::SoundAt({102, 0, 0.9f}, "grass"), "wood") << "below the railing";
    EXPECT_EQ(Footsteps::SoundAt({98, 0, 0}, "grass"), "water");
    EXPECT_EQ(Footsteps::SoundAt({98, 3, 0}, "grass"), "grass") << "far above it";
    EXPECT_EQ(Footsteps::SoundAt({50, 0, 0}, "grass"), "grass");
    // A cover outranks even the wood that the model names. It belongs to no object that the
    // fixture destroys, so the test has to take it back itself.
    Footsteps::Cover("snow");
    EXPECT_EQ(Footsteps::SoundAt({102, 0, 0}, "grass"), "snow");
    Footsteps::Cover("");
}

TEST(SoundFiles, WavIsReadAndOtherThingsAreNot) {
    std::string wav = "RIFF....WAVEfmt ";
    // Appends the lowest byte first, as WAV wants it: 22050 is 0x5622 and becomes 22 56 00 00.
    const auto add = [&](std::uint32_t value, int size) {
        for (; size > 0; --size, value >>= 8)
            wav.push_back(static_cast<char>(value & 0xff));
    };
    // The format chunk: 16 bytes long, PCM, one channel, 22050 samples a second, 44100 bytes a
    // second, 2 bytes a frame, 16 bits a sample.
    add(16, 4), add(1, 2), add(1, 2), add(22050, 4), add(44100, 4), add(2, 2), add(16, 2);
    wav += "data";
    add(22050 * 2, 4);
    for (int i = 0; i < 22050; ++i)
        add(16384, 2);
    // The size field leaves out the first 8 bytes. Here it is 44144 - 8 = 44136, or 0xAC68, which
    // fits into two bytes, so the upper two are zero.
    wav[4] = static_cast<char>((wav.size() - 8) & 0xff), wav[5] = static_cast<char>((wav.size() - 8) >> 8);
    wav[6] = wav[7] = 0;
    const auto sound = Sound::Decode(wav, "tone");
    ASSERT_TRUE(sound);
    EXPECT_NEAR(sound->Length(), 1, 0.01f);
    // The file holds 22050 samples, so this index exists only because decoding converts them to a
    // higher rate and more channels. The tolerance leaves room for that conversion.
    EXPECT_NEAR(sound->samples[44100], 16384, 300);
    // 20 bytes end right after the length of the format chunk, before its contents.
    EXPECT_FALSE(Sound::Decode(wav.substr(0, 20), "cut"));
    EXPECT_FALSE(Sound::Decode("OggS and nothing", "broken"));
    EXPECT_FALSE(Sound::Decode("", "empty"));
}

TEST(SoundFiles, EveryOneOfOurOwnIsHeard) {
    int count = 0;
    for (const auto& file : std::filesystem::recursive_directory_iterator(Paths::Assets() / "sounds")) {
        if (file.path().extension() != ".sound") continue;
        std::stringstream text;
        text << std::ifstream(file.path()).rdbuf();
        const auto sound = Sound::Decode(text.str(), file.path().stem());
        ASSERT_TRUE(sound) << file.path();
        // A file may decode without an error and still be silent, which the check before wouldn't
        // notice.
        EXPECT_TRUE(std::ranges::any_of(sound->samples, [](int sample) { return sample != 0; }))
            << file.path();
        ++count;
    }
    // Without this the test would pass on a folder that has no sounds in it.
    EXPECT_GT(count, 0);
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
    // Four seconds in a looping film of three: one end is told, and 4 - 3 = 1 second of the next
    // round has been played.
    Run(2);
    Run(2);
    EXPECT_EQ(ends, 1);
    EXPECT_FLOAT_EQ(video->Time(), 1);
    video->Pause();
    Run(9);
    EXPECT_TRUE(video->IsPaused());
    // The pause held the time at 1 through those 9 seconds, so 2 more reach the end at 3. Without
    // the loop the video then stops.
    video->loop = false;
    video->Play();
    Run(2);
    EXPECT_EQ(ends, 2);
    EXPECT_FALSE(video->IsPlaying());
}

}  // namespace
