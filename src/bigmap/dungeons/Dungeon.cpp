/*
 * Lays the land of a dungeon scene and takes the player out when the server closes it. Update
 * waits for the game data and then builds the domains once, pairing each domain with its block
 * list by position. If there is no land to wait for, the counter of height data is set to 0 so
 * that the way in is not held up. When the scene ends, the dungeon data kept elsewhere is cleared.
 */
#include "bigmap/dungeons/Dungeon.h"

#include "data/GameDataManager.h"
#include "engine/core/Binder.h"
#include "engine/core/Log.h"
#include "events/BigMapEvents.h"
#include "events/ZOREvent.h"
#include "farm/gathering/DungeonCollects.h"
#include "player/CacheLoginData.h"
#include "player/PlayerData.h"
#include "ui/confirm/UIConfirmBox.h"
#include "ui/dialog/UIHint.h"
#include "world/World.h"
#include "world/domain/Domain.h"

COMPONENT(Dungeon);

void DungeonDomainBlockData::Bind(Binder& bind) {
    BIND_FIELDS(bind, BlockIndex, pKey, rotation);
}
DungeonDomainBlockInfo::DungeonDomainBlockInfo() {
    // Only the place is given, the rest stays 0: the entry for place 5 is {5, 0, 0}.
    for (int index = 0; index < DUNGEON_DOMIAN_BLOCK_COUNT; ++index)
        BlockInfo.push_back({index});
}
void DungeonDomainBlockInfo::Bind(Binder& bind) {
    BIND_FIELDS(bind, BlockInfo);
}
void Dungeon::Bind(Binder& bind) {
    BIND_FIELDS(bind, DungeonDomainList, _BlockInfoList);
}

/// The way in waits for the heights of land.
static void ExpectNoLand() {
    if (World* world = World::Instance()) world->SetLoadDomainHeightDataCounter(0);
}

void Dungeon::Start() {
    if (Object::FindAll<Domain>().empty()) ExpectNoLand();
    ZOREvent::Register<OnDungeonClose>(this, &Dungeon::HandleDungeonClose);
}

void Dungeon::Update() {
    if (_dungeonDomainLoaded) return Component::Update();
    if (!GameDataManager::IsLoaded()) return;
    // Set before the sizes are compared, so a mismatch is logged once and not on each frame.
    _dungeonDomainLoaded = true;
    if (DungeonDomainList.size() == _BlockInfoList.size()) return createDungeonDomainBlock();
    Log::Error("{}: {} domains, but land for {}", object->Path(), DungeonDomainList.size(),
               _BlockInfoList.size());
    ExpectNoLand();
}

void Dungeon::createDungeonDomainBlock() const {
    for (std::size_t i = 0; i < DungeonDomainList.size(); ++i) {
        Domain* domain = DungeonDomainList[i];
        // A missing domain still takes up its position, which keeps the later domains paired with
        // their own blocks.
        if (!domain) continue;
        domain->ClearDungeonDomainBlock();
        for (const auto& [index, pKey, rotation] : _BlockInfoList[i].BlockInfo)
            domain->SettingDomainBlock(index, pKey, rotation);
        domain->CreateDungeonDomainBlock();
    }
}

void Dungeon::HandleDungeonClose(const OnDungeonClose& data) {
    using enum Protocol::Outer::Dungeon::eDungeonReason;
    // For other reasons the player is not led out from here.
    if (data.CloseReason != Maintain && data.CloseReason != Unknown) return;
    UIConfirmBox::CloseAllPage();  // whatever was asked, it was about this place
    UIHint::ShowHint(HintType::Yes, "", data.CloseReason == Maintain ? "Server Maintain" : "unKnown",
                     &Dungeon::ForceDungeonClose);
}

void Dungeon::ForceDungeonClose() {
    CacheLoginData::EnterOwnVillage();
}

void Dungeon::Destroyed() {
    PlayerData::Of<DungeonCollects>().ClearDungeonData();
    CacheLoginData::set_has_dungeon_id(false);
}
