/*
 * Reads files in one go and replaces them through a temporary neighbour that is renamed into
 * place. OpenFile closes each descriptor and turns failures into exceptions.
 */
#include "engine/system/WholeFile.h"

#include <cerrno>
#include <system_error>

#include <fcntl.h>
#include <unistd.h>

#include "engine/system/OpenFile.h"

namespace fs = std::filesystem;

namespace WholeFile {

std::optional<std::string> Read(const fs::path& path) {
    const int number = open(path.c_str(), O_RDONLY | O_CLOEXEC);
    // Tested before OpenFile is built, because its constructor throws for a negative number.
    if (number < 0 && errno == ENOENT) return std::nullopt;
    const OpenFile file(number, path);
    std::string content;
    char part[65536];
    // Zero means the end of the file. An interrupted read simply goes round again.
    while (const ssize_t length = read(file.number, part, sizeof part)) {
        if (length < 0 && errno != EINTR) file.Fail();
        if (length > 0) content.append(part, static_cast<std::size_t>(length));
    }
    return content;
}

void Replace(const fs::path& path, std::string_view content) {
    fs::create_directories(path.parent_path());
    // Always the same name: what a killed run has left goes with the next change.
    const std::string fresh = path.string() + ".new";
    // O_EXCL below refuses a name that already exists.
    unlink(fresh.c_str());
    try {
        const OpenFile file(open(fresh.c_str(), O_WRONLY | O_CREAT | O_EXCL | O_CLOEXEC, 0600), path);
        file.Write(content);
        // The content must reach the disk before the rename, or a crash could leave the final name
        // on an incomplete file.
        if (fsync(file.number) != 0) file.Fail();
        fs::rename(fresh, path);
    } catch (...) {
        unlink(fresh.c_str());
        throw;
    }
}

fs::path AsideOf(const fs::path& path) {
    std::string aside = path.string() + ".broken";
    // symlink_status also sees a dangling link as a taken name. The second file gets ".broken2".
    for (int number = 2; fs::exists(fs::symlink_status(aside)); ++number)
        aside = path.string() + ".broken" + std::to_string(number);
    return aside;
}

}  // namespace WholeFile
