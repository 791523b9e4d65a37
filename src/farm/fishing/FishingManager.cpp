/*
 * Leads a fishing session between the game library and the fishing windows. StartFishing checks
 * place, cost and storage room, then rod and lure, and opens the casting window. From there the
 * library reports back through the functions registered at the end, which feed the open window or
 * switch to the next one. When a lure has to be chosen first, On_A_SetToolConfig holds the
 * continuation that calls StartFishing again after the answer.
 */
#include "farm/fishing/FishingManager.h"

#include <memory>

#include "data/GameDataManager.h"
#include "engine/core/Log.h"
#include "farm/FarmInteractService.h"
#include "farm/fishing/FishingArea.h"
#include "farm/fishing/FishingSpot.h"
#include "farm/fishing/UIFishing.h"
#include "farm/fishing/UIFishingCasting.h"
#include "farm/fishing/UIFishingFight.h"
#include "farm/fishing/UIFishingResult.h"
#include "farm/fishing/UIFishingSet.h"
#include "farm/fishing/UIFishingTool.h"
#include "native/NCacheData.h"
#include "player/PlayerData.h"
#include "player/items/PlayerStorage.h"
#include "player/items/WarehouseExpansion.h"
#include "protocol/enums/PlayerEnums.h"
#include "ui/UIManager.h"
#include "ui/dialog/ScreenLock.h"
#include "ui/dialog/UIHint.h"
#include "ui/dialog/UIPromptMessage.h"
#include "world/domain/DomainBlock.h"
#include "world/entities/players/PlayerEntity.h"
#include "world/entities/players/PlayerRide.h"

COMPONENT(FishingManager);

namespace {

using Protocol::eHelpActionType;
using Protocol::eItemType;

constexpr std::int32_t noFish = 1900080;

/// Is chosen for the player, and then the session begins.
void ChooseLure(std::int32_t lure) {
    // Shared because std::function needs a copyable capture. The lock's own callback drops the
    // continuation, so an answer after that no longer starts a session.
    auto lock =
        std::make_shared<ScreenLock>(Callback<void()>(+[] { FishingManager::On_A_SetToolConfig = nullptr; }));
    // Set before the request goes out, so that even an immediate answer finds it.
    FishingManager::On_A_SetToolConfig = [lock](bool succeeded) mutable {
        // The lock is released first, so that StartFishing does not open its windows under it.
        lock.reset();
        if (succeeded) FishingManager::StartFishing();
    };
    FishingManager::Q_SetToolConfig::Do(FishingManager::_instance(), FishingManager::Rod(), lure);
}

}  // namespace

std::int32_t FishingManager::Rod() {
    return NCacheData::GetInt("Fishing_Rod");
}
std::int32_t FishingManager::Lure() {
    return NCacheData::GetInt("Fishing_Lure");
}
void FishingManager::TakeRod(std::int32_t rod) {
    SetRod::Do(_instance(), rod);
    NCacheData::SetInt("Fishing_Rod", rod);
}
void FishingManager::TakeLure(std::int32_t lure) {
    SetLure::Do(_instance(), lure);
    NCacheData::SetInt("Fishing_Lure", lure);
}
std::int32_t FishingManager::CountOf(std::int32_t lure) {
    return lure != 0 ? PlayerData::Of<PlayerItems>().GetSingleStorageItem(lure).Num : 0;
}
std::vector<ItemData> FishingManager::Lures() {
    return PlayerData::Of<PlayerItems>().GetStorageItemsByType(Protocol::eTransformType::Lure);
}

bool FishingManager::CheckFishingLicence(bool msg) {
    constexpr std::int32_t noFishHere = 1900032;
    if (!FishingArea::FocusArea() || !FarmInteractService::instance) return false;
    const FishingSpot spot = FishingSpot::Here();
    if (!spot.drop) return false;
    // 0 means the cost can be met; any other value is the message that tells the player why not.
    const std::int32_t why = FarmInteractService::CheckCost(eHelpActionType::Fishing, spot.drop->ConsumeAp);
    if (why != 0) {
        if (msg) UIPromptMessage::Refuse(why);
        return false;
    }
    // The arguments come back changed: the second goes in as 0 and returns as non-zero where
    // fishing is allowed.
    const auto [asked, isAllowed] = CheckFishingPoint::DoInOut(_instance(), spot.blockKey, 0);
    if (!isAllowed && msg) UIPromptMessage::CenterMsg(noFishHere);
    return isAllowed != 0;
}

bool FishingManager::StartFishing() {
    constexpr std::int32_t warehouseFull = 1810053, moreRoom = 1810054, backpackFull = 1810055;
    const FishingArea* area = FishingArea::FocusArea();
    if (!area || !CheckFishingLicence(true)) return false;
    const auto& things = PlayerData::Of<PlayerItems>();
    // A full warehouse leads to a question that offers to extend it, a full backpack only to a
    // message. Either one ends the attempt before the player is turned or stopped.
    if (things.IsStorageSizeFull(eItemType::Warehouse)) {
        UIHint::ShowHint(
            HintType::YesNo, warehouseFull, moreRoom,
            +[] { PlayerData::Of<WarehouseExpansion>().OpenUnlockWarehouseConfirmBox(); });
        return false;
    }
    if (things.IsStorageSizeFull(eItemType::Backpack)) {
        UIPromptMessage::CenterMsg(backpackFull);
        return false;
    }
    area->RotatePlayerToTarget();
    PlayerEntity* player = PlayerEntity::mainPlayer();
    if (player) player->StopMove(true);

    const auto lures = Lures();
    // The shop is offered when there is no rod, or when the lure in use has run out and no other
    // is left. With none left of the chosen lure but five of another, the first lure in the list
    // is requested instead. True is returned in each of these cases, so it does not mean that
    // casting has begun.
    if (Rod() == 0 || (CountOf(Lure()) == 0 && lures.empty())) {
        UIFishingSet::OfferShop();
    } else if (CountOf(Lure()) == 0) {
        ChooseLure(lures.front().PKeyItem);
    } else {
        PlayerRide::GetOff();
        UIFishing::Switch<UIFishingCasting>();
    }
    return true;
}

// What the library tells

namespace {

void SetFishingCastingPkey(std::int32_t castingKey) {
    // Key 0 stands for no fish: the player goes back to the tool panel with a message. Any other
    // key starts the cast, provided the casting window still exists.
    if (castingKey == 0) {
        UIFishing::Switch<UIFishingSet>();
        UIPromptMessage::CenterMsg(noFish);
    } else if (UIFishingCasting* casting = UIFishingCasting::Instance()) {
        casting->Begin(castingKey);
    }
}

void SetFishingFightPkey(std::int32_t fish) {
    UIFishingFight* fight = UIFishingFight::Instance();
    if (fight && fight->IsActive()) fight->SetFishingFightPkey(fish);  // else it has been given up
}

void SetFishingResult(const FishingManager::sFishingResult& result) {
    // Stored before the switch, so the result window finds it when it opens.
    UIFishingResult::_result = result;
    UIFishing::Switch<UIFishingResult>();
    // The cost is only booked while the player is still at an area.
    if (FishingArea::FocusArea())
        FarmInteractService::DoCost(eHelpActionType::Fishing, FishingSpot::Here().dropKey);
}

void UpdateFishingSet(std::int32_t succeeded) {
    if (UIFishingSet* panel = UIFishingSet::Instance()) panel->UpdateData();
    // Emptied before it is called, since the continuation may run StartFishing and ChooseLure,
    // which sets a new one. Clearing it afterwards would wipe that out.
    if (const auto begin = std::exchange(FishingManager::On_A_SetToolConfig, nullptr)) begin(succeeded != 0);
}

void GetDomainBlockPkeyNow(std::int32_t& key) {
    const FishingArea* area = FishingArea::FocusArea();
    const DomainBlock* block = area ? area->DomainBlock() : nullptr;
    // The answer goes back through the reference; 0 covers both no area and an area off the
    // blocks.
    key = block ? block->_Pkey : 0;
}

REACHED_BY_LIBRARY(FishingManager) {
    // The library reaches these functions by the quoted names, so renaming a C++ function must
    // leave its string as it is.
    table.Function("SetFishingCastingPkey", &SetFishingCastingPkey);
    table.Function("SetFishingFightPkey", &SetFishingFightPkey);
    table.Function("SetFishingResult", &SetFishingResult);
    table.Function("UpdateFishingSet", &UpdateFishingSet);
    table.Function("LockTouch", [] { UIFishing::LockTouch(true); });
    table.Function("UnlockTouch", [] { UIFishing::LockTouch(false); });
    table.Function("CloseUI", [] { UIManager::CloseUI<UIFishing>(); });
    table.Function("N_AllFishingPointCS", [] { Log::Info("N_AllFishingPointCS"); });
    table.Function("N_RefreshFishingPointCS", [] {
        Log::Info("N_RefreshFishingPointCS");
        UIFishingTool::UpdateInfo();
    });
    table.Function("GetDomainBlockPkeyNow", &GetDomainBlockPkeyNow);
}

}  // namespace
