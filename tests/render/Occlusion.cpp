/*
 * Checks how pictures are packed onto pages and how baked occlusion reaches a floor. The packer is
 * tested first by bare rectangles and then by the pixels of a finished page. The baking test runs
 * Init, Execute, Release and ApplyAO in that order, then reads the atlas through the offset left
 * on the floor's renderer. The ray settings are static, so that test puts them back at its end.
 */
#include <gtest/gtest.h>

#include "engine/Frame.h"
#include "engine/physics/Colliders.h"
#include "engine/render/Model.h"
#include "engine/render/SmallPicture.h"
#include "engine/render/renderers/ModelRenderer.h"
#include "render/TextureToolkit.h"
#include "render/occlusion/MeshEx.h"
#include "render/occlusion/SceneBaker.h"
#include "render/occlusion/TexturePacker.h"

namespace {

TEST(Occlusion, PagesAreFilledAndNoMore) {
    TexturePacker packer;
    EXPECT_EQ(packer.Insert({TexturePacker::size + 1, 2}), nullptr);
    // A rectangle as large as a page fills page 0, so the squares below start on page 1. Sixteen
    // of 256 by 256 cover 1024 by 1024 exactly, and the seventeenth opens page 2.
    EXPECT_EQ(packer.Insert({TexturePacker::size, TexturePacker::size})->packID, 0);
    std::vector<Rect> taken;
    for (int i = 0; i < 16; ++i) {
        const auto* node = packer.Insert({256, 256});
        ASSERT_TRUE(node);
        EXPECT_EQ(node->packID, 1);
        for (const Rect& other : taken)
            EXPECT_FALSE(other.Contains(node->rect.Center()));
        taken.push_back(node->rect);
    }
    EXPECT_EQ(packer.Insert({256, 256})->packID, 2);
}

TEST_F(SmallPicture, PagesShowTheRedOfPictures) {
    const auto picture = Texture::Make(1, 2, std::vector<std::uint8_t>{10, 0, 0, 255, 20, 0, 0, 255});
    const std::vector<std::shared_ptr<const Texture>> all{picture, picture};
    const auto pages = TexturePacker().Execute(all);
    ASSERT_EQ(pages.size(), 1);
    const auto pixels = TextureToolkit::ReadPixels(*pages[0]);
    const auto red = [&](int x, int y) { return pixels[std::size_t{4} * (x + TexturePacker::size * y)]; };
    // The picture begins at (2, 2), and the margin before it is white. Its two rows, 10 and 20,
    // lie at y = 2 and y = 3.
    EXPECT_EQ(red(0, 0), 255);
    EXPECT_EQ(red(2, 2), 10);
    EXPECT_EQ(red(2, 3), 20);
}

TEST(Occlusion, CornersAreDarker) {
    const int rays = std::exchange(BakerSettings::raysNum, 40),
              points = std::exchange(BakerSettings::additionalSPP, 1);
    Object* scene = Object::Create("scene");
    const auto add = [&](const char* model) {
        auto* renderer = Object::Create("part", scene)->Add<ModelRenderer>();
        renderer->SetModel(Model::Read(model, "part"));
        return renderer;
    };
    auto* floor = add("plane size 1 1 1");
    add("box at 0.5 0 0 size 0.2 0.5 1");  // stands on its right edge
    // The floor's own collider is off while baking and on again after Release, which leaves no
    // MeshCollider behind.
    auto* box = floor->object->Add<BoxCollider>();
    auto* baker = scene->Add<SceneBaker>();
    baker->Init();
    EXPECT_FALSE(box->IsOn());
    baker->Execute();
    baker->Release();
    EXPECT_TRUE(box->IsOn());
    EXPECT_FALSE(floor->object->Get<MeshCollider>());

    baker->ApplyAO();
    const Vector4 offset = floor->values.Vector("_UVOffset");
    const auto openAt = [&](float x) {
        const auto& mesh = *floor->GetMesh();
        for (std::size_t i = 0; i < mesh.positions.size(); ++i) {  // the corner of the plane on that side
            if (mesh.positions[i].x * x <= 0) continue;
            // The sample is moved 0.3 of the way to the middle to keep off the edge of the chart:
            // a corner at uv (0, 0) with the middle at (0.5, 0.5) is read at (0.15, 0.15). The
            // offset then scales by xy and shifts by zw.
            const Vector2 inside = glm::mix(mesh.uvs[i], (mesh.uvs[0] + mesh.uvs[2]) / 2.0f, 0.3f);
            const Vector2 at = (inside * Vector2(offset) + Vector2(offset.z, offset.w)) * 1024.0f;
            return baker
                ->AtlasPixels()[std::size_t{4} * (static_cast<int>(at.x) + 1024 * static_cast<int>(at.y))];
        }
        // With no corner on that side, 0 fails the checks for 255 and for at least 50.
        return std::uint8_t{0};
    };
    EXPECT_EQ(openAt(-1), 255);
    EXPECT_LT(openAt(1), 230);
    EXPECT_GE(openAt(1), 50) << "never black";
    scene->Destroy();
    Frame::Run(0.1, false);
    BakerSettings::raysNum = rays;
    BakerSettings::additionalSPP = points;
}

}  // namespace
