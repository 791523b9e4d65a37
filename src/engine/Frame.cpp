#include "engine/Frame.h"

#include <algorithm>
#include <ctime>
#include <utility>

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
double longest = 0;

/// How long this thread has worked, whatever else the machine does: seconds.
double Worked() {
    timespec time;
    clock_gettime(CLOCK_THREAD_CPUTIME_ID, &time);
    return static_cast<double>(time.tv_sec) + static_cast<double>(time.tv_nsec) / 1e9;
}

double Draw() {
    const Painter& painter = Interface::Paint();
    const double start = Worked();
    Renderer::DrawWorld(painter.CoversAll());
    Screen::Present(Renderer::DrawInterface(painter, Interface::PaintCount()));
    return Worked() - start;
}
}  // namespace

void Run(double seconds, bool draw) {
    const double start = Worked();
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
    const double drawing = draw ? Draw() : 0;
    Routines::RunEndOfFrame();  // after `EndOfFrame`, and every `Until` is tested
    Steps::DestroyDoomed();
    if (quitting) Steps::EndProgram();
    longest = std::max(longest, Worked() - start - drawing);
}

double TakeLongest() {
    return std::exchange(longest, 0);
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
