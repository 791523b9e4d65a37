#include "player/unlock/UnlockService.h"

#include "data/GameDataManager.h"
#include "data/resources/RowGroups.h"
#include "data/rows/BuildingsRows.h"
#include "data/rows/QuestsRows.h"
#include "engine/core/Log.h"
#include "player/PlayerData.h"
#include "player/PlayerMoney.h"
#include "player/PlayerProfile.h"
#include "player/items/PlayerStorage.h"
#include "player/progress/PlayerQuests.h"
#include "player/unlock/PlayerUnlocks.h"

namespace {

bool IsUnlocked(const UnlockResourseList& step) {
    return PlayerData::Of<PlayerUnlocks>().GetSingleUnlockFlag(step.UnlockFlag);
}

bool Has(ItemCount wanted) {
    return wanted.pkey == 0 ||
           PlayerData::Of<PlayerItems>().GetSingleStorageItem(wanted.pkey).Num >= wanted.count;
}

}  // namespace

bool UnlockService::IsUnlock(std::int32_t unlockPKey) {
    const auto step = GameDataManager::GetData<UnlockResourseList>(unlockPKey, Key::Full);
    return step && IsUnlocked(*step);
}

std::int32_t UnlockService::GetNowUnlockProgress(std::int32_t firstPKey) {
    // A chain that leads back into itself ends when every step has had its turn.
    std::int32_t pkey = firstPKey;
    for (int left = GameDataManager::GetTableSize<UnlockResourseList>(); left >= 0 && pkey != 0; --left) {
        const auto step = GameDataManager::GetData<UnlockResourseList>(pkey, Key::Full);
        if (!step || !IsUnlocked(*step)) return pkey;
        pkey = step->Nextstep;
    }
    return 0;
}

bool UnlockService::IsUnlockProgressMax(std::int32_t firstPKey) {
    return firstPKey != 0 && GetNowUnlockProgress(firstPKey) == 0;
}

bool UnlockService::IsReachUnlockConditions(std::int32_t unlockPKey) {
    const auto step = GameDataManager::GetData<UnlockResourseList>(unlockPKey, Key::Full);
    if (!step) {
        Log::Error("No UnlockResourse data");
        return false;
    }
    const auto& money = PlayerData::Of<PlayerMoney>();
    return checkCanUnLock(*step) &&
           (step->Coin == 0 || money.HasEnoughCurrency(Protocol::eCurrencyType::Coin, step->Coin)) &&
           std::ranges::all_of(ItemsOf(*step), Has);
}

bool UnlockService::checkCanUnLock(const UnlockResourseList& step) {
    const std::int32_t level = OwnLevel();
    if (level < step.RequireLevel) return false;
    const auto quest = GameDataManager::GetData<QuestList>(step.Quest, Key::Full);
    return !quest || PlayerData::Of<PlayerQuests>().GetSingleQuestFlag(quest->QuestFlag);
}

bool UnlockService::IsEnoughItem(const NArray& item) {
    return Has(ItemCountOf(item));
}
