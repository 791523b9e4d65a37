/*
 * Puts a talking villager into the world, and takes it away when the entry is clicked again.
 * SampleTalker prepares what its labels need and then starts like any other NpcEntity. Its routine
 * waits for the body and from then on shows a cost and a speech over the head, again and again.
 */
#include "data/LoadFileManager.h"
#include "engine/core/time/Routine.h"
#include "gallery/Gallery.h"
#include "social/chat/ChatItemData.h"
#include "social/chat/ShowInfo_ChatBox.h"
#include "world/creatures/NpcEntity.h"
#include "world/labels/ShowInfoKinds.h"
#include "world/labels/UICharShowInfo.h"

namespace {

/// A villager in the meadow with all that may float over a head.
class SampleTalker : public NpcEntity {
protected:
    void Start() override {
        // All this comes before NpcEntity::Start, so that the labels are ready and the key is set
        // when the base class begins its work.
        LoadFileManager::set_IsDownloadFinish(true);
        UICharShowInfo::Instance()->Init();
        UICharShowInfo::Instance()->SetIsEnable(true);
        biologyListKey = 25001002;
        NpcEntity::Start();
        StartRoutine(Talk());
    }

private:
    Routine Talk() {
        const auto isThere = [this] { return entityObj; };
        // The label below is used without a check, so nothing is looked up until entityObj is set.
        co_await Until(isThere);
        object->GetBelow<ShowInfo_Other>()->isForceShow = true;
        auto* speech = object->Add<ShowInfo_ChatBox>();
        auto* cost = object->Add<ShowInfo_Damage>();
        // There is no end condition. The first round says "Hi!", all later ones the longer line,
        // and each takes three seconds: one before the cost and the speech, two after them.
        for (const char* words = "Hi!";; words = "Have you seen the blue sails at the landing?") {
            co_await Seconds(1);
            cost->ActionPt(-5);
            ChatItemData::ChatInfo line;
            line.strContent = words;
            speech->ShowPop(ChatItemData(line));
            co_await Seconds(2);
        }
    }
};

[[maybe_unused]] const bool added = [] {
    Gallery::Add("World", "Talker", [] {
        // Finds the talker by its name, so this has to be the same name that it is created with
        // below.
        if (Object* shown = Object::FindShown("talker")) return shown->Destroy();
        Object* talker = Object::Create("talker");
        talker->transform.SetPosition({1, 1, -1});
        talker->transform.SetRotation(Rotation::FromEuler({0, 180, 0}));
        talker->Add<SampleTalker>();
    });
    return true;
}();

}  // namespace
