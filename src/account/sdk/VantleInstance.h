#pragma once

#include <memory>
#include <string>

#include "sdk/core/framework/Vantle.h"
#include "sdk/core/framework/configuration/JUXConfiguration.h"

/// The game's one SDK facade; another game id gets a new one.
namespace VantleInstance {

/// Says how the next facade is configured. Before the first `Get`.
void SetConfigurationProvider(std::shared_ptr<JUX::JUXConfigurationProvider> provider);

/// Made when it is first asked for. Throws when the SDK's settings are missing.
JUX::Vantle& Get();
/// Ends it; the next `Get` makes another.
void Reset(const std::string& newGameId);

}  // namespace VantleInstance
