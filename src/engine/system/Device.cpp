/*
 * Answers questions about the machine from Linux's own files and calls, from SDL and from OpenGL,
 * mostly afresh at each call. What can't be learned comes back as an empty text, 0 or an unknown
 * value in many of the functions, so callers must expect these. The network functions share Cards,
 * which owns the list, and FindCard, which searches it. State is kept for the pretended storage,
 * the browser that stands in for the system's, and the low memory signal.
 */
#include "engine/system/Device.h"

#include <algorithm>
#include <filesystem>
#include <fstream>
#include <memory>
#include <string_view>

#include <GLES3/gl3.h>
#include <SDL.h>
#include <ifaddrs.h>
#include <net/if.h>
#include <net/if_arp.h>
#include <netpacket/packet.h>
#include <strings.h>
#include <sys/utsname.h>
#include <unistd.h>

#include "engine/core/Log.h"
#include "engine/core/time/Arrivals.h"
#include "engine/render/Screen.h"
#include "engine/system/NumberIn.h"
#include "engine/system/Paths.h"
#include "engine/system/ciphers/Crypto.h"
#include "engine/system/ciphers/ProtectedStore.h"

namespace Device {
namespace {

std::string FirstLine(const char* file) {
    std::string line;
    // Leading white space is skipped, blank lines too. A file that can't be opened leaves the line
    // empty.
    std::getline(std::ifstream(file) >> std::ws, line);
    return line;
}

/// The first network card that is up and pleases.
template <class Test>
const ifaddrs* FindCard(const ifaddrs* cards, Test test) {
    // Entries without an address are passed over, so a test may read `ifa_addr` unchecked. The
    // result points into the list and is valid only while its owner lives.
    for (const ifaddrs* card = cards; card; card = card->ifa_next)
        if (card->ifa_addr && card->ifa_flags & IFF_UP && test(*card)) return card;
    return nullptr;
}

std::unique_ptr<ifaddrs, decltype(&freeifaddrs)> Cards() {
    ifaddrs* cards = nullptr;
    // A failed call counts as an empty list, in which FindCard finds nothing.
    if (getifaddrs(&cards) != 0) cards = nullptr;
    return {cards, freeifaddrs};
}

int HearLowMemory(void*, SDL_Event* event) {
    // SDL may call a watch from another thread, so the signal isn't told here but posted to
    // Arrivals.
    if (event->type == SDL_APP_LOWMEMORY) Arrivals::Post([] { LowMemory()(); });
    return 0;
}

}  // namespace

std::string Model() {
    const std::string name = FirstLine("/sys/class/dmi/id/product_name");
    return name.empty() ? "Linux computer" : name;
}

std::string UniqueId() {
    constexpr std::string_view key = "device.id";
    std::string id = ProtectedStore::Get(key);
    // An empty value counts as no id yet; the new one is stored before anyone gets it.
    if (!id.empty()) return id;
    id = Crypto::RandomUuid();
    ProtectedStore::Set(key, id);
    return id;
}

std::string AppVersion() {
    return "1.0.0";
}

Language SystemLanguage() {
    const std::unique_ptr<SDL_Locale, decltype(&SDL_free)> locales(SDL_GetPreferredLocales(), SDL_free);
    // Only the first, most preferred locale counts. "zh" with "HK" gives traditional Chinese, "zh"
    // without a country simplified.
    if (!locales || !locales->language) return Language::Unknown;
    const std::string_view language = locales->language;
    const std::string_view country = locales->country ? locales->country : "";
    if (language == "en") return Language::English;
    if (language != "zh") return Language::Unknown;
    if (country == "TW" || country == "HK" || country == "MO") return Language::ChineseTraditional;
    return Language::ChineseSimplified;
}

std::tm LocalTime(std::int64_t utcSecond) {
    const std::time_t second = utcSecond;
    std::tm local{};
    localtime_r(&second, &local);
    return local;
}

// Below 0 nothing is pretended, so a negative number given to PretendFreeStorage brings the real
// figure back.
static int pretendedStorage = -1;
void PretendFreeStorage(int megabytes) {
    pretendedStorage = megabytes;
}
int FreeStorage() {
    if (pretendedStorage >= 0) return pretendedStorage;
    return static_cast<int>(std::filesystem::space(Paths::Data()).available >> 20);
}

int Memory() {
    // Shifting by 20 turns bytes into megabytes of 1024 * 1024: 4194304 pages of 4096 bytes give
    // 16384.
    return static_cast<int>((sysconf(_SC_PHYS_PAGES) * sysconf(_SC_PAGESIZE)) >> 20);
}

Signal<>& LowMemory() {
    static Signal<>& signal = *new Signal<>;
    // Taking it off first also keeps the watch from being added twice, however often this is
    // called.
    SDL_DelEventWatch(HearLowMemory, nullptr);  // closing the screen may have taken it off
    SDL_AddEventWatch(HearLowMemory, nullptr);
    return signal;
}

Network NetworkKind() {
    const auto cards = Cards();
    const auto isMobile = [](const ifaddrs& card) {
        const std::string_view name = card.ifa_name;
        return name.starts_with("ww") || name.starts_with("ppp") || name.starts_with("rmnet");
    };
    const auto isCable = [&](const ifaddrs& card) {
        return !(card.ifa_flags & IFF_LOOPBACK) && !isMobile(card);
    };
    // Mobile only when no other card but the loopback is up. The loopback alone still gives Local
    // below, and None needs a machine with no card up at all.
    if (!FindCard(cards.get(), isCable) && FindCard(cards.get(), isMobile)) return Network::Mobile;
    return FindCard(cards.get(), [](const ifaddrs&) { return true; }) ? Network::Local : Network::None;
}

std::string HardwareAddress() {
    const auto cards = Cards();
    // The system lists a card once for each of its addresses; only the AF_PACKET entry carries the
    // hardware address. The loopback has another hardware type and fails the test.
    const ifaddrs* found = FindCard(cards.get(), [](const ifaddrs& card) {
        return card.ifa_addr->sa_family == AF_PACKET &&
               reinterpret_cast<const sockaddr_ll*>(card.ifa_addr)->sll_hatype == ARPHRD_ETHER;
    });
    if (!found) return {};
    const auto* card = reinterpret_cast<const sockaddr_ll*>(found->ifa_addr);
    std::string text = Crypto::ToHex({reinterpret_cast<const char*>(card->sll_addr), card->sll_halen});
    std::transform(text.begin(), text.end(), text.begin(),
                   [](char digit) { return digit >= 'a' ? static_cast<char>(digit - 'a' + 'A') : digit; });
    return text;
}

int ProcessorSpeed() {
    // The file tells kilohertz: 4200000 becomes 4200. Without it, the first "cpu MHz" line is
    // taken, whose number follows the last space.
    const std::string highest = FirstLine("/sys/devices/system/cpu/cpu0/cpufreq/cpuinfo_max_freq");
    if (const auto kilohertz = NumberIn<int>(highest)) return *kilohertz / 1000;
    std::ifstream about("/proc/cpuinfo");
    for (std::string line; std::getline(about, line);)
        if (line.starts_with("cpu MHz"))
            return static_cast<int>(NumberIn<double>(line.substr(line.rfind(' ') + 1)).value_or(0));
    return 0;
}

std::string SystemName() {
    utsname system{};
    uname(&system);
    return std::string(system.sysname) + " " + system.release + " (" + system.machine + ")";
}

std::string GraphicsName() {
    // OpenGL can only be asked while a context is current on this thread.
    if (!SDL_GL_GetCurrentContext()) return {};
    const auto* name = reinterpret_cast<const char*>(glGetString(GL_RENDERER));
    return name ? name : "";
}

bool IsHandheld() {
    return false;
}

Orientation ScreenOrientation() {
    return Orientation::LandscapeLeft;
}

Rect SafeArea() {
    const Vector2 size = Screen::Size();
    return {0, 0, size.x, size.y};
}

std::string Clipboard() {
    // SDL allocates the text, so it must go back through SDL_free once it has been copied.
    const std::unique_ptr<char, decltype(&SDL_free)> text(SDL_GetClipboardText(), SDL_free);
    return text ? text.get() : "";
}

void SetClipboard(const std::string& text) {
    if (SDL_SetClipboardText(text.c_str()) != 0)
        Log::Warning("the clipboard took nothing: {}", SDL_GetError());
}

static std::function<void(const std::string&)> ownBrowser;

void SetBrowser(std::function<void(const std::string&)> browser) {
    ownBrowser = std::move(browser);
}

bool OpenAddress(const std::string& address) {
    const auto begins = [&](std::string_view scheme) {
        return strncasecmp(address.c_str(), scheme.data(), scheme.size()) == 0;
    };
    if (!begins("http://") && !begins("https://")) {
        Log::Warning("only web pages are opened in the browser");
        return false;
    }
    // Comes after the check, so a browser set here also gets web addresses only.
    if (ownBrowser) {
        ownBrowser(address);
        return true;
    }
    if (SDL_OpenURL(address.c_str()) == 0) return true;  // runs the browser directly, without a shell
    Log::Warning("no browser could be opened: {}", SDL_GetError());
    return false;
}

}  // namespace Device
