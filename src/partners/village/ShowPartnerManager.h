#pragma once

#include <map>
#include <span>
#include <vector>

#include "common/QuenbySingleton.h"
#include "engine/core/time/Timers.h"
#include "protocol/records/PartnerRecords.h"

/// Shows the partners that have settled in the village where the player is: one more every three seconds, up
/// to ten. When one leaves, the next in the list takes its place.
class ShowPartnerManager : public QuenbySingleton<ShowPartnerManager> {
public:
    using ePartnerUpdate = Protocol::ePartnerUpdate;
    using ColonizerData = Protocol::Data::ColonizerData;

    /// More of them.
    void InitShowPartners(std::span<const ColonizerData> datas);
    /// One comes or goes. `autoCheckShowNext` fills the free places at once.
    void setShowPartner(ePartnerUpdate type, const ColonizerData& data, bool autoCheckShowNext);
    /// The player leaves the village.
    void clear();

    void Init() override { SetOn(false); }

protected:
    void Update() override;

private:
    /// There is room for no more, or nobody is left to be shown.
    bool showingMaxCount() const;
    void showNextPartner(bool toMaxCount);
    void showPartners(bool toMaxCount);
    void hidePartner(std::int32_t partnerId);
    /// The one after which the next is looked for.
    void StepBackFrom(std::size_t index);

    static constexpr float AutoCheckShowSec = 3;
    static constexpr std::int32_t nobody = -1;

    std::vector<ColonizerData> _setShowPartnerData;         // the oldest first
    std::map<std::int32_t, std::int32_t> _showingPartners;  // creatures by partner id
    std::int32_t _lastShowingPartnerId = nobody;
    float _checkShowTimer = 0;
    DelayedCall _first;
};
