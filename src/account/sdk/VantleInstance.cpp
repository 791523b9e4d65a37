/*
 * Keeps the configuration provider and the facade that is built from it on demand.
 */
#include "account/sdk/VantleInstance.h"

#include <utility>

namespace {

std::shared_ptr<JUX::JUXConfigurationProvider> provider;
std::unique_ptr<JUX::Vantle> instance;

}  // namespace

// Doesn't rebuild a facade that exists; the new provider goes to the one made after Reset.
void VantleInstance::SetConfigurationProvider(std::shared_ptr<JUX::JUXConfigurationProvider> provider) {
    ::provider = std::move(provider);
}

JUX::Vantle& VantleInstance::Get() {
    if (!provider) throw std::logic_error("the SDK has no configuration provider");
    if (!instance) instance = std::make_unique<JUX::Vantle>(provider);
    return *instance;
}

void VantleInstance::Reset(const std::string& newGameId) {
    // Empties the variable before Uninitialize runs. Without a facade nothing happens.
    if (const auto ended = std::exchange(instance, nullptr)) ended->Uninitialize(newGameId);
}
