#pragma once

#include <optional>
#include <vector>

#include "engine/core/Component.h"
#include "engine/core/life/Signal.h"
#include "protocol/records/bigmap/BigMapRecords.h"
#include "session/MessageTable.h"

/// Which areas of the big map the player hasn't opened yet: the same ones in every region. It is there while
/// the map is.
class AreaLocks : public Component {
public:
    static AreaLocks* instance() { return _instance; }

    /// Also true for what is no area, and for all of them while nothing is known.
    static bool IsInLockedArea(float x, float z);
    /// By row id or full key of `MapAreaLayout`.
    static bool IsInLockedArea(std::int32_t areaKey);

    /// Told after each change. Areas that the player has just opened show it.
    Signal<bool /*playAni*/> changed;

    void Q_QueryLockArea();
    /// The server has answered, or `OpenUnknown` was called.
    bool isKnown() const { return areaLock.has_value(); }
    /// The answer is late: areas 1 to 63 count as open until it comes.
    void OpenUnknown();
    /// Only here, for trying things.
    void UnlocAllArea();

protected:
    void Attached() override;

private:
    using ResultList = Protocol::Outer::BigMap::ResultList;
    void A_QueryLockArea(const ResultList& answer, const std::vector<std::uint64_t>& words);
    void N_UnlockArea(const ResultList& notice, const std::vector<std::uint32_t>& areaKeys);

    static inline Ref<AreaLocks> _instance;

    MessageList<std::uint64_t> queryLockAreaTemp;
    std::optional<std::vector<bool>> areaLock;  // by area key
};
