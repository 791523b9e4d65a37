#pragma once

#include <memory>
#include <optional>
#include <vector>

#include "quests/orders/AOrderModel.h"
#include "ui/UIBase.h"

class Animator;
class PlayerOrderModel;
class UIOrderInfo;
class UIOrderScrollItem;
class UIShopPlayerCurrencyValueItem;
struct OnHelpOrderNotifyRemove;

/// The order board: what villagers ask for, and the advert order. In another player's village those orders
/// for which its owner asks help. It stays closed while there are none.
///
///     UIManager::OpenUI<UIOrder>(order.orderIndex());   // shows that order first
class UIOrder : public UIBase {
public:
    bool Show(bool show, const Opening& open = nullptr) override;
    void Open(std::optional<std::uint8_t> orderIndex = {});

    /// The order on show; null for none. It outlives the window.
    static const std::shared_ptr<AOrderModel>& NowOrderModel() { return _NowOrderModel; }

    // Who has fulfilled an order for which help was asked, in the village where the player is; 0 for nobody

    static std::uint32_t GetHelpPlayerId(std::uint8_t orderIndex);
    static bool IsOrderBeHelped(std::uint8_t orderIndex) { return GetHelpPlayerId(orderIndex) != 0; }

    // What can be done with an order. Answers change `PlayerOrders`.

    /// Delivers it, or takes the reward when somebody has helped. An advert may double the reward.
    static void Deal_CompleteOrder(std::uint8_t orderIndex, bool doubleReward);
    static void Deal_GiveUpOrder(const PlayerOrderModel& model);
    static void Deal_HelpOrderAdd(const PlayerOrderModel& model);
    /// For another player; the function is called once that is done.
    void Deal_HelpOrderAssist(std::uint8_t orderIndex, Callback<void()> onSuccessEndFunc);

    void Bind(Binder& bind) override;

protected:
    void Init() override;
    void RegisterEvent() override;
    void LateUpdate() override;

private:
    enum class RenewScrollItemType { NotRenew, TargetlItem, TargetItem_UseEmptyItemWhenNotFind, AllItem };
    using Model = std::shared_ptr<AOrderModel>;

    // The page

    /// Without force, as when it is tapped, an order that has nothing to show leaves the one on show.
    void displayOrder(Model model, bool forceSetModel, bool withAnim);
    /// Empty when the order can be chosen, or what the log says.
    static std::string WhyNotChoose(const AOrderModel* model);
    void TurnPage();
    /// The page has been turned.
    void HidePageBehind();
    void ShowGetReward();

    // The sheets

    void OnScrollItemClicked(UIOrderScrollItem& cell);
    void renewScrollItem(bool withAnim);
    void renewAdOrderScrollItem(bool withAnim);
    void renewOrderModel(std::int32_t orderIndex, bool forceSetModel, bool displayInfoPageWithAnim,
                         RenewScrollItemType renewScrollItemType, bool displayScrollItemWithAnim);
    void renewOrderModel(const Model& newOrderModel, bool forceSetModel, bool displayInfoPageWithAnim,
                         RenewScrollItemType renewScrollItemType, bool displayScrollItemWithAnim);
    void Renew(UIOrderScrollItem& cell, const Model& model, bool withAnim);
    UIOrderScrollItem* findScrollItem(const AOrderModel* model, bool getEmptyWhenNotFind) const;

    void HandleStorageItemModified();
    void HandleHelpOrderNotifyRemove(const OnHelpOrderNotifyRemove& event);
    static void RegetOtherPlayerOrderList();

    static constexpr const char *AnimStateName_AToB = "UIANI_TurnPage_AToB",
                                *AnimStateName_BToA = "UIANI_TurnPage_BToA";
    static inline Model _NowOrderModel;

    std::vector<Ref<UIShopPlayerCurrencyValueItem>> _currencyViewItems;
    std::vector<Ref<UIOrderScrollItem>> m_scrollItems;
    Ref<UIOrderScrollItem> _adOrderScrollItem;

    // Two pages take turns
    Ref<Animator> _anim;
    Ref<Object> _animPageA, _animPageB;
    Ref<UIOrderInfo> _uiOrderInfoA, _uiOrderInfoB, _nowUiOrderInfo;
    std::string _lastPlayAnimName;
    int _deployFrameCountdown = 0;  // frames until the page is laid out anew
    bool _deployWithAnim = false;

    bool _enableDealItemChangedEvent = true;  // changes of what the player has are shown at once
};
