#include "engine/Frame.h"

#include "engine/core/time/Arrivals.h"
#include "engine/core/time/Clock.h"
#include "engine/core/time/Routine.h"
#include "engine/core/time/Steps.h"
#include "engine/core/time/Timers.h"
#include "engine/input/Input.h"
#include "engine/physics/Triggers.h"
#include "engine/physics/VisibilityGroup.h"
#include "engine/render/Screen.h"
#include "engine/render/renderers/Renderer.h"
#include "engine/ui/Interface.h"
#include "engine/ui/Painter.h"

namespace Frame {
namespace {
bool hurried = false;
bool quitting = false;
int exitCode = 0;
}  // namespace

void Run(double seconds, bool draw) {
    hurried = false;
    Clock::Advance(seconds);
    Input::Update();  // handlers run at once, on the layout of the last frame
    if (Input::WantsToQuit()) Quit();
    Arrivals::Run();  // finished loads and scenes, web answers, work of other threads
    Steps::StartAll();
    for (auto stage : {UpdateStage::State, UpdateStage::Library, UpdateStage::Usual, UpdateStage::Badges,
                       UpdateStage::Windows, UpdateStage::Last})
        Steps::Update(stage);
    Triggers::Check();
    Routines::RunWaited();  // after `NextFrame` and `Seconds`
    Timers::Run();
    Steps::Motion();      // animators, tweens, scrolling, cut-scenes, particles
    Steps::LateUpdate();  // poses, then the camera, then what follows the camera
    Interface::Layout();
    VisibilityGroup::CheckAll();
    if (draw) {
        const Painter& painter = Interface::Paint();
        Renderer::DrawWorld(painter.CoversAll());
        Screen::Present(Renderer::DrawInterface(painter, Interface::PaintCount()));
    }
    Routines::RunEndOfFrame();  // after `EndOfFrame`, and every `Until` is tested
    Steps::DestroyDoomed();
    if (quitting) Steps::EndProgram();
}

void Hurry() {
    hurried = true;
}
bool IsHurried() {
    return hurried;
}

void Quit(int code) {
    quitting = true;
    if (exitCode == 0) exitCode = code;  // a failure stays one, whoever asks after it
}

bool IsQuitting() {
    return quitting;
}
int ExitCode() {
    return exitCode;
}

}  // namespace Frame
