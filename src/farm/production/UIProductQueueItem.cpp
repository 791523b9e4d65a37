/*
 * Draws one slot of a workshop's queue and passes its taps on. SetData turns the data, the flags
 * and the server time into one Status, and SetStatus shows the parts that belong to it. When a
 * countdown ends, UIProduct draws the whole queue again. Collecting, boosting and unlocking act on
 * the building that UIProduct has in focus.
 */
#include "farm/production/UIProductQueueItem.h"

#include "buying/BuyItemUtility.h"
#include "data/GameDataManager.h"
#include "engine/core/Log.h"
#include "engine/ui/graphics/Text.h"
#include "farm/ProduceManager.h"
#include "farm/production/ProductIcons.h"
#include "farm/production/UIAccelerate.h"
#include "farm/production/UIProduct.h"
#include "session/AskedOnce.h"
#include "session/TimeComponent.h"
#include "session/clock/Countdown.h"
#include "ui/dialog/UIPromptMessage.h"
#include "ui/look/AutoRawImage.h"

COMPONENT(UIProductQueueItem);

void UIProductQueueItem::Bind(Binder& bind) {
    BIND_FIELDS(bind, _basicRoot, _waitRoot, _makingRoot, _unlockRoot, _finishMark, _boostButton,
                _unlockButton, _icon, _icon2, _makingTime, _unlockCash);
    BIND_HANDLERS(bind, Collect, OnBoost, OnUnlock, TapLocked);
}

void UIProductQueueItem::SetData(std::optional<ProduceSlotData> data, bool making, bool unlockable,
                                 std::int32_t index) {
    // Both are stored first, because GetUnlockCash reads _index, and SetStatus reads _index and
    // the product key in _data.
    _data = data;
    _index = index;
    if (!data) {
        _unlockCash->SetText(std::to_string(GetUnlockCash()));
        return SetStatus(unlockable ? Status::Unlockable : Status::Lock);
    }
    if (data->PKeyProduce == 0) return SetStatus(Status::Empty);
    // Tested before making, so a slot whose time has run out shows as finished even if the caller
    // passes true.
    if (TimeComponent::GetServerTime() >= data->FinishTime) return SetStatus(Status::Finish);
    SetStatus(making ? Status::Making : Status::Wait);
    if (making) Countdown::Show(_makingTime, data->FinishTime, {this, &UIProductQueueItem::HandleMade});
}

void UIProductQueueItem::SetStatus(Status status) {
    _status = status;
    // The comparisons rest on the order of Status: Lock and Unlockable below Empty, the other
    // states above it.
    _basicRoot->SetActive(status > Status::Unlockable);
    _waitRoot->SetActive(status == Status::Wait);
    _makingRoot->SetActive(status == Status::Making);
    _unlockRoot->SetActive(status < Status::Empty);
    _unlockButton->SetActive(status == Status::Unlockable);
    _finishMark->SetActive(status == Status::Finish);
    _boostButton->SetActive(status == Status::Making && _index == 0);
    const auto show = [&](AutoRawImage& icon, bool isShown) {
        // A locked slot has no data, so _data is read just for an icon that is shown.
        isShown ? ProductIcons::SetupProduceIcon(_data->PKeyProduce, icon) : icon.Hide();
    };
    show(*_icon, status == Status::Wait || status == Status::Making);
    show(*_icon2, status == Status::Finish);
}

void UIProductQueueItem::HandleMade() {
    if (UIProduct* window = UIProduct::Instance()) window->CreateQueueList();
}

void UIProductQueueItem::Collect() {
    ProduceManager::Collect(UIProduct::FocusBuildingID());
}

void UIProductQueueItem::OnBoost() {
    UIAccelerate::OpenProduct(UIProduct::FocusBuildingID(), _index);
}

std::int32_t UIProductQueueItem::GetUnlockCash() const {
    const auto prices = GameDataManager::GetVariableIntegerArray(UIProduct::slotPrices);
    // Both ends are checked before the cast, which would turn a negative index into a huge one.
    if (prices && _index >= 0 && _index < std::ssize(*prices))
        return (*prices)[static_cast<std::size_t>(_index)];
    Log::Error("資料錯誤！！");
    return 0;
}

void UIProductQueueItem::TapLocked() {
    constexpr std::int32_t firstTheOther = 1749009;
    _status == Status::Unlockable ? OnUnlock() : UIPromptMessage::StackMsg(firstTheOther);
}

void UIProductQueueItem::OnUnlock() {
    constexpr std::int32_t title = 1810042, question = 1810043, diamonds = 37;
    const std::int32_t price = GetUnlockCash();
    // The building is fixed when the question is put, while _status and _index are read when this
    // runs.
    const auto unlock = [this, building = UIProduct::FocusBuildingID()] {
        // Static, so the slots share one record, keyed by building and index.
        static AskedOnce<std::uint64_t, std::int32_t> paid;
        const bool isStillNext = _status == Status::Unlockable;  // else the price is another one
        if (building != 0 && isStillNext && paid.Begin(building, _index))
            ProduceManager::Q_UnlockSlot::Do(ProduceManager::_instance(), building);
    };
    BuyItemUtility::CheckCostDiamond(title, {question, price},
                                     {ConfirmBoxUI::IconItemData::Create_Addressable(diamonds)},
                                     static_cast<std::uint32_t>(price), {this, unlock});
}
