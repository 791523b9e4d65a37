#pragma once

#include <vector>

#include "engine/core/Binder.h"
#include "engine/input/Pointer.h"

class Picture;
class Text;
class UIRect;

/// A slot in the older editor of the land, with what lies there; or the block that is being laid, with arrows
/// to where it could go.
class UIDomainBlockItem : public Component, public TakesClick {
public:
    // Set before `UpdateData`
    std::int32_t _Pkey = 0;
    int _Index = 0, _Rotation = 0;
    bool _EditMode = false;  // a slot, which can be tapped
    bool _Lock = false, _Unlockable = false;

    void UpdateData();
    /// What it yields; never for a closed slot.
    void ShowParams(bool show);

    /// The player takes up what lies there.
    void Click(PointerEvent&) override;
    void Bind(Binder& bind) override;

private:
    void ShowLock(bool spaceIsOpen);
    void ShowBlock();
    void UpdateArrows();
    void BtnClick_Unlock();

    Ref<Picture> _image;
    Ref<Object> _selected, _lockRoot, _lockImage, _unlockImage, _domainParamRoot, _objUpMark;
    std::vector<Ref<Object>> _selectedArrows;
    Ref<UIRect> _scaleRoot;
    Ref<Text> _textParamX, _textParamY, _textParamX2, _textParamY2;
    float _width = 0, _height = 0;  // of a slot, as the file has it
    std::int32_t _prePkey = 0;      // whose picture is there, or on its way
};

/// Where land can be dropped.
class UIDomainBlockIndexItem : public Component {
public:
    int _Index = 0;
    /// The slot under the pointer; -1 for none.
    static int Under(const PointerEvent& event);
};

/// Lies over the grid while a block is being laid: moves it to the slot under the finger.
class UIDomainBlockEditItem : public Component,
                              public TakesPointerDown,
                              public TakesBeginDrag,
                              public TakesDrag {
public:
    void PointerDown(PointerEvent& event) override {
        _preIndex = -1;
        MoveTo(event);
    }
    void BeginDrag(PointerEvent&) override {}
    void Drag(PointerEvent& event) override { MoveTo(event); }

private:
    void MoveTo(const PointerEvent& event);

    int _preIndex = -1;  // the slot that the running press has dealt with
};
