#pragma once

/// Boxes that tell when another box enters or leaves them.
namespace Triggers {
/// The frame's trigger step.
void Check();
}  // namespace Triggers
