/*
 * Switches single features of the player's profile on or off and tells the client of each real
 * change.
 */
#include "ivra/player/Features.h"

#include "ivra/core/Network.h"
#include "ivra/core/State.h"
#include "ivra/debug/Commands.h"
#include "ivra/player/Profile.h"

bool features::IsOn(Protocol::eTurnOnFeatureType feature) {
    return TheProfile().data.IsTurnedOn(feature);
}

void features::TurnOn(Protocol::eTurnOnFeatureType feature, bool isOn) {
    // When nothing would change, or the profile's own `TurnOn` returns false, nothing is kept or
    // sent.
    if (IsOn(feature) == isOn || !TheProfile().data.TurnOn(feature, isOn)) return;
    state::Changed();
    network::Send(Protocol::Outer::Refresh::ePacketId::N_TurnOnFeatureFlag, feature, isOn);
}

static const Command feature("feature", [](const Words& words) {
    features::TurnOn(Protocol::eTurnOnFeatureType{static_cast<std::uint8_t>(NumberAt(words, 1))}, true);
});
