/*
 * Runs the chat window, which keeps the lines of one channel, oldest first, beside the list that
 * shows them by ID. SetChannel empties both, then Fill loads the newest page; dragging to the top
 * adds older lines that the client has, or asks the server. New lines from events count only when
 * they belong to the channel on show. Items fetch their lines from here by ID, so a line must be
 * held before its ID goes to the list.
 */
#include "social/chat/window/UIChat.h"

#include <algorithm>

#include "engine/core/Log.h"
#include "engine/ui/controls/Toggle.h"
#include "events/BigMapEvents.h"
#include "events/GuildEvents.h"
#include "events/PlayerEvents.h"
#include "events/RegEvent.h"
#include "events/SocialEvents.h"
#include "player/PlayerData.h"
#include "player/guild/GuildData.h"
#include "player/guild/GuildRequests.h"
#include "session/StateManager.h"
#include "social/chat/ChatMessages.h"
#include "social/chat/UIChatEnter.h"
#include "social/chat/items/UIChatItem.h"
#include "social/chat/window/UIChatInputBox.h"
#include "social/chat/window/UIChatPageBox.h"
#include "social/chat/window/UIChatScrollView.h"
#include "social/chat/window/UIChatSelectChannelBox.h"
#include "ui/UIManager.h"
#include "ui/badges/RedPointKinds.h"

COMPONENT(UIChat);

static PlayerChat& Chat() {
    return PlayerData::Of<PlayerChat>();
}

void UIChat::Bind(Binder& bind) {
    UIBase::Bind(bind);
    BIND_FIELDS(bind, TabToggles, GoRedPoints, ChatItems, ChatScroll, ChatInput, ChatPage,
                ChatSelectChannelBox, GoFullMask);
    BIND_HANDLERS(bind, SelectTab, BtnClick_Close);
}

void UIChat::Init() {
    _instance = this;
    ChatScroll->Init({this, &UIChat::Delegate_ChatScrollViewDragToTop});
    ChatInput->Init();
    for (std::size_t channel = 0; channel < GoRedPoints.size(); ++channel)
        RedPointChatTab::Light(static_cast<ChannelType>(channel), GoRedPoints[channel]);
}

void UIChat::Del() {
    Clear();
    ChatScroll->Release();
    // UIChatItem::OnRecycle reads instance(), so it is cleared only after the list has been
    // emptied and released.
    _instance = nullptr;
}

// Opening

void UIChat::RegisterEvent() {
    Listen(&UIChat::EventAddChatMsg);
    Listen(&UIChat::EventOnChatMsgClear);
    Listen<OnLevelChanged>(&UIChat::EventLvUpdate);
    Listen<OnJoinGuild>(&UIChat::EventOnJoinGuild);
    Listen<OnSuccessCreateGuild>(&UIChat::EventOnSuccessCreateGuild);
    Listen<OnSetForbiddenWords>(&UIChat::EventSetForbiddenWords);
    Listen<OnEnterVilliageOtherProcess>(&UIChat::EventCheckEnterAfterProcess);
    Listen(&UIChat::EventHelpDataUpdate);
    Listen<OnStorageItemModified>(&UIChat::EventStorageItemModified);
    AskForMembers();
    ShowChannel();
    ShowSelectChannelBox(false);
}

void UIChat::UnregisterEvent() {
    Chat().LookedAt.reset();
    Clear();
}

/// The menu of a player offers to invite them, unless they are members already.
void UIChat::AskForMembers() {
    const std::uint64_t guild = PlayerData::Of<GuildData>().PlayerGuild.GuildID;
    // The guild is remembered even when it is 0: going from 0 to 7 asks, 7 to 7 doesn't, 7 to 0
    // only remembers, and a later 7 asks again.
    if (std::exchange(_knownGuild, guild) != guild && guild != 0) ZORProtocol::Request_Q_GetMemberList();
}

/// The big map belongs to no village.
void UIChat::ShowChannel() {
    const bool isOnMap = StateManager::IsState<StateBigMap>();
    TabToggles.at(static_cast<std::size_t>(ChannelType::Villiage))->object->SetActive(!isOnMap);
    // The hidden tab can't stay chosen, so the world channel takes its place before SetChannel
    // loads the lines.
    if (isOnMap && CurChannel == ChannelType::Villiage) CurChannel = ChannelType::World;
    SetChannel(CurChannel);
    ChatInput->BtnClick_CloseSticker();
}

void UIChat::BtnClick_Close() {
    Close();
    if (UIChatEnter* ticker = UIChatEnter::Instance()) ticker->SetPage(CurChannel);
}

// Sharing a place

void UIChat::ShareCoordinate(const std::string& pointName, std::uint32_t pointNumber, std::int32_t x,
                             std::int32_t y) {
    std::vector<std::string> place{pointName, std::to_string(pointNumber), std::to_string(x),
                                   std::to_string(y)};
    // A window on show isn't opened again, so the channel and then the box are set up directly.
    if (!_instance || !_instance->isShow()) return UIManager::OpenUI<UIChat>(std::move(place));
    _instance->ShowChannel();
    _instance->Open(std::move(place));
}
// Set up at program start, so a place can be shared before the window was ever made.
static const RegEvent shares[] = {+[](const RequestShareCoordinate& place) {
    UIChat::ShareCoordinate(place.Name, place.MapId, place.X, place.Y);
}};

void UIChat::Open(std::vector<std::string> place) {
    if (place.empty()) return;
    ChatSelectChannelBox->Init(std::move(place));
    ShowSelectChannelBox(true);
}

void UIChat::ShowSelectChannelBox(bool show) {
    ChatSelectChannelBox->SetActive(show);
    GoFullMask->SetActive(show);
}

void UIChat::SelectChannelAndSendMsg(ChannelType type, const std::vector<std::string>& values) {
    if (values.empty()) return Log::Error("选择频道携带的消息参数为空!");
    // When the message isn't sent, the box stays open and the channel stays as it was.
    if (!ChatInput->SendMsg(type, ChatMsgType::Coordinate, values)) return;
    if (type != CurChannel) SetChannel(type);
    ShowSelectChannelBox(false);
}

// The channel

void UIChat::SelectTab(int channel) {
    SetChannel(ChannelType{channel});
}

void UIChat::SetChannel(ChannelType type) {
    // Fill reads CurChannel and adds to what is held, so the channel is set first and the old
    // lines go before it runs. Giving the same channel again is a full reload, which the guild
    // events use.
    CurChannel = type;
    Chat().LookedAt = type;
    for (std::size_t tab = 0; tab < TabToggles.size(); ++tab)
        TabToggles[tab]->SetValueQuietly(tab == static_cast<std::size_t>(type));
    RedPointChatItem::SetStatusForCall(type, false);
    Clear();
    ChatInput->SwitchChannel();
    ChatPage->SwitchChannel();
    Fill();
}

void UIChat::Clear() {
    for (const Line& line : CurChannelItemDataList)
        line->Reset();
    CurChannelItemDataList.clear();
    ChatScroll->Clear();
}

constexpr std::int32_t aPage = 20;  // lines

void UIChat::Fill() {
    const std::int32_t count = Chat().GetChatChannelMsgCount(CurChannel);
    std::vector<int> batch;
    // From the newest back: of 50 lines, 49 to 30; of 5, 4 to 0. push_front turns the order round,
    // so the deque runs from oldest to newest while the batch starts with the newest.
    for (std::int32_t i = count - 1; i >= std::max(count - aPage, 0); --i) {
        const Line line = Chat().GetChatChannelMsg(CurChannel, i);
        if (!line || !line->CheckItemDataValid()) continue;
        CurChannelItemDataList.push_front(line);
        batch.push_back(line->dataID);
        ChatInput->AddMsg(*line);
    }
    ChatScroll->AddMsgRange(batch);
}

/// One that isn't valid is held without a place in the list.
void UIChat::AddMsg(bool isNew, const Line& data) {
    isNew ? CurChannelItemDataList.push_back(data) : CurChannelItemDataList.push_front(data);
    if (!data->CheckItemDataValid()) return;
    ChatScroll->AddMsg(isNew, data->dataID);
    ChatInput->AddMsg(*data);
}

/// First come those that the client has already, then the server is asked.
void UIChat::Delegate_ChatScrollViewDragToTop() {
    if (Chat().InStateRequestHistroy.at(static_cast<std::size_t>(CurChannel))) return;
    const std::int32_t count = Chat().GetChatChannelMsgCount(CurChannel);
    // The place of the next older line: of 50 with 20 held it is 29, and the loop goes down to 10.
    const std::int32_t newest = count - static_cast<std::int32_t>(CurChannelItemDataList.size()) - 1;
    bool hasMore = false;
    for (std::int32_t place = newest; place > std::max(newest - aPage, -1); --place) {
        const Line line = Chat().GetChatChannelMsg(CurChannel, place);
        // Lines that Fill left out make the held count smaller: with 17 held of the newest 20, the
        // loop starts at 32, and 32 to 30 may be here already. Without this check they would be
        // added twice.
        if (!line || GetChatItemData(line->dataID)) continue;
        AddMsg(false, line);
        hasMore = true;
    }
    // With 12 lines in the client and some not yet held, the server is asked for 8. With 50 it is
    // asked for nothing as long as older ones turn up here, and for a full page of 20 once they
    // are used up.
    std::int32_t missing = aPage - count;
    if (newest < 0 || (missing < 1 && !hasMore)) missing = aPage;
    if (missing >= 1) ZORProtocol::Chat_Q_GetChatRecord(CurChannel, static_cast<std::uint32_t>(missing));
}

// Its lines

UIChat::Line UIChat::GetChatItemData(int msgID) const {
    const auto found =
        std::ranges::find(CurChannelItemDataList, msgID, [](const Line& line) { return line->dataID; });
    return found == CurChannelItemDataList.end() ? nullptr : *found;
}
void UIChat::UpdateItem(int dataID) {
    ChatScroll->UpdateMsg(dataID);
}
bool UIChat::LocateMsg(int msgID) {
    return ChatScroll->LocateMsg(msgID);
}
void UIChat::TranslateItem(int dataID) {
    const Line line = GetChatItemData(dataID);
    if (!line) return;
    line->boolValue = true;
    line->stringValue1 += " !translate!";
    ChatScroll->TranslateMsg(dataID);
}

// What happens meanwhile

void UIChat::EventAddChatMsg(const OnAddChatMsg& said) {
    if (said.Channel != CurChannel) return;
    // The line is read back from the player's chat, where a new one is taken to stand last and an
    // older one at 0.
    const std::int32_t place = said.IsNew ? Chat().GetChatChannelMsgCount(CurChannel) - 1 : 0;
    AddMsg(said.IsNew, Chat().GetChatChannelMsg(CurChannel, place));
}

void UIChat::EventOnChatMsgClear(const OnClearChatChannelMsg& cleared) {
    if (cleared.channelType != CurChannel) return;
    Clear();
    // The guild's channel is loaded afresh at once; another channel stays empty until lines come
    // or it is chosen again.
    if (CurChannel == ChannelType::Guild) SetChannel(CurChannel);
}

void UIChat::EventLvUpdate() {
    ChatInput->SetInputState();
}

void UIChat::EventOnJoinGuild() {
    AskForMembers();
    if (CurChannel == ChannelType::Guild) SetChannel(CurChannel);
}

void UIChat::EventHelpDataUpdate(const OnHelpDataUpdate& update) {
    const auto found = std::ranges::find_if(CurChannelItemDataList, [&](const Line& line) {
        return line->DataEquals(ChatMsgType::Help_Crops, static_cast<std::int32_t>(update.helpID));
    });
    // At most one line is refreshed, the first that carries this help's ID.
    if (found != CurChannelItemDataList.end()) UpdateItem((*found)->dataID);
}

/// Each request says how many of the thing the player has, to give.
void UIChat::EventStorageItemModified() {
    for (const Line& line : CurChannelItemDataList)
        if (line->msgType == ChatMsgType::Help_Crops) UpdateItem(line->dataID);
}
