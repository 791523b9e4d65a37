/*
 * Declares a list entry that keeps the ride it shows and, when clicked, hands itself to the
 * UITeleportSetting window above it.
 */
#pragma once

#include "engine/core/Binder.h"
#include "protocol/records/PartnerRecords.h"

class AutoRawImage;
class Text;

/// A ride that can go to a station.
class UITeleportRideIcon : public Component {
public:
    Protocol::Data::PartnerData RideData;

    void Display(const Protocol::Data::PartnerData& ride);
    void SetSelect(bool iSelect);
    void OnClick();

    void Bind(Binder& bind) override;

private:
    Ref<AutoRawImage> m_iconRawImage;
    Ref<Text> m_nameText;
    Ref<Object> m_selectImage;
};
