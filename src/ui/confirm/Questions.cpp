// The questions that the confirm box knows: each fills the one description of a page.

#include "ui/UIManager.h"
#include "ui/confirm/UIConfirmBox.h"
#include "ui/confirm/UIConfirmBoxPage.h"

using namespace ConfirmBoxUI;

namespace {

// Stands in for a callback that Show_CostItems was not given, so that its button still closes the
// page.
void ClosePage(UIConfirmBoxPage& page) {
    page.closePage();
}

/// Closes the page, then calls whoever is still there: that may bring up the next question in the same page.
PageCallback CloseThen(const Callback<void()>& then) {
    // UIManager is the owner here, so the callback counts as set even when then is empty, and
    // deploy still shows the button beside the title.
    return {UIManager::instance(), [then](UIConfirmBoxPage& page) {
                // Closing comes first: if then opens a question, getPageInstToShow can take only
                // pages that are hidden, and this one would still count as showing.
                page.closePage();
                then();
            }};
}
PageCallback CloseThen(const PageCallback& then) {
    // The page is handed over already closed. Closing it again inside then does nothing, unless a
    // new question has been put into it meanwhile.
    return {UIManager::instance(), [then](UIConfirmBoxPage& page) {
                page.closePage();
                then(page);
            }};
}

// Title and content are set even when their text is empty, so both keep their place on the page.
PageContent TextPage(const Mes& title, bool showCloseBtn, const Mes& content,
                     const Callback<void()>& closeBtnFunc) {
    PageContent page{.title = title.str, .content = content.str};
    // Without this closeBtnFunc stays unset and deploy hides the button, so a callback given along
    // with showCloseBtn false is never called.
    if (showCloseBtn) page.closeBtnFunc = CloseThen(closeBtnFunc);
    return page;
}

// Base of the pages with text and icons; callers add the buttons. The icon list counts as given
// even when empty, so the page is 418 high. From the fifth icon on it is 650 wide instead of 560.
PageContent TextItemsPage(const Mes& title, const Mes& content, const std::vector<IconItemData>& icons,
                          const PageCallback& onCloseFunc) {
    return {
        .title = title.str, .content = content.str, .icons = icons, .closeBtnFunc = CloseThen(onCloseFunc)};
}

}  // namespace

UIConfirmBox::Page UIConfirmBox::Show_Yes(const Mes& title, const Mes& content, Callback<void()> onClickYes,
                                          Callback<void()> onClickClost) {
    // The button is wrapped here because Show_Text_Text_1Btn passes it on as it is. onClickClost
    // hears only of the button beside the title, not of OK.
    return Show_Text_Text_1Btn(title, true, content, BtnData_Text::OkBtn(CloseThen(onClickYes)),
                               onClickClost);
}

UIConfirmBox::Page UIConfirmBox::Show_YesNo(const Mes& title, const Mes& content, Callback<void()> onClickYes,
                                            Callback<void()> onClickNo, Callback<void()> onClickClost) {
    // Cancel and the button beside the title have callbacks of their own: a caller to whom both
    // mean no has to give both.
    return Show_Text_Text_2Btn(title, true, content, BtnData_Text::CancelBtn(CloseThen(onClickNo)),
                               BtnData_Text::OkBtn(CloseThen(onClickYes)), onClickClost);
}

UIConfirmBox::Page UIConfirmBox::Show_None_Text_1Btn(bool, const Mes& content, const BtnData_Text& btnData) {
    // With neither title nor closeBtnFunc this button is the only one, so its callback has to
    // close the page.
    return ShowPage({.content = content.str, .textBtns = {btnData}});
}

UIConfirmBox::Page UIConfirmBox::Show_Text_Text_1Btn(const Mes& title, bool showCloseBtn, const Mes& content,
                                                     const BtnData_Text& btnData,
                                                     Callback<void()> closeBtnFunc) {
    PageContent page = TextPage(title, showCloseBtn, content, closeBtnFunc);
    // btnData isn't wrapped in CloseThen, so closing the page is left to its callback.
    page.textBtns = {btnData};
    return ShowPage(page);
}

UIConfirmBox::Page UIConfirmBox::Show_Text_Text_2Btn(const Mes& title, bool showCloseBtn, const Mes& content,
                                                     const BtnData_Text& btnDataL,
                                                     const BtnData_Text& btnDataR,
                                                     Callback<void()> closeBtnFunc) {
    PageContent page = TextPage(title, showCloseBtn, content, closeBtnFunc);
    page.textBtns = {btnDataL, btnDataR};
    return ShowPage(page);
}

UIConfirmBox::Page UIConfirmBox::Show_Text_Items(const Mes& title, const Icons& items,
                                                 PageCallback onCloseFunc) {
    // Content is left out rather than empty, which leaves its room to the icons. The page is 530
    // by 360 with up to four of them and 700 by 400 with more.
    return ShowPage({.title = title.str, .icons = items, .closeBtnFunc = CloseThen(onCloseFunc)});
}

UIConfirmBox::Page UIConfirmBox::Show_Text_TextItems_1Btn(const Mes& title, const Mes& content,
                                                          const Icons& iconDatas, const BtnData_Text& btnData,
                                                          PageCallback onCloseFunc) {
    PageContent page = TextItemsPage(title, content, iconDatas, onCloseFunc);
    // Beside a text that isn't empty, deployIcons shows six icons at most: of eight given here the
    // last two are missing.
    page.textBtns = {btnData};
    return ShowPage(page);
}

UIConfirmBox::Page UIConfirmBox::Show_Text_TextItems_2Btn(const Mes& title, const Mes& content,
                                                          const Icons& iconDatas,
                                                          const BtnData_Text& btnDataL,
                                                          const BtnData_Text& btnDataR,
                                                          PageCallback onCloseFunc) {
    PageContent page = TextItemsPage(title, content, iconDatas, onCloseFunc);
    page.textBtns = {btnDataL, btnDataR};
    return ShowPage(page);
}

UIConfirmBox::Page UIConfirmBox::Show_Text_TextItems_AdBtn(const Mes& title, const Mes& content,
                                                           const Icons& iconDatas,
                                                           const BtnData_WatchAD& adBtnData,
                                                           PageCallback onCloseFunc) {
    PageContent page = TextItemsPage(title, content, iconDatas, onCloseFunc);
    // textBtns stays empty, so the advert button and the one beside the title are the only ones.
    page.adBtn = adBtnData;
    return ShowPage(page);
}

UIConfirmBox::Page UIConfirmBox::Show_Text_TextItems_IconBtnAndAdBtn(const Mes& title, const Mes& content,
                                                                     const Icons& iconDatas,
                                                                     const BtnData_WatchAD& adBtnData,
                                                                     const BtnData_IconText& iconBtnData,
                                                                     PageCallback onCloseFunc) {
    PageContent page = TextItemsPage(title, content, iconDatas, onCloseFunc);
    page.adBtn = adBtnData;
    page.iconBtn = iconBtnData;
    return ShowPage(page);
}

UIConfirmBox::Page UIConfirmBox::Show_Text_TextItems_TextBtnAndAdBtn(const Mes& title, const Mes& content,
                                                                     const Icons& iconDatas,
                                                                     const BtnData_WatchAD& adBtnData,
                                                                     const BtnData_Text& textBtnData,
                                                                     PageCallback onCloseFunc) {
    PageContent page = TextItemsPage(title, content, iconDatas, onCloseFunc);
    page.adBtn = adBtnData;
    page.textBtns = {textBtnData};
    return ShowPage(page);
}

UIConfirmBox::Page UIConfirmBox::Show_CostItems(const Icons& items, const Mes& content,
                                                PageCallback onCancelFunc, PageCallback onOkFunc) {
    constexpr std::int32_t notice = 1810029, confirm = 1800048, cancel = 1800021;
    // IsSet is asked, not whether the owner is still there: if that has gone, Call closes the page
    // anyway.
    const auto orClose = [](const PageCallback& given) { return given.IsSet() ? given : &ClosePage; };
    // closeBtnFunc is left out, so there is no button beside the title, and the player answers
    // with one of these two.
    return ShowPage({.title = Mes(notice).str,
                     .content = content.str,
                     .icons = items,
                     .textBtns = {BtnData_Text::Create(true, cancel, orClose(onCancelFunc)),
                                  BtnData_Text::Create(false, confirm, orClose(onOkFunc))}});
}

UIConfirmBox::Page UIConfirmBox::Show_CheckBuyItemsByDiamond(const Mes& title, const Mes& content,
                                                             const Icons& items, std::uint32_t costDiamond,
                                                             bool canBuy, PageCallback onClickBuy,
                                                             PageCallback onCancelFunc) {
    // Cancelling means the button beside the title here: it closes the page, then calls
    // onCancelFunc.
    PageContent page = TextItemsPage(title, content, items, onCancelFunc);
    page.iconBtn = BtnData_IconText::Create_CostDiamond(canBuy, costDiamond, onClickBuy);
    return ShowPage(page);
}

UIConfirmBox::Page UIConfirmBox::Show_CheckBuyItemsByCoin(const Mes& title, const Mes& content,
                                                          const Icons& items, std::uint32_t costCoin,
                                                          PageCallback onClickBuy) {
    // CloseThen turns the empty callback into a set one, so the button beside the title still
    // shows and closes the page.
    PageContent page = TextItemsPage(title, content, items, {});
    page.iconBtn = BtnData_IconText::Create_CostCoin(costCoin, onClickBuy);
    return ShowPage(page);
}
