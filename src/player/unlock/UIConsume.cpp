#include "player/unlock/UIConsume.h"

#include "data/GameDataManager.h"
#include "data/StringReader.h"
#include "data/resources/Reward.h"
#include "data/rows/BuildingsRows.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/graphics/Text.h"
#include "events/PlayerEvents.h"
#include "player/PlayerData.h"
#include "player/PlayerMoney.h"
#include "player/PlayerRequests.h"
#include "player/items/PlayerStorage.h"
#include "player/unlock/UnlockService.h"
#include "ui/dialog/UIPromptMessage.h"
#include "ui/widgets/UIConsumeItem.h"

COMPONENT(UIConsume);
COMPONENT(UIConsume2New);

void UIConsume::Bind(Binder& bind) {
    UIBase::Bind(bind);
    BIND_FIELDS(bind, m_titleText, m_consumeItems, m_button, m_consumeGoldItem);
    BIND_HANDLERS(bind, OnConfirmBtnClicked);
}

bool UIConsume::Show(bool show, const Opening& open) {
    return (!show || isShow() || open) && UIBase::Show(show, open);
}

void UIConsume::RegisterEvent() {
    Listen<OnFeatureUnlockSucceed>(&UIConsume::HandleFeatureUnlockSucceed);
    Listen<OnFeatureUnlockFailed>(&UIConsume::HandleFeatureUnlockFailed);
    Listen<OnAnyCurrencyChanged, OnStorageItemModified>(&UIConsume::ShowCost);
}

void UIConsume::UnregisterEvent() {
    m_onUnlockSuccessEvent = {};
    m_onUnlockFailEvent = {};
}

void UIConsume::Open(std::int32_t pKeyUnlock, Callback<void()> onSuccess, Callback<void()> onFail,
                     Callback<void()> onConfirm) {
    m_pKeyUnlock = pKeyUnlock;
    ShowCost();
    m_onUnlockSuccessEvent = std::move(onSuccess);
    m_onUnlockFailEvent = std::move(onFail);
    if (onConfirm.IsSet()) m_onConfirmBtnClickedEvent = std::move(onConfirm);
}

// What it costs

void UIConsume::ShowCost() {
    m_button->SetUsable(true);
    SetUnlockResourcesDisplay(m_pKeyUnlock);
}

void UIConsume::SetUnlockResourcesDisplay(std::int32_t pKey) {
    HideCosts();
    const auto step = GameDataManager::GetData<UnlockResourseList>(pKey, Key::Full);
    if (!step) return Close();
    m_titleText->SetText(StringReader::GetString(step->UiTextTitle));
    UnlockResourceGoldDisplay(step->Coin);
    const auto items = ItemsOf(*step);
    for (std::size_t row = 0; row < items.size(); ++row)
        UnlockResourceItemDisplay(row, items[row]);
}

void UIConsume::HideCosts() {
    m_consumeGoldItem->SetActive(false);
    for (const auto& row : m_consumeItems)
        row->object->SetActive(false);
}

void UIConsume::UnlockResourceGoldDisplay(std::int32_t count) {
    if (count == 0) return;
    m_consumeGoldItem->SetActive(true);
    if (auto* row = m_consumeGoldItem->Get<UIConsumeItem>())
        row->DisplayItem({Reward::COIN_ITEM_PKEY, count});
    if (!PlayerData::Of<PlayerMoney>().HasEnoughCurrency(Protocol::eCurrencyType::Coin, count))
        m_button->SetUsable(false);
}

void UIConsume::UnlockResourceItemDisplay(std::size_t row, ItemCount items) {
    if (items.pkey == 0) return;
    m_consumeItems.at(row)->object->SetActive(true);
    m_consumeItems[row]->DisplayItem(items);
    if (PlayerData::Of<PlayerItems>().GetSingleStorageItem(items.pkey).Num < items.count)
        m_button->SetUsable(false);
}

// Unlocking

void UIConsume::OnConfirmBtnClicked() {
    if (m_onConfirmBtnClickedEvent.IsSet()) return m_onConfirmBtnClickedEvent();
    constexpr std::int32_t notYet = 1620005;
    if (!UnlockService::IsReachUnlockConditions(m_pKeyUnlock)) return UIPromptMessage::CenterMsg(notYet);
    ZORProtocol::Request_Q_Unlock(m_pKeyUnlock);
}

void UIConsume::HandleFeatureUnlockSucceed() {
    m_onUnlockSuccessEvent();
    Close();
}

void UIConsume::HandleFeatureUnlockFailed() {
    m_onUnlockFailEvent();
    Close();
}

// The warehouse

void UIConsume2New::Bind(Binder& bind) {
    UIConsume::Bind(bind);
    BIND_FIELDS(bind, ConsumeGoldText, UnLockMessage);
}

void UIConsume2New::SetUnlockResourcesDisplay(std::int32_t pKey) {
    UIConsume::SetUnlockResourcesDisplay(pKey);
    const auto step = GameDataManager::GetData<UnlockResourseList>(pKey, Key::Full);
    if (!step) return;
    constexpr std::int32_t nowAndThen = 1810311;
    const int size = PlayerData::Of<PlayerItems>().GetStorageSize(Protocol::eItemType::Warehouse);
    UnLockMessage->SetText(StringReader::GetString(nowAndThen, size, size + step->Variable01));
}

void UIConsume2New::UnlockResourceGoldDisplay(std::int32_t count) {
    UIConsume::UnlockResourceGoldDisplay(count);
    const bool isEnough =
        PlayerData::Of<PlayerMoney>().HasEnoughCurrency(Protocol::eCurrencyType::Coin, count);
    ConsumeGoldText->SetText(fmt::format("<color={}>{}</color>", isEnough ? "#FFFAC6" : "#EE0000", count));
}
