#include "engine/system/Files.h"

#include <algorithm>
#include <cerrno>
#include <stdexcept>
#include <system_error>

#include <fcntl.h>
#include <stdlib.h>
#include <unistd.h>

#include "engine/system/Paths.h"

namespace fs = std::filesystem;

namespace Files {
namespace {

[[noreturn]] void Fail(const fs::path& path) {
    throw std::system_error(errno, std::generic_category(), path.string());
}

/// An open file, closed at the end of its scope.
struct OpenFile {
    const int number;
    const fs::path& path;

    OpenFile(int number, const fs::path& path) : number(number), path(path) {
        if (number < 0) Fail(path);
    }
    OpenFile(const OpenFile&) = delete;
    ~OpenFile() { close(number); }

    void Write(std::string_view bytes) const {
        while (!bytes.empty()) {
            const ssize_t written = write(number, bytes.data(), bytes.size());
            if (written < 0 && errno == EINTR) continue;
            if (written < 0) Fail(path);
            bytes.remove_prefix(static_cast<std::size_t>(written));
        }
    }
};

}  // namespace

fs::path PathOf(std::string_view name) {
    const fs::path& folder = Paths::Data();
    const fs::path path = (folder / name).lexically_normal();
    const auto [folderEnd, pathEnd] = std::mismatch(folder.begin(), folder.end(), path.begin(), path.end());
    const bool inside = folderEnd == folder.end() && pathEnd != path.end() && !pathEnd->empty();
    if (!inside || name.find('\0') != name.npos)
        throw std::invalid_argument("not a file of the data folder: " + std::string(name));
    return path;
}

std::optional<std::string> Read(std::string_view name) {
    const fs::path path = PathOf(name);
    if (!fs::exists(path)) return std::nullopt;
    const OpenFile file(open(path.c_str(), O_RDONLY | O_CLOEXEC), path);
    std::string content;
    char part[65536];
    while (const ssize_t length = read(file.number, part, sizeof part)) {
        if (length < 0 && errno != EINTR) Fail(path);
        if (length > 0) content.append(part, static_cast<std::size_t>(length));
    }
    return content;
}

void Replace(std::string_view name, std::string_view content) {
    const fs::path path = PathOf(name);
    fs::create_directories(path.parent_path());
    std::string fresh = path.string() + ".XXXXXX";
    const int number = mkostemp(fresh.data(), O_CLOEXEC);  // readable by the user alone
    try {
        const OpenFile file(number, path);
        file.Write(content);
        if (fsync(number) != 0) Fail(path);
        fs::rename(fresh, path);
    } catch (...) {
        if (number >= 0) unlink(fresh.c_str());
        throw;
    }
}

void Append(std::string_view name, std::string_view line) {
    const fs::path path = PathOf(name);
    fs::create_directories(path.parent_path());
    const OpenFile file(open(path.c_str(), O_WRONLY | O_APPEND | O_CREAT | O_CLOEXEC, 0600), path);
    file.Write(std::string(line) + '\n');
}

void Delete(std::string_view name) {
    fs::remove(PathOf(name));
}

std::string SetAside(std::string_view name) {
    std::string aside = std::string(name) + ".broken";
    for (int number = 2; fs::exists(PathOf(aside)); ++number)
        aside = std::string(name) + ".broken" + std::to_string(number);
    fs::rename(PathOf(name), PathOf(aside));
    return aside;
}

std::uint64_t Size(std::string_view name) {
    const fs::path path = PathOf(name);
    std::error_code gone;  // files may go while they are counted
    if (!fs::is_directory(path, gone)) return fs::is_regular_file(path, gone) ? fs::file_size(path) : 0;
    std::uint64_t size = 0;
    for (const fs::directory_entry& entry : fs::recursive_directory_iterator(path)) {
        if (!entry.is_regular_file(gone)) continue;
        const auto bytes = entry.file_size(gone);
        if (!gone) size += bytes;
    }
    return size;
}

}  // namespace Files
