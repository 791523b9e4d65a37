/*
 * Registers gallery entries for the parts of the screen that belong to the village: bars, maps,
 * offers, chat and controls. Those that go through Show, and the controls, close the list of the
 * gallery first; the others open over it or beside it. The card and the offers open no window
 * directly but raise events for whoever listens. Say feeds the chat before its window is opened.
 */
#include "engine/assets/Assets.h"
#include "engine/core/AtStart.h"
#include "engine/core/Object.h"
#include "engine/ui/UIRect.h"
#include "engine/ui/graphics/Text.h"
#include "events/ShopEvents.h"
#include "events/SocialEvents.h"
#include "events/ZOREvent.h"
#include "gallery/Gallery.h"
#include "gallery/UIGallery.h"
#include "hud/UIDailyResources.h"
#include "hud/UIMainInfo.h"
#include "hud/UIMapInfo.h"
#include "hud/UISystemInfo.h"
#include "hud/guidefarm/UIGuideFarm_T1.h"
#include "hud/map/UIMap.h"
#include "player/PlayerData.h"
#include "session/TimeComponent.h"
#include "shop/store/DepositactiveData.h"
#include "social/chat/PlayerChat.h"
#include "social/chat/UIChatEnter.h"
#include "ui/UIManager.h"
#include "ui/badges/RedPointKinds.h"
#include "world/control/UIBasicControl.h"
#include "world/control/UIBasicControlCamera.h"

namespace {

constexpr const char* group = "Village";

/// In the place of the list.
template <class Window>
void Show() {
    UIManager::CloseUI<UIGallery>();
    UIManager::OpenUI<Window>();
}

/// The play camera takes over in the meadow, and nothing else is in the way.
void ShowControls() {
    UIManager::CloseUI<UIGallery>();
    // The old camera goes before the new one is made, so that the two never draw together. There
    // may be none left from an earlier opening.
    if (Object* camera = Object::FindShown("camera")) camera->Destroy();
    // The zoom is set in the callback, because the instance of the camera can be used only when
    // the scene has been made.
    Assets::Instantiate("scenes/PlayCamera", nullptr, {UIManager::instance(), [](Object*) {
                                                           UIBasicControlCamera::instance()->SetZoom(0.4f);
                                                       }});
    UIManager::OpenUI<UIBasicControl>();
}

void ShowCard() {
    OnSearchMeishi found;
    found.Meishi.MeishiBase.PlayerId = 900001;
    found.Meishi.MeishiBase.PKeyProfile = 2;
    found.Meishi.MeishiBase.RoleName = "Anna of the Mill";
    // The request goes first and the answer second, as they would in the game. Both carry 900001,
    // so that the answer fits the question.
    ZOREvent::Raise(RequestShowProfile{900001});
    ZOREvent::Raise(found);
}

void ShowOffers() {
    constexpr std::uint64_t minute = 60000;
    const std::uint64_t now = TimeComponent::GetServerTime();
    auto& shop = PlayerData::Of<DepositactiveData>();
    constexpr std::int32_t packForLevel = 126001201;
    // The store keeps seconds, so the sum in milliseconds is divided by 1000: the offer ends two
    // minutes from now.
    shop.SetIngameShopAllItem({{packForLevel, (now + 2 * minute) / 1000, 1}});
    RedPointMainUI::SetStatusForCall(MainUIType::IngameShop, true);
    // Raised last, so that listeners find the offer and its red point already set.
    ZOREvent::Raise(OnInitIngameshopUI{});
}

void Say(const char* name, const char* text, std::uint32_t vipLevel = 0) {
    // Lives on between calls, so every line gets a new number, starting at 1, even when the entry
    // is opened again.
    static std::uint32_t index = 0;
    const ChatItemData::ChatInfo info{
        .strRoleName = name, .nVIPLevel = vipLevel, .strContent = text, .nIndex = ++index};
    PlayerData::Of<PlayerChat>().AddChatMsg(0, ChatItemData(info), true);
}

void ShowChat() {
    // Nothing here clears the chat, so each opening adds these two lines once more.
    Say("Mira", "Good morning, everyone!");
    Say("Old Tom", "My wheat is ready at last.", 8);
    UIManager::OpenUI<UIChatEnter>();
}

const AtStart villageWindows([] {
    Gallery::Add(group, "Status bar", &Show<UIMainInfo>);
    Gallery::Add(group, "Help that is left", &Show<UIDailyResources>);
    Gallery::Add(group, "Village controls", &ShowControls);
    Gallery::Add(group, "Bar and tray", [] { UIManager::OpenUI<UISystemInfo>(); });
    Gallery::Add(group, "Card of a player", &ShowCard);
    Gallery::Add(group, "Beside the small map", [] { UIManager::OpenUI<UIMapInfo>(); });
    Gallery::Add(group, "Offers beside it", &ShowOffers);
    Gallery::Add(group, "Local map", [] { UIManager::OpenUI<UIMap>("Map/Village", 4.0f, true); });
    Gallery::Add(group, "Newest lines of the chat", &ShowChat);
    Gallery::Add(group, "By the sea", &Show<UIGuideFarm_T1>);
    Gallery::Add(group, "Greta's order", [] { UIManager::OpenUI("UIGuideFarm_T2"); });
});

}  // namespace
