#pragma once

#include "engine/core/Component.h"
#include "protocol/enums/PlayerEnums.h"

/// What comes up after a login, one thing after the other: agreements to sign, then the days' gifts, which
/// don't exist yet. It comes and goes with the village; lessons go first.
class LoginEventService : public Component {
public:
    /// None until the player is in the village.
    static LoginEventService* Instance() { return instance; }

    /// This login hasn't asked yet whether there is something to sign.
    static inline bool checkAgreement = true;

    /// Begins what is due next. Whoever ends a step calls it. Nothing happens outside of the village.
    static void CheckNextStep();

    /// The server turns a feature on or off.
    static void SetFlag(Protocol::eTurnOnFeatureType flagType, bool value);
    static bool CheckFlag(Protocol::eTurnOnFeatureType flagType);

    // The days' gifts

    /// Taken for today.
    static bool IsDailyFinish() { return isDailyFinished; }
    /// Taken for every day that there is.
    static bool IsPersonalFinish() { return true; }
    /// Taken for every day up to today.
    static bool IsPersonalCanCheckFinish() { return true; }

    /// A day that was missed, counted from 0, which an advert makes up for; -1 for none.
    static inline std::int32_t expireDayPos = -1;
    static void Q_PersonalMakeUp(std::uint32_t MakeUpPosition);

    static inline bool isDailyFinished = true;

protected:
    void Created() override;
    void Start() override { CheckNextStep(); }
    void Update() override;

private:
    static inline Ref<LoginEventService> instance;

    bool _delayCheckFlag = false;  // a lesson is under way
};
