/*
 * Fills the list of land for the chosen page and keeps one line in focus, whose row the info panel
 * describes. SetPage puts the rows of the table through TakeLine, sorts what is left, clones a
 * template for each line and then gives one of them the focus. SetFocus in turn calls SetInfo on
 * the panel, so control runs from list to line and back. The focus lives in two statics of the
 * line class; _focusGroup outlasts a rebuild and lets SetPage find the same group again, and it is
 * set to 0 where the list should start at its top.
 */
#include "build/blocks/UIDBSetAllList.h"

#include <algorithm>

#include "build/blocks/BlockIcons.h"
#include "build/blocks/UIDBSetAllListItem.h"
#include "build/blocks/UIDBSetInfo.h"
#include "data/GameDataManager.h"
#include "data/StringReader.h"
#include "data/rows/ItemsRows.h"
#include "engine/core/Log.h"
#include "engine/core/time/Timers.h"
#include "engine/ui/UIRect.h"
#include "engine/ui/controls/ScrollView.h"
#include "engine/ui/controls/Slider.h"
#include "engine/ui/controls/Toggle.h"
#include "engine/ui/graphics/Picture.h"
#include "engine/ui/graphics/Text.h"
#include "session/TimeComponent.h"
#include "session/clock/Countdown.h"
#include "ui/badges/RedPointKinds.h"
#include "ui/look/ClearList.h"
#include "ui/look/IconManager.h"
#include "ui/widgets/UIGray.h"

COMPONENT(UIDBSetAllList);
COMPONENT(UIDBSetAllListItem);

void UIDBSetAllList::Bind(Binder& bind) {
    BIND_FIELDS(bind, _info, _pages, _list, _itemStorage, _itemStore, _domainBlockCount, _pageTitle, nothing,
                RedPointAll, RedPointStorage, RedPointStore);
    BIND_HANDLERS(bind, ChoosePage, BtnClick_Exit);
}

void UIDBSetAllList::Shown() {
    // The group is forgotten before SetPage runs; otherwise the list would open at the land that
    // had the focus last time.
    UIDBSetAllListItem::_focusGroup = 0;
    _pages->Toggles().front()->SetValueQuietly(true);
    SetPage(0);
    UpdateCount();
}

void UIDBSetAllList::BtnClick_Exit() {
    CloseListProcessRedPoint();
    object->SetActive(false);
}

void UIDBSetAllList::ChoosePage(int page) {
    // The page is an index into tabs and titles, so it has to stay within 0 to 2.
    if (page < 0) return;
    // This has to come before SetPage, because CloseListProcessRedPoint looks at _page and must
    // still find the page that is being left.
    if (_page == 0) CloseListProcessRedPoint();
    UIDBSetAllListItem::_focusGroup = 0;
    SetPage(page);
}

// On page 0 neither test holds it back and both counts go to 0; page 1 clears the level-ups alone,
// page 2 the new land alone.
void UIDBSetAllList::CloseListProcessRedPoint() {
    using enum DomainBlockTabType;
    if (_page != 2) RedPointDomainBlock::SetCountForCall(DomainBlock_LevelUp, 0);
    if (_page != 1) RedPointDomainBlock::SetCountForCall(DomainBlock_NewDomain, 0);
}

/// Whether the row belongs on the page. Of land that the player hasn't, the first row of its group does.
bool UIDBSetAllList::TakeLine(const DomainBlockList& row, std::set<std::int32_t>& seen, Line& line) const {
    // The bits of DomainTab that a page lets through: 3 for page 0, 1 for page 1, 2 for page 2. A
    // row with DomainTab 1 passes on page 0, since 1 & 3 is 1, but not on page 2, since 1 & 2 is
    // 0.
    constexpr std::int32_t canBeOwned = 1, isOffered = 2,
                           tabs[] = {canBeOwned | isOffered, canBeOwned, isOffered};
    // Rented land is taken before DomainTab and ownership are asked, so it is listed on pages 0
    // and 1 whatever they say.
    if (_page != 2) {
        const auto rent = DBSetManager::GetRentData(row.Pkey);
        if (rent.RemainTime > 0) {
            line.SetupRent(row, rent.RemainTime);
            return true;
        }
    }
    if ((row.DomainTab & tabs[_page]) == 0) return false;
    const bool own = DBSetManager::OwnsGroup(row.GroupId);
    // Of an owned group only a row that the player owns is listed. For the other groups insert
    // stands last in the test, because a row turned away earlier must not use up the one place its
    // group has in seen.
    if (own) {
        if (_page == 2 || !DBSetManager::Owns(row)) return false;
    } else if ((row.DomainTab & isOffered) == 0 || _page == 1 || !seen.insert(row.GroupId).second) {
        return false;
    }
    line.Setup(row);
    return true;
}

void UIDBSetAllList::SetPage(int index) {
    _page = index;
    Object* content = _list->Content()->object;
    ClearList(*content, {_itemStorage->object, _itemStore->object});

    std::vector<Line> lines;
    std::set<std::int32_t> seen;
    GameDataManager::LoopTableEX<DomainBlockList>([&](const DomainBlockList& row) {
        Line line;
        if (TakeLine(row, seen, line)) lines.push_back(line);
    });
    DBSetManager::DomainBlockSortList(lines);
    UIDBSetAllListItem *first = nullptr, *known = nullptr;
    float knownAt = 0;  // how far down the list: 1 is its end
    // Has to run by reference, since the place of a line is worked out from its address in the
    // vector.
    for (const Line& line : lines) {
        const bool isMissing = line.RentRemainTime == 0 && !DBSetManager::OwnsGroup(line.Value.GroupId);
        Object* made = (isMissing ? _itemStore : _itemStorage)->object->Clone(content);
        made->SetActive(true);
        auto* entry = made->Get<UIDBSetAllListItem>();
        entry->Setup(line.Value, line.RentRemainTime);
        if (!first) first = entry;
        if (known || line.Value.GroupId != UIDBSetAllListItem::_focusGroup) continue;
        known = entry;
        // At least 1, so that a list of one line doesn't divide by zero. With 5 lines and the
        // third one known, knownAt is 2 / 4 = 0.5; with none known it stays 0 and the list stands
        // at its top.
        const std::size_t last = std::max<std::size_t>(lines.size() - 1, 1);
        knownAt = static_cast<float>(&line - lines.data()) / static_cast<float>(last);
    }
    _list->SetPlace({0, 1 - knownAt});
    nothing->SetActive(lines.empty());
    // The focus waits until the loop is over, because SetFocus overwrites the _focusGroup that the
    // loop compares with.
    if (known || first)
        (known ? known : first)->SetFocus();
    else
        SetInfo(0);
    constexpr std::int32_t titles[] = {1810183, 1810233, 1810234};
    _pageTitle->SetText(StringReader::GetString(titles[index]));
}

void UIDBSetAllList::SetInfo(std::int32_t pkey) {
    _info->object->SetActive(pkey != 0);
    _info->Setup(pkey);
}

// Unlike ChoosePage it leaves _focusGroup alone, so the rebuilt list comes back to the group that
// was chosen.
void UIDBSetAllList::ResetDataCS() {
    SetPage(_page);
    SetInfo(UIDBSetAllListItem::GetFocusPkey());
}

void UIDBSetAllList::Renew() {
    for (UIDBSetAllListItem* line : _list->Content()->object->GetAllBelow<UIDBSetAllListItem>())
        line->ShowShards();
    _info->Renew();
}

void UIDBSetAllList::UpdateCount() {
    std::set<std::int32_t> groups;
    int owned = 0;
    GameDataManager::LoopTableEX<DomainBlockList>([&](const DomainBlockList& row) {
        // Several rows can share a group, so insert lets only the first of them count. It stands
        // before OwnsGroup so that groups the player lacks still enter the total.
        if (row.DomainTab != 0 && groups.insert(row.GroupId).second && DBSetManager::OwnsGroup(row.GroupId))
            ++owned;
    });
    constexpr std::int32_t of = 1800113;
    const std::string count = StringReader::GetSomeOfAll(owned, groups.size());
    Log::Info("{} {}", StringReader::GetString(of), count);
    _domainBlockCount->SetText(count);
}

// A line

void UIDBSetAllListItem::Bind(Binder& bind) {
    BIND_FIELDS(bind, _icon, _shardIcon, _name, _level, _shardCount, _rentTimeText, _shardProgress, _upMark,
                _focusMark, _usedMark, _rentRoot, _bg);
    BIND_HANDLERS(bind, SetFocus);
}

void TintUsed(Graphic& background, Graphic& icon, bool isUsed) {
    // White is set as well, not just the grey, so that a line that is set up again loses its tint.
    const Color color = isUsed ? Color(0xB7 / 255.f, 0xB7 / 255.f, 0xB7 / 255.f, 1) : Color(1, 1, 1, 1);
    background.SetColor(color);
    icon.SetColor(color);
}

void UIDBSetAllListItem::Setup(const DomainBlockList& row, std::uint64_t rentRemainTime) {
    _pkey = row.Pkey;
    _group = row.GroupId;
    _isRented = rentRemainTime != 0;
    // Rented land is treated as the highest level: ShowShards then gives it the text for that, a
    // full bar and no mark for a level-up. Both flags must be set before ShowShards is called
    // below.
    _isHighest = _isRented || row.NextLevel < 1;
    const auto status = DBSetManager::CheckDomainBlockStatus(row);
    // isGrey is worked out now and copied, so the callback doesn't lean on the local status, which
    // ends with this call.
    const auto shade = [this, isGrey = !status.own && !_isRented] {
        if (isGrey) UIGray::SetUIGray(_icon, false);
    };
    IconManager::GetRawImageIcon(_icon, row.DomainIcon2._String(), {this, shade});
    _name->SetText(StringReader::GetString(row.DomainName));
    _level->SetText(std::to_string(row.DomainLevel));

    _shardIcon->object->SetActive(!_isRented);
    if (!_isRented && GameDataManager::GetData<Itemlist>(status.shardPkey, Key::Full))
        SetupItemIcon(status.shardPkey, *_shardIcon);
    ShowShards();
    const bool isUsed = DBSetManager::IsInUse(row.GroupId);
    _usedMark->SetActive(isUsed);
    TintUsed(*_bg, *_icon, isUsed);
    SetRentRemainTime(rentRemainTime, _rentRoot, _rentTimeText);
}

void UIDBSetAllListItem::ShowShards() {
    constexpr std::int32_t highest = 1800039;
    // Looked up anew by _pkey, because Renew calls this on lines that already stand, without
    // another Setup.
    const auto status = DBSetManager::CheckDomainBlockStatus(_pkey);
    _shardCount->SetText(_isHighest
                             ? StringReader::GetString(highest)
                             : StringReader::GetOwnedOfNeeded(status.myShardCount, status.nextShardCount));
    _shardProgress->SetValueQuietly(_isHighest ? 1 : status.ShardShare());
    const bool isEnough = status.HasShards() && !_isHighest;
    UIDBSetInfo::SetSliderAnimator(_shardProgress, _isRented || isEnough);
    _upMark->SetActive(isEnough);
}

void UIDBSetAllListItem::SetRentRemainTime(std::uint64_t time, Object* root, Text* text,
                                           const Callback<void()>& onEnd) {
    if (!root || !text) return;
    root->SetActive(time != 0);
    // Countdown is given the moment of the end, so the time left is added to the server's clock.
    if (time != 0) Countdown::Show(text, TimeComponent::GetServerTime() + time, onEnd);
}

std::int32_t UIDBSetAllListItem::GetFocusPkey() {
    return _focus ? _focus->_pkey : 0;
}

void UIDBSetAllListItem::SetFocus() {
    // The old mark goes off first: when the same line is chosen again, the other order would leave
    // it without its mark.
    if (_focus) _focus->_focusMark->SetActive(false);
    _focusMark->SetActive(true);
    _focus = this;
    _focusGroup = _group;
    if (_pkey != 0 && UIDBSetAllList::Instance()) UIDBSetAllList::Instance()->SetInfo(_pkey);
}
