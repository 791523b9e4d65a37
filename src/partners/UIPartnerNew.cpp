/*
 * Runs the partner window: what is chosen in nowData, the model on its stage, and the rented
 * ride's countdown. ShowPartnerUI asks for the care data first and opens the window from the
 * answer; Show then prepares the change cache, looks for a rented ride and hides the player and
 * the labels. Changes of type or selection arrive as events from nowData and lead to ShowTitle and
 * ShowModel, and loading ends in OnModelLoaded. Saddling and settling are only cached while the
 * window is open, and BeginPartnerShowProcess sends them when it closes.
 */
#include "partners/UIPartnerNew.h"

#include "data/GameDataManager.h"
#include "data/StringReader.h"
#include "engine/core/Log.h"
#include "engine/ui/graphics/Text.h"
#include "events/PartnerEvents.h"
#include "partners/PartnerShowProcess.h"
#include "partners/RentedRide.h"
#include "partners/window/UIPartnerPanel_Abstract.h"
#include "partners/window/UIPartnerRotationCtrl.h"
#include "player/PlayerData.h"
#include "player/partners/PartnerRequests.h"
#include "player/partners/PartnerShowing.h"
#include "player/partners/PlayerPartners.h"
#include "render/VFXAnimator.h"
#include "session/clock/TradeStationTimerCtrl.h"
#include "ui/UIManager.h"
#include "ui/dialog/UIPromptMessage.h"
#include "world/control/UIBasicControlCamera.h"
#include "world/entities/players/PlayerEntity.h"
#include "world/labels/UICharShowInfo.h"

COMPONENT(UIPartnerNew);

void UIPartnerNew::Bind(Binder& bind) {
    UIBase::Bind(bind);
    BIND_FIELDS(bind, titleText, _childPanels, _entityRotateCtrl);
    BIND_HANDLERS(bind, BtnClick_Close);
}

// Opening and closing

void UIPartnerNew::ShowPartnerUI(std::optional<PartnerType> targetType, std::int32_t partnerId) {
    // Runs when the answer is there. If the care data aren't known, the player reads a message and
    // the window stays shut.
    const auto open = [=](bool isKnown) {
        constexpr std::int32_t tryAgain = 1880014;
        if (!UIPromptMessage::Refuse(isKnown ? 0 : tryAgain))
            UIManager::OpenUI<UIPartnerNew>(targetType, partnerId);
    };
    // The callback is tied to the UIManager, as this function is static and there may be no window
    // yet.
    ZORProtocol::Request_Q_PartnerCare({UIManager::instance(), open});
}

void UIPartnerNew::Init() {
    constexpr std::int32_t stage = 16;
    // A missing entry counts as an empty list, so it takes the same way as one that is too short:
    // an error is logged, and position and direction stay zero.
    const auto place = GameDataManager::GetVariableIntegerArray(stage).value_or(std::vector<std::int32_t>());
    if (place.size() >= 4) {
        // The position is stored in thousandths, so 1500 becomes 1.5. The fourth number, the
        // direction, is taken as it is.
        _entityPos = Vector3(place[0], place[1], place[2]) / 1000.0f;
        _entityDir = static_cast<float>(place[3]);
    } else {
        Log::Error("Entity 座標設定錯誤！{}", stage);
    }
    for (const auto& panel : _childPanels)
        panel->onPartnerUIInit(*this);
    nowData.onChangePartnerTypeEvent.Add({this, &UIPartnerNew::ShowTitle});
    nowData.onChangeSelectPartnerDataEvent.Add({this, [this](bool, bool) { ShowModel(); }});
}

void UIPartnerNew::RegisterEvent() {
    // Serves two events with different arguments, hence the open parameter list. Both may change
    // or remove the animal that is selected.
    const auto renew = [this](const auto&...) {
        nowData.renewSelectPartnerData();
        // One that was borrowed has gone: the next one comes.
        if (!nowData.haveSelectData()) nowData.setPartnerType(nowData.partnerType, true, true);
    };
    ZOREvent::Register<OnPlayerPartnerRefresh>(WhileShown(), renew);
    PlayerData::Of<PlayerPartners>().OnUpdateRideEquipStateEvent.Add({WhileShown(), renew});
}

void UIPartnerNew::Open(std::optional<PartnerType> targetType, std::int32_t partnerId) {
    // A given partner goes before a given type. With neither, nowData keeps its selection.
    if (partnerId != -1)
        nowData.setSelectPartner(partnerId, true);
    else if (targetType)
        nowData.setPartnerType(*targetType, true, true);
}

bool UIPartnerNew::Show(bool show, const Opening& open) {
    // A repeated call goes straight to the base class. Otherwise showing twice would start the
    // change cache anew and lose choices, and hiding twice would start the sending again.
    if (show == isShow()) return UIBase::Show(show, open);
    if (show) {
        UIManager::CloseUI(UIManager::HashOf("UIInteract"));  // it may have begun on a slow line
        // Comes before LookForRentedRide, which may itself put the end of a rental into this
        // cache.
        PlayerData::Of<PartnerShowing>().initPartnerShowCache();
        _keepEntityRotate = false;
        LookForRentedRide();
    }
    UIBase::Show(show, open);
    if (show) {
        showInfoMode();
    } else {
        // Starts the sending after the window has been hidden. The model and the camera lock go as
        // well, since nothing else here releases them on closing.
        BeginPartnerShowProcess();
        RemoveModel();
        if (auto* camera = UIBasicControlCamera::instance()) camera->Unlock(0.1f);
    }
    ShowVillage(!show);
    return show;
}

/// What was chosen holds also when the game is closed over the open window, or before all has been sent.
void UIPartnerNew::Quitting() {
    // BeginPartnerShowProcess sees that the game is being left and sends the whole queue at once,
    // without waiting for answers.
    if (PlayerData::Of<PartnerShowing>().enabledCatchRidePartner()) BeginPartnerShowProcess();
}

/// Nobody else is in sight of the stage.
void UIPartnerNew::ShowVillage(bool show) {
    if (PlayerEntity* player = PlayerEntity::mainPlayer()) {
        if (!show) player->StopMove(true);
        player->SetShow(show);
    }
    if (auto* labels = UICharShowInfo::Instance()) labels->object->SetActive(show);
}

void UIPartnerNew::BtnClick_Close() {
    if (_nowMode == UIMode::Info) return Close();
    showInfoMode();
}

void UIPartnerNew::ShowPanels(UIMode mode) {
    _nowMode = mode;
    for (std::size_t i = 0; i < _childPanels.size(); ++i) {
        // The feed page and the other three exclude each other. In Feed mode only index 3 is
        // active; in Info mode 0, 1 and 2 are.
        const bool isFeedPage = static_cast<ChildPanelEnum>(i) == ChildPanelEnum::Feed;
        _childPanels[i]->object->SetActive(isFeedPage == (mode == UIMode::Feed));
    }
}

void UIPartnerNew::ShowTitle() {
    // Another type begins with a fresh rotation; only within a type is it carried from one model
    // to the next.
    _keepEntityRotate = false;
    switch (nowData.partnerType) {
        case PartnerType::Npc:
            return titleText->SetText(StringReader::GetString(1070224));
        case PartnerType::Ride:
            return titleText->SetText(StringReader::GetString(1070223));
        case PartnerType::Pet:
            return titleText->SetText(StringReader::GetString(1070225));
    }
    Log::Error("例外的夥伴類型：{}", static_cast<std::int32_t>(nowData.partnerType));
}

std::int32_t UIPartnerNew::NoGiftsLeft(PartnerType type) {
    return type == PartnerType::Npc ? 1900072 : 1900073;
}

// The rented ride

void UIPartnerNew::LookForRentedRide() {
    constexpr std::int32_t timeIsOver = 1811276;
    const auto [rent, isTimeout, isUsing] = CheckDealTimeoutRentRideData(true);
    _rentRideData = rent;
    // False when there is no rented ride, or when its time is over and it wasn't in use. A running
    // rental gives true, and so does an expired one that was still saddled, settled or trading.
    nowData.withTimeOutRentRide = !isTimeout || isUsing;
    if (rent) {
        // Made once and used again each time the window opens. Without a rental it is only
        // switched off.
        if (!_timerCtrl) _timerCtrl = object->Add<TradeStationTimerCtrl>();
        _timerCtrl->setData(rent->ExpiredTime, nullptr, 0, timeIsOver,
                            {this, &UIPartnerNew::onRentRideEndFunc});
    } else if (_timerCtrl) {
        _timerCtrl->SetOn(false);
    }
}

void UIPartnerNew::onRentRideEndFunc() {
    if (!_rentRideData) return;
    auto& showing = PlayerData::Of<PartnerShowing>();
    const std::int32_t key = TableTool<RideList>::MakeFullID(_rentRideData->PKey);
    // Two ids are needed: the full key to compare with the selection, and the partner id for
    // saddle and village.
    const std::int32_t ride = Protocol::Data::PartnerData::GetPartnerId(key);
    // Both changes go into the window's cache and reach the server when it closes.
    if (showing.CheckRideEquipedInUIPartner(ride)) showing.SetCacheRidePartner(0);
    if (showing.checkPartnerShowing(ride)) showing.addPartnerShowCache(ride, false);
    // The other pages list no rides, so there is nothing to renew there.
    if (nowData.partnerType != PartnerType::Ride) return;
    nowData.renewPartnerListData(true);
    if (key == nowData.selectPartnerPKey) nowData.renewSelectPartnerData();
}

// The model

static constexpr std::int64_t nobody = 990000000;  // what is shown then

void UIPartnerNew::ShowModel() {
    const auto& creature = nowData.select.biologyList;
    const bool isKnown = creature && nowData.select.partnerListData;
    const std::int64_t id = isKnown ? creature->Pkey : nobody;
    // The same creature stays as it is. Events often renew the selection without changing it, and
    // loading again would make the model flicker and lose its pose.
    if (_modelEntity && _modelEntity->entityID == id) return;
    RemoveModel();
    _modelEntity = Object::Create("partner on show")->Add<BlockEntity>();
    _modelEntity->entityID = id;
    _modelEntity->SetPosition(_entityPos);
    _modelEntity->SetDirection(_entityDir);
    // Attached before Load, so that the end of loading can't be missed.
    _modelEntity->actionLoad.Add({this, &UIPartnerNew::OnModelLoaded});
    _modelEntity->Load(isKnown ? creature->BiologyModel._String() : "Animal/Mount/MAnimal_999_A1");
}

void UIPartnerNew::RemoveModel() {
    if (_modelEntity) _modelEntity->object->Destroy();
    _modelEntity = nullptr;
}

void UIPartnerNew::OnModelLoaded(ObjectEntity& model) {
    constexpr std::int32_t closeUp = 4;
    // Loading may end after the window has closed or after another animal was chosen. Such a late
    // model mustn't take the camera or the rotation control.
    if (!isShow() || &model != _modelEntity) return;
    _modelEntity->LockCamera(closeUp);
    const bool isPartner = _modelEntity->entityID != nobody;
    _entityRotateCtrl->setTarget(isPartner ? _modelEntity.Get() : nullptr, _keepEntityRotate);
    _keepEntityRotate |= isPartner;
}

void UIPartnerNew::play3DModelAnim(std::int32_t motionListPKey, const std::string& fxPath) {
    if (!_modelEntity) return;
    // The effect doesn't depend on the motion, so it plays even if the motion's row is missing.
    if (!fxPath.empty()) _modelEntity->vfxAnimator()->LoadAndPlay(fxPath);
    const auto motion = GameDataManager::GetData<MotionList>(motionListPKey, Key::Any, false);
    if (!motion) return Log::Error("要求播放動作的 Motion PKey 找不到資料：{}", motionListPKey);
    _modelEntity->ClearAnimation(false, true);
    _modelEntity->PlayAnimation(motion->Motion._String(), 0.1f, 0);
    // Queued behind the motion, so that the model goes back to idling when that has ended.
    _modelEntity->AddAnimation(_modelEntity->aniIdleName(), false, false);
}
