// Windows that stay open while something changes look as if they were opened anew.

#include <filesystem>
#include <map>
#include <regex>

#include "activities/checkin/CheckInRequests.h"
#include "avatar/UIAvatarSet.h"
#include "bigmap/OpenBigMap.h"
#include "bigmap/caravans/UITeleportSetting.h"
#include "bigmap/dungeons/UIMapDungeon.h"
#include "bigmap/galleon/PlayerGalleon.h"
#include "bigmap/galleon/UIGalleonOrder.h"
#include "bigmap/trade/UIDispatch_M6.h"
#include "bigmap/trade/UIMapTrade_M6.h"
#include "bigmap/windows/UIMapStronghold.h"
#include "bigmap/windows/UIPlaceInfor.h"
#include "bigmap/windows/bookmarks/UIAddBookmark.h"
#include "build/window/UIBuild.h"
#include "build/window/UIBuildCombine.h"
#include "data/rows/MapRows.h"
#include "engine/input/Input.h"
#include "engine/system/Json.h"
#include "engine/system/Paths.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/controls/Toggle.h"
#include "engine/ui/graphics/Picture.h"
#include "engine/ui/graphics/Text.h"
#include "events/SessionEvents.h"
#include "events/ShopEvents.h"
#include "events/SocialEvents.h"
#include "farm/ProduceManager.h"
#include "farm/animals/UIAnimalHouse.h"
#include "farm/production/UIAccelerate.h"
#include "farm/production/UIProduct.h"
#include "farm/production/UIReceive.h"
#include "guild/UIGuild_Emblem.h"
#include "guild/members/UIGuild_Member.h"
#include "hud/map/UIMap.h"
#include "partners/UIPartnerNew.h"
#include "player/bag/UIGiftPack.h"
#include "player/bag/UIItemOperate.h"
#include "player/bag/UIWarehouseNew.h"
#include "player/caravans/CaravanRequests.h"
#include "player/cards/FriendshipRequests.h"
#include "player/guild/GuildLists.h"
#include "player/guild/GuildRequests.h"
#include "player/items/WarehouseExpansion.h"
#include "player/unlock/UIConsume.h"
#include "quests/hud/UIMainQuestAndOrderDetail.h"
#include "quests/orders/OrderRequests.h"
#include "quests/orders/window/UIOrder.h"
#include "quests/window/UIQuest.h"
#include "session/ServerTime.h"
#include "session/TimeComponent.h"
#include "shop/UIShopNew.h"
#include "shop/exchange/UIExchange.h"
#include "social/cards/UILikePage.h"
#include "social/friends/FriendRequests.h"
#include "social/friends/PlayerFriends.h"
#include "social/mail/UIMail.h"
#include "states/GameEntry.h"
#include "ui/tips/UITreasureBoxTips.h"
#include "world/VillageTest.h"
#include "world/World.h"
#include "world/domain/Building.h"
#include "world/domain/Domain.h"
#include "world/entities/players/PlayerEntity.h"

namespace {

// Opens windows one after another, lets something happen while each is open, and demands that it
// then looks as it does when opened afresh. KeepsUp drives this with an Opened and a list of
// Change, comparing two results of Look, the lines that Describe writes for the window's nodes.
// Village, guild and map have their own fixtures and lists of windows. Changes aren't undone, so
// they pile up from window to window within a test. Exceptions are found by the names of window
// and change, so whoever renames one must rename it in the tables too.
constexpr const char* lostAnswers = "answers that were lost";

struct Change {
    // Not just for messages: KeepsUp compares it with lostAnswers, and MayStay looks it up in the
    // table of exceptions.
    std::string what;
    std::function<void()> happen;
};
/// A window, and how the game opens it.
struct Opened {
    // Must be the name under which UIManager knows the window, as it is looked up and closed by
    // its hash. Several entries may share a name when the window can be opened in different ways.
    std::string name;
    std::function<void()> open;
    std::vector<Change> also{};  // what concerns only this one
};

// What isn't tried, or stays as it was, and why

const std::map<std::string, const char*> others{
    {"UILaunch", "belongs to the login"},
    {"UISetting", "wants the account service"},
    {"UISetting_Switch", "wants the account service"},
    {"UIAgreement", "wants the account service"},
    {"UIWebview", "shows a page of the web"},
    {"UIGallery", "is the developers'"},
    {"UIInteract", "a talk goes on where it is, and begins with any greeting"},
    {"UIBroadcast", "its news come and go by themselves"},
    {"UIRaityReward", "tells what has come, once"},
    {"UIQuantityReward", "tells what has come, once"},
    {"UIRank", "the board is as the server had it when it was asked"},
    {"UIGuild_Quest", "the guild's quest is as the server had it when it was asked"},
    {"UIAchievement", "those whose reward waits stand the other way round each time"},
};

/// They close with another window, show what isn't there here, such as a film, or lead elsewhere.
constexpr std::string_view notClosedByKey[] = {
    "UIBlockMaker_Background", "UIFlyObject", "UIImageTutorial", "UITimeline", "UITrade_T1", "UITrade_T3"};

struct Stays {
    const char *window, *after, *why;
};
constexpr Stays staying[] = {
    {"UIEvent", "midnight", "it keeps to the feast that was chosen, also when that is over"},
    {"UIWarehouseNew", "a full bag", "what was chosen is still chosen"},
    {"UIRequestList", "a new level", "its list holds until it is hidden"},
    {"UIRequestList", "a full bag", "its list holds until it is hidden"},
    {"UIRequestList", "an empty bag", "its list holds until it is hidden"},
    {"UIRequestList", "more things", "its list holds until it is hidden"},
    {"UIOtherInfo", "midnight", "others are as the server had them when it was asked"},
    {"UIGuild_Member", "midnight", "others are as the server had them when it was asked"},
    {"UIGuild_Member", "the end of work", "others are as the server had them when it was asked"},
    {"UIGuild_Member", "a new level", "the player is one of them"},
    {"UIGuild_Member", "a new member", "who lets somebody in has turned to another page"},
    {"UIChat", "the end of work", "lines out of sight leave an empty place"},
    {"UIDispatch_M6", "a caravan that leaves", "it was there for that, and closes"},
};
bool MayStay(const std::string& window, const std::string& change) {
    // Comparing the end lets one entry serve two changes: "midnight" also fits "another midnight".
    // A new change whose name ends like an old one therefore inherits its exceptions.
    return std::ranges::any_of(
        staying, [&](const Stays& one) { return one.window == window && change.ends_with(one.after); });
}

/// Also until all pictures are there. The server's clock all but stands still, so that nothing begins by
/// chance between two looks.
void Wait(int frames = 15) {
    // Runs at least the given number of frames, then goes on while pictures are loading, up to 600
    // in all. The default 15 rounds move the server's clock by 0.015 and the game's frames by 1.5.
    for (int frame = 0; frame < frames || (Assets::IsBusy() && frame < 600); ++frame) {
        Ivra::Call.Ivra_Update(0.001f);
        Frame::Run(0.1, false);
    }
}

using Lines = std::vector<std::string>;

/// Clocks run on, badges go out when they have been seen, and season and daylight are looked up once a
/// minute.
void Describe(const Object& node, Lines& lines) {
    // Takes out whole runs of times, so "Ready in 2h 15min" and "Ready in 2h 14min" both become
    // "Ready in ". Without this, two looks a moment apart could differ by themselves.
    static const std::regex clock(R"(((\d+:\d\d|\d+ ?(days?|d|h|min|s)\b) ?)+)");
    std::string line = node.Name();
    // Returning here also leaves out everything below the node. That is why asking for the node's
    // own visibility is enough: the walk never gets below a hidden parent.
    if (!node.IsShownItself() || line.find("RedPoint") != std::string::npos || line == "_seasons" ||
        line == "_times")
        return;
    if (const auto* text = node.Get<Text>())
        line += " \"" + std::regex_replace(text->GetText(), clock, "") + '"';
    if (const auto* picture = node.Get<Picture>()) line += " " + picture->Address();
    if (const auto* graphic = node.Get<Graphic>(); graphic && graphic->IsGrey()) line += " grey";
    // Together these make one line for a node: a button m_buy with the text Buy that can't be
    // pressed gives m_buy "Buy" unusable. Place, size and colour aren't written down, so a change
    // in them alone goes unnoticed.
    if (const auto* control = node.Get<Control>(); control && !control->IsUsable()) line += " unusable";
    if (const auto* toggle = node.Get<Toggle>(); toggle && toggle->Value()) line += " on";
    // A parent stands before its children, and the children in their order, so a list sorted
    // differently counts as a difference. Depth isn't recorded.
    lines.push_back(line);
    for (const Object* child : node.Children())
        Describe(*child, lines);
}
/// What the player sees of it, node by node; nothing while it is closed.
Lines Look(const std::string& name) {
    Lines lines;
    // Has to be asked first, as the next line uses the window without checking for null. The empty
    // result is how PressBackOn and KeepsUp recognise a closed window.
    if (UIManager::IsShow(UIManager::HashOf(name)))
        Describe(*UIManager::GetUI(UIManager::HashOf(name))->object, lines);
    return lines;
}
/// From the first line that differs to the last.
std::pair<Lines, Lines> Differences(Lines one, Lines other) {
    // Each round cuts off the common beginning and turns both lists round, so the second round
    // cuts the common end and restores the order. From A B C D and A X D the first leaves D C B
    // and D X, the second B C and X. Equal lists end up empty.
    for (int end = 0; end < 2; ++end) {
        const auto [first, second] = std::ranges::mismatch(one, other);
        one.erase(one.begin(), first);
        other.erase(other.begin(), second);
        std::ranges::reverse(one);
        std::ranges::reverse(other);
    }
    return {one, other};
}

/// It closes the window, and doesn't leave the game. What lies lower belongs to the place.
void PressBackOn(const std::string& name) {
    constexpr int features = 10;
    // The window must exist by now, as the result of GetUI is used unchecked; KeepsUp has opened
    // it just before.
    if (UIManager::GetUI(UIManager::HashOf(name))->uiLayer < features) return;
    if (std::ranges::count(notClosedByKey, name)) return;
    UIManager::CloseUI(UIManager::HashOf("UILevelUP"));  // which lies above it
    for (const bool down : {true, false}) {
        // The key goes down and comes up again with frames between, so that both are noticed and
        // no pressed key is left for the next window.
        Input::PlayKey("escape", down);
        Wait(3);
    }
    EXPECT_EQ(Look(name), Lines()) << name << " and the back key";
    EXPECT_EQ(Look("UIHint"), Lines()) << name << " and the back key";
    // If the key did bring up the hint, it must not lie over what is tried next.
    UIManager::CloseUI(UIManager::HashOf("UIHint"));
}

// Tries one window with its own changes and then the common ones. The list is taken by value
// because the window's own changes are added to it. Failures are only noted, so that one bad
// window or change doesn't keep the rest from being tried.
void KeepsUp(const Opened& window, std::vector<Change> changes) {
    const auto open = [&] {
        window.open();
        Wait();
        return Look(window.name);
    };
    const auto close = [&] {
        UIManager::CloseUI(UIManager::HashOf(window.name));
        Wait(3);
    };
    EXPECT_FALSE(open().empty()) << window.name;
    PressBackOn(window.name);
    // The back key has closed most windows, so it is opened again. Those that PressBackOn passed
    // over are simply asked to open once more.
    open();
    // The window's own changes come first, while what they need is still as the fixture made it;
    // the common ones empty the bag, take the money and move the day.
    changes.insert(changes.begin(), window.also.begin(), window.also.end());
    for (const auto& [what, happen] : changes) {
        // There is no Wait after this opening. Questions that the window has just sent are thus
        // still unanswered when the line breaks, and it has to recover from that as well.
        if (what == lostAnswers) close(), window.open();  // also those to what it asks itself
        happen();
        Wait();
        // Written down before the window closes. The second opening gives the fresh look and also
        // leaves the window open for the next change, so each change meets a window that was up to
        // date.
        const Lines was = Look(window.name);
        close();
        const auto [stale, anew] = Differences(was, open());
        // After a broken line a closed window is accepted. After any other change it counts as a
        // difference, unless MayStay knows the pair, as with UIDispatch_M6 when the caravan
        // leaves.
        if (was.empty() && what == lostAnswers) continue;  // it has closed
        if (!MayStay(window.name, what)) {
            EXPECT_EQ(stale, anew) << window.name << " after " << what;
        }
    }
    close();
}

/// Before the player hears what came of it. Then it is made again.
void BreakLine(std::uint64_t account) {
    // No frame has run since the requests before this call, so their answers can't have been
    // handled yet. The loss is announced by hand, then the same account connects and enters again,
    // and the long wait at the end leaves time for its data to arrive.
    Ivra::Call.GameNet_CloseConnect();
    ZOREvent::Raise(OnConnectionLost{});
    UIManager::CloseUI(UIManager::HashOf("UIScreenBlock"));
    Ivra::Call.GameNet_ConnectLoginServer("localhost", 1, account, 1, "token", 0);
    MessageTable::BeginConnection();
    ZORProtocol::EnterGame_Enquire();
    Wait(30);
}

Opened ByName(const std::string& name) {
    return {name, [name] { UIManager::OpenUI(name); }};
}

/// The list beside the village, turned to the orders.
void OpenOrderList() {
    UIManager::OpenUI<UIMainQuestAndOrderDetail>();
    Wait(3);
    const Object& window = *UIManager::GetUI<UIMainQuestAndOrderDetail>()->object;
    // The window may already show the orders, and then nothing is pressed. The button has no name
    // to go by here; it is found as the parent of its focus image.
    if (!window.FindDeep("m_orderScrollView")->IsShown())
        window.FindDeep("m_orderBtnBGFocusImage")->Parent()->Get<Button>()->click();
}

// The windows open properly only for a member of a guild, so OpenGuildWindows founds one first.
// Building the list opens nothing, which lets Windows() call it outside a guild just for the
// names.
std::vector<Opened> InAGuild() {
    using namespace Protocol::Outer::Guild;
    constexpr std::int32_t english = 3010010;
    const auto change = [] {
        // The rule stays at NeedConfirm, the one the guild was founded with, so that applicants
        // still have to be let in afterwards.
        ZORProtocol::Request_Q_ChangeSetting(
            {"Wipe your feet.", eGuildStyle::Casual, eGuildJoinRule::NeedConfirm, 5, english});
    };
    return {{"UIGuild",
             [] { ZORProtocol::Request_Q_GetMainData(); },
             {{"another announcement", change},
              {"another emblem",
               [] {
                   // Other numbers than those OpenGuildWindows founds the guild with, so there is
                   // really something to see.
                   ZORProtocol::Request_Q_ChangeEmblem({97010002, 97020001});
               }}}},
            {"UIGuild_Member", [] { UIManager::OpenUI<UIGuild_Member>(); }},
            {"UIGuild_Member", [] { UIManager::OpenUI<UIGuild_Member>(MemberPageType::Join); }},
            {"UIGuild_Emblem",
             [] { UIManager::OpenUI<UIGuild_Emblem>(OpenUISource::UIGuild_Setting, 97010002, 97020001); }},
            ByName("UIGuild_Setting"),
            ByName("UIGuild_Bonus"),
            ByName("UIConfirmList"),
            ByName("UIRequestList")};
}

/// On the map, by the numbers that a player reads.
std::uint32_t GridOf(std::int32_t x, std::int32_t z) {
    // Players count from 1 and the grid from 0: what reads 430, 392 is asked for as 429, 391.
    return BigMapGrid::GridAt(x - 1, z - 1);
}
Vector3 CellAt(std::int32_t x, std::int32_t z) {
    return BigMapRegion::UnitGridToPos(GridOf(x, z), 1);
}

std::vector<Opened> OnTheMap() {
    const auto look = [](std::int32_t x, std::int32_t z) {
        return Opened{"UIMapTrade_M6", [=] { UIMapTrade_M6::ShowUIMapTrade(CellAt(x, z), 1, false); }};
    };
    const auto send = [](std::int32_t x, std::int32_t z) {
        // The window opens from a callback, when the trade data has been found. Without data
        // nothing opens, and KeepsUp reports an empty window.
        const auto open = [](const MapTradeDataManager::Data& data) {
            if (data) UIManager::OpenUI<UIDispatch_M6>(data, Callback<void()>());
        };
        return Opened{"UIDispatch_M6", [=] {
                          PlayerData::Of<MapTradeDataManager>().getTradeData(CellAt(x, z), 1, true,
                                                                             {UIManager::instance(), open});
                      }};
    };
    // Both rows are looked up while the list is built but used only when their window opens, so a
    // call that just wants the names doesn't depend on them.
    const auto cellar = GameDataManager::FirstRow<MapAreaStronghold>(
        [](const MapAreaStronghold& row) { return row.Variable == 59000031; });
    const auto station = GameDataManager::GetData<TradeBaseList>(11, Key::Row);
    std::vector<Opened> all{
        send(430, 392),  // the market
        send(400, 330),  // the station
        look(430, 392),
        look(400, 330),
        look(372, 372),  // news
        {"UITeleportSetting",
         [=] { UIManager::OpenUI<UITeleportSetting>(CellAt(400, 330), GridOf(400, 330), *station); }},
        {"UIMapDungeon", [=] { UIManager::OpenUI<UIMapDungeon>(*cellar, Vector3(1)); }},
        {"UIMapStronghold",
         [] { UIManager::OpenUI<UIMapStronghold>(Ref<BigMapEntity>(BigMapEntity::mainPlayer())); }},
        {"UIPlaceInfor", [] { UIManager::OpenUI<UIPlaceInfor>(CellAt(402, 396)); }},
        {"UIAddBookmark", [] { UIAddBookmark::Ask(CellAt(410, 410)); }},
        {"UIGalleonOrder", [] { UIGalleonOrder::OpenUi(); }},
    };
    // These need no arguments. One that does belongs in the list above with its own way of
    // opening, since ByName passes only the name.
    for (const char* name :
         {"UIBigMap", "UICarriageList", "UIMapCarriage", "UIMapCarriageTime", "UIMapSearch",
          "UIManageBookmark", "UIServerList", "UIEnterCoord", "UIVillageSkin", "UIMiniWorldMap"})
        all.push_back(ByName(name));
    return all;
}

/// The player at home.
class AtHome : public VillageTest {
protected:
    void SetUp() override {
        camera = Assets::LoadNow<Template>("scenes/PlayCamera")->Make();
        RunFrame();  // from now on it stays over scenes
        Begin();
        Arrive();
        Do("day 0");  // whatever day another test has left
        ZORProtocol::Request_Q_GetOrderData();
        ZORProtocol::Request_Q_Guild();
        // The same player that is later blocked, liked and looked at by this number.
        Do("invite 900001");
    }
    void TearDown() override {
        Do("day 0");
        // Nothing else would take it away, as it stays when scenes change.
        camera->Destroy();
    }

    std::vector<Change> Changes() {
        // The order matters, since each change starts from what the last has left: the bag is
        // filled before it is emptied, and the money is gone before some comes back.
        return {
            {"the end of work", [] { PassServerTime(130'000); }},
            {"a new level", [this] { Do("level 9"); }},
            {"a full bag",
             [this] {
                 // Six groups of ten neighbouring items, 20 of each: 2001 to 2010, 2011 to 2020
                 // and so on, 60 kinds in all.
                 for (int group : {2001, 2011, 3001, 3011, 4001, 5001})
                     for (int item = group; item < group + 10; ++item)
                         console->Do(fmt::format("additem {} 20", item));
             }},
            {"an empty bag",
             [this] {
                 for (const auto storage : {Protocol::eItemType::Warehouse, Protocol::eItemType::Backpack})
                     for (const ItemData& item : std::vector(items.GetServerAllItem(storage)))
                         ZORProtocol::Request_Q_Item_Drop(item.PKeyItem, item.Num);
             }},
            {"more things", [this] { Do("additem 2001 20"), Do("additem 3002"), Do("mail 9"); }},
            {"no money", [this] { Do("addmoney 0 -1000000"), Do("addmoney 1 -1000000"); }},
            {"more money", [this] { Do("addmoney 0 30000"), Do("addmoney 1 900"); }},
            {"a VIP level", [this] { Do("vippoints 300"); }},
            {"a block",
             [] {
                 constexpr std::uint32_t robin = 900001;
                 // Switches between blocked and not blocked. The state lasts from window to
                 // window, so always adding would change something only the first time.
                 Friends().CheckTargetInBlack(robin) ? ZORProtocol::Request_Q_BlackDel(robin)
                                                     : ZORProtocol::Request_Q_BlackAdd(robin);
             }},
            {lostAnswers, &LoseAnswers},
            {"midnight", [this] { Sleep(1); }},
            {"another midnight", [this] { Sleep(2); }},
        };
    }

    static void LoseAnswers() {
        // Four different requests leave and the line breaks at once, so the server may have
        // carried them out without the player knowing. What he sees must come from the data of the
        // new connection.
        ZORProtocol::Request_Q_AbortOrder(1, {});
        ZORProtocol::Q_PersonalCheckIn();
        ZORProtocol::Q_DailyCheckIn();
        ZORProtocol::Request_Q_Item_Drop(wheat, 1);
        BreakLine(account);
    }

    void Sleep(int days) {
        // The command takes the day counted from the start, not the step. Sleep(1) and Sleep(2)
        // lead a first window to days 1 and 3, the next one to 4 and 6.
        Do(fmt::format("day {}", day += days));
        TimeComponent::UpdateWeather();  // the village may have the same season and time of day
    }

    Ref<Object> camera;
    int day = 0;
};

/// With a workshop, a well, and a hen.
class OpenWindows : public AtHome, public testing::WithParamInterface<std::size_t> {
protected:
    // How many shares the windows are dealt into. It must equal the end of the range given where
    // the suite is instantiated.
    static constexpr std::size_t parts = 5;

    std::uint64_t Build(std::int32_t kind, int x, int y) {
        Do(fmt::format("build {} {} {} 0", kind, x, y));
        const auto find = [=] { return Building::FindGridPointHitBuilding(x, y, false); };
        // Waits for the right kind, not just any building at that point. If it never comes, the
        // failure is noted and 0 or the id of what stands there is returned.
        EXPECT_TRUE(Until([=] { return find() && find()->BuildingPkey == kind; })) << kind;
        return find() ? find()->BuildingID : 0;
    }
    std::vector<Opened> Windows() {
        const std::uint64_t mill = Build(40000301, 50, 29), house = Build(40000207, 54, 29);
        const std::uint64_t stable = Build(40000701, 50, 33), well = Build(40001001, 54, 33);
        Do("additem 2001 30"), Do("additem 1101 3"), Do("additem 5301"), Do("additem 5013");
        Wait();
        // Two orders keep the mill busy, so that UIProduct has work to show and UIAccelerate finds
        // something at index 0.
        for (int i = 0; i < 2; ++i)
            ProduceManager::Q_Produce::Do(ProduceManager::_instance(), mill, 34000101);
        World::Q_PutAnimalToHouse::Do(
            World::Instance(), Building::GetBuildingByID(stable)->Parent()->_DomainID, 33000001, stable);
        Wait();
        // Four pages share one window, which is opened by an event as from elsewhere in the game.
        const auto page = [](eInGameShopType kind) {
            return Opened{"UIIngameshop", [=] { ZOREvent::Raise(RequestOpenInGameShop{kind}); }};
        };
        // What works comes first, while it does; and so do those that the first VIP levels bring something.
        std::vector<Opened> all{
            {"UIProduct",
             [=] { UIManager::OpenUI<UIProduct>(mill); },
             {{"a slot more", [=] { ProduceManager::Q_UnlockSlot::Do(ProduceManager::_instance(), mill); }},
              {"one more to make",
               [=] { ProduceManager::Q_Produce::Do(ProduceManager::_instance(), mill, 34000101); }}}},
            {"UIReceive", [=] { UIManager::OpenUI<UIReceive>(well); }},
            {"UIAnimalHouse",
             [=] { UIManager::OpenUI<UIAnimalHouse>(stable); },
             {{"a slot more", [=] { World::Q_AddAnimalSlotToHouse::Do(World::Instance(), stable); }},
              {"animals that leave",
               [=] {
                   // Each harvest needs time to ripen, so the server's clock is moved on before
                   // every one of the nine, 1'116'000 altogether.
                   for (int harvest = 0; harvest < 9; ++harvest) {
                       PassServerTime(124'000);
                       World::Q_GatherProduct::Do(
                           World::Instance(), Building::GetBuildingByID(stable)->Parent()->_DomainID, stable);
                       Wait(3);
                   }
               }}}},
            {"UIAccelerate", [=] { UIAccelerate::OpenProduct(mill, 0); }},
            {"UIBuild", [] { UIManager::OpenUI<UIBuild>(UIBuild::OpenType::OpenBuild); }},
            {"UIBuildLevel", [=] { Building::GetBuildingByID(house)->OpenLevelUp(); }},
            {"UIBuildCombine",
             [] { UIManager::OpenUI<UIBuildCombine>(40000214); },
             {{"all that it is made of",
               [this] {
                   int x = 50;
                   // Every part gets its own place, x from 50 to 53. Build looks for the kind at
                   // the point, so on a shared place it could take the first of two equal parts
                   // for the second.
                   for (const std::int32_t part : {40000201, 40000201, 40000211, 40000211})
                       World::Instance()->Q_Storage(Build(part, x++, 26));
               }}}},
            {"UIConsume", [] { UIManager::OpenUI<UIConsume>(39000200); }},
            {"UIConsume2New", [] { UIManager::OpenUI<UIConsume2New>(39000200); }},
            {"UIUnlockConfirm", [] { PlayerData::Of<WarehouseExpansion>().OpenUnlockWarehouseConfirmBox(); }},
            {"UIExchange",
             [] {
                 UIManager::OpenUI<UIExchange>(std::vector{1, 2, 3});
             }},
            {"UIShopNew", [] { UIManager::OpenUI<UIShopNew>(); }},
            {"UIShopNew", [] { UIManager::OpenUI<UIShopNew>(std::vector{106}); }},
            {"UIGiftPack",
             [] {
                 const auto drop = &TableTool<DropList>::MakeFullID;
                 UIGiftPack::OpenSelectPack({{drop(1201), drop(1211), drop(1221), drop(1231)}}, 15005013);
             }},
            {"UIItemOperate",
             [] {
                 UIManager::OpenUI<UIItemOperate>(wheat, std::uint16_t{5},
                                                  UIItemOperate::eItemOperateType::Drop);
             }},
            {"UIOtherInfo",
             [] { ZOREvent::Raise(RequestOtherInfo{{.PlayerId = 900001, .PlayerLevel = 12}}); }},
            {"UIPartnerNew", [] { UIPartnerNew::ShowPartnerUI(PartnerType::Ride, -1); }},
            {"UITreasureBoxTips", [] { UIManager::OpenUI<UITreasureBoxTips>(15005013); }},
            {"UIMap", [] { UIManager::OpenUI<UIMap>("Map/Village", 4.0f, true); }},
            {"UIAvatarSet", [] { UIManager::OpenUI<UIAvatarSet>(); }},
            page(eInGameShopType::BuyCash),
            page(eInGameShopType::GrowthFund),
            page(eInGameShopType::DaySupply),
            page(eInGameShopType::AccuPayment),
            {"UIWarehouseNew", [] { UIManager::OpenUI<UIWarehouseNew>(); }},
            {"UIWarehouseNew", [] { UIManager::OpenUI<UIWarehouseNew>(Protocol::eItemType::Backpack); }},
            {"UIMail", [] { UIManager::OpenUI<UIMail>(); }},
            {"UIQuest", [] { UIManager::OpenUI<UIQuest>(); }},
            {"UIQuest", [] { UIManager::OpenUI<UIQuest>(eQuestTabType::Daily); }},
            {"UIOrder", [] { UIManager::OpenUI<UIOrder>(); }},
            ByName("UIMainQuestAndOrderDetail"),
            {"UIMainQuestAndOrderDetail", &OpenOrderList},
            {"UILikePage",
             [] { UIManager::OpenUI<UILikePage>(); },
             {{"a like", [] { ZORProtocol::Q_LikePushPlayer(900001); }}}},
        };
        // What lies above them only says what it is told.
        constexpr int aboveThem = 20;
        // The set sorts the names, while a directory may list its files in any order. Every share
        // of the test builds this list for itself, and they fit together only if it comes out the
        // same each time.
        std::set<std::string> names;
        for (const auto& file : std::filesystem::directory_iterator(Paths::Assets() / "windows")) {
            std::ifstream text(file.path());
            // A file without a layer counts as 20 and is left out, like those that say 20 or more.
            if (Json::parse(text, nullptr, true, true).value("layer", aboveThem) < aboveThem)
                names.insert(file.path().stem());
        }
        // What remains has neither an entry here, in the guild or on the map, nor a reason in
        // others. It is opened by its bare name, so a new window is tried without anybody adding
        // it; if it needs arguments, it needs an entry.
        for (const auto& tried : {all, InAGuild(), OnTheMap()})
            for (const Opened& window : tried)
                names.erase(window.name);
        for (const auto& [name, why] : others)
            names.erase(name);
        std::ranges::transform(names, std::back_inserter(all), &ByName);
        return all;
    }
};

TEST_P(OpenWindows, KeepUpWithWhatHappens) {
    const auto windows = Windows();
    // Deals the windows out like cards: share 0 takes 0, 5, 10, share 1 takes 1, 6, 11.
    for (std::size_t i = GetParam(); i < windows.size(); i += parts) {
        // The common changes raise the level to 9, so each window starts again from 5 and sees it
        // rise.
        Do("level 5");
        KeepsUp(windows[i], Changes());
    }
}

INSTANTIATE_TEST_SUITE_P(All, OpenWindows, testing::Range<std::size_t>(0, 5));

class OpenGuildWindows : public AtHome {
protected:
    void SetUp() override {
        using namespace Protocol::Outer::Guild;
        // The player has to be at home and connected before he can found a guild.
        AtHome::SetUp();
        ZORProtocol::Request_Q_CreateGuild(
            {"Owls",
             {97010003, 97020005},
             {"Come in.", eGuildStyle::Positive, eGuildJoinRule::NeedConfirm, 5, 3010010}});
        Wait();
    }
};

TEST_F(OpenGuildWindows, KeepUpWithWhatHappens) {
    const auto accept = [] {
        // The list is asked for and awaited first, since the applicant is read from the player's
        // copy of it. If nobody has applied, nothing is sent.
        ZORProtocol::Request_Q_GetGuildJoinList();
        Wait(3);
        if (const auto* one = PlayerData::Of<GuildLists>().GetGuildApplyByIndex(MemberPageType::Join, 0))
            ZORProtocol::Request_Q_GuildAnswerJoin(one->PlayerId, true);
    };
    // The applicant has to come before the new member, who is taken from the waiting ones. The
    // common changes follow after these.
    std::vector<Change> changes{{"an applicant", [this] { Do("guildapplicant"); }},
                                {"a new member", accept},
                                {"a box", [this] { Do("guildbox"); }}};
    std::ranges::move(Changes(), std::back_inserter(changes));
    for (const Opened& window : InAGuild()) {
        Do("level 5");
        KeepsUp(window, changes);
    }
}

/// With two animals that can go.
class OpenMapWindows : public OpenBigMap {
protected:
    OpenMapWindows() {
        // Shared by all tests, so the destructor sets it back to 0.
        CacheLoginData::VillageOwnerId = profile.PlayerId();
        PlayerData::Of<PlayerGalleon>().checkGalleonState(false, {});
        Do("level 7"), Do("additem 5301"), Do("additem 5302");
        ZORProtocol::Request_Q_QueryCaravan(255);
        Run();
    }
    ~OpenMapWindows() override { CacheLoginData::VillageOwnerId = 0; }

    void Add(const char* amount) {
        enum { coins, diamonds, firstShells = 5, lastShells = 7 };
        // Covers the numbers 0, 1, 5, 6 and 7, each with the same amount. The plus signs turn the
        // enumerators into int, as the values of such a list must have a single type.
        for (const int kind : {+coins, +diamonds, +firstShells, firstShells + 1, +lastShells})
            Do(fmt::format("addmoney {} {}", kind, amount));
    }
    void Sleep(int days) {
        Do(fmt::format("day {}", day += days));
        // No state of the game runs here to notice the new day, so the events are raised by hand.
        TellOfTime();
    }
    /// As the game's states would.
    static void TellOfTime() {
        TimeComponent::UpdateWeather();
        ZOREvent::Raise(OnDayOver{});
        ZOREvent::Raise(OnNewDay{});
        ZOREvent::Raise(OnHour{});
    }
    int day = 0;
};

TEST_F(OpenMapWindows, KeepUpWithWhatHappens) {
    const std::vector<Change> changes{
        {"a caravan that leaves",
         [] {
             // Goes to the same cell as the first entry of OnTheMap, so the window that offers to
             // send a caravan there is open when one leaves.
             ZORProtocol::Request_Q_SendCaravanTrade({GridOf(430, 392), 0, 380001, 1});
         }},
        {"its return", [] { PassServerTime(600'000), TellOfTime(); }},
        {"a new level", [this] { Do("level 12"); }},
        {"more things",
         [this] {
             for (const char* thing : {"3003 9", "3006 9", "5003 9", "3011 9", "2013 9", "5701 3"})
                 Do(std::string("additem ") + thing);
         }},
        {"no money", [this] { Add("-1000000"); }},
        {"more money", [this] { Add("3000"); }},
        {"a VIP level", [this] { Do("vippoints 300"); }},
        {"midnight", [this] { Sleep(1); }},
        {"another midnight", [this] { Sleep(2); }},
        {lostAnswers, [] { BreakLine(account); }},
    };
    // All map windows share one test and one player; only the level is set back, from 12 to 7.
    // Money, things, days and caravans carry over to the next window.
    for (const Opened& window : OnTheMap()) {
        Do("level 7");
        KeepsUp(window, changes);
    }
}

}  // namespace
