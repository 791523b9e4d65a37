#pragma once

#include <string>

#include "native/IvraInterface.h"

/// The game library, found by name at run time.
namespace Ivra {

/// Loads the library and looks up every entry point. Throws `std::runtime_error` that names what is missing.
void Load(const std::string& library);

struct EntryPoints {
#define IVRA_MEMBER(Result, name, arguments) Result(*name) arguments = nullptr;
    IVRA_ENTRY_POINTS(IVRA_MEMBER)
#undef IVRA_MEMBER
};
extern const EntryPoints& Call;

}  // namespace Ivra
