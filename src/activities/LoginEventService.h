#pragma once

#include "protocol/enums/PlayerEnums.h"

/// What comes up after a login, one thing after the other: agreements to sign, then the days' gifts. There is
/// nothing yet.
class LoginEventService {
public:
    /// The next login asks again whether there is something to sign.
    static inline bool checkAgreement = false;

    /// Goes on with the next one.
    static void CheckNextStep() {}

    /// The server turns a feature on or off.
    static void SetFlag(Protocol::eTurnOnFeatureType flagType, bool value);
    static bool CheckFlag(Protocol::eTurnOnFeatureType flagType);

    // The days' gifts

    /// None until the player is in the village.
    static LoginEventService* Instance() { return instance; }
    /// Taken for today.
    static bool IsDailyFinish() { return isDailyFinished; }
    /// Taken for every day that there is.
    static bool IsPersonalFinish() { return true; }
    /// Taken for every day up to today.
    bool IsPersonalCanCheckFinish() const { return isPersonalFinished; }

    /// A day that was missed, counted from 0, which an advert makes up for; -1 for none.
    static inline std::int32_t expireDayPos = -1;
    static void Q_PersonalMakeUp(std::uint32_t MakeUpPosition);

    static inline LoginEventService* instance = nullptr;
    static inline bool isDailyFinished = false;
    bool isPersonalFinished = false;
};
