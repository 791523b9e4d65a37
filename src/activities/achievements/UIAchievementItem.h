#pragma once

#include <string>
#include <vector>

#include "engine/core/Binder.h"
#include "session/AskedOnce.h"

class AchievementData;
class AutoRawImage;
class Button;
class Slider;
class Text;
class Toggle;
class UIMissionRewardIcon;

/// An achievement in the window.
class UIAchievementItem : public Component {
public:
    void Reload(const AchievementData& achievementData);
    /// Where its reward comes from.
    Vector3 GetReceiveEffectStartPos() const;

    /// What an achievement counts, in words; empty where its description says it.
    static std::string GetItemName(std::int32_t type, std::int32_t param);

    void Bind(Binder& bind) override;

private:
    void BtnClick_Receive();

    Ref<Text> tittleText, contentText, processText;
    Ref<AutoRawImage> iconImage;
    Ref<Slider> processSlider;
    Ref<Object> starObject, finishObject, rewardObject, receiveObject;
    Ref<Object> sliderLightObject;  // a file may leave it out
    std::vector<Ref<Toggle>> starToggle;
    std::vector<Ref<UIMissionRewardIcon>> rewardIcon;
    Ref<Button> receiveButton;
    std::int32_t pKey = 0, _rewardId = 0;
    AskedOnce<> _star;  // the answer shows the achievement anew
};
