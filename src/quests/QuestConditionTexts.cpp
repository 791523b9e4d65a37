// What quests ask for, in words.

#include <algorithm>
#include <array>
#include <optional>

#include "data/GameDataManager.h"
#include "data/StringReader.h"
#include "data/rows/BuildingsRows.h"
#include "data/rows/ItemsRows.h"
#include "data/rows/ProductionRows.h"
#include "data/rows/QuestsRows.h"
#include "engine/core/Log.h"
#include "protocol/records/farm/ProduceRecords.h"
#include "quests/QuestService.h"

namespace {

using Protocol::eQuestCondition;
using enum Protocol::eQuestCondition;

/// None when what the quest names is missing: then there is nothing to read at all, not even how far it is.
using Words = std::optional<std::string>;
/// Puts the condition into the text of that id.
using Say = Words (*)(const QuestList& quest, std::int32_t text);

// Gives a plain string for each set of values, so calls can be nested: the inner one fetches a
// name by its id, the outer one puts it into the sentence.
template <class... Values>
std::string Text(std::int32_t text, const Values&... values) {
    return StringReader::GetString(text, values...);
}

// An unknown item gives none, not an empty name, so that each caller can choose between dropping
// the whole text and leaving a gap in it.
std::optional<std::string> ItemName(std::int32_t key) {
    const auto item = GameDataManager::GetData<Itemlist>(key, Key::Full);
    return item ? std::optional(StringReader::GetString(item->ItemName)) : std::nullopt;
}

Words Plain(const QuestList&, std::int32_t text) {
    return Text(text);
}
// An empty text isn't the same as none: GetQuestConditionContent goes on with it, while none would
// end it at once.
Words Nothing(const QuestList&, std::int32_t) {
    return "";
}
Words Number(const QuestList& quest, std::int32_t text) {
    return Text(text, quest.ConditionParam01);
}

// NameOf answers an unknown villager with an empty string. That is turned into none here, so no
// sentence appears with its name left out.
Words Somebody(const QuestList& quest, std::int32_t text) {
    const std::string name = QuestService::NameOf(quest.ReturnBiology);
    return name.empty() ? Words() : Text(text, name);
}

Words Item(const QuestList& quest, std::int32_t text) {
    const auto name = ItemName(quest.ConditionParam01);
    return name ? Text(text, *name) : Words();
}

// Both names are needed. When either is missing the whole text is dropped.
Words ItemForSomebody(const QuestList& quest, std::int32_t text) {
    const auto item = ItemName(quest.ConditionParam01);
    const std::string name = QuestService::NameOf(quest.ReturnBiology);
    return item && !name.empty() ? Text(text, *item, name) : Words();
}

Words Grade(const QuestList& quest, std::int32_t text) {
    static constexpr std::array grades{"None", "S", "A", "B", "C"};
    // A negative grade becomes a huge number in the cast, so the one comparison with the size
    // catches both ends. 1 reads "S" and 4 reads "C", while 7 and -1 are shown as digits.
    const auto grade = static_cast<std::size_t>(quest.ConditionParam01);
    return Text(text, grade < grades.size() ? grades[grade] : std::to_string(quest.ConditionParam01));
}

Words KindOfOrder(const QuestList& quest, std::int32_t text) {
    constexpr std::int32_t ofVillage = 1810217, ofTrade = 1810501;
    const std::int32_t kind = quest.ConditionParam01;
    // Only 1 and 2 have a text of their own. Other kinds are logged and leave an empty value in
    // the sentence, which still isn't none, so the progress is shown.
    if (kind == 1 || kind == 2) return Text(text, Text(kind == 1 ? ofVillage : ofTrade));
    Log::Error("例外的完成訂單類型！PKey：{}, 值：{}", quest.Pkey, kind);
    return Text(text, "");
}

// Serves both BuildingCount and BuildingLevel: ConditionParam01 is the building, ConditionParam02
// the second value, and the text from the table makes the difference.
Words Building(const QuestList& quest, std::int32_t text) {
    const auto row = GameDataManager::GetData<BuildingListList>(quest.ConditionParam01, Key::Full);
    return row ? Text(text, Text(row->BuildingNameId), quest.ConditionParam02) : Words();
}

Words Currency(const QuestList& quest, std::int32_t text) {
    const auto type = static_cast<Protocol::eCurrencyType>(quest.ConditionParam01);
    // Unlike with Item, a currency without a known item leaves an empty value in the text, and the
    // condition stays readable with its progress.
    return Text(text, ItemName(Reward::GetCurrencyItemPKey(type)).value_or(""));
}

Words LandLevel(const QuestList& quest, std::int32_t text) {
    std::string said;
    // The callback returns nothing and so can't end the loop at a match: of several rows with the
    // same GroupId the last one decides. Without a match the result is an empty text, not none.
    GameDataManager::LoopTable<DomainBlockList>([&](const DomainBlockList& land) {
        if (land.GroupId == quest.ConditionParam01)
            said = Text(text, Text(land.DomainName), quest.ConditionParam02);
    });
    return said;
}

Words KindOfGathering(const QuestList& quest, std::int32_t text) {
    constexpr std::int32_t axe = 26000005, pick = 26000006, gloves = 26000008;
    // ConditionParam01 is compared with fixed keys, not looked up in a table. A new tool needs a
    // case here, or it gets the text of id 0.
    switch (quest.ConditionParam01) {
        case axe:
            return Text(text, Text(1810763));
        case pick:
            return Text(text, Text(1810764));
        case gloves:
            return Text(text, Text(1810765));
        default:
            return Text(text, Text(0));
    }
}

/// What a row of production brings.
template <class Row, std::int32_t Row::*product>
Words Product(const QuestList& quest, std::int32_t text) {
    // The row type and the field that holds the item are template arguments, so production and
    // animals share this code. The field is read only after the row was found; a missing row or
    // item gives an empty text, and the progress still follows.
    const auto row = GameDataManager::GetData<Row>(quest.ConditionParam01, Key::Full);
    const auto name = row ? ItemName((*row).*product) : std::nullopt;
    return name ? Text(text, *name) : "";
}

Words KindOfWait(const QuestList& quest, std::int32_t text) {
    using enum ProduceRecords::eSpeedUpType;
    // ConditionParam01 is read as a kind of speeding up. A value outside the three cases is logged
    // with the quest's key and gives an empty text, so only the progress remains.
    switch (static_cast<ProduceRecords::eSpeedUpType>(quest.ConditionParam01)) {
        case Produce:
            return Text(text, Text(1811249));
        case AnimalProduce:
            return Text(text, Text(1811251));
        case ProduceRecords::eSpeedUpType::Building:
            return Text(text, Text(1811250));
        default:
            Log::Error("例外的加速券類型！PKey：{}, 值：{}", quest.Pkey, quest.ConditionParam01);
            return "";
    }
}

struct Condition {
    eQuestCondition type;
    std::int32_t text;
    // With these defaults an entry of two values is complete: a fixed text followed by the
    // progress. The third value is needed only when something must be put into the text.
    Say say = &Plain;
    // False where a count would say nothing useful beside the words, as for a talk or a level to
    // be reached.
    bool showsProgress = true;
};
// The order of entries has no meaning, as they are found by type, but a type may stand here only
// once: the first match hides a later one. Several types may share a text id.
constexpr Condition conditions[] = {
    {Dialog, 1810228, &Somebody, false},
    {Locate, 0, &Nothing, false},
    {DungeonEnterAny, 1810766},
    {DungeonEnter, 1810766},
    {ItemGive, 1810229, &ItemForSomebody},
    {ItemGain, 1810742, &Item},
    {ItemHas, 1810742, &Item},
    {OrderAny, 1810281},
    {OrderQuality, 1810757, &Grade},
    {OrderType, 1810768, &KindOfOrder},
    {BuildingCount, 1810744, &Building},
    {BuildingLevel, 1810743, &Building},
    {BuildingAny, 1811336},
    {BuildingLevelupAny, 1811337},
    {CurrencyUse, 1810762, &Currency},
    {PlayerLevel, 1810756, &Number, false},
    {DomainBlockSpaceUnlock, 1810758, &Number},
    {DomainBlockModify, 1810772},
    {DomainBlockLevel, 1810743, &LandLevel, false},
    {Format, 1810745, &Number},
    {PlantingAny, 1810774},
    {Planting, 1810746, &Item},
    {Watering, 1810748},
    {HarvestAny, 1810747},
    {Harvest, 1810775, &Item},
    {HarvestItem, 1810775, &Item},
    {Fishing, 1810751},
    {CollectAny, 1810752},
    {Collect, 1810753, &KindOfGathering},
    {Shop, 1810767},
    {FriendCount, 1810760},
    {VisitAny, 1810773},
    {VisitFriend, 1810761},
    {ProduceStart, 1810749, &Product<ProductList, &ProductList::ProductId>},
    {AnimalProduceStart, 1810749, &Product<AnimalList, &AnimalList::RewardId>},
    {ProduceStartAny, 1811254},
    {AnimalProduceStartAny, 1811255},
    {BigMapSend, 1811242},
    {BigMapTrade, 1811243},
    {BigMapStayUnit, 1811245},
    {SpeedingCardAny, 1811246},
    {SpeedingCard, 1811247, &KindOfWait},
    {GuildJoin, 1811248},
    {GuildDonateHelp, 1811338},
    {ActionPtGift, 1811339},
};

// The cast goes by way of an unsigned number because braces allow no narrowing. The result points
// into the constant table, so it stays valid; null means that the type has no entry.
const Condition* Find(std::int32_t type) {
    const auto wanted = eQuestCondition{static_cast<std::uint32_t>(type)};
    const auto* found = std::ranges::find(conditions, wanted, &Condition::type);
    return found == std::end(conditions) ? nullptr : found;
}

}  // namespace

// Joins two parts: the words, from the quest's own text or from its condition, and the progress.
// An unknown quest gives an empty string.
std::string QuestService::GetQuestConditionContent(const QuestData& data) {
    const auto quest = GameDataManager::GetData<QuestList>(data.PKeyQuest, Key::Full, false);
    if (!quest) return "";
    const Condition* condition = Find(quest->ConditionType);
    Words said;
    // With UseLanguage 0 the quest brings its own text in DescId and the condition's function
    // isn't called. The condition was still looked up, since it also decides on the progress: a
    // Dialog quest with its own text shows no count.
    if (quest->UseLanguage == 0) {
        said = StringReader::GetString(quest->DescId);
    } else if (condition) {
        said = condition->say(*quest, condition->text);
        // None drops the progress too. An empty text passes this check and may still be followed
        // by it.
        if (!said) return "";
    } else {
        Log::Error("例外的任務類型！PKey：{}, 值：{}", quest->Pkey, quest->ConditionType);
    }
    constexpr std::int32_t progress = 1800113;
    const bool showsProgress = !condition || condition->showsProgress;
    // A type without an entry has no words but counts as showing progress, so at least the two
    // numbers can be read, for instance 3 and 5 for Current 3 and Target 5.
    return said.value_or("") + (showsProgress ? "  " + Text(progress, data.Current, data.Target) : "");
}

// Takes the text of CurrencyUse whatever the row's own type is, and adds no progress. The result
// of Find isn't checked for null, so that entry must stay in the table.
std::string QuestService::GetCurrencyConditionString(const QuestList& row) {
    return Currency(row, Find(static_cast<std::int32_t>(CurrencyUse))->text).value_or("");
}

// Depends in the same way on the entry for Collect, and reads only ConditionParam01 of the row.
std::string QuestService::GetCollectConditionString(const QuestList& row) {
    return KindOfGathering(row, Find(static_cast<std::int32_t>(Collect))->text).value_or("");
}
