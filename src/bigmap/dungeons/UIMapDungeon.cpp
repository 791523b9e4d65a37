/*
 * Shows one dungeon of the big map in a window, from which the player goes in or bookmarks the
 * place. A dungeon unit hands its row and position to Open(), which fills the labels and asks how
 * often the player has been there today. The answer comes back as an event and sets the visit
 * count. ShowEntry() then judges level, visits and ticket anew, as it also does when the storage
 * or the level changes. These steps look the dungeon up by `_dungeonID`, so Open() has to set it
 * before them.
 */
#include "bigmap/dungeons/UIMapDungeon.h"

#include "bigmap/dungeons/DungeonRequests.h"
#include "bigmap/places/BigMapRegion.h"
#include "bigmap/units/BigMapEntity.h"
#include "bigmap/windows/UIMapStronghold.h"
#include "bigmap/windows/bookmarks/UIAddBookmark.h"
#include "data/GameDataManager.h"
#include "data/StringReader.h"
#include "data/rows/ItemsRows.h"
#include "engine/ui/UIRect.h"
#include "engine/ui/controls/Control.h"
#include "engine/ui/graphics/Text.h"
#include "events/BigMapEvents.h"
#include "events/PlayerEvents.h"
#include "events/SessionEvents.h"
#include "native/Read.h"
#include "player/CacheLoginData.h"
#include "player/PlayerData.h"
#include "player/PlayerProfile.h"
#include "player/PlayerUnit.h"
#include "player/items/PlayerStorage.h"
#include "session/StateManager.h"
#include "ui/UIManager.h"
#include "ui/look/AutoRawImage.h"
#include "ui/tips/TipOperate.h"
#include "ui/tips/UITips.h"
#include "ui/tips/UITipsBackGround.h"
#include "ui/widgets/UIConsumeItem.h"

COMPONENT(UIMapDungeonDropItem);
COMPONENT(UIMapDungeon);

static const RegUnitWindow window(
    eBigMapUnitType::Dungeon, +[](BigMapEntity& unit) {
        if (const auto row = unit.strongholdData()) UIManager::OpenUI<UIMapDungeon>(*row, unit.position());
    });

// What is found there

void UIMapDungeonDropItem::Bind(Binder& bind) {
    BIND_FIELDS(bind, DropIcon, TipData);
}

void UIMapDungeonDropItem::UpdateDropItem(std::int32_t itemID) {
    const auto item = GameDataManager::GetData<Itemlist>(itemID, Key::Full);
    if (!item) return;
    DropIcon->Reload(item->ItemIcon._String());
    TipData->UpdateTipData(TipType::Text, StringReader::GetString(item->ItemName),
                           StringReader::GetString(item->ItemDesc));
}

// The window

void UIMapDungeon::Bind(Binder& bind) {
    UIBase::Bind(bind);
    BIND_FIELDS(bind, rootRect, DungeonTitle, DungeonIcon, Coordinate, DungeonDropList, DungeonEnterText,
                bookmarkButton, levelText, ticket, enterButton);
    BIND_HANDLERS(bind, BtnClick_EnterDungeon, BtnClick_Bookmark);
}

void UIMapDungeon::RegisterEvent() {
    Listen(&UIMapDungeon::RefreshDungeonTimes);
    Listen<OnStorageItemModified, OnLevelChanged>(&UIMapDungeon::ShowEntry);
    // Either event can leave the kept count out of date, so it is asked for again rather than
    // reckoned here.
    Listen<OnNewDay, OnReadyGame>(&UIMapDungeon::AskForTimes);
}

// Without an `open`, a call to show turns into hiding. The tips are closed only if this window was
// visible, so that hiding it twice doesn't take away a tip that another window has opened since.
bool UIMapDungeon::Show(bool show, const Opening& open) {
    if (!show && isShow()) {
        UITips::CloseTip();
        UITipsBackGround::UpdateTipMaskObj(false, nullptr);
    }
    return UIBase::Show(show && open, open);
}

void UIMapDungeon::Open(MapAreaStronghold row, Vector3 position) {
    constexpr std::int32_t aDungeon = 1, cell = 1810118;
    // Only type 1 is handled. A row of another type closes the window before any field has
    // changed.
    if (row.StrongholdType != aDungeon) return Close();
    _dungeonID = row.Variable;
    _dungeonPos = position;
    // The last dungeon's count must not decide about this one. Until the answer comes CanEnter()
    // reckons with 0 visits, and the text about them stays hidden.
    _dungeonEnterTime = 0;
    DungeonEnterText->object->SetActive(false);
    if (const auto at = ListOf<std::int32_t>(row.StrongholdCoordinate); at.size() >= 2)
        Coordinate->SetText(StringReader::GetString(cell, at[0], at[1]));
    if (const auto dungeon = GameDataManager::GetData<DungeonList>(_dungeonID, Key::Full)) {
        DungeonTitle->SetText(StringReader::GetString(dungeon->SceneDescId));
        DungeonIcon->Reload(dungeon->StrongholdIcon._String());
        const auto finds = ListOf<std::int32_t>(dungeon->ItemId);
        // The slots are fixed while the finds vary: with six slots and four finds, slots 0 to 3
        // are filled, 4 and 5 hidden. Finds beyond the last slot aren't shown.
        for (std::size_t i = 0; i < DungeonDropList.size(); ++i) {
            DungeonDropList[i]->object->SetActive(i < finds.size());
            if (i < finds.size()) DungeonDropList[i]->UpdateDropItem(finds[i]);
        }
    }
    ShowEntry();
    // What is kept is a cell of the player's own region.
    const BigMapRegion* region = BigMapRegion::FindRegion(position.x, position.z);
    bookmarkButton->SetActive(region && region->nID == PlayerData::Of<PlayerUnit>().MapId);
    UIMapStronghold::UpdateRect(*rootRect, position);
    AskForTimes();
}

void UIMapDungeon::AskForTimes() {
    ZORProtocol::Request_Q_QueryDungeonTimes(_dungeonID);
}

void UIMapDungeon::RefreshDungeonTimes(const OnDungeonTimesChanged& event) {
    // An answer may arrive when the window already shows another dungeon, where its count would be
    // wrong.
    if (event.PKeyDungeon == _dungeonID) UpdateDungeonTimes(event.Times);
}

void UIMapDungeon::UpdateDungeonTimes(std::int32_t count) {
    constexpr std::int32_t visits = 1810200;
    const auto dungeon = GameDataManager::GetData<DungeonList>(_dungeonID, Key::Full);
    if (!dungeon) return;
    // A limit of 0 or less means none. The count isn't kept then, as CanEnter() looks at it only
    // where there is a limit.
    const bool isLimited = dungeon->EnterTime > 0;
    DungeonEnterText->object->SetActive(isLimited);
    if (!isLimited) return;
    _dungeonEnterTime = count;
    DungeonEnterText->SetText(StringReader::GetString(visits, count, dungeon->EnterTime));
    ShowEntry();
}

// The way in

static bool HasLevel(const DungeonList& dungeon) {
    return dungeon.EnterLevel <= OwnLevel();
}

// Level, visits and ticket all have to be right. With a limit of 3, a player with two visits may
// enter and one with three may not. A ticket is needed only if both its item and its number are
// above 0; owning exactly that number is enough.
bool UIMapDungeon::CanEnter(const DungeonList& dungeon) const {
    if (!HasLevel(dungeon)) return false;
    if (dungeon.EnterTime > 0 && _dungeonEnterTime >= dungeon.EnterTime) return false;
    return dungeon.Item <= 0 || dungeon.ItemNum <= 0 ||
           PlayerData::Of<PlayerItems>().GetSingleStorageItem(dungeon.Item).Num >= dungeon.ItemNum;
}

void UIMapDungeon::ShowEntry() {
    const auto dungeon = GameDataManager::GetData<DungeonList>(_dungeonID, Key::Full);
    if (!dungeon) return;
    levelText->object->SetActive(!HasLevel(*dungeon));
    levelText->SetText(StringReader::GetLevel(dungeon->EnterLevel));
    // The same test as in CanEnter(). Both have to change together, or the window would hide a
    // ticket that the button insists on.
    const bool hasTicket = dungeon->Item > 0 && dungeon->ItemNum > 0;
    ticket->object->SetActive(hasTicket);
    if (hasTicket) ticket->DisplayItem({dungeon->Item, dungeon->ItemNum});
    enterButton->SetUsable(CanEnter(*dungeon));
}

void UIMapDungeon::BtnClick_EnterDungeon() {
    const auto dungeon = GameDataManager::GetData<DungeonList>(_dungeonID, Key::Full);
    if (!dungeon || !CanEnter(*dungeon)) return;
    // The id is stored before the state changes, so that the new state finds it from its first
    // moment.
    CacheLoginData::set_dungeon_id(_dungeonID);
    StateManager::ChangeState<StateBasicControl>();
    Close();
}

void UIMapDungeon::BtnClick_Bookmark() {
    Close();
    UIAddBookmark::Ask(_dungeonPos, DungeonTitle->GetText());
}
