#pragma once

#include <cstdint>

/// More land, better land, and the slots for it.
namespace getting {

/// The land is another, or a slot was opened: both editors show it, and keep what they have accepted.
void TellEditors(std::int32_t opened = -1);

}  // namespace getting
