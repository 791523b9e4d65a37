/*
 * Shows what a building has yielded since it was last counted and sends the request that fetches
 * it. Open remembers the building's ID and draws everything; after that Update redraws only the
 * pile, because that depends on the server clock. Both ways lead through UpdateData, which asks
 * ProduceManager afresh, and through PileOf, which turns the answer into finished cycles. The
 * static UpdateUI reaches the window through _instance, which Init sets.
 */
#include "farm/production/UIReceive.h"

#include <algorithm>

#include "data/GameDataManager.h"
#include "data/StringReader.h"
#include "data/rows/ItemsRows.h"
#include "engine/core/Log.h"
#include "engine/motion/Animator.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/graphics/Text.h"
#include "events/BuildingEvents.h"
#include "events/SessionEvents.h"
#include "farm/ProduceManager.h"
#include "farm/production/UIProduct.h"
#include "player/items/ItemRoom.h"
#include "session/TimeComponent.h"
#include "ui/dialog/ScreenLock.h"
#include "ui/look/AutoRawImage.h"
#include "ui/tips/TipOperate.h"
#include "ui/widgets/UIGray.h"
#include "world/domain/Building.h"

COMPONENT(UIReceive);

void UIReceive::Bind(Binder& bind) {
    UIBase::Bind(bind);
    BIND_FIELDS(bind, _name, _level, _countNow, _countDownTime, _targetCount, _createTime, _receiveCountToday,
                _icon, _targetIcon, _iconFX, _infoFullRoot, _infoRoot, _levelUpButton, _targetTip,
                _iconMotion);
    BIND_HANDLERS(bind, Receive, OpenLevelUp);
}

void UIReceive::RegisterEvent() {
    Listen(&UIReceive::HandleBuilding);
    // The day's remaining count is written only by ShowBuilding, which the pass in Update leaves
    // out, so a new day needs a full redraw.
    ZOREvent::Register<OnNewDay>(WhileShown(), [] { UpdateUI(); });
}

void UIReceive::Open(std::uint64_t buildingID) {
    _BuildingID = buildingID;
    UpdateData(false);
}

/// It has been made anew, as when it has got another level.
void UIReceive::HandleBuilding(const OnBuildingStarted& event) {
    if (event.Started && event.Started->BuildingID == _BuildingID) UpdateData(false);
}

void UIReceive::UpdateUI() {
    if (_instance && _instance->isShow()) _instance->UpdateData(false);
}

void UIReceive::Update() {
    if (isShow()) UpdateData(true);
}

UIReceive::ReceiveData UIReceive::Ask() const {
    return ProduceManager::GetReceiveDataC::Ask(ProduceManager::_instance(), _BuildingID);
}

// With a cycleTime of 600, a cycleMax of 4 and 1500 seconds gone, cycles is 2, ready is 2 and next
// is 600 * 3 - 1500 = 300. After 3000 seconds cycles is 5, but ready stays at 4 and next is 0.
UIReceive::Pile UIReceive::PileOf(const ReceiveData& data) {
    const auto now = static_cast<std::int64_t>(TimeComponent::GetServerTimestamp());
    // A start time ahead of the server clock counts as nothing elapsed, so no count turns
    // negative.
    const std::int64_t elapsed = std::max<std::int64_t>(now - static_cast<std::int64_t>(data.time), 0);
    const std::int64_t cycles = data.cycleTime > 0 ? elapsed / data.cycleTime : 0;
    return {cycles, std::min<std::int64_t>(cycles, data.cycleMax),
            cycles > data.cycleMax ? 0 : data.cycleTime * (cycles + 1) - elapsed};
}

// The camera is locked on the building only in a full pass, and before the data is asked for. An
// answer with a pkey of 0 leaves the window as it was drawn last.
void UIReceive::UpdateData(bool isUpdateLoop) {
    if (_BuildingID == 0 || !Building::GetBuildingByID(_BuildingID)) return;
    if (!isUpdateLoop) _camera.LockCamera(_BuildingID);
    const ReceiveData data = Ask();
    if (data.pkey == 0) return;
    if (!isUpdateLoop) ShowBuilding(data);
    ShowPile(data);
}

void UIReceive::ShowBuilding(const ReceiveData& data) {
    constexpr std::int32_t moreToday = 1800060, enoughToday = 1810283;
    const auto item = GameDataManager::GetData<Itemlist>(data.itemPkey, Key::Full);
    if (!item) return;
    // With a dailyMax of 10 and a todayCount of 4 the text gets 6; from 10 on the other text takes
    // over, so no zero or negative rest is shown.
    _receiveCountToday->SetText(data.todayCount < data.dailyMax
                                    ? StringReader::GetString(moreToday, data.dailyMax - data.todayCount)
                                    : StringReader::GetString(enoughToday));
    const std::string icon = item->ItemIcon._String();
    _icon->Reload(icon);
    _targetIcon->Reload(icon);
    _targetTip->UpdateTipItemData(TipType::Text_ItemPKey, data.itemPkey);
    _name->SetText(StringReader::GetString(data.buildingName));
    UIProduct::SetupLevelUp(Building::GetBuildingByID(_BuildingID)->BuildingPkey, *_level, *_levelUpButton);
}

void UIReceive::ShowPile(const ReceiveData& data) {
    constexpr std::int32_t ofMost = 1810332, times = 1810145;
    const Pile pile = PileOf(data);
    // Cycles are turned into items here: 2 ready cycles of at most 4, with an itemCount of 3, are
    // shown as 6 and 12.
    _countNow->SetText(
        StringReader::GetString(ofMost, pile.ready * data.itemCount, data.cycleMax * data.itemCount));
    const bool isReady = pile.ready > 0, isFull = pile.ready >= data.cycleMax;
    _iconMotion->SetBool("Ready", isReady);
    auto* picture = _icon->object->Get<Graphic>();
    UIGray::SetUIGray(picture, false, !isReady);
    _iconFX->SetActive(isReady);
    _infoFullRoot->SetActive(isFull);
    _infoRoot->SetActive(!isFull);
    // The texts below stay as they are when the pile is full.
    if (isFull) return;
    // Without a cycleTime, next is the elapsed time negated; the lower bound keeps it from
    // wrapping to a huge unsigned number.
    _countDownTime->SetText(
        StringReader::GetCountDownTime(static_cast<std::uint64_t>(std::max<std::int64_t>(pile.next, 0))));
    _targetCount->SetText(StringReader::GetString(times, data.itemCount));
    _createTime->SetText(
        StringReader::GetCountDownTime(static_cast<std::uint64_t>(std::max(data.cycleTime, 0))));
}

// Reckons the pile anew instead of relying on what was drawn last. The request names only the
// building; the count worked out here serves the check for room and the log.
void UIReceive::Receive() {
    const ReceiveData data = Ask();
    const Pile pile = PileOf(data);
    const auto item = GameDataManager::GetData<Itemlist>(data.itemPkey, Key::Full);
    if (pile.cycles == 0 || !item) return;
    const auto count = static_cast<std::int32_t>(pile.ready * data.itemCount);
    if (!ItemRoom::CheckStorageSizeEnought(*item, count, true))
        return Log::Error("背包空間不足，無法領取定時物品：{}", count);
    ProduceManager::Q_ReceiveIncome::Do(ProduceManager::_instance(), _BuildingID);
    AnswerLock<ProduceManager::Q_ReceiveIncome>::Begin();
}

void UIReceive::OpenLevelUp() {
    if (Building* building = Building::GetBuildingByID(_BuildingID)) building->OpenLevelUp();
}
