#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "engine/core/Component.h"
#include "engine/math/Vector.h"
#include "ui/TutorialManager2.h"

/// What a step of a lesson does when it begins.
enum class TeachShowType {
    None,
    Focus,
    NoFocus,
    Hint,
    NoHint,
    ShowGuide,
    ShiftPos,
    PlayerTimeline,
    FreeAndDetect,
    NoFreeAndDetect,
    OpenUIInTeach,
    CloseUIInTeach,
    CloseAllUIInTeach,
    PlayerVideoLoading,
    TalkNPC,
    PlayerVideoPlay,
    OpenLoading,
    CloseLoading,
    SellBuilding,
    ControlEnable,
    ControlDisable,
    PlayerForceMove,
    ToolControlEnable,
    ToolControlDisable,
    UILockEnable,
    UILockDisable,
    UILockMainInfoEnable,
    UILockMainInfoDisable,
    UILockMapInfoEnable,
    UILockMapInfoDisable,
    UILockMainQuestEnable,
    UILockMainQuestDisable,
    UILockSystemInfoEnable,
    UILockSystemInfoDisable,
    UILockChatEnterEnable,
    UILockChatEnterDisable,
    CameraChange,
    QuestGuildForceShow,
    UIBuildLockScroll,
    UIBuildUnLockScroll,
    UIProductLockScroll,
    UIProductUnLockScroll,
    UISystemTrayOpen
};

/// What a mark marks. Only of plain ones there is just one for each tag.
enum class TutorialMarkType {
    Normal = 0,
    Format = 1,
    Seed = 2,
    Watering = 3,
    Reap = 4,
    Build = 6,
    Product = 7,
    AnimalHouse = 8,
    DomainBlock = 9,
    DomainBlockMake = 10,
    SystemInfo = 11,
    CollectPoint = 12,  // floats over something in the world
    Player = 13         // in a list
};

enum class IntroduceType { Close, Open, Keep };
enum class IntroduceIconType { Head1, Head2, Head3, Head4 };

struct TutorialStep {
    int stepIndex = 0;
    int recordIndex = 0;  // the bit that says it is done; below 0: none
    TeachShowType showType{};

    // What it points at, and how (`Focus`, `FreeAndDetect`)
    std::string targetUITag;
    TutorialMarkType tagType{};
    int tagPKey = 0;        // which of several with that tag
    bool collider = false;  // all touches go to the target; else they go where they would
    Vector2 offset{0, 0}, sizeOffset{0, 0};
    bool showAround = false;  // darkens the rest
    float alpha = 0;
    bool showFinger = false, showArrow = false;
    float ArrowDirect = 0;  // turns both, and where the hand pulls, in degrees
    bool showDragFinger = false, FingerMirror = false;

    int HintTextID = 0, HintIdx = 0;
    std::string GuideAddress;
    float GuideDelay = 0;  // seconds before the picture can be closed
    Vector3 ShiftTarget{0};
    float ShiftDir = 0, ShiftCamZoom = 0, ShiftCamDir = 0;
    std::string TimelineName, TargetUI, VideoAddress;
    int NPCBioPkey = 0, SellBuildingPkey = 0;
    Vector3 PlayerMoveTarget{0};

    // What ends it
    TeachConditionType conditionType{};
    int ConditionParam01 = 0;      // a quest; done, it ends any step
    float ConditionParam02 = 0;    // how near to the place
    std::string ConditionParam03;  // a window
    Vector3 ConditionPos{0};
    float DelayS = 0;  // how long one lasts that waits for nothing

    // Who speaks
    IntroduceType IntroducerMode{};
    int IntroduceTalkPkey = 0;
    IntroduceIconType IntroduceTalkIcon{};
    Vector2 IntroduceTalkPos{0, 0};
    int lockLanguagePkey = 1900108;  // told to whoever touches what is locked

    void Bind(Binder& bind);
};

struct TutorialQuestCheck {
    int QuestPkey = 0;
    void Bind(Binder& bind);
};
struct TutorialCheck {
    int Tid = 0;
    void Bind(Binder& bind);
};

/// A lesson: what has to be done before, and its steps.
struct TutorialNode {
    int Tid = 0;
    std::vector<TutorialQuestCheck> FrontQuestCheckList;
    std::vector<TutorialCheck> FrontTotoraialCheckList;
    std::vector<TutorialStep> StepList;

    void Bind(Binder& bind);
};

/// All lessons, in the order in which they are looked through: `Tutorial/TeachData`.
class TutorialTable : public Component {
public:
    std::vector<TutorialNode> TotoraialList;

    /// The first with that id; null when there is none.
    const TutorialNode* Find(int tid) const;

    void Bind(Binder& bind) override;
};
