/*
 * Shows one new level and what it unlocks. RegisterEvent takes the oldest key from the queue in
 * LevelUps and fills the window. Confirming closes it and calls DoNextStep, which opens it again
 * for the next level or runs the waiting callbacks, so three queued levels take three openings.
 */
#include "player/levelup/UILevelUP.h"

#include <algorithm>
#include <vector>

#include "data/GameDataManager.h"
#include "data/StringReader.h"
#include "data/rows/BuildingsRows.h"
#include "engine/core/time/Clock.h"
#include "engine/ui/graphics/Text.h"
#include "native/Read.h"
#include "player/PlayerData.h"
#include "player/levelup/LevelUps.h"
#include "ui/look/AutoRawImage.h"
#include "ui/tips/TipOperate.h"
#include "ui/tips/UITips.h"
#include "ui/tips/UITipsBackGround.h"

COMPONENT(UILevelUpUnlockItem);
COMPONENT(UILevelUP);

void UILevelUpUnlockItem::Bind(Binder& bind) {
    BIND_FIELDS(bind, _icon, _tip);
}

void UILevelUpUnlockItem::setData(const std::string& icon, const std::string& tip) {
    _icon->Reload(icon);
    _tip->UpdateTipData(TipType::Text_OnlyContent, "", tip);
}

void UILevelUP::Bind(Binder& bind) {
    UIBase::Bind(bind);
    BIND_FIELDS(bind, typeObj, lvText, unlockObjsBg, unlockObjSample);
    BIND_HANDLERS(bind, OnConfirmBtnClicked, OnBackgroundClicked);
}

void UILevelUP::RegisterEvent() {
    // OnBackgroundClicked measures from this moment.
    _shownAt = Clock::Now();
    auto& waiting = PlayerData::Of<LevelUps>().waitLevelListKeys;
    typeObj->SetActive(!waiting.empty());
    unlockObjsBg->SetActive(false);
    if (waiting.empty()) return;
    const std::int32_t key = waiting.front();
    // Taken out now, so that DoNextStep finds only the levels still to be shown.
    waiting.pop_front();
    lvText->SetText(std::to_string(GameDataManager::HalfKey(key)));
    ShowUnlocks(key);
}

void UILevelUP::ShowUnlocks(std::int32_t levelKey) {
    struct Unlock {
        std::string icon;
        std::int32_t text;
    };
    const auto level = GameDataManager::GetData<LevelList>(levelKey, Key::Full);
    // Without a row the level number still shows, and the list of unlocks stays hidden.
    if (!level) return;
    const auto icons = ListOf<NString>(level->UnlockIcon);
    const auto texts = ListOf<std::int32_t>(level->UnlockDescId);
    std::vector<Unlock> unlocks;
    // Icons and texts belong together by position, and the shorter list decides: 3 icons and 2
    // texts give 2 entries.
    for (std::size_t i = 0; i < std::min(icons.size(), texts.size()); ++i)
        unlocks.push_back({icons[i]._String(), texts[i]});
    // A single pair that lacks its icon or its text stands for no unlocks; in longer lists such a
    // pair is still shown.
    const bool isPlaceholder =
        icons.size() == 1 && texts.size() == 1 && (icons[0]._String().empty() || texts[0] == 0);
    if (unlocks.empty() || isPlaceholder) return;
    unlockObjSample.fill(unlocks, [](UILevelUpUnlockItem& item, const Unlock& unlock) {
        item.setData(unlock.icon, StringReader::GetString(unlock.text));
    });
    unlockObjsBg->SetActive(true);
}

void UILevelUP::UnregisterEvent() {
    UITips::CloseTip();
    UITipsBackGround::UpdateTipMaskObj(false, nullptr);
}

/// What was tapped for something else, which the window has just covered, doesn't close it unread.
void UILevelUP::OnBackgroundClicked() {
    // A tap 0.4 seconds after opening is ignored, one after a full second confirms.
    constexpr double seconds = 1;
    if (Clock::Now() - _shownAt >= seconds) OnConfirmBtnClicked();
}

void UILevelUP::OnConfirmBtnClicked() {
    // Closing comes first, because DoNextStep may open this same window again.
    Close();
    PlayerData::Of<LevelUps>().DoNextStep();
}
