#pragma once

#include <cstdint>

// What lessons need of the rooms above them

/// The list of quests beside the village is to be there, unfolded.
struct RequestQuestDetail {};
/// The system tray is to fold out.
struct RequestSystemTray {};
/// A list's pages stay where they are, or may be turned again.
struct RequestLockPages {
    enum class Of { Buildings, Products } List{};
    bool Lock = false;
};

// What they tell

/// A bit of the record was set or taken back.
struct OnLessonRecorded {
    std::int32_t RecordIdx = 0;
};
struct OnLessonStepFinished {
    std::int32_t RecordIdx = 0;
};
struct OnLessonSkipped {
    std::int32_t Tid = 0, RecordIdx = -1;
};
