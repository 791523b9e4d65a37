// The chat with a line of each kind, also of the one that nobody sends: help with an order.

#include "engine/core/AtStart.h"
#include "gallery/Gallery.h"
#include "player/PlayerData.h"
#include "player/PlayerProfile.h"
#include "player/guild/GuildData.h"
#include "player/guild/GuildHelp.h"
#include "session/TimeComponent.h"
#include "social/chat/PlayerChat.h"
#include "social/chat/broadcast/BroadcastService.h"
#include "social/chat/window/UIChat.h"
#include "ui/UIManager.h"

namespace {

constexpr const char* group = "Social";

// Every line of these entries but the shared place passes through here. The player's id decides
// who speaks: OwnId() gives Kim at level 5, another id gives the stranger at level 100.
void Say(ChannelType channel, std::uint32_t player, const std::string& content,
         SenderType sender = SenderType::PERSONAL) {
    // Counts on across all channels and clicks, so each line gets an index of its own; the first
    // is 1.
    static std::uint32_t index = 0;
    const bool isOwn = player == OwnId();
    const ChatItemData::ChatInfo line{.nChannelType = channel,
                                      .nSenderType = sender,
                                      .nPlayerId = player,
                                      .strRoleName = isOwn ? "Kim" : "Whistling Mushroom of Wobbly",
                                      .nLevel = isOwn ? 5u : 100u,
                                      .nVIPLevel = isOwn ? 0u : 12u,
                                      .nThatTime = TimeComponent::GetServerTime(),
                                      .strContent = content,
                                      .nIndex = ++index,
                                      .PKeyProfile = isOwn ? 11 : 14};
    PlayerData::Of<PlayerChat>().AddChatMsg(static_cast<std::int32_t>(channel), ChatItemData(line), true);
}

void AskForHelp(std::uint32_t id, std::uint32_t player) {
    GuildHelpItemData::GuildHelpData help{id, player, 15002001};
    help.ItemCount = 6;
    // Tells how many places of DonateList are filled, so it has to grow with each one added below.
    help.DonateListCount = 1;
    help.DonateList[0] = {3, 2};
    // One hour from now, in milliseconds.
    help.EndTime = TimeComponent::GetServerTime() + 3'600'000;
    PlayerData::Of<GuildHelp>().AddHelpData(GuildHelpItemData(help));
    // The line carries just the id, as in [Type]5[Msg]1[Split] for id 1. The record with that id
    // is added first, so it is already there when the line arrives.
    Say(ChannelType::Guild, player, "[Type]5[Msg]" + std::to_string(id) + "[Split]");
}

void ShowChannel(ChannelType channel) {
    PlayerData::Of<PlayerProfile>().data.Level = 5;
    // Set before opening, so that the window finds its channel already chosen.
    UIChat::CurChannel = channel;
    UIManager::OpenUI<UIChat>();
}

void ShowTalk() {
    constexpr std::uint32_t somebody = 77;
    const std::uint32_t self = OwnId();
    using enum ChannelType;
    // Without this, each click would add the same five lines again.
    PlayerData::Of<PlayerChat>().ClearChannelChatMsg(World);
    Say(World, somebody, "[Type]6[Msg]");
    Say(World, 0, "Tomorrow the mill stands still. It has earned that.", SenderType::SYSTEM);
    Say(World, somebody, "[Type]2[Msg]208");
    Say(World, self, "A hen, a cow and a cabbage walk into my kitchen. I have to go now, I think.");
    Say(World, somebody, "[Type]1[Msg]你先把胡蘿蔔藏起來！");
    ShowChannel(World);
}

void ShowRequests() {
    constexpr std::uint32_t somebody = 77;
    const std::uint32_t self = OwnId();
    using enum ChannelType;
    PlayerData::Of<GuildData>().PlayerGuild.SetGuildID(1);
    PlayerData::Of<PlayerChat>().ClearChannelChatMsg(Guild);
    // Numbers in the text count from 1: 400 and 330 mean the station that the big map has at
    // GridAt(399, 329).
    Say(Guild, self, "[Type]3[Msg]The Two Wheels[Split]1[Split]400[Split]330[Split]");
    Say(Guild, somebody, "[Type]4[Msg]Twelve carrots for Anna[Split]3[Split]5[Split]");
    AskForHelp(1, self);
    AskForHelp(2, somebody);
    ShowChannel(Guild);
}

void ShowBanner() {
    // Has to run before the lines are said, so that the service is ready for them. No window is
    // opened here; the sender types mark the lines as broadcasts.
    BroadcastService::Init();
    Say(ChannelType::World, 77, "[Type]1[Msg]The long table is laid. Bring a chair!",
        SenderType::PERSONAL_BROADCAST);
    Say(ChannelType::World, 77, "[Type]6[Msg]", SenderType::SYSTEM_BROADCAST);
}

const AtStart chatWindows([] {
    Gallery::Add(group, "Chat", &ShowTalk);
    Gallery::Add(group, "Chat of a guild", &ShowRequests);
    Gallery::Add(group, "Sharing a place", [] { UIChat::ShareCoordinate("Apple market", 1, 430, 392); });
    Gallery::Add(group, "Banner", &ShowBanner);
});

}  // namespace
