#pragma once

#include <functional>
#include <string_view>

#include "engine/system/JsonFwd.h"

/// Hands what earlier runs have written to `read`. What that throws at is no such document: the file is kept
/// under another name, and `what` is named in the log. Gives back whether all was read. Throws
/// `std::system_error` when the file is there and can't be opened.
bool ReadStored(std::string_view fileName, std::string_view what,
                const std::function<void(const Json&)>& read);
