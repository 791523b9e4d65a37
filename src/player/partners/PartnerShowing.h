#pragma once

#include <cstdint>
#include <memory>
#include <optional>
#include <set>
#include <span>
#include <utility>
#include <vector>

#include "engine/core/life/Signal.h"
#include "protocol/records/PartnerRecords.h"

class ScreenLock;

/// Which partners have settled in the player's own village, and what the partner window changes about that
/// and about the saddled ride: `PlayerData::Of<PartnerShowing>()`. The changes are sent when the window
/// closes
/// (`partners/PartnerShowProcess.h`).
class PartnerShowing {
public:
    /// As many as may settle.
    static constexpr int MaxShowingPartnerCount = 10;

    // What the server says

    /// All of them anew.
    void initPartnerShowingDatas(std::span<const Protocol::Data::ColonizerData> datas);
    void updatePartnerShowingData(Protocol::ePartnerUpdate type, const Protocol::Data::ColonizerData& data);
    Signal<> OnUpdatePartnerShowingEvent;

    // With the window's changes

    bool checkPartnerShowing(std::int32_t partnerId) const;
    int partnerShowingCount() const;
    bool CheckRideEquipedInUIPartner(std::int32_t rideGroup) const { return CacheRidePartner() == rideGroup; }

    // The changes themselves

    /// The window opens: there are none yet.
    void initPartnerShowCache();
    void addPartnerShowCache(std::int32_t partnerId, bool show);

    /// From the window's opening until all is sent, the ride that is chosen there; 0 for none. Otherwise the
    /// saddled one, and writing does nothing.
    std::int32_t CacheRidePartner() const;
    void SetCacheRidePartner(std::int32_t partnerId);
    bool enabledCatchRidePartner() const { return _cacheRidePartner.has_value(); }
    Signal<> OnChangeCacheRidePartnerEvent;

    // For those who send them

    /// Partners that are to settle or to leave, in the order in which they were first changed.
    std::vector<std::pair<std::int32_t, bool>> partnerShowCache;
    void dropUnchanged();
    void forgetCacheRidePartner() { _cacheRidePartner.reset(); }
    /// The ride that was asked for, until the answer.
    std::optional<std::int32_t> saddling;
    /// There while they are being sent.
    std::shared_ptr<ScreenLock> sending;

private:
    std::set<std::int32_t> _partnerShowing;
    std::optional<std::int32_t> _cacheRidePartner;
};
