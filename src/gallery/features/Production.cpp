/*
 * Registers two gallery entries, one for a layout with sample slots and one for the window of a
 * workshop. SampleSlots fills the layout: Bind gives it two lists of widgets and Start puts each
 * widget into a state of its own, so Bind has to come first. ShowMill makes sure that a building
 * with a known id exists before the window is opened for that id.
 */
#include "engine/core/AtStart.h"
#include "engine/core/Binder.h"
#include "farm/animals/AnimalStatus.h"
#include "farm/production/UIProduct.h"
#include "farm/production/UIProductQueueItem.h"
#include "gallery/Gallery.h"
#include "player/PlayerData.h"
#include "player/PlayerProfile.h"
#include "session/TimeComponent.h"
#include "ui/UIManager.h"
#include "world/domain/Building.h"

namespace {

/// The slots of workshops and animal houses, each in another state.
class SampleSlots : public Component {
public:
    void Bind(Binder& bind) override { BIND_FIELDS(bind, queue, animals); }

protected:
    // Places 0 to 5 are used in both lists, so the layout has to bind at least six widgets to
    // each.
    void Start() override {
        const std::uint64_t now = TimeComponent::GetServerTime(), later = now + 75'000;
        using Slot = UIProductQueueItem::ProduceSlotData;
        constexpr std::int32_t bread = 34000201, flour = 34000101;
        queue[0]->SetData(Slot{bread, now, later}, true, false, 0);
        // Starts at the moment the bread ends, 75 seconds from now, and takes 20 seconds more, so
        // it is still waiting.
        queue[1]->SetData(Slot{flour, later, later + 20'000}, false, false, 1);
        // An end of 1 is long past, so this product is done.
        queue[2]->SetData(Slot{flour, 0, 1}, false, false, 2);
        // A Slot without values is not the same as no Slot: this place has data with nothing in
        // it, while the next two have none and differ in a flag.
        queue[3]->SetData(Slot{}, false, false, 3);
        queue[4]->SetData(std::nullopt, false, true, 4);
        queue[5]->SetData(std::nullopt, false, false, 5);

        using enum AnimalStatus::Kind;
        constexpr std::int32_t hen = 33000001, cow = 33000002, goldenHen = 33000011;
        const auto show = [&](std::size_t place, int kind, std::int32_t animal, std::uint64_t end) {
            animals[place]->SetNowType(kind);
            // The second value follows from the animal, 0 without one and 1 otherwise, so the
            // places without animals just pass zeros.
            animals[place]->SetAnimalProduce(AnimalData{animal, animal == 0 ? 0 : 1, 0, 6, now, end});
        };
        show(0, Producing, hen, later);
        show(1, Producing, cow, 1);
        show(2, Producing, goldenHen, later);
        animals[2]->PlayVariation();
        show(3, Empty, 0, 0);
        show(4, ForSale, 0, 0);
        animals[4]->SetBuyCost(5);
        show(5, Locked, 0, 0);
    }

private:
    std::vector<Ref<UIProductQueueItem>> queue;
    std::vector<Ref<AnimalStatus>> animals;
};
COMPONENT(SampleSlots);

constexpr const char* group = "Production";

/// One behind the camera is enough for its window.
void ShowMill() {
    constexpr std::uint64_t id = 7;
    // Keeps a second opening from making another building with the same id.
    if (!Building::GetBuildingByID(id)) {
        auto* mill = Object::Create("mill")->Add<Building>();
        mill->BuildingID = id;
        mill->BuildingPkey = 40000301;
        mill->BuildingType = eBuildingType::Produce;
        // Called after the fields are set, so that the start of the building finds its id, key and
        // type.
        mill->StartNow();
    }
    // Stands outside the check above because the level is shared with other entries, and those of
    // the shop set it lower.
    PlayerData::Of<PlayerProfile>().data.Level = 12;
    UIManager::OpenUI<UIProduct>(id);
}

const AtStart productionWindows([] {
    Gallery::Add(group, "Slots", [] { Gallery::ShowFile("gallery/Slots"); });
    Gallery::Add(group, "Workshop", &ShowMill);
});

}  // namespace
