#pragma once

#include <string>

#include "ui/UIBase.h"

class Image;
class Text;
class UIGray;

/// A page that explains something in pictures. It can be closed after some seconds.
class UIImageTutorial : public UIBase {
public:
    /// The page's address; seconds.
    void Open(std::string address, float countdown);
    void closeUI() { Close(); }

    void Bind(Binder& bind) override;

protected:
    void Init() override;
    void UnregisterEvent() override;
    void Update() override;

private:
    void HandleLoaded(Ref<Object> page, int load, float countdown);
    void ShowTime(std::int32_t text);

    Ref<Object> parentObj, teachObj, CloseBtnObj;
    Ref<Text> CDText;
    Ref<Image> CDBtn;
    float cdTime = 0;
    int _loads = 0;  // only the newest counts
};
