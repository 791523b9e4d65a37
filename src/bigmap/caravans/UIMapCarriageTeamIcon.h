#pragma once

#include "engine/core/Binder.h"
#include "protocol/records/bigmap/CaravanRecords.h"

class PartnerStateIcon;
class Picture;

/// One of the player's caravans in the bar beside the big map.
class UIMapCarriageTeamIcon : public Component {
public:
    /// Its number; always the same.
    std::uint8_t CaravanIndex = 0;

    void Display(const Protocol::Data::sCaravanFullData& caravan);
    void SetSelect(bool isSelect);

    void Bind(Binder& bind) override;

private:
    Ref<Picture> m_iconRawImage;
    Ref<Object> m_selectImage;
    Ref<PartnerStateIcon> m_stateIcon;
};
