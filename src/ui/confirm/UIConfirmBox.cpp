/*
 * Keeps the pages of the confirm box and uses closed ones again. ShowPage takes a page from
 * getPageInstToShow, fills it, puts it on top and moves the mask beneath it. Closing runs through
 * onPageClose, which hides the page and, after the last one, the box. Once shown, a page is in
 * either _showingPages or _hideingPages, while _allPages keeps both kinds.
 */
#include "ui/confirm/UIConfirmBox.h"

#include "engine/input/Input.h"
#include "engine/ui/graphics/Atlases.h"
#include "ui/UIManager.h"
#include "ui/confirm/UIConfirmBoxPage.h"

COMPONENT(UIConfirmBox);

void UIConfirmBox::Bind(Binder& bind) {
    UIBase::Bind(bind);
    BIND_FIELDS(bind, _mask, _pageSample);
}

void UIConfirmBox::Init() {
    Atlases::Ask("UIShareAtlas", {});  // so that the first page has its buttons at once
}

bool UIConfirmBox::Show(bool show, const Opening& open) {
    if (!show) CloseAllPage();
    return UIBase::Show(show, open);
}

UIConfirmBox::Page UIConfirmBox::ShowPage(const ConfirmBoxUI::PageContent& content) {
    auto* box = UIManager::GetUI<UIConfirmBox>();
    if (!box) return {};
    UIConfirmBoxPage& page = box->getPageInstToShow();
    page.deploy(content);
    page._isShowing = true;
    page.object->SetActive(true);
    page.object->SetSiblingIndex(page.object->Parent()->ChildCount() - 1);
    box->_showingPages.push_back(&page);
    box->renewMaskOrder();
    UIManager::Opens()();
    box->Show(true);
    return &page;
}

UIConfirmBoxPage& UIConfirmBox::getPageInstToShow() {
    if (!_hideingPages.empty()) {
        const Page oldest = _hideingPages.front();
        _hideingPages.erase(_hideingPages.begin());
        return *oldest;
    }
    Object* copy = _pageSample->object->Clone(_pageSample->object->Parent());
    auto* page = copy->Get<UIConfirmBoxPage>();
    page->_parent = this;
    page->_pageID = static_cast<int>(_allPages.size());
    _allPages.push_back(page);
    return *page;
}

void UIConfirmBox::onPageClose(UIConfirmBoxPage& page) {
    // A second close would put the page into _hideingPages twice, and two questions could then
    // share it.
    if (!page._isShowing) return;
    Input::EndTaps();  // the next question may have the same buttons
    page._isShowing = false;
    page.object->SetActive(false);
    std::erase_if(_showingPages, [&](UIConfirmBoxPage* shown) { return shown == &page; });
    _hideingPages.push_back(&page);
    renewMaskOrder();
    // This is UIBase's Show, as the box's own would first call CloseAllPage.
    if (_showingPages.empty()) UIBase::Show(false);
}

void UIConfirmBox::renewMaskOrder() {
    // The mask goes to the bottom first, so that it is below the top page when that page's index
    // is read. From the order page, mask, closed page, the page moves to 1 and the mask ends at 0,
    // right beneath it.
    _mask->SetSiblingIndex(0);
    if (!_showingPages.empty()) _mask->SetSiblingIndex(_showingPages.back()->object->SiblingIndex() - 1);
}

void UIConfirmBox::CloseAllPage() {
    auto* box = UIManager::GetUI<UIConfirmBox>();
    if (!box || !box->isShow()) return;
    for (const Page& page : std::vector(box->_allPages))
        page->closePage();
}
