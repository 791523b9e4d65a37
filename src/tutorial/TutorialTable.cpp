/*
 * Binds the table of lessons to its file and finds lessons by their `Tid`. Binding goes down from
 * the table to its lessons, and from each lesson to its steps and to the quests and lessons that
 * must come before it. The two enums of a step are written as names, which `NamedTraits` turns
 * into values by their position in the arrays below.
 */
#include "tutorial/TutorialTable.h"

#include <algorithm>

#include "engine/core/Binder.h"

COMPONENT(TutorialTable);

// The file calls steps and what they wait for by their names.

namespace {

// clang-format off
constexpr std::string_view showTypes[] = {
    "None", "Focus", "NoFocus", "Hint", "NoHint", "ShowGuide", "ShiftPos", "PlayerTimeline", "FreeAndDetect",
    "NoFreeAndDetect", "OpenUIInTeach", "CloseUIInTeach", "CloseAllUIInTeach", "PlayerVideoLoading",
    "TalkNPC", "PlayerVideoPlay", "OpenLoading", "CloseLoading", "SellBuilding", "ControlEnable",
    "ControlDisable", "PlayerForceMove", "ToolControlEnable", "ToolControlDisable", "UILockEnable",
    "UILockDisable", "UILockMainInfoEnable", "UILockMainInfoDisable", "UILockMapInfoEnable",
    "UILockMapInfoDisable", "UILockMainQuestEnable", "UILockMainQuestDisable", "UILockSystemInfoEnable",
    "UILockSystemInfoDisable", "UILockChatEnterEnable", "UILockChatEnterDisable", "CameraChange",
    "QuestGuildForceShow", "UIBuildLockScroll", "UIBuildUnLockScroll", "UIProductLockScroll",
    "UIProductUnLockScroll", "UISystemTrayOpen"};
// The order must be that of `TeachConditionType`, since a name's position becomes the value:
// `PosCheck` is 6 and `UIOpen` is 7. A name put in the middle shifts those after it.
constexpr std::string_view conditionTypes[] = {
    "None", "Click", "Press", "Release", "PlayerMove", "ViewChange", "PosCheck", "UIOpen", "UIClose",
    "TimelineFinish", "QuestCheck", "PlayerVideoFinish", "Produce", "playerVideoLoadingFinish", "Farm_Format",
    "Farm_Planting", "Farm_Harvest", "Farm_Watering", "Build_Finish", "Farm_Queue_Done", "Collect_Success",
    "DomainBlockSwitch", "GuideProcess", "Quest_Done"};
// clang-format on

template <class Kind>
struct NamedTraits {
    // Names must match exactly, capitals included. An unknown one is reported and leaves the field
    // as it was.
    static void Read(Kind& field, const Json& value, const FieldReader& reader) {
        const std::string name = TextOf(value);
        const auto& names = Names();
        const auto found = std::ranges::find(names, name);
        if (found == std::end(names)) return reader.Error("nothing is called '" + name + "'");
        field = static_cast<Kind>(found - std::begin(names));
    }
    static void Copy(Kind& field, const Kind& from, const LinkMap&) { field = from; }

private:
    static const auto& Names() {
        // The arrays differ in length and so in type; only `if constexpr` lets one function return
        // either. Any other enum would get the condition names.
        if constexpr (std::is_same_v<Kind, TeachShowType>)
            return showTypes;
        else
            return conditionTypes;
    }
};

}  // namespace

// Must stand before the `Bind` methods, which need this way of reading for their enum fields.
template <>
struct FieldTraits<TeachShowType> : NamedTraits<TeachShowType> {};
template <>
struct FieldTraits<TeachConditionType> : NamedTraits<TeachConditionType> {};

void TutorialStep::Bind(Binder& bind) {
    BIND_FIELDS(bind, stepIndex, recordIndex, showType, targetUITag, tagType, tagPKey, collider, offset,
                sizeOffset, showAround, alpha, showFinger, showArrow, ArrowDirect, showDragFinger,
                FingerMirror, HintTextID, HintIdx, GuideAddress, GuideDelay);
    BIND_FIELDS(bind, ShiftTarget, ShiftDir, ShiftCamZoom, ShiftCamDir, TimelineName, TargetUI, VideoAddress,
                NPCBioPkey, SellBuildingPkey, PlayerMoveTarget);
    BIND_FIELDS(bind, conditionType, ConditionParam01, ConditionParam02, ConditionParam03, ConditionPos,
                DelayS, IntroducerMode, IntroduceTalkPkey, IntroduceTalkIcon, IntroduceTalkPos,
                lockLanguagePkey);
}

// `IsOpen` unpacks an entry as `[quest]`, which compiles only while the struct has a single field.
void TutorialQuestCheck::Bind(Binder& bind) {
    BIND_FIELDS(bind, QuestPkey);
}

void TutorialCheck::Bind(Binder& bind) {
    BIND_FIELDS(bind, Tid);
}

void TutorialNode::Bind(Binder& bind) {
    BIND_FIELDS(bind, Tid, FrontQuestCheckList, FrontTotoraialCheckList, StepList);
}

void TutorialTable::Bind(Binder& bind) {
    BIND_FIELDS(bind, TotoraialList);
}

// Gives the first match, or null. The pointer leads into `TotoraialList`, and `Teaching` keeps it
// for the whole lesson, so the list mustn't change meanwhile.
const TutorialNode* TutorialTable::Find(int tid) const {
    const auto found = std::ranges::find(TotoraialList, tid, &TutorialNode::Tid);
    return found == TotoraialList.end() ? nullptr : &*found;
}
