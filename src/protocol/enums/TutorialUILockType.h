#pragma once

#include <cstdint>

/// The buttons that the tutorial locks. Each is the full key of its `TutorialUnlockUi` row.
enum class TutorialUILockType : std::int32_t {
    none = 0,
    Rider = 114000100,
    Shop,
    Build,
    SystemTray,
    View,
    Event,
    Guild = 114000201,
    Friend,
    Partner,
    Talent,
    DomainBlock,
    Bag,
    Set,
    BlockMaker,
    BigMapEnter = 114000401,
    MapEnter,
    MallEnter,
    MissionAndOrder = 114000501,
    OrderHelp = 114000601,
    Build_cancel = 114000701,
    Build_rotate,
    Build_close,
    Product_close,
    Animal_close,
    FarmInterrupt,
    DailyQuest = 114000801,
    MailBox,
    Uiinteract = 114000901,
    UIBuildLevel = 114001001,
    MainQuest_close = 114001101,
    Box_Event = 114001201,
    VIP = 114001301
};
