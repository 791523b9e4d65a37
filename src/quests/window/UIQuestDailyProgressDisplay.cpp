/*
 * Shows the day's activity points as a number and on a slider, with the reward boxes that they
 * open. StateOf works out a box's state from the points, the amount needed and the player's flag,
 * and the icons, the button for all boxes and the check on a click rest on it. RewardOf finds a
 * box's content by the player's level. No state is stored here between calls, so Display has to
 * run again when points or flags change.
 */
#include "quests/window/UIQuestDailyProgressDisplay.h"

#include <array>
#include <optional>

#include "data/GameDataManager.h"
#include "data/rows/QuestsRows.h"
#include "data/rows/SystemRows.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/controls/Slider.h"
#include "engine/ui/graphics/Text.h"
#include "player/PlayerData.h"
#include "player/PlayerMoney.h"
#include "player/PlayerProfile.h"
#include "player/progress/PlayerQuests.h"
#include "quests/QuestRequests.h"
#include "ui/tips/TipOperate.h"

COMPONENT(UIQuestDailyRewardIcon);
COMPONENT(UIQuestDailyProgressDisplay);

// A box

void UIQuestDailyRewardIcon::Bind(Binder& bind) {
    BIND_FIELDS(bind, m_closeImage, m_receiveImage, m_openImage);
}

void UIQuestDailyRewardIcon::Display(DailyRewardIconType state) {
    using enum DailyRewardIconType;
    m_closeImage->SetActive(state == Close);
    m_receiveImage->SetActive(state == Receive);
    m_openImage->SetActive(state == Open);
}

// All

void UIQuestDailyProgressDisplay::Bind(Binder& bind) {
    BIND_FIELDS(bind, Icons, DailyRewardTips, m_receiveAll, m_slider, m_progressText);
    BIND_HANDLERS(bind, OnDailyRewardBtnClicked, OnReceiveAllBtnClicked);
}

static std::uint32_t Points() {
    return PlayerData::Of<PlayerMoney>().GetCurrency(Protocol::eCurrencyType::DailyActive);
}

/// None for a box that nobody can reach.
static std::optional<UIQuestDailyRewardIcon::DailyRewardIconType> StateOf(std::int32_t variable,
                                                                          std::size_t index) {
    using enum UIQuestDailyRewardIcon::DailyRewardIconType;
    // The amounts needed stand in consecutive rows: box 0 reads the row at variable, box 3 the one
    // at variable + 3.
    const auto needed = GameDataManager::GetData<VariableIntegerint>(
        variable + static_cast<std::int32_t>(index), Key::Full, false);
    if (!needed) return std::nullopt;
    // Widening to 64 bits keeps the comparison signed; the unsigned points would otherwise turn a
    // negative Value into a huge one.
    if (std::int64_t{Points()} < needed->Value) return Close;
    // Enough points and a set flag mean that the reward has been taken.
    return PlayerData::Of<PlayerQuests>().GetSingleDailyQuestAvtiveRewardFlag(index) ? Open : Receive;
}

void UIQuestDailyProgressDisplay::Display() {
    m_progressText->SetText(std::to_string(Points()));
    m_slider->SetValueQuietly(static_cast<float>(Points()) / MAX_DAILY_ACTIVE);
    DisplayRewardIcons();
}

void UIQuestDailyProgressDisplay::DisplayRewardIcons() {
    bool isAnyReady = false;
    for (std::size_t i = 0; i < Icons.size(); ++i) {
        const auto state = StateOf(BASE_VARIABLE_INTEGER, i);
        Icons[i]->object->SetActive(state.has_value());
        if (state) Icons[i]->Display(*state);
        // An empty state doesn't equal Receive, so a hidden box can't make the button usable.
        isAnyReady |= state == UIQuestDailyRewardIcon::DailyRewardIconType::Receive;
    }
    m_receiveAll->SetUsable(isAnyReady);
}

std::int32_t UIQuestDailyProgressDisplay::RewardOf(std::size_t index) {
    constexpr std::int32_t first = 116000010, levels = 10;  // a row for each ten levels
    const std::int32_t level = OwnLevel();
    // Rounds the level up to a full ten. Levels 1 to 10 give 0 and the first row; level 11 gives
    // 20 / 10 - 1 = 1 and row 116000020; level 25 gives 34 / 10 - 1 = 2 and row 116000030.
    const auto row = GameDataManager::GetData<QuestDailyReward>(
        first + levels * ((level + levels - 1) / levels - 1), Key::Full, false);
    // The position is checked before it is used on the array of four below.
    if (!row || index >= MAX_DAILY_REWARD_NUM) return 0;
    return std::array{row->PointReward01, row->PointReward02, row->PointReward03, row->PointReward04}[index];
}

void UIQuestDailyProgressDisplay::UpdateDailyReward() {
    // A box whose reward is 0 keeps the tip it had.
    for (std::size_t i = 0; i < DailyRewardTips.size(); ++i)
        if (const std::int32_t reward = RewardOf(i))
            DailyRewardTips[i]->UpdateTipRewardData(TipType::Reward, reward, "");
}

void UIQuestDailyProgressDisplay::OnDailyRewardBtnClicked(int index) {
    const auto box = static_cast<std::size_t>(index);
    // The state is worked out anew at the click, and a request goes out only for a box that is
    // ready.
    if (StateOf(BASE_VARIABLE_INTEGER, box) == UIQuestDailyRewardIcon::DailyRewardIconType::Receive)
        ZORProtocol::Request_Q_DailyReward(static_cast<std::uint16_t>(box));
}

void UIQuestDailyProgressDisplay::OnReceiveAllBtnClicked() {
    // Each box passes the same check as a single click: with boxes 0 and 1 ready and the others
    // not, two requests are sent.
    for (std::size_t box = 0; box < MAX_DAILY_REWARD_NUM; ++box)
        OnDailyRewardBtnClicked(static_cast<int>(box));
}
