/*
 * Keeps the player's galleon order in step with the server. checkGalleonState() fetches the order
 * if it is missing or its time has run out, TakeAnswer() stores it, and StartTimer() works out
 * when the next state is due. GalleonSysTimer then calls in each frame until that moment, and the
 * order is fetched again, which starts the next round. Settling and ending a cooldown go to the
 * server first and renew the order afterwards, so the state isn't changed by guesswork here.
 */
#include "bigmap/galleon/PlayerGalleon.h"

#include <algorithm>

#include "buying/BuyItemUtility.h"
#include "common/QuenbySingleton.h"
#include "data/GameDataManager.h"
#include "engine/core/Log.h"
#include "engine/core/time/Clock.h"
#include "events/LessonEvents.h"
#include "events/RegEvent.h"
#include "events/SessionEvents.h"
#include "player/PlayerPart.h"
#include "player/reward/UIQuantityReward.h"
#include "session/TimeComponent.h"
#include "ui/TutorialManager2.h"
#include "ui/confirm/UIConfirmBox.h"

PLAYER_PART(PlayerGalleon);

using Protocol::Outer::GalleonOrder::eGalleonOrderState;

namespace {

/// Runs as long as the program does: the galleon also comes and goes while the player is elsewhere.
class GalleonSysTimer : public QuenbySingleton<GalleonSysTimer> {
    void Update() override { PlayerData::Of<PlayerGalleon>().onGalleonSysTimerUpdate(); }
};

// The `true` travels through the request to OnCreateGalleonDataEvent, whose listeners can tell by
// it that the lesson made the galleon come.
void BeginLesson(const OnLessonRecorded& step) {
    if (step.RecordIdx == PlayerGalleon::startupGalleonSystemTutorialStep())
        PlayerData::Of<PlayerGalleon>().checkGalleonState(true);
}
/// The first village asks again.
void EndSession(const OnLaunch&) {
    PlayerData::Of<PlayerGalleon>().StopTimer();
}
/// The device may have slept, which its timers don't know.
void SetTimerRight(const OnHour&) {
    PlayerData::Of<PlayerGalleon>().SetTimerRight();
}
/// The last answer may have been lost with the connection: what was loaded then, or that it has sailed.
void AskAgain(const OnReadyGame&) {
    auto& galleon = PlayerData::Of<PlayerGalleon>();
    if (galleon.galleonData) galleon.renewGalleonDataFromServer(false);
}
const RegEvent listeners[] = {&BeginLesson, &EndSession, &SetTimerRight, &AskAgain};

/// Why nothing can be done with a galleon that has to be in that state.
bool IsIn(const PlayerGalleonOrderData* data, eGalleonOrderState state) {
    if (!data)
        Log::Error("當前沒有帆船訂單資料");
    else if (data->state() != state)
        Log::Error("當前帆船訂單狀態錯誤！{}", TextOf(data->state()));
    return data && data->state() == state;
}

}  // namespace

std::int32_t PlayerGalleon::startupGalleonSystemTutorialStep() {
    constexpr std::int32_t lesson = 170;
    return GameDataManager::GetVariableInteger(lesson, 50);
}

// The state

void PlayerGalleon::checkGalleonState(bool isTutorialCheck, const End& onCheckEnd) {
    const bool isTaught = TutorialManager2::chechTeachStep(startupGalleonSystemTutorialStep());
    // Only the first call writes this. A lesson finished later in the same run leaves it as it
    // was.
    if (!galleonSystemIsEnabledOnAppStart) galleonSystemIsEnabledOnAppStart = isTaught;
    if (!isTaught) return onCheckEnd(false);
    if (!galleonData || galleonData->checkChangeStateTimeOut())
        return renewGalleonDataFromServer(isTutorialCheck, onCheckEnd);
    StartTimer();  // a new session has stopped it
    onCheckEnd(true);
}

// Without an answer the old data and its timer are left alone, and `onEnd` hears false.
void PlayerGalleon::renewGalleonDataFromServer(bool isTutorialCheck, const End& onEnd) {
    ZORProtocol::GalleonOrderRequest_Q_QuerySelf({this, [=, this](const auto& data, const auto& missions) {
                                                      if (!data) {
                                                          Log::Error("更新帆船訂單資料失敗！");
                                                          return onEnd(false);
                                                      }
                                                      TakeAnswer(*data, missions, isTutorialCheck);
                                                      // Even a new answer can be past its time. Starting
                                                      // the timer then would give a wait of 0 seconds, and
                                                      // the order would be asked for again at once, over
                                                      // and over.
                                                      const bool isOld =
                                                          galleonData->checkChangeStateTimeOut();
                                                      if (isOld)
                                                          Log::Error("帆船訂單新拿到的資料已過時");
                                                      else
                                                          StartTimer();
                                                      onEnd(!isOld);
                                                  }});
}

void PlayerGalleon::TakeAnswer(const PlayerGalleonOrderData::A_QuerySelf& data,
                               std::span<const PlayerGalleonOrderData::GalleonOrderMission> missions,
                               bool isTutorialCheck) {
    // The object is updated in place, since others hold on to it and listen to its events. The
    // creation event is raised only for the first answer, and after the data is filled in, so that
    // its listeners can read it.
    if (galleonData) return galleonData->updateData(data, missions);
    galleonData = std::make_shared<PlayerGalleonOrderData>();
    galleonData->updateData(data, missions);
    OnCreateGalleonDataEvent(isTutorialCheck);
}

// Turns the server's time into a moment of the local clock; `galleonData` has to exist. At server
// second 1000 with the next state at 1600, the wait is 600 seconds. The numbers are unsigned, so a
// `next` of 900 would wrap round to a huge wait; the min() makes it 0.
void PlayerGalleon::StartTimer() {
    const std::uint64_t now = TimeComponent::GetServerTime() / 1000, next = galleonData->nextStateTime();
    _nextChangeStateTime_realTime = Clock::Now() + static_cast<double>(next - std::min(now, next));
    if (auto* timer = GalleonSysTimer::Instance()) timer->SetOn(true);
}

void PlayerGalleon::SetTimerRight() {
    if (_nextChangeStateTime_realTime > 0) StartTimer();
}

void PlayerGalleon::onGalleonSysTimerUpdate() {
    if (_nextChangeStateTime_realTime <= 0) {
        if (auto* timer = GalleonSysTimer::Instance()) timer->SetOn(false);
    } else if (Clock::Now() >= _nextChangeStateTime_realTime && galleonData->checkChangeStateTimeOut()) {
        // Cleared before asking, or each frame until the answer would send another request. The
        // answer sets it again through StartTimer().
        _nextChangeStateTime_realTime = 0;
        renewGalleonDataFromServer(false);
    }
}

// What the player does

void PlayerGalleon::checkAndSettleGalleonOrder(const End& onEnd) {
    constexpr std::int32_t isHalfEmpty = 1810069;
    if (!IsIn(galleonData.get(), eGalleonOrderState::Doing)) return onEnd(false);
    // With three groups complete the galleon leaves without a question. With two or fewer the
    // player has to confirm, and staying is reported as false.
    if (galleonData->completeRequestGroupCount() >= 3) return settleGalleonOrder(onEnd);
    const Callback<void()> stay(this, [=] { onEnd(false); });
    UIConfirmBox::Show_YesNo({}, isHalfEmpty, {this, [=, this] { settleGalleonOrder(onEnd); }}, stay, stay);
}

void PlayerGalleon::settleGalleonOrder(const End& onEnd) {
    ZORProtocol::GalleonOrderRequest_Q_SettleStage({this, [=, this](bool isDone, std::uint8_t stage) {
                                                        if (!isDone) return onEnd(false);
                                                        // Stage 0 brings no reward window, but the order is
                                                        // still renewed. The rewards are read before that,
                                                        // because the new answer overwrites the data they
                                                        // are taken from.
                                                        if (stage > 0) ShowRewards(stage);
                                                        renewGalleonDataFromServer(false, onEnd);
                                                    }});
}

// A stage includes those below it: stage 2 gives the rewards of levels 0 and 1. A stage beyond the
// known levels is logged and cut down to them, and a level without data is skipped.
void PlayerGalleon::ShowRewards(std::uint8_t stage) const {
    if (!galleonData) return;
    const auto& levels = galleonData->rewardItemGroupDatas();
    if (stage > levels.size())
        Log::Error("完成的帆船訂單街數大於獎勵資料數量：{} > {}", stage, levels.size());
    std::vector<ResData> all;
    for (std::size_t level = 0; level < std::min<std::size_t>(stage, levels.size()); ++level) {
        if (!levels[level]) continue;
        for (const ResData& reward : levels[level]->resDatas()) {
            // The same item from several levels becomes one entry: 5 from the first and 3 from the
            // second are shown as 8. `all` holds copies, so the adding doesn't touch the order's
            // own rewards.
            const auto same = std::ranges::find(all, reward.itemListPKey(), &ResData::itemListPKey);
            if (same != all.end())
                same->count += reward.count;
            else
                all.push_back(reward);
        }
    }
    UIQuantityReward::ShowRewards(std::move(all));
}

// The state is checked twice, before the price is shown and again once the player has agreed,
// since the cooldown runs on in between. Each way out reports to `onEnd`: a refusal or a failed
// request with false, a success with the outcome of the renewal.
void PlayerGalleon::cancleGalleonCooldown(const End& onEnd) {
    constexpr std::int32_t callAtOnce = 1810064, diamond = 38;
    if (!IsIn(galleonData.get(), eGalleonOrderState::Cooldown)) return onEnd(false);
    const auto call = [=, this] {
        if (!galleonData->isCooldown()) return onEnd(false);  // it came while the player thought about it
        ZORProtocol::GalleonOrderRequest_Q_CancelCooldown({this, [=, this](bool isDone, std::uint32_t) {
                                                               if (!isDone) return onEnd(false);
                                                               renewGalleonDataFromServer(false, onEnd);
                                                           }});
    };
    BuyItemUtility::CheckCostDiamond(
        {}, callAtOnce, {ConfirmBoxUI::IconItemData::Create_Addressable(diamond)},
        galleonData->justEndCooldingCostDiamond(), {this, call}, {this, [=] { onEnd(false); }});
}
