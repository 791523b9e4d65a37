/*
 * Prepares the controls of the guide farm and answers their buttons. Init sets the fixed name,
 * shows the like as given and greys what is closed; the closed buttons share one message through
 * TellClosed. The way to the big map depends on WhyNoMap, which is asked once for the look of the
 * button and again on each tap.
 */
#include "hud/guidefarm/UIGuideFarm_T1.h"

#include "bigmap/WorldList.h"
#include "data/GameDataManager.h"
#include "data/StringReader.h"
#include "engine/ui/graphics/Text.h"
#include "hud/map/UIMiniMap.h"
#include "player/CacheLoginData.h"
#include "player/PlayerData.h"
#include "player/PlayerUnit.h"
#include "ui/dialog/UIPromptMessage.h"
#include "ui/widgets/UIGray.h"

COMPONENT(UIGuideFarm_T1);

void UIGuideFarm_T1::Bind(Binder& bind) {
    UIPlaceControl::Bind(bind);
    BIND_FIELDS(bind, UIMiniMap, villageName, LikeObj, FinishLikeObj, closedButtons, worldButton);
    BIND_HANDLERS(bind, ClickLike, ClickHome, ClickBigMap, ClickMiniMap, ClickStore, ClickRide, ClickMail,
                  ClickDailyQuest, ClickPlayerInfo);
}

void UIGuideFarm_T1::Init() {
    constexpr std::int32_t name = 1811103;
    UIPlaceControl::Init();
    _instance = this;
    villageName->SetText(StringReader::GetString(name));
    // It starts as given; only ResetLike, which UIGuideFarm_T3 calls when it opens, brings back
    // the button for it.
    ShowLike(true);
    for (Graphic* button : closedButtons)
        UIGray::SetUIGray(button, true);
    if (PlayerData::Of<PlayerUnit>().WhyNoMap()) UIGray::SetUIGray(worldButton, true);
}

void UIGuideFarm_T1::InitMiniMapInfo() {
    constexpr std::int32_t scene = 136;
    UIMiniMap->InitMiniMapInfo(GameDataManager::GetVariableInteger(scene, 0));
}

void UIGuideFarm_T1::ShowLike(bool isGiven) {
    LikeObj->SetActive(!isGiven);
    FinishLikeObj->SetActive(isGiven);
}

void UIGuideFarm_T1::ClickHome() {
    CacheLoginData::EnterOwnVillage();
}

void UIGuideFarm_T1::ClickBigMap() {
    // Refuse returns true for a reason other than 0, and then no world list is asked for.
    if (UIPromptMessage::Refuse(PlayerData::Of<PlayerUnit>().WhyNoMap())) return;
    ZORProtocol::Q_QueryWorldList();
}

void UIGuideFarm_T1::TellClosed() {
    constexpr std::int32_t notOpenYet = 1811101;
    UIPromptMessage::StackMsg(notOpenYet);
}
