#pragma once

/// What comes up after a login, one thing after the other: agreements to sign, then the days' gifts. There is
/// nothing yet.
class LoginEventService {
public:
    /// The next login asks again whether there is something to sign.
    static inline bool checkAgreement = false;

    /// Goes on with the next one.
    static void CheckNextStep() {}
};
