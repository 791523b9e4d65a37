#pragma once

#include <cerrno>
#include <filesystem>
#include <string_view>
#include <system_error>

#include <unistd.h>

/// An open file of the system, closed at the end of its scope. Failures throw `std::system_error` with its
/// path.
struct OpenFile {
    const int number;
    const std::filesystem::path& path;

    OpenFile(int number, const std::filesystem::path& path) : number(number), path(path) {
        if (number < 0) Fail();
    }
    OpenFile(const OpenFile&) = delete;
    ~OpenFile() { close(number); }

    void Write(std::string_view bytes) const {
        while (!bytes.empty()) {
            const ssize_t written = write(number, bytes.data(), bytes.size());
            if (written < 0 && errno == EINTR) continue;
            if (written < 0) Fail();
            bytes.remove_prefix(static_cast<std::size_t>(written));
        }
    }

    [[noreturn]] void Fail() const { throw std::system_error(errno, std::generic_category(), path.string()); }
};
