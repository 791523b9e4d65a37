/*
 * Opens a shared library at construction, hands out addresses from it and closes it at
 * destruction.
 */
#include "engine/system/Library.h"

#include <filesystem>
#include <stdexcept>

#include <dlfcn.h>

#include "engine/system/Paths.h"

Library::Library(const std::string& nameOrPath) : _file(nameOrPath) {
    if (_file.find('/') == _file.npos) {
        // "ivra" becomes "libivra.so".
        if (_file.find(".so") == _file.npos) _file = "lib" + _file + ".so";
        // Without a match here the bare name stays, and dlopen searches the system's folders.
        const auto beside = Paths::Build() / _file;
        if (std::filesystem::exists(beside)) _file = beside;
    }
    _handle = dlopen(_file.c_str(), RTLD_NOW | RTLD_LOCAL);
    if (!_handle) throw std::runtime_error(std::string("can't open the library: ") + dlerror());
}

Library::~Library() {
    // Addresses from FindAddress are invalid from here on.
    dlclose(_handle);
}

void* Library::FindAddress(const char* name) const {
    void* address = dlsym(_handle, name);
    if (!address) throw std::runtime_error(_file + " has no function " + name);
    return address;
}
