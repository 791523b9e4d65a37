#pragma once

/// Tells the makers of exceptions and of lacking memory.
namespace TroubleReports {
/// Once is enough: a later call does nothing.
void Begin();
}  // namespace TroubleReports
