/*
 * Turns broadcast events into queued lines and opens the banner, which takes them from the front
 * one at a time, so they appear in the order they came. The queue lives here and not in the
 * banner, so lines that come while it closes aren't lost. Another account empties it.
 */
#include "social/chat/broadcast/BroadcastService.h"

#include "events/SessionEvents.h"
#include "events/SocialEvents.h"
#include "events/ZOREvent.h"
#include "social/chat/ChatItemData.h"
#include "social/chat/broadcast/UIBroadcast.h"
#include "ui/UIManager.h"

void BroadcastService::Init() {
    if (!_instance) _instance = new BroadcastService;
}

BroadcastService::BroadcastService() {
    ZOREvent::Register<OnAddBroadcast>(this, &BroadcastService::EventAddBroadcast);
    ZOREvent::Register<OnAnotherAccount>(this, [this] { dataQueue.clear(); });
}

void BroadcastService::EventAddBroadcast(const OnAddBroadcast& eventData) {
    const ChatItemData& line = *eventData.chatInfoData;
    BroadcastData data{.playerName = line.data().strRoleName};
    if (line.msgType == ChatMsgType::VipInform) {
        data.type = eBroadcastMsgType::Vip;
        data.vipLv = line.data().nVIPLevel;
    } else {
        data.msg = ChatItemData::UnPackChatMsgContent(line.data().strContent).realMsg;
    }
    // Queued before the banner opens, so that it finds the line.
    dataQueue.push_back(std::move(data));
    UIManager::OpenUI<UIBroadcast>();
}

std::optional<BroadcastData> BroadcastService::GetData() {
    if (dataQueue.empty()) return std::nullopt;
    BroadcastData data = std::move(dataQueue.front());
    dataQueue.pop_front();
    return data;
}
