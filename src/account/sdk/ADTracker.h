#pragma once

#include <memory>
#include <string>
#include <vector>

#include "android/Tracking.h"

/// A client that tells the makers how the game is used.
class IADTracker {
public:
    virtual ~IADTracker() = default;
    virtual void Init(const std::string& customerInfo) = 0;
    virtual void Track(const std::string& name, const TrackedValues& extraInfos) = 0;
};

/// Where installations come from.
class AppsFlyerTracker : public IADTracker {
public:
    void Init(const std::string& customerInfo) override;
    void Track(const std::string& name, const TrackedValues& extraInfos) override;
};

/// What players do. Without what it needs on the device each event is an error in the log.
class FirebaseTracker : public IADTracker {
public:
    void Init(const std::string& customerInfo) override;
    void Track(const std::string& name, const TrackedValues& extraInfos) override;

private:
    static void TrackInternal(const std::string& name, const TrackedValues& extraInfos);

    bool isAvailable = false;
};

/// Both of them. Nothing is told before the first `Init`.
class ADTracker {
public:
    /// Each start of the SDK begins so; the clients stay the same.
    void Init(const std::string& customerInfo);
    void Track(const std::string& name, const TrackedValues& extraInfos) const;

private:
    std::vector<std::unique_ptr<IADTracker>> trackers;
};
