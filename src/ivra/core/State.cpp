#include "ivra/core/State.h"

#include <algorithm>
#include <chrono>
#include <cstdlib>
#include <exception>
#include <future>
#include <limits>
#include <utility>
#include <vector>

#include "engine/system/Json.h"
#include "engine/system/WholeFile.h"
#include "ivra/core/Library.h"
#include "ivra/core/Twin.h"

namespace state {
namespace {

struct Saved {
    std::string name;
    std::function<Json()> save;
    std::function<void(const Json&)> load;
};
auto& Parts() {
    static std::vector<Saved> parts;
    return parts;
}

constexpr double never = std::numeric_limits<double>::infinity(), soon = 2, nowAndThen = 30;

std::uint64_t account = 0;
bool newcomer = false;
double writeAt = never;  // seconds of the library's time
bool writesBeside = std::getenv("IVRA_SAVES_BESIDE") != nullptr;
std::future<void> writing;

std::filesystem::path FileOf(std::uint64_t account) {
    return Folder() / ("player-" + std::to_string(account) + ".json");
}

/// Null when it isn't what was once written.
Json Understand(const std::string& text) {
    try {
        Json all = ParseJson(text);
        if (all.is_object()) return all;
    } catch (const std::exception&) {
    }
    return nullptr;
}

/// False when the part had to begin anew.
bool Load(const Saved& part, const Json& saved) {
    try {
        part.load(saved);
        // One that was stored as another kind of value may have been passed over without a word.
        const Json now = part.save();
        const bool isNumber = saved.is_number() && now.is_number();  // with a sign or without
        if (saved.is_null() || saved.type() == now.type() || isNumber) return true;
    } catch (const std::exception& error) {
        library::Write(library::LogLevel::Error, part.name + ": " + error.what());
    }
    part.load(Json());
    return false;
}

/// The player shall not go on for an hour that is lost then: they read it at once, and each minute.
void TellUnsaved() {
    constexpr std::int32_t text = 1750021;
    static double next = 0;
    const Twin* windows = FindTwin("UIManagerC");
    if (!windows || library::Seconds() < next) return;
    next = library::Seconds() + 60;
    windows->Call("CenterMsgByPkey", text);
}

void OrTell(const std::function<void()>& work) {
    try {
        work();
    } catch (const std::exception&) {
        TellUnsaved();
        throw;
    }
}

/// Takes what there is now. The rest is done by `where`.
void Begin(std::launch where) {
    Json all = Json::object();
    for (const Saved& part : Parts())
        all[part.name] = part.save();
    writing = std::async(where, [file = FileOf(account), all = std::move(all)] {
        // A name may end within a letter.
        WholeFile::Replace(file, all.dump(1, '\t', false, Json::error_handler_t::replace) + '\n');
    });
    writeAt = never;  // a thread that can't begin leaves it to be done
}

/// Waits for what is being written. When that fails, it is still to be done.
void End() {
    if (!writing.valid()) return;
    try {
        writing.get();
    } catch (...) {
        writeAt = std::min(writeAt, library::Seconds() + soon);
        throw;
    }
}

}  // namespace

Part::Part(std::string name, std::function<Json()> save, std::function<void(const Json&)> load,
           bool isFirst) {
    Parts().insert(isFirst ? Parts().begin() : Parts().end(),
                   {std::move(name), std::move(save), std::move(load)});
}

std::filesystem::path Folder() {
    const char* folder = std::getenv("IVRA_DATA_FOLDER");  // set by the client that starts the library
    return folder ? folder : ".";
}

void Open(std::uint64_t newAccount, bool isReady, bool forget) {
    Save();
    account = 0;  // nothing is written until this one is known
    const auto file = FileOf(newAccount);
    const auto text = WholeFile::Read(file);
    const bool isKnown = text && !forget;
    const Json all = isKnown ? Understand(*text) : Json();
    const auto aside = WholeFile::AsideOf(file);
    if (isKnown && all.is_null()) {
        std::filesystem::rename(file, aside);
        library::Write(library::LogLevel::Error,
                       "the player's file is broken; it was put aside as " + aside.string());
    }

    account = newAccount;
    newcomer = !isKnown && !isReady;
    bool isWhole = true;
    for (const Saved& part : Parts())
        isWhole &= Load(part, all.is_object() && all.contains(part.name) ? all[part.name] : Json());
    if (isWhole) return;
    account = 0;  // nor before the copy is there
    WholeFile::Replace(aside, *text);
    account = newAccount;
    Changed();
    library::Write(library::LogLevel::Error,
                   "a part of the player's file is broken; a copy was kept as " + aside.string());
}

bool IsNewcomer() {
    return newcomer;
}

std::uint64_t Account() {
    return account;
}

void Changed() {
    writeAt = std::min(writeAt, library::Seconds());
}
void ChangedALittle() {
    writeAt = std::min(writeAt, library::Seconds() + nowAndThen);
}

void SaveBeside(bool beside) {
    writesBeside = beside;
}

void BeginSaving() {
    if (library::Seconds() < writeAt || account == 0) return;
    writeAt = library::Seconds() + soon;  // when it fails now
    OrTell([] { Begin(writesBeside ? std::launch::async : std::launch::deferred); });
}

bool IsSaving() {
    return writing.valid() && writing.wait_for(std::chrono::seconds(0)) == std::future_status::timeout;
}

void EndSaving() {
    OrTell(End);
}

void Save() {
    try {
        End();
    } catch (const std::exception&) {  // it is tried again now
    }
    if (writeAt == never || account == 0) return;
    Begin(std::launch::deferred);
    End();
}

}  // namespace state
