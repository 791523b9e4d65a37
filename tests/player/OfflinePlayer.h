/*
 * Gives each test a fresh player in the offline game. The constructor empties the data folder,
 * registers the message handlers and enters with a new account; the destructor takes the cheats
 * back and closes the connection. Requests are answered while the library is ticked, so Enter and
 * Do end with Update, and a test that sends one itself has to call it before it looks at the
 * records.
 */
#pragma once

#include <cstdlib>
#include <filesystem>

#include <gmock/gmock.h>

#include "data/OwnTables.h"
#include "data/rows/ItemsRows.h"
#include "debug/UICheatCode.h"
#include "engine/core/life/Tracked.h"
#include "player/CacheLoginData.h"
#include "player/PlayerData.h"
#include "player/PlayerMoney.h"
#include "player/PlayerProfile.h"
#include "player/PlayerRequests.h"
#include "player/items/PlayerStorage.h"
#include "player/partners/PartnerRequests.h"
#include "session/MessageTable.h"
#include "session/SysPluginNet.h"
#include "ui/TutorialManager2.h"

/// The player of the offline game, with the game's own tables.
class OfflinePlayer : public OwnTables, public Tracked {
protected:
    static constexpr std::int32_t wheat = 15002001, giftBox = 15005002, pie = 15005003;

    OfflinePlayer() {
        // Whatever IVRA_DATA_FOLDER names is deleted here with all its contents, for every test.
        std::filesystem::remove_all(folder);
        std::filesystem::create_directories(folder);
        CacheLoginData::VillageOwnerId = 0;  // they haven't entered a village yet
        SysPluginNet::Sys_RegisterMessageHandlerCallback();
        console = Object::Create("console")->Add<UICheatCode>();
        Enter(account += 2);
    }
    ~OfflinePlayer() override {
        console->Do("level 0");  // the next one begins as ever
        console->Do("slow 0");
        Ivra::Call.GameNet_CloseConnect();
        console->object->Destroy();
        PlayerData::Reset();
    }

    void Enter(std::uint64_t account) {
        Ivra::Call.GameNet_CloseConnect();
        Ivra::Call.GameNet_ConnectLoginServer("localhost", 1, account, 1, "token", 0);
        MessageTable::BeginConnection();
        // Has to come before the requests: their answers fill the emptied records, and a later
        // Reset would lose them.
        PlayerData::Reset();
        using namespace ZORProtocol;
        Q_PlayerData();
        Q_Locate();
        Q_Currency();
        Q_Looks();
        Q_Village();
        Request_Q_Unlock();
        Request_Q_Item_Information(Protocol::eItemType::Backpack);
        Request_Q_Item_Information(Protocol::eItemType::Warehouse);
        Q_QueryActionPt();
        Request_Q_Partner();
        TutorialManager2::GetAllRecord();
        Update();
    }
    void Do(const std::string& command) {
        console->Do(command);
        Update();
    }
    static void Update() {
        for (int i = 0; i < 3; ++i)
            Ivra::Call.Ivra_Update(0.1f);
    }
    std::int32_t Count(std::int32_t item) const { return items.GetSingleStorageItem(item).Num; }
    /// As many of it as lie on one place.
    static std::int32_t FullStack(std::int32_t item) {
        return GameDataManager::GetData<Itemlist>(item, Key::Full)->ItemMaxStack;
    }
    std::uint32_t Coins() const { return PlayerData::Of<PlayerMoney>().currency.Coin; }

    static inline std::uint64_t account = 1000;
    // The variable must be set before the tests start, since a string can't be made from a null
    // pointer.
    const std::string folder = std::getenv("IVRA_DATA_FOLDER");  // the game library's
    // Bound once, though Enter calls Reset, which therefore has to leave these objects where they
    // are.
    PlayerItems& items = PlayerData::Of<PlayerItems>();
    PlayerProfile& profile = PlayerData::Of<PlayerProfile>();
    Ref<UICheatCode> console;
};
