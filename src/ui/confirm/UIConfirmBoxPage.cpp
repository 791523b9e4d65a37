/*
 * Lays out one question: deploy fills or hides the parts of the page from a PageContent and sizes
 * the page by its icons and text. Clicks come back through Call, which hands this page to the
 * callback. Since pages are used again, a part that isn't given has to be hidden, or the last
 * question would show through.
 */
#include "ui/confirm/UIConfirmBoxPage.h"

#include <span>

#include "engine/core/Log.h"
#include "engine/ui/UIRect.h"
#include "engine/ui/graphics/Text.h"
#include "ui/confirm/Buttons.h"
#include "ui/confirm/IconItem.h"
#include "ui/confirm/UIConfirmBox.h"
#include "ui/window/UIBackEvent.h"

using namespace ConfirmBoxUI;

COMPONENT(UIConfirmBoxPage);

namespace {

// What counts is whether content is given, not whether it is empty. Five icons give 650 by 418
// with content and 700 by 400 without.
Vector2 SizeFor(const PageContent& content) {
    if (!content.icons) return {560, 353};
    const bool isWide = content.icons->size() > 4;
    if (content.content) return {isWide ? 650 : 560, 418};
    return isWide ? Vector2(700, 400) : Vector2(530, 360);
}

}  // namespace

void UIConfirmBoxPage::Bind(Binder& bind) {
    BIND_FIELDS(bind, _title, _content, _closeBtn, _icons, _iconSample, _btn_watchAD, _btn_iconText,
                _btn_text);
    BIND_HANDLERS(bind, onClickClose);
}

void UIConfirmBoxPage::closePage() {
    _parent->onPageClose(*this);
}

void UIConfirmBoxPage::Call(const PageCallback& callback) {
    // A callback that was never set does nothing, so the page stays open; one that was set but has
    // lost its owner closes it.
    if (callback)
        callback(*this);
    else if (callback.IsSet())
        closePage();
}

void UIConfirmBoxPage::deploy(const PageContent& content) {
    const auto putText = [](Text& text, const std::optional<std::string>& given) {
        text.object->SetActive(given.has_value());
        if (given) text.SetText(*given);
    };
    const auto putButton = [this](auto& button, const auto& given) {
        button.object->SetActive(given.has_value());
        if (given) button.setData(*this, *given);
    };
    putText(*_title, content.title);
    putText(*_content, content.content);
    deployIcons(content);
    putButton(*_btn_watchAD, content.adBtn);
    putButton(*_btn_iconText, content.iconBtn);
    _btn_text.fill(content.textBtns, [&](Btn_Text& button, const BtnData_Text& data) {
        button.setData(*this, data);
        // The back key presses the button beside the title, else one that refuses, else the only one.
        button.object->Get<UIBackEvent>()->SetOn(data.isRedElseGreen || content.textBtns.size() == 1);
    });
    _closeBtnFunc = content.closeBtnFunc;
    _closeBtn->SetActive(content.title && _closeBtnFunc.IsSet());
    const Vector2 size = SizeFor(content);
    object->Rect()->SetSize(size);
    // The text is 80 narrower than the page: 480 on one of 560.
    _content->object->Rect()->SetSize({size.x - 80, 0});
}

void UIConfirmBoxPage::deployIcons(const PageContent& content) {
    _icons->SetActive(content.icons.has_value());
    if (!content.icons) return;
    _icons->Rect()->SetGrow(content.content ? 0 : 1);  // one of the two takes the room that is left
    std::span<const IconItemData> shown = *content.icons;
    constexpr std::size_t besideText = 6, _maxIconCount = 12;
    // An empty content keeps its place but doesn't lower the limit to six.
    const bool hasText = content.content && !content.content->empty();
    if (!content.content && shown.size() > _maxIconCount)
        Log::Error("要求顯示 Icon 數量超過上限！{} > {}", shown.size(), _maxIconCount);
    // The count given to first must not exceed the span, hence the min: 3 icons stay 3, and 8
    // beside a text become 6.
    shown = shown.first(std::min(shown.size(), hasText ? besideText : _maxIconCount));
    _iconSample.fill(shown, [](IconItem& icon, const IconItemData& data) { icon.setData(data); });
}
