#pragma once

#include <memory>
#include <vector>

#include "engine/core/Binder.h"
#include "events/SocialEvents.h"
#include "quests/orders/HelperOrderModel.h"
#include "quests/orders/PlayerOrderModel.h"

class AutoRawImage;
class Button;
class Text;
class UIOrder;
class UIOrderCooldown;
class UIOrderHelpSuccessInfo;
class UIOrderInfoReward;
class UIOrderNeedInfo;
enum class eAdType : std::uint32_t;

/// A page of the order board's window: one order, with all that can be done about it. Below who asks, and for
/// what, lie three boxes of which each kind of order shows its own: what it wants or who has helped, what it
/// pays, and its buttons.
class UIOrderInfo : public Component {
public:
    /// Null shows an empty page.
    void Display(UIOrder* orderUi, std::shared_ptr<AOrderModel> orderModel);
    /// It hears no more of the player who has helped.
    void UnDisplay() { _whileDisplayed.reset(); }
    /// What the order pays flies to where it is counted.
    void DisplayGetReward();

    void Bind(Binder& bind) override;

protected:
    void Disabled() override { UnDisplay(); }

private:
    void ShowEmpty();
    void ShowHeader();
    void ShowAdOrder();
    void ShowOwnOrder(const PlayerOrderModel& order);
    void ShowOwnButtons(const PlayerOrderModel& order);
    void ShowOtherOrder(const HelperOrderModel& order);
    void DisplayRewards(const std::vector<Reward>& rewards);
    void AskForHelper();
    std::uint32_t GetHelpPlayerId() const;
    void HandleGetHelpPlayerMeishiSuccess(const OnGetHelpPlayerMeishiSuccess& e);

    void OnFinishBtnClicked();
    void OnGiveUpBtnClicked();
    void OnRaiseHelpBtnClicked();
    void OnHelpPlayerBtnClicked();
    void OnDoubleAdBtnClicked();
    void OnOrderAdBtnClicked();
    void OnAddFriendBtnClicked();

    Ref<Text> m_titleText, m_descText;
    Ref<AutoRawImage> m_orderLevelRawImage;
    Ref<Object> _activeDeploy;
    Ref<UIOrderCooldown> _cooldownDeploy;

    Ref<UIOrderNeedInfo> _boxB_need;
    Ref<UIOrderHelpSuccessInfo> _boxB_helped_selfOrder, _boxB_helped_otherOrder;
    Ref<Object> _boxB_adOrder;

    Ref<Object> _boxC_reward;
    std::vector<Ref<UIOrderInfoReward>> m_rewards;

    Ref<Object> _boxD_button_selfOrder;
    Ref<Button> m_deleteBtn, _raiseHelpBtn;
    Ref<Text> _raiseHelpBtn_RemainTimesText;
    Ref<Object> _boxD_button_otherOrder;
    Ref<Button> m_helpPlayerBtn;
    Ref<Object> _helpedMes_otherOrder;
    Ref<Object> _boxD_button_doubleAd, _boxD_button_orderAd;
    Ref<Text> _doubleAdBtnText, _orderAdBtnText;

    Ref<UIOrder> _orderUi;
    std::shared_ptr<AOrderModel> _orderModel;
    std::unique_ptr<Tracked> _whileDisplayed;
};
