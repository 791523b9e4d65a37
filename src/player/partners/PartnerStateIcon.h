#pragma once

#include "engine/core/Binder.h"
#include "protocol/enums/PartnerType.h"
#include "protocol/records/bigmap/CaravanRecords.h"

class AutoRawImage;

/// Shows what one of the player's rides is doing, or a caravan: under way, home with a reward, at a station.
/// Use it as `"template": "widgets/PartnerStateIcon"`.
class PartnerStateIcon : public Component {
public:
    /// Nothing is shown for one that the player hasn't got, or that rests.
    void setPlayerPartnerData(PartnerType type, std::int32_t partnerId);
    void setCaravanData(const Protocol::Data::sCaravanMoveData& data, std::uint32_t playerCaravanStayGrid);

    void Bind(Binder& bind) override;

private:
    /// The picture of an address; none below 1.
    void deploy(std::int32_t addressPKey, bool showFx);

    Ref<AutoRawImage> _iconState;
    Ref<Object> _iconStateRewardFxGo;
};
