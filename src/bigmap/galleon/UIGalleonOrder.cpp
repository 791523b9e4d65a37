/*
 * Shows a galleon order and sends the player's payments for its cells. OpenUi has the data checked
 * first and opens the window only if that succeeds; Open then keeps the order and listens to its
 * signals. A new state or a new order redraws everything through deployUi, while a finished cell
 * redraws just its row and, if the row is full, the rewards. The cells are shared with the order,
 * so the views see a change without being given new data.
 */
#include "bigmap/galleon/UIGalleonOrder.h"

#include "bigmap/galleon/PlayerGalleon.h"
#include "bigmap/galleon/UIGalleonOrder_CooldownInfo.h"
#include "bigmap/galleon/UIGalleonOrder_RequestItemGroup.h"
#include "bigmap/galleon/UIGalleonOrder_RewardInfo.h"
#include "bigmap/galleon/UIGalleonOrder_Tip.h"
#include "common/AnimUtility.h"
#include "engine/core/Log.h"
#include "engine/motion/Animator.h"
#include "events/FlyToRequests.h"
#include "events/PlayerEvents.h"
#include "player/PlayerData.h"
#include "ui/UIManager.h"
#include "ui/confirm/CheckItemCostUtility.h"
#include "ui/confirm/UIConfirmBox.h"
#include "ui/dialog/UIPromptMessage.h"
#include "ui/sound/UISoundEffectPlayer.h"

COMPONENT(UIGalleonOrder);

void UIGalleonOrder::Bind(Binder& bind) {
    UIBase::Bind(bind);
    BIND_FIELDS(bind, _mainAnim, _rewquestItemGroups, _cooldownInfo, _rewardInfo, _tip, _mask, _sound_refresh,
                _sound_bucket);
    BIND_HANDLERS(bind, onClickBtn_close);
}

void UIGalleonOrder::OpenUi(Data galleonData) {
    auto& galleon = PlayerData::Of<PlayerGalleon>();
    // A given order is shown even if the player's own system is not enabled.
    if (!galleonData && !galleon.galleonSystemIsEnabled())
        return Log::Error("開啟帆船訂單失敗：沒有指定訂單資料且玩家帆船訂單系統未開啟");
    if (!galleonData) galleonData = galleon.galleonData;
    // The window opens from the answer, not from here. The callback holds its own copy of the
    // pointer, and since this function is static it names the UIManager as its owner.
    galleon.checkGalleonState(false,
                              {UIManager::instance(), [galleonData](bool isUpToDate) {
                                   if (isUpToDate) return UIManager::OpenUI<UIGalleonOrder>(galleonData);
                                   Log::Error("開啟帆船訂單界面失敗：資料無法更新");
                                   UIPromptMessage::CenterMsg("Open UI Fail: Update Galleon Order Data Fail");
                               }});
}

void UIGalleonOrder::Init() {
    _tip->object->SetActive(false);
}

bool UIGalleonOrder::Show(bool show, const Opening& open) {
    // Opening needs an order, because the rest of the class uses it unchecked. A plain show is
    // therefore turned into a hide, while a request to hide passes straight through.
    if (!show || open) return UIBase::Show(show, open);
    Log::Error("沒有帆船訂單資料！請用 UIGalleonOrder.OpenUi() 方法開啟！");
    return UIBase::Show(false);
}

void UIGalleonOrder::RegisterEvent() {
    // The stock decides the colour of the counts, so they are refreshed whenever it is modified.
    Listen<OnStorageItemModified>(&UIGalleonOrder::ShowCounts);
}

void UIGalleonOrder::Open(Data galleonData) {
    _galleonData = std::move(galleonData);
    // A new state and a new order in the same state call for the same full redraw.
    for (Signal<>* isAnother : {&_galleonData->onChangeStateEvent, &_galleonData->onNextOrderEvent})
        isAnother->Add({WhileShown(), [this] {
                            UIConfirmBox::CloseAllPage();  // whatever was asked, it was about the one before
                            deployUi(true);
                        }});
    _galleonData->onRequestItemDoneEvent.Add(
        {WhileShown(), [this](int row, int col, bool completeGroup) { ShowDone(row, col, completeGroup); }});
    // The first drawing comes without animation or the refresh sound.
    deployUi(false);
}

void UIGalleonOrder::deployUi(bool withAnim) {
    const bool isCooldown = _galleonData->isCooldown();
    _tip->object->SetActive(false);
    if (isCooldown) {
        _cooldownInfo->deploy(this);
    } else {
        const auto& rows = _galleonData->requestItemDatas();
        // Views beyond the rows of the order get an empty list, which hides them.
        for (std::size_t i = 0; i < _rewquestItemGroups.size(); ++i)
            _rewquestItemGroups[i]->deploy(this, i < rows.size()
                                                     ? std::vector<Cell>(rows[i].begin(), rows[i].end())
                                                     : std::vector<Cell>());
        _rewardInfo->deploy(this);
    }
    // The mask goes up before the animation starts and comes down in its end callback; the other
    // way round, a callback run at once would leave it up.
    _mask->SetActive(true);
    AnimUtility::PlayAnimAndDisableWhenEnd(_mainAnim, isCooldown ? "UIANI_OrderSwitch" : "UIANI_OrderSwitch2",
                                           withAnim ? 0 : 1, 0, {this, [this] { _mask->SetActive(false); }});
    if (withAnim && _sound_refresh) _sound_refresh->PlaySE();
}

// Passes over missing cells, which updateDeployCount could not read, and done ones, whose count no
// longer matters.
void UIGalleonOrder::ShowCounts() {
    for (const auto& row : _rewquestItemGroups)
        for (const auto& item : row->requestItems())
            if (item->requestItemData() && !item->requestItemData()->isDone()) item->updateDeployCount();
}

// The order has marked the cell before its signal arrives here, so drawing the same cell again
// shows it as done. The reward line and level change only when a row has become full.
void UIGalleonOrder::ShowDone(int row, int col, bool completeGroup) {
    if (row < std::ssize(_rewquestItemGroups)) {
        _rewquestItemGroups[row]->deploySingleItem(this, col, true);
        _rewquestItemGroups[row]->deployCompleteCount(true);
    }
    if (!completeGroup) return;
    _rewardInfo->updateDeployProcess(this, true);
    _rewardInfo->updateDeployRewardGroup(this, true);
}

void UIGalleonOrder::showRequestTip(const UIGalleonOrder_RequestItem& view) {
    _tip->showTip(this, view.object->Rect(), view.requestItemData());
}

void UIGalleonOrder::payOneMission(const Cell& cell) {
    // The cell is captured by value, so it stays alive until the check and the server have
    // answered, even if the order has been rebuilt meanwhile.
    const auto pay = [this, cell] {
        if (_sound_bucket) _sound_bucket->PlaySE();
        ZORProtocol::GalleonOrderRequest_Q_PayOneMission(cell->row(), cell->col(),
                                                         {this, [=, this](bool isPaid) {
                                                              if (isPaid) FlyRewards(*cell);
                                                          }});
    };
    // The request is not sent from here: the check gets it as a callback.
    CheckItemCostUtility::Check(cell->resData(), true, true, {this, pay});
}

void UIGalleonOrder::FlyRewards(const PlayerGalleonOrderRequestItemData& cell) const {
    // The answer may come after a redraw, so the position is looked up now and checked against the
    // views there are.
    if (cell.row() >= _rewquestItemGroups.size()) return;
    const auto& items = _rewquestItemGroups[cell.row()]->requestItems();
    if (cell.col() >= items.size()) return;
    RequestFlyObjectByResDatas request;
    request.Rewards = cell.completeRewardDatas();
    request.FlyObjPositionType = eFlyObjPositionType::UIObj;
    // The rewards start from the view of the cell that was paid.
    request.FromPositions = {items[cell.col()]->object->transform.Position()};
    request.IsSameTime = true;
    ZOREvent::Raise(request);
}
