// Animals: they move in, produce, and go when their contract ends.

#include "events/FlyToRequests.h"
#include "events/ZOREvent.h"
#include "farm/WorkTest.h"
#include "farm/animals/AnimalContracts.h"
#include "farm/animals/AnimalEntity.h"
#include "farm/animals/AnimalStatus.h"
#include "farm/animals/UIAnimalHouse.h"
#include "player/progress/PlayerBuffs.h"
#include "quests/talk/UIInteract.h"
#include "ui/dialog/UIPromptMessage.h"
#include "ui/touch/UIDragManager.h"
#include "world/AiComponent.h"
#include "world/World.h"
#include "world/control/taps/IObjectPointCLick.h"
#include "world/domain/Domain.h"
#include "world/entities/Inhabitants.h"
#include "world/entities/players/PlayerEntity.h"

namespace {

using testing::ElementsAre;

// A contract is the item in the bag, while hen and cow are the kinds of animal that a request
// names.
constexpr std::int32_t henContract = 15001101, egg = 15002003, hen = 33000001, cow = 33000002;

// Gives each test one empty house with two free places.
class Animals : public WorkTest {
protected:
    void SetUp() override {
        WorkTest::SetUp();
        house = Build(stable, 50, 29);
        id = house->BuildingID;
    }
    // Asks for an animal and waits for the outcome. A refusal isn't reported here, so tests look
    // at Living or at the count of contracts.
    void PutIn(std::int32_t kind) const {
        World::Q_PutAnimalToHouse::Do(World::Instance(), house->Parent()->_DomainID, kind, id);
        Wait();
    }
    void Gather() const {
        World::Q_GatherProduct::Do(World::Instance(), house->Parent()->_DomainID, id);
        Wait();
    }
    // The pointers hold as long as the animals do. A test that lets time pass keeps a Ref instead,
    // which becomes empty when the animal goes.
    static std::vector<AnimalEntity*> Living() {
        std::vector<AnimalEntity*> all;
        Inhabitants::Each<AnimalEntity>([&](AnimalEntity& animal) { all.push_back(&animal); });
        return all;
    }
    static bool ComesToRest(AnimalEntity& animal) {
        const auto rests = [&] { return animal.aiComponent()->GetLoaclAiFlag(AiComponent::CanInteract); };
        // The waiting is done in the condition. Each round ends when the animal rests or Until
        // gives up, and after ten rounds the flag is read once more for the result.
        for (int walk = 0; walk < 10 && !Until(rests); ++walk) {  // some like to walk on
        }
        return rests();
    }
    // Lists what the places show, in the order in which they are found below the window.
    static std::vector<int> Kinds(const UIAnimalHouse& window) {
        std::vector<int> kinds;
        for (const auto* slot : window.object->GetAllBelow<AnimalStatus>())
            kinds.push_back(slot->nowType());
        return kinds;
    }
    static std::vector<std::int32_t> Contracts(const UIAnimalHouse& window) {
        std::vector<std::int32_t> animals;
        for (const auto* contract : window.object->GetAllBelow<AnimalContractGrid>())
            animals.push_back(contract->GetPKey());
        return animals;
    }
    // Calls the window's own drag handlers as if the contract had been let go over the list of
    // places, without a pointer being moved.
    static void Drop(const UIAnimalHouse& window, std::int32_t contract) {
        const auto* drags = window.object->GetBelow<UIDragManager>();
        drags->BeginDrag()(contract);
        drags->EndDrag()(contract, nullptr, window.object->FindDeep("dropZoneList"));
        Wait();
    }

    Ref<Building> house;
    std::uint64_t id = 0;
};

TEST_F(Animals, LiveThereUntilTheirContractEnds) {
    PutIn(hen);
    EXPECT_TRUE(Living().empty()) << "without a contract nobody comes";
    Give(henContract, 3);
    for (int i = 0; i < 3; ++i)
        PutIn(hen);
    // Two of the three contracts are used up; the third hen finds no place and its contract stays
    // in the bag.
    EXPECT_EQ(Count(henContract), 1) << "there are two places";
    ASSERT_EQ(Living().size(), 2u);
    const Ref<AnimalEntity> first = Living().front();
    EXPECT_TRUE(Until([&] { return first->entityObj; }));

    // Nothing is ready yet, so gathering must give nothing.
    Gather();
    EXPECT_EQ(Count(egg), 0);
    int flown = 0;
    ZOREvent::Register<RequestFlyObject>(this, [&](const RequestFlyObject&) { ++flown; });
    // As the test of the window shows, a hen waits up to 4 before it produces, and 120 later it is
    // done.
    Pass(124);
    Gather();
    EXPECT_GE(Count(egg), 4);
    EXPECT_EQ(flown, 4) << "eggs and experience of each";
    // A contract lasts for a number of harvests. The limit on the loop keeps the test from running
    // on if the animals don't leave.
    for (int harvest = 1; harvest < 8 && !Living().empty(); ++harvest) {
        Pass(124);
        Gather();
    }
    EXPECT_TRUE(Living().empty());
    // The Ref may be empty by now, if the hen has already walked off.
    if (first) {
        EXPECT_TRUE(first->aiComponent()->GetLoaclAiFlag(AiComponent::IsProductComplete));
    }
    EXPECT_TRUE(Until([&] { return !first; })) << "it leaves by itself";
}

TEST_F(Animals, KeepTheirHouseWhereItIs) {
    Give(henContract, 1);
    PutIn(hen);
    // Tries to put the house into storage while a hen lives in it. The answer is a message, so all
    // the texts of the prompt are joined and searched.
    World::Instance()->Q_Storage(id);
    Wait();
    std::string told;
    for (const Text* text : UIManager::GetUI<UIPromptMessage>()->object->GetAllBelow<Text>())
        told += text->GetText() + "\n";
    EXPECT_THAT(told, testing::HasSubstr("Animals live here."));
}

TEST_F(Animals, ComeOutOfTheirHouseBeforeTheyRest) {
    Give(henContract, 2);
    PutIn(hen);
    PutIn(hen);
    ASSERT_EQ(Living().size(), 2u);
    // The distance is taken from the middle of the house, so an animal that rested inside would be
    // too near.
    for (AnimalEntity* animal : Living()) {
        ASSERT_TRUE(ComesToRest(*animal));
        EXPECT_GT(glm::distance(animal->position(), house->GetCenterPos()), 4);
    }
}

TEST_F(Animals, HaveSomethingToSay) {
    Give(henContract, 1);
    PutIn(hen);
    AnimalEntity& animal = *Living().front();
    const auto has = [&](int flag) { return animal.aiComponent()->GetLoaclAiFlag(flag); };
    ASSERT_TRUE(ComesToRest(animal));
    ASSERT_TRUE(animal.objectPointCLick);
    // Stands the player where the animal is, so that distance can't keep the click from starting
    // the talk.
    PlayerEntity::mainPlayer()->SetPosition(animal.position());
    EXPECT_TRUE(animal.ForceShow(true)) << "a bubble says so";
    animal.objectPointCLick->OnObjectClick();
    ASSERT_TRUE(Until([] { return UIManager::IsShow<UIInteract>(); }));
    EXPECT_TRUE(has(AiComponent::IsInteracting));
    UIManager::CloseUI<UIInteract>();
    // Closing the window must let the animal go again, or it would stay in its talk.
    EXPECT_FALSE(has(AiComponent::IsInteracting));
}

TEST_F(Animals, MoveInFromTheWindow) {
    Give(henContract, 2);
    UIAnimalHouse& window = Open<UIAnimalHouse>(id);
    using enum AnimalStatus::Kind;
    EXPECT_THAT(Kinds(window), ElementsAre(Empty, Empty, ForSale, Locked, Locked, Locked));
    EXPECT_THAT(Contracts(window), ElementsAre(hen, cow)) << "the cow can be seen one level early";

    // The hen first waits, and after 4 it produces.
    Drop(window, hen);
    EXPECT_THAT(Kinds(window), ElementsAre(Waiting, Empty, ForSale, Locked, Locked, Locked));
    Pass(4);
    EXPECT_EQ(Kinds(window)[0], Producing);
    Drop(window, hen);
    Drop(window, hen);
    EXPECT_EQ(Living().size(), 2u) << "the house is full";

    const auto* slot = window.object->GetAllBelow<AnimalStatus>().front();
    EXPECT_TRUE(IsSeen(*slot, "oneClickBtn"));
    Pass(120);
    // While the hen produces, its place offers one button; once the product is ready, FinishObj
    // takes over until it is pressed.
    EXPECT_FALSE(IsSeen(*slot, "oneClickBtn"));
    Press(*slot, "FinishObj");
    EXPECT_GE(Count(egg), 4);
    EXPECT_FALSE(IsSeen(*slot, "FinishObj"));

    // The place that was for sale becomes empty, and the offer moves on to the first locked one.
    UIAnimalHouse::BuySlot(id);
    Wait();
    EXPECT_THAT(Kinds(window), ElementsAre(Producing, Producing, Empty, ForSale, Locked, Locked));
}

TEST_F(Animals, TheWindowHearsOfANewLevel) {
    const UIAnimalHouse& window = Open<UIAnimalHouse>(id);
    // The window stays open meanwhile, so it has to fill its list anew by itself.
    Do("addexp 3000");
    Wait();
    EXPECT_GT(Contracts(window).size(), 2u);
}

TEST_F(Animals, TheWindowTakesAlongTheTipUnderAFinger) {
    const UIAnimalHouse& window = Open<UIAnimalHouse>(id);
    PointerEvent finger;
    window.object->GetAllBelow<AnimalPointer>().front()->PointerDown(finger);
    EXPECT_TRUE(IsSeen(window, "Tip"));
    // The finger is still down and no PointerUp will follow, so closing must hide the tip, or it
    // would be there when the window opens again.
    UIManager::CloseUI<UIAnimalHouse>();
    Open<UIAnimalHouse>(id);
    EXPECT_FALSE(IsSeen(window, "Tip"));
}

TEST_F(Animals, TheWindowGoesFromHouseToHouse) {
    // Turns on switching between houses before the window opens.
    PlayerData::Of<PlayerBuffs>().AddBuff(eBuffType::Buff_AnimalHouseQuickSwitch, 1);
    const UIAnimalHouse& window = Open<UIAnimalHouse>(id);
    Press(window, "RightAnimalHouseBtnObj");
    EXPECT_EQ(UIAnimalHouse::HouseId(), id) << "there is no other one";
    // Built while the window is open, so the button must look for houses when it is pressed and
    // not when the window opens.
    const std::uint64_t other = Build(stable, 56, 29)->BuildingID;
    Press(window, "RightAnimalHouseBtnObj");
    EXPECT_EQ(UIAnimalHouse::HouseId(), other);
    Press(window, "LeftAnimalHouseBtnObj");
    EXPECT_EQ(UIAnimalHouse::HouseId(), id);
}

TEST_F(Animals, CardsAndDiamondsHelpThem) {
    Give(henContract, 1);
    PutIn(hen);
    const std::int32_t animal = house->GetAnimalHouse().AnimalList[0];
    // Names the work by its type, the house and the animal in it; card and cash both act on this.
    const TimedWork work{TimedWork::TYPE::ANIMAL_PRODUCE, id, animal};
    Give(shortNap, 1);
    const std::uint64_t end = work.Time()->end;
    work.UseCards(shortNap, 1);
    Wait();
    EXPECT_LT(work.Time()->end, end);
    EXPECT_EQ(Count(shortNap), 0);
    // No time was passed by hand, so the one card must have finished the work.
    Gather();
    const std::int32_t eggs = Count(egg);
    EXPECT_GE(eggs, 2);
    // The gathering before it began a new round, which is now paid for and finished at once.
    work.FinishForCash();
    Wait();
    Gather();
    EXPECT_GE(Count(egg), eggs + 2);
}

}  // namespace
