/*
 * Sends two kinds of trouble through InitFlowHelper::OnGameTrack: exceptions that reach the log,
 * and the state of the heap when the device runs low on memory. Begin puts a handler in front of
 * the present log handler and adds one for low memory. Exceptions are posted to Arrivals first,
 * whereas a memory report is sent from within its callback.
 */
#include "account/TroubleReports.h"

#include <utility>

#include <malloc.h>

#include "account/InitFlowHelper.h"
#include "engine/core/Log.h"
#include "engine/core/time/Arrivals.h"
#include "engine/system/Device.h"
#include "player/PlayerProfile.h"
#include "session/StateManager.h"

namespace {

std::string PlayerId() {
    return std::to_string(OwnId());
}

void OnLowMemory() {
    constexpr std::size_t ByteToM = 1048576;
    // Whole megabytes, rounded down: 1572864 bytes, which is one and a half, gives "1".
    const auto megabytes = [](std::size_t bytes) { return std::to_string(bytes / ByteToM); };
    // Covers what malloc manages, not the whole process. The fields of mallinfo2 are size_t, where
    // those of the older mallinfo are int and wrap on large heaps. With 200 MB in arena, 150 of
    // them in use, and 50 MB mapped separately, the report says TRM 250, ALM 200, RES 50, MUS 150
    // and MHS 200.
    const struct mallinfo2 memory = mallinfo2();
    InitFlowHelper::SharedInstance().OnGameTrack("LowMomoey",
                                                 {{"PID", PlayerId()},
                                                  {"NowState", std::string(StateManager::StateName())},
                                                  {"DeviceRAM", std::to_string(Device::Memory())},
                                                  {"TRM", megabytes(memory.arena + memory.hblkhd)},
                                                  {"ALM", megabytes(memory.uordblks + memory.hblkhd)},
                                                  {"RES", megabytes(memory.fordblks)},
                                                  {"MUS", megabytes(memory.uordblks)},
                                                  {"MHS", megabytes(memory.arena)}},
                                                 true);
}

void HandleLog(Log::Level level, std::string_view text) {
    // This test also ends a circle: OnGameTrack writes an Info line itself, which comes back
    // through this handler and must not cause another report.
    if (level != Log::Level::Exception) return;
    // Later, since any thread may log, and from anywhere.
    Arrivals::Post([logString = std::string(text)] {
        InitFlowHelper::SharedInstance().OnGameTrack(
            "ExceptionLog", {{"PID", PlayerId()}, {"LogString", logString}, {"StackTrace", ""}}, true);
    });
}

}  // namespace

void TroubleReports::Begin() {
    static bool hasBegun = false;
    // The first call gets false back and goes on; later ones get true and leave. A second pass
    // would store our own handler in `before`, which would then call itself without end.
    if (std::exchange(hasBegun, true)) return;
    // Never destroyed, as the handler may still be called while the program ends. Being static, it
    // can be used by the lambda without a capture.
    static auto& before = *new Log::Handler;
    before = Log::SetHandler([](Log::Level level, std::string_view text, const Object* about) {
        if (before) before(level, text, about);  // another thread may be that quick
        HandleLog(level, text);
    });
    Device::LowMemory().Add(&OnLowMemory);
}
