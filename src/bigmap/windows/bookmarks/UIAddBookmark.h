#pragma once

#include <string>
#include <vector>

#include "engine/math/Vector.h"
#include "ui/UIBase.h"

class Button;
class Text;
class TextField;
class Toggle;

/// Keeps a cell of the big map with a sign and a note, or lets go of one that is kept.
class UIAddBookmark : public UIBase {
public:
    /// Opens it, also when it still shows another cell.
    static void Ask(Vector3 position, std::string note = "");
    /// `note` is only proposed: a cell that is kept has its own.
    void Open(Vector3 position, std::string note = "");
    void Bind(Binder& bind) override;

protected:
    void Init() override;

private:
    void ClipNote(std::string note);
    void BtnClick_Add();
    void BtnClick_Del();

    Ref<TextField> memoText;
    Ref<Text> gridText;
    std::vector<Ref<Toggle>> typeToggle;  // for the types from 1 on; one of them is always on
    Ref<Button> delBtn;

    Vector3 position{0};
    std::int32_t index = -1;  // the slot; -1: none is free
};
