// The cards of the build window: what can be bought, or taken out of storage.

#include <algorithm>

#include "build/window/UIBuild.h"
#include "build/window/UIBuildCombine.h"
#include "build/window/UIBuildingCard.h"
#include "data/GameDataManager.h"
#include "data/StringReader.h"
#include "engine/core/Log.h"
#include "engine/core/time/Routine.h"
#include "engine/ui/UIRect.h"
#include "engine/ui/controls/ScrollView.h"
#include "events/LessonEvents.h"
#include "events/PlayerEvents.h"
#include "events/RegEvent.h"
#include "native/Read.h"
#include "world/World.h"

void UIBuild::KeepListPos() {
    _preListPos = _scrollView->Place().x;
}

static void LockPages(const RequestLockPages& request) {
    if (request.List == RequestLockPages::Of::Buildings) UIBuild::SetLockScrollView(request.Lock);
}
static const RegEvent pageListeners[] = {&LockPages};

void UIBuild::SetLockScrollView(bool lock) {
    // Kept even when there is no window; UpdateList() reads it when the cards are next made.
    _lockScrollView = lock;
    if (!_instance) return;
    _instance->_scrollView->horizontal = !lock;
    if (lock) _instance->_scrollView->SetPlace({0, 0});
}

void UIBuild::HandleCurrency(const OnAnyCurrencyChanged&) {
    // The flag is cleared as it is read, so each time it is set leads to one rebuild, and other
    // currency changes lead to none.
    if (std::exchange(_BuyingCoinCash, false)) UpdateList(false);
}

std::string UIBuild::GetStorageSubButtonText(int index) {
    // Index 0 and anything outside 1 to 4 give an empty text. The ids don't rise with the index: 2
    // is 1810019 and 3 is 1810018.
    constexpr std::int32_t names[] = {0, 1810017, 1810019, 1810018, 1810020};
    return index >= 1 && index < std::ssize(names) ? StringReader::GetString(names[index]) : "";
}

// The shop

UIBuild::UpdateListSortData UIBuild::SortDataOf(const BuildingListList& row) {
    World::GetBuildingLockInfoData asked;
    asked.pkey = row.Pkey;
    const auto lock = World::GetBuildingLockInfo::Ask(World::Instance(), asked);
    // Filled by position, so the order must match the struct. The 0 is Layer, which is worked out
    // below.
    UpdateListSortData line{lock.curCount,
                            lock.maxCount,
                            lock.nextLevel,
                            lock.domainBlockGroup,
                            lock.haveDomainBlock,
                            0,
                            row,
                            {}};
    line.CombineData = UIBuildCombine::GetCombineDataByBuildingPkey(row.Pkey);

    const bool hasRoom = lock.curCount < lock.maxCount;
    // Layer 0 can be built; 1 and 2 get the locked card and come later. A block group needs its
    // block, and room or a maximum of 0. Without a group, 2 of 2 gives 1 if a next level is named
    // and 2 if not, while a maximum of 0 gives 0 only without a next level.
    if (lock.domainBlockGroup > 0)
        line.Layer = lock.haveDomainBlock > 0 && (hasRoom || lock.maxCount == 0) ? 0 : 1;
    else if (lock.maxCount != 0)
        line.Layer = hasRoom ? 0 : lock.nextLevel != 0 ? 1 : 2;
    else
        line.Layer = lock.nextLevel == 0 ? 0 : 1;
    return line;
}

void UIBuild::UpdateList(bool resetPos) {
    if (_mode == Mode::Storage) return CreateStorageList(resetPos);
    // The position has to be read before MakeList() sets the list back to 0.
    if (!resetPos) KeepListPosOfCards();
    std::vector<UpdateListSortData> lines;
    GameDataManager::LoopTable<BuildingListList>([&](const BuildingListList& row) {
        // Pages count from 0 but groups in the table from 1, and sub page 0 takes in every sort of
        // the group.
        const bool isOfPage = row.BuildingType != 0 && row.BuildingGroup == _pageIndex + 1;
        if (isOfPage && (_pageSubIndex == 0 || row.BuildingGroupSort == _pageSubIndex))
            lines.push_back(SortDataOf(row));
    });
    // The pkey settles ties: the sort isn't stable, and equal cards could otherwise change places.
    std::ranges::sort(lines, {}, [](const UpdateListSortData& line) {
        return std::tuple(line.Layer, line.Data.BuildingTag, line.Data.Pkey);
    });
    std::vector<MakeCard> cards;
    // Each entry is a function that MakeCards() may run frames later, so it holds its own copy of
    // the line; the local list is gone by then.
    for (const UpdateListSortData& line : lines)
        cards.push_back([this, line] {
            UIBuildingCard& card = AddCard(line.Layer == 0 ? *_itemBase_Build : *_itemBase_Locked, line.Data);
            card._HaveCount = line.HaveCount;
            card._LimitCount = line.LimitCount;
            card._NextLevel = line.NextLevel;
            card._CombineData = line.CombineData;
            card._DomainBlockGroup = line.DomainBlockGroup;
            card._HaveDomainBlock = line.HaveDomainBlock;
            if (line.Layer == 0) card.UpdateRedPoint(line.Data.Pkey, false);
        });
    _scrollView->horizontal = !_lockScrollView;
    // A locked list begins at 0 even when the caller wants the position kept.
    MakeList(std::move(cards), resetPos || _lockScrollView ? 0 : _preListPos);
}

// Storage

void UIBuild::CreateStorageList(bool resetPos) {
    if (!resetPos) KeepListPosOfCards();
    std::vector<BuildingListList> kinds;  // in the order in which they are met
    // A null pointer asks for the first record, each record leads to the next, and null ends the
    // loop.
    const auto step = [](NPtr last) { return World::LoopBuildingNetData::Ask(World::Instance(), last); };
    for (NPtr record = step(NPtr::_Null); record.IsNotNull(); record = step(record)) {
        const auto building = record.ToStruct<UpdateBuilding>();
        // A record with both coordinates at 0 or above stands in the village; a negative X or Y
        // means that it is stored.
        if (building.Position.X >= 0 && building.Position.Y >= 0) continue;
        const auto row = GameDataManager::GetData<BuildingListList>(building.PKeyBuilding, Key::Full, false);
        if (!row) {
            Log::Error("Server BuildingID:{} pkey is {}", building.DomainObjectId, building.PKeyBuilding);
            continue;
        }
        const bool isOfPage = row->WarehouseGroup == _pageIndex + 1 &&
                              (_pageSubIndex == 0 || row->BuildingGroupSort == _pageSubIndex);
        // Several stored pieces of one kind share a card, so each kind is added once.
        if (isOfPage && std::ranges::find(kinds, row->Pkey, &BuildingListList::Pkey) == kinds.end())
            kinds.push_back(*row);
    }
    std::vector<MakeCard> cards;
    for (const BuildingListList& row : kinds)
        cards.push_back([this, row] {
            UIBuildingCard& card = AddCard(*_itemBase_Storage, row);
            const UpdateListSortData line = SortDataOf(row);
            card._HaveCount = line.HaveCount;
            card._LimitCount = line.LimitCount;
            card._NextLevel = line.NextLevel;
            card.UpdateRedPoint(row.Pkey, _pageIndex + 1 != std::ssize(_togglePages));
        });
    MakeList(std::move(cards), resetPos ? 0 : _preListPos);
}

// The cards

UIBuildingCard& UIBuild::AddCard(UIBuildingCard& base, const BuildingListList& row) {
    // The copy goes under the same parent as its template and gets its row before it becomes
    // active; the caller fills in the other fields.
    Object* made = base.object->Clone(base.object->Parent());
    _cards.push_back(made);
    auto* card = made->Get<UIBuildingCard>();
    card->_ConstData = row;
    made->SetActive(true);
    return *card;
}

void UIBuild::ClearList() {
    // The routine is stopped first, or it would go on adding cards to the emptied list.
    _making.Stop();
    for (Object* card : std::exchange(_cards, {}))
        if (card) card->Destroy();
}

/// What is seen now, unless the cards are still being made.
void UIBuild::KeepListPosOfCards() {
    // While cards are being made the list stands at 0, and keeping that would overwrite the
    // position it is to return to.
    if (!_cards.empty() && !_making.IsRunning()) KeepListPos();
}

void UIBuild::MakeList(std::vector<MakeCard> cards, float place) {
    ClearList();
    // Old cards are cleared in either case, but new ones are made only for a window that is shown.
    if (!isShow()) return;
    _scrollView->SetPlace({0, 0});
    _nothingHere->SetActive(cards.empty());
    _making = StartRoutine(MakeCards(std::move(cards), place));
}

/// A few at once, to fill what is seen, then one a frame.
Routine UIBuild::MakeCards(std::vector<MakeCard> cards, float place) {
    constexpr std::size_t atOnce = 6;
    for (std::size_t i = 0; i < cards.size(); ++i) {
        // Cards 0 to 5 come without a wait and each later one a frame apart, so 10 cards need 4
        // more frames. The vector is passed by value so that it lives on in the coroutine during
        // these waits.
        if (i >= atOnce) co_await NextFrame();
        cards[i]();
    }
    // Cloned after the cards, and kept in _cards so that ClearList() destroys it with them.
    Object* end = _itemBase_End->Clone(_itemBase_End->Parent());
    end->SetActive(true);
    _cards.emplace_back(end);
    // Set last, because the list has its full length only now and a far position couldn't be
    // reached earlier.
    if (place > 0) _scrollView->SetPlace({place, 0});
}
