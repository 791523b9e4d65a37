#pragma once

#include <memory>
#include <optional>

#include "bigmap/galleon/PlayerGalleonOrderData.h"
#include "engine/core/life/Tracked.h"

/// The galleon that comes to the player's village, asks for its cargo, sails and rests:
/// `PlayerData::Of<PlayerGalleon>()`. The server decides when; it is asked again whenever that time has come.
class PlayerGalleon : public Tracked {
public:
    /// Tells once how it ended. Nothing may be given.
    using End = Callback<void(bool)>;

    /// None before the galleon's lesson.
    std::shared_ptr<PlayerGalleonOrderData> galleonData;
    bool galleonSystemIsEnabled() const { return galleonData != nullptr; }
    /// `galleonData` has just been made, for the lesson's sake or not.
    Signal<bool> OnCreateGalleonDataEvent;

    /// The lesson's record: with it the galleon comes for the first time.
    static std::int32_t startupGalleonSystemTutorialStep();
    /// Whether the player had that lesson behind them when somebody asked for the first time.
    std::optional<bool> galleonSystemIsEnabledOnAppStart;

    /// True when the data is there and up to date; it is asked for when it isn't.
    void checkGalleonState(bool isTutorialCheck, const End& onCheckEnd = {});
    void renewGalleonDataFromServer(bool isTutorialCheck, const End& onEnd = {});

    /// Sends the galleon off. Unless it is full the player is asked first.
    void checkAndSettleGalleonOrder(const End& onEnd = {});
    /// Calls the next one at once, for diamonds.
    void cancleGalleonCooldown(const End& onEnd = {});

    /// Each frame, while the next state is waited for.
    void onGalleonSysTimerUpdate();
    /// By the server's clock, if something is waited for.
    void SetTimerRight();
    /// Until somebody asks for the state again.
    void StopTimer() { _nextChangeStateTime_realTime = 0; }

private:
    void TakeAnswer(const PlayerGalleonOrderData::A_QuerySelf& data,
                    std::span<const PlayerGalleonOrderData::GalleonOrderMission> missions,
                    bool isTutorialCheck);
    void StartTimer();
    void settleGalleonOrder(const End& onEnd);
    void ShowRewards(std::uint8_t stage) const;

    double _nextChangeStateTime_realTime = 0;  // seconds since the start; 0: nothing is waited for
};
