/*
 * Fills a panel about one focused caravan: its target, the time left and its owner. Both kinds of
 * tap end in Focus, which stores the caravan and shows the panel only if Display finds something
 * to tell. The player's own caravan is read again from PlayerCaravans on updates, while another
 * player's stays as it was when tapped. The target's name and a foreign owner's details can come
 * later, so each answer is tied to the question or owner it belongs to.
 */
#include "bigmap/caravans/UIMapCarriageTime.h"

#include "bigmap/caravans/CaravanPanels.h"
#include "bigmap/places/BigMapRegion.h"
#include "bigmap/trade/MapTradeDataManager.h"
#include "bigmap/trade/TradeWarService.h"
#include "bigmap/windows/UIBigMapTouch.h"
#include "data/StringReader.h"
#include "engine/core/Log.h"
#include "engine/ui/graphics/Text.h"
#include "events/BigMapEvents.h"
#include "events/SocialEvents.h"
#include "player/PlayerData.h"
#include "player/PlayerProfile.h"
#include "player/caravans/PlayerCaravans.h"
#include "player/cards/MeishiRequests.h"
#include "player/cards/ProfilePicture.h"
#include "player/guild/GuildData.h"
#include "player/partners/PartnerService.h"
#include "player/partners/PartnerStateIcon.h"
#include "ui/look/AutoRawImage.h"

COMPONENT(UIMapCarriageTime);

using Protocol::eBigMapCaravanState;
using Protocol::Data::sCaravanMoveData;

void UIMapCarriageTime::Bind(Binder& bind) {
    UIBase::Bind(bind);
    BIND_FIELDS(bind, m_mainObj, m_rideIconRawImage, m_stateIcon, m_tradeNameText, m_coordinateText,
                m_playerIconRawImage, m_playerNameText, m_playerGuildText, m_timeObj, m_timeText,
                m_goHomeBtn);
    BIND_HANDLERS(bind, onClickBtn_goHome, onClickBtn_tradePos);
}

void UIMapCarriageTime::RegisterEvent() {
    Listen(&UIMapCarriageTime::HandleCaravanUpdated);
    Listen<OnGetCaravanSucceed>(&UIMapCarriageTime::Renew);
    Listen<RequestUnFocusCaravan>(&UIMapCarriageTime::Hide);
    Listen(&UIMapCarriageTime::HandleCaravanModelClicked);
    Listen(&UIMapCarriageTime::HandleCaravanTeamIconClicked);
    Listen(&UIMapCarriageTime::HandleGetMeishi);
}

// Which one

void UIMapCarriageTime::HandleCaravanModelClicked(const OnCaravanModelClicked& e) {
    // The movement data comes with the event, so a caravan that is not among the player's own can
    // be shown as well.
    Focus(e.CaravanIndex, e.CaravanMoveData.Owner == OwnId(), e.CaravanMoveData);
}

void UIMapCarriageTime::HandleCaravanTeamIconClicked(const OnCaravanTeamIconClicked& e) {
    const auto caravan = PlayerData::Of<PlayerCaravans>().GetPlayerCaravanDataByIndex(e.CaravanIndex);
    Focus(e.CaravanIndex, true, caravan.MoveData);
}

void UIMapCarriageTime::Focus(int caravanIndex, bool isSelf, const sCaravanMoveData& caravan) {
    // Display reads all three fields, so they are set before it runs. If it returns false, Hide
    // resets the ownership and the number.
    m_isSelf = isSelf;
    m_focusCaravanIndex = caravanIndex;
    m_caravanMoveData = caravan;
    if (!Display()) return Hide();
    UIBigMapTouch::LeavePlace();
    m_mainObj->SetActive(true);
}

void UIMapCarriageTime::HandleCaravanUpdated(const OnCaravanUpdated& e) {
    if (m_focusCaravanIndex == e.CaravanIndex) Renew();
}

void UIMapCarriageTime::Renew() {
    // Another player's caravan may carry the same number as one of the player's own, and must not
    // be overwritten with that one's data. After Hide this is false as well, so no lookup is made
    // with -1.
    if (!m_isSelf) return;
    const auto& caravans = PlayerData::Of<PlayerCaravans>();
    m_caravanMoveData = caravans.GetPlayerCaravanDataByIndex(m_focusCaravanIndex).MoveData;
    // Raising the event instead of calling Hide also lets UIMapCarriage clear its selected icon;
    // Hide listens to the same event.
    if (!Display()) ZOREvent::Raise(RequestUnFocusCaravan{});  // it has come home
}

void UIMapCarriageTime::Hide() {
    m_isSelf = m_isGoHome = false;
    m_focusCaravanIndex = -1;
    _asking.reset();
    m_mainObj->SetActive(false);
}

// What it tells

bool UIMapCarriageTime::Display() {
    std::uint32_t target = 0;
    _asking.reset();
    // FindTarget does not reset this for each state, so a caravan that went from Back to Leave
    // would still be named as going to the village.
    m_isGoHome = false;
    if (!FindTarget(target)) return false;
    DisplayTarget(target);
    const auto creature = PlayerData::Of<PartnerService>().tryGetBiologyData(m_caravanMoveData.PartnerId);
    m_rideIconRawImage->Reload(creature ? creature->BiologyIcon._String() : "");
    // Blanks the owner first, so that the former caravan's owner is not seen while the answer for
    // a new one is awaited.
    DisplayOwnerInfo("", -1, "");
    if (m_isSelf) {
        const auto& profile = PlayerData::Of<PlayerProfile>();
        DisplayOwnerInfo(profile.looks.RoleName, profile.data.PKeyProfile,
                         PlayerData::Of<GuildData>().PlayerGuild.GuildName);
    } else {
        SendServerToGetGeneric(eMeishiGenericType::GetMeishi, {m_caravanMoveData.Owner});
    }
    return true;
}

bool UIMapCarriageTime::FindTarget(std::uint32_t& grid) {
    const auto* own = PlayerData::Of<PlayerCaravans>().TryGetPlayerCaravanDataByIndex(m_focusCaravanIndex);
    // From here on `own` is used only if m_isSelf is set. For a foreign caravan the lookup may
    // find one of the player's own with the same number, which is ignored.
    if (m_isSelf && !own) return false;
    const std::uint32_t stay = m_isSelf ? own->StayGrid : 0;
    m_stateIcon->setCaravanData(m_caravanMoveData, stay);
    grid = m_caravanMoveData.EndGrid;
    bool isResting = false;
    switch (m_caravanMoveData.CaravanState) {
        case eBigMapCaravanState::Idle:
            // With the village on cell 500, an own idle caravan on 500 is at home and there is
            // nothing to tell. On 730 it rests at a station: the target becomes 730, the time is
            // hidden and the button to call it home appears. A foreign idle caravan is never told
            // of.
            m_isGoHome = m_isSelf && stay == TradeWarService::VillageGrid();
            if (!m_isSelf || m_isGoHome) return false;
            grid = stay;
            isResting = true;
            break;
        case eBigMapCaravanState::Back:
            m_isGoHome = true;
            break;
        case eBigMapCaravanState::Leave:
        case eBigMapCaravanState::ToStay:
            break;
        // A finished trade has no target any more, so the caller closes the panel.
        case eBigMapCaravanState::Success:
        case eBigMapCaravanState::Fail:
            return false;
        default:
            Log::Error("例外的狀態：{}", static_cast<int>(m_caravanMoveData.CaravanState));
            return false;
    }
    m_timeObj->SetActive(!isResting);
    m_goHomeBtn->SetActive(isResting);
    return true;
}

void UIMapCarriageTime::DisplayTarget(std::uint32_t grid) {
    constexpr std::int32_t village = 1810204;
    m_tradePos = BigMapRegion::UnitGridToPos(grid, 0);
    m_coordinateText->SetText(CaravanPanels::Coordinates(m_tradePos));
    // Any other target has no name until AskForTarget gets its answer.
    m_tradeNameText->SetText(m_isGoHome ? StringReader::GetString(village) : "");
    if (!m_isGoHome) AskForTarget();
}

void UIMapCarriageTime::AskForTarget() {
    const BigMapRegion* region = BigMapRegion::FindRegion(m_tradePos.x, m_tradePos.z);
    // Outside any region the name stays empty, but the coordinates are already shown.
    if (!region) return;
    const auto show = [this](const MapTradeDataManager::Data& place) {
        constexpr std::int32_t village = 1810204;
        if (place && place->tradeBaseData)
            return m_tradeNameText->SetText(StringReader::GetLevel(place->tradeBaseData->EnterLevel) + " " +
                                            StringReader::GetString(place->tradeBaseData->Tradebasetitle));
        // Only ToStay can lead to either a station or the village, so only there does a missing
        // place mean the village. In other states the name stays empty.
        if (m_caravanMoveData.CaravanState != eBigMapCaravanState::ToStay)
            return Log::Error("非 ToStay 狀態卻沒拿到據點資料！");
        Log::Warning("ToStay 狀態無法判斷出是到驛站還是村莊，所以沒拿到資料的都當村莊");
        m_isGoHome = true;
        m_tradeNameText->SetText(StringReader::GetString(village));
    };
    // The new object has to exist before its address is handed over with the callback, and it
    // takes the place of the earlier question.
    _asking.emplace();
    PlayerData::Of<MapTradeDataManager>().getTradeData(m_tradePos, region->nID, false, {&*_asking, show});
}

void UIMapCarriageTime::DisplayOwnerInfo(const std::string& roleName, std::int32_t pKeyProfile,
                                         const std::string& guildName) {
    m_playerNameText->SetText(roleName);
    m_playerGuildText->SetText(guildName);
    // A negative key stands for no picture and gives an empty path.
    m_playerIconRawImage->Reload(pKeyProfile < 0 ? "" : AddressOfProfile(pKeyProfile));
}

void UIMapCarriageTime::HandleGetMeishi(const OnGetMeishi& e) {
    // The answer may come after the panel was closed or moved on. If player 71 was asked for and a
    // caravan of player 85 is now in focus, the answer for 71 is dropped.
    if (m_focusCaravanIndex < 0 || m_isSelf || e.Meishi.PlayerId != m_caravanMoveData.Owner) return;
    DisplayOwnerInfo(e.Meishi.RoleName, e.Meishi.PKeyProfile, e.Meishi.GuildName);
}

void UIMapCarriageTime::LateUpdate() {
    // The time object is hidden for a resting caravan, which has no time left to count.
    if (m_focusCaravanIndex >= 0 && m_timeObj->IsShownItself())
        m_timeText->SetText(CaravanPanels::TimeLeft(m_caravanMoveData));
}

// Buttons

void UIMapCarriageTime::onClickBtn_goHome() {
    if (m_isSelf) CaravanPanels::CallHome(m_caravanMoveData);
}

void UIMapCarriageTime::onClickBtn_tradePos() {
    // Hide does not touch m_tradePos, so the place can still be looked at once the panel is
    // closed.
    ZOREvent::Raise(RequestUnFocusCaravan{});
    CaravanPanels::LookAt(m_tradePos);
}
