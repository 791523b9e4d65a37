#pragma once

#include <cstdint>
#include <deque>
#include <optional>
#include <string>

#include "engine/core/life/Tracked.h"

struct OnAddBroadcast;

enum class eBroadcastMsgType : std::int32_t { Normal, Vip, Max };

/// A line for everybody's screen.
struct BroadcastData {
    eBroadcastMsgType type = eBroadcastMsgType::Normal;
    std::string playerName;
    std::string msg;          // none of a new VIP level
    std::uint32_t vipLv = 0;  // of no other line
};

/// Opens the banner for lines that everybody is to read, and keeps them until it takes them. It is there from
/// the first village on, as long as the program runs.
class BroadcastService : public Tracked {
public:
    /// None before the first village.
    static BroadcastService* instance() { return _instance; }
    static void Init();

    bool HaveNext() const { return !dataQueue.empty(); }
    /// The oldest.
    std::optional<BroadcastData> GetData();

private:
    BroadcastService();
    void EventAddBroadcast(const OnAddBroadcast& eventData);

    static inline BroadcastService* _instance = nullptr;
    std::deque<BroadcastData> dataQueue;
};
