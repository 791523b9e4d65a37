#pragma once

#include <vector>

#include "ui/UIBase.h"
#include "ui/confirm/PageContent.h"

class UIConfirmBoxPage;

/// The game's questions, with icons, costs and adverts where they are needed. Each is a page; new ones come
/// on top of those that are open:
///
///     UIConfirmBox::Show_YesNo({}, 1900101, {this, &UIGuild::Leave});
///
/// An empty title leaves its place free. Each call gives the page, or none before the box has been loaded.
class UIConfirmBox : public UIBase {
public:
    using Mes = ConfirmBoxUI::Mes;
    using Icons = std::vector<ConfirmBoxUI::IconItemData>;
    using BtnData_Text = ConfirmBoxUI::BtnData_Text;
    using BtnData_IconText = ConfirmBoxUI::BtnData_IconText;
    using BtnData_WatchAD = ConfirmBoxUI::BtnData_WatchAD;
    using PageCallback = ConfirmBoxUI::PageCallback;
    using Page = Ref<UIConfirmBoxPage>;

    // Any answer closes the page, then calls back

    static Page Show_Yes(const Mes& title, const Mes& content, Callback<void()> onClickYes = {},
                         Callback<void()> onClickClost = {});
    static Page Show_YesNo(const Mes& title, const Mes& content, Callback<void()> onClickYes = {},
                           Callback<void()> onClickNo = {}, Callback<void()> onClickClost = {});

    // Buttons of the caller's own, which decide whether the page closes. The button beside the title closes
    // it, then calls back.

    /// Has no title, and so no button there.
    static Page Show_None_Text_1Btn(bool showCloseBtn, const Mes& content, const BtnData_Text& btnData);
    static Page Show_Text_Text_1Btn(const Mes& title, bool showCloseBtn, const Mes& content,
                                    const BtnData_Text& btnData, Callback<void()> closeBtnFunc = {});
    static Page Show_Text_Text_2Btn(const Mes& title, bool showCloseBtn, const Mes& content,
                                    const BtnData_Text& btnDataL, const BtnData_Text& btnDataR,
                                    Callback<void()> closeBtnFunc = {});
    static Page Show_Text_Items(const Mes& title, const Icons& items, PageCallback onCloseFunc = {});
    static Page Show_Text_TextItems_1Btn(const Mes& title, const Mes& content, const Icons& iconDatas,
                                         const BtnData_Text& btnData, PageCallback onCloseFunc = {});
    static Page Show_Text_TextItems_2Btn(const Mes& title, const Mes& content, const Icons& iconDatas,
                                         const BtnData_Text& btnDataL, const BtnData_Text& btnDataR,
                                         PageCallback onCloseFunc = {});
    static Page Show_Text_TextItems_AdBtn(const Mes& title, const Mes& content, const Icons& iconDatas,
                                          const BtnData_WatchAD& adBtnData, PageCallback onCloseFunc = {});
    static Page Show_Text_TextItems_IconBtnAndAdBtn(const Mes& title, const Mes& content,
                                                    const Icons& iconDatas, const BtnData_WatchAD& adBtnData,
                                                    const BtnData_IconText& iconBtnData,
                                                    PageCallback onCloseFunc = {});
    static Page Show_Text_TextItems_TextBtnAndAdBtn(const Mes& title, const Mes& content,
                                                    const Icons& iconDatas, const BtnData_WatchAD& adBtnData,
                                                    const BtnData_Text& textBtnData,
                                                    PageCallback onCloseFunc = {});

    // Costs

    /// Asks before something is used up. A callback that is given closes the page itself.
    static Page Show_CostItems(const Icons& items, const Mes& content, PageCallback onCancelFunc = {},
                               PageCallback onOkFunc = {});
    /// The page stays open when the player buys. `canBuy` switches the button on.
    static Page Show_CheckBuyItemsByDiamond(const Mes& title, const Mes& content, const Icons& items,
                                            std::uint32_t costDiamond, bool canBuy, PageCallback onClickBuy,
                                            PageCallback onCancelFunc = {});
    static Page Show_CheckBuyItemsByCoin(const Mes& title, const Mes& content, const Icons& items,
                                         std::uint32_t costCoin, PageCallback onClickBuy);

    /// Any other page.
    static Page ShowPage(const ConfirmBoxUI::PageContent& content);
    /// Calls nobody.
    static void CloseAllPage();

    /// Hiding the box closes its pages.
    bool Show(bool show, const Opening& open = nullptr) override;
    void Bind(Binder& bind) override;

protected:
    void Init() override;

private:
    friend class UIConfirmBoxPage;

    UIConfirmBoxPage& getPageInstToShow();
    void onPageClose(UIConfirmBoxPage& page);
    void renewMaskOrder();

    Ref<Object> _mask;  // beneath the top page
    Ref<UIConfirmBoxPage> _pageSample;
    std::vector<Page> _allPages;
    std::vector<Page> _showingPages;  // the last one is on top
    std::vector<Page> _hideingPages;  // the one that was closed longest ago is used next
};
