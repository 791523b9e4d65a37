// Quests as the client asks for them: the lists at game entry, then taking on, handing in, giving up.

#include "ivra/core/HandOver.h"
#include "ivra/core/Network.h"
#include "ivra/core/Twin.h"
#include "ivra/debug/Commands.h"
#include "ivra/player/things/Items.h"
#include "ivra/player/things/Rewards.h"
#include "ivra/quests/DailyTasks.h"
#include "ivra/quests/QuestState.h"
#include "ivra/tables/Tables.h"

namespace {

using Protocol::eErrorId;
using Protocol::eQuestCondition;
using quests::QuestData;
using quests::TheState;
using namespace Protocol::Outer;

// Answers the client's quest packets by passing each request to the rules in namespace quests and
// sending back their result. At entry the flags and the held quests are handed to the client
// directly, and the packets bear only the outcome. Taking on, handing in and giving up share one
// handler template, while what the client reports seeing gets no answer of its own. The quest data
// itself lives in TheState().
struct NativeQuestManager : Twin {
    // Counted in bits, not words: 64 words of 64 bits make 4096 flags.
    void GetQuestFlagListSize(std::uint64_t& size) { size = TheState().flags.size() * 64; }
};
TWIN(NativeQuestManager) {
    twins.Function("GetQuestFlagListSize", &NativeQuestManager::GetQuestFlagListSize);
}

// At game entry

const network::On flags(6018, "Q_Quest", {PackedSize<eErrorId>, Information::ePacketId::A_Quest}, [](auto&) {
    HandOver("NativeQuestManager", "GetQuestFlags", TheState().flags);
    network::Send(Information::ePacketId::A_Quest, eErrorId::Success);
});

const network::On progress(6021, "Q_QuestProgress",
                           {PackedSize<eErrorId>, Information::ePacketId::A_QuestProgress}, [](auto&) {
                               // LookForUntold must run before GoOn, which passes over the chapter
                               // it finds. The list is handed over last, so that it holds whatever
                               // the steps before have begun.
                               quests::LookForUntold();
                               quests::GoOn();
                               quests::BeginDay();
                               HandOver("NativeQuestManager", "GetQuestProgressDatas", TheState().held);
                               network::Send(Information::ePacketId::A_QuestProgress, eErrorId::Success);
                           });

// What the player does with them

/// Requests and answers bear the quest's key.
template <eErrorId (*rule)(std::int32_t quest)>
network::On ForQuest(std::int32_t number, const char* name) {
    // The answer's number is the request's plus one: 13801 is answered by 13802.
    return {number, name, PackedSize<eErrorId> + PackedSize<std::int32_t>,
            [number](network::Request& request) {
                const auto quest = request.Read<std::int32_t>();
                network::Send(number + 1, rule(quest), quest);
            }};
}

// WhyNotStart also refuses a key without a row, so the row is dereferenced only after Success.
eErrorId Take(std::int32_t key) {
    const auto* quest = tables::Find<QuestList>(key);
    const eErrorId why = quests::WhyNotStart(quest);
    if (why == eErrorId::Success) quests::Start(*quest);
    return why;
}

// All that can refuse comes before the first lasting change. The gift is the last check, because
// items::Take already removes the things when it succeeds.
eErrorId Report(std::int32_t key) {
    const QuestData* held = quests::Find(key);
    const auto* quest = tables::Find<QuestList>(key);
    if (!held || !quest) return eErrorId::PlayerQuestProgress_NotExist;
    if (!held->IsComplete()) return eErrorId::PlayerQuestProgress_NotComplete;
    if (!rewards::HaveRoom(quest->Reward)) return eErrorId::PlayerItem_Full;
    const bool isGift = quest->ConditionType == static_cast<std::int32_t>(eQuestCondition::ItemGive);
    if (isGift && !items::Take(quest->ConditionParam01, quest->ConditionParam02))
        return eErrorId::PlayerItem_NotEnough;
    rewards::Give(quest->Reward);
    // The flag must be set before GoOn, which follows a chapter to its successor only when the
    // flag is there. From Drop on, the pointer `held` must not be used.
    quests::SetFlag(quest->QuestFlag, true);
    quests::Drop(key);
    quests::GoOn();
    quests::GiveTasks();
    return eErrorId::Success;
}

eErrorId GiveUp(std::int32_t key) {
    const auto* quest = tables::Find<QuestList>(key);
    if (!quest || !quests::Find(key)) return eErrorId::PlayerQuestProgress_NotExist;
    // Zero in the table means that the quest may be given up.
    if (quest->Giveup != 0) return eErrorId::PlayerQuestProgress_NotGiveup;
    quests::Drop(key);
    return eErrorId::Success;
}

const network::On requests[] = {
    ForQuest<&Take>(13801, "Q_Start"),
    ForQuest<&Report>(13803, "Q_Report"),
    ForQuest<&GiveUp>(13805, "Q_Abort"),
};

/// Only what the client alone can see: the rest is counted here.
const network::On seen(13807, "Q_Progress", 0, [](auto& request) {
    const auto data = request.template Read<Protocol::Data::QuestConditionData>();
    if (data.Type != eQuestCondition::Dialog && data.Type != eQuestCondition::Locate) return;
    // Goes through a copy of the list, and Reach looks each quest up again by its key.
    for (const QuestData& held : std::vector(TheState().held)) {
        const auto* quest = tables::Find<QuestList>(held.PKeyQuest);
        if (quest && eQuestCondition{static_cast<std::uint32_t>(quest->ConditionType)} == data.Type &&
            quest->ConditionParam01 == data.Param1 && quest->ConditionParam02 == data.Param2 &&
            quest->ConditionParam03 == data.Param3)
            quests::Reach(held.PKeyQuest);
    }
});

/// `quest 9` puts the story there: all before it is done.
const Command toQuest("quest", [](const Words& words) {
    const std::int32_t wanted = NumberAt(words, 1);
    for (const QuestList& quest : tables::Rows<QuestList>()) {
        if (quests::TypeOf(quest) != eQuestDataType::Main) continue;
        quests::Drop(quest.Pkey);
        // With `quest 9`, flags up to 8 are set and those from 9 on are cleared, so chapters done
        // earlier can be started again.
        quests::SetFlag(quest.QuestFlag, quest.QuestFlag < wanted);
    }
    // Otherwise GoOn could pass over the very chapter that was asked for.
    TheState().untold = 0;
    quests::GoOn();
    quests::GiveTasks();
});

}  // namespace
