/*
 * Shows the kept cells as rows, filtered by the tab that is on. Reload counts them and then calls
 * Reflash, which fills the rows; it runs on opening and whenever OnUpdateBigMapBookmark comes in.
 * Each row holds its own copy of a record, and its buttons act on that copy. Deleting only asks
 * BookMarks, so the row stays until the update message rebuilds the list.
 */
#include "bigmap/windows/bookmarks/UIManageBookmark.h"

#include <algorithm>

#include "bigmap/camera/BigMapCameraAnimation.h"
#include "bigmap/places/BigMapRegion.h"
#include "bigmap/places/BookMarks.h"
#include "bigmap/windows/PlaceTexts.h"
#include "bigmap/windows/UIBigMapTouch.h"
#include "data/AddressReader.h"
#include "data/StringReader.h"
#include "engine/input/Input.h"
#include "engine/ui/controls/Toggle.h"
#include "engine/ui/graphics/Picture.h"
#include "engine/ui/graphics/Text.h"
#include "events/BigMapEvents.h"
#include "protocol/Constant.h"
#include "ui/look/IconManager.h"

COMPONENT(UIManageBookmark);
COMPONENT(UIManageBookmarkItem);

using Protocol::Data::sBookMarkData;

void UIManageBookmark::Bind(Binder& bind) {
    UIBase::Bind(bind);
    BIND_FIELDS(bind, itemTemplate, tabToggle, numText, noneObj);
    BIND_HANDLERS(bind, Reflash);
}

void UIManageBookmark::RegisterEvent() {
    Listen<OnUpdateBigMapBookmark>(&UIManageBookmark::Reload);
}

void UIManageBookmark::Reload() {
    std::size_t count = 0;
    // Slots of type 0 aren't counted. The number is for all signs, whichever tab is on, and 0
    // while there are no BookMarks.
    if (const BookMarks* kept = BookMarks::instance())
        count =
            std::ranges::count_if(kept->bookMarkDatas(), [](const auto& mark) { return mark.second.Type; });
    numText->SetText(StringReader::GetSomeOfAll(count, Protocol::Constant::cBigMapMaxBookMark));
    Reflash();
}

void UIManageBookmark::Reflash() {
    const auto on = std::ranges::find_if(tabToggle, [](const auto& toggle) { return toggle->Value(); });
    // The tab's place is the type it shows: tab 0 takes all, tab 2 only marks of type 2. If no
    // toggle is on, all are shown.
    const auto type = on == tabToggle.end() ? 0 : on - tabToggle.begin();
    std::vector<sBookMarkData> shown;
    if (const BookMarks* kept = BookMarks::instance())
        for (const auto& [slot, mark] : kept->bookMarkDatas())
            if (mark.Type != 0 && (type == 0 || mark.Type == type)) shown.push_back(mark);
    noneObj->SetActive(shown.empty());
    itemTemplate.fill(shown, [](UIManageBookmarkItem& item, const sBookMarkData& mark) {
        // The record has to be in place before Reload, which reads the texts and the sign from it.
        item.bookMarkData = mark;
        item.Reload();
    });
}

// One of them

void UIManageBookmarkItem::Bind(Binder& bind) {
    BIND_FIELDS(bind, memoText, gridText, typeImage);
    BIND_HANDLERS(bind, BtnClick_Go, BtnClick_Del);
}

void UIManageBookmarkItem::Reload() {
    memoText->SetText(bookMarkData.Memo);
    // BtnClick_Go turns the cell into a place in the same way, so the camera flies to where these
    // coordinates point. Change both together.
    gridText->SetText(PlaceTexts::Coordinates(BigMapRegion::UnitGridToPos(bookMarkData.Grid, 0)));
    IconManager::GetRawImageIcon(typeImage, PlaceTexts::SignOf(bookMarkData.Type));
}

void UIManageBookmarkItem::BtnClick_Go() {
    constexpr std::int32_t found = 89000047;
    UIBigMapTouch::LeavePlace();
    if (BigMapCameraAnimation* flight = BigMapCameraAnimation::instance())
        flight->Play(BigMapRegion::UnitGridToPos(bookMarkData.Grid, 0), 0, AddressReader::GetAddress(found));
}

void UIManageBookmarkItem::BtnClick_Del() {
    Input::EndTaps();  // the next one moves up
    if (BookMarks* kept = BookMarks::instance()) kept->Q_RemoveBookMark(bookMarkData.Idx);
}
