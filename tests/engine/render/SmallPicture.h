/*
 * Gives tests a world with one camera, a small picture to draw it into and words for the colours
 * seen there. SetUp brings the global settings to known values and adds the camera; a test then
 * fills the world or the painter, calls Draw and asks SeenAt. Reading depends on the picture being
 * kept after drawing, which SetUp switches on and TearDown off.
 */
#pragma once

#include <gtest/gtest.h>

#include "engine/core/time/Clock.h"
#include "engine/core/time/Steps.h"
#include "engine/render/Camera.h"
#include "engine/render/Environment.h"
#include "engine/render/Material.h"
#include "engine/render/Model.h"
#include "engine/render/PostEffects.h"
#include "engine/render/Screen.h"
#include "engine/render/Texture.h"
#include "engine/render/renderers/ModelRenderer.h"
#include "engine/render/renderers/Renderer.h"
#include "engine/ui/Painter.h"

inline constexpr Color red{1, 0, 0, 1}, green{0, 1, 0, 1}, blue{0, 0, 1, 1};

// A channel counts from 101 of 255 upwards, so light may dim a colour somewhat without changing
// its name. Mixed colours are joined: (255, 200, 0) gives "redgreen".
inline std::string NameOf(const std::uint8_t* pixel) {
    const bool r = pixel[0] > 100, g = pixel[1] > 100, b = pixel[2] > 100;
    if (r && g && b) return "white";
    if (!r && !g && !b) return "black";
    return std::string(r ? "red" : "") + (g ? "green" : "") + (b ? "blue" : "");
}

/// The colour of a point counted from the lower left.
inline std::string At(const RenderTexture& picture, Vector2 place) {
    const auto pixels = picture.ReadPixels();
    // Rows are stored from the top, so y 0 is the last one. The place has to lie inside the
    // picture.
    const int x = static_cast<int>(place.x), row = picture.Height() - 1 - static_cast<int>(place.y);
    return NameOf(&pixels[std::size_t{4} * (row * picture.Width() + x)]);
}

/// A small picture of a dark world, seen along +z from the middle of the floor.
class SmallPicture : public testing::Test {
protected:
    void SetUp() override {
        Screen::Open({1280, 720, true});
        Screen::SetSize(160, 90);
        Screen::KeepPictures(true);
        Environment::SetQuality("antiAliasing", 1);
        Environment::SetQuality("smoothEdges", 0);
        // A test may have started the game, on this slow machine, and left a village's light.
        for (const char* shown : {"shadows", "softShadows", "postEffects"})
            Environment::SetQuality(shown, 1);
        // These are global and keep what an earlier test has set, so all start from their
        // defaults.
        Environment::AmbientLight() = {};
        Environment::GetFog() = {};
        PostEffects::GetBloom() = {};
        PostEffects::GetColorGrading() = {};
        ShaderValues::ForAll() = {};
        Renderer::SetRenderScale(1);
        Clock::Advance(0.03);
        camera = Object::Create("camera", world)->Add<Camera>();
        camera->main = true;
        camera->showsSky = false;
        camera->clearColor = {0, 0, 0, 1};
    }
    void TearDown() override {
        Renderer::SetRenderScale(1);
        Screen::KeepPictures(false);
        Screen::SetSize(1280, 720);
        world->Destroy();
        Steps::DestroyDoomed();
    }

    /// A cube of size 1 in one colour, whatever the light.
    ModelRenderer* Cube(Color color, Vector3 position) {
        auto* cube = Object::Create("cube", world)->Add<ModelRenderer>();
        cube->object->transform.SetLocalPosition(position);
        // A box stands on its foot, so it is lowered by half its height to have its middle at the
        // object's position.
        cube->SetModel(Model::Read("box at 0 -0.5 0", "cube"));
        // A colour with an alpha below 1 makes the material a see-through one.
        auto material = std::make_shared<Material>("Unlit", color.a < 1);
        material->SetColor("color", color);
        cube->SetMaterial(material);
        return cube;
    }
    void Draw() {
        Renderer::DrawWorld();
        // The new version says that the painter may have changed since the last picture.
        Renderer::DrawInterface(painter, ++version);
    }
    std::string SeenAt(Vector2 place) { return At(Screen::Picture(), place); }
    std::string SeenAt(Vector3 point) { return SeenAt(Vector2(camera->WorldToScreen(point))); }

    // Made together with the fixture, so it is there before SetUp hangs the camera below it.
    Object* world = Object::Create("world");
    Camera* camera = nullptr;
    Painter painter;
    // Shared by all tests, as each brings a new painter: starting again from 0 would give
    // different contents a number already used.
    static inline int version = 0;
};
