#pragma once

#include <string>

#include "ui/UIBase.h"

/// The frame of a web page within the game: `UIManager::OpenUI<UIWebview>(address)`. Without an address it
/// stays closed. However it is closed, the page goes with it.
class UIWebview : public UIBase {
public:
    void Open(std::string address);
    void Bind(Binder& bind) override;

protected:
    void UnregisterEvent() override;

private:
    void BtnClick_Close() { Close(); }

    Ref<Object> CloseBtnObj;
};
