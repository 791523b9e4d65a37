#pragma once

#include <string>
#include <vector>

#include "common/steps/SkipFrameManager.h"
#include "engine/core/Binder.h"

class Animator;
class Text;
class TextField;
class Toggle;

/// A crop that grows by itself, for measuring what many of them cost. It has the states of `clips/Crop`.
class TestCrop : public Component, public ISkipFrameEnable {
public:
    float growingTime = 3;  // seconds
    float time = 0;         // since it was last switched on

    void PlayHarvest() { Play(harvest); }
    void PlayFinish() { Play(harvest); }
    void PlayRepeatedly() { Play(repeatedly); }
    // The clips' ends, or what comes before
    void FinishSeeding();
    void FinishHarvest() { Play(final); }
    void FinishRepeatedly() { FinishSeeding(); }

    void SetSkipFrameEnable(bool activeFrame) override;
    void Bind(Binder& bind) override;

protected:
    void Start() override;
    void Update() override;
    void Destroyed() override;

private:
    static constexpr const char *seedling = "SW_crop01_seedling", *growing = "SW_crop02_growing",
                                *final = "SW_crop03_final", *harvest = "SW_crop04_harvest",
                                *repeatedly = "SW_crop05_repeatedly";
    void Play(const char* state);
    void TellEnds();

    Ref<Animator> _animator;
    float curGrowingTime = 0;
    bool isGrowing = false, finishiSeeding = false;
    const char* _awaited = nullptr;  // the state whose end is to be told
};

/// Plants them by the hundred. With "skipFrame" each moves in every other frame only.
class TestCropGenerator : public Component {
public:
    void Bind(Binder& bind) override;

protected:
    void Created() override;
    void Update() override;

private:
    void Create();
    void DestroyCrops();
    void Switch(bool skipFrame);
    void Register(TestCrop& crop) const;

    Ref<TextField> value, value1;  // what and how many
    Ref<Toggle> skipFrame;
    Ref<Text> curTime;
    std::vector<Ref<TestCrop>> testCrops;
};
