/*
 * Puts the panels of a fishing session on the screen and takes the village's layers away and back.
 * The static methods work on the window that `Init` stored and leave the screen alone before then.
 * `Switch` ends in `ShowPanels`; when that shows a single panel it also sets `_isUnderWay`, which
 * tells `EndCast` whether there is a cast to cancel. A closing window or a lost connection
 * therefore calls `EndCast` before the flag is cleared.
 */
#include "farm/fishing/UIFishing.h"

#include <algorithm>

#include "data/GameDataManager.h"
#include "data/StringReader.h"
#include "engine/core/AtStart.h"
#include "engine/core/Log.h"
#include "engine/input/Pointer.h"
#include "engine/math/Random.h"
#include "engine/script/Script.h"
#include "engine/ui/graphics/Text.h"
#include "events/SessionEvents.h"
#include "farm/fishing/FishingBuoy.h"
#include "farm/fishing/FishingManager.h"
#include "farm/fishing/UIFishingSet.h"
#include "farm/fishing/UIFishingTool.h"
#include "ui/UIManager.h"
#include "world/entities/players/PlayerEntity.h"
#include "world/labels/UICharShowInfo.h"

COMPONENT(UIFishing);

namespace {

constexpr int villageLayer = 1, panelsLayer = 2, trayLayer = 4;

/// A command for the console.
void UnloadFishing(const std::string&) {
    if (UIManager* windows = UIManager::instance()) windows->Unload(UIManager::HashOf<UIFishing>());
    Log::Info("UnloadFishing");
}
const AtStart fishingCommand([] { Script::AddCommand("unloadfishing", &UnloadFishing); });

}  // namespace

void UIFishing::Bind(Binder& bind) {
    UIBase::Bind(bind);
    BIND_FIELDS(bind, _blockAll, _cameraControl, _tipText);
    BIND_HANDLERS(bind, OnExit);
}

void UIFishing::Init() {
    _instance = this;
    for (UIFishingBase* panel : object->GetAllBelow<UIFishingBase>(true))
        _ui.emplace_back(panel);
}

/// It belongs to the tool window.
void UIFishing::Open() {
    // The signal is emptied before it runs, so what a handler adds meanwhile is kept for the next
    // opening.
    std::exchange(_OnEnableOnce, {})();
    if (!UIManager::IsShow<UIFishingTool>()) Close();
}

/// Nobody will answer any more: the player begins anew.
void UIFishing::RegisterEvent() {
    Listen<OnConnectionLost>(&UIFishing::HandleConnectionLost);
}

void UIFishing::HandleConnectionLost() {
    if (!_isUnderWay) return;
    EndCast();
    OnExit();
}

/// Whoever goes away in the middle ends the cast.
void UIFishing::UnregisterEvent() {
    EndCast();
    SetUnderWay(false);
    // Casting takes this layer with `SetPlayerMove(false)`; without the removal the village would
    // stay locked once the window is gone.
    RemoveOverLayer(villageLayer);
    FishingBuoy::Remove();
}

void UIFishing::EndCast() {
    if (_isUnderWay) FishingManager::Q_Cancel::Do(FishingManager::_instance());
    const PlayerEntity* player = PlayerEntity::mainPlayer();
    if (player && !player->CanMove()) SetPlayerAction(0);
}

void UIFishing::ShowPanels(std::initializer_list<std::string_view> kinds) {
    UIFishing* window = _instance;
    const bool isOne = kinds.size() == 1;
    // A single panel needs the window on screen; two together may be set up while it is hidden.
    if (!window || (isOne && !window->isShow())) return;
    const auto isWanted = [&](std::string_view kind) {
        return std::ranges::find(kinds, kind) != kinds.end();
    };
    // `UIFishingCasting` clears the tip line when it is disabled, which in the other order could
    // wipe the newcomer's tip.
    for (const bool shown : {false, true})  // first those go that leave
        for (const auto& panel : window->_ui)
            if (isWanted(panel->KindName()) == shown) panel->object->SetActive(shown);
    const bool isSetUp = isWanted(TypeName<UIFishingSet>());
    // Two panels leave the flag as it is. For one, `UIFishingSet` means no cast, so the flag falls
    // and both layers are given back; `UIFishingCasting` raises it and takes them.
    if (!isOne) return UIManager::instance()->ShowLayer(panelsLayer, isSetUp);
    SetUnderWay(!isSetUp);
    for (const int layer : {panelsLayer, trayLayer})
        isSetUp ? window->RemoveOverLayer(layer) : window->AddOverLayer(layer);
}

/// Names and speech don't lie over the water then.
void UIFishing::SetUnderWay(bool isUnderWay) {
    _isUnderWay = isUnderWay;
    if (UICharShowInfo* labels = UICharShowInfo::Instance()) labels->object->SetActive(!isUnderWay);
}

void UIFishing::LockTouch(bool block) {
    if (_instance) _instance->_blockAll->SetActive(block);
}

void UIFishing::SetCameraControl(bool b) {
    if (_instance) _instance->_cameraControl->SetActive(b);
}

void UIFishing::TurnView(PointerEvent& press) {
    if (_instance) press.dragTarget = _instance->_cameraControl;
}

void UIFishing::SetPlayerMove(bool b) {
    if (!_instance) return;
    b ? _instance->RemoveOverLayer(villageLayer) : _instance->AddOverLayer(villageLayer);
}

void UIFishing::SetTipText(std::int32_t pkey) {
    if (!_instance || !_instance->_tipText) return;  // it may be on its way out
    // The parent is switched, so whatever else lies under it goes with the text.
    Object& line = *_instance->_tipText->object->Parent();
    line.SetActive(pkey != 0);
    if (pkey != 0) _instance->_tipText->SetText(StringReader::GetStringEX(pkey));
}

void UIFishing::SetPlayerAction(std::int32_t pkey) {
    PlayerEntity* player = PlayerEntity::mainPlayer();
    if (player) player->PlayAction(pkey, player->position(), player->direction(), 0, true);
}

void UIFishing::SetFishingCastingGroup(std::int32_t group) {
    std::vector<FishingCasting> rows;
    GameDataManager::LoopTable<FishingCasting>([&](const FishingCasting& row) {
        if (row.MeterGroup == group) rows.push_back(row);
    });
    // A group without rows leaves the last row in place.
    if (!rows.empty()) _FishingCastingData = Random::Entry(rows);
}

void UIFishing::OnExit() {
    SetCameraControl(false);
    SetPlayerMove(true);
    Switch<UIFishingSet>();
}
