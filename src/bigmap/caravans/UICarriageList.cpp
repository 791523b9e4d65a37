/*
 * Lists the player's caravans in a fixed number of rows, where a caravan's Idx is its row. Each
 * update hides all rows and fills them anew from PlayerCaravans. A row works out its texts, icons
 * and buttons from the caravan's state, then asks for the trade place at its target, whose name
 * and level may come later. The row keeps the target's position both to match that answer and to
 * fly the camera there. Its buttons hand over to CaravanPanels and PlayerCaravans, and the changes
 * come back as events that renew the list.
 */
#include "bigmap/caravans/UICarriageList.h"

#include <algorithm>

#include "bigmap/caravans/CaravanPanels.h"
#include "bigmap/places/BigMapRegion.h"
#include "bigmap/trade/TradeWarService.h"
#include "data/GameDataManager.h"
#include "data/StringReader.h"
#include "data/rows/CreaturesRows.h"
#include "engine/core/Log.h"
#include "engine/ui/graphics/Text.h"
#include "events/BigMapEvents.h"
#include "player/PlayerData.h"
#include "player/PlayerUnit.h"
#include "player/caravans/PlayerCaravans.h"
#include "player/partners/PartnerStateIcon.h"
#include "player/partners/PlayerPartners.h"
#include "ui/UIManager.h"
#include "ui/look/AutoRawImage.h"

COMPONENT(UICarriageList);
COMPONENT(UICarriageList_Item);

using Protocol::eBigMapCaravanState;
using Protocol::Data::sCaravanFullData;

// The window

void UICarriageList::Bind(Binder& bind) {
    UIBase::Bind(bind);
    BIND_FIELDS(bind, _itemSample, _nothing);
    BIND_HANDLERS(bind, closeUI);
}

void UICarriageList::Init() {
    Object* sample = _itemSample->object;
    for (std::size_t i = 0; i < _items.size(); ++i) {
        // The sample itself serves as the first row; the others are copies beside it under the
        // same parent.
        Object* row = i == 0 ? sample : sample->Clone(sample->Parent());
        _items[i] = row->Get<UICarriageList_Item>();
        _items[i]->init(static_cast<int>(i));
    }
}

void UICarriageList::RegisterEvent() {
    // Changes of where a caravan stays come through this event, apart from the two below.
    PlayerData::Of<PlayerCaravans>().onStayDataUpdateEvent.Add({WhileShown(), [this] { renewItems(); }});
    Listen<OnGetCaravanSucceed, OnCaravanUpdated>(&UICarriageList::renewItems);
}

bool UICarriageList::Show(bool show, const Opening& open) {
    // Filled before the window is shown, so that it doesn't open with what it had last time.
    if (show) renewItems();
    return UIBase::Show(show, open);
}

void UICarriageList::renewItems() {
    // A caravan that has gone or lost its animal is skipped below, and its row would otherwise
    // stay.
    for (const auto& item : _items)
        item->hideItem();
    for (const sCaravanFullData& caravan : PlayerData::Of<PlayerCaravans>().GetPlayerCaravanFullDatas()) {
        // Records without an owner or an animal are places not in use.
        if (caravan.Owner == 0 || caravan.MoveData.PartnerId <= 0) continue;
        if (const std::size_t row = caravan.MoveData.Idx; row < _items.size())
            _items[row]->showItem(caravan);
        else
            Log::Error("車隊資料數量大於顯示數量！{}", row);
    }
    // The rows are asked and not the records, since showItem leaves a row hidden if something
    // about its caravan can't be found. It is the row's own state that counts, because the window
    // around it may not be shown yet.
    _nothing->SetActive(
        std::ranges::none_of(_items, [](const auto& item) { return item->object->IsShownItself(); }));
}

// A row

void UICarriageList_Item::Bind(Binder& bind) {
    BIND_FIELDS(bind, _iconImage, _rideName, _rideLevel, _stateIcon, _stateInfo, _targetLevel, _targetName,
                _targetPos, _targetPosIconGo_move, _targetPosIconGo_stay, _goHomeBtnGo, _getRewardBtnGo,
                _waitTimerGo, _waitTimer);
    BIND_HANDLERS(bind, onClickBtn_goHome, onClickBtn_getReward, onClickBtn_tradePos);
}

void UICarriageList_Item::showItem(const sCaravanFullData& caravan) {
    caravanData = caravan;
    // The row is shown only if all of it could be filled.
    object->SetActive(deploy());
}

bool UICarriageList_Item::deploy() {
    constexpr std::int32_t onTheRoad = 1070234, isBack = 1900153, atStation = 1810124, isClosed = 1810337;
    if (caravanData.Owner == 0 || !DeployRide()) return false;
    // Forgotten first, so that neither a late answer nor a tap can use the place of the caravan
    // shown before.
    targetPos.reset();
    // A caravan on the road is told by where it goes, which the first cases set; one that has come
    // back or rests is told by where it stays.
    std::uint32_t target = caravanData.StayGrid;
    std::int32_t info = 0;
    bool isMoving = false, hasReward = false, isResting = false;
    const eBigMapCaravanState state = caravanData.MoveData.CaravanState;
    switch (state) {
        case eBigMapCaravanState::Leave:
        case eBigMapCaravanState::Back:
        case eBigMapCaravanState::ToStay:
            target = caravanData.MoveData.EndGrid;
            info = onTheRoad;
            isMoving = true;
            break;
        case eBigMapCaravanState::Success:
        case eBigMapCaravanState::Fail:
            info = isBack;
            hasReward = true;
            break;
        case eBigMapCaravanState::Idle:
            // A resting caravan may be at a place where it can't stay any longer, which gets a
            // text of its own.
            info = PlayerData::Of<PlayerCaravans>().checkCanStay(target) ? atStation : isClosed;
            isResting = true;
            break;
        default:
            Log::Error("例外的狀態：{}", static_cast<int>(state));
    }
    _targetPosIconGo_move->SetActive(isMoving);
    _targetPosIconGo_stay->SetActive(hasReward || isResting);
    _waitTimerGo->SetActive(isMoving);
    _getRewardBtnGo->SetActive(hasReward);
    _goHomeBtnGo->SetActive(isResting);
    // No text means a state that isn't known: the icons and buttons above are all off by then, and
    // the row stays hidden.
    if (info == 0) return false;
    _stateInfo->SetText(StringReader::GetString(info));
    _waitTimer->SetText(CaravanPanels::TimeLeft(caravanData.MoveData));
    DeployTarget(target);
    return true;
}

bool UICarriageList_Item::DeployRide() {
    const std::int32_t id = caravanData.MoveData.PartnerId;
    // The way to the name and picture has two steps: the caravan's PartnerId leads to the partner,
    // and its PKeyBiology to the creature's row. Both are looked up before anything is set, so a
    // failure doesn't leave the row half changed.
    const auto* ride = PlayerData::Of<PlayerPartners>().TryGetPartnerData(id);
    if (!ride) {
        Log::Error("要求顯示的車隊沒有座騎資料 {}", id);
        return false;
    }
    const auto creature = GameDataManager::GetData<BiologyList>(ride->PKeyBiology, Key::Full);
    if (!creature) {
        Log::Error("座騎沒有生物資料 partnerPKey: {}, biologyPKey: {}", id, ride->PKeyBiology);
        return false;
    }
    _iconImage->Reload(creature->BiologyIcon._String());
    _rideName->SetText(StringReader::GetString(creature->BiologyNameId));
    _rideLevel->SetText(std::to_string(ride->Level));
    _stateIcon->setCaravanData(caravanData.MoveData, caravanData.StayGrid);
    return true;
}

void UICarriageList_Item::DeployTarget(std::uint32_t grid) {
    constexpr std::int32_t village = 1810204;
    targetPos = BigMapRegion::UnitGridToPos(grid, 0);
    // A resting caravan isn't told as being in the village even if the cell is the same; its place
    // is asked for like others.
    const bool isHome = grid == TradeWarService::VillageGrid() &&
                        caravanData.MoveData.CaravanState != eBigMapCaravanState::Idle;
    _targetPos->SetText(CaravanPanels::Coordinates(*targetPos));
    // Level and name are emptied until the answer, or those of the earlier target would stand
    // beside the new coordinates.
    _targetLevel->object->SetActive(false);
    _targetName->SetText(isHome ? StringReader::GetString(village) : "");
    if (isHome) return;
    // The place is copied into the callback. If the row asks for A and is then given a caravan
    // bound for B, the answer for A finds targetPos at B and is dropped.
    const auto show = [this, place = *targetPos](const MapTradeDataManager::Data& data) {
        if (place == targetPos) ShowTrade(data);  // else it shows another caravan by now
    };
    PlayerData::Of<MapTradeDataManager>().getTradeData(*targetPos, PlayerData::Of<PlayerUnit>().MapId, false,
                                                       {this, show});
}

void UICarriageList_Item::ShowTrade(const MapTradeDataManager::Data& place) {
    constexpr std::int32_t notNow = 1810346;
    // Without data about the place the name says so, and the level stays hidden as DeployTarget
    // left it.
    if (!place || !place->tradeBaseData) return _targetName->SetText(StringReader::GetString(notNow));
    _targetLevel->object->SetActive(true);
    _targetLevel->SetText(StringReader::GetLevel(place->tradeBaseData->EnterLevel));
    _targetName->SetText(StringReader::GetString(place->tradeBaseData->Tradebasetitle));
}

void UICarriageList_Item::LateUpdate() {
    // The timer is shown for moving caravans only, so the others cost no new text each frame.
    if (_waitTimerGo->IsShown()) _waitTimer->SetText(CaravanPanels::TimeLeft(caravanData.MoveData));
}

void UICarriageList_Item::onClickBtn_goHome() {
    // A caravan whose place is the village already has no way home to go.
    if (caravanData.StayGrid == TradeWarService::VillageGrid()) return Log::Error("非駐點狀態！");
    CaravanPanels::CallHome(caravanData.MoveData);
}

void UICarriageList_Item::onClickBtn_getReward() {
    // The reward is asked for by the animal and not by the caravan's number.
    PlayerData::Of<PlayerCaravans>().checkToGetTradeReward(caravanData.MoveData.PartnerId);
}

void UICarriageList_Item::onClickBtn_tradePos() {
    if (!targetPos) return Log::Error("沒有座標資料");
    // Copied before closing, as the row belongs to the window that is closed. The window goes
    // first so that the camera's flight can be seen.
    const Vector3 place = *targetPos;
    UIManager::CloseUI<UICarriageList>();
    CaravanPanels::LookAt(place);
}
