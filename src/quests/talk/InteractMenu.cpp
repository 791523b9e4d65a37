// What villagers offer when they have said hello.

#include "bigmap/galleon/PlayerGalleon.h"
#include "bigmap/galleon/UIGalleonOrder.h"
#include "buying/adverts/AdMobManager.h"
#include "data/AddressReader.h"
#include "data/GameDataManager.h"
#include "data/StringReader.h"
#include "data/rows/QuestsRows.h"
#include "native/Read.h"
#include "player/CacheLoginData.h"
#include "player/PlayerData.h"
#include "player/progress/PlayerQuests.h"
#include "quests/QuestService.h"
#include "quests/talk/UIInteract.h"
#include "shop/UIShopNew.h"
#include "shop/exchange/UIExchange.h"
#include "ui/UIManager.h"
#include "ui/confirm/CheckItemCostUtility.h"
#include "ui/dialog/UIPromptMessage.h"
#include "world/creatures/NpcEntity.h"

namespace {

// Rows of `AddressableLoading`
enum Icon : std::int32_t {
    // The entries without a number count on from the one before: AcceptMain is 102, ReportMain
    // 104, Goods 107 and Advert 115. Putting a new name in between would shift those after it to
    // other rows.
    AcceptOther = 101,
    AcceptMain,
    ReportOther,
    ReportMain,
    Topic = 106,
    Goods,
    Land = 111,
    Barter = 114,
    Advert
};

bool IsMain(const QuestList& quest) {
    return static_cast<eQuestDataType>(quest.Type) == eQuestDataType::Main;
}

// The default of -1 is for entries that bring no dialog group, such as the services.
InteractSelection Selection(std::int32_t text, Icon icon, std::int32_t dialogGroup = -1) {
    InteractSelection selection;
    selection.text = StringReader::GetString(text);
    selection.icon = AddressReader::GetAddress(icon);
    selection.dialogGroup = dialogGroup;
    return selection;
}

}  // namespace

// Rebuilds the list from nothing and tells whether the talk can go on. The order of the calls is
// the order in which entries are added: quests to hand in, quests to accept, services, then
// topics.
bool UIInteract::ResetSelectionFunction() {
    ClearSelection();
    if (!_entity) return false;
    _entity->SetShow(true);
    _entity->LockCamera(1);
    // While the wait lasts the answer is true although the list is empty. The villager is already
    // shown and the camera locked by then, but _isMenu isn't set here.
    if (waitTime > 0) return true;
    if (!biologyListData) return false;
    // In another player's village the villager has topics to offer but no quests or services.
    if (CacheLoginData::IsSelfVillage()) {
        // Four passes: main with talk, main without, other with talk, other without. A quest fits
        // just one of them, so none is listed twice.
        for (const bool isMain : {true, false})
            for (const bool isTalk : {true, false})
                AddQuestsToReport(isMain, isTalk);
        AddQuestsToAccept(true);
        AddQuestsToAccept(false);
        AddServices();
    }
    AddTopics();
    _isMenu = true;
    return !_selections.empty();
}

/// Those that end with a talk can be handed in at any time; the others when they are complete.
void UIInteract::AddQuestsToReport(bool isMain, bool isTalk) {
    for (const auto& data : PlayerData::Of<PlayerQuests>().GetAllQuests()) {
        const auto quest = GameDataManager::GetData<QuestList>(data.PKeyQuest, Key::Full, false);
        // Skips quests that the table doesn't know, that belong to another pass or that are handed
        // in to a different villager.
        if (!quest || IsMain(*quest) != isMain || quest->ReturnBiology != biologyListData->Pkey) continue;
        if (QuestService::CheckQuestConditionIsConversation(quest->Pkey) != isTalk) continue;
        if (!isTalk && !data.IsComplete()) continue;
        InteractSelection selection =
            Selection(quest->NameId, isMain ? ReportMain : ReportOther, quest->ReturnDialog);
        // Runs before the entry's action and gets the rest of it as goOn, which it passes to the
        // item check. The key is copied, as the quest is gone when the loop moves on.
        selection.onActionClickToCheckStartActionFunc = {this, [key = quest->Pkey](Callback<void()> goOn) {
                                                             CheckItemCostUtility::CheckItemGiveQuest(key,
                                                                                                      goOn);
                                                         }};
        // A quest that ends with a talk may be listed before it is complete, so the click updates
        // its progress. The others were complete already and need just the finish below.
        if (isTalk) selection.actionClick = {this, [this, row = *quest] { UpdateQuestProgress(row); }};
        selection.actionFinish = {this, [this, row = *quest] { QuestCompleted(row); }};
        AddSelection(std::move(selection));
    }
}

void UIInteract::AddQuestsToAccept(bool isMain) {
    for (const std::int32_t key : ListOf<std::int32_t>(biologyListData->BtnMissionId)) {
        // Asked before the row is looked up, so keys that can't be accepted now are dropped
        // without touching the table.
        if (!QuestService::CheckAcceptQuest(key, eQuestDataType::None)) continue;
        const auto quest = GameDataManager::GetData<QuestList>(key, Key::Full);
        if (!quest || IsMain(*quest) != isMain) continue;
        InteractSelection selection =
            Selection(quest->NameId, isMain ? AcceptMain : AcceptOther, quest->ReceiveDialog);
        selection.actionClick = {this, [this, key] { QuestRefresh(key); }};
        AddSelection(std::move(selection));
    }
}

/// But for the advert, the window that opens takes the place of the talk.
void UIInteract::AddServices() {
    const BiologyList& row = *biologyListData;
    // The clicked functions run long after this method has returned. They therefore copy the shop
    // and barter keys and don't refer to the row.
    const auto offer = [this](std::int32_t text, Icon icon, auto clicked) {
        InteractSelection selection = Selection(text, icon);
        selection.actionClick = {this, std::move(clicked)};
        AddSelection(std::move(selection));
    };
    if (row.BtnGalleon != 0 && PlayerData::Of<PlayerGalleon>().galleonSystemIsEnabled())
        offer(1810063, Goods, [this] {
            Close();
            UIGalleonOrder::OpenUi();
        });
    if (row.AdCheck != 0 && PlayerData::Of<PlayerAds>().CheckAdMobAllCondition(eAdType::NpcReward))
        offer(1800336, Advert, [] { AdMobManager::Instance().ShowRewardedAd(eAdType::NpcReward); });
    if (row.BtnShopId != 0)
        offer(1810123, Goods, [this, shop = std::vector{row.BtnShopId}] {
            // Checked before Close, so that a player who may not open the shop yet keeps the talk.
            if (UIPromptMessage::Refuse(UIManager::WhyNotOpen(UIManager::HashOf<UIShopNew>()))) return;
            // Taken from _entity before Close, so that nothing Close does to the talk can change
            // who the shopkeeper is. For an entity that isn't an NpcEntity it is null.
            const Ref<NpcEntity> keeper = dynamic_cast<NpcEntity*>(_entity.Get());
            Close();
            UIManager::OpenUI<UIShopNew>(shop, keeper);
        });
    // A list that starts with 0 counts as no barter, just like an empty one. The check for
    // emptiness must come first, as front() needs an element.
    if (const auto barter = ListOf<std::int32_t>(row.BtnExchangeId); !barter.empty() && barter.front() != 0)
        offer(1811134, Barter, [this, barter] {
            Close();
            UIManager::OpenUI<UIExchange>(barter);
        });
    if (row.BtnBrand01 != 0)
        offer(1810728, Land, [this] {
            Close();
            UIManager::OpenUI("UIDomainblockSetNew");
        });
}

void UIInteract::AddTopics() {
    const auto labels = ListOf<std::int32_t>(biologyListData->BtnTalk),
               talks = ListOf<std::int32_t>(biologyListData->Talk);
    // Labels and talks belong together by position. With labels 7, 0, 9 and talks 4, 5, the first
    // pair becomes an entry, the second is dropped for its 0, and the 9 has no partner and is
    // never reached.
    for (std::size_t i = 0; i < std::min(labels.size(), talks.size()); ++i)
        if (labels[i] != 0 && talks[i] != 0) AddSelection(Selection(labels[i], Topic, talks[i]));
}
