/*
 * Shows the guild's bonus level, its boxes and the mile treasure, and carries out the taking of
 * boxes. Requests go out when the window registers its events, and the answers come back as events
 * that redraw from GuildBonuses. Taking everything is a chain: one request takes one box, its
 * answer is added to _claim, and the next request follows until no box is left or the server
 * refuses. EndClaim then shows the sum, moves the experience and miles into the shared data and
 * plays the motions. A timer removes boxes that have run out and asks for the next mile treasure.
 */
#include "guild/bonus/UIGuild_Bonus.h"

#include <algorithm>
#include <utility>

#include "data/GameDataManager.h"
#include "data/StringReader.h"
#include "data/rows/MapRows.h"
#include "engine/core/time/Timers.h"
#include "engine/motion/Animator.h"
#include "engine/ui/controls/Slider.h"
#include "engine/ui/graphics/Text.h"
#include "events/GuildEvents.h"
#include "events/SessionEvents.h"
#include "guild/GuildProgress.h"
#include "guild/bonus/UIGuildBonusItem.h"
#include "player/PlayerData.h"
#include "player/guild/GuildData.h"
#include "player/reward/UIQuantityReward.h"
#include "session/TimeComponent.h"
#include "ui/tips/TipOperate.h"

COMPONENT(UIGuild_Bonus);

static GuildBonuses& Bonuses() {
    return PlayerData::Of<GuildBonuses>();
}

void UIGuild_Bonus::Bind(Binder& bind) {
    UIBase::Bind(bind);
    BIND_FIELDS(bind, BonusLvText, BonusExpText, BonusCountMsg, BonusExpSlider, BonusScroll,
                DefaultBonusItemObj, NoBonusObj, AllTakeBtn, AddBonusExpText, AddMileExpText, LevelUpLightObj,
                LevelUpTextAnim, MileTreasureName, BonusMileText, MileCountTime, BonusMileSlider,
                MileTreasureTip, MileCloseObj, MileGetObj, MileAlreadyObj, MileMaxLightObj, MileCountTimeObj);
    BIND_HANDLERS(bind, BtnClick_Close, BtnClick_TakeAllBonus, BtnClick_TakeMileBonus, UpdateLevelUpText);
}

// Its life

void UIGuild_Bonus::Init() {
    BonusScroll.SetUp(this, DefaultBonusItemObj, &UIGuild_Bonus::OnBonusUpdated);
}

/// The requests lock the screen until the boxes are there.
void UIGuild_Bonus::RegisterEvent() {
    Listen<OnSetBonusUIInfo>(&UIGuild_Bonus::HandleSetBonusUIInfo);
    Listen<OnSetMileUIInfo>(&UIGuild_Bonus::HandleSetMileUIInfo);
    Listen(&UIGuild_Bonus::HandleGetBonusResult);
    Listen<OnRefuseBonus, OnConnectionLost>(&UIGuild_Bonus::HandleRefuseBonus);
    Listen<OnGetMileBonusResult>(&UIGuild_Bonus::HandleGetMileBonusResult);
    Listen<OnResetBonusScroll>(&UIGuild_Bonus::HandleResetBonusScroll);
    Listen<OnGuildGone>(&UIGuild_Bonus::BtnClick_Close);
    Listen<OnNewDay>(&UIGuild_Bonus::AskForBoxes);  // it brings some
    // The window may have been open before, so the old tally and the leftovers of its motions are
    // cleared before new answers can arrive.
    Reset();
    AskForBoxes();
    ZORProtocol::Request_Q_MileList();
    CallEvery({WhileShown(), [this] { LookAtTimes(); }}, GuildData::UPDATE_COUNT_TIME);
}

void UIGuild_Bonus::AskForBoxes() {
    // The version of the list held here goes along with the request.
    ZORProtocol::Request_Q_BonusList(Bonuses().GuildBonusVersion);
}

void UIGuild_Bonus::Reset() {
    _claim = {};
    AddBonusExpText->object->SetActive(false);
    AddMileExpText->object->SetActive(false);
    LevelUpLightObj->object->SetActive(false);
    for (const auto& node : {MileMaxLightObj, MileCloseObj, MileGetObj, MileAlreadyObj, MileCountTimeObj})
        node->SetActive(false);
    LevelUpTextAnim->SetOn(false);
}

void UIGuild_Bonus::LookAtTimes() {
    CountDownMiles();
    // The first row that has run out ends the loop, because its event has by then rebuilt the list
    // these pointers came from. If two boxes run out together, the second goes at the next tick.
    for (auto* row : object->GetAllBelow<UIGuildBonusItem>())
        if (row->UpdateExpiredTime()) return;  // all rows are others now
}

// Level and boxes

/// The server has already counted what was taken before.
void UIGuild_Bonus::HandleSetBonusUIInfo() {
    // Example: 30 experience is tallied when a fresh list arrives whose total includes it, so 30
    // is marked as counted. If another 20 follows, EndClaim adds 50 - 30 = 20 to that total, and
    // nothing is added twice.
    _claim.countedExp = _claim.bonusExp;
    UpdateLevelUpText();
    ShowBonusExp();
    ShowBoxes();
}

void UIGuild_Bonus::UpdateLevelUpText() {
    BonusLvText->SetText(StringReader::GetLevel(Bonuses().GuildBonusLv));
}
void UIGuild_Bonus::ShowBonusExp() {
    ShowProgress(*BonusExpSlider, *BonusExpText, Bonuses().GuildBonusExp, Bonuses().GetNextLevelNeedExp());
}

void UIGuild_Bonus::ShowBoxes() {
    constexpr std::int32_t mostBoxes = 2000126, usually = 300;
    std::vector<GuildBonusSingleData> boxes;
    // The number of boxes gathered so far is also the next index, so this walks from 0 to the
    // first index without a box.
    while (const auto* box = Bonuses().GetGuildBonusData(static_cast<std::int32_t>(boxes.size())))
        boxes.push_back(*box);
    AllTakeBtn->SetActive(Bonuses().CheckCanGetNextBonus());
    NoBonusObj->SetActive(boxes.empty());
    BonusCountMsg->SetText(
        StringReader::GetSomeOfAll(boxes.size(), GameDataManager::GetVariableInteger(mostBoxes, usually)));
    // This comes last, as the boxes are moved into the list and the lines above still need them.
    BonusScroll.Show(std::move(boxes));
}

void UIGuild_Bonus::OnBonusUpdated(UIGuildBonusItem& row, const GuildBonusSingleData& box) {
    // A row isn't told its index, so the first one is known by its id. The list can't be empty
    // here, since one of its entries is being shown.
    row.SetBonusItemData(box.BonusID == BonusScroll.Entries()[0].BonusID, box);
}

void UIGuild_Bonus::HandleResetBonusScroll() {
    Bonuses().ResetBonusData();
    ShowBoxes();
}

// Taking boxes

void UIGuild_Bonus::BtnClick_TakeAllBonus() {
    if (IsTakingAll() || !Bonuses().CheckCanGetNextBonus()) return;
    // This makes HandleGetBonusResult send the next request after each answer; without it, one
    // answer ends the claim.
    _claim.goesOn = true;
    ZORProtocol::Request_Q_GetBonus();
}

void UIGuild_Bonus::HandleGetBonusResult(const OnGetBonusResult& result) {
    // The id is stored before the check for a next box, and the box is looked up while it is still
    // in the data; the boxes are reset only at the end of the claim.
    Bonuses().UpdateLastGotBonusId(result.LastGotBonusId);
    if (const auto* box = Bonuses().GetGuildBonusDataByID(result.LastGotBonusId)) Collect(*box);
    if (_claim.goesOn && Bonuses().CheckCanGetNextBonus()) return ZORProtocol::Request_Q_GetBonus();
    EndClaim();
}

/// What was taken before still counts.
void UIGuild_Bonus::HandleRefuseBonus() {
    // If a chain breaks off after three boxes, those three are shown and added as usual. With none
    // taken there is nothing to show, and the tally is just cleared.
    _claim.boxes > 0 ? EndClaim() : ClearShowRewardItems();
}

void UIGuild_Bonus::Collect(const GuildBonusSingleData& box) {
    // The box counts even without a table row, so a later refusal still ends the claim properly.
    // Its experience and rewards are then left out.
    ++_claim.boxes;
    const auto row = GameDataManager::GetData<GuildBonusReward>(box.BonusPKey, Key::Full);
    if (!row) return;
    _claim.bonusExp += row->BonusExp;
    _claim.mileExp += row->MileExp;
    for (const Reward& reward : RewardService::GetRewards(row->RewardId, true, false))
        _claim.rewards.push_back(reward);
}

/// At most one level is won; what is too much stays.
void UIGuild_Bonus::EndClaim() {
    // The tally is emptied before anything else, so what happens from here on belongs to the next
    // claim.
    const Claim claim = std::exchange(_claim, {});
    UIQuantityReward::ShowRewards(claim.rewards);  // adds up the same things
    ShowGain(*AddBonusExpText, claim.bonusExp);
    ShowGain(*AddMileExpText, claim.mileExp);

    // The need is read before the level is raised and is the one subtracted. With 80 of 100 and 50
    // won, exp is 130: the level rises by one and 30 remains. A need of 0 or less never gives a
    // level.
    const int needed = Bonuses().GetNextLevelNeedExp(),
              exp = Bonuses().GuildBonusExp + claim.bonusExp - claim.countedExp;
    const bool isNextLevel = needed > 0 && exp >= needed;
    if (isNextLevel) Bonuses().SetBonusLevel(Bonuses().GuildBonusLv + 1);
    Bonuses().SetBonusExp(isNextLevel ? exp - needed : exp);
    // With a new level the bar waits for ShowLevelUp, which redraws it after the light; otherwise
    // it moves at once.
    if (isNextLevel)
        ::StartRoutine(WhileShown(), ShowLevelUp());
    else
        ShowBonusExp();

    Bonuses().SetMileExp(Bonuses().GuildMileExp + claim.mileExp);
    ShowMiles();
    // The miles just added may have made a new treasure due, so this check has to follow
    // SetMileExp.
    if (Bonuses().CheckTakeNewMileBonus()) ZORProtocol::Request_Q_MileList();
    // The boxes are reset and listed last, which also brings the button for taking everything up
    // to date.
    HandleResetBonusScroll();
}

static Routine PlayOnce(Ref<Animator> animator) {
    animator->object->SetActive(true);
    // The state the animator is in now is played by its name, and the routine waits until its
    // share reaches 1, the end of one run.
    animator->Play(animator->Now().name);
    co_await Until([&] { return animator->Now().share >= 1; });
}

static Routine PlayAndHide(Ref<Animator> animator) {
    co_await PlayOnce(animator);
    animator->object->SetActive(false);
}

void UIGuild_Bonus::ShowGain(Text& text, int amount) {
    constexpr std::int32_t more = 1800031;
    // Boxes that gave none of this kind leave the text hidden.
    if (amount <= 0) return;
    text.SetText(StringReader::GetString(more, amount));
    ::StartRoutine(WhileShown(), PlayAndHide(text.object->Get<Animator>()));
}

/// A light first. Then the number changes, within its own motion.
Routine UIGuild_Bonus::ShowLevelUp() {
    // The old level and bar stay in view until the light has ended.
    co_await PlayAndHide(LevelUpLightObj);
    ShowBonusExp();
    LevelUpTextAnim->SetOn(true);
    // The level's text isn't set here: UpdateLevelUpText is bound as a handler for the motion to
    // call, while this routine only switches the animator on and off around it.
    co_await PlayOnce(LevelUpTextAnim);
    LevelUpTextAnim->SetOn(false);
}

// The mile treasure

static std::optional<GuildBonusReward> Treasure() {
    constexpr std::int32_t whatItHolds = 2000125;
    // A variable names the table row of the treasure. The result can be empty, so both callers
    // test it before reading the name or the rewards.
    return GameDataManager::GetData<GuildBonusReward>(GameDataManager::GetVariableInteger(whatItHolds, 0),
                                                      Key::Any);
}

void UIGuild_Bonus::HandleSetMileUIInfo() {
    if (const auto row = Treasure()) {
        MileTreasureName->SetText(StringReader::GetString(row->BonusName));
        MileTreasureTip->UpdateTipRewardData(TipType::Reward, row->RewardId, "");
    }
    ShowMiles();
    ShowTreasureState();
    // The time is shown only while its end lies ahead. CountDownMiles relies on this node to know
    // whether a countdown was running.
    MileCountTimeObj->SetActive(TimeComponent::GetServerTime() < Bonuses().GetGuildMileTime());
    CountDownMiles();
}

void UIGuild_Bonus::ShowMiles() {
    constexpr std::int32_t neededMiles = 2000128, usually = 200'000;
    const std::int32_t needed = GameDataManager::GetVariableInteger(neededMiles, usually);
    ShowProgress(*BonusMileSlider, *BonusMileText, Bonuses().GuildMileExp, needed);
    // The light marks that enough miles are gathered; it depends on the miles alone, not on
    // whether the treasure is open or taken.
    MileMaxLightObj->SetActive(Bonuses().GuildMileExp >= needed);
}

void UIGuild_Bonus::ShowTreasureState() {
    const std::int32_t index = Bonuses().GetGuildMileIndex();
    // Index 0 means that no treasure is open. With index 3, a last taken index of 2 leaves it to
    // be taken, and 3 shows it as taken.
    const bool isOpen = index != 0, isTaken = isOpen && Bonuses().LastGotGuildMileIndex == index;
    MileCloseObj->SetActive(!isOpen);
    MileGetObj->SetActive(isOpen && !isTaken);
    MileAlreadyObj->SetActive(isTaken);
}

/// Once it has run out, the server is asked what comes next.
void UIGuild_Bonus::CountDownMiles() {
    const std::uint64_t end = Bonuses().GetGuildMileTime(), now = TimeComponent::GetServerTime();
    // An end of 0 means there is no time to count, so nothing is asked for.
    if (end == 0) return;
    if (now < end) return MileCountTime->SetText(StringReader::GetCountDownTimeMilliseconds(end - now));
    // The node also serves as a flag. It is hidden after the request, so the following ticks stop
    // here instead of asking again and again, until an answer with a later end shows it once more.
    if (!MileCountTimeObj->IsShown()) return;
    ZORProtocol::Request_Q_MileList();
    MileCountTimeObj->SetActive(false);
}

void UIGuild_Bonus::BtnClick_TakeMileBonus() {
    ZORProtocol::Request_Q_GetMile();
}

void UIGuild_Bonus::HandleGetMileBonusResult() {
    if (const auto row = Treasure())
        UIQuantityReward::ShowRewards(RewardService::GetRewards(row->RewardId, true, false));
    ShowTreasureState();
}
