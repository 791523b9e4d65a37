#pragma once

#include <array>
#include <cstdint>
#include <map>
#include <memory>
#include <span>
#include <vector>

#include "engine/core/life/Signal.h"

class RedPointBase;
using RedPoint = std::shared_ptr<RedPointBase>;

/// What a badge shows, by the indices below.
using RedPointResults = std::span<const std::int32_t>;
namespace RedPointSlot {
enum {
    Shown,   // whether it is lit
    Status,  // its own condition, which its feature sets
    Count,   // the number beside it
    Key      // what its kind finds it by, so that one callback can serve several badges
};
}  // namespace RedPointSlot

using CBRedPointChanged = Callback<void(RedPointResults)>;

/// What lights a badge, and what its number is.
enum class RedPointRule {
    Own,    // its own status alone
    Any,    // its own status or any lit badge below; the number stays as it is
    Sum,    // the same; the number is the sum of the lit ones below
    Count,  // a number above 0; each set is told, also of the same number
    Signal  // nothing: that it was marked is the whole message
};

/// One badge of the tree. It hears from the badges below it what they show, so its own state is worked out
/// without looking at them again. Features and windows reach it by its kind and key (`RedPointKinds.h`).
class RedPointBase : public std::enable_shared_from_this<RedPointBase> {
public:
    /// Throws once 100,000 have been made since the last reset.
    RedPointBase(RedPointRule rule, std::int32_t key, std::int32_t count);

    RedPointResults results() const { return _results; }
    bool GetStatus() const { return _results[RedPointSlot::Shown] != 0; }
    /// The own status; of a counting badge its number. Gives whether there is anything to tell.
    bool SetStatus(std::int32_t status);
    /// Lights it or puts it out at once and tells nobody: what comes next links or unlinks it.
    void SetStatusForce(bool status);

    /// With `isInit` the new callback is told at once what the badge shows now.
    void AddCallback(CBRedPointChanged callback, bool isInit);
    void RemoveCallback(const CBRedPointChanged& callback) { _callbacks.Remove(callback); }

    // The badges below, by an id that is unique among them

    /// A taken id gives true, and whoever has it stays.
    bool AddRefRedPoint(std::int32_t id, const RedPoint& child);
    bool RemoveRefRedPoint(std::int32_t id);
    void RemoveRefRedPoints();
    RedPoint GetRefRedPoint(std::int32_t id) const;
    int GetRefRedPointCount() const { return static_cast<int>(_ref_RedPoints.size()); }

    // For the manager

    std::uint32_t uid() const { return _uid; }
    bool registed() const { return _flags & F_REGISTED; }
    /// Marked as changed: it waits for its turn.
    bool Flags() const { return _flags & F_NOTICE; }
    void SetFlags();
    /// Works out what it shows. A change is told to the callbacks and marks the badges above.
    void ProcessRedPoint();
    /// It is no longer part of the tree.
    void Discard() { _rel_RedPoints.clear(); }
    static void Reset() { s_alive_uid = 0; }

private:
    enum : std::uint8_t { F_NOTICE = 1, F_REGISTED = 2 };
    /// What lit badges count for in those above.
    struct Lit {
        std::int32_t badges = 0, count = 0;
    };

    static std::uint32_t GenerateUID();
    bool V_ProcessRedPoint();
    void Write(bool shown, std::int32_t count);
    Lit Share() const;
    void AddBelow(Lit share, int sign);
    void AddRelation(std::uint32_t parent) { _rel_RedPoints.push_back(parent); }
    void RemoveRelation(std::uint32_t parent);

    static std::uint32_t s_alive_uid;

    const std::uint32_t _uid;
    const RedPointRule _rule;
    std::uint8_t _flags = 0;
    std::array<std::int32_t, 4> _results;
    Lit _below;
    std::vector<std::uint32_t> _rel_RedPoints;  // those above, once for each link
    std::map<std::int32_t, RedPoint> _ref_RedPoints;
    Signal<RedPointResults> _callbacks;
};
