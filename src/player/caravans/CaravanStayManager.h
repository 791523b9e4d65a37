#pragma once

#include <optional>

#include "common/QuenbySingleton.h"
#include "engine/core/life/Callback.h"
#include "protocol/records/bigmap/CaravanRecords.h"

/// Watches the stay station whose time is over first.
class CaravanStayManager : public QuenbySingleton<CaravanStayManager> {
public:
    /// Begins anew with the stations that the player has now.
    void checkToEnable(Callback<void()> onNextTimeoutFunc);

protected:
    void Update() override;

private:
    std::optional<Protocol::Data::sStayUnitData> _nextTimeoutData;
    Callback<void()> _onNextTimeoutFunc;
};
