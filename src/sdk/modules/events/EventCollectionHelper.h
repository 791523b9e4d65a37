#pragma once

/// Prepares the SDK's event collection with the game's two streams.
namespace EventCollectionHelper {

inline void Init() {}

}  // namespace EventCollectionHelper
