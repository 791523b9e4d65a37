#pragma once

#include <vector>

#include "data/rows/BuildingsRows.h"
#include "engine/core/Binder.h"
#include "session/AskedOnce.h"

class Button;
class Picture;
class Slider;
class Text;

/// What it takes to get a land, or its next level, in the older editor.
class UIDomainBlockUpgrade : public Component {
public:
    void Setup(const DomainBlockList& row);
    void Bind(Binder& bind) override;

protected:
    void Created() override;

private:
    void ShowValues(bool own);
    void BtnClick_Summit();
    void Hide() { object->SetActive(false); }

    DomainBlockList _data;
    Ref<Text> _textTitle, _textSummit, _textDesc, _textCoin, _textEXP, _textBuildRate1, _textBuildRate2,
        _textProduce1, _textProduce2, _textVariety1, _textVariety2;
    Ref<Button> _buttonSummit;
    Ref<Picture> _image, _imageSize, _imageShardIcon;
    std::vector<Ref<Object>> _imageStars;
    Ref<Slider> _sliderEXP;
    Ref<Object> _objEXPFull, _submitType1, _submitType2;
    Color _textCoinColor;   // of a cost that can be paid
    AskedOnce<> _order{3};  // its answer closes the panel
};
