#pragma once

#include <array>
#include <optional>
#include <string>
#include <vector>

#include "engine/core/Binder.h"
#include "protocol/records/social/ChatRecords.h"
#include "social/chat/ChatItemData.h"

class Text;
class TextField;
class UIChatRequest;
class UIChatSticker;

/// Where the player writes: texts, stickers, lines for everybody's screen. Each channel has to rest after a
/// line. In the guild's channel it also has the requests for things.
class UIChatInputBox : public Component {
public:
    void Init();
    /// The window shows another channel.
    void SwitchChannel();
    /// Whether the player may write here: their guild, their level or a ban may be in the way.
    void SetInputState();
    void AddMsg(const ChatItemData& itemData);

    /// Says what the player has written, or tells them why it can't be said.
    void SendMsg();
    /// The same for everybody's screen, which uses up a thing.
    void SendBroadcastMsg();
    /// Says something in any channel. False while that one rests, of which the player is told.
    bool SendMsg(ChannelType channelType, ChatMsgType msgType, const std::vector<std::string>& valuse);
    void BtnClick_CloseSticker();

    /// Takes out line breaks, and cuts what is too long: then it is true.
    static bool CutoutInputMsg(std::string& msg);

    void Bind(Binder& bind) override;

protected:
    void Update() override;

private:
    static constexpr std::size_t channels = 4;

    void SetInputLock(bool isLock, std::int32_t strId, std::int32_t lv);
    void SetInputCDState(bool isCD);
    void SetRequest(bool show);

    bool IsCD() const { return curCdTime.at(Channel()) > 0; }
    void StartCD(ChannelType channelType);
    std::size_t Channel() const { return static_cast<std::size_t>(curChannelType); }

    std::optional<std::string> ReadMsg();
    void BtnClick_SendMessage() { SendMsg(); }
    void BtnClick_SendBroadcast() { SendBroadcastMsg(); }
    void SendBroadCastMsg(const std::string& msg);
    void Send(ChatMsgType type, const std::string& content, SenderType sender);
    void Delegate_SendSticker(std::int32_t stickerID);
    void BtnClick_OpenStickers();

    Ref<Object> GoBoxLock, GoBoxInput, ImgSend, BtnBroadcast;
    Ref<Text> TxtLock, TxtChannelName, TxtCDTime;
    Ref<TextField> InputTxt;
    Ref<UIChatSticker> StickerPage;
    Ref<UIChatRequest> ChatRequest;

    ChannelType curChannelType = ChannelType::World;
    // By channel, in seconds of real time. They end with the window.
    std::array<float, channels> cdTime{};
    std::array<double, channels> startCdTime{};
    std::array<float, channels> curCdTime{};  // left; 0: it doesn't rest
};
