#pragma once

#include <cstdint>
#include <vector>

/// The player's wardrobe: `PlayerData::Of<PlayerClothes>()`. Any key of a cloth will do.
class PlayerClothes {
public:
    std::vector<std::int32_t> clothes;  // row ids of `AvatarList`

    bool HaveCloth(std::int32_t pkey) const;
    void AddCloth(std::int32_t pkey);
    void RemoveCloth(std::int32_t pkey);
};
