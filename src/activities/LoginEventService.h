#pragma once

/// The daily and the personal check-in.
class LoginEventService {
public:
    /// None until the player is in the village.
    static LoginEventService* Instance() { return instance; }

    /// Done for today.
    static bool IsDailyFinish() { return isDailyFinished; }
    /// Done for every day up to today.
    bool IsPersonalCanCheckFinish() const { return isPersonalFinished; }

    static inline LoginEventService* instance = nullptr;
    static inline bool isDailyFinished = false;
    bool isPersonalFinished = false;
};
