#pragma once

#include <cstdint>

#include "protocol/ErrorId.h"

/// The server has let the player into the game.
struct OnReadyGame {};
/// What was asked for will never be answered, and what the server said may be out of date. Several signs of
/// one lost connection may each raise it.
struct OnConnectionLost {};
/// The server has refused something, for this reason.
struct OnRefused {
    Protocol::eErrorId Code{};
};
/// Another player comes in: all that was known of the one before has just been forgotten.
struct OnAnotherAccount {};
/// The loading screen begins to cover the world, or lets it be seen again.
struct OnLoadingScreen {
    bool isShown = false;
};
/// Another hour of the server's day has begun, some seconds ago: not all clients ask at once for what begins
/// with it. Without a connection both this and a new day wait until the player is in the game again.
struct OnHour {
    std::int32_t Hour = 0;
};
/// The server's date is another: what was done on the last day no longer counts. Comes at once, also without
/// a connection: a login tells what has been done since.
struct OnDayOver {};
/// A new day has begun, and whatever it brings can be asked for and shown.
struct OnNewDay {};
/// The game begins again with a connection of its own: nothing that belongs to the last one stays.
struct OnLaunch {};

/// Asks the account service whether there are agreements to sign.
struct RequestAgreementStatus {};
/// The account service has answered whether there are agreements to sign. Comes once for each question; false
/// also when it gave no answer.
struct OnGetAgreementSigningResult {
    bool ShowSigningFlag = false;
    bool IsAnswered = false;
};
