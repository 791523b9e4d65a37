#include "avatar/PlayerClothes.h"

#include <algorithm>

#include "data/GameDataManager.h"
#include "player/PlayerPart.h"
#include "player/partners/PlayerPartners.h"
#include "ui/badges/RedPointKinds.h"

PLAYER_PART(PlayerClothes);

bool PlayerClothes::HaveCloth(std::int32_t pkey) const {
    return std::ranges::count(clothes, GameDataManager::HalfKey(pkey)) > 0;
}
bool PlayerClothes::MayWear(std::int32_t pkey) const {
    return HaveCloth(pkey) ||
           PlayerData::Of<PlayerPartners>().HaveRentData(Protocol::eRentType::Wardrobe, pkey) > 0;
}

void PlayerClothes::AddCloth(std::int32_t pkey) {
    if (!HaveCloth(pkey)) clothes.push_back(GameDataManager::HalfKey(pkey));
}
void PlayerClothes::RemoveCloth(std::int32_t pkey) {
    std::erase(clothes, GameDataManager::HalfKey(pkey));
    RedPointClothUnit::SetStatusForCall(GameDataManager::HalfKey(pkey), false);
}
