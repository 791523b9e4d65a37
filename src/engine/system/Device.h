#pragma once

#include <cstdint>
#include <ctime>
#include <functional>
#include <string>

#include "engine/core/life/Signal.h"
#include "engine/math/Vector.h"

/// What the program can learn of the machine that it runs on.
namespace Device {

std::string Model();
/// Random, made once for each installation and kept in the protected store. Guest accounts are tied to it:
/// treat it as a secret.
std::string UniqueId();
/// Version of this program.
std::string AppVersion();

/// The numbers lie in stored settings and tables.
enum class Language {
    Chinese = 6,
    English = 10,
    ChineseSimplified = 40,
    ChineseTraditional = 41,
    Unknown = 42
};
Language SystemLanguage();

/// Local date and time of a UTC second.
std::tm LocalTime(std::int64_t utcSecond);

/// Megabytes that can still be stored.
int FreeStorage();
/// So many from now on, for scripts and tests.
void PretendFreeStorage(int megabytes);
/// Megabytes of memory, all in all.
int Memory();
/// Told when the system runs short of memory.
Signal<>& LowMemory();

enum class Network { None, Local, Mobile };
/// The offline services run on this machine, so one without any cable or radio still counts as `Local`.
Network NetworkKind();
/// Of the first Ethernet or radio card that is up: 12 hexadecimal digits, or empty.
std::string HardwareAddress();

/// Highest speed of the processor in MHz, 0 when unknown.
int ProcessorSpeed();
std::string SystemName();
/// Of the graphics driver; empty before the screen is open.
std::string GraphicsName();

bool IsHandheld();
enum class Orientation { Unknown = 0, LandscapeLeft = 3, LandscapeRight = 4 };
Orientation ScreenOrientation();
/// The part of the picture that no notch or rounded corner covers.
Rect SafeArea();

std::string Clipboard();
void SetClipboard(const std::string& text);

/// Shows a page in the system's browser. False for anything but an http or https address, and when there is
/// no browser.
bool OpenAddress(const std::string& address);
/// Takes the pages in place of the system's browser: where nobody looks on, none may come up.
void SetBrowser(std::function<void(const std::string& address)> browser);

}  // namespace Device
