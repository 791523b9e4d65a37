#include "ivra/quests/Conditions.h"

#include <algorithm>

#include "data/rows/BuildingsRows.h"
#include "ivra/player/Items.h"
#include "ivra/player/Profile.h"
#include "ivra/quests/QuestState.h"
#include "ivra/tables/Tables.h"
#include "ivra/world/Blocks.h"
#include "ivra/world/BuildingState.h"
#include "ivra/world/Plots.h"

namespace {

using enum Protocol::eQuestCondition;
using Protocol::eQuestCondition;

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

// What is there

/// Finished buildings of the same kind that are as good, or better.
std::int64_t CountBuildings(std::int32_t key) {
    const auto* wanted = tables::Find<BuildingListList>(key);
    return std::ranges::count_if(buildings::All(), [&](const UpdateBuilding& building) {
        const auto* row = buildings::RowOf(building);
        if (!row || !wanted || building.Status != buildings::InUse) return false;
        return row == wanted || (wanted->LevelGroup != 0 && row->LevelGroup == wanted->LevelGroup &&
                                 row->Level >= wanted->Level);
    });
}

std::int64_t BestLevelOf(std::int32_t key) {
    const auto* wanted = tables::Find<BuildingListList>(key);
    std::int64_t best = 0;
    for (const UpdateBuilding& building : buildings::All()) {
        const auto* row = buildings::RowOf(building);
        if (row && wanted && building.Status == buildings::InUse &&
            (row == wanted || (wanted->LevelGroup != 0 && row->LevelGroup == wanted->LevelGroup)))
            best = std::max<std::int64_t>(best, row->Level);
    }
    return best;
}

std::int64_t LevelOfLand(std::int32_t group) {
    const auto* row = blocks::OwnedOf(group);
    return row ? row->DomainLevel : 0;
}

}  // namespace

std::uint32_t conditions::TargetOf(const QuestList& quest) {
    const eQuestCondition kind = KindOf(quest);
    if (kind == Dialog || kind == Locate) return 1;
    const std::int32_t amount = NamesSomething(kind) ? quest.ConditionParam02 : quest.ConditionParam01;
    return static_cast<std::uint32_t>(std::max(amount, 1));
}

bool conditions::Counts(const QuestList& quest, eQuestCondition what, std::int32_t key) {
    const eQuestCondition kind = KindOf(quest);
    if (kind == None) return false;
    if (kind == AnyOf(what)) return true;
    return kind == what && (!NamesSomething(kind) || quest.ConditionParam01 == key);
}

std::optional<std::int64_t> conditions::Standing(const QuestList& quest) {
    const std::int32_t key = quest.ConditionParam01;
    switch (KindOf(quest)) {
        case ItemGive:
        case ItemHas:
            return items::Count(key);
        case BuildingCount:
            return CountBuildings(key);
        case BuildingLevel:
            return BestLevelOf(key);
        case Format:
            return plots::Count();
        case PlayerLevel:
            return TheProfile().data.Level;
        case eQuestCondition::DomainBlockSpaceUnlock:
            return quests::TheState().landsOpened;
        case DomainBlockLevel:
            return LevelOfLand(key);
        default:
            return std::nullopt;
    }
}
