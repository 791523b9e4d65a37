/*
 * Opens the game library at run time and collects its functions by name. `Load` picks the file,
 * opens it and fills a table of function pointers, which the rest of the client uses through
 * `Call`. Until `Load` has returned, the pointers in `Call` are null, so it has to come before the
 * first call into the library.
 */
#include "native/Ivra.h"

#include <cstdlib>
#include <filesystem>
#include <stdexcept>

#include <dlfcn.h>

#include "engine/system/Paths.h"

namespace Ivra {
namespace {
EntryPoints found;
}  // namespace

// A read-only view of `found`: the pointers appear here as soon as `Load` assigns them, and other
// files can't change them.
const EntryPoints& Call = found;

void Load(const std::string& library) {
    // A folder that is already set in the environment wins. The variable is set before `dlopen`,
    // so code that runs while the library loads sees it too.
    if (!std::getenv("IVRA_DATA_FOLDER")) setenv("IVRA_DATA_FOLDER", Paths::Data().c_str(), 1);
    // A plain name means the library beside the program, if there is one.
    const auto beside = Paths::Build() / library;
    // An absolute path stays as it is, since joining a path with an absolute one gives the latter.
    // A plain name that isn't beside the program goes to the system's own search.
    const std::string file = std::filesystem::exists(beside) ? beside.string() : library;
    // `RTLD_NOW` makes an unresolved symbol fail here instead of in the middle of a frame.
    // `RTLD_NODELETE` keeps the code mapped for good, so the pointers stay valid although the
    // handle isn't kept.
    void* handle = dlopen(file.c_str(), RTLD_NOW | RTLD_LOCAL | RTLD_NODELETE);
    if (!handle) throw std::runtime_error(std::string("the game library can't be loaded: ") + dlerror());
    // The pointer type is deduced from the member that is filled. `dlsym` knows names only, so a
    // signature that differs from the library's goes unnoticed.
    const auto find = [&]<class Function>(const char* name, Function& function) {
        function = reinterpret_cast<Function>(dlsym(handle, name));
        if (!function) throw std::runtime_error("the game library " + library + " has no " + name);
    };
    // Filled apart from `found`, so a missing entry point throws before anything is published.
    EntryPoints all;
// For `NativeEnd` this becomes `find("NativeEnd", all.NativeEnd);`, so the member and the exported
// symbol share one spelling.
#define IVRA_FIND(Result, name, arguments) find(#name, all.name);
    IVRA_ENTRY_POINTS(IVRA_FIND)
#undef IVRA_FIND
    found = all;
}

}  // namespace Ivra
