/*
 * Reads and changes files of the data folder by name. Each function first sends its name through
 * PathOf, which throws before the disk is touched if the name leads elsewhere. Whole reads and
 * replacements are left to WholeFile, while Append opens the file itself.
 */
#include "engine/system/Files.h"

#include <algorithm>
#include <stdexcept>
#include <system_error>

#include <fcntl.h>

#include "engine/system/OpenFile.h"
#include "engine/system/Paths.h"
#include "engine/system/WholeFile.h"

namespace fs = std::filesystem;

namespace Files {

fs::path PathOf(std::string_view name) {
    const fs::path& folder = Paths::Data();
    const fs::path path = (folder / name).lexically_normal();
    // Compares whole path parts: in /d/app, "../x" becomes /d/x and differs before the folder
    // ends. The folder itself is refused too, as nothing, or only an empty part, follows it.
    const auto [folderEnd, pathEnd] = std::mismatch(folder.begin(), folder.end(), path.begin(), path.end());
    const bool inside = folderEnd == folder.end() && pathEnd != path.end() && !pathEnd->empty();
    if (!inside || name.find('\0') != name.npos)
        throw std::invalid_argument("not a file of the data folder: " + std::string(name));
    return path;
}

std::optional<std::string> Read(std::string_view name) {
    return WholeFile::Read(PathOf(name));
}

void Replace(std::string_view name, std::string_view content) {
    WholeFile::Replace(PathOf(name), content);
}

void Append(std::string_view name, std::string_view line) {
    const fs::path path = PathOf(name);
    fs::create_directories(path.parent_path());
    const OpenFile file(open(path.c_str(), O_WRONLY | O_APPEND | O_CREAT | O_CLOEXEC, 0600), path);
    // Text and line end go out in one Write, and O_APPEND puts them at the file's current end.
    file.Write(std::string(line) + '\n');
}

void Delete(std::string_view name) {
    fs::remove(PathOf(name));
}

std::string SetAside(std::string_view name) {
    const fs::path path = PathOf(name), aside = WholeFile::AsideOf(path);
    fs::rename(path, aside);
    // The new name is relative to the data folder, so the other functions here accept it.
    return aside.lexically_relative(Paths::Data()).string();
}

std::uint64_t Size(std::string_view name) {
    const fs::path path = PathOf(name);
    std::error_code gone;  // files may go while they are counted
    if (!fs::is_directory(path, gone)) return fs::is_regular_file(path, gone) ? fs::file_size(path) : 0;
    std::uint64_t size = 0;
    for (const fs::directory_entry& entry : fs::recursive_directory_iterator(path)) {
        if (!entry.is_regular_file(gone)) continue;
        const auto bytes = entry.file_size(gone);
        // A file that went since it was listed sets the error and adds nothing.
        if (!gone) size += bytes;
    }
    return size;
}

}  // namespace Files
