/*
 * Shows the galleon's orders in two states. Show stocks the warehouse, builds fresh order data and
 * reopens the window on it.
 */
#include "bigmap/galleon/PlayerGalleon.h"
#include "bigmap/galleon/UIGalleonOrder.h"
#include "engine/core/AtStart.h"
#include "gallery/Gallery.h"
#include "player/PlayerData.h"
#include "player/items/PlayerStorage.h"
#include "session/TimeComponent.h"
#include "ui/UIManager.h"

using namespace Protocol::Outer::GalleonOrder;

namespace {

constexpr const char* group = "Galleon";

void Show(eGalleonOrderState state, std::uint64_t seconds, const std::vector<GalleonOrderMission>& missions) {
    auto& things = PlayerData::Of<PlayerItems>();
    things.SetStorageSize(Protocol::eItemType::Warehouse, 50);
    things.SetStorageItems(Protocol::eItemType::Warehouse, {{15002001, 30}, {15003002, 2}, {15002002, 9}});
    auto& data = PlayerData::Of<PlayerGalleon>().galleonData;
    data = std::make_shared<PlayerGalleonOrderData>();
    // The end is given in seconds, so the milliseconds of server time are divided first. With
    // 80'000 it lies 22 h 13 min 20 s ahead.
    data->updateData({state, TimeComponent::GetServerTime() / 1000 + seconds}, missions);
    // Closed first, so that a window left open by the other entry is opened anew with this data.
    UIManager::CloseUI<UIGalleonOrder>();
    UIManager::OpenUI<UIGalleonOrder>(data);
}

const AtStart galleonWindows([] {
    Gallery::Add(group, "Galleon", [] {
        // The stock gives both cases: 30 of 15002001 cover the 8 asked, but 2 of 15003002 fall
        // short of 3.
        Show(eGalleonOrderState::Doing, 80'000,
             {{1, 15002001, 8},
              {1, 15002002, 6},
              {1, 15003002, 3},
              {0, 15002003, 16},
              {1, 15004001, 12},
              {0, 15003001, 8},
              {0, 15002002, 18},
              {0, 15003002, 9},
              {0, 15003003, 6}});
    });
    Gallery::Add(group, "Galleon at sea", [] {
        Show(eGalleonOrderState::Cooldown, 7'000, {{0, 15002001, 8}, {0, 15002002, 6}, {0, 15003002, 3}});
    });
});

}  // namespace
