#pragma once

#include <cstdint>

/// `QuestList.Type`: what a quest belongs to.
enum class eQuestDataType : std::int32_t {
    None,  // in questions: any
    Main,
    Branch,
    Season,
    Daily,
    Guild
};
