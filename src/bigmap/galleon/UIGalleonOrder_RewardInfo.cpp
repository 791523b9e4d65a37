/*
 * Shows the reward levels of an order, the line that grows with each full row, and the button that
 * sends the galleon off. deploy fills everything and starts the countdown to the end of the order.
 * When a row fills up, UIGalleonOrder calls updateDeployProcess and then updateDeployRewardGroup,
 * which redraw only the line and the level just reached. The groups point into the order's own
 * levels instead of copying them.
 */
#include "bigmap/galleon/UIGalleonOrder_RewardInfo.h"

#include <algorithm>

#include "bigmap/galleon/PlayerGalleon.h"
#include "bigmap/galleon/UIGalleonOrder.h"
#include "common/AnimUtility.h"
#include "engine/motion/Animator.h"
#include "engine/ui/controls/Control.h"
#include "engine/ui/graphics/Text.h"
#include "player/PlayerData.h"
#include "session/clock/Countdown.h"
#include "ui/look/AutoRawImage.h"
#include "ui/tips/TipOperate.h"

COMPONENT(UIGalleonOrder_RewardItem);
COMPONENT(UIGalleonOrder_RewardItemGroup);
COMPONENT(UIGalleonOrder_RewardInfo);

// A thing

void UIGalleonOrder_RewardItem::Bind(Binder& bind) {
    BIND_FIELDS(bind, _icon, _numText, _tip);
}

void UIGalleonOrder_RewardItem::deploy(const ResData& resource) {
    object->SetActive(static_cast<bool>(resource));
    if (!resource) return;
    _icon->Reload(resource.iconPath());
    _numText->SetText(std::to_string(resource.count));
    // The tip is optional, unlike the icon and the number.
    if (_tip) _tip->UpdateTipItemData(TipType::Text_ItemPKey, resource.itemListPKey());
}

// A level

void UIGalleonOrder_RewardItemGroup::Bind(Binder& bind) {
    BIND_FIELDS(bind, _anim, _rewardItems);
}

void UIGalleonOrder_RewardItemGroup::deploy(const Level& level) {
    object->SetActive(level.has_value());
    // Keeps a pointer to the level inside the order, so updateDeploy sees a later done mark
    // without a new deploy. The order has to outlive its use here.
    _data = level ? &level : nullptr;
    if (!level) return;
    const auto& rewards = level->resDatas();
    // Spare views get an empty resource and hide.
    for (std::size_t i = 0; i < _rewardItems.size(); ++i)
        _rewardItems[i]->deploy(i < rewards.size() ? rewards[i] : ResData());
    updateDeploy(false);
}

void UIGalleonOrder_RewardItemGroup::updateDeploy(bool withAnim) {
    // The level is tested as well as the pointer, because updateData can empty it in place while
    // this group still points to it.
    const bool isKnown = _data && *_data, isDone = isKnown && (*_data)->isDone();
    const char* done = withAnim ? "UIANI_LayerReward" : "UIANI_LayerReward_Getted";
    AnimUtility::PlayAnimAndDisableWhenEnd(_anim, isDone ? done : "UIANI_LayerReward_Ongoin",
                                           withAnim && isKnown ? 0 : 1);
}

// All levels

void UIGalleonOrder_RewardInfo::Bind(Binder& bind) {
    BIND_FIELDS(bind, _endTimeText, _lineAnim, _rewardItemGroups, _sendBtn);
    BIND_HANDLERS(bind, onClickBtn_send);
}

void UIGalleonOrder_RewardInfo::deploy(UIGalleonOrder* galleonUi) {
    _galleonUi = galleonUi;
    const auto& data = galleonUi->galleonData();
    object->SetActive(data != nullptr);
    if (!data) return;
    const auto& levels = data->rewardItemGroupDatas();
    for (std::size_t i = 0; i < _rewardItemGroups.size(); ++i) {
        // Stands in for levels that the order doesn't have; being empty, it hides the group and
        // leaves it without data.
        static const UIGalleonOrder_RewardItemGroup::Level none;
        _rewardItemGroups[i]->deploy(i < levels.size() ? levels[i] : none);
    }
    _sendBtn->SetUsable(true);
    // The time is turned from seconds into milliseconds. When it runs out, the galleon can no
    // longer be sent from here.
    Countdown::Show(_endTimeText, data->nextStateTime() * 1000,
                    {this, [this] { _sendBtn->SetUsable(false); }});
    updateDeployProcess(galleonUi, false);
}

void UIGalleonOrder_RewardInfo::updateDeployProcess(const UIGalleonOrder* galleonUi, bool withAnim) {
    if (!galleonUi) return;
    // The count becomes part of the clip's name, so it is kept from 0 to 3: two full rows play
    // UIANI_RewardLine2.
    const int full = std::clamp(galleonUi->galleonData()->completeRequestGroupCount(), 0, 3);
    AnimUtility::PlayAnimAndDisableWhenEnd(_lineAnim, "UIANI_RewardLine" + std::to_string(full),
                                           withAnim ? 0 : 1);
}

void UIGalleonOrder_RewardInfo::updateDeployRewardGroup(const UIGalleonOrder* galleonUi, bool withAnim) {
    // The count turns into the index of the newest level: 2 full rows give index 1, and none gives
    // -1, which is skipped.
    const int latest = galleonUi->galleonData()->completeRequestGroupCount() - 1;
    if (latest >= 0 && latest < std::ssize(_rewardItemGroups))
        _rewardItemGroups[latest]->updateDeploy(withAnim);
}

void UIGalleonOrder_RewardInfo::onClickBtn_send() {
    // Unusable until the answer arrives, so one order is not settled twice by quick taps. It comes
    // back in either case, but the countdown stops only if the galleon has sailed.
    _sendBtn->SetUsable(false);
    PlayerData::Of<PlayerGalleon>().checkAndSettleGalleonOrder({this, [this](bool hasSailed) {
                                                                    _sendBtn->SetUsable(true);
                                                                    if (hasSailed)
                                                                        Countdown::Stop(_endTimeText);
                                                                }});
}
