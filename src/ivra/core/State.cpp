#include "ivra/core/State.h"

#include <cstdlib>
#include <fstream>
#include <vector>

#include <nlohmann/json.hpp>

#include "ivra/core/Library.h"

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

std::uint64_t account = 0;
bool newcomer = false;
double dirtySince = -1;  // seconds of the library's time; negative: nothing to write

std::filesystem::path File() {
    return Folder() / ("player-" + std::to_string(account) + ".json");
}

Json Read() {
    std::ifstream file(File());
    if (!file) return nullptr;
    Json all = Json::parse(file, nullptr, false);
    if (!all.is_discarded()) return all;
    const auto aside = File().string() + ".broken";
    std::filesystem::rename(File(), aside);
    library::Write(library::LogLevel::Error, "the player's file is broken; it was put aside as " + aside);
    return nullptr;
}

[[maybe_unused]] const bool registered = [] {
    library::EachUpdate([](double) {
        if (dirtySince >= 0 && library::Seconds() - dirtySince > 2) Save();
    });
    library::AtExit(Save);
    return true;
}();

}  // namespace

Part::Part(std::string name, std::function<Json()> save, std::function<void(const Json&)> load) {
    Parts().push_back({std::move(name), std::move(save), std::move(load)});
}

std::filesystem::path Folder() {
    const char* folder = std::getenv("IVRA_DATA_FOLDER");  // set by the client that starts the library
    return folder ? folder : ".";
}

void Open(std::uint64_t newAccount, bool isNewcomer) {
    Save();
    account = newAccount;
    newcomer = isNewcomer;
    const Json all = isNewcomer ? Json() : Read();
    for (const Saved& part : Parts())
        part.load(all.is_object() && all.contains(part.name) ? all[part.name] : Json());
}

bool IsNewcomer() {
    return newcomer;
}

std::uint64_t Account() {
    return account;
}

void Changed() {
    if (dirtySince < 0) dirtySince = library::Seconds();
}

void Save() {
    if (dirtySince < 0 || account == 0) return;
    dirtySince = -1;
    Json all = Json::object();
    for (const Saved& part : Parts())
        all[part.name] = part.save();
    const auto file = File();
    const auto fresh = file.string() + ".new";
    {
        std::ofstream stream(fresh);
        stream << all.dump(1, '\t') << '\n';
        if (!stream.flush()) return library::Write(library::LogLevel::Error, "can't write " + fresh);
    }
    std::error_code error;
    std::filesystem::rename(fresh, file, error);
    if (error)
        library::Write(library::LogLevel::Error, "can't replace " + file.string() + ": " + error.message());
}

}  // namespace state
