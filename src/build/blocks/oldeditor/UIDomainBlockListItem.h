#pragma once

#include <vector>

#include "data/rows/BuildingsRows.h"
#include "engine/core/Binder.h"
#include "engine/input/Pointer.h"

class Picture;
class Slider;
class Text;

/// A card of the older editor's list. It has two sides; the player's own land can be pulled onto the grid.
class UIDomainBlockListItem : public Component {
public:
    // Set before `UpdateData`, which also runs when it is first shown
    DomainBlockList _Data;
    bool _Own = false;

    void UpdateData();
    void Flip();
    void Bind(Binder& bind) override;

protected:
    void Start() override { UpdateData(); }

private:
    void ShowShards();
    void Drag(PointerEvent& event);
    void EndDrag(PointerEvent* event);
    void Click();

    static inline int _preIndex = -1;  // the slot that the running drag has dealt with

    bool _preview = false;  // it only shows
    Ref<Object> _front, _back, _objEXPFull;
    Ref<Picture> _image, _imageSize, _imageShard;
    Ref<Text> _titleF, _titleB, _textSpace, _textParamX, _textParamNextX, _textParamY, _textParamNextY,
        _textEXP, _textDesc;
    Ref<Slider> _sliderEXP;
    std::vector<Ref<Object>> _stars;
};
