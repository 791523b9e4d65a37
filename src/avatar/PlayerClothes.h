#pragma once

#include <cstdint>
#include <vector>

/// The player's wardrobe: `PlayerData::Of<PlayerClothes>()`. Any key of a cloth will do.
class PlayerClothes {
public:
    std::vector<std::int32_t> clothes;  // row ids of `AvatarList`

    bool HaveCloth(std::int32_t pkey) const;
    /// Owned, or rented.
    bool MayWear(std::int32_t pkey) const;

    void AddCloth(std::int32_t pkey);
    /// It needs no badge any more.
    void RemoveCloth(std::int32_t pkey);
    void ClearCloth() { clothes.clear(); }
};

/// Each change of clothes is asked for piece by piece: rows of `AvatarList`.
namespace ZORProtocol {

void Q_Wardrobe();
void Q_EquipClothes(std::int32_t avatarListKey);
void Q_UnEquipClothes(std::int32_t avatarListKey);

}  // namespace ZORProtocol
