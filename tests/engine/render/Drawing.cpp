/*
 * Draws small scenes and names the colours found at chosen places of the picture, so that cameras,
 * layers, materials, blending, interface, bones, shaders and detail levels are judged by what can
 * be seen. The fixture supplies the world, the camera, the painter and the helpers that make
 * cubes, draw a frame and read it back. A place can be given as a point in the world or as a
 * position on the screen, with y growing upwards. A change shows after the next drawing, so each
 * test changes something, draws, and then looks.
 */
#include <filesystem>
#include <fstream>

#include "engine/assets/Assets.h"
#include "engine/core/Log.h"
#include "engine/render/Png.h"
#include "engine/render/SmallPicture.h"
#include "engine/render/renderers/DetailLevels.h"
#include "engine/render/renderers/SkinnedRenderer.h"
#include "engine/system/Paths.h"

namespace {

using Drawing = SmallPicture;

TEST_F(Drawing, TheWorldLiesWhereTheCameraSaysAndIsNotMirrored) {
    Cube(red, {2, 0, 10});
    Cube(green, {-2, 0, 10});
    Cube(blue, {0, 2, 10});
    Cube(red, {0, 0, 12});
    Cube(green, {0, 0, 10});  // hides the one behind
    // Screen positions must not depend on the render scale: the middle stays at (80, 45) even when
    // half as many pixels are drawn each way.
    for (const float scale : {1.0f, 0.5f}) {
        Renderer::SetRenderScale(scale);
        Draw();
        EXPECT_EQ(SeenAt(Vector3(2, 0, 10)), "red");
        EXPECT_EQ(SeenAt(Vector3(-2, 0, 10)), "green");
        EXPECT_EQ(SeenAt(Vector3(0, 2, 10)), "blue");
        EXPECT_EQ(SeenAt(Vector3(0, 0, 10)), "green");
        // Nothing stands below the middle. If the picture were upside down, the blue cube would
        // show here.
        EXPECT_EQ(SeenAt(Vector3(0, -2, 10)), "black");
        EXPECT_GT(camera->WorldToScreen({2, 0, 10}).x, 80) << "x grows to the right";
        EXPECT_GT(camera->WorldToScreen({0, 2, 10}).y, 45) << "y grows upwards";
    }
}

TEST_F(Drawing, PointsAndRaysOfACameraAgree) {
    Renderer::SetRenderScale(0.5f);
    camera->object->transform.SetLocalPosition({3, 8, -5});
    camera->object->transform.SetLocalRotation(Rotation::FromEuler({35, 20, 0}));
    const Vector3 point(5, 1, 4);
    const Vector3 screen = camera->WorldToScreen(point);
    // Half of the picture's 160 by 90.
    EXPECT_EQ(camera->PixelSize(), Vector2(80, 45));
    for (const Ray& ray :
         {camera->ScreenToRay(Vector2(screen)), camera->ShareToRay(Vector2(camera->WorldToShare(point)))})
        EXPECT_LT(glm::distance(ray.At(glm::distance(ray.origin, point)), point), 0.001f);
    const Vector3 behind = camera->object->transform.PointToWorld({0, 0, -3});
    // The z of a screen position is the depth before the camera, so it is negative for points
    // behind.
    EXPECT_LT(camera->WorldToScreen(behind).z, 0);
    // Corner 2 is the upper right one, whose shares are (1, 1), with the depth of 7 kept in z.
    const Vector3 corner = camera->WorldToShare(camera->CornersAt(7)[2]);
    EXPECT_LT(glm::distance(corner, Vector3(1, 1, 7)), 0.001f);
}

TEST_F(Drawing, PreviewsShowTheirLayerOnly) {
    Cube(red, {0, 0, 10});
    Cube(blue, {0, 0, 6})->object->SetLayer(5);
    // Without this the blue cube, which is nearer, would hide the red one in the main picture.
    camera->layers = ~(1 << 5);
    auto* preview = Object::Create("preview", world)->Add<Camera>();
    preview->showsSky = false;
    preview->layers = 1 << 5;
    preview->target = RenderTexture::Make(40, 40);
    Draw();
    EXPECT_EQ(SeenAt(Vector2(80, 45)), "red");
    EXPECT_EQ(At(*preview->target, {20, 20}), "blue");
    // Byte 3 is the alpha of the first pixel, in a corner that the cube doesn't reach.
    EXPECT_EQ(preview->target->ReadPixels()[3], 0) << "clear around the model";
}

TEST_F(Drawing, WhatIsOffHiddenOrDestroyedIsNotSeen) {
    ModelRenderer* off = Cube(red, {-2, 0, 10});
    ModelRenderer* hidden = Cube(red, {0, 0, 10});
    ModelRenderer* destroyed = Cube(red, {2, 0, 10});
    const auto oneFrame = std::make_shared<Material>("Unlit");
    // A mesh drawn this way lasts for one frame. It shows in the first picture and is gone from
    // the second, though nothing removes it.
    Renderer::DrawMesh(MakeMatrix({0, 2, 10}, {1, 0, 0, 0}, {1, 1, 1}), off->GetMesh(), oneFrame);
    Draw();
    EXPECT_EQ(SeenAt(Vector3(-2, 0, 10)), "red");
    EXPECT_EQ(SeenAt(Vector3(0, 2, 10)), "white");
    off->SetOn(false);
    hidden->object->SetActive(false);
    destroyed->object->Destroy();
    Draw();
    for (const Vector3& place : {Vector3(-2, 0, 10), Vector3(0, 0, 10), Vector3(2, 0, 10), Vector3(0, 2, 10)})
        EXPECT_EQ(SeenAt(place), "black");
}

TEST_F(Drawing, WhatDissolvesLetsTheEyeThrough) {
    Cube(green, {0, 0, 10})->object->transform.SetLocalScale({9, 9, 1});
    ModelRenderer* wall = Cube(red, {0, 0, 4});
    wall->object->transform.SetLocalScale({6, 6, 1});
    const auto redShare = [&](float gone) {
        wall->gone = gone;
        Draw();
        int count = 0;
        for (int i = 0; i < 100; ++i)
            count += SeenAt(Vector2(75 + i % 10, 40 + i / 10)) == "red";
        return count;
    };
    EXPECT_EQ(redShare(0), 100);
    // Pixels vanish whole instead of growing pale, so about half of them stay red. The margin
    // allows for the pattern.
    EXPECT_NEAR(redShare(0.5f), 50, 20);
    EXPECT_EQ(redShare(1), 0);
}

TEST_F(Drawing, ValuesOfOneRendererGoBeforeThoseOfItsMaterial) {
    ModelRenderer* one = Cube(red, {-1, 0, 10});
    ModelRenderer* other = Cube(red, {1, 0, 10});
    // Both now share one material, so a difference between them can come only from a renderer's
    // own values.
    other->SetMaterials(one->Materials());
    one->values.SetColor("color", green);
    Draw();
    EXPECT_EQ(SeenAt(Vector3(-1, 0, 10)), "green");
    EXPECT_EQ(SeenAt(Vector3(1, 0, 10)), "red");
    one->values.Remove("color");
    // OwnMaterial() gives this renderer a copy to change. Setting the colour on the shared
    // material would turn the other cube blue as well.
    other->OwnMaterial().SetColor("color", blue);
    Draw();
    EXPECT_EQ(SeenAt(Vector3(-1, 0, 10)), "red");
    EXPECT_EQ(SeenAt(Vector3(1, 0, 10)), "blue");
}

TEST_F(Drawing, SeeThroughThingsMixWithWhatLiesBehind) {
    // Made before the red cube behind it on purpose: the mixture must come out right whatever the
    // order of creation.
    Cube({0, 1, 0, 0.5f}, {0, 0, 8});
    Cube(red, {0, 0, 10});
    Cube({0, 0, 1, 0.5f}, {2, 0, 10});
    Draw();
    EXPECT_EQ(SeenAt(Vector3(0, 0, 8)), "redgreen");
    EXPECT_EQ(SeenAt(Vector3(2, 0, 10)), "blue");
}

TEST_F(Drawing, TheInterfaceLiesOverTheWorld) {
    Cube(red, {0, 0, 2});
    const std::array<Color, 4> white{{{1, 1, 1}, {1, 1, 1}, {1, 1, 1}, {1, 1, 1}}};
    // Two pixels, one above the other: green first, then blue. The first row must land at the top
    // of the quad, near y = 50, though y grows upwards.
    const auto two = Texture::Make(1, 2, std::vector<std::uint8_t>{0, 255, 0, 255, 0, 0, 255, 255});
    painter.Quad({60, 30, 20, 20}, two, {0, 0, 1, 1}, white);
    const auto letter = Texture::MakeLetters(2, 1);
    // Fills just the right one of the two letter pixels, so the left half of the quad lets the red
    // cube show.
    letter->Update(1, 0, 1, 1, std::vector<std::uint8_t>{255});
    painter.SetEffect(Painter::Effect::Letter);
    painter.Quad({80, 30, 20, 20}, letter, {0, 0, 1, 1}, white);
    // The effect stays set for the quads that follow, so it has to be put back.
    painter.SetEffect(Painter::Effect::Plain);
    // The quad below is 40 wide, but the clip ends at x = 70, which leaves 65 painted and 75 not.
    painter.PushClip({60, 55, 10, 10});
    painter.Quad({60, 55, 40, 10}, Texture::White(), {0, 0, 1, 1}, white);
    painter.PopClip();
    Draw();
    EXPECT_EQ(SeenAt(Vector2(70, 47)), "green") << "the top row of a texture is at the top";
    EXPECT_EQ(SeenAt(Vector2(70, 33)), "blue");
    EXPECT_EQ(SeenAt(Vector2(82, 40)), "red") << "no letter here";
    EXPECT_EQ(SeenAt(Vector2(98, 40)), "white");
    EXPECT_EQ(SeenAt(Vector2(65, 60)), "white");
    EXPECT_EQ(SeenAt(Vector2(75, 60)), "red") << "cut off";
}

TEST_F(Drawing, PartsFollowTheirBones) {
    const auto model = Model::Read(R"(
        part body at 0 0 0
        box at 0 -0.5 0 color #ff0000
        part arm in body at 1 0 0
        box at 0 -0.5 0 color #00ff00)",
                                   "doll");
    auto* doll = Object::Create("doll", world)->Add<SkinnedRenderer>();
    doll->object->transform.SetLocalPosition({0, 0, 10});
    doll->SetModel(model);
    doll->SetMaterial(std::make_shared<Material>("Unlit"));
    Draw();
    EXPECT_EQ(SeenAt(Vector3(1, 0, 10)), "green");
    // The parts of a model become objects under the renderer's, named as in the text. Moving such
    // an object moves the surface bound to it.
    Object* arm = doll->object->FindDeep("arm");
    ASSERT_TRUE(arm);
    arm->transform.SetLocalPosition({-2, 0, 0});
    Draw();
    EXPECT_EQ(SeenAt(Vector3(1, 0, 10)), "black");
    EXPECT_EQ(SeenAt(Vector3(-2, 0, 10)), "green");
    // The arm's box is one unit wide around x = -2. Bounds that stayed with the first pose would
    // end at -0.5.
    EXPECT_NEAR(doll->GetBounds().min.x, -2.5f, 0.001f) << "or it would vanish at the picture's edge";

    Object* other = Object::Create("other", world);
    Object::Create("arm", other)->transform.SetLocalPosition({0, 2, 10});
    // Bones are looked up by name below the other object. It has an "arm" but no "body", so the
    // first bone stays empty and that part is drawn at the doll's own place.
    doll->BindTo(*other);
    EXPECT_FALSE(doll->bones[0]) << "a gap: the body stays";
    Draw();
    EXPECT_EQ(SeenAt(Vector3(0, 0, 10)), "red");
    EXPECT_EQ(SeenAt(Vector3(0, 2, 10)), "green");
}

TEST_F(Drawing, ShadersOfFilesMoveAndPaintSurfaces) {
    const auto folder = Paths::Data() / "shader_test";
    std::filesystem::create_directories(folder / "shaders");
    std::ofstream(folder / "shaders/Shifted.glsl") << R"(
        #define MOVES
        #ifdef VERTEX
        uniform vec4 shift;
        vec3 Move(vec3 point) { return point + shift.xyz; }
        #else
        vec4 Surface() { return Look().brga; }
        #endif)";
    // Lacks a semicolon, so it can't be compiled.
    std::ofstream(folder / "shaders/Broken.glsl") << "#ifdef FRAGMENT\nvec4 Surface() { return 1 }\n#endif";
    Assets::SetFolder(folder);
    ModelRenderer* shifted = Cube(red, {0, 0, 10});
    shifted->OwnMaterial().shader = "Shifted";
    ModelRenderer* broken = Cube({1, 1, 1, 1}, {2, 0, 10});
    broken->OwnMaterial().shader = "Broken";
    // Set for all shaders at once, not on the material: the cube is drawn 2 higher than its object
    // stands.
    ShaderValues::ForAll().Set("shift", Vector4(0, 2, 0, 0));
    int faults = 0;
    const auto log = Log::SetHandler([&](auto, auto, auto) { ++faults; });
    // Drawn twice, to see that the fault is reported once and not again with the second frame.
    Draw();
    Draw();
    // The handler refers to a local variable, so the old one must be back before the test ends.
    // Log, folder and files are put right ahead of the checks.
    Log::SetHandler(log);
    Assets::SetFolder(Paths::Assets());
    std::filesystem::remove_all(folder);
    EXPECT_EQ(SeenAt(Vector3(0, 2, 10)), "green");
    EXPECT_EQ(SeenAt(Vector3(0, 0, 10)), "black");
    EXPECT_EQ(SeenAt(Vector3(2, 0, 10)), "white") << "the usual shader takes its place";
    EXPECT_EQ(faults, 1) << "not one each frame";
}

TEST_F(Drawing, FarThingsShowTheirCoarseLevel) {
    ModelRenderer* fine = Cube(red, {0, 0, 4});
    ModelRenderer* coarse = Cube(green, {0, 0, 4});
    auto* levels = Object::Create("levels", world)->Add<DetailLevels>();
    // Both cubes stand in the same place, so the colour tells which level is shown. The numbers
    // fall from fine to coarse.
    levels->SetLevels({{0.2f, {fine}}, {0.02f, {coarse}}});
    Draw();
    EXPECT_EQ(SeenAt(Vector3(0, 0, 4)), "red");
    Steps::StartAll();
    camera->object->transform.SetLocalPosition({0, 0, -16});
    // The level is chosen in this step, not while drawing, so it must run between moving the
    // camera and the picture. From 20 away instead of 4 the cube looks about a fifth as high.
    Steps::LateUpdate();
    Draw();
    EXPECT_EQ(SeenAt(Vector3(0, 0, 4)), "green");
}

TEST_F(Drawing, ThePictureKeepsItsLinesAndCanBeWritten) {
    Screen::Open({600, 600, true});
    // The size grows in its own proportions until it is at least 960 wide and 720 high. Here the
    // width decides, with a factor of 1.6; for 1000 by 500 the height does, with 1.44.
    EXPECT_EQ(Screen::Size(), Vector2(960, 960)) << "the game's windows need the width";
    Screen::Open({1000, 500, true});
    EXPECT_EQ(Screen::Size(), Vector2(1440, 720));
    Screen::SetSize(64, 32);
    Cube(red, {0, 0, 2});
    Draw();
    Screen::Present();
    const auto file = Paths::Data() / "picture.png";
    ASSERT_TRUE(Screen::WritePicture(file));
    std::ifstream stream(file, std::ios::binary);
    const auto read = ReadPng(std::string(std::istreambuf_iterator<char>(stream), {}));
    // Removed before the checks, so that a failure leaves no file behind.
    std::filesystem::remove(file);
    ASSERT_TRUE(read);
    EXPECT_EQ(read->width, 64);
    // Four bytes for each pixel, row 16 and column 32 of 64 by 32: the middle, where the cube is.
    EXPECT_EQ(NameOf(&read->bytes[4 * (16 * 64 + 32)]), "red");
    EXPECT_FALSE(Screen::WritePicture("/no/such/folder/picture.png"));
}

}  // namespace
