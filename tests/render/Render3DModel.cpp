/*
 * Checks the stage that shows one model at a time in a texture for a window, and the touch area
 * that turns it. Requests travel as events: the stage loads the named model, keeps it for later
 * requests, and moves its camera to the model's camera node. Loading takes frames, so requests can
 * overtake one another, and the tests mix asking, cancelling and running frames to cover this.
 * Cancelling removes the models but must leave the camera.
 */
#include "render/Render3DModel.h"

#include "data/LoadFileManager.h"
#include "engine/assets/Content.h"
#include "engine/assets/Template.h"
#include "engine/motion/Animator.h"
#include "engine/render/Camera.h"
#include "engine/render/Screen.h"
#include "engine/render/Texture.h"
#include "events/RenderRequests.h"
#include "events/ZOREvent.h"
#include "world/control/UIRenderModelTouch.h"

namespace {

/// The stage of the game, and models of the test's own.
struct ModelStage : Content {
    ModelStage() {
        // Loads still under way from before are finished first, and their errors dropped, so that
        // they don't count against this test.
        while (Assets::IsBusy())
            RunFrame();
        errors.clear();
        LoadFileManager::set_IsDownloadFinish(true);
        for (const std::string name : {"Cart", "Pony"})
            Write(name + ".json", R"({ "nodes": [ { "name": "body", "turn": [0, 10, 0],
                "components": { "Animator": { "controller": "Moves" } } },
                { "name": "InteractCamera04", "position": [0, 1, 3] } ] })");
        Write("Moves.json", R"({ "states": { "idle": { "clip": { "length": 2, "loop": true } },
                                             "trot": { "clip": { "length": 1, "loop": true } } } })");
        // Unlike the other two, the barrel has no camera node and no animator.
        Write("Barrel.json", R"({ "nodes": [ { "name": "body" } ] })");
        stage =
            Template::Read(
                R"({ "components": { "Render3DModel": { "m_camera": "camera", "m_modelParent": "models" } }, "nodes": [
            { "name": "camera", "components": { "Camera": {} } }, { "name": "models" } ] })",
                "stage")
                ->Make();
        camera = stage->Child(0)->Get<Camera>();
        models = stage->Child(1);
    }
    ~ModelStage() override {
        stage->Destroy();
        RunFrame();
    }

    void Show(const std::string& model, Vector3 angle = {0, 0, 0}) const {
        ZOREvent::Raise(RequestRender3DModel{model, texture, angle});
    }
    static void Cancel() { ZOREvent::Raise(RequestCancelRender3DModel{}); }
    static void Load() {
        for (int i = 0; i < 4; ++i)
            RunFrame();
    }
    /// The names of those that can be seen.
    std::string Seen() const {
        std::string seen;
        // Names come in the order of the children, each followed by a space, so one visible model
        // reads as "Pony " and none as an empty string.
        for (const Object* model : models->Children())
            if (model->IsShown()) seen += model->Name() + " ";
        return seen;
    }
    static float YawOf(const Object& model) {
        // The turn is applied to the model's first child, on top of the 10 degrees its file gives.
        return Rotation::ToEuler(model.Child(0)->transform.LocalRotation()).y;
    }

    std::shared_ptr<RenderTexture> texture = RenderTexture::Make(8, 8);
    Ref<Object> stage, models;
    Ref<Camera> camera;
};

TEST_F(ModelStage, OnlyWhatWasAskedForLastIsShown) {
    EXPECT_FALSE(camera->IsOn());
    Show("Cart", {0, 30, 0});
    Show("Pony");
    // Cart is asked for a second time while its first load may still be under way. That must
    // neither load it twice nor replace the angle of 30.
    Show("Cart", {0, 90, 0});
    Show("Pony");
    Load();
    EXPECT_EQ(Seen(), "Pony ");
    EXPECT_EQ(models->ChildCount(), 2) << "each is loaded once";
    EXPECT_EQ(camera->target, texture);
    EXPECT_TRUE(camera->IsActive());
    EXPECT_EQ(camera->object->transform.Position(), Vector3(0, 1, 3)) << "the model says from where";

    Show("Cart", {0, 90, 0});
    EXPECT_EQ(Seen(), "Cart ");
    // The camera hangs from the model's camera node, so the model is two steps up.
    const Object& cart = *camera->object->Parent()->Parent();
    // The file's 10 and the first request's 30 make 40; the later 90 is ignored.
    EXPECT_NEAR(YawOf(cart), 40, 0.01f) << "only the first angle counts";
    // A change is subtracted, so 40 becomes 25. The request for Pony, which is hidden, must not
    // reach the cart.
    ZOREvent::Raise(RequestRenderModelChangeRot{"Cart", 15});
    ZOREvent::Raise(RequestRenderModelChangeRot{"Pony", 15});
    EXPECT_NEAR(YawOf(cart), 25, 0.01f);
    Show("Pony");
    Show("Cart");
    EXPECT_NEAR(YawOf(cart), 25, 0.01f) << "it stays as the player has turned it";

    Show("Barrel");
    Load();
    EXPECT_EQ(Seen(), "Barrel ");
    // Without a camera node in the model, the camera goes back to the stage itself.
    EXPECT_EQ(camera->object->Parent(), stage);
    errors.clear();
    Show("Nothing");
    Load();
    EXPECT_EQ(Seen(), "");
    EXPECT_TRUE(camera->IsActive()) << "the window sees that there is nothing";
    EXPECT_FALSE(errors.empty());
    errors.clear();
}

TEST_F(ModelStage, AClosedWindowsModelNeverComesBack) {
    Show("Cart");
    // The request is withdrawn before the model has arrived, and the late arrival must not be put
    // on the stage.
    Cancel();
    Load();
    EXPECT_EQ(models->ChildCount(), 0);
    EXPECT_FALSE(camera->IsOn());

    Show("Cart");
    Cancel();
    Show("Pony");
    Load();
    EXPECT_EQ(Seen(), "Pony ");
    // The camera hangs inside the pony at this point, so it has to be moved out before the pony is
    // destroyed or it would be destroyed with it.
    Cancel();
    RunFrame();
    EXPECT_EQ(models->ChildCount(), 0);
    ASSERT_TRUE(camera) << "it doesn't go with the model";
    EXPECT_EQ(camera->target, nullptr);
}

TEST_F(ModelStage, AModelMovesAsItIsTold) {
    const auto play = [](const std::string& model, const std::string& state) {
        ZOREvent::Raise(RequestRenderModelPlayAnimator{model, state});
    };
    Show("Pony");
    // Nothing is loaded yet, so the wish is kept until the model comes. The later one wins, and
    // the one for Cart must not replace it.
    play("Pony", "idle");
    play("Pony", "trot");
    play("Cart", "trot");
    Load();
    auto* animator = models->GetBelow<Animator>();
    EXPECT_EQ(animator->Now().name, "trot");
    play("Cart", "idle");
    EXPECT_FALSE(animator->Next());
    // On a loaded model the change is a transition: the new state is first seen as the next one.
    play("Pony", "idle");
    ASSERT_TRUE(animator->Next());
    EXPECT_EQ(animator->Next()->name, "idle");
}

TEST(ModelTouch, ADragToTheSideTurnsTheModel) {
    Object* area = Object::Create("area");
    auto* touch = area->Add<UIRenderModelTouch>();
    touch->GoodsModelPath = "Pony";
    touch->speedRotate = Screen::Size().x;  // a degree for each pixel
    float turned = 0;
    ZOREvent::Register<RequestRenderModelChangeRot>(
        touch, [&](const RequestRenderModelChangeRot& request) { turned += request.ChangeRotate; });
    // Each step is sent as an event and followed by two frames. The degrees gathered in that time
    // are returned and set back to 0, so every check sees only its own step.
    const auto move = [&](void (UITouchMove::*step)(PointerEvent&), float x, int id = 0) {
        PointerEvent event;
        event.id = id;
        event.position = {x, 50};
        (touch->*step)(event);
        Frame::Run(0.1, false);
        Frame::Run(0.1, false);
        return std::exchange(turned, 0.0f);
    };
    move(&UITouchMove::BeginDrag, 100);
    // Ten pixels are too few to begin a turn, but they aren't lost: at 120 the whole way from 100
    // counts, giving 20.
    EXPECT_EQ(move(&UITouchMove::Drag, 110), 0);
    EXPECT_EQ(move(&UITouchMove::Drag, 120), 20) << "a slow drag begins, too";
    EXPECT_EQ(move(&UITouchMove::Drag, 125), 5);
    // From 125 to 130 is 5 again, as in the step before, and isn't counted. The place is still
    // remembered, so the next step gives 123 - 130 = -7.
    EXPECT_EQ(move(&UITouchMove::Drag, 130), 0) << "the same movement counts once";
    EXPECT_EQ(move(&UITouchMove::Drag, 123), -7);
    // The first finger's drag has not ended, so this one is the second.
    move(&UITouchMove::BeginDrag, 300, 1);
    EXPECT_EQ(move(&UITouchMove::Drag, 340, 1), 0) << "two fingers don't turn it";
    area->Destroy();
    Frame::Run(0.1, false);
}

}  // namespace
