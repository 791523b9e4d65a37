#pragma once

#include <optional>
#include <vector>

#include "data/rows/BuildingsRows.h"
#include "engine/core/Binder.h"
#include "engine/core/Panel.h"

class Button;
class Picture;
class Text;

/// Part of the editor of the land: what the next slot costs, and the button that opens it.
class UIDBSetUnlock : public Panel {
public:
    /// Leads the editor to the slot under the player; opens it when needed.
    static void Open();
    /// The slot of the land under the player; -1 without any.
    static int GetCurDBIndex();
    /// Row id of the price of the next slot; 0 while the player's farm isn't there.
    static std::int32_t GetNextDomainSpacePkey();
    /// The player has all of it.
    static bool CanPay(const DomainBlockSpaceUnlock& price);

    /// Shows what the player has by now.
    void Renew();

    void Bind(Binder& bind) override;

protected:
    void Created() override;
    void Shown() override;

private:
    void BtnClick_OK();
    void BtnClick_Cancel();
    void Ask(int slot);
    void ShowPrice();
    /// -1 is coins, 0 nothing.
    void SetMaterial(std::size_t index, std::int32_t key, std::int32_t count);

    std::vector<Ref<Picture>> _materialIcon;
    std::vector<Ref<Text>> _materialCount;
    Ref<Text> _level;
    Ref<Button> _ok;
    std::optional<DomainBlockSpaceUnlock> _data;  // what is shown
};
