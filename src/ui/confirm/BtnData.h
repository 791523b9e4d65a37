#pragma once

#include <cstdint>
#include <string>

#include "engine/core/life/Callback.h"
#include "ui/confirm/Mes.h"

class UIConfirmBoxPage;

/// The buttons of a confirm page. A click runs the callback and leaves the page open, unless the callback
/// closes it:
///
///     BtnData_Text::OkBtn({this, [this](UIConfirmBoxPage& page) { page.closePage(); Sell(); }})
namespace ConfirmBoxUI {

using PageCallback = Callback<void(UIConfirmBoxPage&)>;

struct BtnData_Text {
    bool isRedElseGreen = false;
    std::string mes;
    PageCallback onClickFunc;

    static BtnData_Text Create(bool isRedElseGreen, const Mes& mes, PageCallback onClickFunc);
    static BtnData_Text CreateWithCloseFunc(bool isRedElseGreen, const Mes& mes);
    static BtnData_Text OkBtn(PageCallback onClickFunc);
    static BtnData_Text OkBtnWithCloseFunc();
    static BtnData_Text CancelBtn(PageCallback onClickFunc);
    static BtnData_Text CancelBtnWithCloseFunc();
};

struct BtnData_IconText {
    std::string iconTextureName;  // an address
    bool isRedElseGreen = false;
    bool interactable = false;
    std::string mes;
    PageCallback onClickFunc;

    static BtnData_IconText Create(bool isRedElseGreen, std::string iconSpriteName, const Mes& mes,
                                   PageCallback onClickFunc);
    static BtnData_IconText Create_Item(bool isRedElseGreen, std::int32_t itemPKey, const Mes& mes,
                                        PageCallback onClickFunc);
    static BtnData_IconText Create_CostDiamond(bool interactable, std::uint32_t costNum,
                                               PageCallback onClickFunc);
    static BtnData_IconText Create_CostCoin(std::uint32_t costNum, PageCallback onClickFunc);
};

/// Watches an advert. It has two lines.
struct BtnData_WatchAD {
    std::string mes1, mes2;
    PageCallback onClickFunc;

    static BtnData_WatchAD Create(const Mes& mes1, const Mes& mes2, PageCallback onClickFunc);
};

}  // namespace ConfirmBoxUI
