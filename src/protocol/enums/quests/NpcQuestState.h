#pragma once

#include <cstdint>

/// What the mark over a villager's head says.
enum class eNPCQuestState : std::int32_t {
    AcceptOtherQuest = 1,
    AcceptMainQuest,
    CompleteOther,
    CompleteMain,
    None,
    TalkOther = CompleteOther,
    TalkMain = CompleteMain
};
