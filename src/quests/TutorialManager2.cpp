/*
 * Keeps the player's record of lessons and tells whether it has arrived. The server's answer fills
 * it through A_QuerySelf, and IsSyncRecord reads the mark set with it. The other methods give
 * fixed answers that don't depend on the record.
 */
#include "quests/TutorialManager2.h"

#include "player/PlayerData.h"
#include "session/protocol/MessageTable.h"
#include "session/protocol/PacketIds.h"

namespace {

/// One bit for each lesson that the player has had.
struct Record {
    std::vector<std::uint64_t> words;
    bool isSynced = false;
};

void A_QuerySelf(const Protocol::PktVariableHeader&, const std::vector<std::uint64_t>& words) {
    // Replaces the whole record, so words from an earlier answer don't mix with the new ones. An
    // empty list counts as synced too.
    PlayerData::Of<Record>() = {words, true};
}

const RegProtocol handlers[] = {{Protocol::Outer::NewbieTeach::ePacketId::A_QuerySelf, &A_QuerySelf}};

}  // namespace

bool TutorialManager2::IsSyncRecord() {
    return PlayerData::Of<Record>().isSynced;
}

void TutorialManager2::CheckStepFinish(TeachConditionType) {}

bool TutorialManager2::CheckTeaching() {
    return false;
}

std::int32_t TutorialManager2::GetLockTypeByUI(std::int32_t) {
    return 0;
}

bool TutorialManager2::checkSystemPassTeachLock(std::int32_t) {
    return true;
}

std::int32_t TutorialManager2::lockLanguagePkey() {
    return 0;
}
