/*
 * Runs a talk with a villager from the rows of a dialog group. PlayTalk is the hub: it loads a
 * group, plays the current row and moves dialogListCurrent on, and when no row is left it hands
 * over to EndTalk, which runs actionFinish and then waits, offers the menu or closes. Clicks, the
 * delay counted in Update, chosen answers and completed quests lead back into PlayTalk. Whether
 * the talk goes on by itself or needs the player depends on waitTime, dialogDelayTime and
 * _selections.
 */
#include "quests/talk/UIInteract.h"

#include <algorithm>

#include "data/GameDataManager.h"
#include "data/StringReader.h"
#include "engine/core/time/Clock.h"
#include "engine/ui/graphics/Text.h"
#include "events/QuestEvents.h"
#include "events/RegEvent.h"
#include "events/ShopEvents.h"
#include "events/WorldEvents.h"
#include "native/Read.h"
#include "player/reward/UIQuantityReward.h"
#include "render/VFXAnimator.h"
#include "render/VFXObject.h"
#include "ui/TutorialManager2.h"
#include "ui/UIManager.h"
#include "world/control/UIBasicControlCamera.h"
#include "world/entities/players/PlayerEntity.h"
#include "world/entities/players/PlayerRide.h"
#include "world/labels/UICharShowInfo.h"
#include "world/scenes/SignalController.h"

COMPONENT(UIInteract);

// The creature's row is copied into an optional, so the talk doesn't depend on the request living
// on.
static void OpenTalk(const RequestTalk& request) {
    UIManager::OpenUI<UIInteract>(request.Speaker, request.DialogGroup,
                                  request.Creature ? std::optional(*request.Creature) : std::nullopt);
}
static const RegEvent listeners[] = {&OpenTalk};

void UIInteract::Bind(Binder& bind) {
    UIBase::Bind(bind);
    BIND_FIELDS(bind, closeButton, skipButton, conversationObject, enableObject, talkNameBgObj, rewardObj,
                talkingNameText, contentText, selectionItemTemplate, rewardIcons);
    BIND_HANDLERS(bind, OnCloseClicked, OnNextClicked, OnSkipClicked);
}

// Its life

namespace {

void ShowLabels(bool show) {
    if (UICharShowInfo* labels = UICharShowInfo::Instance()) labels->object->SetActive(show);
}

void StopPlayer(PlayerEntity& player) {
    PlayerRide::GetOff();
    player.StopMove(true);
}

void KeepInSight(const BlockEntity* speaker) {
    if (UIBasicControlCamera* camera = UIBasicControlCamera::instance()) camera->KeepInSight(speaker);
}
void FreeCamera() {
    if (UIBasicControlCamera* camera = UIBasicControlCamera::instance()) camera->Unlock(0.1f);
}

}  // namespace

void UIInteract::RegisterEvent() {
    object->SetSiblingIndex(0);  // what was opened on the way, such as the map, lies over the talk
    ShowLabels(false);
    ZOREvent::Raise(OnInteractiveStarted{});
    Listen<OnAdvertLoaded, OnAdvertsCounted>(&UIInteract::OfferAdverts);
    Listen(&UIInteract::HandleAutoMove);
}

void UIInteract::Open(Ref<BlockEntity> speaker, std::int32_t dialogGroup, std::optional<BiologyList> data) {
    // A wait or a closing action left from an earlier talk must not reach into this one.
    waitTime = 0;
    actionFinish = {};
    SetEntity(speaker);
    resetDialogGroup = dialogGroup;
    biologyListData = std::move(data);
    // This comes last because a group without rows gets to EndTalk at once, which reads the fields
    // set above.
    PlayTalk(dialogGroup);
}

// Undoes what the talk did to the world: labels, camera, both figures' visibility and the
// speaker's AI, which SetEntity(nullptr) switches on again.
void UIInteract::UnregisterEvent() {
    ShowLabels(true);
    KeepInSight(nullptr);
    ZOREvent::Raise(OnInteractiveEnded{});
    ClearSelection();
    if (_entity) {
        _entity->SetShow(true);  // the last line may have hidden it
        _entity->FinishInteract();
        SetEntity(nullptr);
    }
    if (PlayerEntity* player = PlayerEntity::mainPlayer()) player->SetShow(true);
    // A film still playing keeps the camera; otherwise it is given back here.
    if (!SignalController::isPlay()) FreeCamera();
    TutorialManager2::FinishQuest();
}

/// A window over the talk, such as the map, sends the player elsewhere.
void UIInteract::HandleAutoMove(const OnAutoMove& move) {
    if (move.IsMoving) Close();
}

/// Whoever talks does nothing else.
void UIInteract::SetEntity(BlockEntity* entity) {
    // The old speaker gets its AI back before the new one loses it. In the other order, setting
    // the same speaker again would leave its AI running during the talk.
    if (_entity) _entity->SetAiEnable(true);
    _entity = entity;
    if (_entity) _entity->SetAiEnable(false);
}

// Counts down the wait first and the line's delay only after it, so a delayed line can't run on
// while an answer from the server is due.
void UIInteract::Update() {
    waitTime = std::max(waitTime - Clock::Delta(), 0.0f);
    enableObject->SetActive(waitTime <= 0 && _selections.empty());
    if (waitTime > 0 || dialogDelayTime <= 0) return;
    dialogDelayTime -= Clock::Delta();
    // The guard above lets a delay of 0 through to nobody, so this fires once per delay; PlayRow
    // then sets the next one.
    if (dialogDelayTime <= 0) PlayTalk(-1);
}

// Buttons

void UIInteract::OnCloseClicked() {
    // Leaving this way drops what was to follow the talk, such as handing in a quest whose rewards
    // are on show.
    actionFinish = {};
    Close();
}

void UIInteract::OnNextClicked() {
    // While choices are open a click on the talk does nothing: the player has to choose.
    if (_entity && _selections.empty()) PlayTalk(-1);
}

void UIInteract::OnSkipClicked() {
    if (_entity) SkipTalk();
}

// The talk

void UIInteract::PlayTalk(std::int32_t dialogGroup) {
    if (!_entity || dialogGroup == 0) return Close();
    if (dialogGroup > 0) {
        // The group's rows are copied in table order, and dialogListCurrent is an index into that
        // copy.
        dialogListDatas.clear();
        GameDataManager::LoopTable<DialogList>([&](const DialogList& row) {
            if (row.DialogGroup == dialogGroup) dialogListDatas.push_back(row);
        });
        dialogListCurrent = 0;
        if (PlayerEntity* player = PlayerEntity::mainPlayer()) StopPlayer(*player);
    }
    // This has to be asked before the rewards are switched off in the next step.
    if (rewardObj->IsShownItself()) HideTalkingConversation();  // it was empty around them
    rewardObj->SetActive(false);
    // Both running past the last row and a DialogConnect that names no row (index -1) end the talk
    // here.
    if (!IsAtRow()) return EndTalk();

    const DialogList row = CurrentRow();
    PlayRow(row);
    // From here on dialogListCurrent names the next row. If that is a choice and there is no
    // delay, the call below plays it as well: a line followed by three choices takes four nested
    // calls and shows them all together.
    dialogListCurrent = RowAfter(row);
    // A line and what can be said to it appear together.
    if (IsAtRow() && CurrentRow().DialogSelection != 0 && dialogDelayTime <= 0) PlayTalk(-1);
}

// Gives the position of the first row with this key, or -1 if the loaded group has none.
std::int32_t UIInteract::IndexOf(std::int32_t dialogGroupkey) const {
    const auto found = std::ranges::find(dialogListDatas, dialogGroupkey, &DialogList::DialogGrouppkey);
    return found == dialogListDatas.end() ? -1 : static_cast<std::int32_t>(found - dialogListDatas.begin());
}

// A choice is followed by the next row in order, because its DialogConnect is where Choose goes
// later. For other rows 0 means in order: from index 2 to 3. A key found at index 5 leads to 5,
// and an unknown one to -1, which ends the talk.
std::int32_t UIInteract::RowAfter(const DialogList& row) const {
    const bool isInOrder = row.DialogSelection != 0 || row.DialogConnect == 0;
    return isInOrder ? dialogListCurrent + 1 : IndexOf(row.DialogConnect);
}

void UIInteract::PlayTalkTo(std::int32_t dialogGroupkey) {
    const std::int32_t row = IndexOf(dialogGroupkey);
    // An unknown key leaves the talk where it is.
    if (row < 0) return;
    dialogListCurrent = row;
    PlayTalk(-1);
}

void UIInteract::SkipTalk() {
    _isSkipping = true;
    // PlayTalk may close the window, which clears _entity, so the speaker is checked again on each
    // round.
    while (_entity && IsAtRow() && _selections.empty())
        PlayTalk(-1);
    // No choice has stopped the loop, so with the rows used up one more call gets to EndTalk.
    if (_selections.empty()) PlayTalk(-1);
    _isSkipping = false;
}

void UIInteract::EndTalk() {
    // The field is emptied before the call, so the action may set a new one: QuestCompleted stores
    // the sending of the quest here while it shows the rewards.
    std::exchange(actionFinish, {})();
    // The next PlayTalk hides the rewards and comes back here to run the action stored meanwhile.
    if (rewardObj->IsShownItself()) return;
    // The first loaded row tells which group was played. After the greeting the speaker's menu is
    // offered; after another group the window closes, unless a wait is running.
    const bool isGreeting =
        !dialogListDatas.empty() && dialogListDatas.front().DialogGroup == resetDialogGroup;
    if (waitTime > 0) return;
    if (isGreeting && (!_selections.empty() || ResetSelectionFunction())) return;
    Close();
}

// One row

namespace {

std::string TextOr(std::int32_t text) {
    return text == 0 ? "" : StringReader::GetString(text);
}

/// What somebody does while they talk.
void Act(BlockEntity& one, const NString& action, bool loops) {
    const std::string name = action._String();
    // Without an action they go on with what they were doing.
    if (name.empty()) return;
    one.ClearAnimation(true, true);
    one.AddAnimation(name, false, false);
    // An action that doesn't loop is followed by the idle animation.
    if (!loops) one.AddAnimation(one.aniIdleName(), false, false);
}

/// An effect that stays with somebody, at its place as they see it.
void ShowEffect(BlockEntity& one, const NString& address, const NArray& location) {
    const auto place = location.GetArray<float>();
    const std::string name = address._String();
    // The place needs exactly three numbers; with fewer, more or none, no effect is shown.
    if (name.empty() || !place || place->size() != 3) return;
    VFXAnimator* effects = one.vfxAnimator();
    const Vector3 at((*place)[0], (*place)[1], (*place)[2]);
    // The name and place are copied, since a load may finish after this function has returned.
    const Callback<void()> show(effects, [effects, name, at] {
        if (VFXObject* effect = effects->Play(name)) effect->object->transform.SetLocalPosition(at);
    });
    effects->FindFX(name, false) ? show() : effects->LoadFX(name, show);
}

}  // namespace

void UIInteract::PlayRow(const DialogList& row) {
    dialogDelayTime = row.DialogDelayTime;
    // A choice leaves the shown line as it is. Its group of -1 with DialogConnect as nextID makes
    // Choose go on within the loaded group.
    if (row.DialogSelection != 0)
        AddSelection({TextOr(row.DialogTextId), "Icon/I_Interact_006", -1, row.DialogConnect});
    else if (row.DialogModelNameId != 0 || row.DialogTextId != 0)
        ShowTalking(TextOr(row.DialogModelNameId), TextOr(row.DialogTextId));
    // Zero hides the conversation, even one that was filled just above.
    if (row.DialogTalkFrameClose == 0) HideTalkingConversation();

    if (PlayerEntity* player = PlayerEntity::mainPlayer()) Move(*player, row);
    Move(row);
    if (row.DialogCamara > 0)
        _entity->LockCamera(row.DialogCamara);
    else
        FreeCamera();
    const std::string film = row.DialogTimeline._String();
    const bool isFilm = !film.empty() && !_isSkipping;
    KeepInSight(isFilm ? nullptr : _entity.Get());  // a film has a view of its own
    if (isFilm) SignalController::Play(film);
}

void UIInteract::Move(PlayerEntity& player, const DialogList& row) {
    player.SetShow(row.DialogPlayerModel != 0);
    Act(player, row.DialogPlayerAction, row.DialogPlayerActionLoop != 0);
    ShowEffect(player, row.DialogPlayerEffect, row.DialogPlayerEffectLocation);
    // From the player to the speaker: with the player at x = 1 and the speaker at x = 4 it is 3,
    // and the speaker turns along -3. A turn time of 0 leaves a figure facing as it was.
    const Vector3 way = _entity->position() - player.position();
    if (row.DialogPlayerTurnTime > 0) player.FaceTo(way, row.DialogPlayerTurnTime);
    if (row.DialogBiologyTurnTime > 0) _entity->FaceTo(-way, row.DialogBiologyTurnTime);
}

void UIInteract::Move(const DialogList& row) {
    _entity->SetShow(row.DialogBiologyModel != 0);
    Act(*_entity, row.DialogBiologyAction, row.DialogBiologyActionLoop != 0);
    ShowEffect(*_entity, row.DialogBiologyEffect, row.DialogBiologyEffectLocation);
}

void UIInteract::ShowTalking(std::string talkingName, std::string content) {
    conversationObject->SetActive(true);
    talkNameBgObj->SetActive(!talkingName.empty());
    talkingNameText->SetText(std::move(talkingName));
    contentText->SetText(std::move(content));
}

void UIInteract::HideTalkingConversation() {
    conversationObject->SetActive(false);
}

// Choices

void UIInteract::AddSelection(InteractSelection selection) {
    _selections.push_back(std::move(selection));
    // The buttons are filled anew from the whole list with each added choice. Each callback holds
    // its own copy of the choice, because ClearSelection empties _selections while one is being
    // carried out.
    selectionItemTemplate.fill(_selections,
                               [this](UIInteractSelectionItem& item, const InteractSelection& one) {
                                   item.Display(one, {this, [this, one] { Choose(one); }});
                               });
    skipButton->SetActive(false);
    closeButton->SetActive(true);
}

void UIInteract::ClearSelection() {
    _isMenu = false;
    _selections.clear();
    selectionItemTemplate.clear();
    skipButton->SetActive(true);
    closeButton->SetActive(false);
}

// Carries out a choice, after its check if it has one. A check that doesn't call start leaves the
// choices standing.
void UIInteract::Choose(const InteractSelection& selection) {
    const Callback<void()> start(this, [this, selection] {
        selection.actionClick();
        // Set after actionClick, so it replaces whatever that call stored in the field.
        actionFinish = selection.actionFinish;
        ClearSelection();
        // The click's action may have closed the window, and then there is nobody left to talk
        // with.
        if (!_entity) return;
        // A group of 0 gets through here too, and PlayTalk closes the window for it.
        if (selection.dialogGroup >= 0) return PlayTalk(selection.dialogGroup);
        if (IndexOf(selection.nextID) >= 0)
            PlayTalkTo(selection.nextID);
        else
            ResetSelectionFunction();  // nothing is said to an advert: it is asked what else there is
    });
    selection.onActionClickToCheckStartActionFunc ? selection.onActionClickToCheckStartActionFunc(start)
                                                  : start();
}
