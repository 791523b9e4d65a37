#include "ui/TutorialManager2.h"

#include "events/PlayerEvents.h"
#include "events/ZOREvent.h"
#include "player/PlayerData.h"
#include "protocol/PacketIds.h"
#include "session/MessageTable.h"

namespace {

/// One bit for each lesson that the player has had.
struct Record {
    std::vector<std::uint64_t> words;
    bool isSynced = false;
};

void A_QuerySelf(const Protocol::PktVariableHeader&, const std::vector<std::uint64_t>& words) {
    PlayerData::Of<Record>() = {words, true};
}

const RegProtocol handlers[] = {{Protocol::Outer::NewbieTeach::ePacketId::A_QuerySelf, &A_QuerySelf}};

}  // namespace

bool TutorialManager2::IsSyncRecord() {
    return PlayerData::Of<Record>().isSynced;
}

bool TutorialManager2::chechTeachStep(std::int32_t recordIdx) {
    if (recordIdx == -1) return true;
    const auto& words = PlayerData::Of<Record>().words;
    const auto bit = static_cast<std::uint32_t>(recordIdx);
    return bit / 64 < words.size() && (words[bit / 64] >> bit % 64 & 1);
}

void TutorialManager2::UpdateAllLockUI() {
    ZOREvent::Raise(OnLocksChanged{});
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
