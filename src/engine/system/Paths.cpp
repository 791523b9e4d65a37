/*
 * Settles where the program finds its own files and where it saves. The first call of Data picks
 * the folder given to SetData or else the usual one, creates it and tests it. From then on the
 * choice is fixed, so SetData has to come first.
 */
#include "engine/system/Paths.h"

#include <atomic>
#include <cerrno>
#include <cstdlib>
#include <stdexcept>
#include <system_error>

#include <unistd.h>

namespace fs = std::filesystem;

namespace Paths {
namespace {

// These outlive static destructors: the settings are written at the program's very end.
fs::path& chosen = *new fs::path;
std::atomic<bool> inUse = false;

fs::path UsualFolder() {
    const char* shared = std::getenv("XDG_DATA_HOME");
    // A relative or empty variable is passed over.
    if (shared && *shared == '/') return fs::path(shared) / "village";
    const char* home = std::getenv("HOME");
    if (home && *home == '/') return fs::path(home) / ".local/share/village";
    throw std::runtime_error("no home folder: name a data folder with --data");
}

fs::path Opened(const fs::path& folder) {
    std::error_code error;
    // True only for a folder made just now, so one that was there before keeps its permissions.
    if (fs::create_directories(folder, error)) fs::permissions(folder, fs::perms::owner_all);
    if (!error && access(folder.c_str(), W_OK | X_OK) != 0) error.assign(errno, std::generic_category());
    if (error) throw std::system_error(error, "nothing can be saved in " + folder.string());
    inUse = true;
    return fs::canonical(folder);
}

}  // namespace

const fs::path& Assets() {
    static const fs::path& folder = *new fs::path(ASSET_FOLDER);
    return folder;
}

const fs::path& Build() {
    static const fs::path& folder = *new fs::path(BUILD_FOLDER);
    return folder;
}

const fs::path& Data() {
    // When Opened throws, the static stays unset and the next call tries again.
    static const fs::path& folder = *new fs::path(Opened(chosen.empty() ? UsualFolder() : chosen));
    return folder;
}

void SetData(const fs::path& folder) {
    if (inUse) throw std::logic_error("the data folder is already in use");
    chosen = fs::absolute(folder);
}

}  // namespace Paths
