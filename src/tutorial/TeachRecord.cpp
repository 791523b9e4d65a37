// The record of lessons: one bit for each step that the player has done. The server keeps it.

#include <algorithm>
#include <utility>
#include <vector>

#include "engine/core/Log.h"
#include "events/LessonEvents.h"
#include "events/ZOREvent.h"
#include "player/PlayerPart.h"
#include "protocol/Constant.h"
#include "protocol/PacketIds.h"
#include "session/MessageTable.h"
#include "session/ZORProtocol.h"
#include "tutorial/Teaching.h"
#include "ui/TutorialManager2.h"

using namespace Protocol::Outer;

namespace {

struct TutorialStepRecord {
    // A step's bit is found by dividing its index by 64: index 130 is bit 2 of word 2. 640 bits
    // make ten words.
    static constexpr std::size_t RecordMax = 640, inWord = 64;

    std::vector<std::uint64_t> words = std::vector<std::uint64_t>(RecordMax / inWord);
    bool isAsked = false, isSync = false;

    std::int32_t Length() const { return static_cast<std::int32_t>(words.size() * inWord); }
    bool Has(std::int32_t idx) const { return idx >= 0 && idx < Length(); }
    bool Get(std::int32_t idx) const { return Has(idx) && (words[idx / inWord] >> idx % inWord & 1); }
    // This doesn't check the index itself, so callers must ask `Has` first; otherwise the write
    // lands outside the vector.
    void Set(std::int32_t idx, bool value) {
        const std::uint64_t bit = std::uint64_t{1} << idx % inWord;
        words[idx / inWord] = value ? words[idx / inWord] | bit : words[idx / inWord] & ~bit;
    }
};

TutorialStepRecord& Record() {
    return PlayerData::Of<TutorialStepRecord>();
}

void A_QuerySelf(const Protocol::PktVariableHeader&, const std::vector<std::uint64_t>& words) {
    TutorialManager2::resetRecord(words);
    // Set before the locks are refreshed, so that whatever asks `IsSyncRecord` during the refresh
    // no longer sees the record as missing.
    Record().isSync = true;
    TutorialManager2::UpdateAllLockUI();  // it may come when the village is there already
}

/// A change that was refused stays here until the record is asked for again: else its step would come back.
void A_Change(std::uint8_t result, std::uint16_t idx, std::uint8_t value) {
    if (result != 0) return Log::Info("teach Save Error {} idx:{} switch:{}", result, idx, value);
    if (Record().Has(idx)) Record().Set(idx, value != 0);
}

const RegProtocol handlers[] = {{NewbieTeach::ePacketId::A_QuerySelf, &A_QuerySelf},
                                {NewbieTeach::ePacketId::A_Change, &A_Change}};

}  // namespace

void TutorialManager2::GetAllRecord() {
    Record().isAsked = true;
    ZORProtocol::Send(NewbieTeach::ePacketId::Q_QuerySelf, std::uint8_t{0});
}

// True once the record was asked for, the server has answered and the table of lessons is there.
// Before the first request it is false without a warning, as nothing is being waited for yet.
bool TutorialManager2::IsSyncRecord() {
    if (!Record().isAsked) return false;
    const bool isLoaded = Teaching::Instance() && Teaching::Instance()->LoadData();
    if (!Record().isSync) Log::Warning("Teach Wait Server");
    if (!isLoaded) Log::Warning("Teach Wait Table(Addressable Error?)");
    return Record().isSync && isLoaded;
}

bool TutorialManager2::GetRecord(std::int32_t idx) {
    return Record().Get(idx);
}

void TutorialManager2::SetRecord(std::int32_t idx, bool ret, bool force) {
    // Steps without a bit have a negative index and end here. An unchanged value sends nothing
    // unless `force` is set.
    if (!Record().Has(idx) || (!force && Record().Get(idx) == ret)) return;
    Record().Set(idx, ret);
    ZORProtocol::Send(NewbieTeach::ePacketId::Q_Change, static_cast<std::uint16_t>(idx),
                      static_cast<std::uint8_t>(ret));
    ZOREvent::Raise(OnLessonRecorded{idx});
}

void TutorialManager2::resetRecord(std::vector<std::uint64_t> list) {
    // A shorter list is filled up with zero words, so steps it doesn't reach count as not done;
    // three words become ten, while twelve stay twelve.
    list.resize(std::max(list.size(), TutorialStepRecord().words.size()));
    Record().words = std::move(list);
}

void TutorialManager2::SetAllRecords() {
    // Changes only the local copy: nothing is sent and no event is raised. `skipteach` tells the
    // server separately, and works out which buildings are left to sell before it comes here,
    // because that reads these bits.
    std::ranges::fill(Record().words, ~std::uint64_t{0});
}

void TutorialManager2::ShowAllRecord() {
    for (std::int32_t idx = 0; idx < Record().Length(); ++idx)
        Log::Info("{} {}", idx, Record().Get(idx) ? "True" : "False");
}
