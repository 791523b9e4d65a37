#pragma once

/// More land, better land, and the slots for it.
namespace getting {

/// The land is another: both editors begin anew.
void TellEditors();

}  // namespace getting
