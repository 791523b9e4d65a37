/*
 * Lays out one order's page according to the model's dynamic type: advert order, the player's own
 * or another player's. Display first hides the parts that differ, then one method for each kind
 * turns on what it needs. For an order that has been helped, the helper's card is requested and
 * arrives later as an event, which fills the box that was shown empty until then. The buttons act
 * on the stored model, mostly through UIOrder.
 */
#include "quests/orders/window/UIOrderInfo.h"

#include <algorithm>

#include "buying/adverts/AdMobManager.h"
#include "data/GameDataManager.h"
#include "data/StringReader.h"
#include "data/rows/CreaturesRows.h"
#include "engine/core/Log.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/graphics/Text.h"
#include "events/FlyToRequests.h"
#include "events/ZOREvent.h"
#include "player/CacheLoginData.h"
#include "player/PlayerData.h"
#include "player/cards/MeishiRequests.h"
#include "quests/orders/AdOrderModel.h"
#include "quests/orders/OrderService.h"
#include "quests/orders/PlayerOrders.h"
#include "quests/orders/window/UIOrder.h"
#include "quests/orders/window/UIOrderCooldown.h"
#include "quests/orders/window/UIOrderHelpSuccessInfo.h"
#include "quests/orders/window/UIOrderInfoCondition.h"
#include "quests/orders/window/UIOrderInfoReward.h"
#include "social/friends/FriendRequests.h"
#include "ui/dialog/UIPromptMessage.h"
#include "ui/look/AutoRawImage.h"

COMPONENT(UIOrderInfo);

static const PlayerOrders& HelpOrders() {
    return PlayerData::Of<PlayerOrders>();
}

/// How often the player may still watch such an advert today. Empty while there is none for them.
static std::string LeftToWatch(eAdType type) {
    // With a maximum of 5 and a UseCount of 2 the text says 3 of 5. Callers may take an empty
    // string as "no advert to offer", as ShowOwnButtons does.
    const auto& adverts = PlayerData::Of<PlayerAds>();
    const AdMobData* watched = adverts.GetAdMobData(type);
    if (!watched || !adverts.CheckAdMobAllCondition(type)) return {};
    const std::int64_t most = adverts.GetAdMobMaxCount(type);
    return StringReader::GetSomeOfAll(most - watched->UseCount, most);
}

void UIOrderInfo::Bind(Binder& bind) {
    BIND_FIELDS(bind, m_titleText, m_descText, m_orderLevelRawImage, _activeDeploy, _cooldownDeploy);
    BIND_FIELDS(bind, _boxB_need, _boxB_helped_selfOrder, _boxB_helped_otherOrder, _boxB_adOrder,
                _boxC_reward, m_rewards);
    BIND_FIELDS(bind, _boxD_button_selfOrder, m_deleteBtn, _raiseHelpBtn, _raiseHelpBtn_RemainTimesText,
                _boxD_button_otherOrder, m_helpPlayerBtn, _helpedMes_otherOrder, _boxD_button_doubleAd,
                _boxD_button_orderAd, _doubleAdBtnText, _orderAdBtnText);
    BIND_HANDLERS(bind, OnFinishBtnClicked, OnGiveUpBtnClicked, OnRaiseHelpBtnClicked, OnHelpPlayerBtnClicked,
                  OnDoubleAdBtnClicked, OnOrderAdBtnClicked, OnAddFriendBtnClicked);
}

// What it shows

void UIOrderInfo::Display(UIOrder* orderUi, std::shared_ptr<AOrderModel> orderModel) {
    _orderUi = orderUi;
    _orderModel = std::move(orderModel);
    // The page is reused from order to order, so what the last one turned on must go first. The
    // reward box isn't in the list because the method for each kind sets it, or hides the whole
    // active part around a cooldown.
    for (Object* part : {_boxB_need->object, _boxB_helped_selfOrder->object, _boxB_helped_otherOrder->object,
                         _boxB_adOrder.Get(), _boxD_button_selfOrder.Get(), _boxD_button_otherOrder.Get(),
                         _boxD_button_doubleAd.Get(), _boxD_button_orderAd.Get()})
        part->SetActive(false);
    _cooldownDeploy->UnDisplay();
    // From here on the methods may use the model and its table row without asking again whether
    // they exist.
    if (!_orderModel || !_orderModel->orderList() || _orderModel->OrderStatus() == eOrderStatus::None)
        return ShowEmpty();

    // A fresh Tracked replaces the one of the order shown before, and its registration goes with
    // it. This must stand before the methods below, since they may ask for the helper's card and
    // the answer has to find a listener.
    _whileDisplayed = std::make_unique<Tracked>();
    ZOREvent::Register<OnGetHelpPlayerMeishiSuccess>(
        _whileDisplayed.get(),
        [this](const OnGetHelpPlayerMeishiSuccess& e) { HandleGetHelpPlayerMeishiSuccess(e); });
    _activeDeploy->SetActive(true);
    ShowHeader();
    if (dynamic_cast<const AdOrderModel*>(_orderModel.get()))
        ShowAdOrder();
    else if (const auto* own = dynamic_cast<const PlayerOrderModel*>(_orderModel.get()))
        ShowOwnOrder(*own);
    else if (const auto* other = dynamic_cast<const HelperOrderModel*>(_orderModel.get()))
        ShowOtherOrder(*other);
}

void UIOrderInfo::ShowEmpty() {
    // Without a model GetHelpPlayerId gives 0 and DisplayGetReward does nothing.
    _orderModel.reset();
    m_titleText->SetText("");
    m_descText->SetText("");
    m_orderLevelRawImage->Hide();
    _activeDeploy->SetActive(false);
}

// Relies on Display having checked the row. A creature that the table doesn't know leaves the
// title blank, while description and quality are still shown.
void UIOrderInfo::ShowHeader() {
    const OrderList& row = *_orderModel->orderList();
    const auto creature = GameDataManager::GetData<BiologyList>(row.BiologyId, Key::Full);
    m_titleText->SetText(creature ? StringReader::GetString(creature->BiologyNameId) : "");
    m_descText->SetText(StringReader::GetString(row.OrderDescId));
    m_orderLevelRawImage->Reload(OrderService::GetQualityIconPath(row.OrderQuality));
}

void UIOrderInfo::ShowAdOrder() {
    _boxB_adOrder->SetActive(true);
    _boxC_reward->SetActive(true);
    DisplayRewards(_orderModel->recordRewards());
    _orderAdBtnText->SetText(LeftToWatch(eAdType::Order));
    _boxD_button_orderAd->SetActive(true);
}

void UIOrderInfo::ShowOwnOrder(const PlayerOrderModel& order) {
    // The cooldown panel takes the place of the whole active part, which Display has just turned
    // on, so nothing below needs to be filled.
    if (order.OrderStatus() == eOrderStatus::Cooldown) {
        _activeDeploy->SetActive(false);
        return _cooldownDeploy->Display(_orderModel);
    }
    // Both must hold: the order was put up for help, and somebody has answered.
    const bool isHelped = order.order().IsHelp && HelpOrders().IsOrderBeHelped(order.orderIndex());
    _boxC_reward->SetActive(true);
    DisplayRewards(order.recordRewards());
    // Set in both cases, as the same two buttons serve the next order too. An order that was
    // helped can be neither given up here nor put up for help again.
    m_deleteBtn->SetUsable(!isHelped);
    _raiseHelpBtn->object->SetActive(!isHelped);
    if (isHelped) {
        _boxD_button_selfOrder->SetActive(true);
        _boxB_helped_selfOrder->object->SetActive(true);
        // Cleared before the request goes out, so that the previous helper's card doesn't linger
        // and the clearing can't wipe the new one.
        _boxB_helped_selfOrder->ShowEmpty();
        return AskForHelper();
    }
    _boxB_need->object->SetActive(true);
    _boxB_need->DisplayConditions(order.conditionDatas(), false);
    ShowOwnButtons(order);
}

// Offers either the advert for a double reward or the usual buttons, never both. Called for own
// orders that nobody has helped with yet.
void UIOrderInfo::ShowOwnButtons(const PlayerOrderModel& order) {
    constexpr std::int32_t leftOfAll = 1810289;
    const auto isThere = [](const ResData& thing) {
        // Compared in 64 bits. With 5 needed, owning 5 is enough and owning 4 is not.
        return std::int64_t{thing.playerOwneCount()} >= thing.count;
    };
    const std::string left = LeftToWatch(eAdType::OrderDouble);
    // The advert is offered when the order isn't up for help, a view is left today and everything
    // wanted is in stock. One item short, and the player gets the usual buttons instead.
    if (!order.order().IsHelp && !left.empty() && std::ranges::all_of(order.conditionDatas(), isThere)) {
        _doubleAdBtnText->SetText(left);
        return _boxD_button_doubleAd->SetActive(true);
    }
    // With a limit of 3 and 1 request used, the text gets 2 and 3. The numbers are shown even when
    // the button below can't be used.
    const std::int32_t most = HelpOrders().GetHelpOrderTimesLimit();
    _raiseHelpBtn_RemainTimesText->SetText(
        StringReader::GetString(leftOfAll, most - HelpOrders().GetNowHelpOrderTimes(), most));
    _raiseHelpBtn->SetUsable(!order.order().IsHelp && HelpOrders().HasHelpTimes());
    _boxD_button_selfOrder->SetActive(true);
}

void UIOrderInfo::ShowOtherOrder(const HelperOrderModel& order) {
    // Another player's order is expected to be active. Anything else is logged and the page
    // hidden, rather than offering help that can't be given.
    if (order.OrderStatus() != eOrderStatus::Active) {
        Log::Error("不應該出現無效的別人訂單！");
        return _activeDeploy->SetActive(false);
    }
    const bool isHelped = HelpOrders().IsVillageOrderBeHelped(order.orderIndex());
    _boxD_button_otherOrder->SetActive(true);
    // Before help has come, the page shows reward and help button; afterwards, the message and the
    // helper's card take their place. That is why the rewards are filled in at the end, past the
    // return.
    _boxC_reward->SetActive(!isHelped);
    m_helpPlayerBtn->object->SetActive(!isHelped);
    _helpedMes_otherOrder->SetActive(isHelped);
    if (isHelped) {
        _boxB_helped_otherOrder->object->SetActive(true);
        _boxB_helped_otherOrder->ShowEmpty();
        return AskForHelper();
    }
    _boxB_need->object->SetActive(true);
    _boxB_need->DisplayConditions(order.conditionDatas(), false);
    DisplayRewards(order.recordRewards());
}

void UIOrderInfo::DisplayRewards(const std::vector<Reward>& rewards) {
    // Runs over the widgets, not the rewards, so that leftovers of a longer list are hidden. With
    // 4 widgets, 2 rewards fill the first two and hide the others; of 5 rewards the last isn't
    // drawn.
    for (std::size_t i = 0; i < m_rewards.size(); ++i) {
        const bool isUsed = i < rewards.size();
        m_rewards[i]->object->SetActive(isUsed);
        if (!isUsed) continue;
        // Coins and experience can carry the bonus mark, each by its own flag of the order. Other
        // rewards never get it.
        const bool isCoins = rewards[i].getItemPKey() == Reward::COIN_ITEM_PKEY;
        const bool isExp = rewards[i].RewardType == eRewardType::PlayerExp;
        m_rewards[i]->Display(rewards[i],
                              (isCoins && _orderModel->extraGold()) || (isExp && _orderModel->extraExp()));
        // Must follow Display, which stores the reward that the tip is made from.
        m_rewards[i]->UpdateTipData();
    }
}

void UIOrderInfo::DisplayGetReward() {
    // This also runs as a callback after help was given, when the page may have been emptied in
    // the meantime.
    if (!_orderModel) return;
    RequestFlyObjectByRewards rewards;
    rewards.Rewards = _orderModel->recordRewards();
    // DisplayRewards put reward i into widget i, so each position matches the reward with the same
    // index. The smaller size bounds the loop, as either list may be the longer one.
    for (std::size_t i = 0; i < std::min(rewards.Rewards.size(), m_rewards.size()); ++i)
        rewards.FromPositions.push_back(m_rewards[i]->object->transform.Position());
    rewards.FlyObjPositionType = eFlyObjPositionType::UIObj;
    rewards.IsSameTime = true;
    ZOREvent::Raise(rewards);
}

// Who has helped

std::uint32_t UIOrderInfo::GetHelpPlayerId() const {
    return _orderModel ? UIOrder::GetHelpPlayerId(_orderModel->orderIndex()) : 0;
}

// The answer doesn't come back here but as OnGetHelpPlayerMeishiSuccess, which Display has
// registered for.
void UIOrderInfo::AskForHelper() {
    SendServerToGetSocial(eMeishiSocialType::OrderHelp, {GetHelpPlayerId()});
}

void UIOrderInfo::HandleGetHelpPlayerMeishiSuccess(const OnGetHelpPlayerMeishiSuccess& e) {
    const auto& card = e.MeishiSocialData;
    // Cards of other players pass through the same event, and the page may have turned to another
    // order since it asked. A card is shown only if it belongs to this order's helper.
    if (card.MeishiBase.PlayerId != GetHelpPlayerId()) return;
    (CacheLoginData::IsSelfVillage() ? _boxB_helped_selfOrder : _boxB_helped_otherOrder)->Display(card);
}

// Its buttons

void UIOrderInfo::OnFinishBtnClicked() {
    UIOrder::Deal_CompleteOrder(_orderModel->orderIndex(), false);
}

void UIOrderInfo::OnGiveUpBtnClicked() {
    // The cast keeps advert orders and other players' orders out: for them a click does nothing.
    // The same goes for asking for help below.
    if (const auto* own = dynamic_cast<const PlayerOrderModel*>(_orderModel.get()))
        UIOrder::Deal_GiveUpOrder(*own);
}

void UIOrderInfo::OnRaiseHelpBtnClicked() {
    if (const auto* own = dynamic_cast<const PlayerOrderModel*>(_orderModel.get()))
        UIOrder::Deal_HelpOrderAdd(*own);
}

void UIOrderInfo::OnHelpPlayerBtnClicked() {
    // DisplayGetReward is handed over as a callback, so the flight of the rewards is left to the
    // outcome of the request and doesn't start with the click.
    _orderUi->Deal_HelpOrderAssist(_orderModel->orderIndex(), {this, &UIOrderInfo::DisplayGetReward});
}

void UIOrderInfo::OnDoubleAdBtnClicked() {
    AdMobManager::Instance().ShowRewardedAd(eAdType::OrderDouble);
}

void UIOrderInfo::OnOrderAdBtnClicked() {
    AdMobManager::Instance().ShowRewardedAd(eAdType::Order);
}

void UIOrderInfo::OnAddFriendBtnClicked() {
    // Read from the box of the player's own order. Until the card has come there is nobody to
    // invite, and a reason from WhyNotInvite that makes Refuse return true stops the request.
    const auto& helper = _boxB_helped_selfOrder->MeishiSocialData();
    if (helper && !UIPromptMessage::Refuse(WhyNotInvite(*helper)))
        ZORProtocol::Request_Q_Invite(helper->MeishiBase.PlayerId);
}
