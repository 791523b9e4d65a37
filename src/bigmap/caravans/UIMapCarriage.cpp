/*
 * Shows an icon for each of the player's caravans that is away, and remembers which one is in
 * focus. A full renewal hides the icons, fills them again from PlayerCaravans by caravan number
 * and then puts the selection back; an update about one caravan redraws just its icon. A tap on an
 * icon either asks for the reward of a finished trade or moves the focus and raises events for
 * other listeners. The focus number is kept apart from the icons because drawing an icon clears
 * its selection.
 */
#include "bigmap/caravans/UIMapCarriage.h"

#include "bigmap/caravans/UICarriageList.h"
#include "bigmap/caravans/UIMapCarriageTeamIcon.h"
#include "bigmap/windows/UIBigMapTouch.h"
#include "data/StringReader.h"
#include "engine/core/Log.h"
#include "engine/ui/graphics/Text.h"
#include "events/BigMapEvents.h"
#include "events/PlayerEvents.h"
#include "player/PlayerData.h"
#include "player/PlayerProfile.h"
#include "player/PlayerUnit.h"
#include "player/caravans/PlayerCaravans.h"
#include "ui/UIManager.h"

COMPONENT(UIMapCarriage);

using Protocol::eBigMapCaravanState;
using Protocol::Data::sCaravanFullData;

static const PlayerCaravans& Caravans() {
    return PlayerData::Of<PlayerCaravans>();
}

void UIMapCarriage::Bind(Binder& bind) {
    UIBase::Bind(bind);
    BIND_FIELDS(bind, _infoContent, m_countTxt, m_teamIcons);
    BIND_HANDLERS(bind, OnTeamIconBtnCLicked, onClickBtn_showList);
}

void UIMapCarriage::Init() {
    // The number is the icon's place in the list. InitData picks icons by the caravan's Idx and
    // Focus compares this number, so the two must stay the same.
    for (std::size_t i = 0; i < m_teamIcons.size(); ++i)
        m_teamIcons[i]->CaravanIndex = static_cast<std::uint8_t>(i);
}

void UIMapCarriage::RegisterEvent() {
    PlayerData::Of<PlayerCaravans>().onStayDataUpdateEvent.Add({WhileShown(), [this] { Renew(); }});
    Listen<OnGetCaravanSucceed>(&UIMapCarriage::Renew);
    Listen(&UIMapCarriage::HandleCaravanUpdated);
    Listen<RequestUnFocusCaravan>(&UIMapCarriage::HandleUnFocusCaravan);
    Listen<OnBuffsChanged>(&UIMapCarriage::renewCountText);  // they allow more of them
    Listen(&UIMapCarriage::HandleCaravanModelClicked);
}

bool UIMapCarriage::Show(bool show, const Opening& open) {
    // Whatever changed while the window was hidden is caught up with here, before the base shows
    // it.
    if (show) Renew();
    return UIBase::Show(show, open);
}

// The icons

bool UIMapCarriage::isOnTrade(eBigMapCaravanState state) {
    return state != eBigMapCaravanState::Idle;
}
bool UIMapCarriage::isStayAtTradePoint(const sCaravanFullData& caravan) {
    // An idle caravan is away only if it rests on another cell than the player's own unit. With
    // the unit on cell 500, an idle caravan with StayGrid 500 gets no icon, one with 730 does.
    return !isOnTrade(caravan.MoveData.CaravanState) &&
           caravan.StayGrid != PlayerData::Of<PlayerUnit>().Unit.Grid;
}

void UIMapCarriage::Renew() {
    // InitData touches only icons that have a caravan, so without this the icon of one that is
    // gone would stay on view.
    for (const auto& icon : m_teamIcons)
        icon->object->SetActive(false);
    InitData();
}

void UIMapCarriage::InitData() {
    renewCountText();
    for (const sCaravanFullData& caravan : Caravans().GetPlayerCaravanFullDatas()) {
        if (caravan.Owner == 0) continue;
        // The caravan's own Idx chooses the icon, not its position in the data. With three icons,
        // an Idx of 3 is logged and skipped.
        if (const std::size_t index = caravan.MoveData.Idx; index < m_teamIcons.size())
            DisplayCaravan(*m_teamIcons[index], caravan);
        else
            Log::Error("車隊資料數量大於顯示物件資料：{} >= {}", index, m_teamIcons.size());
    }
    // Display has cleared the selection of the icons it drew, so the focus has to be put back
    // last.
    Focus(m_focusCaravanIndex);
}

void UIMapCarriage::renewCountText() {
    constexpr std::int32_t ofSoMany = 610006;
    const std::int32_t count = Caravans().getCaravanCount();
    _infoContent->SetActive(count >= 1);
    m_countTxt->SetText(StringReader::GetString(ofSoMany, count, PlayerCaravans::maxCaravanCount()));
}

void UIMapCarriage::DisplayCaravan(UIMapCarriageTeamIcon& icon, const sCaravanFullData& caravan) {
    const bool isAway = isOnTrade(caravan.MoveData.CaravanState) || isStayAtTradePoint(caravan);
    icon.object->SetActive(isAway);
    if (isAway) icon.Display(caravan);
}

void UIMapCarriage::Focus(int caravanIndex) {
    m_focusCaravanIndex = caravanIndex;
    // -1 equals no icon's number, since those are unsigned, so Focus(-1) clears the selection
    // everywhere.
    for (const auto& icon : m_teamIcons)
        icon->SetSelect(icon->CaravanIndex == caravanIndex);
}

void UIMapCarriage::HandleCaravanUpdated(const OnCaravanUpdated& e) {
    renewCountText();
    if (e.CaravanIndex < m_teamIcons.size())
        DisplayCaravan(*m_teamIcons[e.CaravanIndex], Caravans().GetPlayerCaravanDataByIndex(e.CaravanIndex));
    Focus(m_focusCaravanIndex);
}

void UIMapCarriage::HandleUnFocusCaravan() {
    Focus(-1);
}

void UIMapCarriage::HandleCaravanModelClicked(const OnCaravanModelClicked& e) {
    // A tap on somebody else's caravan leaves the selection here as it was.
    if (e.CaravanMoveData.Owner == OwnId()) Focus(e.CaravanIndex);
}

// Buttons

void UIMapCarriage::OnTeamIconBtnCLicked(int caravanIndex) {
    const sCaravanFullData* caravan = Caravans().TryGetPlayerCaravanDataByIndex(caravanIndex);
    if (!caravan) return Log::Error("沒有車隊資料確有點擊事件！{}", caravanIndex);
    const eBigMapCaravanState state = caravan->MoveData.CaravanState;
    // A finished trade is not focused: the reward is asked for by the partner's id and the
    // selection stays.
    if (state == eBigMapCaravanState::Success || state == eBigMapCaravanState::Fail) {
        Caravans().checkToGetTradeReward(caravan->MoveData.PartnerId);
        return;
    }
    UIBigMapTouch::CloseUI();  // the search would cover what is told of it
    Focus(caravanIndex);
    ZOREvent::Raise(RequestFocusCaravan{true, caravanIndex});
    ZOREvent::Raise(OnCaravanTeamIconClicked{caravanIndex});
}

void UIMapCarriage::onClickBtn_showList() {
    UIBigMapTouch::ClosePlaceInforUI();
    // This window listens to the same event, so its own selection is cleared by it too.
    ZOREvent::Raise(RequestUnFocusCaravan{});
    UIManager::OpenUI<UICarriageList>();
}
