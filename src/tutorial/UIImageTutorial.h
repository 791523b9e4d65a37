#pragma once

#include <string>

#include "ui/UIBase.h"

class Image;
class Text;

/// A page that explains something in pictures. It can be closed after some seconds.
class UIImageTutorial : public UIBase {
public:
    /// The page's address; seconds.
    void Open(std::string address, float countdown);
    /// Not while those run: the back key presses the grey button, too.
    void closeUI() {
        if (cdTime <= 0) Close();
    }
    /// Throws the page away, also one that is still on its way.
    void DeleteInside();

    void Bind(Binder& bind) override;

protected:
    void Init() override;
    void UnregisterEvent() override { DeleteInside(); }
    void Update() override;

private:
    void HandleLoaded(Ref<Object> page, int load, float countdown);
    void ShowTime(std::int32_t text);
    /// Puts the page into the middle again, wherever its own content has moved it.
    void resetParent();

    Ref<Object> parentObj, teachObj, CloseBtnObj;
    Ref<Text> CDText;
    Ref<Image> CDBtn;
    float cdTime = 0;
    int _loads = 0;  // only the newest counts
};
