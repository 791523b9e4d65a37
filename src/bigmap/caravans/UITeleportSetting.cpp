/*
 * Lets the player choose a ride that can stay at a station and send a caravan there, either by the
 * plain request or by the flash request for a price. Open comes first: it stores the station,
 * selects the first ride and fills the time, the cost and the list. The selected partner id is the
 * shared state from which the time, the marked entry and the request are worked out. After a
 * request is sent the window closes; if no request can be built, it stays open.
 */
#include "bigmap/caravans/UITeleportSetting.h"

#include "bigmap/places/BigMapRegion.h"
#include "bigmap/trade/TradeWarService.h"
#include "data/GameDataManager.h"
#include "data/StringReader.h"
#include "data/resources/Reward.h"
#include "data/rows/ItemsRows.h"
#include "engine/core/Log.h"
#include "engine/ui/graphics/Text.h"
#include "native/Read.h"
#include "player/PlayerData.h"
#include "player/PlayerMoney.h"
#include "player/caravans/CaravanRequests.h"
#include "player/caravans/PlayerCaravans.h"
#include "player/partners/PartnerService.h"
#include "player/partners/PlayerPartners.h"
#include "session/TimeComponent.h"
#include "ui/dialog/UIHint.h"
#include "ui/dialog/UIPromptMessage.h"
#include "ui/look/AutoRawImage.h"

COMPONENT(UITeleportSetting);
COMPONENT(UITeleportRideIcon);

using Protocol::eRideState;
using Protocol::Data::PartnerData;
using Protocol::Data::sSendCaravanData;

// A ride

void UITeleportRideIcon::Bind(Binder& bind) {
    BIND_FIELDS(bind, m_iconRawImage, m_nameText, m_selectImage);
    BIND_HANDLERS(bind, OnClick);
}

void UITeleportRideIcon::Display(const PartnerData& ride) {
    // The window reads the partner id from this copy when the entry is clicked and when it
    // compares the selection.
    RideData = ride;
    const auto creature = PlayerData::Of<PartnerService>().tryGetBiologyData(ride.PartnerId);
    // Without a creature the picture and name are blanked, so the entry does not keep those of a
    // ride it showed before.
    m_iconRawImage->Reload(creature ? creature->BiologyIcon._String() : "");
    m_nameText->SetText(creature ? StringReader::GetString(creature->BiologyNameId) : "");
}

void UITeleportRideIcon::SetSelect(bool iSelect) {
    m_selectImage->SetActive(iSelect);
}

void UITeleportRideIcon::OnClick() {
    if (auto* window = object->GetAbove<UITeleportSetting>()) window->OnRideIconClicked(*this);
}

// The window

void UITeleportSetting::Bind(Binder& bind) {
    UIBase::Bind(bind);
    BIND_FIELDS(bind, m_scroll, m_scrollItemPrototype, m_spendTimeText, m_costIconRawImage, m_costText);
    BIND_HANDLERS(bind, OnStationBtnClicked, OnTeleportBtnClicked, OnCancelBtnClicked);
}

void UITeleportSetting::Init() {
    // Gives the list its prototype and the method that fills an entry, which Open relies on when
    // it shows the rides.
    m_scroll.SetUp(this, m_scrollItemPrototype, &UITeleportSetting::OnScrollItemUpdated);
}

void UITeleportSetting::RegisterEvent() {
    TimeComponent::weatherChange.Add({WhileShown(), [this] { DisplaySpendTime(); }});
}

void UITeleportSetting::Open(Vector3 tradePos, std::uint32_t tradeGrid, TradeBaseList tradeData) {
    constexpr std::int32_t noAnimal = 880030, nobodyCanGo = 810292;
    m_tradePos = tradePos;
    m_tradeGrid = tradeGrid;
    m_tradeData = tradeData;
    auto rides = TradeWarService::GetCanStayRideDatas(tradeGrid);
    // The first ride is read below, so an empty list has to end here, with a hint instead of the
    // window.
    if (rides.empty()) {
        UIHint::ShowHint(HintType::Yes, noAnimal, nobodyCanGo);
        return Close();
    }
    // The selection is set before the list is shown, because each entry is compared with it while
    // being filled. The rides are moved into the list last, once the first has been read.
    m_nowSelectRideGroup = rides.front().PartnerId;
    DisplaySpendTime();
    DisplayTeleportCost();
    m_scroll.Show(std::move(rides));
}

void UITeleportSetting::OnScrollItemUpdated(UITeleportRideIcon& icon, const PartnerData& ride) {
    icon.Display(ride);
    icon.SetSelect(ride.PartnerId == m_nowSelectRideGroup);
}

void UITeleportSetting::OnRideIconClicked(const UITeleportRideIcon& icon) {
    if (icon.RideData.PartnerId == m_nowSelectRideGroup) return;
    m_nowSelectRideGroup = icon.RideData.PartnerId;
    DisplaySpendTime();
    // Fills the entries again, so that the mark leaves the old ride and appears on the new one.
    m_scroll.Refresh();
}

/// As the dispatch window has it.
void UITeleportSetting::DisplaySpendTime() {
    // The way starts where the selected ride is, so the time has to be worked out anew for each
    // ride. If there is none, dashes are shown.
    const std::uint32_t from = TradeWarService::getRideGrid(m_nowSelectRideGroup);
    const auto area = GameDataManager::GetData<MapAreaLayout>(
        BigMapRegion::GetAreaKey(m_tradePos.x, m_tradePos.z), Key::Row, false);
    const auto terrain = GameDataManager::GetLinked<MapAreaTerrain>(area, &MapAreaLayout::AreaType, Key::Any);
    float distance = 0;
    const auto seconds =
        TradeWarService::CalculateTime(from, m_tradeGrid, m_nowSelectRideGroup, terrain, distance);
    m_spendTimeText->SetText(seconds ? TradeWarService::GetTimeFormat(static_cast<std::int32_t>(*seconds))
                                     : "--");
}

static std::vector<std::int32_t> CostOf(const TradeBaseList& station) {
    auto cost = ListOf<std::int32_t>(station.TransportCost);
    // The first number is the kind of currency, the second the amount. Resizing makes both
    // readable whatever the row holds: an empty list gives {0, 0}, {1} gives {1, 0} and {1, 50, 9}
    // gives {1, 50}.
    cost.resize(2);
    return cost;
}

void UITeleportSetting::DisplayTeleportCost() {
    constexpr std::int32_t money[] = {Reward::COIN_ITEM_PKEY, Reward::DIAMOND_ITEM_PKEY,
                                      Reward::COUPON_ITEM_PKEY};
    const auto cost = CostOf(m_tradeData);
    // The kind is a position in the table above: 1 takes the second entry. A negative kind turns
    // into a huge unsigned number, so -1 ends up with item 0 just as 3 does, without reading past
    // the table.
    const auto type = static_cast<std::size_t>(cost[0]);
    const auto item =
        GameDataManager::GetData<Itemlist>(type < std::size(money) ? money[type] : 0, Key::Full);
    m_costIconRawImage->Reload(item ? item->ItemIcon._String() : "");
    m_costText->SetText(std::to_string(cost[1]));
}

std::optional<sSendCaravanData> UITeleportSetting::GetSendCaravanData() const {
    const auto* ride = PlayerData::Of<PlayerPartners>().TryGetPartnerData(m_nowSelectRideGroup);
    if (!ride) {
        Log::Error("selected ride group not owne");
        return std::nullopt;
    }
    const auto& caravans = PlayerData::Of<PlayerCaravans>();
    // A ride already staying at a station goes on with the caravan it belongs to. Any other ride,
    // or a staying one for which no caravan is found, needs an idle caravan at home.
    const auto* own = caravans.TryGetPlayerCaravanDataByRideGroup(ride->PartnerId);
    const std::uint8_t index = ride->RideState() == eRideState::Stay && own
                                   ? own->MoveData.Idx
                                   : TradeWarService::GetIdleCaravanInHomeIndex();
    // With every caravan busy there is no number to send, and the caller gives up.
    if (index == TradeWarService::noCaravan) {
        Log::Error("No idle caravan in home to stay");
        return std::nullopt;
    }
    return sSendCaravanData{m_tradeGrid, index, ride->PartnerId, ride->Level};
}

void UITeleportSetting::OnStationBtnClicked() {
    const auto data = GetSendCaravanData();
    if (!data) return;
    ZORProtocol::Request_Q_SendCaravanStay(*data, {});
    Close();
}

void UITeleportSetting::OnTeleportBtnClicked() {
    constexpr std::int32_t notEnough = 880018;
    const auto cost = CostOf(m_tradeData);
    const auto type = static_cast<Protocol::eCurrencyType>(cost[0]);
    // The price is checked before the request is built, so a player who cannot pay gets the
    // message and the window stays open for another choice.
    if (!PlayerData::Of<PlayerMoney>().HasEnoughCurrency(type, cost[1])) {
        UIPromptMessage::CenterMsg(notEnough);
        return Log::Error("Not enough currency");
    }
    const auto data = GetSendCaravanData();
    if (!data) return;
    ZORProtocol::Request_Q_FlashCaravanStay(*data);
    Close();
}
