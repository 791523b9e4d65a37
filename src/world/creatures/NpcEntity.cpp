/*
 * Runs a villager from its start to the end of a talk. Its row is read first, then the model is
 * either taken from the scene or loaded, and both ways end in `OnFinishLoadModel`, which ties the
 * name, the quest mark, the head and the bubble to that model. Talking turns the head to the
 * player, and finishing the talk lets it go again.
 */
#include "world/creatures/NpcEntity.h"

#include "data/GameDataManager.h"
#include "data/StringReader.h"
#include "engine/core/Binder.h"
#include "engine/core/time/Timers.h"
#include "render/look/HeadLookController.h"
#include "world/entities/Inhabitants.h"
#include "world/entities/players/PlayerEntity.h"
#include "world/labels/ShowInfoKinds.h"
#include "world/labels/UINpcQuestState.h"

COMPONENT(NpcEntity);

void NpcEntity::Bind(Binder& bind) {
    BIND_FIELDS(bind, biologyListKey);
}

void NpcEntity::Start() {
    BioEntity::Start();
    actionLoad.Add({this, &NpcEntity::OnFinishLoadModel});
    // An `entityID` of 0 means that it has no id yet. The shared counter starts at -1 and is
    // lowered before use, so the first villager gets -2, the next -3.
    if (Inhabitants::players && entityID == 0)
        Inhabitants::players->AddEntity<NpcEntity>(--lastNpcID, "", this);
    if (biologyListKey != 0) biologyList = GameDataManager::GetData<BiologyList>(biologyListKey, Key::Full);

    // A first child is a model that the scene already holds. It is kept, and the finish step is
    // called by hand, because no load will report it.
    if (Object* model = object->Child(0)) {
        LoadFromData(false);
        ResetEntityObject(model, false);
        OnFinishLoadModel(*this);
    } else {
        LoadFromData(true);
    }
}

void NpcEntity::OnFinishLoadModel(ObjectEntity&) {
    ShowName();
    LookAtPlayer(false);
    m_uiNpcQuestState = object->GetBelow<UINpcQuestState>(true);
    if (m_uiNpcQuestState) m_uiNpcQuestState->SetOn(true);
    FindTalkInfo();
}

void NpcEntity::ShowName() {
    auto* name = object->GetBelow<ShowInfo_Notice>(true);
    if (!name || !biologyList) return;
    name->object->transform.SetLocalPosition({0, biologyList->NameHeight, 0});
    name->SetText(StringReader::GetString(biologyList->BiologyNameId));
}

void NpcEntity::PlayTalk(std::int32_t dialogGroup, const BiologyList* data) {
    // The condition reads as `(data || !biologyList) ? data : own row`: a given row wins, and with
    // neither the base gets null.
    BioEntity::PlayTalk(dialogGroup, data || !biologyList ? data : &*biologyList);
    if (dialogGroup > 0) LookAtPlayer(true);
}

void NpcEntity::FinishInteract() {
    BioEntity::FinishInteract();
    LookAtPlayer(false);
}

/// Afterwards the head goes back, and is the animator's again.
void NpcEntity::LookAtPlayer(bool look) {
    const Ref<HeadLookController> head = object->GetBelow<HeadLookController>(true);
    const PlayerEntity* player = PlayerEntity::mainPlayer();
    if (!head) return;
    head->stare = look && player;
    if (head->stare) {
        Object* face = FindBone(player->object, "head");
        head->target = face ? face : player->object;
        return head->SetOn(true);
    }
    // The half second leaves the head time to turn back. `stare` is asked again because a new talk
    // may have begun meanwhile, and switching off then would freeze that one.
    CallLater(this, 0.5f, [head] {
        if (head && !head->stare) head->SetOn(false);
    });
}

bool NpcEntity::ForceShow(bool b) {
    if (!talkInfo) return false;
    talkInfo->isForceShow = b && show() && CheckInRange();
    // Bubble and quest mark exclude each other: the mark gives way while the bubble is forced, and
    // both are off when `show()` is false.
    if (m_uiNpcQuestState) m_uiNpcQuestState->SetShow(show() && !talkInfo->isForceShow);
    return talkInfo->isForceShow;
}
