/*
 * Sets up a small playable scene for control tests, with camera, flat ground, player and on-screen
 * controls, all driven by played-back pointers. Tests press, drag and lift fingers, each such call
 * running a frame so that the controls see it, and put boxes before the camera whose events land
 * in a shared list. The set-up waits for the window before it reads the controls from it; the
 * tear-down lifts the fingers and resets the shared data.
 */
#pragma once

#include "engine/assets/Template.h"
#include "engine/input/Input.h"
#include "engine/physics/Colliders.h"
#include "engine/render/Camera.h"
#include "engine/system/Settings.h"
#include "player/PlayerData.h"
#include "player/PlayerProfile.h"
#include "ui/UIManager.h"
#include "world/EntitiesTest.h"
#include "world/control/ControlByRaycastV3.h"
#include "world/control/UIBasicControl.h"
#include "world/control/UIBasicControlCamera.h"
#include "world/control/UIJoyStickTouch.h"
#include "world/control/taps/PointClick_Ground.h"
#include "world/entities/players/PlayerEntity.h"

namespace touched {

// Being inline, this is one list for all sources that include the header; the fixture empties it
// before each test.
inline std::vector<std::string> told;

/// Tells what it is asked, and takes taps.
template <PointClickEnum layer>
struct Thing : IObjectPointCLick {
    Thing() : IObjectPointCLick(layer) {}
    bool OnObjectClick() override { return Tell("click"); }
    bool OnObjectLongPress() override { return Tell("long"); }
    bool OnObjectPointerDown() override { return Tell("down"); }
    // Writes the object's name, a blank and the event, as in "box click". True tells the caller
    // that the event is taken.
    bool Tell(const std::string& what) const {
        told.push_back(object->Name() + " " + what);
        return true;
    }
};

}  // namespace touched

/// The player on flat ground, seen by the play camera, under the village's lowest window.
class WorldControl : public EntitiesTest {
protected:
    WorldControl() {
        touched::told.clear();
        PlayerData::Reset();
        PlayerData::Of<PlayerProfile>().data.PlayerId = 1;
        rig = Make("scenes/PlayCamera");
        ground = Object::Create("ground", world->object);
        // A field of 400 by 400 from the corner -200, -200 has the zero point at its middle, and
        // four heights of 0 make it flat.
        ground->transform.SetPosition({-200, 0, -200});
        ground->SetLayer(Layers::Find("Terrain"));
        ground->Add<TerrainCollider>()->SetGround({400, 400}, 2, {0, 0, 0, 0});
        ground->Add<PointClick_Terrain>();
        player = entities->AddEntity<PlayerEntity>(1, "");
        player->fightAttribute.moveSpeed = 5;
        PlayerEntity::SetMainPlayer(player);
        UIManager::OpenUI<UIBasicControl>();
        // hud() gives nothing until the window is open, and the lines below use it without asking
        // again.
        while (!hud() || Assets::IsBusy())
            RunFrame();
        RunSeconds(1);
        hud()->SetEntity(player);
        camera()->SetZoom(0.5f);
        touch = hud()->touchControl;
        stick = hud()->touchMove;
        TakeLog();
    }
    ~WorldControl() override {
        // Pointers belong to the static Input, so a finger left down here would still be down in
        // the next test. The frame lets the lift arrive while the window exists.
        for (const int id : {0, 1, 2})
            Input::PlayPointer(id, {0, 0}, false);
        RunFrame();
        UIManager::instance()->UnloadOther();
        PlayerEntity::SetMainPlayer(nullptr);
        rig->Destroy();
        Settings::DeleteAll();
        PlayerData::Reset();
        RunFrame();
    }

    static Object* Make(const std::string& address) { return Assets::LoadNow<Template>(address)->Make(); }
    static UIBasicControl* hud() { return UIBasicControl::Instance(); }
    static UIBasicControlCamera* camera() { return UIBasicControlCamera::instance(); }
    static Vector2 OnScreen(Vector3 place) {
        return Vector2(UIBasicControlCamera::main()->WorldToScreen(place));
    }

    /// Fingers by their number.
    static void Press(int id, Vector2 place) {
        // Pressing an id that is down already moves that finger, which is how DragTo makes its
        // steps.
        Input::PlayPointer(id, place, true);
        RunFrame();
    }
    static void Lift(int id, Vector2 place) {
        Input::PlayPointer(id, place, false);
        RunFrame();
    }
    static void Tap(Vector2 place) {
        Press(0, place);
        Lift(0, place);
    }
    /// It goes down a little before, since a drag begins once the finger has moved.
    static void DragTo(int id, Vector2 from, Vector2 to) {
        // From 100, 100 to 200, 100 the finger goes down at x 89.999, moves just over ten pixels
        // to 100, then on to 200, and stays down until Lift. The two places must differ, or there
        // is no direction to normalize.
        Press(id, from - glm::normalize(to - from) * 10.001f);
        Press(id, from);
        Press(id, to);
    }

    /// A box whose front is so far from the camera, in the middle of its picture.
    template <PointClickEnum layer>
    Object* Put(const char* name, float distance) {
        Object* box = Object::Create(name, world->object);
        const Transform& eye = UIBasicControlCamera::main()->object->transform;
        // The box is one unit deep and placed by its middle, so half a unit is added: for distance
        // 5 the middle is at 5.5 and the front at 5. The camera's rotation turns that front square
        // to the view.
        box->transform.SetPosition(eye.Position() + eye.Forward() * (distance + 0.5f));
        box->transform.SetRotation(eye.Rotation());
        box->Add<BoxCollider>()->SetBox({0, 0, 0}, {1, 1, 1});
        box->Add<touched::Thing<layer>>();
        return box;
    }
    // The centre of a picture of 1280 by 720, where the boxes of Put appear.
    static Vector2 Middle() { return {640, 360}; }

    Ref<Object> rig, ground;
    Ref<PlayerEntity> player;
    Ref<ControlByRaycastV3> touch;
    Ref<UIJoyStickTouch> stick;
};
