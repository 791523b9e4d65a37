/*
 * Fills the plain structs that describe the buttons of a confirm page: colour, text, icon and
 * click callback. The OK, cancel and close variants of the text button all end in its Create,
 * while the cost buttons share CostButton, which takes the icon from the item table. Nothing
 * appears on screen until a button component reads the struct in its setData.
 */
#include "ui/confirm/BtnData.h"

#include "data/GameDataManager.h"
#include "data/resources/Reward.h"
#include "data/rows/ItemsRows.h"
#include "ui/confirm/UIConfirmBoxPage.h"

namespace ConfirmBoxUI {

namespace {

// Text ids, which turn into a Mes where one is expected; cost also takes the amount as an
// argument.
constexpr std::int32_t ok = 1800010, cancel = 1800021, cost = 1800304;

void ClosePage(UIConfirmBoxPage& page) {
    page.closePage();
}

/// Empty when the tables lack the item.
BtnData_IconText CostButton(std::int32_t itemPKey, bool isRed, bool interactable, std::uint32_t costNum,
                            PageCallback onClickFunc) {
    const auto item = GameDataManager::GetData<Itemlist>(itemPKey, Key::Full, false);
    // The defaults of the struct make this a button that can't be pressed and has no icon, text or
    // callback.
    if (!item) return {};
    return {item->ItemIcon._String(), isRed, interactable, Mes(cost, costNum).str, std::move(onClickFunc)};
}

}  // namespace

BtnData_Text BtnData_Text::Create(bool isRedElseGreen, const Mes& mes, PageCallback onClickFunc) {
    return {isRedElseGreen, mes.str, std::move(onClickFunc)};
}
BtnData_Text BtnData_Text::CreateWithCloseFunc(bool isRedElseGreen, const Mes& mes) {
    return Create(isRedElseGreen, mes, &ClosePage);
}
BtnData_Text BtnData_Text::OkBtn(PageCallback onClickFunc) {
    // False means green here, and CancelBtn passes true for red.
    return Create(false, ok, std::move(onClickFunc));
}
BtnData_Text BtnData_Text::OkBtnWithCloseFunc() {
    return OkBtn(&ClosePage);
}
BtnData_Text BtnData_Text::CancelBtn(PageCallback onClickFunc) {
    return Create(true, cancel, std::move(onClickFunc));
}
BtnData_Text BtnData_Text::CancelBtnWithCloseFunc() {
    return CancelBtn(&ClosePage);
}

BtnData_IconText BtnData_IconText::Create(bool isRedElseGreen, std::string iconSpriteName, const Mes& mes,
                                          PageCallback onClickFunc) {
    return {std::move(iconSpriteName), isRedElseGreen, true, mes.str, std::move(onClickFunc)};
}
BtnData_IconText BtnData_IconText::Create_Item(bool isRedElseGreen, std::int32_t itemPKey, const Mes& mes,
                                               PageCallback onClickFunc) {
    const auto item = GameDataManager::GetData<Itemlist>(itemPKey, Key::Any, false);
    // Without a row the button keeps its text and callback and only lacks the icon name, unlike
    // CostButton, which gives up the whole button.
    return Create(isRedElseGreen, item ? item->ItemIcon._String() : "", mes, std::move(onClickFunc));
}
BtnData_IconText BtnData_IconText::Create_CostDiamond(bool interactable, std::uint32_t costNum,
                                                      PageCallback onClickFunc) {
    // Colour follows usability: a button that can't be pressed is red.
    return CostButton(Reward::DIAMOND_ITEM_PKEY, !interactable, interactable, costNum,
                      std::move(onClickFunc));
}
BtnData_IconText BtnData_IconText::Create_CostCoin(std::uint32_t costNum, PageCallback onClickFunc) {
    // Stays green and usable whatever the player owns, so the caller has to check the coins.
    return CostButton(Reward::COIN_ITEM_PKEY, false, true, costNum, std::move(onClickFunc));
}

BtnData_WatchAD BtnData_WatchAD::Create(const Mes& mes1, const Mes& mes2, PageCallback onClickFunc) {
    return {mes1.str, mes2.str, std::move(onClickFunc)};
}

}  // namespace ConfirmBoxUI
