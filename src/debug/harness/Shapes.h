#pragma once

#include <memory>
#include <string>

#include "engine/core/Binder.h"
#include "engine/render/Png.h"

class Button;
class Image;
class Picture;

// Small things that developers put into scenes of their own to try how something is drawn.

/// Marks the cubes of `m_State`.
class RendererDistancePanel : public Component {};

/// Whether a template takes a tint.
struct PrefabSettings {
    bool IsTinted = false;
};

/// Two ways to show a picture, side by side.
class Panel_Test01 : public Component {
public:
    void Bind(Binder& bind) override;

private:
    Ref<Image> _imageTest1;
    Ref<Picture> _rawimageText2;
};

/// Follows the camera of the editor, and so does nothing in the game.
class AlignToEditorCamera : public Component {
public:
    bool autoAlignPosition = true, autoAlignRotation = true;
    void Bind(Binder& bind) override;

protected:
    void Start() override { SetOn(false); }
};

/// A button makes copies that grow out of the ground.
class CreatPrefab : public Component {
public:
    void Bind(Binder& bind) override;

private:
    void Create();

    std::string obj;  // a template's address
    Ref<Button> button;
};

/// Logs the colour of a height map where its object stands.
class GetTexture : public Component {
public:
    std::string heightmap;  // a picture's file
    Vector3 size{100, 10, 100}, deviation{1.7f, 1.7f, 0.3f};
    float A = 0;
    void Bind(Binder& bind) override;

protected:
    void Update() override;

private:
    std::optional<Pixels> _pixels;
};

/// A prism made by code, a field of cubes, and a line from one place to another.
class m_State : public Component {
public:
    Ref<Object> a, b, cylinderPrefab, start, end;
    int DrawPathLineID = 1;
    float width = 0.2f;

    void creatcub();
    void CreateCylinderBetweenPoints(Vector3 from, Vector3 to, float thickness);

    void Bind(Binder& bind) override;

protected:
    void Start() override;
};
