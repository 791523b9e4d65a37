/*
 * Shows what opening a further slot of land costs and orders it. Open settles which slot is meant
 * and leaves the rest of the opening to UIConsume. SetUnlockResourcesDisplay asks the library for
 * the licences of the player's domain, draws the sixteen slots from them and takes the price from
 * how many are open. A confirming tap passes the slot on to the library and closes the window
 * without waiting for an answer.
 */
#include "build/blocks/oldeditor/UIConsume2.h"

#include <algorithm>

#include "build/blocks/oldeditor/UIConsume2C.h"
#include "data/GameDataManager.h"
#include "data/resources/RowGroups.h"
#include "data/rows/BuildingsRows.h"
#include "engine/ui/layout/GridLayout.h"
#include "native/Read.h"
#include "ui/look/ClearList.h"
#include "world/domain/Domain.h"
#include "world/domain/DomainBlock.h"

COMPONENT(UIConsume2);

void UIConsume2::Bind(Binder& bind) {
    UIConsume::Bind(bind);
    BIND_FIELDS(bind, _gridDomaimBlock, _DomainItem_Current, _DomainItem_Unlocked, _DomainItem_Locked);
}

/// Whoever opens it by its name gives no arguments.
bool UIConsume2::Show(bool show, const Opening& open) {
    const Opening plain = [](UIBase& window) { static_cast<UIConsume2&>(window).Open(); };
    return UIConsume::Show(show, open ? open : plain);
}

void UIConsume2::Open(std::int32_t slot, std::optional<Callback<void()>> onSuccess, Callback<void()> onFail,
                      Callback<void()> onConfirm) {
    // A slot counts only together with a callback: Open(5) alone is treated like Open(). An empty
    // callback that is passed on purpose still counts, and keeps the slot.
    if (!onSuccess) slot = -1;
    if (!_c) _c = object->Add<UIConsume2C>();
    if (slot == -1)
        if (const DomainBlock* block = Domain::GetCurDomain() ? Domain::GetCurDomainBlock() : nullptr)
            slot = block->blockIndex;
    UIConsume::Open(slot, onSuccess.value_or(Callback<void()>()), std::move(onFail), std::move(onConfirm));
}

void UIConsume2::SetUnlockResourcesDisplay(std::int32_t slot) {
    // Costs are hidden first, so that an early return below can't leave those of an earlier slot
    // on show.
    HideCosts();
    Domain* farm = Domain::GetMyDomain();
    const auto licences = farm ? Domain::GetLicenceC::Ask(farm).GetArray<std::uint8_t>() : std::nullopt;
    if (!licences) return;
    _arrayLicence = *licences;
    UpdateDomainBlock(slot);
    // The price follows the number of open slots and not which slot is chosen: with 3 open, row 4
    // is read.
    const auto open = std::ranges::count_if(_arrayLicence, [](std::uint8_t licence) { return licence != 0; });
    const auto price = GameDataManager::GetData<DomainBlockSpaceUnlock>(static_cast<std::int32_t>(open) + 1,
                                                                        Key::Row, false);
    if (!price) return;
    UnlockResourceGoldDisplay(price->Coin);
    const auto items = ItemsOf(*price);
    for (std::size_t row = 0; row < items.size(); ++row)
        UnlockResourceItemDisplay(row, items[row]);
}

void UIConsume2::UpdateDomainBlock(std::int32_t slot) {
    const std::array samples{_DomainItem_Current.Get(), _DomainItem_Unlocked.Get(), _DomainItem_Locked.Get()};
    Object* grid = _gridDomaimBlock->object;
    ClearList(*grid, {samples[0], samples[1], samples[2]});
    // Anything but sixteen entries leaves the grid empty, as the loop below reads all of them.
    if (_arrayLicence.size() != 16) return;
    for (std::int32_t i = 0; i < 16; ++i) {
        const bool isOpen = _arrayLicence[static_cast<std::size_t>(i)] != 0;
        // The chosen slot gets its own look, whatever its licence; with -1 none does.
        samples[i == slot ? 0 : isOpen ? 1 : 2]->Clone(grid)->SetActive(true);
    }
}

void UIConsume2::OnConfirmBtnClicked() {
    UIConsume2C::Q_DomainBlockUnlock::Do(_c, m_pKeyUnlock);
    Close();
}
