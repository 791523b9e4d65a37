#pragma once

#include <memory>
#include <optional>

#include "farm/fishing/UIFishing.h"
#include "protocol/records/farm/FishingRecords.h"

class AutoRawImage;
class Picture;
class RenderTexture;
class Text;
class UIRenderModelTouch;

/// The catch, held up: the fish, which can be turned, a dial whose needle settles on its weight, and what
/// else came of it. All of that flies home when the panel is closed.
class UIFishingResult : public UIFishingBase {
public:
    /// The last catch.
    static inline std::optional<FishingRecords::sFishingResult> _result;

    /// Where the needle is so many seconds after it began, and the weight that goes with it.
    struct Needle {
        float angle = 0, weight = 0;
        bool isMoving = false;
    };
    static Needle NeedleAt(float time, float weight, float fullTurn);

    void Bind(Binder& bind) override;

protected:
    void Created() override;
    void Enabled() override;
    void Disabled() override;
    void Update() override { UpdateWieght(); }

private:
    void UpdateData();
    void UpdateWieght();
    void ShowFish();
    void FlyHome() const;
    void OnExit();

    Ref<Text> _fishName, _fishWeight, _playerEXP, _fishingEXP, _bonusCount;
    Ref<Object> _fishWeightMeterRoot;
    Ref<Picture> _fishImage;
    Ref<AutoRawImage> _chest;
    Ref<UIRenderModelTouch> modelTouch;

    std::shared_ptr<RenderTexture> _renderTexture;
    float _weightMax = 10;  // of one full turn of the dial
    float _weight = 5, _time = 0;
    bool _play = true, _wasShown = false;
};
