#pragma once

#include <array>
#include <memory>
#include <optional>
#include <string>

#include "engine/core/Binder.h"
#include "engine/core/Panel.h"
#include "social/chat/ChatItemData.h"

class Text;

/// One line of the ticker: who, and as much as fits of what.
class UIChatEnterMsgItem : public Component {
public:
    /// Without a name the text stands alone.
    void updateMsg(const std::string& roleName, std::uint32_t vipLv, const std::string& txt);
    void Bind(Binder& bind) override;

private:
    Ref<Object> ImageVipLv;
    Ref<Text> TxtRoleName, TextVipLv, TextColon, TxtMessage;
};

/// A page of the ticker: the two newest lines of a channel. It follows them while it is the page on show.
class UIChatEnterScrollItem : public Panel {
public:
    ChannelType ChatTab = ChannelType::World;

    void Bind(Binder& bind) override;

protected:
    void Shown() override;

private:
    using Line = std::shared_ptr<const ChatItemData>;

    void ShowNewest();
    int GetLastValidMsg();
    static void ShowMessage(const ChatItemData& infoData, UIChatEnterMsgItem& view);
    static std::string GetRealShowMsg(ChatMsgType type, const std::string& msg);

    std::vector<Ref<UIChatEnterMsgItem>> MessageList;  // the older one first
    Ref<Object> NoNews;                                // stands there until the first line comes
    static constexpr std::size_t RELATION_MESSAGE_COUNT = 2;
    std::array<Line, RELATION_MESSAGE_COUNT> lastValidChatItemDataArray;  // the same; what isn't found stays
    std::optional<std::int32_t> _lastMsgId;                               // the newest on show
};
