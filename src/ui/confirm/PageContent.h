#pragma once

#include <optional>
#include <string>
#include <vector>

#include "ui/confirm/BtnData.h"
#include "ui/confirm/IconItemData.h"

namespace ConfirmBoxUI {

/// All that a confirm page can show. What isn't given stays hidden.
struct PageContent {
    std::optional<std::string> title;
    std::optional<std::string> content;
    std::optional<std::vector<IconItemData>> icons;
    // The buttons, from left to right
    std::optional<BtnData_WatchAD> adBtn;
    std::optional<BtnData_IconText> iconBtn;
    std::vector<BtnData_Text> textBtns;
    /// Of the button beside the title, which is there only with it.
    PageCallback closeBtnFunc;
};

}  // namespace ConfirmBoxUI
