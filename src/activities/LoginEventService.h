#pragma once

#include "engine/core/Component.h"
#include "protocol/enums/PlayerEnums.h"

/// What comes up after a login, one thing after the other: agreements to sign, then the gifts of the day
/// (`checkin/PlayerCheckIns.h`). It comes and goes with the village; lessons go first.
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

    /// When the next day begins for the gifts: at 5 o'clock UTC, whatever the server's day is. Seconds since
    /// 1970.
    static std::int64_t NextDay(std::int64_t now);

protected:
    void Created() override;
    void Start() override { CheckNextStep(); }
    void Update() override;

private:
    static inline Ref<LoginEventService> instance;

    bool _delayCheckFlag = false;          // a lesson is under way, or the store is open
    std::int64_t nextClientCheckTime = 0;  // by the device's clock
};
