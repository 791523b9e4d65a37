/*
 * Draws the order board: one page for the order on show, and sheets to choose from. Most server
 * events go through renewOrderModel, which hands the slot's current model to displayOrder for the
 * page and to Renew for its sheet. displayOrder notes the order in the static _NowOrderModel and
 * starts a countdown; LateUpdate then lets TurnPage lay out the page, so changes that follow
 * closely give a single layout. Sheets are matched to orders by slot index, while the advert order
 * has its own sheet and is recognised by its type.
 */
#include "quests/orders/window/UIOrder.h"

#include <algorithm>

#include "buying/adverts/PlayerAds.h"
#include "engine/core/Log.h"
#include "engine/motion/Animator.h"
#include "events/BuildingEvents.h"
#include "events/PlayerEvents.h"
#include "events/QuestEvents.h"
#include "events/RegEvent.h"
#include "events/SessionEvents.h"
#include "events/ShopEvents.h"
#include "player/CacheLoginData.h"
#include "player/PlayerData.h"
#include "quests/orders/PlayerAdOrder.h"
#include "quests/orders/PlayerOrders.h"
#include "quests/orders/window/UIOrderInfo.h"
#include "quests/orders/window/UIOrderScrollItem.h"
#include "session/TimeComponent.h"
#include "ui/UIManager.h"
#include "ui/confirm/UIConfirmBox.h"
#include "ui/dialog/UIPromptMessage.h"
#include "ui/widgets/UIShopPlayerCurrencyValueItem.h"

COMPONENT(UIOrder);

namespace {

PlayerOrders& Orders() {
    return PlayerData::Of<PlayerOrders>();
}
const std::shared_ptr<AdOrderModel>& AdOrder() {
    return PlayerData::Of<PlayerAdOrder>().adOrderData();
}

bool IsHome() {
    return CacheLoginData::IsSelfVillage();
}

// Null and status None both count as no order. A slot in cooldown does count, so it keeps its
// sheet.
bool IsThere(const std::shared_ptr<AOrderModel>& order) {
    return order && order->OrderStatus() != eOrderStatus::None;
}

/// What its slot holds by now: with a new connection all orders come anew.
std::shared_ptr<AOrderModel> InItsSlot(const std::shared_ptr<AOrderModel>& order) {
    if (dynamic_cast<const AdOrderModel*>(order.get())) return AdOrder();
    const auto now = Orders().GetSingleOrderModel(IsHome(), order->orderIndex());
    // renewOrderModel stops with an error on null, so an emptied slot is passed on as a blank
    // order with the same index.
    return now ? now : std::make_shared<HelperOrderModel>(order->orderIndex(), Protocol::Data::HelpOrder());
}

/// The player stands before the board.
void OpenBoard(const RequestBuildingWindow& request) {
    if (request.Type == eBuildingType::OrderBuilding) UIManager::OpenUI<UIOrder>();
}
const RegEvent listeners[] = {&OpenBoard};

}  // namespace

void UIOrder::Bind(Binder& bind) {
    UIBase::Bind(bind);
    BIND_FIELDS(bind, _currencyViewItems, m_scrollItems, _adOrderScrollItem, _anim, _animPageA, _animPageB,
                _uiOrderInfoA);
    // After an animated turn nothing in this class calls HidePageBehind, so it is bound for calls
    // from outside; TurnPage calls it directly when there is no animation.
    BIND_HANDLERS(bind, HidePageBehind);
}

void UIOrder::Init() {
    // Read before either page is renamed, so that both names come from the same root: "Info" gives
    // "Info_A" and "Info_B".
    const std::string name = _uiOrderInfoA->object->Name();
    _uiOrderInfoB = _uiOrderInfoA->object->Clone(_animPageB)->Get<UIOrderInfo>();
    _uiOrderInfoB->object->SetName(name + "_B");
    _uiOrderInfoA->object->SetName(name + "_A");

    using enum Protocol::eCurrencyType;
    constexpr std::array shown{Cash, Coin, TradeGrass, TradeSand, TradeIce};
    // The shorter of the two lists sets the end: with three views, the first three currencies are
    // shown and the other two are left out.
    for (std::size_t i = 0; i < std::min(shown.size(), _currencyViewItems.size()); ++i)
        _currencyViewItems[i]->setData(shown[i]);
    for (const auto& cell : m_scrollItems)
        cell->SetClickEvent({this, &UIOrder::OnScrollItemClicked});
    _adOrderScrollItem->SetClickEvent({this, &UIOrder::OnScrollItemClicked});
}

// Ties the window to its events through WhileShown(). Events that name a slot share one lambda,
// whose event type follows from the member pointer it is given.
void UIOrder::RegisterEvent() {
    using enum RenewScrollItemType;
    /// An order of that slot is another now: how its page and its sheet are shown.
    const auto renews = [this]<class Event>(std::int32_t Event::*slot, bool turnsPage,
                                            RenewScrollItemType cells, bool movesSheet) {
        ZOREvent::Register<Event>(WhileShown(), [=, this](const Event& event) {
            renewOrderModel(event.*slot, true, turnsPage, cells, movesSheet);
        });
    };
    // A new order may belong to a slot that has no sheet yet, so it may take a free one. The
    // events with TargetlItem concern orders that should already have theirs.
    renews(&OnGetNewOrderSuccess::OrderIndex, true, TargetItem_UseEmptyItemWhenNotFind, true);
    renews(&OnAbortOrderSuccess::OrderIndex, true, TargetlItem, true);
    // The order itself stays the same and only its help state changes, so neither page nor sheet
    // moves.
    renews(&OnHelpOrderAddSuccess::OrderIndex, false, TargetlItem, false);
    renews(&OnGetHelpOrderNotifyAssist::OrderIndex, true, TargetlItem, false);
    renews(&OnHelpOrderNotifyAdd::orderIndex, true, TargetItem_UseEmptyItemWhenNotFind, true);
    renews(&OnOrderSlotChanged::OrderIndex, false, TargetlItem, false);
    Listen(&UIOrder::HandleHelpOrderNotifyRemove);
    ZOREvent::Register<OnGetHelpOrderNotifyAssist>(WhileShown(), [](const OnGetHelpOrderNotifyAssist& event) {
        if (_NowOrderModel && _NowOrderModel->orderIndex() == event.OrderIndex)
            UIConfirmBox::CloseAllPage();  // nobody has to pay for what it wanted any more
    });
    PlayerData::Of<PlayerAdOrder>().onAdOrderCooldownEndEvent.Add(
        {WhileShown(), [this] {
             if (IsHome()) renewOrderModel(AdOrder(), true, true, TargetItem_UseEmptyItemWhenNotFind, true);
         }});

    const auto renewAll = [this] {
        renewScrollItem(false);
        renewAdOrderScrollItem(false);
        // InItsSlot reads the order's index, so it must not be given null.
        if (_NowOrderModel)
            renewOrderModel(InItsSlot(_NowOrderModel), true, false, TargetItem_UseEmptyItemWhenNotFind,
                            false);
    };
    // Bonuses raise what an order pays.
    ZOREvent::Register<OnAdvertLoaded, OnReadyGame, OnNewDay, OnBuffsChanged, OnVillageHelpOrders>(
        WhileShown(), renewAll);
    Listen<OnStorageItemModified>(&UIOrder::HandleStorageItemModified);
    Listen<OnOrderCompleted, RequestOrderBuildingPerform>(&UIOrder::ShowGetReward);
}

bool UIOrder::Show(bool show, const Opening& open) {
    if (!show) return UIBase::Show(false);
    constexpr std::int32_t noOrders = 1810270;
    // A window closed while a help request was on its way may have left this off.
    _enableDealItemChangedEvent = true;
    // The advert order is not among these, so it alone does not open the board.
    if (std::ranges::any_of(Orders().GetOrders(IsHome()), IsThere))
        return UIBase::Show(
            true, open ? open : [this](UIBase&) { Open(); });
    UIPromptMessage::CenterMsg(noOrders);
    return UIBase::Show(false);
}

void UIOrder::Open(std::optional<std::uint8_t> orderIndex) {
    const PlayerOrders::Orders orders = Orders().GetOrders(IsHome());
    // At home the wanted slot decides. In another village the index is ignored and the first slot
    // that isn't null is taken.
    const auto isFirst = [&](const Model& order) {
        return order && (!IsHome() || order->orderIndex() == orderIndex);
    };
    // Needs a list that isn't empty, which the check in Show ensures. At home without an index
    // this is slot 0, whatever it holds.
    Model first = orders.front();
    if (!IsHome() || orderIndex) {
        const auto found = std::ranges::find_if(orders, isFirst);
        // A slot that isn't found gives null, which the forced displayOrder accepts: the page is
        // then laid out without an order.
        first = found == orders.end() ? nullptr : *found;
    }
    displayOrder(first, true, false);
    renewScrollItem(false);
    renewAdOrderScrollItem(false);
}

// The page

std::string UIOrder::WhyNotChoose(const AOrderModel* model) {
    if (!model || !model->orderList()) return "無法選擇無效資料";
    const auto* adOrder = dynamic_cast<const AdOrderModel*>(model);
    const eOrderStatus status = model->OrderStatus();
    // Applies to the advert order alone; an ordinary order in cooldown passes the next check and
    // can be chosen. Times are in milliseconds, so 90500 left is logged as 90 seconds.
    if (adOrder && status == eOrderStatus::Cooldown)
        return fmt::format("廣告訂單特殊處理冷卻中不顯示，所以也無法選擇，剩餘秒數：{}",
                           (adOrder->GaveUpCooldown() - TimeComponent::GetServerTime()) / 1000);
    if (status != eOrderStatus::None) return {};
    if (!adOrder) return "訂單狀態為 None";
    const auto& adverts = PlayerData::Of<PlayerAds>();
    // May be null when nothing is recorded for this advert type, hence the fallback to 0 below.
    const AdMobData* watched = adverts.GetAdMobData(eAdType::Order);
    return fmt::format("訂單狀態為 None\nready: {}, taught: {}, left: {}, watched: {}, shown: {}",
                       adverts.CheckAdMobIsReady(eAdType::Order), adverts.CheckAdMobTeachFlag(),
                       adverts.CheckAdMobHaveCount(eAdType::Order), watched ? watched->UseCount : 0,
                       adverts.AdMobShowFlag);
}

void UIOrder::displayOrder(Model model, bool forceSetModel, bool withAnim) {
    // A turn that is still under way is put at its end, 1, and advancing by 0 applies that pose
    // without letting time pass. The next turn thus starts from a finished one.
    if (_anim->IsOn() && !_lastPlayAnimName.empty()) {
        _anim->Play(_lastPlayAnimName, 1);
        _anim->Advance(0);
    }
    // Set before the choice is checked, so a refused order still has the page laid out anew, with
    // the order already on show. A later call within the countdown starts it again, and its
    // animation flag replaces the earlier one.
    _deployFrameCountdown = 2;
    _deployWithAnim = withAnim;
    const std::string why = forceSetModel ? "" : WhyNotChoose(model.get());
    if (!why.empty()) return Log::Info("{}", why);
    _NowOrderModel = std::move(model);
}

void UIOrder::LateUpdate() {
    // Goes from 2 to 1 on the first call and to 0 on the second, which turns the page. At 0 it
    // rests until displayOrder sets it again.
    if (_deployFrameCountdown > 0 && --_deployFrameCountdown == 0) TurnPage();
}

void UIOrder::TurnPage() {
    if (_nowUiOrderInfo) _nowUiOrderInfo->UnDisplay();
    if (_deployWithAnim) {
        // With no page yet this is true, so the first animated turn goes to B, the next to A, then
        // B again. Without animation the current page is kept, or A is taken at the start.
        const bool isToB = _nowUiOrderInfo != _uiOrderInfoB;
        _nowUiOrderInfo = isToB ? _uiOrderInfoB : _uiOrderInfoA;
        _lastPlayAnimName = isToB ? AnimStateName_AToB : AnimStateName_BToA;
        (isToB ? _animPageB : _animPageA)->SetActive(true);
        _anim->SetOn(true);
        _anim->speed = 1;
        _anim->Play(_lastPlayAnimName);
    } else {
        // An empty name tells displayOrder that there is no turn to finish.
        _lastPlayAnimName.clear();
        _anim->SetOn(false);
        if (!_nowUiOrderInfo) _nowUiOrderInfo = _uiOrderInfoA;
        HidePageBehind();
    }
    // Comes after the pages have changed places, so the order is laid out on the page that comes
    // up and not on the one that leaves.
    _nowUiOrderInfo->Display(this, _NowOrderModel);
}

void UIOrder::HidePageBehind() {
    _animPageA->SetActive(_nowUiOrderInfo == _uiOrderInfoA);
    _animPageB->SetActive(_nowUiOrderInfo == _uiOrderInfoB);
}

void UIOrder::ShowGetReward() {
    // The page must show the reward before the window is closed. It is null if the window closes
    // before its first layout.
    if (_nowUiOrderInfo) _nowUiOrderInfo->DisplayGetReward();
    UIManager::CloseUI<UIOrder>();
}

// The sheets

void UIOrder::OnScrollItemClicked(UIOrderScrollItem& cell) {
    // The mark is taken off while _NowOrderModel still names the old order. If the tapped one is
    // refused, that model stays, and the search below marks the same sheet again.
    if (UIOrderScrollItem* before = findScrollItem(_NowOrderModel.get(), false)) before->SetSelect(false);
    displayOrder(cell.orderModel(), false, false);
    if (UIOrderScrollItem* now = findScrollItem(_NowOrderModel.get(), false)) now->SetSelect(true);
}

void UIOrder::Renew(UIOrderScrollItem& cell, const Model& model, bool withAnim) {
    // Null is passed on too, for a sheet left without an order; findScrollItem counts such a sheet
    // as free.
    cell.Display(model, withAnim);
    if (model && model->checkEquals(_NowOrderModel.get())) cell.SetSelect(true);
}

/// An order stays on its sheet; new ones take the free places.
void UIOrder::renewScrollItem(bool withAnim) {
    // Works on its own copy of the list, from which orders are struck as they find a sheet. If the
    // sheets hold slots 0, 1 and 2 and the orders are 0, 2 and 3, then 0 and 2 stay in place and 3
    // takes the sheet of 1.
    PlayerOrders::Orders orders = Orders().GetOrders(IsHome());
    std::erase_if(orders, [](const Model& order) { return !IsThere(order); });
    std::vector<UIOrderScrollItem*> free;
    for (const auto& cell : m_scrollItems) {
        const auto isSame = [&](const Model& order) {
            return cell->orderModel() && cell->orderModel()->orderIndex() == order->orderIndex();
        };
        const auto found = std::ranges::find_if(orders, isSame);
        if (found == orders.end()) {
            free.push_back(cell);
            continue;
        }
        Renew(*cell, *found, withAnim);
        // What is left after the loop has no sheet yet; without this, an order would be dealt out
        // a second time below.
        orders.erase(found);
    }
    // Cuts the orders at the end of the list that would find no sheet, so the rest can still be
    // shown.
    if (orders.size() > free.size()) {
        Log::Error("訂單資料超出可顯示數量！");
        orders.resize(free.size());
    }
    // Runs over all free sheets, not just the orders left, so that sheets of orders that are gone
    // are emptied.
    for (std::size_t i = 0; i < free.size(); ++i)
        Renew(*free[i], i < orders.size() ? orders[i] : nullptr, withAnim);
}

void UIOrder::renewAdOrderScrollItem(bool withAnim) {
    _adOrderScrollItem->object->SetActive(IsHome());
    if (IsHome()) Renew(*_adOrderScrollItem, AdOrder(), withAnim);
}

UIOrderScrollItem* UIOrder::findScrollItem(const AOrderModel* model, bool getEmptyWhenNotFind) const {
    if (!model) return nullptr;
    // Must come before the search by index, since that search covers just the sheets of ordinary
    // orders.
    if (dynamic_cast<const AdOrderModel*>(model)) return _adOrderScrollItem;
    const auto isIts = [&](const auto& cell) {
        return cell->orderModel() && cell->orderModel()->orderIndex() == model->orderIndex();
    };
    const auto isFree = [](const auto& cell) { return !cell->orderModel(); };
    // The order's own sheet goes before a free one, so that no order gets two. Null is returned
    // when neither is found, and callers have to check for it.
    auto found = std::ranges::find_if(m_scrollItems, isIts);
    if (found == m_scrollItems.end() && getEmptyWhenNotFind)
        found = std::ranges::find_if(m_scrollItems, isFree);
    return found == m_scrollItems.end() ? nullptr : found->Get();
}

void UIOrder::renewOrderModel(std::int32_t orderIndex, bool forceSetModel, bool displayInfoPageWithAnim,
                              RenewScrollItemType renewScrollItemType, bool displayScrollItemWithAnim) {
    renewOrderModel(Orders().GetSingleOrderModel(IsHome(), orderIndex), forceSetModel,
                    displayInfoPageWithAnim, renewScrollItemType, displayScrollItemWithAnim);
}

void UIOrder::renewOrderModel(const Model& newOrderModel, bool forceSetModel, bool displayInfoPageWithAnim,
                              RenewScrollItemType renewScrollItemType, bool displayScrollItemWithAnim) {
    using enum RenewScrollItemType;
    if (!newOrderModel) return Log::Error("要求界面依照 null 訂單做更新!");
    // The page follows only if this order is the one on show; the sheets are renewed in either
    // case.
    if (newOrderModel->checkEquals(_NowOrderModel.get()))
        displayOrder(newOrderModel, forceSetModel, displayInfoPageWithAnim);
    if (renewScrollItemType == NotRenew) return;
    if (renewScrollItemType != AllItem) {
        const bool takesFree = renewScrollItemType == TargetItem_UseEmptyItemWhenNotFind;
        if (UIOrderScrollItem* cell = findScrollItem(newOrderModel.get(), takesFree)) {
            cell->object->SetActive(true);
            return Renew(*cell, newOrderModel, displayScrollItemWithAnim);
        }
        // No sheet was found for the order, so all of them are dealt out again, and without
        // animation, as most of them have not changed.
        displayScrollItemWithAnim = false;
    }
    renewScrollItem(displayScrollItemWithAnim);
    renewAdOrderScrollItem(displayScrollItemWithAnim);
}

/// The next one comes up in place of the order that the neighbour has taken off.
void UIOrder::HandleHelpOrderNotifyRemove(const OnHelpOrderNotifyRemove& event) {
    // Noted first, because the renewal below may replace the order on show.
    const bool wasShown = _NowOrderModel && _NowOrderModel->orderIndex() == event.orderIndex;
    renewOrderModel(event.orderIndex, true, true, RenewScrollItemType::TargetlItem, true);
    const PlayerOrders::Orders orders = Orders().GetOrders(IsHome());
    const auto next = std::ranges::find_if(orders, IsThere);
    if (!wasShown || next == orders.end()) return;
    // Falls within the countdown that the renewal has just started, so the page turns once,
    // straight to the next order.
    displayOrder(*next, true, true);
    if (UIOrderScrollItem* cell = findScrollItem(next->get(), false)) cell->SetSelect(true);
}

/// Other orders can be fulfilled now, or no longer.
void UIOrder::HandleStorageItemModified() {
    if (!_enableDealItemChangedEvent) return;
    // Not forced: if the order on show can no longer be chosen, it stays and the reason is logged,
    // but the page is laid out anew all the same.
    displayOrder(_NowOrderModel, false, false);
    renewScrollItem(false);
    renewAdOrderScrollItem(false);
}
