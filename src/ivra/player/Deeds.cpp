/*
 * Passes what the player does on to registered callbacks and judges whether a deed counts for a
 * quest. Counters register through the `Counter` constructor; `Did` then calls each of them in
 * turn, and they can ask `Counts` and `Needed` about their quests. Both read a quest row by its
 * kind, which decides what its two numbers mean.
 */
#include "ivra/player/Deeds.h"

#include <algorithm>
#include <vector>

#include "data/rows/QuestsRows.h"
#include "ivra/debug/Commands.h"

namespace {

using enum Protocol::eQuestCondition;
using Protocol::eQuestCondition;

std::vector<deeds::Counter::Count>& Counters() {
    // Built on first use, so `Counter` objects in other files can register during static
    // initialization, whose order across files isn't fixed.
    static std::vector<deeds::Counter::Count> counters;
    return counters;
}

eQuestCondition KindOf(const QuestList& quest) {
    return eQuestCondition{static_cast<std::uint32_t>(quest.ConditionType)};
}

/// Whether the first number names what it is about; the amount is the second then.
bool NamesSomething(eQuestCondition kind) {
    switch (kind) {
        case DungeonEnter:
        case ItemGive:
        case ItemGain:
        case ItemHas:
        case OrderQuality:
        case OrderType:
        case BuildingCount:
        case BuildingLevel:
        case CurrencyUse:
        case DomainBlockLevel:
        case Planting:
        case Harvest:
        case HarvestItem:
        case Collect:
        case ProduceStart:
        case AnimalProduceStart:
        case SpeedingCard:
        case Ad:
            return true;
        default:
            return false;
    }
}

/// The kind that counts these, too.
eQuestCondition AnyOf(eQuestCondition kind) {
    switch (kind) {
        case DungeonEnter:
            return DungeonEnterAny;
        case OrderType:  // each order is told by its type and by its grade
            return OrderAny;
        case BuildingCount:
            return BuildingAny;
        case BuildingLevel:
            return BuildingLevelupAny;
        case Planting:
            return PlantingAny;
        case Harvest:
            return HarvestAny;
        case Collect:
            return CollectAny;
        case VisitFriend:
            return VisitAny;
        case ProduceStart:
            return ProduceStartAny;
        case AnimalProduceStart:
            return AnimalProduceStartAny;
        case SpeedingCard:
            return SpeedingCardAny;
        case Ad:
            return AdAny;
        default:
            return None;
    }
}

const Command deed("deed", [](const Words& words) {
    deeds::Did(eQuestCondition{static_cast<std::uint32_t>(NumberAt(words, 1))}, NumberAt(words, 2),
               NumberAt(words, 3, 1));
});

}  // namespace

deeds::Counter::Counter(Count count) {
    Counters().push_back(count);
}

void deeds::Did(Protocol::eQuestCondition what, std::int32_t key, std::int64_t amount) {
    // A callback must not create another `Counter`: growing the vector would invalidate this loop.
    for (const Counter::Count count : Counters())
        count(what, key, amount);
}

std::uint32_t deeds::Needed(const QuestList& quest) {
    const eQuestCondition kind = KindOf(quest);
    if (kind == Dialog || kind == Locate) return 1;
    // With the numbers 7 and 20, a `Harvest` quest needs 20 of key 7, while a `HarvestAny` quest
    // needs 7. Zero or less becomes 1.
    const std::int32_t amount = NamesSomething(kind) ? quest.ConditionParam02 : quest.ConditionParam01;
    return static_cast<std::uint32_t>(std::max(amount, 1));
}

bool deeds::Counts(eQuestCondition wanted, std::int32_t wantedKey, eQuestCondition what, std::int32_t key) {
    // `AnyOf` gives `None` for kinds without a general partner, so without this line a quest of
    // kind `None` would count all those deeds.
    if (wanted == None) return false;
    // A `Harvest` of key 8 counts for `HarvestAny`, but not for a `Harvest` quest that wants key
    // 7.
    if (wanted == AnyOf(what)) return true;
    return wanted == what && (!NamesSomething(wanted) || wantedKey == key);
}

bool deeds::Counts(const QuestList& quest, eQuestCondition what, std::int32_t key) {
    return Counts(KindOf(quest), quest.ConditionParam01, what, key);
}
