#pragma once

#include <cstdint>
#include <vector>

/// Looks of the player's village on the big map: `PlayerData::Of<VillageSkins>()`. They are rows of
/// `PlayerFarmVillageSkin`. Event: `OnGetVillageSkin`.
class VillageSkins {
public:
    /// Full keys of those that the player owns, in the order in which they came.
    const std::vector<std::int32_t>& Owned() const { return _owned; }
    bool Has(std::int32_t fullKey) const;

    /// Only the first look is left, which is everybody's.
    void ClearVillageSkin();
    /// By row id or full key. One that there isn't, or that the player has, changes nothing.
    void AddVillageSkin(std::int32_t key);

    /// The one that the village wears, by the server's word.
    static std::int32_t Worn();
    /// Shows the village in another look, which nobody else sees. The one that it wears takes it back.
    static void TryOn(std::int32_t fullKey);

private:
    std::vector<std::int32_t> _owned;
};

namespace ZORProtocol {

void VillageSkin_Q_QuerySelf();
void VillageSkin_Q_BuySkin(std::int32_t PKey);
void VillageSkin_Q_ChangeSkin(std::int32_t PKey);

}  // namespace ZORProtocol
