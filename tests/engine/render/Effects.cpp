/*
 * Draws small scenes with the real renderer and compares single pixels of the finished picture
 * with the colours expected there. The fixture adds a watch over the log to SmallPicture, so a
 * test also fails when something is reported while it runs. Scenes made of interface objects go
 * through DrawAll, which runs the start, layout and paint steps first; the others use the
 * inherited Draw. Colours are then read back by name with SeenAt or as numbers with ColorAt. Post
 * effects and shared shader values are global, so they are reset in set-up, tear-down or a test's
 * last lines.
 */
#include "engine/assets/Assets.h"
#include "engine/core/Log.h"
#include "engine/motion/Line.h"
#include "engine/render/PostEffects.h"
#include "engine/render/SmallPicture.h"
#include "engine/render/Sun.h"
#include "engine/render/renderers/Copies.h"
#include "engine/ui/Interface.h"
#include "engine/ui/UIRect.h"
#include "engine/ui/WorldCanvas.h"
#include "engine/ui/graphics/Image.h"
#include "engine/ui/graphics/Text.h"
#include "engine/ui/layout/UICanvas.h"

namespace {

class Effects : public SmallPicture {
protected:
    void SetUp() override {
        SmallPicture::SetUp();
        // The base has opened the screen by now, so what that logs isn't counted. The handler
        // holds this fixture's address and must be taken out again before the fixture dies.
        _log = Log::SetHandler([this](Log::Level level, std::string_view text, const Object*) {
            if (level != Log::Level::Log) faults += text;
        });
    }
    void TearDown() override {
        // The former handler comes back first; from here on nothing can be added to the faults
        // that are judged next.
        Log::SetHandler(std::move(_log));
        EXPECT_EQ(faults, "") << "the driver takes all shaders";
        Assets::StopPretending();
        PostEffects::GetBloom() = {};
        PostEffects::GetColorGrading() = {};
        SmallPicture::TearDown();
    }

    /// A plain rectangle of the interface, or below a canvas of the world.
    static Image* Area(Object* parent, Color color, Vector2 place, Vector2 size, int order = 0) {
        // Both anchors sit in the parent's lower left corner, so the place counts from there and
        // tells where the middle of the area goes: {60, 30} with size {40, 20} covers x 40 to 80
        // and y 20 to 40. An order of 0 means no canvas of its own.
        Object* area = Object::Create("area", parent);
        area->Add<UIRect>()->SetSize(size);
        area->Rect()->SetAnchors({0, 0}, {0, 0});
        area->Rect()->SetAnchoredPosition(place);
        if (order) area->Add<UICanvas>()->SetOrder(order);
        auto* image = area->Add<Image>();
        image->SetColor(color);
        return image;
    }
    /// The interface with the world behind it.
    void DrawAll() {
        // Components must have started and been laid out before they are painted. Painting stands
        // in a statement of its own, so the count handed over with the painter is read after it.
        Steps::StartAll();
        Steps::LateUpdate();
        Interface::Layout();
        Renderer::DrawWorld();
        const Painter& all = Interface::Paint();
        Renderer::DrawInterface(all, Interface::PaintCount());
    }
    static std::array<int, 3> ColorAt(Vector2 place) {
        const auto pixels = Screen::Picture().ReadPixels();
        // The rows are stored from the top while places count from below: in a picture 90 high, y
        // 45 is row 44. The place must lie inside the picture, as nothing checks it.
        const int row = Screen::Picture().Height() - 1 - static_cast<int>(place.y);
        const auto* at =
            &pixels[std::size_t{4} * (row * Screen::Picture().Width() + static_cast<int>(place.x))];
        return {at[0], at[1], at[2]};
    }

    // Every text logged above the plain level, run together; it has to be empty at the end of the
    // test.
    std::string faults;

private:
    Log::Handler _log;
};

TEST_F(Effects, ImagesAndTextsStandInTheWorld) {
    Object* sign = Object::Create("sign", world);
    sign->transform.SetLocalPosition({0, 0, 10});
    // At a hundredth, the panel of 600 by 300 becomes 6 by 3 units, reaching from x -3 to 3. The
    // green area, 50 from its lower left corner, has its middle at (-2.5, -1).
    sign->transform.SetLocalScale(Vector3(0.01f));
    sign->Add<WorldCanvas>();
    Image* panel = Area(sign, red, {0, 0}, {600, 300});
    Area(panel->object, green, {50, 50}, {100, 100});
    Object* letter = Object::Create("letter", panel->object);
    letter->Add<UIRect>()->SetSize({300, 300});
    auto* text = letter->Add<Text>();
    text->SetFontSize(250);
    text->SetBold(true);
    text->SetText("L");
    text->SetAlign(TextAlign::Center);
    text->SetColor(blue);
    DrawAll();
    EXPECT_EQ(SeenAt(Vector3(2.5f, 0, 10)), "red");
    EXPECT_EQ(SeenAt(Vector3(-2.5f, -1, 10)), "green") << "what lies above comes last";
    EXPECT_EQ(SeenAt(Vector3(3.5f, 0, 10)), "black");
    // The upper part of an L is just its stem, which stands on the left. The samples run from x
    // -0.95 to 0.95 in steps of 0.1, a hundred for each half, so a mirrored letter would put its
    // blue into the right half.
    std::array<int, 2> halves{};  // of the letter, above the line at its foot
    for (int x = -10; x < 10; ++x)
        for (int y = 0; y < 10; ++y)
            halves[x < 0 ? 0 : 1] += SeenAt(Vector3(x * 0.1f + 0.05f, y * 0.1f, 10)) == "blue";
    EXPECT_GT(halves[0], halves[1] + 5) << "not mirrored";

    // A unit higher the panel covers y -0.5 to 2.5, so the point at y 2 was outside it before. The
    // second drawing follows with nothing changed in between, and the panel must still be there.
    panel->SetColor(blue);
    sign->transform.SetLocalPosition({0, 1, 10});
    DrawAll();
    DrawAll();
    EXPECT_EQ(SeenAt(Vector3(2.5f, 2, 10)), "blue");
}

TEST_F(Effects, LinesLieBetweenTheLayersOfTheInterface) {
    Object* top = Object::Create("top", Interface::Root());
    // With anchors, place and pivot all at zero, the corner of this rectangle is the corner of the
    // picture, and places below it can be read as pixels.
    top->Add<UIRect>();
    top->Rect()->SetAnchors({0, 0}, {0, 0});
    top->Rect()->SetAnchoredPosition({0, 0});
    top->Rect()->SetPivot({0, 0});
    // The layers are made from the highest to the lowest, so the order in which they were created
    // would give the wrong picture.
    Area(top, red, {60, 30}, {40, 20}, 3);
    // This image is clear and shows nothing itself; it is there to bear the line in layer 2.
    Object* drawn = Area(top, {0, 0, 0, 0}, {80, 40}, {10, 10}, 2)->object;
    Area(top, blue, {30, 30}, {40, 20}, 1);
    auto* line = drawn->Add<Line>();
    // The points count from the object at (80, 40), so the line runs from (10, 30) to (140, 30).
    // It crosses blue at x 30, red at 65 and nothing at 130.
    line->points = {{-70, -10, 0}, {0, -10, 0}, {60, -10, 0}};
    line->width = 10;
    line->color = line->endColor = green;
    DrawAll();
    EXPECT_EQ(SeenAt(Vector2(30, 30)), "green") << "over the lower layer";
    EXPECT_EQ(SeenAt(Vector2(65, 30)), "red") << "under the higher one";
    EXPECT_EQ(SeenAt(Vector2(130, 30)), "green");
    line->SetOn(false);
    DrawAll();
    EXPECT_EQ(SeenAt(Vector2(30, 30)), "blue");
    // It hangs below the interface's root and not below the world, so the tear-down would leave it
    // standing.
    top->Destroy();
}

TEST_F(Effects, AnImageMayHaveAMaterial) {
    // The shader puts green, blue and red in place of red, green and blue: the red image (1, 0, 0)
    // comes out as (0, 0, 1), which is blue.
    Assets::Pretend("shaders/Turned.glsl",
                    "uniform vec4 _turn; vec4 Look() { return (Seen(uv) * tint).gbra * _turn; }");
    Image* image = Area(Interface::Root(), red, {80, 45}, {40, 40});
    // Has no material, and shows that the other image's shader doesn't spread to its neighbour.
    Image* usual = Area(Interface::Root(), red, {20, 45}, {40, 40});
    auto shared = std::make_shared<Material>("Turned");
    image->SetMaterial(shared);
    // The value goes to the image's own material; the shared one must stay without it, as is
    // checked below.
    image->OwnMaterial().Set("_turn", Vector4(1));
    DrawAll();
    EXPECT_EQ(SeenAt(Vector2(80, 45)), "blue");
    EXPECT_EQ(SeenAt(Vector2(20, 45)), "red");
    image->OwnMaterial().Set("_turn", Vector4(0, 0, 0, 1));  // without being painted anew
    DrawAll();
    EXPECT_EQ(SeenAt(Vector2(80, 45)), "black");
    EXPECT_FALSE(shared->Has("_turn"));
    image->object->Destroy();
    usual->object->Destroy();
}

TEST_F(Effects, ManyCopiesAreDrawnAtOnce) {
    // This cube stands behind the camera and just lends its mesh, so whatever is seen comes from
    // the copies.
    const auto mesh = Cube(red, {0, 0, -10})->GetMesh();
    auto material = std::make_shared<Material>("Unlit");
    std::vector<Matrix> places;
    std::vector<Vector4> colors;
    for (int i = 0; i < 1023; ++i) {  // a wall of 33 by 31
        // The first copy stands at (-16, -15) and the last, number 1022, in column 32 and row 30,
        // at (16, 15). Columns 0 to 15 are red, so red ends at x -1 and blue begins at x 0.
        places.push_back(MakeMatrix({i % 33 - 16, i / 33 - 15, 40}, {1, 0, 0, 0}, Vector3(1)));
        colors.push_back(i % 33 < 16 ? Vector4(1, 0, 0, 1) : Vector4(0, 0, 1, 1));
    }
    const auto copies = std::make_shared<Copies>(mesh, places, colors);
    // Asks for the copies in the next picture; the second Draw below follows without asking and
    // must show none.
    Renderer::DrawCopies(copies, material);
    Draw();
    for (const Vector3& place : {Vector3(-16, -15, 40), Vector3(-16, 15, 40), Vector3(-1, 0, 40)})
        EXPECT_EQ(SeenAt(place), "red");
    for (const Vector3& place : {Vector3(16, -15, 40), Vector3(16, 15, 40), Vector3(1, 0, 40)})
        EXPECT_EQ(SeenAt(place), "blue");
    // The wall ends at x 16.5, half a cube beyond the last column.
    EXPECT_EQ(SeenAt(Vector3(19, 0, 40)), "black");
    Draw();
    EXPECT_EQ(SeenAt(Vector3(0, 0, 40)), "black") << "in one frame only";
}

TEST_F(Effects, BakedMotionMovesEachPart) {
    // A copy, since the mesh is about to be rebuilt and the cube's own should stay as it is.
    auto mesh = std::make_shared<Mesh>(*Cube(red, {0, 0, -10})->GetMesh());
    const std::size_t count = mesh->positions.size();
    for (std::size_t i = 0; i < count; ++i) {  // a second part, two units higher
        mesh->positions.push_back(mesh->positions[i] + Vector3(0, 2, 0));
        mesh->normals.push_back(mesh->normals[i]);
        mesh->colors.push_back(mesh->colors[i]);
    }
    // Walks over a copy of the indices, because appending to the vector being walked could move it
    // away under the loop.
    for (const std::uint32_t index : std::vector(mesh->indices))
        mesh->indices.push_back(index + static_cast<std::uint32_t>(count));
    // The old sections describe the first part alone, and the uvs weren't doubled with the
    // positions, so neither fits the longer mesh.
    mesh->sections.clear();
    mesh->uvs.clear();
    // The first half of the points follows bone 0, the second half bone 1.
    for (std::size_t i = 0; i < 2 * count; ++i)
        mesh->bones.push_back({static_cast<std::uint8_t>(i / count), 0, 0, 0});

    // Three rows make up the matrix of a bone, so a bone's rows begin at 2 + 6 * frame + 3 * bone.
    // Three frames fill 18 after the first two, and 24 are needed for the texture of 4 by 6.
    std::vector<Vector4> rows(2);  // another clip lies before it
    for (int frame = 0; frame < 3; ++frame)
        for (int bone = 0; bone < 2; ++bone)
            for (int row = 0; row < 3; ++row) {
                Vector4 numbers(0);
                numbers[row] = 1;
                if (row == 0 && bone == 1) numbers.w = static_cast<float>(frame);  // it goes to the right
                // Squeezes -2 to 2 into 0 to 1: a 0 is kept as 0.5, a 1 as 0.75 and the farthest
                // shift, 2, as 1. The shader has to undo exactly this.
                rows.push_back(numbers * 0.25f + 0.5f);
            }
    rows.resize(24);
    auto* crop = Cube(red, {0, 0, 12});
    crop->SetMesh(mesh);
    auto material = std::make_shared<Material>("BakedMotion");
    material->Set("motion", Texture::MakeNumbers(4, 6, rows));
    material->Set("shine", 1.0f);  // red, whatever the light
    material->Set("reflectionMap", Texture::Make(1, 1, std::vector<std::uint8_t>{255, 0, 0, 255}));
    crop->SetMaterial(material);
    // The lower part stands still while the upper one goes a unit to the right with each frame.
    // Frame 1.5 lies between two stored ones and must give the place halfway, x 1.5. A unit
    // further right is already beside the cube.
    for (const auto& [frame, x] : {std::pair(0.0f, 0.0f), std::pair(1.5f, 1.5f), std::pair(2.0f, 2.0f)}) {
        crop->values.Set("_FrameProperty", Vector4(frame, 2, 2, 6));
        Draw();
        EXPECT_EQ(SeenAt(Vector3(0, 0, 12)), "red") << frame;
        EXPECT_EQ(SeenAt(Vector3(x, 2, 12)), "red") << frame;
        EXPECT_EQ(SeenAt(Vector3(x + 1, 2, 12)), "black") << frame;
    }
}

TEST_F(Effects, RipplesSpreadOverTheWater) {
    constexpr int size = 64;
    const auto waves = RenderTexture::MakeHalfFloats(size, size),
               next = RenderTexture::MakeHalfFloats(size, size);
    if (!waves || !next) GTEST_SKIP() << "this driver can't draw into half floats";
    std::vector<std::uint8_t> drop(std::size_t{4} * size * size);
    // A single texel in the middle is the drop. The water starts at x -8 and z 12 and is 16 wide,
    // so texel 32 of 64 lies at x 0 and z 20.
    drop[4 * (32 * size + 32)] = 255;
    Material scroll("WaveScroll"), step("WaveStep");
    step.Set("_WaveTex_Make", Texture::Make(size, size, drop));
    step.Set("_WaveParam", Vector4(1.0f / size, 1, -0.99f, 0.24f));
    step.Set("_WaveMake", Vector4(1, 8, 0, 10));  // higher than a usual texture holds
    step.Set("_WaveDecay", 1.0f);

    ModelRenderer* water = Cube(red, {0, -9, 20});
    water->object->transform.SetLocalScale({16, 1, 16});
    water->SetMaterial(std::make_shared<Material>("Water"));
    water->OwnMaterial().Set("_WaveTex", std::shared_ptr<const Texture>(waves));
    water->OwnMaterial().Set("_WaveCoord", Vector4(-8, 12, 1 / 16.0f, 1 / 16.0f));
    water->OwnMaterial().SetColor("color", {0.5f, 0.5f, 0.5f, 1});
    // Calm water is taken at the same z near the left edge, where the ripples haven't come yet, so
    // distance alone makes no difference. The largest of 16 differences counts, since a single
    // place may lie just between two waves.
    const auto stirred =
        [&](float x) {  // how much a place differs from calm water, at most along a short way
            int most = 0;
            for (float z = 18; z < 22; z += 0.25f) {
                const auto seen = ColorAt(Vector2(camera->WorldToScreen({x, -8.5f, z})));
                const auto calm = ColorAt(Vector2(camera->WorldToScreen({-7.5f, -8.5f, z})));
                most = std::max(most, std::abs(seen[0] - calm[0]));
            }
            return most;
        };
    camera->object->transform.SetLocalRotation(Rotation::FromEuler({25, 0, 0}));
    const auto run = [&](int steps) {
        for (int i = 0; i < steps; ++i) {
            // One pass moves the map into the second texture and the other brings it back, so the
            // newest heights end up in the one the water reads.
            Renderer::Blit(*waves, *next, &scroll);
            Renderer::Blit(*next, *waves, &step);
            // The drop falls in the first step alone; left on, it would stir the water again and
            // again.
            step.Set("_WaveMake", Vector4(0, 0, 0, 10));
        }
        Draw();
    };
    // After two steps the ripple is at the middle and x 4 is still calm; after twenty it has
    // reached x 2.
    run(2);
    EXPECT_GT(stirred(0.1f), 10);
    EXPECT_LT(stirred(4), 3);
    run(18);
    EXPECT_GT(stirred(2), 5) << "it has come here";
    // A quarter of the map is 4 units, so what was seen at x 2 should now be at x 6.
    scroll.Set("_WaveOffset", Vector4(0.25f, 0, 0, 0));
    run(1);
    EXPECT_GT(stirred(6), 5) << "the map has moved by a quarter";
}

TEST_F(Effects, EachValueOfThePostEffectsHasItsSwitch) {
    Cube(red, {0, 0, 10});
    const Vector2 inside(80, 45), beside(91, 45);
    auto& grading = PostEffects::GetColorGrading();
    grading.on = true;
    Draw();
    EXPECT_EQ(ColorAt(inside), (std::array{255, 0, 0})) << "nothing is set yet";
    // Without any saturation red and blue must come out alike.
    grading.saturation.value = -100;
    Draw();
    EXPECT_EQ(ColorAt(inside)[0], ColorAt(inside)[2]);
    // The value stays at -100 but no longer counts; otherwise there would be no colour left for
    // the hue to turn. A third of the colour circle leads from red to green.
    grading.saturation.on = false;
    grading.hueShift.value = 120;
    Draw();
    EXPECT_EQ(SeenAt(inside), "green");
    grading.on = false;
    auto& bloom = PostEffects::GetBloom();
    // Switching bloom on gives no glow as long as its intensity isn't set.
    bloom.on = true;
    Draw();
    EXPECT_EQ(ColorAt(beside)[0], 0);
    bloom.intensity.value = 10;
    Draw();
    EXPECT_GT(ColorAt(beside)[0], 20) << "it glows";
    EXPECT_EQ(ColorAt({150, 80})[0], 0);
    // Red reaches 1 and stays below the threshold of 2. With a knee of 0 the limit is hard, so
    // nothing beneath it seeps through.
    bloom.threshold.value = 2;
    bloom.softKnee.value = 0;
    Draw();
    EXPECT_EQ(ColorAt(beside)[0], 0) << "not bright enough";
}

TEST_F(Effects, EdgesAreSmoothWithoutSamples) {
    ModelRenderer* cube = Cube({1, 1, 1, 1}, {0, 0, 5});
    // Tilted by 10 degrees, the lower edge climbs about one row in six columns, which gives steps
    // to smooth. A level edge would have none.
    cube->object->transform.SetLocalRotation(Rotation::FromEuler({0, 0, 10}));
    // Counts the pixels that are neither black nor white in nine columns, and allows two in a
    // column at most, so a blurred edge fails too.
    const auto greys = [] {  // on the cube's lower edge
        int count = 0;
        for (float x = 76; x < 85; ++x) {
            int here = 0;
            for (float y = 30; y < 45; ++y) {
                const int seen = ColorAt({x, y})[0];
                here += seen > 10 && seen < 245;
            }
            EXPECT_LE(here, 2) << "sharp all the same";
            count += here;
        }
        return count;
    };
    Draw();
    EXPECT_EQ(greys(), 0);
    Environment::SetQuality("smoothEdges", 1);
    Draw();
    EXPECT_GE(greys(), 6);
    // The inside of the cube and the ground beside it must be left alone.
    EXPECT_EQ(ColorAt({80, 45}), (std::array{255, 255, 255}));
    EXPECT_EQ(ColorAt({80, 20}), (std::array{0, 0, 0}));
}

TEST_F(Effects, TheInterfaceIsSeenWhereverItLies) {
    // Large enough to fill the whole picture with red as a background.
    Cube(red, {0, 0, 10})->object->transform.SetLocalScale({60, 40, 1});
    const auto paint = [&](const Rect& area) {
        painter.Clear();
        painter.Quad(area, Texture::White(), {0, 0, 1, 1}, {green, green, green, green});
        Draw();
    };
    paint({10, 10, 4, 4});
    EXPECT_EQ(SeenAt({12, 12}), "green");
    EXPECT_EQ(SeenAt({155, 85}), "red");
    // Reaches from (150, 80) to (180, 110), over the edge of a picture of 160 by 90.
    paint({150, 80, 30, 30});
    EXPECT_EQ(SeenAt({12, 12}), "red");
    EXPECT_EQ(SeenAt({155, 85}), "green");
    Screen::SetSize(320, 180);  // and nothing is painted anew
    // Draw would raise the version, so both calls are made here with the old one: the part of the
    // square that was cut off before has to appear from what was already handed over.
    Renderer::DrawWorld();
    Renderer::DrawInterface(painter, version);
    EXPECT_EQ(SeenAt({155, 85}), "green");
    EXPECT_EQ(SeenAt({175, 105}), "green") << "it lay outside before";
    EXPECT_EQ(SeenAt({310, 170}), "red");
}

TEST_F(Effects, WhatLiesBesideThePictureThrowsItsShadowIntoIt) {
    // With no light from around, whatever the sun doesn't reach is black.
    Environment::AmbientLight() = {{0, 0, 0, 1}, {0, 0, 0, 1}, {0, 0, 0, 1}};
    Object* evening = Object::Create("sun", world);
    // The light falls at 45 degrees to the left. From y 12.5 down to the ground at -2.5 it goes 15
    // units, so the shadow of the cloud at x 15 lies around x 0.
    evening->transform.SetLocalRotation(Rotation::Look({-1, -1, 0}));
    auto* sun = evening->Add<Sun>();
    sun->color = {1, 1, 1, 1};
    sun->shadowStrength = 1;
    ModelRenderer* ground = Cube(red, {0, -3, 10});
    ground->object->transform.SetLocalScale({40, 1, 20});
    // The cube's usual material ignores the light and would show no shadow.
    ground->SetMaterial(std::make_shared<Material>());
    ModelRenderer* cloud = Cube(red, {15, 12.5f, 10});
    cloud->object->transform.SetLocalScale(Vector3(3));
    Draw();
    EXPECT_EQ(SeenAt(Vector3(0, -2.5f, 10)), "black");
    EXPECT_EQ(SeenAt(Vector3(5, -2.5f, 10)), "white");
    // From y 7.5 the light falls just 10 units, and the shadow moves to x 5. It reaches 3 units to
    // either side, so the two places don't disturb each other.
    cloud->object->transform.SetLocalPosition({15, 7.5f, 10});
    Draw();
    EXPECT_EQ(SeenAt(Vector3(0, -2.5f, 10)), "white");
    EXPECT_EQ(SeenAt(Vector3(5, -2.5f, 10)), "black");
    cloud->gone = 1;
    Draw();
    EXPECT_EQ(SeenAt(Vector3(5, -2.5f, 10)), "black") << "also when it has dissolved";
}

TEST_F(Effects, TheWorldCanBeCurved) {
    Cube(red, {0, 0, 20});
    auto& all = ShaderValues::ForAll();
    all.Set("_CurvatureScale", -1000.0f);
    all.Set("_ZCurvature", 1.0f);
    Draw();
    EXPECT_EQ(SeenAt(Vector3(0, -4, 20)), "red");
    EXPECT_EQ(SeenAt(Vector3(0, 0, 20)), "black");
    // With the bend starting at the cube itself there is no distance left to bend it, and it
    // returns to its true place.
    all.Set("_CurveOrigin", Vector4(0, 0, 20, 0));
    Draw();
    EXPECT_EQ(SeenAt(Vector3(0, 0, 20)), "red");
    // These values reach all shaders, also in tests that don't clear them as this fixture's set-up
    // does.
    for (const char* name : {"_CurvatureScale", "_ZCurvature", "_CurveOrigin"})
        all.Remove(name);
}

TEST_F(Effects, ShiningThingsMirrorWhatIsAround) {
    // Behind the camera green, everywhere else blue.
    std::vector<std::uint8_t> around;
    // The eight texels go once around, 45 degrees each. The first and the last meet behind the
    // camera and make a green quarter there.
    for (int i = 0; i < 8; ++i)
        around.insert(around.end(), {0, i == 0 || i == 7 ? std::uint8_t{255} : std::uint8_t{0},
                                     i == 0 || i == 7 ? std::uint8_t{0} : std::uint8_t{255}, 255});
    ModelRenderer* mirror = Cube(red, {0, 0, 6});
    mirror->SetMaterial(std::make_shared<Material>());
    mirror->OwnMaterial().Set("shine", 1.0f);
    ShaderValues::ForAll().Set("reflectionMap", Texture::Make(8, 1, around));
    Draw();
    EXPECT_EQ(SeenAt(Vector3(0.1f, 0, 5.5f)), "green");
    // The front face sent the view straight back into the green. Turned by 45 degrees, it sends it
    // off at a right angle, well outside the green quarter.
    mirror->object->transform.SetLocalRotation(Rotation::FromEuler({0, 45, 0}));
    Draw();
    EXPECT_EQ(SeenAt(Vector3(0.2f, 0, 5.5f)), "blue") << "to the side";
    ShaderValues::ForAll().Remove("reflectionMap");
}

}  // namespace
