#pragma once

#include <optional>
#include <vector>

#include "data/rows/CreaturesRows.h"
#include "quests/talk/UIInteractSelectionItem.h"
#include "ui/UIBase.h"
#include "ui/look/CloneList.h"

class BlockEntity;
class PlayerEntity;
class Text;
class UIQuantityReward_Item;
struct OnAutoMove;
struct OnQuestCompleted;
struct QuestList;
struct RequestQuestRefresh;
struct Reward;

/// Where villagers talk with the player: line by line, as the rows of a dialog group say. When the greeting
/// is over, they offer what they have: quests, a shop, something to chat about (`InteractMenu.cpp`).
class UIInteract : public UIBase {
public:
    /// The speaker's row, if it has one, says what else there is to talk about.
    void Open(Ref<BlockEntity> speaker, std::int32_t dialogGroup, std::optional<BiologyList> data);

    // The talk

    /// Begins a group, goes on (-1), or ends the talk (0).
    void PlayTalk(std::int32_t dialogGroup);
    /// Goes on at another row of the group.
    void PlayTalkTo(std::int32_t dialogGroupkey);
    /// To where the player has to choose, or to the end.
    void SkipTalk();
    void ShowTalking(std::string talkingName, std::string content);
    void HideTalkingConversation();

    // What the player can choose from

    void AddSelection(InteractSelection selection);
    void ClearSelection();
    /// Offers what the speaker has. False when that is nothing, and nothing is waited for either.
    bool ResetSelectionFunction();

    // Quests (`InteractQuests.cpp`)

    /// Takes one on.
    void QuestRefresh(std::int32_t questID);
    /// The player has talked with whom they were to talk with.
    void UpdateQuestProgress(const QuestList& quest);
    /// Hands it in, after a look at the rewards if they are to be seen.
    void QuestCompleted(const QuestList& quest);

    void Bind(Binder& bind) override;

protected:
    void RegisterEvent() override;
    void UnregisterEvent() override;
    void Update() override;

private:
    // Buttons
    void OnCloseClicked();
    void OnNextClicked();
    void OnSkipClicked();

    // The talk
    bool IsAtRow() const { return dialogListCurrent >= 0 && dialogListCurrent < std::ssize(dialogListDatas); }
    const DialogList& CurrentRow() const {
        return dialogListDatas[static_cast<std::size_t>(dialogListCurrent)];
    }
    void PlayRow(const DialogList& row);
    void Move(PlayerEntity& player, const DialogList& row);
    void Move(const DialogList& row);
    std::int32_t RowAfter(const DialogList& row) const;
    std::int32_t IndexOf(std::int32_t dialogGroupkey) const;
    void EndTalk();
    void Choose(const InteractSelection& selection);
    void SetEntity(BlockEntity* entity);
    void HandleAutoMove(const OnAutoMove& move);

    // What the speaker has
    void AddQuestsToReport(bool isMain, bool isTalk);
    void AddQuestsToAccept(bool isMain);
    void AddServices();
    /// Another one may be watched now, or none.
    void OfferAdverts() {
        if (_isMenu) ResetSelectionFunction();
    }
    void AddTopics();

    // Quests
    void ShowRewards(const std::vector<Reward>& rewards);
    void SendQuestCompleted(std::int32_t quest);
    void HandleQuestRefresh(const RequestQuestRefresh&);
    void HandleQuestCompleted(const OnQuestCompleted& answer);

    static constexpr float longestWait = 10;

    Ref<Object> closeButton, skipButton, conversationObject, enableObject, talkNameBgObj, rewardObj;
    Ref<Text> talkingNameText, contentText;
    CloneList<UIInteractSelectionItem> selectionItemTemplate;
    std::vector<Ref<UIQuantityReward_Item>> rewardIcons;

    Ref<BlockEntity> _entity;
    std::optional<BiologyList> biologyListData;
    std::int32_t resetDialogGroup = 0;  // the greeting
    std::vector<InteractSelection> _selections;
    bool _isMenu = false;           // they are what the speaker has
    Callback<void()> actionFinish;  // once, when the talk under way is over
    float waitTime = 0;             // seconds left of a wait for the server
    std::vector<DialogList> dialogListDatas;
    std::int32_t dialogListCurrent = -1;  // the next row; -1: none
    float dialogDelayTime = 0;            // until it comes by itself; 0: it waits for the player
    bool _isSkipping = false;             // over the lines, so no films either
};
