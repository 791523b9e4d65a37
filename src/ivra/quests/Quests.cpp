// The player's quests: which are under way, how far they are, which are done.

#include <algorithm>
#include <utility>

#include "ivra/core/Library.h"
#include "ivra/core/Network.h"
#include "ivra/core/RecordJson.h"
#include "ivra/core/State.h"
#include "ivra/player/Deeds.h"
#include "ivra/player/Profile.h"
#include "ivra/player/Progress.h"
#include "ivra/quests/Conditions.h"
#include "ivra/quests/DailyTasks.h"
#include "ivra/quests/QuestState.h"
#include "ivra/tables/Tables.h"
#include "protocol/records/RefreshRecords.h"

namespace quests {
namespace {

using Protocol::eErrorId;
using Protocol::eQuestCondition;
using Protocol::eQuestUpdate;
using namespace Protocol::Outer;

// Keeps the player's quest state and holds the rules that change it. Progress comes in two ways:
// some conditions are measured afresh from what the player has before answers go out, the others
// are added up as deeds are reported through Count. Both end in the inner Reach, which keeps
// progress within the target. Changes to held quests pass through Tell, so that they are marked
// for saving and sent to the client together. GoOn starts the chapters of the story that have
// become open.
State kept;

const state::Part keptQuests(
    "quests",
    [] {
        return Json{{"flags", ToJson(kept.flags)},
                    {"held", ToJson(kept.held)},
                    {"day", kept.day},
                    {"boxes", kept.boxes},
                    {"nextTask", kept.nextTask}};
    },
    [](const Json& json) {
        // Starts from an empty state, so nothing of an earlier one remains, `untold` included.
        kept = {};
        FromJson(json, "flags", kept.flags);
        FromJson(json, "held", kept.held);
        FromJson(json, "day", kept.day);
        FromJson(json, "boxes", kept.boxes);
        FromJson(json, "nextTask", kept.nextTask);
    });

void Tell(eQuestUpdate update, const QuestData& quest) {
    state::Changed();
    network::Send(Refresh::ePacketId::N_RefreshQuestProgress, update, quest);
}

void Reach(QuestData& quest, std::int64_t amount) {
    // With a target of 5, an amount of 7 becomes 5 and a negative one becomes 0.
    const auto reached =
        static_cast<std::uint32_t>(std::clamp<std::int64_t>(amount, 0, std::int64_t{quest.Target}));
    // Tells only of a real change. As the look at the player's things repeats before answers, the
    // client would otherwise get the same progress again and again.
    if (std::exchange(quest.Current, reached) != reached) Tell(eQuestUpdate::Add, quest);
}

/// What the player has may change in many ways, so it is looked at before anybody is answered.
const network::BeforeAnswers looksAtThings([] {
    for (QuestData& quest : kept.held) {
        const auto* row = tables::Find<QuestList>(quest.PKeyQuest);
        const auto there = row ? conditions::Standing(*row) : std::nullopt;
        // This sets the progress rather than adding to it, so it can also fall when the player has
        // less than before.
        if (there) Reach(quest, *there);
    }
});

}  // namespace

State& TheState() {
    return kept;
}

bool HasFlag(std::int32_t flag) {
    // A negative flag turns into a huge place and fails the range check. Flag 70 is bit 6 of word
    // 1.
    const auto place = static_cast<std::size_t>(flag);
    return place < kept.flags.size() * 64 && (kept.flags[place / 64] >> place % 64 & 1);
}

void SetFlag(std::int32_t flag, bool value) {
    const auto place = static_cast<std::size_t>(flag);
    // Flag 0 can't be set. The toggle below is right only because a flag that already has the
    // value returns here.
    if (flag <= 0 || place >= kept.flags.size() * 64 || HasFlag(flag) == value) return;
    kept.flags[place / 64] ^= std::uint64_t{1} << place % 64;
    state::Changed();
    network::Send(Refresh::ePacketId::N_RefreshQuestFlag,
                  Refresh::RefreshUnlockFlag{static_cast<std::uint16_t>(flag), value});
}

bool IsDone(std::int32_t quest) {
    const auto* row = tables::Find<QuestList>(quest);
    return row && HasFlag(row->QuestFlag);
}

// The pointer leads into the vector `held`, so it must not be used after Start or Drop.
QuestData* Find(std::int32_t quest) {
    const auto found = std::ranges::find(kept.held, quest, &QuestData::PKeyQuest);
    return found == kept.held.end() ? nullptr : &*found;
}

// The first reason that applies is the answer; the null check must stay ahead of the others. Both
// level bounds are inclusive, and with 30 quests held no other can start.
eErrorId WhyNotStart(const QuestList* quest) {
    constexpr std::size_t most = 30;
    const auto level = static_cast<std::int32_t>(TheProfile().data.Level);
    if (!quest) return eErrorId::PlayerQuestProgress_NotFound;
    if (Find(quest->Pkey)) return eErrorId::PlayerQuestProgress_Exist;
    if (HasFlag(quest->QuestFlag)) return eErrorId::PlayerQuestProgress_Finish;
    if (level < quest->LevelMinimun) return eErrorId::PlayerQuestProgress_LevelLower;
    if (level > quest->LevelMaximun) return eErrorId::PlayerQuestProgress_LevelUpper;
    if (quest->RequestQuestId != 0 && !IsDone(quest->RequestQuestId))
        return eErrorId::PlayerQuestProgress_PreQuest;
    return kept.held.size() < most ? eErrorId::Success : eErrorId::PlayerQuestProgress_Full;
}

void Start(const QuestList& quest) {
    QuestData data{quest.Pkey, 0, deeds::Needed(quest)};
    // What the player already has counts from the start, so a quest may be complete as soon as it
    // is taken on.
    if (const auto there = conditions::Standing(quest))
        data.Current = static_cast<std::uint32_t>(std::clamp<std::int64_t>(*there, 0, data.Target));
    kept.held.push_back(data);
    Tell(eQuestUpdate::Add, data);
}

void Drop(std::int32_t quest) {
    const QuestData* held = Find(quest);
    if (!held) return;
    // Copied because the entry is gone by the time the client is told.
    const QuestData gone = *held;
    std::erase_if(kept.held, [&](const QuestData& one) { return one.PKeyQuest == quest; });
    Tell(eQuestUpdate::Del, gone);
}

void Reach(std::int32_t quest) {
    if (QuestData* held = Find(quest)) Reach(*held, held->Target);
}

void GoOn() {
    // A key may get in twice; the second time WhyNotStart refuses it, since the quest is held by
    // then. Chapters already done are refused by their flag.
    std::vector<std::int32_t> next;
    for (const QuestList& quest : tables::Rows<QuestList>()) {
        if (TypeOf(quest) != eQuestDataType::Main) continue;
        if (quest.RequestQuestId == 0) next.push_back(quest.Pkey);
        if (quest.ConnectedQuestId != 0 && HasFlag(quest.QuestFlag)) next.push_back(quest.ConnectedQuestId);
    }
    for (const std::int32_t key : next) {
        const auto* quest = tables::Find<QuestList>(key);
        if (key != kept.untold && WhyNotStart(quest) == eErrorId::Success) Start(*quest);
    }
}

void LookForUntold() {
    kept.untold = 0;
    // If several chapters could start, the last in the table stays. The first chapter of the story
    // is left out, as GoOn begins it unasked.
    for (const QuestList& quest : tables::Rows<QuestList>())
        if (TypeOf(quest) == eQuestDataType::Main && quest.RequestQuestId != 0 &&
            WhyNotStart(&quest) == eErrorId::Success)
            kept.untold = quest.Pkey;
}

static void Count(eQuestCondition what, std::int32_t key, std::int64_t amount) {
    for (QuestData& quest : kept.held) {
        const auto* row = tables::Find<QuestList>(quest.PKeyQuest);
        // Quests with a standing are left to the look before answers; adding here too would count
        // the same thing twice.
        if (row && !conditions::Standing(*row) && deeds::Counts(*row, what, key))
            Reach(quest, std::int64_t{quest.Current} + amount);
    }
    // A new level may open chapters that were refused for the level before.
    if (what != eQuestCondition::PlayerLevel) return;
    GoOn();
    GiveTasks();
}
static const deeds::Counter counter(&Count);

}  // namespace quests
