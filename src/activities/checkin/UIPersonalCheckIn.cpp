/*
 * Shows the gifts of the first week, and offers an advert for a day that was missed. ShowToday
 * fills the days and chooses one, both at registration and when a new day begins. The flags last
 * shown are kept in _taken, so that an answer can be compared with them and only the new gifts
 * fly. The advert's functions at the end keep the missed day outside the window, as they may
 * outlive it.
 */
#include "activities/checkin/UIPersonalCheckIn.h"

#include <utility>

#include "activities/Claims.h"
#include "activities/LoginEventService.h"
#include "activities/checkin/CheckInRequests.h"
#include "activities/checkin/PlayerCheckIns.h"
#include "buying/adverts/AdMobManager.h"
#include "data/GameDataManager.h"
#include "data/StringReader.h"
#include "data/rows/QuestsRows.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/graphics/Text.h"
#include "events/ActivityEvents.h"
#include "events/SessionEvents.h"
#include "events/ShopEvents.h"

COMPONENT(UIPersonalCheckIn);

void UIPersonalCheckIn::Bind(Binder& bind) {
    UICheckInWindow::Bind(bind);
    BIND_FIELDS(bind, watchAdButton, goAdButtonGray, txtWatchAd);
    BIND_HANDLERS(bind, BtnClick_WatchAd);
}

void UIPersonalCheckIn::Init() {
    UICheckInWindow::Init();
    instance = this;
}

void UIPersonalCheckIn::RegisterEvent() {
    Listen<OnGetPersonalCheckIn>(&UIPersonalCheckIn::Event_OnGetPersonalCheckIn);
    Listen<OnNewDay>(&UIPersonalCheckIn::ShowToday);
    // An advert that has just loaded can make the watch button usable, so the buttons are set
    // again.
    Listen<OnAdvertLoaded>(&UIPersonalCheckIn::SetRewardBtn);
    ShowToday();
}

void UIPersonalCheckIn::ShowToday() {
    todayPos = CheckIns().GetPersonTodayPos();
    SetItems();
    SetRewardBtn();
    // Once the week is over there is no item for today, so the first day without its gift is
    // chosen. Going through the tap sets the mark, the reward and the missed day in the same way
    // as the player's own choice.
    const std::int32_t first =
        CheckIns().IsPersonalOutOfDate() ? CheckIns().GetFirstMakeUpDayPos() : todayPos;
    if (UICheckInItem* item = ItemAt(first)) item->BtnClick_OnSelect();
}

void UIPersonalCheckIn::SetItems() {
    const auto data = CheckIns().personalCheckIn.value_or(Protocol::Data::sPersonalCheckIn());
    // One bit for each day, the lowest for day 0.
    _taken = data.Flag[0];
    // Ends at the first day without an item, so the layout decides how many days are shown.
    for (std::int32_t day = 0; UICheckInItem* item = ItemAt(day); ++day) {
        using enum UICheckInItem::CheckItemState;
        // The rows count from 1, so day 0 reads row 1.
        const auto row = GameDataManager::GetData<ActivityPersonalCheckIn>(day + 1, Key::Row);
        if (!row) continue;
        item->SetInfo(row->Reward, row->RewardCover._String(), day, day == todayPos, day == todayPos + 1);
        // Taken is tested first, so a past day whose gift was had doesn't look missed. With
        // todayPos 2 and only day 0 taken, the days are Checked, Expire, Highlight and then
        // Normal. After the week all that wasn't taken is Expire.
        item->ChangeState(data.IsTaken(day) ? Checked
                          : day < todayPos  ? Expire
                          : day == todayPos ? Highlight
                                            : Normal);
        item->SetSelect(day == rewardDayPos);
    }
}

void UIPersonalCheckIn::SetReward(std::int32_t dayPos, std::int32_t newRewardId, bool isExpire) {
    // -1 says that the chosen day wasn't missed; Claim sends the ordinary request for it.
    expireDayPos = isExpire ? dayPos : -1;
    UICheckInWindow::SetReward(dayPos, newRewardId, isExpire);
}

void UIPersonalCheckIn::SetRewardBtn() {
    constexpr std::int32_t watch = 1800350, noAdvert = 1810974;
    using enum UICheckInItem::CheckItemState;
    const UICheckInItem* item = ItemAt(rewardDayPos);
    // Taken from the item's state, so SetItems has to bring the states up to date before this
    // runs.
    const bool isMissed = item && item->CurState() == Expire;
    // Missed and taken days have no claim button. A later day shows it, but only today's can be
    // used.
    rewardButton->object->SetActive(item && !isMissed && item->CurState() != Checked);
    rewardButton->SetUsable(rewardDayPos == todayPos);

    watchAdButton->object->SetActive(isMissed);
    if (!isMissed) return;
    const bool canWatch = PlayerData::Of<PlayerAds>().CheckAdMobAllCondition(eAdType::PersonalCheckIn);
    watchAdButton->SetUsable(canWatch);
    goAdButtonGray->SetActive(!canWatch);
    txtWatchAd->SetText(StringReader::GetString(canWatch ? watch : noAdvert));
}

void UIPersonalCheckIn::Claim() {
    if (expireDayPos < 0) return ZORProtocol::Q_PersonalCheckIn();
    ZORProtocol::Q_PersonalMakeUp(static_cast<std::uint32_t>(expireDayPos));
}

void UIPersonalCheckIn::BtnClick_WatchAd() {
    // Room is checked before the advert starts, so that the player doesn't watch it for a gift
    // that couldn't be stored.
    if (HasRoom()) AdMobManager::Instance().ShowRewardedAd(eAdType::PersonalCheckIn);
}

/// It may also tell that something was turned on or off: only a day that wasn't taken before has brought
/// anything.
void UIPersonalCheckIn::Event_OnGetPersonalCheckIn() {
    // The week ends with its last gift, which the player still sees. What was missed can't be had any more.
    const bool isOver = !LoginEventService::CheckFlag(Protocol::eTurnOnFeatureType::PersonalCheckIn);
    if (isOver && !CheckIns().IsPersonalFinish()) return Close();
    // The old flags must be saved before SetItems, which overwrites _taken with the new ones.
    const std::int32_t before = std::exchange(_taken, 0);
    SetItems();
    // Only bits that are new count: with 0011 before and 0111 now, 0100 is left, so the gift of
    // day 2 flies.
    for (std::int32_t day = 0; const UICheckInItem* item = ItemAt(day); ++day)
        if ((_taken & ~before) >> day & 1)
            Claims::Fly(item->RewardId(), item->object->transform.Position(), true);
    // A missed day isn't one any more once it was made up for.
    if (const UICheckInItem* item = ItemAt(rewardDayPos))
        SetReward(rewardDayPos, rewardId, item->CurState() == UICheckInItem::CheckItemState::Expire);
}

// The window may be gone, or show another day, when the advert has ended.

static std::int32_t makeUpDay = -1;
// The second function notes the chosen day, or -1 without a window or for a day that wasn't
// missed. The first asks for the gift of the noted day, and sends nothing for -1.
static const AdReward makeUp(
    eAdType::PersonalCheckIn,
    +[] {
        if (makeUpDay >= 0) ZORProtocol::Q_PersonalMakeUp(static_cast<std::uint32_t>(makeUpDay));
    },
    +[] {
        const UIPersonalCheckIn* window = UIPersonalCheckIn::Instance();
        makeUpDay = window ? window->ExpireDayPos() : -1;
    });
