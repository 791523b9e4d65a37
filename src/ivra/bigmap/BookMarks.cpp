// Places on the big map that the player keeps.

#include <vector>

#include "ivra/core/Network.h"
#include "ivra/core/RecordJson.h"
#include "ivra/core/State.h"
#include "protocol/records/bigmap/BigMapRecords.h"

using Protocol::eErrorId;
using Protocol::Data::sBookMarkData;
using Protocol::Outer::BigMap::ePacketId;
using namespace Protocol::Constant;

namespace {

std::array<sBookMarkData, cBigMapMaxBookMark> marks;  // by slot; kind 0 is an empty one

const state::Kept keptBookMarks("bookMarks", marks);

// Serves both adding and modifying: a new mark needs an empty slot, a changed one a filled slot.
// If slot 4 holds a mark of kind 2, adding there fails and modifying passes.
eErrorId Put(const sBookMarkData& mark, bool isNew) {
    constexpr std::uint8_t kinds = 3;
    // The range is tested first, since the second test already reads the slot.
    if (mark.Idx >= marks.size() || (marks[mark.Idx].Type == 0) != isNew)
        return eErrorId::BigMap_BookMarkFail_Idx;
    // Cells count from 1, and the last one is cBigMapTotalGrid itself.
    if (mark.Grid == 0 || mark.Grid > cBigMapTotalGrid) return eErrorId::BigMap_BookMarkFail_Grid;
    // Kind 0 has to be refused, or the stored mark would read as an empty slot.
    if (mark.Type == 0 || mark.Type > kinds) return eErrorId::BigMap_BookMarkFail_Type;
    marks[mark.Idx] = mark;
    state::Changed();
    return eErrorId::Success;
}

eErrorId Remove(std::uint8_t index) {
    if (index >= marks.size() || marks[index].Type == 0) return eErrorId::BigMap_BookMarkFail_Idx;
    marks[index] = {};
    state::Changed();
    return eErrorId::Success;
}

const network::On add(10821, "Q_AddBookMark", PackedSize<eErrorId>, [](network::Request& request) {
    network::Send(ePacketId::A_AddBookMark, Put(request.Read<sBookMarkData>(), true));
});
const network::On remove(10823, "Q_RemoveBookMark", PackedSize<eErrorId>, [](network::Request& request) {
    network::Send(ePacketId::A_RemoveBookMark, Remove(request.Read<std::uint8_t>()));
});
const network::On modify(10825, "Q_ModifyBookMark", PackedSize<eErrorId>, [](network::Request& request) {
    network::Send(ePacketId::A_ModifyBookMark, Put(request.Read<sBookMarkData>(), false));
});
// Empty slots are left out, so a place in the list is not the slot; Idx tells it, as Put stores
// each mark under its own Idx.
const network::On question(10827, "Q_QueryBookMark", 8, [](auto&) {
    std::vector<sBookMarkData> all;
    for (const sBookMarkData& mark : marks)
        if (mark.Type != 0) all.push_back(mark);
    network::SendList(ePacketId::A_QueryBookMark, all, eErrorId::Success);
});

}  // namespace
