#pragma once

#include "native/NativeSingleton.h"
#include "native/TNativeCacheFunction.h"
#include "protocol/records/QuestRecords.h"
#include "session/MessageTable.h"

/// Takes the player's quests and quest flags from the game library, which hands them over in one or several
/// parts before the server's answer arrives.
class NativeQuestManager : public NativeSingleton<NativeQuestManager> {
public:
    struct QuestFlagsFromC {
        NArray Flags;  // 64-bit words, the lowest bit first
        std::int32_t FInish = 0;
    };
    static_assert(PackedSize<QuestFlagsFromC> == 20);
    struct QuestDatasFromC {
        NArray Datas;  // `QuestData`
        std::int32_t FInish = 0;
    };
    static_assert(PackedSize<QuestDatasFromC> == 20);

    // Called by the library

    void GetQuestFlags(const QuestFlagsFromC& part);
    void GetQuestProgressDatas(const QuestDatasFromC& part);

    // All are there: the player has them from now on

    void SetQuestFlagsToPlayerData();
    void SetQuestDatasToPlayerData();

    // Those that have come so far won't be finished

    void ForgetQuestFlags() { m_questFlags.Take(); }
    void ForgetQuestDatas() { m_questDatas.Take(); }

    /// Gives the number of flags.
    struct GetQuestFlagListSize
        : TNativeCacheFunction<NativeQuestManager, GetQuestFlagListSize, std::uint64_t> {};

private:
    MessageList<std::uint64_t> m_questFlags;
    MessageList<Protocol::Data::QuestData> m_questDatas;
};
