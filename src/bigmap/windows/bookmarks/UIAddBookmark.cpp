/*
 * Edits one bookmark slot at a time. Open works out the slot from the cell and keeps it in index;
 * BtnClick_Add then sends a record for that slot and BtnClick_Del asks for its removal. Both leave
 * the change to BookMarks and close the window without waiting for a result.
 */
#include "bigmap/windows/bookmarks/UIAddBookmark.h"

#include <algorithm>

#include "bigmap/places/BigMapRegion.h"
#include "bigmap/places/BookMarks.h"
#include "bigmap/windows/PlaceTexts.h"
#include "common/StringHelper.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/controls/TextField.h"
#include "engine/ui/controls/Toggle.h"
#include "engine/ui/graphics/Text.h"
#include "protocol/Constant.h"
#include "ui/UIManager.h"
#include "ui/dialog/UIPromptMessage.h"

COMPONENT(UIAddBookmark);

void UIAddBookmark::Bind(Binder& bind) {
    UIBase::Bind(bind);
    BIND_FIELDS(bind, memoText, gridText, typeToggle, delBtn);
    BIND_HANDLERS(bind, BtnClick_Add, BtnClick_Del, ClipNote);
}

void UIAddBookmark::Init() {
    --memoText->longest;  // the record ends the note with a zero
}

/// Letters with accents take more room in the record than others, and Chinese ones still more.
void UIAddBookmark::ClipNote(std::string note) {
    // The limit is in bytes, and a note that reaches it is already too long. If it were 64, 21
    // letters of three bytes each would pass with 63, and 22 would be clipped.
    constexpr std::size_t tooLong = Protocol::Constant::cBigMapMaxBookMarkMemoSize;
    if (note.size() >= tooLong) memoText->SetValueQuietly(StringHelper::ClipByBytes(note, tooLong));
}

/// The slot that has the cell, else the first free one, else -1.
static std::int32_t SlotFor(const BookMarks& kept, std::uint32_t grid) {
    // The cell is looked for first, so saving it again reuses its slot and doesn't take a second
    // one. With slots 0, 1 and 3 taken by other cells, the answer is 2.
    for (const auto& [slot, mark] : kept.bookMarkDatas())
        if (mark.Type != 0 && mark.Grid == grid) return slot;
    for (std::int32_t slot = 0; slot < Protocol::Constant::cBigMapMaxBookMark; ++slot)
        if (!kept.Find(slot)) return slot;
    return -1;
}

void UIAddBookmark::Ask(Vector3 position, std::string note) {
    UIManager::CloseUI<UIAddBookmark>();
    UIManager::OpenUI<UIAddBookmark>(position, std::move(note));
}

void UIAddBookmark::Open(Vector3 place, std::string note) {
    const BookMarks* kept = BookMarks::instance();
    if (!kept) return Close();
    position = place;
    gridText->SetText(PlaceTexts::Coordinates(position));
    index = SlotFor(*kept, BigMapRegion::UnitPosToGrid(position));
    const auto* mark = kept->Find(index);
    memoText->SetValue(mark ? std::string(mark->Memo) : std::move(note));
    // Types count from 1 and toggles from 0. SlotFor picks a taken slot only if its type isn't 0,
    // so the subtraction below stays in range; a type beyond the last toggle falls back to 1.
    const std::size_t type = mark && mark->Type <= typeToggle.size() ? mark->Type : 1;
    typeToggle[type - 1]->SetValueQuietly(true);
    delBtn->SetUsable(mark);
}

void UIAddBookmark::BtnClick_Add() {
    constexpr std::int32_t noMore = 1900035;
    // With no slot free, the window stays open after the message, and the note isn't lost.
    if (index < 0) return UIPromptMessage::CenterMsg(noMore);
    const auto on = std::ranges::find_if(typeToggle, [](const auto& toggle) { return toggle->Value(); });
    Protocol::Data::sBookMarkData mark;
    mark.Idx = static_cast<std::uint8_t>(index);
    mark.Grid = BigMapRegion::UnitPosToGrid(position);
    // Back from the toggle's place to the type: the third toggle gives 2 + 1 = 3. If none is on,
    // the type is 1.
    mark.Type = static_cast<std::uint8_t>(on == typeToggle.end() ? 1 : on - typeToggle.begin() + 1);
    mark.Memo = memoText->Value();
    if (BookMarks* kept = BookMarks::instance()) kept->Q_AddBookMark(mark);
    Close();
}

void UIAddBookmark::BtnClick_Del() {
    if (BookMarks* kept = BookMarks::instance()) kept->Q_RemoveBookMark(index);
    Close();
}
