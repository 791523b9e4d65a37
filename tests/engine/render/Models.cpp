/*
 * Reads models, object templates, materials and pictures from text or bytes and checks what comes
 * out, without drawing anything. The tests of shapes count triangles or add up their areas, which
 * shows whether hidden faces were left out. Where reports matter, a Faults object takes over the
 * log for the length of its scope, and its lines are compared afterwards.
 */
#include <filesystem>

#include <gtest/gtest.h>

#include "engine/assets/AssetKinds.h"
#include "engine/assets/Template.h"
#include "engine/core/Log.h"
#include "engine/core/time/Steps.h"
#include "engine/render/Camera.h"
#include "engine/render/Material.h"
#include "engine/render/Model.h"
#include "engine/render/Texture.h"
#include "engine/render/renderers/SkinnedRenderer.h"
#include "engine/render/renderers/SpriteRenderer.h"
#include "engine/system/Paths.h"

namespace {

/// Collects the log's faults for as long as it lives.
class Faults {
public:
    Faults() {
        // The handler keeps the address of this object, so it must stay where it was made. The
        // former handler is kept for the destructor, and nested ones have to end in reverse order.
        _before = Log::SetHandler([this](Log::Level level, std::string_view text, const Object*) {
            if (level != Log::Level::Log) lines.emplace_back(text);
        });
    }
    ~Faults() { Log::SetHandler(_before); }

    // One entry for each report above the plain level, in the order they came.
    std::vector<std::string> lines;

private:
    Log::Handler _before;
};

TEST(Models, EveryFileOfOurOwnIsSound) {
    Faults faults;
    int count = 0;
    for (const auto& file : std::filesystem::directory_iterator(Paths::Assets() / "models")) {
        // Other files may lie in the folder. Assets are named without their ending, so House.model
        // is loaded as models/House.
        if (file.path().extension() != ".model") continue;
        const auto model = Assets::LoadNow<Model>("models/" + file.path().stem().string());
        ASSERT_TRUE(model) << file.path();
        EXPECT_FALSE(model->mesh.indices.empty()) << file.path();
        ++count;
    }
    // An empty folder would otherwise pass without a single check.
    EXPECT_GT(count, 0);
    EXPECT_EQ(faults.lines, std::vector<std::string>{});
}

TEST(Models, AFaultNamesItsLineAndTheRestIsRead) {
    Faults faults;
    const auto model = Model::Read(R"(# two good shapes
box size 1 2 3
ball color red sides two
cube
box at 1 2
part hand in arm
plane at 0 2 0 color #00ff0080)",
                                   "models/Bad");
    ASSERT_EQ(faults.lines.size(), 4u);
    for (std::size_t i = 0; i < faults.lines.size(); ++i)
        EXPECT_TRUE(faults.lines[i].starts_with("models/Bad, line " + std::to_string(i + 3) + ": "))
            << faults.lines[i];
    ASSERT_EQ(model->mesh.sections.size(), 2u) << "what is seen through is drawn apart";
    // The box gives 12 triangles, or 36 indices, and the plane 2 triangles, or 6. The ball on the
    // bad line adds nothing.
    EXPECT_EQ(model->mesh.sections[0].count, 36u);
    EXPECT_EQ(model->mesh.sections[1].count, 6u);
    // The plane lies on top of the box and within its outline, so it doesn't widen the bounds.
    EXPECT_EQ(model->mesh.GetBounds().Size(), Vector3(1, 2, 3));
}

TEST(Models, ShapesTurnTheirFacesOutwards) {
    for (const std::string shape : {"box", "roof", "cylinder", "cone", "ball"}) {
        const auto model = Model::Read(shape + " sides 7", shape);
        const Mesh& mesh = model->mesh;
        // A point inside all these shapes. As none of them is hollowed, each face must look away
        // from it.
        const Vector3 middle(0, 0.4f, 0);
        for (std::size_t i = 0; i < mesh.indices.size(); i += 3) {
            const Vector3 a = mesh.positions[mesh.indices[i]], b = mesh.positions[mesh.indices[i + 1]],
                          c = mesh.positions[mesh.indices[i + 2]];
            // The order of the corners decides which side is the front, so it is checked apart
            // from the stored normals. A triangle without area gives 0 and fails as well.
            EXPECT_GT(glm::dot(glm::cross(b - a, c - a), a - middle), 0) << shape << " at " << i;
            EXPECT_GT(glm::dot(mesh.normals[mesh.indices[i]], a - middle), 0) << shape << " at " << i;
        }
    }
}

TEST(Models, NothingIsDrawnThatOnlyTheInsideOfAHouseSees) {
    // Three indices make a triangle; a whole box has 12.
    const auto facesOf = [](const std::string& lines) {
        return Model::Read(lines, "house")->mesh.indices.size() / 3;
    };
    // The house reaches from -2 to 2 in x and z and from 0 to 2 in y. The window sits astride the
    // wall at z -2, so its back lies inside and 2 of its 12 triangles go.
    const std::string wall = "box size 4 2 4\n";
    EXPECT_EQ(facesOf(wall + "box at 0 0.5 -2 size 1 1 0.2"), 12 + 10) << "a window has no back";
    // The wall loses its top. The roof has 4 triangles in its slopes, 2 in its gables and 2 in its
    // floor, which goes.
    EXPECT_EQ(facesOf(wall + "roof at 0 2 0 size 4 1 4"), 10 + 6) << "nor an attic a floor";
    // Each box loses the side at x 2, where they touch: 24 - 4.
    EXPECT_EQ(facesOf(wall + "box at 4 0 0 size 4 2 4"), 20) << "where two meet nobody looks";
    // The lower box loses its side at x -1, inside the first. The first keeps its side at x 2,
    // which is covered to half its height only.
    EXPECT_EQ(facesOf(wall + "box at 1 0 0 size 4 1 4"), 22) << "walls in one plane stay";
    EXPECT_EQ(facesOf("box size 4 2 4 color #ffffff80\nbox size 1 1 1"), 24) << "it is seen through";
    EXPECT_EQ(facesOf("ball size 2 2 2 above 0.5"), 40) << "a hill's foot is in the ground";
    EXPECT_EQ(facesOf("part lid\n" + wall + "part jewel\nbox size 1 1 1"), 24) << "the lid can be lifted";
}

TEST(Models, OfLayersOnlyWhatIsSeenIsDrawn) {
    const auto areaOf = [](const std::string& lines) {
        const auto model = Model::Read(lines, "way");
        const Mesh& mesh = model->mesh;
        float sum = 0;
        for (std::size_t i = 0; i < mesh.indices.size(); i += 3) {
            const Vector3 a = mesh.positions[mesh.indices[i]], b = mesh.positions[mesh.indices[i + 1]],
                          c = mesh.positions[mesh.indices[i + 2]];
            // The cross product is twice as long as the triangle's area. For a level sheet it
            // points straight up, so its y holds all of it, and a sheet turned over fails.
            const Vector3 across = glm::cross(b - a, c - a);
            EXPECT_GT(across.y, 0) << lines;
            sum += across.y / 2;
        }
        return sum;
    };
    const std::string sheet = "plane size 4 1 4\n";
    // Two sheets of 16 overlap by 3 by 4, so together 20 are seen. Where the overlap was drawn
    // twice the sum would be 32.
    EXPECT_NEAR(areaOf(sheet + "plane at 1 0 0 size 4 1 4"), 20, 0.3) << "they lie in one plane";
    EXPECT_NEAR(areaOf(sheet + "disc size 3 1 3"), 16, 0.01);
    const std::string way = "plane at 0 0.018 0 size 4 1 4\n";
    EXPECT_NEAR(areaOf(way + "disc at 0 0.018 0 size 3 1 3 sides 24"), 16, 0.01) << "at any height";
    // The upper sheet covers 9 and the lower one keeps the other 7, with a little more beneath the
    // edge.
    EXPECT_NEAR(areaOf(sheet + "plane at 0 0.01 0 size 3 1 3"), 16, 1.5)
        << "a little of the lower one goes on";
    EXPECT_NEAR(areaOf(sheet + "plane at 0 2 0 size 4 1 4"), 32, 0.01) << "one looks between them";
    // The second sheet begins at x 3, beyond the first one's end at 2, so nothing is covered.
    EXPECT_NEAR(areaOf(sheet + "plane at 5 0 0 size 4 1 4"), 32, 0.01);
    EXPECT_NEAR(areaOf(sheet + "plane at 0 0.01 0 size 4 1 4 color #ffffff80"), 32, 0.01);
    EXPECT_NEAR(areaOf("part lid\n" + sheet + "part jewel\n" + sheet), 32, 0.01) << "the lid can be lifted";
}

TEST(Models, FilesOfObjectsNameThem) {
    Faults faults;
    Object* made = Template::Read(R"({ "name": "village", "nodes": [
        { "name": "house", "model": "models/House", "components": { "ModelRenderer": { "castsShadow": false } } },
        { "name": "person", "model": "models/Person" },
        { "name": "sign", "components": { "SpriteRenderer": { "sprite": "Icon/coin" } } },
        { "name": "eye", "components": { "Camera": { "main": false, "fieldOfView": 30, "clearColor": "#102030" } } }
        ] })",
                                  "village")
                       ->Make();
    EXPECT_EQ(faults.lines, std::vector<std::string>{});
    const auto* house = made->Find("house")->Get<ModelRenderer>();
    ASSERT_TRUE(house && house->GetMesh());
    EXPECT_FALSE(house->castsShadow);
    EXPECT_TRUE(made->Find("person/Bip/body/head")) << "its parts can be moved";
    EXPECT_EQ(made->Find("eye")->Get<Camera>()->fieldOfView, 30);

    Object* copy = made->Clone();
    // The copy shares the mesh, but its bones must be its own objects; otherwise moving the first
    // person would bend the second.
    EXPECT_EQ(copy->Find("house")->Get<ModelRenderer>()->GetMesh(), house->GetMesh());
    EXPECT_EQ(copy->Find("person")->Get<SkinnedRenderer>()->bones[0], copy->Find("person/Bip"));
    const auto* sign = copy->Find("sign")->Get<SpriteRenderer>();
    EXPECT_TRUE(sign->GetMesh() && sign->GetSprite());
    made->Destroy();
    copy->Destroy();
    // Destroyed objects are cleared away in a step of their own, and no game runs here to take it.
    Steps::DestroyDoomed();
}

TEST(Materials, AreReadWithTheirValues) {
    const auto material = Material::Read(
        R"({ "shader": "Cutout", "order": 2450, "color": "#ff0000", "speed": 2.5, "area": [1, 2, 3, 4] })",
        "a");
    EXPECT_EQ(material->shader, "Cutout");
    EXPECT_EQ(material->Order(), 2450);
    EXPECT_EQ(material->GetColor("color"), (Color{1, 0, 0, 1}));
    EXPECT_EQ(material->Float("speed"), 2.5f);
    EXPECT_EQ(material->Vector("area"), Vector4(1, 2, 3, 4));
    // The shader's name is a field of the material and mustn't turn up among the values for the
    // shader.
    EXPECT_FALSE(material->Has("shader"));
    EXPECT_FALSE(material->GetTexture("picture"));
    // Nothing is asked of it afterwards; it keeps reports about the missing picture out of the
    // usual log.
    Faults faults;
    EXPECT_THROW(Material::Read(R"({ "picture": "no/such" })", "b"), std::runtime_error);
}

TEST(Textures, RefuseWhatIsNoPicture) {
    EXPECT_FALSE(Texture::Decode(""));
    // Begins with the true signature of a PNG, so a look at the first bytes isn't enough to refuse
    // it.
    EXPECT_FALSE(Texture::Decode("\x89PNG\r\n\x1a\n and nothing more"));
    // Starting at x 3, two letters' width ends at 5 in a texture 4 wide. The two bytes do fit the
    // area of 2 by 1, so the place alone is at fault.
    EXPECT_THROW(Texture::MakeLetters(4, 4)->Update(3, 0, 2, 1, std::vector<std::uint8_t>(2)),
                 std::invalid_argument);
}

}  // namespace
