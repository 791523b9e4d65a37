/*
 * Registers two gallery entries for the window of riding animals. Both call MakeAnimals first,
 * which replaces the player's animals, rents and caravans with a fixed set, and then open the
 * window on the donkey. The feeding entry also puts food into the warehouse and switches the
 * window to feeding once it is open.
 */
#include "engine/core/AtStart.h"
#include "engine/core/time/Timers.h"
#include "gallery/Gallery.h"
#include "partners/UIPartnerNew.h"
#include "player/PlayerData.h"
#include "player/PlayerProfile.h"
#include "player/caravans/PlayerCaravans.h"
#include "player/items/PlayerStorage.h"
#include "player/partners/PartnerShowing.h"
#include "player/partners/PlayerPartners.h"
#include "session/TimeComponent.h"
#include "ui/UIManager.h"

namespace {

constexpr const char* group = "Animals to ride";
constexpr std::int32_t donkey = 380001, pony = 380002, bigHen = 380003, ostrich = 380005;

/// One under way, one saddled, one at home, one for a day.
void MakeAnimals() {
    const auto animal = [](std::int32_t id, std::uint32_t level, std::uint32_t exp) {
        // The key depends on the id and the level together, so it is worked out here and stays
        // right when a level below is changed.
        const auto pkey = Protocol::Data::PartnerData::GetPartnerPKey(id, static_cast<std::int32_t>(level));
        return Protocol::Data::PartnerData{id, level, exp, 0, pkey};
    };
    auto& partners = PlayerData::Of<PlayerPartners>();
    // Assigning the whole list keeps repeated openings from piling up animals.
    partners.partners = {animal(donkey, 2, 64), animal(pony, 1, 0), animal(bigHen, 1, 0),
                         animal(ostrich, 1, 0)};
    // Five hours in milliseconds, 18,000,000, to be added to the server time.
    constexpr std::uint64_t hours = 5 * 60 * 60 * 1000;
    partners.rents = {{Protocol::eRentType::Ride, 501, TimeComponent::GetServerTime() + hours}};
    partners.SetPartnerCareDatas(std::vector<Protocol::Data::PartnerCareData>{{38, 2, 4}});
    PlayerData::Of<PlayerProfile>().looks.Avatar.setRideData(donkey, 0, false);
    Protocol::Data::sCaravanFullData caravan{.Owner = 1};
    caravan.MoveData.CaravanState = Protocol::eBigMapCaravanState::Leave;
    // This link is what makes the hen the one under way; her entry in the list above looks like
    // any other.
    caravan.MoveData.PartnerId = bigHen;
    PlayerData::Of<PlayerCaravans>().SetPlayerCaravanFullDatas(std::vector{caravan});
}

const AtStart partnerWindows([] {
    Gallery::Add(group, "Animals", [] {
        MakeAnimals();
        UIManager::OpenUI<UIPartnerNew>(PartnerType::Ride, donkey);
    });
    Gallery::Add(group, "Feeding", [] {
        MakeAnimals();
        for (const std::int32_t food : {15002001, 15002002, 15002011, 15003003, 15002013, 15002016})
            PlayerData::Of<PlayerItems>().Of(Protocol::eItemType::Warehouse).SetSingleItem(food, 7);
        // Opened by name with a callback, because the feeding mode is switched on the window
        // itself and needs a reference to it.
        UIManager::OpenUI("UIPartnerNew", [](UIBase& window) {
            auto& partners = static_cast<UIPartnerNew&>(window);
            partners.Open(PartnerType::Ride, donkey);
            // Goes through CallLater even without a delay, so that the switch comes after Open and
            // not in the midst of it.
            CallLater(&partners, 0, [&partners] { partners.showFeedMode(); });
        });
    });
});

}  // namespace
