#pragma once

#include "player/unlock/UIConsume.h"

class GridLayout;
class UIConsume2C;

/// Opens one more slot for land: shows which are open, and what the next one costs. It closes with the tap
/// that confirms; the village tells the rest.
class UIConsume2 : public UIConsume {
public:
    /// Without a slot, or without a callback, it is about the land under the player.
    void Open(std::int32_t slot = -1, std::optional<Callback<void()>> onSuccess = {},
              Callback<void()> onFail = {}, Callback<void()> onConfirm = {});
    bool Show(bool show, const Opening& open = nullptr) override;
    void Bind(Binder& bind) override;

protected:
    void SetUnlockResourcesDisplay(std::int32_t slot) override;
    void OnConfirmBtnClicked() override;

private:
    void UpdateDomainBlock(std::int32_t slot);

    Ref<GridLayout> _gridDomaimBlock;
    Ref<Object> _DomainItem_Current, _DomainItem_Unlocked, _DomainItem_Locked;
    Ref<UIConsume2C> _c;
    std::vector<std::uint8_t> _arrayLicence;  // for each slot, not 0 when it is open
};
