#pragma once

#include <optional>
#include <vector>

#include "data/rows/QuestsRows.h"
#include "engine/core/Binder.h"

class Button;
class Text;
class UIMissionRewardIcon;
struct PlayerActivityItemData;

/// A step of a feast: what it asks for, what it brings, and the way there.
class UIEventPageStepItem : public Component {
public:
    void SetInfo(const PlayerActivityItemData& activity, std::size_t step);
    /// What it brings flies to where it is counted.
    void PlayReward() const;

    void Bind(Binder& bind) override;

private:
    enum class BtnState { eFinish = 1, eGet, eGo };

    void SetRewardAndState(bool start, std::uint32_t score, bool claimed);
    void OnBtnClick_Get();
    void OnBtnClick_Go();

    Ref<Text> TxtTitle, TxtNumber;
    Ref<Button> BtnGet, BtnGo;
    Ref<Object> GoFinish;
    std::vector<Ref<UIMissionRewardIcon>> rewardIcons;
    std::int32_t activityKey = 0;
    std::optional<ActivityCondition> data;
};
