#pragma once

/// The server has let the player into the game.
struct OnReadyGame {};

/// The account service has answered whether there are agreements to sign. Comes once for each question; false
/// also when it gave no answer.
struct OnGetAgreementSigningResult {
    bool ShowSigningFlag = false;
};
