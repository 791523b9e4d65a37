/*
 * Puts frame rate, memory and device into one text, as far as each is asked for. It is written
 * again when the parts change and whenever FrameRate has a new number, about twice a second.
 */
#include "debug/panel/FrameCounter.h"

#include <fstream>

#include <fmt/format.h>
#include <unistd.h>

#include "engine/render/Screen.h"
#include "engine/system/Device.h"
#include "engine/ui/graphics/Text.h"

COMPONENT(FrameCounter);

/// Megabytes of memory that the program has now.
static long UsedMemory() {
    long all = 0, resident = 0;
    // The first number is only read to get to the second; both count pages.
    std::ifstream("/proc/self/statm") >> all >> resident;
    // Shifting by 20 divides by 1048576: 25600 pages of 4096 bytes give 100.
    return (resident * sysconf(_SC_PAGESIZE)) >> 20;
}

void FrameCounter::Bind(Binder& bind) {
    BIND_FIELDS(bind, text);
}

void FrameCounter::Show(Parts parts) {
    _parts = parts;
    ShowNow();
}

void FrameCounter::ShowNow() {
    std::string lines;
    if (_parts.rate) lines += fmt::format("{:.0f} FPS\n", _rate.rate);
    if (_parts.memory) lines += fmt::format("{} of {} MB\n", UsedMemory(), Device::Memory());
    if (_parts.device)
        lines += fmt::format("{}, {} MHz\n{}\n{} x {}", Device::SystemName(), Device::ProcessorSpeed(),
                             Device::GraphicsName(), Screen::Size().x, Screen::Size().y);
    text->SetText(lines);
}

void FrameCounter::Update() {
    if (_rate.Count()) ShowNow();
}
