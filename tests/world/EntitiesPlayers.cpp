/*
 * Checks how a player's figure is put together from its looks, rides a mount, and comes and goes
 * with server messages. Tests fill a PlayerLooks, pass it to LoadFromLooks and let the loads
 * finish before they look into the parts, which have no model until then. For the messages a
 * NearbyPlayers has to exist first; it adds, moves and removes entities in the shared registry.
 * The profile names player 1 as the own one, whom those messages treat differently from the
 * others.
 */
#include "data/rows/CreaturesRows.h"
#include "debug/UICheatCode.h"
#include "engine/motion/Animator.h"
#include "engine/render/renderers/SkinnedRenderer.h"
#include "events/PlayerEvents.h"
#include "events/ZOREvent.h"
#include "player/PlayerData.h"
#include "player/PlayerProfile.h"
#include "render/shape/ShapeSystem.h"
#include "session/SysPluginNet.h"
#include "world/EntitiesTest.h"
#include "world/entities/players/NearbyPlayers.h"
#include "world/entities/players/PlayerEntity.h"

namespace {

using namespace Protocol::Outer;
using AOI::eAOIStatus;
using testing::ElementsAre;
using testing::IsEmpty;

class Players : public EntitiesTest {
protected:
    Players() {
        PlayerData::Reset();
        // Others get ids such as 5 or 7, so that they aren't taken for the player's own character.
        PlayerData::Of<PlayerProfile>().data.PlayerId = 1;
    }
    ~Players() override {
        PlayerEntity::SetMainPlayer(nullptr);
        PlayerData::Reset();
    }

    static Protocol::Data::PlayerLooks Looks() {
        Protocol::Data::PlayerLooks looks;
        looks.RoleName = "Mia";
        looks.Gender = 2;
        looks.Avatar.StyleData = {76000011, 76000012, 76000013};
        looks.Avatar.ColorData = {0, 73000015};
        return looks;
    }
    PlayerEntity* AddPlayer(std::int64_t id) {
        auto* player = entities->AddEntity<PlayerEntity>(id, "");
        RunFrame();
        return player;
    }
    template <class Record>
    static void Receive(std::int32_t message, const Record& record) {
        // The record is packed and dispatched by its number, so it reaches the handlers as bytes,
        // like a message from the server. They have run when Receive returns, and tests can look
        // at the result at once.
        std::array<std::byte, PackedSize<Record>> bytes{};
        Pack(bytes.data(), record);
        MessageTable::Dispatch(message, bytes.data());
    }
    static SkinnedRenderer* MeshOf(const PlayerPartEntity& part) {
        // Needs a finished load, since the mesh is searched below the part's model.
        return part.entityObj->GetBelow<SkinnedRenderer>();
    }
};

TEST_F(Players, ArePutTogetherFromTheirLooks) {
    PlayerEntity* player = AddPlayer(5);
    player->LoadFromLooks(Looks());
    EXPECT_FALSE(player->isLoaded());
    FinishLoads();
    EXPECT_TRUE(player->isLoaded());
    EXPECT_FLOAT_EQ(player->fightAttribute.moveSpeed, 4);

    const auto& parts = player->partLooks();
    const auto& face = *parts[1];
    // The face, at index 1, brings the animator and the skeleton; the hair, at index 2, has its
    // third bone bound to the head of the face.
    EXPECT_EQ(player->animator, face.animator);
    const auto* hair = MeshOf(*parts[2]);
    ASSERT_EQ(hair->bones.size(), 3u);
    EXPECT_EQ(hair->bones[2], face.entityObj->FindDeep("head"));
    const auto color = hair->Materials()[0]->GetColor("hairColor");
    EXPECT_NEAR(color.r, 0.71f, 0.01f);

    // Another face brings another skeleton, which all follow.
    const Ref<Object> oldHead = hair->bones[2].Get();
    player->LoadStyle(eAvatarType::Face, 76000002);
    FinishLoads();
    RunFrame();
    EXPECT_FALSE(oldHead);
    EXPECT_EQ(hair->bones[2], face.entityObj->FindDeep("head"));
    player->PlayAnimation("MO_move02_run", 0, 0);
    EXPECT_EQ(player->animator->Now().name, "MO_move02_run");

    player->SetShow(false);
    EXPECT_FALSE(face.entityObj->IsShown());
}

TEST_F(Players, WithoutLooksOfTheirOwnGetThoseOfTheirSex) {
    PlayerEntity* player = AddPlayer(5);
    Protocol::Data::PlayerLooks looks;
    looks.Gender = 1;
    looks.RoleName = "Ben";
    // Looks without styles are filled with those for gender 1, while the name that was given
    // stays.
    player->LoadFromLooks(looks);
    EXPECT_EQ(player->looks.RoleName, "Ben");
    EXPECT_EQ(player->looks.Avatar.StyleData[0], 76000001);
    player->LoadFromTable(99);
    EXPECT_EQ(player->looks.Gender, 1u) << "no such row: an odd key stands for a man";
    EXPECT_EQ(player->looks.Avatar.StyleData[2], 76000003);
    EXPECT_THAT(player->looks.Avatar.ColorData,
                ElementsAre(0, 73000011, 73000021, 73000031, 73000041, 73000051, 0, 0));
    FinishLoads();

    // Rows that name places that aren't there.
    SetTable<AvatarFace>("Pkey,Index\n1,48\n2,-1\n3,47\n");
    AvatarPreset preset;
    preset.PrestFaceId01 = 74000001;
    preset.PrestFaceId02 = 74000002;
    preset.PrestFaceId03 = 74000003;
    preset.PrestFaceValue01 = preset.PrestFaceValue02 = preset.PrestFaceValue03 = 9;
    // Cleared so that the two lines counted below come from PresetChange alone.
    log.clear();
    player->PresetChange(preset);
    EXPECT_EQ(player->looks.Avatar.FaceData[47], 9);
    EXPECT_EQ(log.size(), 2u);
}

TEST_F(Players, KeepTheFaceWhoseShapeIsMeltedIn) {
    PlayerEntity* player = AddPlayer(5);
    player->LoadFromLooks(Looks());
    FinishLoads();
    PlayerPartEntity* face = player->partLooks()[1];
    Ref<Object> model = face->entityObj;
    // The component is added by hand after the load, so the callback has to be run again for the
    // player to notice it. The frame then takes away the component but keeps the model, and the
    // hair stays on the same head.
    model->Add<ShapeSystem>();
    face->actionLoad(*face);  // as if the model had come with it
    RunFrame();
    EXPECT_EQ(face->entityObj, model);
    EXPECT_TRUE(model);
    EXPECT_EQ(model->Get<ShapeSystem>(), nullptr);
    EXPECT_EQ(MeshOf(*player->partLooks()[2])->bones[2], model->FindDeep("head"));

    // The looks are the same as before, yet the face must be loaded afresh instead of being kept.
    player->LoadFromLooks(Looks());
    EXPECT_FALSE(player->bakeFaceLooks);
    FinishLoads();
    EXPECT_NE(face->entityObj, model) << "one that can be changed again";
}

TEST_F(Players, SitOnTheirMount) {
    // The mount needs no more than a node named seat, where the face's model will hang.
    Assets::Pretend("Test/Pony.json", R"({ "nodes": [{ "name": "seat", "position": [0, 1, 0] }] })");
    SetTable<BiologyList>("Pkey,BiologyModel,MoveSpeed,NameHeight\n1,,4,1.75\n7,Test/Pony,9,2.5\n");
    PlayerEntity* player = AddPlayer(5);
    auto looks = Looks();
    // 25000007 leads to row 7 of the table above, so the speed becomes 9 instead of the 4 in row
    // 1.
    looks.Avatar.RideAvatar = 25000007;
    looks.Avatar.RideState = true;
    player->LoadFromLooks(looks);
    FinishLoads();
    EXPECT_EQ(player->fightAttribute.moveSpeed, 9);
    const PlayerPartEntity& face = *player->partLooks()[1];
    EXPECT_EQ(face.entityObj->Parent(), player->rideLook()->entityObj->Find("seat"));
    // The animator gets the riding form, while currentAniName keeps what was asked for. From that
    // the run can return after dismounting without being asked for again.
    player->PlayAnimation("MO_move02_run", 0, 0);
    EXPECT_EQ(player->animator->Now().name, "MO_ride01_walk");
    EXPECT_EQ(player->currentAniName(), "MO_move02_run");

    // The face hangs below the mount's model, so it has to go back to the player before that model
    // is destroyed.
    player->LoadRideStyle(0, 0, false);
    RunFrame();
    ASSERT_TRUE(face.entityObj);
    EXPECT_EQ(face.entityObj->Parent(), player->object);
    EXPECT_EQ(player->animator->Now().name, "MO_move02_run");
    Assets::StopPretending();
}

TEST_F(Players, NearbyComeWalkAndGo) {
    NearbyPlayers nearby(*entities);
    // After the id come x and z. The first notice about player 7 makes the entity and sends out
    // one message, 8001.
    AOI::N_AOIUpdate notice{7, 10, 20, 0, eAOIStatus::AvatarChange, 0};
    Receive(11801, notice);
    BlockEntity* other = entities->FindEntity(7);
    ASSERT_TRUE(other);
    ExpectNear(other->position(), {10, 0, 20});
    ASSERT_EQ(sent.size(), 1u);
    EXPECT_EQ(sent[0].message, 8001);

    // The 1 after the place is the time in seconds: from x 10 to 14, so half a second later it is
    // near 12.
    notice = {7, 14, 20, 1, eAOIStatus::Move, 0};
    Receive(11801, notice);
    RunSeconds(0.5f);
    EXPECT_NEAR(other->position().x, 12, 0.3f);
    // The action comes in mid-walk and has to wait for its end; 1.2 seconds after the notice it
    // plays.
    Receive(8404, Action::N_PlayerAction{7, 1, 45, 14, 20, 0});
    EXPECT_FALSE(other->IsAnimationPlay("AC_wave01"));
    RunSeconds(0.7f);
    EXPECT_TRUE(other->IsAnimationPlay("AC_wave01"));

    Receive(11801, AOI::N_AOIUpdate{1, 0, 0, 0, eAOIStatus::Enter, 0});
    EXPECT_EQ(entities->FindEntity(1), nullptr) << "that is the player";
    notice.Status = eAOIStatus::Leave;
    Receive(11801, notice);
    // The second leave finds nobody and has to pass without effect.
    Receive(11801, notice);
    EXPECT_EQ(entities->FindEntity(7), nullptr);

    // The own character comes back with the next answer.
    Receive(8402, Action::A_PlayerMove{Protocol::eErrorId::Success, {3, 4}, 0});
    ASSERT_TRUE(PlayerEntity::mainPlayer());
    ExpectNear(PlayerEntity::mainPlayer()->position(), {3, 0, 4});
    // Removal also clears mainPlayer, and CheckInRange, with nobody to measure against, answers
    // false.
    entities->RemoveEntity(1, true);
    EXPECT_EQ(PlayerEntity::mainPlayer(), nullptr);
    EXPECT_FALSE(Add(9)->CheckInRange()) << "of nobody";
}

TEST_F(Players, ANeighbourComesByAndWaves) {
    SendForReal();
    SysPluginNet::Sys_RegisterMessageHandlerCallback();
    Ivra::Call.GameNet_ConnectLoginServer("localhost", 1, 1, 1, "token", 0);
    // Has to be there before the updates below, or nobody would add the neighbour when the notice
    // comes.
    NearbyPlayers nearby(*entities);
    // As the village's state does.
    ZOREvent::Register<OnAvatarChanged>(this, [&](const OnAvatarChanged& change) {
        // The entity must be filed before its looks arrive, as the search result is used directly.
        static_cast<PlayerEntity&>(*entities->FindEntity(change.entityID)).LoadFromLooks(change.looks);
    });

    Ivra::Call.Ivra_Update(frame);
    const Ref<UICheatCode> console = Object::Create("console")->Add<UICheatCode>();
    console->Do("neighbour");

    bool came = false, waved = false, left = false;
    // Runs for up to 60 seconds of game time, the network first and the world after it in each
    // pass. left asks for came as well, since nobody is there before the arrival either.
    for (int i = 0; i < 60 / frame && !left; ++i) {
        Ivra::Call.Ivra_Update(frame);
        RunFrame();
        const auto* neighbour = static_cast<PlayerEntity*>(entities->FindEntity(900001));
        if (neighbour && neighbour->IsAnimationPlay("AC_wave01")) {
            waved = true;
            EXPECT_LT(glm::length(neighbour->position()), 4.1f) << "of the player";
            EXPECT_EQ(neighbour->looks.RoleName, "Robin");
        }
        left = came && !neighbour;
        came = came || neighbour;
    }
    EXPECT_TRUE(waved && left);
    // The console was made without a parent, so it is destroyed by hand, and the connection is
    // closed before the next test.
    console->object->Destroy();
    Ivra::Call.GameNet_CloseConnect();
}

}  // namespace
