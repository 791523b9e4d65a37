#pragma once

#include <optional>
#include <vector>

#include "bigmap/galleon/PlayerGalleonOrderData.h"
#include "engine/core/Binder.h"

class Animator;
class AutoRawImage;
class Control;
class Text;
class TipOperate;
class UIGalleonOrder;

/// One thing of a reward.
class UIGalleonOrder_RewardItem : public Component {
public:
    /// Hidden for nothing.
    void deploy(const ResData& resource);
    void Bind(Binder& bind) override;

private:
    Ref<AutoRawImage> _icon;
    Ref<Text> _numText;
    Ref<TipOperate> _tip;  // may be missing
};

/// What the player gets for one more full row.
class UIGalleonOrder_RewardItemGroup : public Component {
public:
    using Level = std::optional<PlaeyrGalleonOrderRewardItemGroupData>;

    void deploy(const Level& level);
    void updateDeploy(bool withAnim);
    void Bind(Binder& bind) override;

private:
    Ref<Animator> _anim;
    std::vector<Ref<UIGalleonOrder_RewardItem>> _rewardItems;
    const Level* _data = nullptr;
};

/// All levels of the reward, until when the galleon stays, and the button that sends it off.
class UIGalleonOrder_RewardInfo : public Component {
public:
    void deploy(UIGalleonOrder* galleonUi);
    void updateDeployProcess(const UIGalleonOrder* galleonUi, bool withAnim);
    /// The level that has just been reached.
    void updateDeployRewardGroup(const UIGalleonOrder* galleonUi, bool withAnim);
    void Bind(Binder& bind) override;

private:
    void onClickBtn_send();

    Ref<Text> _endTimeText;
    Ref<Animator> _lineAnim;
    std::vector<Ref<UIGalleonOrder_RewardItemGroup>> _rewardItemGroups;
    Ref<Control> _sendBtn;
    Ref<UIGalleonOrder> _galleonUi;
};
