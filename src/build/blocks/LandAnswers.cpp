// What the game library tells of the player's land.

#include <algorithm>
#include <memory>

#include "build/DBSetManager.h"
#include "build/blocks/UIBlockMaker.h"
#include "build/blocks/UIDBSetBuildings.h"
#include "build/blocks/UIDBSetUnlock.h"
#include "build/blocks/UIDomainblockSetNew.h"
#include "data/GameDataManager.h"
#include "data/rows/ItemsRows.h"
#include "engine/core/Log.h"
#include "events/BuildingEvents.h"
#include "events/PlayerEvents.h"
#include "events/RegEvent.h"
#include "farm/fishing/FishingManager.h"
#include "native/Read.h"
#include "player/PlayerData.h"
#include "player/PlayerProfile.h"
#include "player/items/WarehouseExpansion.h"
#include "session/TimeComponent.h"
#include "ui/UIManager.h"
#include "ui/badges/RedPointKinds.h"
#include "ui/confirm/BtnData.h"
#include "ui/confirm/IconItemData.h"
#include "ui/confirm/UIConfirmBox.h"
#include "ui/dialog/ScreenLock.h"
#include "world/World.h"
#include "world/domain/Building.h"
#include "world/domain/Domain.h"
#include "world/domain/DomainBlock.h"
#include "world/entities/players/PlayerEntity.h"
#include "world/scenes/SignalController.h"

namespace {

// The editor

void ResetDataCS() {
    // The lock ends first and in any case, because the editor may have been closed while the
    // answer was on its way.
    AnswerLock<DBSetManager::SubmitC>::End();
    if (UIDomainblockSetNew* editor = UIDomainblockSetNew::Instance()) editor->ResetDataCS();
}
void UpdateRedPointCS() {
    ZOREvent::Raise(OnDomainBlockItemChanged{});
}

/// Buildings that only this land allows, and that the player may have by now.
void LightNewBuildings(std::int32_t land) {
    const auto block = GameDataManager::GetData<DomainBlockList>(land, Key::Any);
    if (!block) return;
    const std::int32_t level = OwnLevel();
    GameDataManager::LoopTable<BuildingListList>([&](const BuildingListList& row) {
        // Rows with a group or sort below 1 are left out, and so are buildings tied to another
        // land group or to none.
        if (row.BuildingGroup < 1 || row.BuildingGroupSort < 1 || row.DomainGroupId != block->GroupId) return;
        const auto levels = row.UnlockLevel.GetArray<std::int32_t>();
        // One reached level is enough: with levels 5 and 12, a player at level 7 gets the mark
        // because of the 5. A row without levels is never marked.
        if (levels && std::ranges::any_of(*levels, [&](std::int32_t needed) { return needed <= level; }))
            RedPointBuildUnit::SetStatusForCall(row.Pkey, true);
    });
}

void PlayVideoCS(std::int32_t type, std::int32_t land) {
    constexpr std::int32_t isNew = 0;
    UIDomainblockSetNew* editor = UIDomainblockSetNew::Instance();
    // Without an open editor nothing is marked either, even for new land.
    if (!editor) return;
    editor->PlayVideo(type, land);
    if (type == isNew) LightNewBuildings(land);
}

/// The player may have stood where there is a wall now: they go to the slot's corner. On larger land a
/// building may stand there.
void LeaveLand() {
    const DomainBlock* block = Domain::GetCurDomainBlock();
    Domain* domain = Domain::GetCurDomain();
    if (!domain || !block) return;
    constexpr std::int32_t size = DomainBlock::_BlockSize, standing = 0;
    // Slots are numbered row by row, four to a row, and the corner is the one with the higher
    // coordinates. Slot 6 is column 2, row 1, so the player goes to 3 * size, 2 * size.
    const Vector3 corner =
        domain->GridToPos((block->blockIndex % 4 + 1) * size, (block->blockIndex / 4 + 1) * size);
    PlayerEntity::mainPlayer()->PlayAction(standing, corner, 0, 0, true);
    if (Building* there = Building::GetBuildingByID(World::Instance()->GetBuildingIDByPos(corner)))
        there->SendPlayerOut();
    // Fishing is finished whether or not a building stood at the corner.
    FishingManager::Q_Finish::Do(FishingManager::_instance(), 0);
}

void ModifyPlayCS() {
    // The lock is taken here and lives as long as the callback holds it, so it spans the wait for
    // the land blocks. The shared pointer allows the callback to be copied without a second lock,
    // and the reset lets go of it before the player is moved.
    const auto leave = [lock = std::make_shared<ScreenLock>()]() mutable {
        lock.reset();
        LeaveLand();
    };
    Domain::SetOnCreateDomainBlockFinish({World::Instance(), leave}, false);
}

void DoStorageFullErrorCS() {
    PlayerData::Of<WarehouseExpansion>().OpenUnlockWarehouseConfirmBox();
}

void N_ReturnSeedListCS(NArray seeds) {
    constexpr std::int32_t title = 1810136, ok = 1800010;
    const auto back = seeds.GetArray<DBSetManager::SeedData>();
    // An empty list opens no box. Keys without an item row are skipped below, so the box may show
    // fewer icons than the list has entries.
    if (!back || back->empty()) return;
    UIConfirmBox::Icons icons;
    for (const auto& [key, count] : *back)
        if (GameDataManager::GetData<Itemlist>(key, Key::Any))
            icons.push_back(ConfirmBoxUI::IconItemData::Create_Item(key, std::to_string(count)));
    UIConfirmBox::Show_Text_TextItems_1Btn(title, {}, icons,
                                           ConfirmBoxUI::BtnData_Text::CreateWithCloseFunc(true, ok));
}

void A_TakeRewardCS() {
    UIDBSetBuildings* panel = UIDBSetBuildings::_Instance();
    if (!panel) return;
    panel->UpdateData();
    // The callback is taken out before it runs, so it runs once and may itself store a new one.
    // The panel is updated first, so the callback finds it up to date.
    std::exchange(panel->_OnGetChest, {})();
}

// The block maker

using Status = UIBlockMaker::Status;

// The window may be closed when an answer arrives; the status is then dropped, and the window asks
// again when it next opens.
void SetMaker(Status status, bool smooth) {
    if (UIBlockMaker* maker = UIBlockMaker::Instance()) maker->SetStatus(status, smooth);
}

void A_QueryForgeCS(DBSetManager::DoQueryForgeData forge) {
    AnswerLock<DBSetManager::Q_QueryForge>::End();
    // The finish time is in seconds and the server time in milliseconds: a time of 1700 is over
    // once the server stands at 1700001. A finish time that has passed means a result is waiting
    // if there is a key, and an idle maker if there is none.
    if (forge.time * 1000 < TimeComponent::GetServerTime())
        return SetMaker(forge.pkey != 0 ? Status::BlockMakingFinish : Status::PrepareMaterial, false);
    // Set before the status, because the window's Update compares this time with the clock as soon
    // as it is in BlockMaking.
    UIBlockMaker::_FinishTime = forge.time;
    SetMaker(Status::BlockMaking, false);
}

void A_DoForgeCS(std::int32_t success, std::uint64_t finishTime) {
    AnswerLock<DBSetManager::Q_DoForge>::End();
    if (success == 0) return;
    UIBlockMaker::_FinishTime = finishTime;
    // This status plays the starting animation; SetStatus itself stores it as BlockMaking, so the
    // countdown begins at once.
    SetMaker(Status::UIblockMaker, true);
}

void A_ForgeSpeedCS(std::int32_t success) {
    Log::Info("A_ForgeSpeedCS");
    AnswerLock<DBSetManager::Q_ForgeSpeed>::End();
    // A refusal only ends the lock, and the countdown goes on as before.
    if (success != 0) SetMaker(Status::BlockMakingFinish, true);
}

void A_GetForgeCS(std::int32_t success, std::int32_t item, std::int32_t count) {
    AnswerLock<DBSetManager::Q_GetForge>::End();
    if (success == 0) return;
    // The window is switched to the result page first and then filled with the item and its count.
    SetMaker(Status::BlockFinish, true);
    if (UIBlockMaker* maker = UIBlockMaker::Instance()) maker->SetResult(item, count);
}

// Each handler is entered under a string, so renaming a function here doesn't change the name it
// is reached by.
REACHED_BY_LIBRARY(DBSetManager) {
    table.Function("ResetDataCS", &ResetDataCS);
    table.Function("UpdateRedPointCS", &UpdateRedPointCS);
    table.Function("PlayVideoCS", &PlayVideoCS);
    table.Function("ModifyPlayCS", &ModifyPlayCS);
    table.Function("DoStorageFullErrorCS", &DoStorageFullErrorCS);
    table.Function("N_ReturnSeedListCS", &N_ReturnSeedListCS);
    table.Function("A_TakeRewardCS", &A_TakeRewardCS);
    table.Function("A_QueryForgeCS", &A_QueryForgeCS);
    table.Function("A_DoForgeCS", &A_DoForgeCS);
    table.Function("A_ForgeSpeedCS", &A_ForgeSpeedCS);
    table.Function("A_GetForgeCS", &A_GetForgeCS);
}

// A slot that was opened

void A_DomainBlockUnlock(std::uint64_t, std::int32_t slot) {
    // Waits until the land blocks have been created, so that the timeline plays on land that is
    // there.
    const auto show = [slot] {
        // Ends the lock before any test, so a refused or distant slot doesn't leave it running.
        // The answer counts only if the lock was still waiting for it.
        const bool isInTime = AnswerLock<DBSetManager::Q_DomainBlockUnlock>::End();
        if (!isInTime || slot < 0 || !IsWithinReach(slot)) return;  // below 0: refused
        // Slots count from 0 and the rows from 1, so slot 0 reads row 1. Without a row no timeline
        // plays, but the editor still closes.
        if (const auto space = GameDataManager::GetData<DomainBlockSpaceNum>(slot + 1, Key::Row, false))
            SignalController::Play(space->UnlockTimeline._String());
        UIManager::CloseUI<UIDomainblockSetNew>();
    };
    Domain::SetOnCreateDomainBlockFinish({World::Instance(), show}, false);
}
REACHED_BY_LIBRARY(World) {
    table.Function("A_DomainBlockUnlock", &A_DomainBlockUnlock);
}

void OpenLock(const RequestUnlockLand&) {
    UIDBSetUnlock::Open();
}
const RegEvent listeners[] = {&OpenLock};

}  // namespace
