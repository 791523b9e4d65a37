/*
 * Declares the three kinds of button that a confirm page can show. They share a base that keeps
 * the page and the click callback, and each kind is filled by its own setData from the matching
 * struct in BtnData.h.
 */
#pragma once

#include "engine/core/Binder.h"
#include "ui/confirm/BtnData.h"

class AutoRawImage;
class Text;

namespace ConfirmBoxUI {

/// A button of a confirm page.
class Btn_Base : public Component {
public:
    /// Moves it to the middle of another node.
    void setParent(Object* parent);
    void setInteractable(bool interactable);

    void Bind(Binder& bind) override;

protected:
    void SetBackground(bool isRedElseGreen);
    // Sets the page and the callback together, because onClick needs both.
    void SetClick(UIConfirmBoxPage& page, PageCallback onClickFunc);

private:
    void onClick();

    Ref<UIConfirmBoxPage> _page;
    PageCallback _onClickFunc;
};

class Btn_Text : public Btn_Base {
public:
    void setData(UIConfirmBoxPage& page, const BtnData_Text& data);
    void Bind(Binder& bind) override;

private:
    Ref<Text> _text;
};

class Btn_IconText : public Btn_Base {
public:
    void setData(UIConfirmBoxPage& page, const BtnData_IconText& data);
    void Bind(Binder& bind) override;

private:
    // Loaded anew by each setData from the address in iconTextureName.
    Ref<AutoRawImage> _icon;
    Ref<Text> _text;
};

class Btn_WatchAD : public Btn_Base {
public:
    void setData(UIConfirmBoxPage& page, const BtnData_WatchAD& data);
    void Bind(Binder& bind) override;

private:
    Ref<Text> _btnText1, _btnText2;
};

}  // namespace ConfirmBoxUI
