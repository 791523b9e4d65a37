/*
 * Registers gallery entries that open the bag, level, talent, profile, web and gift box windows.
 * Several of them first write made-up state into PlayerData's stores and then open their window.
 * Those stores are shared, so a later entry sees what an earlier one left there unless it writes
 * the same things itself.
 */
#include "avatar/card/UIPlayerInfo.h"
#include "data/GameDataManager.h"
#include "data/rows/ItemsRows.h"
#include "engine/core/AtStart.h"
#include "gallery/Gallery.h"
#include "player/PlayerData.h"
#include "player/PlayerProfile.h"
#include "player/bag/UIGiftPack.h"
#include "player/bag/UIItemOperate.h"
#include "player/bag/UIWarehouseNew.h"
#include "player/items/PlayerStorage.h"
#include "player/levelup/LevelUps.h"
#include "player/progress/UITalent.h"
#include "player/unlock/UIConsume.h"
#include "services/AccountService.h"
#include "ui/UIManager.h"
#include "ui/web/UIWebview.h"

using Protocol::eItemType;

namespace {

constexpr const char* group = "The player's things";

// Puts each item of the table above 15001000 into the storage its ItemDepositType names. Counts
// run from 1 to 121 in steps of 20, by the remainder of seven: 15002001 divides evenly and gets 1,
// 15002002 gets 21.
void Fill() {
    auto& things = PlayerData::Of<PlayerItems>();
    things.SetStorageSize(eItemType::Warehouse, 250);
    for (const eItemType storage : {eItemType::Warehouse, eItemType::Backpack}) {
        std::vector<ItemData> all;
        GameDataManager::LoopTable<Itemlist>([&](const Itemlist& item) {
            if (item.Pkey > 15001000 && item.ItemDepositType == static_cast<int>(storage))
                all.push_back({item.Pkey, static_cast<std::uint16_t>(1 + item.Pkey % 7 * 20)});
        });
        things.ClearStorageItems(storage);
        things.SetStorageItems(storage, all);
    }
}

// The storage is a template argument so that each instance is a function without parameters, which
// Gallery::Add can take by address.
template <eItemType storage>
void ShowStorage() {
    Fill();
    UIManager::OpenUI<UIWarehouseNew>(storage);
}

void ShowEmpty() {
    auto& things = PlayerData::Of<PlayerItems>();
    things.SetStorageSize(eItemType::Warehouse, 50);
    things.ClearStorageItems(eItemType::Warehouse);
    things.SetStorageItems(eItemType::Warehouse, {});
    UIManager::OpenUI<UIWarehouseNew>();
}

// Turns short row numbers into full DropList keys. A zero marks an unused place and is left zero,
// so a box with three drops passes 0 as its fourth.
UIGiftPack::Drops Drops(std::array<std::int32_t, 4> rows) {
    for (std::int32_t& row : rows)
        if (row != 0) row = TableTool<DropList>::MakeFullID(row);
    return {rows};
}

const AtStart bagWindows([] {
    Gallery::Add(group, "Warehouse", &ShowStorage<eItemType::Warehouse>);
    Gallery::Add(group, "Backpack", &ShowStorage<eItemType::Backpack>);
    Gallery::Add(group, "Empty warehouse", &ShowEmpty);
    Gallery::Add(group, "New level",
                 [] { PlayerData::Of<LevelUps>().OnLevelUp(Protocol::eProfessionType::None, 6); });
    Gallery::Add(group, "Talents", [] { UIManager::OpenUI<UITalent>(); });
    Gallery::Add(group, "Player's card", [] {
        auto& profile = PlayerData::Of<PlayerProfile>();
        profile.data = {.PlayerId = 123456789, .Level = 5, .Exp = 260};
        profile.looks.RoleName = "Kim of the long way round";
        UIManager::OpenUI<UIPlayerInfo>();
    });
    Gallery::Add(group, "Web page", [] {
        // Built at the first click and kept for later ones.
        static const AccountService service;
        UIManager::OpenUI<UIWebview>("http://" + service.HostAndPort() + "/page/guide");
    });
    Gallery::Add(group, "Throw away", [] {
        UIManager::OpenUI<UIItemOperate>(15002001, std::uint16_t{12}, UIItemOperate::eItemOperateType::Drop);
    });
    Gallery::Add(group, "Pay out of the bag", [] {
        Fill();
        UIManager::OpenUI<UIConsume2New>(39000200);
    });
    Gallery::Add(group, "Choose from a box", [] {
        UIGiftPack::OpenSelectPack(Drops({1201, 1211, 1221, 1231}), 15005013);
    });
    Gallery::Add(group, "What a box held", [] { UIGiftPack::OpenRandomPack(Drops({1101, 1111, 1121, 0})); });
});

}  // namespace
