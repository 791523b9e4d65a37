/*
 * Puts the data of a button onto its node on a confirm page. Each setData stores the page and the
 * callback first, then fills in the look; a later click hands the stored callback to the page.
 * Each kind's Bind has to call Btn_Base::Bind, or the click handler isn't bound.
 */
#include "ui/confirm/Buttons.h"

#include "engine/ui/controls/Button.h"
#include "engine/ui/graphics/Image.h"
#include "engine/ui/graphics/Text.h"
#include "ui/confirm/UIConfirmBoxPage.h"
#include "ui/look/AutoRawImage.h"

namespace ConfirmBoxUI {

COMPONENT(Btn_Text);
COMPONENT(Btn_IconText);
COMPONENT(Btn_WatchAD);

void Btn_Base::Bind(Binder& bind) {
    BIND_HANDLERS(bind, onClick);
}

void Btn_Base::setParent(Object* parent) {
    object->SetParent(parent);
    // The position is local, so zero means the origin of the parent set just before.
    object->transform.SetLocalPosition({0, 0, 0});
}

void Btn_Base::setInteractable(bool interactable) {
    object->Get<Button>()->SetUsable(interactable);
}

void Btn_Base::SetBackground(bool isRedElseGreen) {
    object->Get<Image>()->SetAddress(isRedElseGreen ? "UIShareAtlas/btn_002" : "UIShareAtlas/btn_001");
}

void Btn_Base::SetClick(UIConfirmBoxPage& page, PageCallback onClickFunc) {
    _page = &page;
    _onClickFunc = std::move(onClickFunc);
}

void Btn_Base::onClick() {
    // setData must have run before a click, since it sets the page used here.
    _page->Call(_onClickFunc);
}

void Btn_Text::Bind(Binder& bind) {
    Btn_Base::Bind(bind);
    BIND_FIELDS(bind, _text);
}

void Btn_Text::setData(UIConfirmBoxPage& page, const BtnData_Text& data) {
    SetClick(page, data.onClickFunc);
    SetBackground(data.isRedElseGreen);
    _text->SetText(data.mes);
}

void Btn_IconText::Bind(Binder& bind) {
    Btn_Base::Bind(bind);
    BIND_FIELDS(bind, _icon, _text);
}

void Btn_IconText::setData(UIConfirmBoxPage& page, const BtnData_IconText& data) {
    SetClick(page, data.onClickFunc);
    SetBackground(data.isRedElseGreen);
    _text->SetText(data.mes);
    // The other two kinds don't touch this in setData and keep the state they had.
    setInteractable(data.interactable);
    _icon->Reload(data.iconTextureName);
}

void Btn_WatchAD::Bind(Binder& bind) {
    Btn_Base::Bind(bind);
    BIND_FIELDS(bind, _btnText1, _btnText2);
}

// The data has no colour, so the background stays as it was.
void Btn_WatchAD::setData(UIConfirmBoxPage& page, const BtnData_WatchAD& data) {
    SetClick(page, data.onClickFunc);
    _btnText1->SetText(data.mes1);
    _btnText2->SetText(data.mes2);
}

}  // namespace ConfirmBoxUI
