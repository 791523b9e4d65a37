/*
 * Fills one row for each of four kinds of tool from the player's levels and the tables, then picks
 * what goes with them. RegisterEvent does it in one pass and counts the tools at their highest
 * level on the way; that count decides between the button and the sign that all is done. The
 * button's handler closes the window and raises an event that names whoever improves tools.
 */
#include "farm/tools/UIToolsLevel.h"

#include <array>

#include "data/GameDataManager.h"
#include "data/StringReader.h"
#include "engine/ui/graphics/Text.h"
#include "events/QuestEvents.h"
#include "farm/tools/UIToolControl.h"
#include "player/PlayerData.h"
#include "player/progress/PlayerTools.h"
#include "protocol/enums/ToolFuncType.h"
#include "ui/TutorialManager2.h"
#include "ui/look/AutoRawImage.h"

COMPONENT(UIToolsLevel);

void UIToolsLevel::Bind(Binder& bind) {
    UIBase::Bind(bind);
    BIND_FIELDS(bind, ToolIcon, ToolName, ToolLevel, ToolMaxAni, ToolLevelBtnObj, ToolLevelMaxObj,
                ToolLevelLowObj, improve, asThanks);
    BIND_HANDLERS(bind, clickLevelUpTool);
}

/// 0 while better tools only come as thanks for favours.
static std::int32_t WhoImprovesThem() {
    constexpr std::int32_t somebodySkilled = 156;
    return GameDataManager::GetVariableInteger(somebodySkilled, 0);
}

void UIToolsLevel::RegisterEvent() {
    using enum ToolFuncType;
    // The order is that of the entries in ToolIcon, ToolName, ToolLevel and ToolMaxAni. Each of
    // them needs at least four, since i is used on them without a check.
    constexpr std::array ToolPkey{format, felling, mining, collect};
    constexpr std::int32_t highest = 1800039, lessonOfTools = 184;
    std::size_t finished = 0;
    for (std::size_t i = 0; i < ToolPkey.size(); ++i) {
        const auto key = static_cast<std::int32_t>(ToolPkey[i]);
        const auto row = GameDataManager::GetData<ToolBarFunctionList>(key, Key::Full);
        // A kind without a row keeps its widgets untouched and isn't counted, so finished can't
        // reach four then.
        if (!row) continue;
        const std::int32_t level = PlayerData::Of<PlayerTools>().GetToolLevel(key);
        // A group without tools has 0 as its highest level, so it counts as finished from level 0
        // on.
        const bool isHighest = level >= UIToolControl::GetToolMaxLevel(row->ToolGroup);
        if (const auto tool = UIToolControl::GetToolByLevel(row->ToolGroup, level)) {
            ToolIcon[i]->Reload(tool->ItemIcon._String());
            ToolName[i]->SetText(StringReader::GetString(tool->ToolNameId));
        }
        ToolLevel[i]->SetText(isHighest ? StringReader::GetString(highest) : StringReader::GetLevel(level));
        ToolMaxAni[i]->SetActive(isHighest);
        finished += isHighest;
    }
    const bool isKnown =
        TutorialManager2::chechTeachStep(GameDataManager::GetVariableInteger(lessonOfTools, -1));
    // Exactly one of these three is shown: the first while isKnown is false, else the button for 0
    // to 3 finished tools and the last for 4.
    ToolLevelLowObj->SetActive(!isKnown);
    ToolLevelBtnObj->SetActive(isKnown && finished < ToolPkey.size());
    ToolLevelMaxObj->SetActive(isKnown && finished == ToolPkey.size());
    improve->SetActive(WhoImprovesThem() != 0);
    asThanks->SetActive(WhoImprovesThem() == 0);
}

void UIToolsLevel::clickLevelUpTool() {
    Close();
    ZOREvent::Raise(RequestGuidePlayer{1, WhoImprovesThem()});
}
