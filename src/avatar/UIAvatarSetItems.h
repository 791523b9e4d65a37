#pragma once

#include "avatar/UIAvatarSet.h"
#include "engine/core/Binder.h"

class AutoRawImage;
class Image;
class ShapeSystem;
class Slider;

// The rows of the window of looks. Each hands the player's choice back to it.

/// Something to wear: owned, rented, or for sale.
class UIAvatarSetItemStyle : public Component {
public:
    /// `isWardrobe`: what the player lacks is offered for sale.
    void Fill(const UIAvatarSet::Cloth& cloth, bool isWardrobe, bool isWorn);
    void Bind(Binder& bind) override;

protected:
    void Update() override;

private:
    void ShowOffer();
    void OnToggle(bool on);
    void BtnClick_Buy();
    void BtnClick_Open();

    Ref<Toggle> selectToggle;
    Ref<AutoRawImage> iconImage;
    Ref<Object> limitObj, buyObj, openObj, redPointObj;
    Ref<Text> nameText, limitText;
    Ref<UIConsumeItem> buyItem;
    AvatarList avatarList{};
    std::int64_t timestamp = 0;
};

/// A ready-made character.
class UIAvatarSetItemCharacter : public Component {
public:
    void Fill(const AvatarPresetCharacter& character, bool isSelected);
    void Bind(Binder& bind) override;

private:
    void OnToggle(bool on);

    Ref<Toggle> selectToggle;
    Ref<AutoRawImage> iconImage;
    Ref<Text> nameText;
    AvatarPresetCharacter avatarPresetCharacter{};
};

/// A slider of the face.
class UIAvatarSetItemFace : public Component {
public:
    /// Moves the shape's slider of that number; one that the shape lacks leaves the row as it was.
    void Fill(const AvatarFace& face, ShapeSystem* shape);
    void Bind(Binder& bind) override;

private:
    void LinkShapeItem(ShapeSystem& shape, std::size_t item);
    void UpdateTextValue();
    void OnSliderValueChange(float value);
    void BtnClick_Step(int step);

    Ref<Text> partNameText, valueText;
    Ref<Slider> slider;
    AvatarFace avatarFace{};
    Ref<ShapeSystem> _shape;
    std::size_t _item = 0;
};

/// A ready-made part of the face.
class UIAvatarSetItemPreset : public Component {
public:
    void Fill(const AvatarPreset& preset, bool isSelected);
    void Bind(Binder& bind) override;

private:
    void OnToggle(bool on);

    Ref<Toggle> selectToggle;
    Ref<AutoRawImage> iconImage;
    AvatarPreset avatarPreset{};
};

class UIAvatarSetItemColor : public Component {
public:
    void Fill(const AvatarColor& color, bool isSelected);
    void Bind(Binder& bind) override;

private:
    void OnToggle(bool on);

    Ref<Toggle> selectToggle;
    Ref<Image> imageColor;
    AvatarColor avatarColor{};
};
