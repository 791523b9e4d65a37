#pragma once

#include <optional>

#include "bigmap/caravans/UITeleportRideIcon.h"
#include "data/rows/MapRows.h"
#include "protocol/records/bigmap/CaravanRecords.h"
#include "ui/UIBase.h"
#include "ui/lists/LongList.h"

class AutoRawImage;

/// Sends a caravan to a stay station, on foot or through the air for a price. Nothing opens it yet.
class UITeleportSetting : public UIBase {
public:
    /// A station: its place on the map, its cell and its row.
    void Open(Vector3 tradePos, std::uint32_t tradeGrid, TradeBaseList tradeData);

    void OnStationBtnClicked();
    void OnTeleportBtnClicked();
    void OnCancelBtnClicked() { Close(); }
    void OnRideIconClicked(const UITeleportRideIcon& icon);

    void Bind(Binder& bind) override;

protected:
    void Init() override;
    void RegisterEvent() override;

private:
    using PartnerData = Protocol::Data::PartnerData;

    void OnScrollItemUpdated(UITeleportRideIcon& icon, const PartnerData& ride);
    void DisplaySpendTime();
    void DisplayTeleportCost();
    std::optional<Protocol::Data::sSendCaravanData> GetSendCaravanData() const;

    LongList<UITeleportRideIcon, PartnerData> m_scroll;
    Ref<Object> m_scrollItemPrototype;
    Ref<Text> m_spendTimeText, m_costText;
    Ref<AutoRawImage> m_costIconRawImage;

    std::int32_t m_nowSelectRideGroup = 0;
    Vector3 m_tradePos{0};
    std::uint32_t m_tradeGrid = 0;
    TradeBaseList m_tradeData{};
};
