#pragma once

#include <vector>

#include "data/resources/RowGroups.h"
#include "ui/UIBase.h"

class Button;
class Text;
class UIConsumeItem;
struct UnlockResourseList;

/// Shows what a step of `UnlockResourseList` costs, and unlocks it:
///
///     UIManager::OpenUI<UIConsume>(step, Callback<void()>(this, &UIBarn::Grow));
///
/// It closes with the answer. Windows that unlock something else derive from it and show their own costs.
class UIConsume : public UIBase {
public:
    /// `onConfirm` does the unlocking in place of this window, also when it is opened without one later.
    void Open(std::int32_t pKeyUnlock, Callback<void()> onSuccess = {}, Callback<void()> onFail = {},
              Callback<void()> onConfirm = {});
    /// Without a step to show, as when a lesson opens it by its name, it stays closed.
    bool Show(bool show, const Opening& open = nullptr) override;
    void Bind(Binder& bind) override;

protected:
    void RegisterEvent() override;
    void UnregisterEvent() override;

    /// Shows all that it costs, again when the player has more or less; the button is usable then.
    virtual void SetUnlockResourcesDisplay(std::int32_t pKey);
    virtual void OnConfirmBtnClicked();

    // What is missing makes the button unusable

    void HideCosts();
    /// Coins; none for 0.
    virtual void UnlockResourceGoldDisplay(std::int32_t count);
    /// An item in one of the four rows; none for the key 0.
    void UnlockResourceItemDisplay(std::size_t row, ItemCount items);

    Ref<Text> m_titleText;
    std::vector<Ref<UIConsumeItem>> m_consumeItems;
    Ref<Button> m_button;
    Ref<Object> m_consumeGoldItem;  // what shows the coins
    std::int32_t m_pKeyUnlock = 0;

private:
    void ShowCost();
    void HandleFeatureUnlockSucceed();
    void HandleFeatureUnlockFailed();

    Callback<void()> m_onUnlockSuccessEvent, m_onUnlockFailEvent, m_onConfirmBtnClickedEvent;
};

/// The same for a larger warehouse, with its size now and then.
class UIConsume2New : public UIConsume {
public:
    void Bind(Binder& bind) override;

protected:
    void SetUnlockResourcesDisplay(std::int32_t pKey) override;
    void UnlockResourceGoldDisplay(std::int32_t count) override;

private:
    Ref<Text> ConsumeGoldText, UnLockMessage;
};
