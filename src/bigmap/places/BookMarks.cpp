/*
 * Keeps the player's bookmarks by slot and exchanges them with the server. Adding and removing
 * change the local map and raise the event before any answer is there. The answers meet in Tell,
 * which reports success or, after a refusal, starts over with Q_QueryBookMark. The full list may
 * come in several messages, each merged into the map.
 */
#include "bigmap/places/BookMarks.h"

#include "engine/core/Log.h"
#include "events/BigMapEvents.h"
#include "events/ZOREvent.h"
#include "protocol/PacketIds.h"
#include "session/MessageTable.h"
#include "session/SysPluginNet.h"
#include "session/ZORProtocol.h"
#include "ui/dialog/UIPromptMessage.h"

COMPONENT(BookMarks);

using Protocol::eErrorId;
using Protocol::Outer::BigMap::ePacketId;

void BookMarks::Attached() {
    _instance = this;
    MessageTable::On(ePacketId::A_AddBookMark, this, &BookMarks::A_AddBookMark);
    MessageTable::On(ePacketId::A_RemoveBookMark, this, &BookMarks::A_RemoveBookMark);
    MessageTable::On(ePacketId::A_ModifyBookMark, this, &BookMarks::A_ModifyBookMark);
    MessageTable::On(ePacketId::A_QueryBookMark, this, &BookMarks::A_QueryBookMark);
}

const BookMarks::sBookMarkData* BookMarks::Find(std::int32_t index) const {
    const auto found = _bookMarkDatas.find(index);
    return found == _bookMarkDatas.end() || found->second.Type == 0 ? nullptr : &found->second;
}

// Each change is seen at once; a refusal brings back what the server has.

void BookMarks::Q_AddBookMark(const sBookMarkData& data) {
    // Must be asked before the slot is written; afterwards Find would see the new mark itself, and
    // a modify packet would go out instead of an add.
    const bool isNew = !Find(data.Idx);
    Log::Info("{}", isNew ? "Q_AddBookMark" : "Q_ModifyBookMark");
    _bookMarkDatas[data.Idx] = data;
    ZORProtocol::Send(isNew ? ePacketId::Q_AddBookMark : ePacketId::Q_ModifyBookMark, data);
    ZOREvent::Raise(OnUpdateBigMapBookmark{});
}

void BookMarks::Q_RemoveBookMark(std::int32_t index) {
    if (!Find(index)) return;
    _bookMarkDatas.erase(index);
    Log::Info("Q_RemoveBookMark");
    // The packet carries the slot as one byte, which is enough for 0 to 19.
    ZORProtocol::Send(ePacketId::Q_RemoveBookMark, static_cast<std::uint8_t>(index));
    ZOREvent::Raise(OnUpdateBigMapBookmark{});
}

void BookMarks::Q_QueryBookMark() {
    Log::Info("Q_QueryBookMark");
    // The answer is only merged in, so marks that the server doesn't have would remain without
    // this.
    _bookMarkDatas.clear();
    ZORProtocol::Send(ePacketId::Q_QueryBookMark);
}

void BookMarks::A_AddBookMark(eErrorId result) {
    Log::Info("A_AddBookMark");
    Tell(result, 1900040);
}
void BookMarks::A_ModifyBookMark(eErrorId result) {
    Log::Info("A_ModifyBookMark");
    Tell(result, 1900041);
}
void BookMarks::A_RemoveBookMark(eErrorId result) {
    Log::Info("A_RemoveBookMark");
    Tell(result, 1900042);
}

void BookMarks::Tell(eErrorId result, std::int32_t text) {
    // No event is raised here after a refusal; the last message of the new list does that.
    if (!SysPluginNet::CheckSuccess(result)) return Q_QueryBookMark();
    UIPromptMessage::StackMsg(text);
    ZOREvent::Raise(OnUpdateBigMapBookmark{});
}

void BookMarks::A_QueryBookMark(const Protocol::Outer::BigMap::ResultList& answer,
                                const std::vector<sBookMarkData>& bookMarks) {
    Log::Info("A_QueryBookMark");
    if (!SysPluginNet::CheckSuccess(answer.Res)) return;
    for (const sBookMarkData& data : bookMarks)
        _bookMarkDatas[data.Idx] = data;
    // A Finish other than 0 marks the last message, so listeners don't redraw for a list that is
    // half there.
    if (answer.Data.Finish != 0) ZOREvent::Raise(OnUpdateBigMapBookmark{});
}
