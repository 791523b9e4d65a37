/*
 * Shows how long a piece of work still takes, what ending it costs, and the cards that shorten it.
 * `SetUp` reads the time and fills the cards, and `Update` renews countdown and price until the
 * wait is over and the window closes. Each card holds its own offer of card, work and time. Using
 * one goes through `Ask`, which may put a question first, and then `Offer::Use`, which checks the
 * work again. Two guards shared by the whole file hold back repeated requests, and `Setup` clears
 * them.
 */
#include "farm/production/UIAccelerate.h"

#include <tuple>

#include "buying/BuyItemUtility.h"
#include "data/GameDataManager.h"
#include "data/StringReader.h"
#include "engine/core/Log.h"
#include "engine/input/Input.h"
#include "engine/ui/controls/Slider.h"
#include "engine/ui/graphics/Text.h"
#include "events/BuildingEvents.h"
#include "events/RegEvent.h"
#include "farm/ProduceManager.h"
#include "player/PlayerData.h"
#include "player/items/PlayerStorage.h"
#include "session/AskedOnce.h"
#include "session/TimeComponent.h"
#include "ui/UIManager.h"
#include "ui/dialog/UIHint.h"
#include "ui/look/AutoRawImage.h"
#include "world/domain/Building.h"

COMPONENT(UIAccelerate);
COMPONENT(UIAccelerateItem);

constexpr std::int32_t minute = 60;

static std::int32_t OwnedOf(std::int32_t item) {
    return PlayerData::Of<PlayerItems>().GetSingleStorageItem(item).Num;
}

// A card

void UIAccelerateItem::Bind(Binder& bind) {
    BIND_FIELDS(bind, _icon, _name, _desc, _count, _textMultiUse, _textBuyCost, _buttonUse, _buttonMultiUse,
                _buttonBuy);
    BIND_HANDLERS(bind, UseOne, UseMany, Buy);
}

void UIAccelerateItem::Setup(const SpeedingCardList& cardData, const TimedWork& work, const WaitTime& time,
                             bool firstTime) {
    if (_offer.card.Pkey != cardData.Pkey) Input::EndTaps();  // others move up to "Use"
    // `UpdateTime` reads the offer, so it has to be stored first.
    _offer = {cardData, work, time};
    _ownCount = OwnedOf(cardData.ItemPkey);
    UpdateTime();
    if (const auto item = GameDataManager::GetData<Itemlist>(cardData.ItemPkey, Key::Full)) {
        _icon->Reload(item->ItemIcon._String());
        _name->SetText(StringReader::GetString(item->ItemName));
        _desc->SetText(StringReader::GetString(item->ItemDesc));
        _count->SetText(std::to_string(_ownCount));
        _textBuyCost->SetText(
            std::to_string(BuyItemUtility::GetItemBuyPrice(*item, Protocol::eCurrencyType::Cash)));
    }
    _buttonBuy->SetActive(_ownCount == 0);
    _buttonUse->SetActive(_ownCount > 0);
    // With a count of 1 this button would do the same as "Use", so it stays hidden.
    _buttonMultiUse->SetActive(!firstTime && CountForMany() > 1);
}

void UIAccelerateItem::UpdateTime() {
    constexpr std::int32_t times = 1810145;
    const std::uint64_t now = TimeComponent::GetServerTime();
    if (_offer.time.IsOver(now)) return;
    const auto left = static_cast<std::int64_t>(_offer.time.Left(now) / 1000);
    const std::int64_t each = std::int64_t{_offer.card.DecreasingTime} * minute;
    // Rounded up, so that the last card may save more than is left: 610 seconds and a card of 300
    // give 909 / 300 = 3. A card that saves nothing counts as 1, which also avoids dividing by
    // zero.
    _maxCount = each > 0 ? static_cast<std::int32_t>((left + each - 1) / each) : 1;
    _textMultiUse->SetText(StringReader::GetString(times, CountForMany()));
}

UIAccelerateItem::OverTime UIAccelerateItem::Offer::CheckOverTime(std::int32_t count,
                                                                  std::int32_t offsetTimeSec) const {
    const std::int64_t saved = std::int64_t{count} * card.DecreasingTime * minute * 1000;
    const auto left = static_cast<std::int64_t>(time.Left(TimeComponent::GetServerTime()));
    // Two cards of 5 minutes save 600000 ms. With 400000 left they are 200000 over, which ends the
    // work when the offset is 0, but isn't over by an offset of 300 seconds. An exact match counts
    // as over.
    return {saved - left, saved >= left + std::int64_t{offsetTimeSec} * 1000};
}

/// On a slow line the work goes on until the answer is there: whoever ends it again would pay for what comes
/// next.
static AskedOnce<TimedWork::TYPE, std::uint64_t, std::int32_t, std::uint64_t> endedWork;
static bool EndsFirst(const TimedWork& work, const WaitTime& seen) {
    // Whole seconds hide small differences: 5000100 and 5000900 both become 5000.
    const std::uint64_t begin = seen.begin / 1000;  // a building's is worked out anew each time
    return endedWork.Begin(work.type, work.buildingID, work.index, begin);
}

/// Nor does the player have fewer cards until then: one after the other.
static AskedOnce<> usedCards;

void UIAccelerateItem::Offer::Use(std::int32_t count) const {
    const bool ends = CheckOverTime(count, 0).over;
    // `EndsFirst` stands last because asking it also notes the work as ended. A use that is turned
    // down for another reason must not leave that note, and a card that only shortens the wait
    // never makes it.
    if (!work.IsStill(time) || usedCards.IsWaiting() || (ends && !EndsFirst(work, time))) return;
    usedCards.Begin();
    work.UseCards(card.ItemPkey, count);
    if (ends) UIManager::CloseUI<UIAccelerate>();
}

void UIAccelerateItem::Ask(std::int32_t count, Callback<void()> deed) {
    constexpr std::int32_t bearable = 300, title = 1810029, question = 1811137;
    // The player is asked only when at least 5 minutes would be wasted. A card of 10 minutes with
    // 4 left wastes 6 and asks, naming 6; with 6 left it wastes 4 and is used at once.
    const auto [overMs, over] = CheckOverTime(count, bearable);
    if (!over) return deed();
    UIHint::ShowHint(HintType::YesNo, StringReader::GetString(title),
                     StringReader::GetString(question, overMs / 1000 / minute), std::move(deed));
}

void UIAccelerateItem::UseOne() {
    // The offer is copied, since this entry may be set up with another card while the question is
    // open.
    Ask(1, {this, [offer = _offer] { offer.Use(1); }});
}

void UIAccelerateItem::UseMany() {
    // The count is fixed here, so that the player's yes applies to the number that the question
    // was worked out for.
    const std::int32_t count = CountForMany();
    if (count > 0) Ask(count, {this, [offer = _offer, count] { offer.Use(count); }});
}

void UIAccelerateItem::Buy() {
    // Runs after the purchase. `Use` checks the work again, so a card bought for work that has
    // ended meanwhile isn't spent on what follows it.
    const auto use = [offer = _offer](const CheckBuyResDataPack& pack) {
        if (pack.buyResult() == BuyItemsResult::Success) offer.Use(1);
    };
    const auto buy = [this, card = _offer.card.ItemPkey, use] {
        BuyItemUtility::CheckAndDirectBuyItem(card, 1, true, {this, use});
    };
    // The question about wasted time comes before the purchase, not after it.
    Ask(1, {this, buy});
}

// The window

void UIAccelerate::Bind(Binder& bind) {
    UIBase::Bind(bind);
    BIND_FIELDS(bind, _targetIcon, _timeText, _gemButtonCost, _timeProgress, _listItem);
    BIND_HANDLERS(bind, FinishForCash);
}

void UIAccelerate::OpenFor(const TimedWork& work) {
    UIManager::OpenUI<UIAccelerate>(work);
}

void UIAccelerate::Open(TimedWork work) {
    _work = work;
    SetUp(true);
}

void UIAccelerate::Setup() {
    endedWork.End();  // a refusal ends nothing
    usedCards.End();
    SetUp(false);
}

void UIAccelerate::SetUp(bool firstTime) {
    if (!isShow() || !Building::GetBuildingByID(_work.buildingID)) return;
    const auto time = _work.Time();
    const std::uint64_t now = TimeComponent::GetServerTime();
    if (!time || time->IsOver(now)) {
        // Whenever there is a time here, it is over, so the unsigned difference can't wrap.
        if (time && _work.type == TYPE::PRODUCT) Log::Info("SetupProduct over time {}", now - time->end);
        if (time && _work.type == TYPE::ANIMAL_PRODUCE) Log::Info("SetupAnimalProduct over time");
        return Close();
    }
    // Stored before the calls below, which both work from it.
    _time = *time;
    _targetIcon->Reload(_work.IconAddress());
    ShowProgress();
    ShowCards(firstTime);
}

void UIAccelerate::ShowCards(bool firstTime) {
    std::vector<SpeedingCardList> cards;
    GameDataManager::LoopTable<SpeedingCardList>([&](const SpeedingCardList& card) {
        // Type 0 fits every kind of work; the other types have to match the numbers of
        // `TimedWork::TYPE`.
        if (card.Type == 0 || card.Type == static_cast<std::int32_t>(_work.type)) cards.push_back(card);
    });
    // What the player has comes first, then what is for this kind of wait.
    const auto place = [](const SpeedingCardList& card) {
        // False sorts before true, so owned cards lead, and the minus puts higher types before 0.
        // An owned card of type 0 still comes before a missing one of type 2. The key settles
        // ties.
        return std::tuple(OwnedOf(card.ItemPkey) == 0, -card.Type, card.Pkey);
    };
    std::ranges::stable_sort(cards, {}, place);
    _listItem.fill(cards, [&](UIAccelerateItem& entry, const SpeedingCardList& card) {
        entry.Setup(card, _work, _time, firstTime);
    });
}

void UIAccelerate::Update() {
    if (isShow()) ShowProgress();
}

void UIAccelerate::ShowProgress() {
    using enum ProduceManager::eSpeedUpType;
    const std::uint64_t now = TimeComponent::GetServerTime();
    if (_time.IsOver(now)) return Close();
    _timeText->SetText(StringReader::GetCountDownTimeMilliseconds(_time.Left(now)));
    _timeProgress->SetValue(_time.Share(now));
    // Animals are priced like buildings. `_gem` is kept because `FinishForCash` puts this same
    // price to the player.
    _gem = ProduceManager::GetSpeedUpCost(_work.type == TYPE::PRODUCT ? Produce : Building, _time.Left(now));
    _gemButtonCost->SetText(std::to_string(_gem));
}

void UIAccelerate::FinishForCash() {
    constexpr std::int32_t title = 1880034, question = 1811131, diamonds = 38;
    // Work and time are copied at the click, so a late yes can't pay for something that has
    // started since. The window closes after it either way.
    const auto finish = [this, work = _work, seen = _time] {
        if (work.IsStill(seen) && EndsFirst(work, seen)) work.FinishForCash();
        Close();
    };
    BuyItemUtility::CheckCostDiamond(
        title, question, {ConfirmBoxUI::IconItemData::Create_Addressable(diamonds)}, _gem, {this, finish});
}

std::int32_t UIAccelerate::GetAccelerareProdect(std::uint64_t buildingID) {
    const std::uint64_t now = TimeComponent::GetServerTime();
    // Slots that are empty or done are passed over: with finish times of 900 and 1500 at 1000, the
    // second one's product is returned.
    for (const auto& slot : ProduceManager::QueueOf(buildingID).slots)
        if (slot.PKeyProduce != 0 && slot.FinishTime > now) return slot.PKeyProduce;
    return 0;
}

static void OpenForConstruction(const RequestSpeedUpBuilding& request) {
    UIAccelerate::OpenBuild(request.BuildingID);
}
static const RegEvent constructionListeners[] = {&OpenForConstruction};
