// What the buttons of the village's bar and of its tray do, and which badges they have.

#include <algorithm>
#include <optional>

#include "bigmap/WorldList.h"
#include "data/GameDataManager.h"
#include "data/StringReader.h"
#include "data/rows/SystemRows.h"
#include "events/BigMapEvents.h"
#include "events/ZOREvent.h"
#include "hud/PlayReports.h"
#include "hud/SystemInfoBtn.h"
#include "hud/UISystemInfo.h"
#include "hud/settings/UISetting.h"
#include "partners/UIPartnerNew.h"
#include "player/CacheLoginData.h"
#include "player/PlayerData.h"
#include "player/PlayerProfile.h"
#include "player/bag/UIWarehouseNew.h"
#include "player/guild/GuildData.h"
#include "player/guild/GuildRequests.h"
#include "social/mail/UIMail.h"
#include "ui/UIManager.h"
#include "ui/badges/RedPointKinds.h"
#include "ui/dialog/UIPromptMessage.h"
#include "world/domain/Domain.h"
#include "world/entities/players/PlayerRide.h"

// One button of the tray: which function it stands for, what a click does, and the badge it
// follows, if it has one.
struct UISystemInfo::Function {
    TutorialUILockType type;
    void (UISystemInfo::*open)();
    std::optional<DrawerSubType> badge;
};

// OpenFunction, ListenToBadges and IsBadgeLit all go by this table, so a new function needs one
// line here to get its click and its badge.
const UISystemInfo::Function UISystemInfo::functions[] = {
    {TutorialUILockType::Guild, &UISystemInfo::click_OpenGuild, DrawerSubType::Guild},
    {TutorialUILockType::Friend, &UISystemInfo::click_OpenFriend, DrawerSubType::Friend},
    {TutorialUILockType::Partner, &UISystemInfo::click_OpenPartner, DrawerSubType::Partner},
    {TutorialUILockType::Talent, &UISystemInfo::click_OpenTalent, {}},
    {TutorialUILockType::DomainBlock, &UISystemInfo::click_OpenDomainBlockSet, DrawerSubType::DomainBlock},
    {TutorialUILockType::Bag, &UISystemInfo::click_OpenWarehouse, DrawerSubType::Bag},
    {TutorialUILockType::Set, &UISystemInfo::click_OpenSet, {}},
    {TutorialUILockType::BlockMaker, &UISystemInfo::click_BlockMaker, {}},
    {TutorialUILockType::MailBox, &UISystemInfo::click_OpenMail, DrawerSubType::Mail},
    {TutorialUILockType::View, &UISystemInfo::click_ShootScreen, {}},
};

void UISystemInfo::OpenFunction(TutorialUILockType function) {
    const auto* known = std::ranges::find(functions, function, &Function::type);
    // A function that isn't in the table is ignored.
    if (known != std::end(functions)) (this->*known->open)();
}

// Badges

void UISystemInfo::ListenToBadges() {
    RedPointMainUI::Light(MainUIType::Build, BuildRedPoint);
    RedPointMainUI::Light(MainUIType::Drawer, SystemRedPoint);
    RedPointMapTradePage::Light(worldButtonRedPoint);
    for (const Function& function : functions)
        if (function.badge)
            RedPointDrawerSub::AddItemCallBack(*function.badge,
                                               {this,
                                                [this, type = function.type](RedPointResults results) {
                                                    SetSystemRedPoint(type, results[RedPointSlot::Shown]);
                                                }},
                                               true);
}

bool UISystemInfo::IsBadgeLit(TutorialUILockType function) {
    const auto* known = std::ranges::find(functions, function, &Function::type);
    // The order matters: the end of the table mustn't be read, and an empty badge mustn't be
    // opened. An unknown function, or one without a badge, counts as unlit.
    return known != std::end(functions) && known->badge && RedPointDrawerSub::GetStatusForCall(*known->badge);
}

void UISystemInfo::SetSystemRedPoint(TutorialUILockType function, bool shown) {
    const auto button = std::ranges::find_if(
        systemBtnList, [&](const auto& candidate) { return candidate->funcType == function; });
    // A function may have no button in the list at the moment; its badge is then passed over.
    if (button != systemBtnList.end()) (*button)->SetBadge(shown);
}

// The bar

void UISystemInfo::click_World() {
    // Raised before the request, while CacheLoginData still tells where the player is. PlayReports
    // needs that to tell leaving home from leaving a visit.
    ZOREvent::Raise(OnLeaveForBigMap{});
    ZORProtocol::Q_QueryWorldList();
}

void UISystemInfo::click_OpenShop() {
    ForceCloseSystemTray();
    UIManager::OpenUI("UIShopNew");
}

void UISystemInfo::click_Build() {
    constexpr std::int32_t noLand = 1810105;
    // The tray closes first, so it is gone even when the player has no land and only gets the
    // message.
    ForceCloseSystemTray();
    if (!Domain::GetMyDomain()) return UIPromptMessage::StackMsg(noLand);
    UIManager::OpenUI("UIBuild");
}

void UISystemInfo::click_Home() {
    ForceCloseSystemTray();
    // Reported directly, without an event, and before the way home begins.
    PlayReports::Track("Behavior_Visit_Back");
    CacheLoginData::EnterOwnVillage();
}

void UISystemInfo::click_Ride() {
    ForceCloseSystemTray();
    PlayerRide::MountOrDismount();
}

// The tray

void UISystemInfo::click_OpenGuild() {
    constexpr std::int32_t leastLevel = 2000086, opensLater = 1900116;
    // An id of 0 means that the player has no guild. Members ask the server for the guild's data
    // instead, and the level no longer matters to them.
    if (PlayerData::Of<GuildData>().PlayerGuild.GuildID != 0) return ZORProtocol::Request_Q_GetMainData();
    const auto level = GameDataManager::GetData<VariableIntegerint>(leastLevel, Key::Full);
    // Without the row there is no level to compare with or to tell, so the click does nothing.
    if (!level) return;
    // The level itself is enough: with 10 in the table, a player at 10 may found a guild, and one
    // at 9 is told about 10.
    if (OwnLevel() >= level->Value)
        UIManager::OpenUI("UIGuild_Create");
    else
        UIPromptMessage::CenterMsg(StringReader::GetString(opensLater, level->Value));
}

void UISystemInfo::click_OpenFriend() {
    UIManager::OpenUI("UIFriend");
}

void UISystemInfo::click_OpenPartner() {
    UIPartnerNew::ShowPartnerUI(PartnerType::Ride, -1);
}

void UISystemInfo::click_OpenTalent() {
    UIManager::OpenUI("UITalent");
}

void UISystemInfo::click_OpenDomainBlockSet() {
    UIManager::OpenUI("UIDomainblockSetNew");
}

void UISystemInfo::click_OpenWarehouse() {
    // The argument tells the window which kind of item to open with.
    UIManager::OpenUI<UIWarehouseNew>(Protocol::eItemType::Backpack);
}

void UISystemInfo::click_OpenSet() {
    UIManager::OpenUI<UISetting>();
}

void UISystemInfo::click_BlockMaker() {
    constexpr std::int32_t leastLevel = 88, fromLevel = 1780017;
    // If the variable is missing the least level is 0, which lets everybody in, unlike
    // click_OpenGuild, where a missing row stops the click.
    const std::int32_t level = GameDataManager::GetVariableInteger(leastLevel, 0);
    if (OwnLevel() < level) return UIPromptMessage::CenterMsg(StringReader::GetString(fromLevel, level));
    // Two windows make up this function, and the background is opened before the one that goes
    // with it.
    UIManager::OpenUI("UIBlockMaker_Background");
    UIManager::OpenUI("UIBlockMaker");
}

void UISystemInfo::click_OpenMail() {
    UIManager::OpenUI<UIMail>();
}

void UISystemInfo::click_ShootScreen() {
    UIManager::OpenUI("UIFullView");
}
