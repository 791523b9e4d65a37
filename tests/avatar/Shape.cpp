/*
 * Checks that face sliders, kept as a byte each, move bones, that the bones move the corners of a
 * skinned mesh, and that the outcome can be melted into the mesh with nothing seen to change.
 * Bytes go in through LoadShapeProperties and ForceUpdate applies them; only then do corners or
 * bones tell anything. Corners are compared in whole thousandths, so that float noise doesn't
 * count. The last test needs no fixture and checks normals and tangents on a small mesh made by
 * hand.
 */
#include <gmock/gmock.h>

#include "data/OwnTables.h"
#include "data/rows/CreaturesRows.h"
#include "engine/assets/Assets.h"
#include "engine/assets/Template.h"
#include "engine/motion/Animator.h"
#include "engine/render/renderers/SkinnedRenderer.h"
#include "render/objects/LockBoneTransform.h"
#include "render/shape/MeshHelper.h"
#include "render/shape/ShapeSystem.h"

namespace {

using testing::ElementsAre;
using BoneType = SkinedBoneInfo::BoneType;

/// The faces of the game, and others.
class Shape : public OwnTables {
protected:
    ~Shape() override {
        object->Destroy();
        Frame::Run(0.1, false);
    }

    ShapeSystem& Face(const std::string& address) {
        Object* face = Assets::LoadNow<Template>(address)->Make(object);
        Frame::Run(0.1, false);
        return *face->Get<ShapeSystem>();
    }
    static Vector3 Near(Vector3 place) { return glm::round(place * 1000.0f); }
    /// Where its corners are in the world.
    static std::vector<Vector3> Seen(const ShapeSystem& face) {
        // Each corner follows only the first bone listed for it, and weights are left out. Mesh
        // and matrices are fetched anew on each call, so this works before and after melting.
        const auto& renderer = *face.object->GetBelow<SkinnedRenderer>();
        const auto bones = renderer.BoneMatrices();
        const Mesh& mesh = *renderer.GetMesh();
        std::vector<Vector3> places;
        for (std::size_t i = 0; i < mesh.positions.size(); ++i)
            places.push_back(Near(Vector3(bones[mesh.bones[i][0]] * Vector4(mesh.positions[i], 1))));
        return places;
    }

    Ref<Object> object = Object::Create("stage");
};

TEST_F(Shape, SlidersKeepTheirPlaceAsAByte) {
    ShapeItem item;
    // The range -1 to 1 is spread over 0 to 255 and rounded: 0.5 gives 1.5 * 127.5 = 191.25, so
    // 191, and 0 gives 127.5, so 128.
    const std::pair<float, int> values[] = {{-1, 0}, {0, 128}, {1, 255}, {0.5f, 191}};
    for (const auto& [process, value] : values) {
        item.process = process;
        EXPECT_EQ(item.Value(), value);
    }
    for (const auto& [given, kept] : {std::pair(300, 255), std::pair(-5, 0), std::pair(77, 77)}) {
        item.SetValue(given);
        EXPECT_EQ(item.Value(), kept);
    }
    // The start of the name decides. "Bip Shape" also starts with "Bip", so the longer match has
    // to win, and a name cut short of its prefix is Illegal.
    const std::pair<const char*, BoneType> names[] = {
        {"Bip01", BoneType::Bip},       {"Bip Shape", BoneType::BipShape}, {"Bip Left Hand", BoneType::Bip},
        {"ShapeNose", BoneType::Shape}, {"Shape", BoneType::Shape},        {"head", BoneType::Illegal},
        {"Shap", BoneType::Illegal},    {"Bi", BoneType::Illegal}};
    for (const auto& [name, type] : names)
        EXPECT_EQ(SkinedBoneInfo::GetBoneType(name), type) << name;
}

/// Every slider of the table moves something, and the face looks the same when its shape is melted in.
TEST_F(Shape, IsSeenAndStaysWhenItIsMeltedIn) {
    // The face has one item more than the table has rows, as item 0 is no slider of the table.
    // Hence the loop below starts at 1.
    std::size_t sliders = 0;
    GameDataManager::LoopTable<AvatarFace>([&](const AvatarFace&) { ++sliders; });
    for (const char* address : {"Avatar/man_face_1", "Avatar/woman_face_1"}) {
        ShapeSystem& face = Face(address);
        ASSERT_EQ(face.allItems().size(), sliders + 1);
        // A running animator could move bones too, and a difference would no longer prove that the
        // slider made it.
        face.object->GetBelow<Animator>()->SetOn(false);
        for (std::size_t i = 1; i <= sliders; ++i) {
            // All rest at 128, the middle, and one at a time goes to 255. The table must have
            // fewer than 48 rows, or bytes[i] would leave the vector.
            std::vector<std::uint8_t> bytes(48, 128);
            face.LoadShapeProperties(bytes);
            face.ForceUpdate();
            const auto before = Seen(face);
            bytes[i] = 255;
            face.LoadShapeProperties(bytes);
            face.ForceUpdate();
            EXPECT_NE(Seen(face), before) << i;
        }
        std::vector<std::uint8_t> bytes(48, 20);
        face.LoadShapeProperties(bytes);
        EXPECT_EQ(face.GetShapeProperties()[0], 0);
        EXPECT_EQ(face.GetShapeProperties()[7], 20);
        bytes.resize(3);
        bytes[2] = 99;
        face.LoadShapeProperties(bytes);  // looks may tell less than the face can show
        EXPECT_EQ(face.GetShapeProperties()[2], 99);
        EXPECT_EQ(face.GetShapeProperties()[3], 20);

        face.ForceUpdate();
        const auto shaped = Seen(face);
        EXPECT_EQ(face.CollapseSkinnedBones(), face.object);
        EXPECT_FALSE(face.object->FindDeep("ShapeNose")->IsShown());
        EXPECT_EQ(Seen(face), shaped);
        face.object->FindDeep("head")->transform.SetLocalPosition({0, 1, 0});
        EXPECT_NE(Seen(face), shaped) << "it still nods";
    }
}

TEST_F(Shape, AddsUpWhatSlidersDoToABone) {
    auto mesh = std::make_shared<Mesh>();
    mesh->positions = {{0, 0, 0}};
    // ShapeA and ShapeB hang below head; head and Bip Shape hang below Bip. The single vertex
    // names ShapeA twice, so that melting has equal bones to add up.
    mesh->boneNames = {"Bip", "head", "ShapeA", "ShapeB", "Bip Shape"};
    mesh->boneParents = {-1, 0, 1, 1, 0};
    mesh->bindPoses.assign(5, Matrix(1));
    mesh->bones = {{2, 3, 2, 0}};
    mesh->weights = {{0.5f, 0.3f, 0.2f, 0}};
    auto* renderer = object->Add<SkinnedRenderer>();
    renderer->SetMesh(mesh);
    auto* shape = object->Add<ShapeSystem>();
    using enum ShapeBoneItem::TransformType;
    const auto slider = [](std::int32_t bone, ShapeBoneItem::TransformType type, int axial, float left,
                           float right) {
        ShapeItem item("slider");
        item.boneItems = {ShapeBoneItem(bone)};
        item.boneItems[0].type = type;
        item.boneItems[0].axial = axial;
        item.boneItems[0].leftVal = left;
        item.boneItems[0].rightVal = right;
        return item;
    };
    // Bytes are dealt out from 1 on, head items before ear items. ShapeA moves by 1 + 2 = 3
    // hundredths, thus 0.03. Byte 3 is 0, so the scale takes the left value, -50, and ends at 1 -
    // 0.5 = 0.5.
    shape->headItems = {slider(2, T, ShapeBoneItem::X, 0, 1), slider(2, T, ShapeBoneItem::X, 0, 2),
                        slider(2, S, ShapeBoneItem::Y, -50, 0), slider(3, R, ShapeBoneItem::Z, 0, 50)};
    // Bone 1 is head, which is no shape bone, and its scale stays 1 in spite of the 50. Bone 9
    // isn't in the mesh and gives the one log entry.
    shape->earItems = {slider(1, S, ShapeBoneItem::All, 50, 50), slider(9, T, ShapeBoneItem::X, 1, 1),
                       slider(4, S, ShapeBoneItem::All, 0, 100)};
    log.clear();
    shape->LoadShapeProperties(std::vector<std::uint8_t>{0, 255, 255, 0, 255, 255, 255, 255});
    EXPECT_EQ(log.size(), 1u) << "there is no bone 9";
    shape->ForceUpdate();
    const auto bone = [&](const char* name) -> Transform& { return object->FindDeep(name)->transform; };
    EXPECT_NEAR(bone("ShapeA").LocalPosition().x, 0.03f, 1e-5f);
    EXPECT_NEAR(bone("ShapeA").LocalScale().y, 0.5f, 1e-5f);
    EXPECT_NEAR(Rotation::ToEuler(bone("ShapeB").LocalRotation()).z, 90, 0.01f);
    EXPECT_EQ(bone("head").LocalScale(), Vector3(1)) << "the skeleton's own";

    shape->CollapseSkinnedBones();
    // Both shape bones hand their weight to their parent, head: 0.5 + 0.3 + 0.2 = 1 on bone 1.
    EXPECT_THAT(renderer->GetMesh()->bones[0], ElementsAre(1, 0, 0, 0));
    EXPECT_NEAR(renderer->GetMesh()->weights[0].x, 1, 1e-5f);
    shape->Destroy();
    // The scale of 1 + 100 / 100 = 2 has to come back within a frame, although the ShapeSystem is
    // gone.
    bone("Bip Shape").SetLocalScale({1, 1, 1});  // as an animator would
    Frame::Run(0.1, false);
    EXPECT_NEAR(bone("Bip Shape").LocalScale().x, 2, 1e-5f);
}

TEST(MeshHelperTest, SidesRunIntoEachOtherUpToAnAngle) {
    // A floor and a wall that meet at the x axis, with corners of their own, and a vertex of no triangle.
    Mesh mesh;
    mesh.positions = {{0, 0, 0}, {0, 0, -1}, {1, 0, 0}, {0, 0, 0}, {1, 0, 0}, {0, 1, 0}, {5, 5, 5}};
    mesh.uvs = {{0, 0}, {0, 1}, {1, 0}, {0, 0}, {1, 0}, {0, 1}, {0, 0}};
    // This winding turns the floor's normal up and the wall's towards -z. Vertices 0 and 3 share a
    // place, as do 2 and 4, so only these can blend.
    mesh.indices = {0, 2, 1, 3, 5, 4};
    const auto normal = [&](float angle, int vertex) {
        MeshHelper::RecalculateNormals(mesh, angle);
        return glm::round(mesh.normals[vertex] * 100.0f);
    };
    EXPECT_EQ(normal(0, 0), Vector3(0, 100, 0));
    EXPECT_EQ(normal(0, 3), Vector3(0, 0, -100));
    // (0, 1, 0) + (0, 0, -1) brought to length 1 is (0, 0.707, -0.707), thus 71 in hundredths.
    EXPECT_EQ(normal(180, 0), Vector3(0, 71, -71));
    EXPECT_EQ(normal(180, 3), normal(180, 0));
    EXPECT_EQ(normal(180, 1), Vector3(0, 100, 0)) << "only the floor is there";
    EXPECT_EQ(normal(180, 6), Vector3(0));

    MeshHelper::RecalculateNormals(mesh, 0);
    const auto tangents = MeshHelper::RecalculateTangents(mesh);
    EXPECT_EQ(Vector3(tangents[0]), Vector3(1, 0, 0));
    // Mirroring u turns the tangent round. Its w changes sign too, so that cross(normal, tangent)
    // * w still points the same way along v.
    for (Vector2& uv : mesh.uvs)
        uv.x = -uv.x;
    const auto mirrored = MeshHelper::RecalculateTangents(mesh);
    EXPECT_EQ(mirrored[0], Vector4(-1, 0, 0, -tangents[0].w));
}

}  // namespace
