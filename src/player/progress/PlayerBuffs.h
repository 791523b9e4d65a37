#pragma once

#include <map>
#include <string>

#include "data/rows/ItemsRows.h"
#include "protocol/enums/PlayerEnums.h"

/// Bonuses that the server grants the player, as numbers by their type: `PlayerData::Of<PlayerBuffs>()`.
class PlayerBuffs {
public:
    void CleanBuff() { _buffData.clear(); }
    void AddBuff(eBuffType type, std::int32_t value) { _buffData[type] = value; }

    /// The server's number; -1 when the player hasn't that bonus.
    std::int32_t GetBuffValueOrg(eBuffType type) const;
    bool CheckHaveBuffByServer(eBuffType type) const { return GetBuffValueOrg(type) > 0; }
    /// What it comes to: the server sends some as tenths or hundredths. 0 without the bonus.
    std::int32_t GetBuffIntValue(eBuffType type) const;
    /// The same with its fractions; that of -1 without the bonus.
    float GetBuffFloatValue(eBuffType type) const;

    // For show. Empty, with a line in the log, for a type that the tables don't know.
    std::string GetBuffName(eBuffType type) const;
    std::string GetBuffIconAddress(eBuffType type) const;
    /// With the player's own value.
    std::string GetBuffDescription(eBuffType type) const;
    /// With the value of a row of `BuffList`.
    std::string GetBuffDescriptionByPkey(std::int32_t buffListPkey) const;
    void ShowAllBuff() const;

    void Init();

private:
    const BuffType* FindShowData(eBuffType type) const;

    std::map<eBuffType, std::int32_t> _buffData;
    std::map<eBuffType, BuffType> _buffShowData;
};
