#pragma once

#include <cstdint>
#include <optional>
#include <string>

#include "engine/web/Web.h"

/// One request on its way.
struct Transfer {
    std::uint64_t number = 0;
    WebRequest request;
    std::optional<std::string> form;                                   // posted when there is one
    void (*finish)(std::uint64_t number, WebAnswer answer) = nullptr;  // called on the worker's thread
};

/// Carries the requests on a thread of its own.
namespace Transfers {

void Begin(Transfer transfer);
/// Ends a transfer without an answer.
void Drop(std::uint64_t number);

}  // namespace Transfers
