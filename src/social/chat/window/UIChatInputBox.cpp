/*
 * Takes a text, a sticker or a shared place from the player, checks whether it may go out now, and
 * sends it as a chat line. `Init` has to come first, as it fills the waiting times;
 * `SwitchChannel` then takes over the window's channel and decides which boxes show. Typed texts
 * pass through `ReadMsg` and, like stickers, end in `Send`, while shared places have a `SendMsg`
 * that is told its channel. Both ways start a rest in `StartCD`; `Update` counts it down for all
 * the channels, but the display follows the shown one.
 */
#include "social/chat/window/UIChatInputBox.h"

#include <algorithm>

#include "data/GameDataManager.h"
#include "data/StringReader.h"
#include "data/resources/ResData.h"
#include "engine/core/time/Clock.h"
#include "engine/system/Unicode.h"
#include "engine/ui/controls/TextField.h"
#include "engine/ui/graphics/Text.h"
#include "player/PlayerData.h"
#include "player/PlayerProfile.h"
#include "player/guild/GuildData.h"
#include "social/chat/ChatMessages.h"
#include "social/chat/PlayerChat.h"
#include "social/chat/window/UIChat.h"
#include "social/chat/window/UIChatRequest.h"
#include "social/chat/window/UIChatSticker.h"
#include "ui/confirm/CheckItemCostUtility.h"
#include "ui/confirm/UIConfirmBox.h"
#include "ui/confirm/UIConfirmBoxPage.h"
#include "ui/dialog/UIPromptMessage.h"
#include "ui/look/TextUtil.h"

COMPONENT(UIChatInputBox);

namespace {

constexpr std::int32_t isBanned = 1810213, notSoFast = 1900028;

std::int32_t Variable(std::int32_t id) {
    return GameDataManager::GetVariableInteger(id, 0);
}

char32_t _OnValidateInput(const std::string&, int, char32_t addedChar) {
    return TextUtil::CheckCharAvaliable(addedChar);
}

}  // namespace

void UIChatInputBox::Bind(Binder& bind) {
    BIND_FIELDS(bind, GoBoxLock, GoBoxInput, InputTxt, TxtLock, TxtChannelName, TxtCDTime, ImgSend,
                BtnBroadcast, StickerPage, ChatRequest);
    BIND_HANDLERS(bind, BtnClick_SendMessage, BtnClick_SendBroadcast, BtnClick_OpenStickers,
                  BtnClick_CloseSticker);
}

void UIChatInputBox::Init() {
    constexpr std::int32_t far = 2000038, near = 2000039;
    InputTxt->filter = _OnValidateInput;
    // Enter on an empty field does nothing, while the send button goes on to `ReadMsg`, which
    // tells the player why nothing goes out.
    InputTxt->enter.Add({this, [this] {
                             if (!InputTxt->Value().empty()) SendMsg();
                         }});
    const auto ofAll = static_cast<float>(Variable(far)), ofFew = static_cast<float>(Variable(near));
    // Indexed by the number of the channel: 0 and 1 share one wait, 2 and 3 the other. With a wait
    // of 0 a channel doesn't rest at all.
    cdTime = {ofAll, ofAll, ofFew, ofFew};
    StickerPage->Init({this, &UIChatInputBox::Delegate_SendSticker});
    ChatRequest->Init();
}

void UIChatInputBox::AddMsg(const ChatItemData& itemData) {
    ChatRequest->AddChatMsg(itemData);
}

// Whether and where

void UIChatInputBox::SwitchChannel() {
    constexpr std::array<std::int32_t, channels> channelNames{1810206, 1810202, 1810203, 1810204};
    // The name, the locks and the rest go by this copy, so `CurChannel` has to be set before the
    // call. `Send` addresses the window's value but lets this one rest: the two must agree.
    curChannelType = UIChat::CurChannel;
    TxtChannelName->SetText(StringReader::GetString(channelNames.at(Channel())));
    ChatRequest->SetRequestLocation();
    SetInputState();
}

void UIChatInputBox::SetInputState() {
    constexpr std::int32_t neededLevel = 2000129, opensLater = 1810211;
    const bool isGuild = curChannelType == ChannelType::Guild;
    const bool isMember = PlayerData::Of<GuildData>().PlayerGuild.GuildID != 0;
    // Set before the locks, since `SetInputLock` can hide this button but doesn't bring it back.
    BtnBroadcast->SetActive(curChannelType == ChannelType::World);
    SetRequest(isGuild && isMember);
    GoBoxLock->SetActive(false);
    GoBoxInput->SetActive(!isGuild || isMember);  // the window says what is missing
    if (isGuild && !isMember) return;

    const std::int32_t level = Variable(neededLevel);
    // The level is looked at before the ban, so a player held back by both reads about the level.
    if (OwnLevel() < level) return SetInputLock(true, opensLater, level);
    const bool isSilent = PlayerData::Of<PlayerChat>().ForbiddenWords();
    SetInputLock(isSilent, isBanned, 0);
    if (!isSilent) SetInputCDState(IsCD());
}

void UIChatInputBox::SetRequest(bool show) {
    ChatRequest->SetActive(show);
}

void UIChatInputBox::SetInputLock(bool isLock, std::int32_t strId, std::int32_t lv) {
    GoBoxInput->SetActive(!isLock);
    GoBoxLock->SetActive(isLock);
    if (!isLock) return;
    BtnBroadcast->SetActive(false);
    TxtLock->SetText(StringReader::GetString(strId, lv));
}

// Resting

void UIChatInputBox::SetInputCDState(bool isCD) {
    TxtCDTime->object->SetActive(isCD);
    ImgSend->SetActive(!isCD);
}

// The channel given needn't be the one shown, so the display is set by `IsCD`, which looks at the
// shown one.
void UIChatInputBox::StartCD(ChannelType channelType) {
    const auto channel = static_cast<std::size_t>(channelType);
    startCdTime.at(channel) = Clock::Now();
    curCdTime.at(channel) = cdTime.at(channel);
    SetInputCDState(IsCD());
}

void UIChatInputBox::Update() {
    constexpr std::int32_t seconds = 1800000;
    // In the frame in which the last wait reaches 0 this test is already behind, so the display is
    // still switched back once. From the next frame on there is nothing to do.
    if (std::ranges::all_of(curCdTime, [](float left) { return left == 0; })) return;
    // Reckoned from the start of the rest and not frame by frame, so no rounding adds up. With a
    // wait of 10 begun at 100, a clock at 103.5 leaves 6.5, shown as 6; at 110.2 the -0.2 is
    // raised to 0, the value that the test above takes for the end.
    for (std::size_t i = 0; i < channels; ++i)
        if (curCdTime[i] > 0)
            curCdTime[i] = std::max(cdTime[i] - static_cast<float>(Clock::Now() - startCdTime[i]), 0.0f);
    SetInputCDState(IsCD());
    if (IsCD()) TxtCDTime->SetText(StringReader::GetString(seconds, static_cast<int>(curCdTime[Channel()])));
}

// Texts

bool UIChatInputBox::CutoutInputMsg(std::string& msg) {
    constexpr std::int32_t longest = 2000042;
    std::erase_if(msg, [](char c) { return c == '\r' || c == '\n'; });
    // Counted in code points, so that a cut can't fall between the UTF-8 bytes of one character.
    const std::u32string letters = Unicode::FromUtf8(msg);
    std::int32_t left = Variable(longest);
    for (std::size_t i = 0; i < letters.size(); ++i) {
        // ASCII takes 1 of the limit, other characters up to 0xffff take 2, those beyond take 4.
        // With a limit of 5, two Latin letters and two Chinese characters leave 4, 3, 1 and -1:
        // the cut falls before index 3 and the first three stay. What comes out at exactly 0 still
        // fits.
        left -= letters[i] < 128 ? 1 : letters[i] <= 0xffff ? 2 : 4;
        if (left >= 0) continue;
        msg = Unicode::ToUtf8({letters.data(), i});
        return true;
    }
    return false;
}

/// What the player has written; none when it can't be sent, of which they are told.
std::optional<std::string> UIChatInputBox::ReadMsg() {
    constexpr std::int32_t isEmpty = 1900027, isCut = 1900026;
    const bool isSilent = PlayerData::Of<PlayerChat>().ForbiddenWords();
    std::string msg = InputTxt->Value();
    // Done before the checks, so that a text of nothing but line breaks counts as empty. It
    // changes this copy; the field keeps what was written.
    const bool isTooLong = CutoutInputMsg(msg);
    // One reason is given at a time: the ban, then the rest, then the empty text. 0 stands for no
    // reason.
    if (UIPromptMessage::Refuse(isSilent ? isBanned : IsCD() ? notSoFast : msg.empty() ? isEmpty : 0))
        return std::nullopt;
    if (isTooLong) UIPromptMessage::CenterMsg(isCut);
    return msg;
}

void UIChatInputBox::Send(ChatMsgType type, const std::string& content, SenderType sender) {
    ZORProtocol::Chat_Q_SendChat(UIChat::CurChannel, ChatItemData::PackChatMsgContent(type, {&content, 1}),
                                 sender);
    StartCD(curChannelType);
}

void UIChatInputBox::SendMsg() {
    const auto msg = ReadMsg();
    if (!msg) return;
    Send(ChatMsgType::Text, *msg, SenderType::PERSONAL);
    InputTxt->SetValue("");
}

void UIChatInputBox::SendBroadcastMsg() {
    constexpr std::int32_t whatItCosts = 2000121, isMissing = 1800331, useThis = 1811303;
    // Both callbacks below hold a copy, so what goes out after the answer is the text as it was
    // read here, even if the field has changed since.
    const auto msg = ReadMsg();
    if (!msg) return;
    const ResData cost = ResData::NewItem(Variable(whatItCosts), 1, false);
    if (!cost) return UIPromptMessage::CenterMsg(isMissing);
    // Without the thing in stock the line goes out only if the check ends with `ContinueCost`;
    // with at least one the player just confirms its use.
    if (cost.playerOwneCount() < 1)
        return CheckItemCostUtility::Check(
            cost, true, false, {}, {this, [=, this](CheckItemCostUtility::CheckCostItemResult result) {
                                        using enum CheckItemCostUtility::CheckCostItemResult;
                                        if (result == ContinueCost) SendBroadCastMsg(*msg);
                                    }});
    UIConfirmBox::Show_CostItems({ConfirmBoxUI::IconItemData::CreateItem(cost, "")}, useThis, {},
                                 {this, [=, this](UIConfirmBoxPage& page) {
                                      page.closePage();
                                      SendBroadCastMsg(*msg);
                                  }});
}

void UIChatInputBox::SendBroadCastMsg(const std::string& msg) {
    Send(ChatMsgType::Text, msg, SenderType::PERSONAL_BROADCAST);
    InputTxt->SetValue("");
}

// Stickers

void UIChatInputBox::Delegate_SendSticker(std::int32_t stickerID) {
    // The ID travels as decimal text, 12 as "12", packed in the same way as a written line.
    if (!UIPromptMessage::Refuse(IsCD() ? notSoFast : 0))
        Send(ChatMsgType::Sticker, std::to_string(stickerID), SenderType::PERSONAL);
}
void UIChatInputBox::BtnClick_OpenStickers() {
    if (!UIPromptMessage::Refuse(IsCD() ? notSoFast : 0)) StickerPage->SetActive(true);
}
void UIChatInputBox::BtnClick_CloseSticker() {
    StickerPage->SetActive(false);
}

// Places

bool UIChatInputBox::SendMsg(ChannelType channelType, ChatMsgType msgType,
                             const std::vector<std::string>& valuse) {
    constexpr std::int32_t waitSoLong = 1900168;
    // Asked of the channel that the line is meant for; `IsCD` would answer for the shown one.
    const float left = curCdTime.at(static_cast<std::size_t>(channelType));
    if (left > 0) {
        UIPromptMessage::CenterMsg(StringReader::GetString(waitSoLong, static_cast<int>(left)));
        return false;
    }
    ZORProtocol::Chat_Q_SendChat(channelType, ChatItemData::PackChatMsgContent(msgType, valuse),
                                 SenderType::PERSONAL);
    StartCD(channelType);
    return true;
}
