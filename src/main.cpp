#include <algorithm>
#include <chrono>
#include <cstdio>
#include <thread>

#include <unistd.h>

#include "Options.h"
#include "android/SystemLog.h"
#include "debug/log/SysDebug.h"
#include "engine/Frame.h"
#include "engine/assets/Assets.h"
#include "engine/assets/Work.h"
#include "engine/render/Screen.h"
#include "engine/script/Script.h"
#include "engine/system/DataLock.h"
#include "engine/system/Device.h"
#include "engine/system/Paths.h"
#include "engine/system/Settings.h"
#include "engine/system/ciphers/ProtectedStore.h"
#include "engine/web/Web.h"
#include "gallery/Gallery.h"
#include "native/Ivra.h"
#include "native/NativeManager.h"
#include "services/LocalService.h"

namespace {

using Time = std::chrono::steady_clock;

constexpr const char* name = "Meadow";

/// Stands in for a browser: the page is fetched, and that is all.
void FetchPage(std::string address) {
    for (std::size_t blank; (blank = address.find(' ')) != address.npos;)
        address.replace(blank, 1, "%20");
    Web::Get({.address = address, .isSecret = true}, {});
}

/// Runs frames until the program is told to end.
void Play(const Options& options) {
    constexpr double fastFrame = 1.0 / 30, busyFrame = 1.0 / 200;
    constexpr std::chrono::microseconds breath(200);  // a load takes many frames: each breath counts
    auto last = Time::now();
    while (!Frame::IsQuitting()) {
        const auto now = Time::now();
        const double real = std::chrono::duration<double>(now - last).count();
        last = now;
        if (options.headless && !options.script.empty() && Script::IsOver()) Frame::Quit();
        if (!options.fast) {
            Frame::Run(real, Screen::IsPictureDue() || Script::WantsPicture());
            if (Frame::IsHurried() || Assets::IsBusy())
                std::this_thread::sleep_for(breath);
            else
                Screen::WaitForPicture();
        } else if (Assets::IsBusy() || Web::IsBusy()) {
            // What waits for the disk or the network takes real time, but not what else the machine does
            // meanwhile.
            Frame::Run(std::min(real, busyFrame), Script::WantsPicture());
            std::this_thread::sleep_for(std::chrono::milliseconds(2));
        } else {
            Frame::Run(fastFrame, Script::WantsPicture());
        }
    }
}

/// For whoever tries something; others only see what went wrong.
void LogEverything() {
    SystemLog::ShowAll();
    if (SysDebug* log = SysDebug::instance()) log->AllLogFilter();
}

/// Whoever started the game from a menu sees no terminal.
void TellWhy(const std::string& fault, const Options& options) {
    std::fprintf(stderr, "%s\n", fault.c_str());  // whatever the log lets through
    const bool hasTerminal = isatty(STDIN_FILENO) || isatty(STDOUT_FILENO) || isatty(STDERR_FILENO);
    if (!hasTerminal && !options.headless && options.script.empty()) Screen::ShowError(name, fault);
}

}  // namespace

int main(int argc, char** argv) {
    Options options;
    try {
        options = Options::Read(argc, argv);
        if (options.onlyHelp) return 0;
        if (!options.data.empty()) Paths::SetData(options.data);
        static const DataLock lock;  // until all is written
        ProtectedStore::Load();      // one that can't be opened would make a new guest
        // The environment changes only up to the screen's opening: the threads that begin then read it.
        if (!options.fast) {
            setenv("IVRA_SAVES_BESIDE", "", 0);   // frames don't wait for the disk
            setenv("IVRA_FOLLOWS_CLOCK", "", 0);  // the server's time goes on while none run
        }
        Ivra::Load(Settings::GetText("GameLibrary", "libivra.so"));
        Screen::Open({options.width, options.height, options.headless, name, options.keepsWindow});
        Screen::SetIcon(Assets::ReadBuiltIn("ui/AppIcon.png").value_or(""));
        if (options.headless) Device::SetBrowser(&FetchPage);
        const LocalService service;
        Assets::AwaitPictures(true);
        Assets::OpenFirstScene(options.gallery ? "scenes/Meadow" : "scenes/Start");
        NativeManager::Initial();
        if (options.headless || !options.script.empty()) LogEverything();
        if (options.gallery) Gallery::Start();
        if (!options.script.empty()) Script::Start(options.script);
        Play(options);
    } catch (const std::exception& exception) {
        TellWhy(exception.what(), options);
        return 1;
    }
    return Frame::ExitCode();
}
