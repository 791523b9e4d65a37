#pragma once

#include "engine/core/Binder.h"
#include "ui/confirm/PageContent.h"
#include "ui/look/CloneList.h"

class Text;
class UIConfirmBox;

namespace ConfirmBoxUI {

class Btn_IconText;
class Btn_Text;
class Btn_WatchAD;
class IconItem;

}  // namespace ConfirmBoxUI

/// One question of the confirm box. Whoever opened it may keep it and close it; after that it is used again
/// for other questions.
class UIConfirmBoxPage : public Component {
public:
    /// Calls nobody.
    void closePage();
    bool isShowing() const { return _isShowing; }
    /// In the order of their making.
    int pageID() const { return _pageID; }

    /// A button has been clicked. When whoever would hear of it has gone, the page closes.
    void Call(const ConfirmBoxUI::PageCallback& callback);

    void Bind(Binder& bind) override;

private:
    friend class UIConfirmBox;

    void deploy(const ConfirmBoxUI::PageContent& content);
    void deployIcons(const ConfirmBoxUI::PageContent& content);
    void onClickClose() { Call(_closeBtnFunc); }

    Ref<Text> _title, _content;
    Ref<Object> _closeBtn, _icons;
    CloneList<ConfirmBoxUI::IconItem> _iconSample;
    Ref<ConfirmBoxUI::Btn_WatchAD> _btn_watchAD;
    Ref<ConfirmBoxUI::Btn_IconText> _btn_iconText;
    CloneList<ConfirmBoxUI::Btn_Text> _btn_text;

    ConfirmBoxUI::PageCallback _closeBtnFunc;
    Ref<UIConfirmBox> _parent;
    bool _isShowing = false;
    int _pageID = 0;
};
