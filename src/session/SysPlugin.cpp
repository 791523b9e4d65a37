/*
 * Drives the game library: `Init` hooks up its log and starts it, `Update` steps it each frame
 * while `bInit` is set, and `Quitting` ends it. `Created` adds the `SysPluginNet` whose callbacks
 * `Start` then registers. Apart from that it sets the frame rate and the picture's size, and
 * copies numbers out of the library's memory.
 */
#include "session/SysPlugin.h"

#include <cstdio>

#include "data/GameDataManager.h"
#include "engine/Frame.h"
#include "engine/core/Log.h"
#include "engine/core/time/Clock.h"
#include "engine/render/Screen.h"
#include "native/Ivra.h"
#include "native/Read.h"
#include "protocol/ErrorId.h"
#include "session/SysPluginNet.h"

COMPONENT(SysPlugin);

void SysPlugin::Created() {
    SceneSingleton::Created();
    Net = object->Add<SysPluginNet>();
    GameDataManager::TablesLoaded().Add({this, [] { Sys_InitialLanguage(); }});
}

void SysPlugin::Start() {
    Net->Sys_RegistConnectCloseNotify();
    Net->Sys_RegisterMessageHandlerCallback();
    DefaultFPS();
}

void SysPlugin::Init() {
    Log::Info("SysPlugin.Init");
    // Both callbacks are in place before `Ivra_Init`, so what the library reports while it starts
    // is logged too.
    Sys_SetLogCallBack();
    Sys_SetLogPackedErrorIDCallBack();
    if (!Ivra::Call.Ivra_Init()) Log::Error("Ivra_Init failed");
    bInit = true;
}

void SysPlugin::Sys_SetLogCallBack() {
    Ivra::Call.GameLog_SettingLogCB(_OnGameLog);
}
void SysPlugin::Sys_SetLogPackedErrorIDCallBack() {
    Ivra::Call.GameLog_SettingLogPackedErrorIDCB(_OnGameLogPackedErrorID);
}

void SysPlugin::_OnGameLog(std::int32_t Type, const char* text) {
    if (!instance()) return Log::Error("_OnGameLog::instance is null !!");
    // The type is an index into `levels`, and anything outside 0 to 2 would read beyond it.
    if (Type < 0 || Type > 2 || !text) return;
    constexpr Log::Level levels[] = {Log::Level::Log, Log::Level::Warning, Log::Level::Error};
    Log::Write(levels[Type], text);
}

void SysPlugin::_OnGameLogPackedErrorID(std::int32_t Type) {
    if (!instance()) return Log::Error("_OnGameLogPackedErrorID::instance is null !!");
    // 0 leaves no line. Other codes are logged as unsigned numbers, so -1 would show as
    // 4294967295.
    if (Type == 0) return;
    const auto code = static_cast<Protocol::eErrorId>(Type);
    Log::Error("Net Error : {}({})", static_cast<std::uint32_t>(Type), Protocol::NameOf(code));
}

void SysPlugin::DataInit() {
    // Only clears the flag: the library isn't ended, `Update` just no longer steps it.
    bInit = false;
}

void SysPlugin::Quit() {
    Frame::Quit();
}

void SysPlugin::Update() {
    if (bInit) Ivra::Call.Ivra_Update(Clock::Delta());
}

void SysPlugin::Quitting() {
    Log::Info("Exit");
    // Not through the log, which may be set to show less than this.
    if (!Ivra::Call.Ivra_Exit()) std::fputs("error: what was played last couldn't be saved\n", stderr);
    StopRoutines();
}

void SysPlugin::SetFPS(std::int32_t frame) {
    Screen::SetFrameRate(frame);
}
void SysPlugin::SetDefaultFPS(std::int32_t frame) {
    // Stored as well as applied, so that `DefaultFPS` can bring this rate back after a passing
    // `SetFPS`.
    _SystemFPS = frame;
    DefaultFPS();
}
void SysPlugin::DefaultFPS() {
    SetFPS(_SystemFPS);
}
void SysPlugin::LowPowerMode(bool set) {
    _LowPowerMode = set;
    // Replaces the stored default too: leaving low power gives 30, not a rate that was set by
    // `SetDefaultFPS` before.
    SetDefaultFPS(set ? _SystemFPSLowpower : _SystemFPSNormal);
}

void SysPlugin::SetResolution(std::int32_t height) {
    Vector2 window = Screen::WindowSize();
    if (window.x < 1 || window.y < 1) window = Screen::Size();  // it may be minimised
    // For a window of 1920 by 1080 and a height of 540 this is 540 / 1080 * 1920 = 960. A fraction
    // is cut off below.
    const float width = static_cast<float>(height) / window.y * window.x;
    Log::Info("SetResolution {},{}", width, height);
    Screen::SetSize(static_cast<int>(width), height);
    Screen::SetFullScreen(true);
}

namespace {
// `From` is how the numbers lie in the library's memory, `To` how the caller gets them. The result
// is a vector of its own and doesn't depend on the library's buffer afterwards.
template <class To, class From>
std::optional<std::vector<To>> Numbers(std::int32_t count, const void* from) {
    // Has to come before the cast: as an unsigned number, a count of -1 would ask for 4294967295
    // elements.
    if (count < 1) return std::nullopt;
    const auto numbers = NArray{from, static_cast<std::uint32_t>(count)}.GetArray<From>();
    if (!numbers) return std::nullopt;
    return std::vector<To>(numbers->begin(), numbers->end());
}
}  // namespace

std::optional<std::vector<std::int32_t>> SysPlugin::IntPtrToIntArray(std::int32_t arraySize,
                                                                     const void* intPtr) {
    return Numbers<std::int32_t, std::int32_t>(arraySize, intPtr);
}
std::optional<std::vector<std::int16_t>> SysPlugin::IntPtrToInt16Array(std::int32_t arraySize,
                                                                       const void* intPtr) {
    return Numbers<std::int16_t, std::int16_t>(arraySize, intPtr);
}
std::optional<std::vector<std::int32_t>> SysPlugin::IntPtrToUInt16ConvertIntArray(std::int32_t arraySize,
                                                                                  const void* intPtr) {
    // Each number is read as 16 signed bits and then widened, so the bits of 65535 arrive as -1.
    return Numbers<std::int32_t, std::int16_t>(arraySize, intPtr);
}
