/*
 * Registers four gallery entries that show the order window with made-up data. Begin sets who the
 * player is, whose village he stands in and what lies in his warehouse. ShowBoard and
 * ShowNeighbours then build orders from the tables with Filled and hand them to PlayerOrders.
 * UIOrder is opened last, so that its data is there when it starts. The help entry reuses the
 * board and adds an answer a little later.
 */
#include "data/GameDataManager.h"
#include "data/rows/ItemsRows.h"
#include "engine/core/AtStart.h"
#include "engine/core/time/Timers.h"
#include "events/SocialEvents.h"
#include "events/ZOREvent.h"
#include "gallery/Gallery.h"
#include "player/CacheLoginData.h"
#include "player/PlayerData.h"
#include "player/PlayerProfile.h"
#include "player/items/PlayerStorage.h"
#include "quests/orders/PlayerOrders.h"
#include "quests/orders/window/UIOrder.h"
#include "session/TimeComponent.h"
#include "ui/UIManager.h"

using Protocol::Data::HelpOrder;
using Protocol::Data::Order;
using Protocol::Data::PlayerOrderData;

namespace {

constexpr const char* group = "Orders";
constexpr std::uint32_t player = 1, neighbour = 900001;

/// A row of `OrderList` with all that it may ask for.
template <class T>
T Filled(std::int32_t row) {
    T order;
    order.PKeyOrder = TableTool<OrderList>::MakeFullID(row);
    std::size_t place = 0;
    GameDataManager::LoopTable<DropList>([&](const DropList& drop) {
        // The group number carries the row: integer division by ten drops the last digit, so row 7
        // takes the groups 1070 to 1079.
        if (drop.DropGroupId / 10 == 100 + row) order.OrderConditon[place++].PKeyDrop = drop.Pkey;
    });
    return order;
}

/// What is asked for most can be delivered.
void Begin(std::uint32_t owner) {
    PlayerData::Of<PlayerProfile>().data.PlayerId = player;
    CacheLoginData::VillageOwnerId = owner;
    auto& things = PlayerData::Of<PlayerItems>();
    things.SetStorageSize(Protocol::eItemType::Warehouse, 50);
    things.SetStorageItems(Protocol::eItemType::Warehouse, {{15002001, 9}, {15003002, 2}, {15004003, 30}});
}

void ShowBoard(std::uint8_t first) {
    Begin(player);
    PlayerOrderData board;
    // Rows fill the slots in the order written here, and the slot numbers below depend on it: slot
    // 3 holds row 14, slot 4 row 7 and slot 5 row 22.
    for (std::size_t slot = 0; const std::int32_t row : {1, 10, 19, 14, 7, 22, 11})
        board.OrderList[slot++] = Filled<Order>(row);
    board.OrderList[3].IsHelp = board.OrderList[4].IsHelp = true;
    // Server time counts in milliseconds, so this cooldown ends in 283 seconds.
    board.OrderList[5].GaveUpCooldown = TimeComponent::GetServerTime() + 283'000;
    auto& orders = PlayerData::Of<PlayerOrders>();
    orders.SetOrderData(board);
    // Places match the slots of the board. The neighbour stands at place 4, so of the two orders
    // marked IsHelp only slot 4 has a helper.
    orders.SetAssistPlayerIds(std::array{0u, 0u, 0u, 0u, neighbour});
    UIManager::OpenUI<UIOrder>(first);
}

/// Her card comes when the page has asked for it.
void ShowHelp() {
    ShowBoard(4);
    // The plus turns the lambda into a plain function pointer, which works only while it captures
    // nothing.
    CallLater(Callback<void()>(+[] {
                  OnGetHelpPlayerMeishiSuccess answer;
                  answer.MeishiSocialData.MeishiBase.PlayerId = neighbour;
                  answer.MeishiSocialData.MeishiBase.RoleName = "Robin";
                  answer.MeishiSocialData.MeishiBase.PKeyProfile = 2;
                  ZOREvent::Raise(answer);
              }),
              0.3f);
}

void ShowNeighbours() {
    Begin(neighbour);
    std::array<HelpOrder, 3> wishes{Filled<HelpOrder>(1), Filled<HelpOrder>(12), Filled<HelpOrder>(21)};
    // The reference is needed: with a copy, the index would be lost and the array would keep its
    // old values.
    for (std::uint8_t slot = 0; HelpOrder & wish : wishes)
        wish.OrderIndex = slot++;
    wishes[2].AssistPlayerId = player;
    PlayerData::Of<PlayerOrders>().SetVillageHelpOrders(wishes);
    UIManager::OpenUI<UIOrder>();
}

const AtStart orderWindows([] {
    Gallery::Add(group, "Order board", [] { ShowBoard(1); });
    Gallery::Add(group, "Order that was given up", [] { ShowBoard(5); });
    Gallery::Add(group, "Order with help", &ShowHelp);
    Gallery::Add(group, "Neighbour's order board", &ShowNeighbours);
});

}  // namespace
