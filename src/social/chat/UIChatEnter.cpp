/*
 * Runs the chat panel of the main screen: its pages, their marks and badges, and its folding. A
 * channel's number is also the index of its page and its mark, so `ChatItems` and `FlipPageItems`
 * must keep the order of the channels. Turning a page ends in `Cb_OnFlipPage`, which sets
 * `CurPageIndex`; the pages read it to know whether to refresh, and the chat opens on that
 * channel.
 */
#include "social/chat/UIChatEnter.h"

#include "engine/motion/Animator.h"
#include "engine/ui/UIRect.h"
#include "session/StateManager.h"
#include "social/chat/UIChatEnterScrollItem.h"
#include "social/chat/window/UIChat.h"
#include "ui/UIManager.h"
#include "ui/badges/RedPointKinds.h"
#include "ui/lists/FlipPageFunc.h"

COMPONENT(UIChatEnter);

void UIChatEnter::Bind(Binder& bind) {
    UIBase::Bind(bind);
    BIND_FIELDS(bind, FlipPage, FlipPageItems, ChatItems, ChatBtnAnimator, ChatEnterAnimator);
    BIND_HANDLERS(bind, BtnClick_OpenUIChat, BtnClick_OnClickClose, BtnClick_OnClickOpen);
}

void UIChatEnter::Init() {
    _instance = this;
    // The callbacks are set before `FlipPage->Init()`, so that a page it reports while starting
    // isn't missed.
    FlipPage->OnPageFlipCallback = {this, &UIChatEnter::Cb_OnFlipPage};
    FlipPage->OnPageSetActiveCallback = {this, &UIChatEnter::Cb_OnFlipPageSetActive};
    FlipPage->Init();
    FlipPage->object->Rect()->sizeChanged.Add({this, &UIChatEnter::FitPages});
    for (const UIChatEnterScrollItem* page : ChatItems)
        RedPointChatTab::AddItemCallBack(page->ChatTab, {this, &UIChatEnter::UpdateRedPoint}, true);
}

/// The big map belongs to no village.
void UIChatEnter::RegisterEvent() {
    // Set both ways, so that a page hidden on the big map comes back elsewhere.
    SetPageActive(ChannelType::Villiage, !StateManager::IsState<StateBigMap>());
}

// Pages

/// The panel is wider on wide screens, and a page fills it.
void UIChatEnter::FitPages() {
    for (const UIChatEnterScrollItem* page : ChatItems)
        page->object->Rect()->SetSize(FlipPage->object->Rect()->Size());
}

void UIChatEnter::SetPage(ChannelType channelType) {
    FlipPage->SetPage(static_cast<int>(channelType));
}

// The page's object and the flip control must agree, so both are told. A channel without a page
// makes `at` throw.
void UIChatEnter::SetPageActive(ChannelType channelType, bool active) {
    const auto index = static_cast<int>(channelType);
    ChatItems.at(index)->object->SetActive(active);
    FlipPage->SetPageActive(index, active);
}

void UIChatEnter::Cb_OnFlipPage(int index) {
    CurPageIndex = ChannelType{index};
    // One pass lights the new mark and puts out the old one: index 2 of four gives false, false,
    // true, false.
    for (int page = 0; FlipPageItem * item : FlipPageItems)
        item->SetHighlight(page++ == index);
}

void UIChatEnter::Cb_OnFlipPageSetActive(int index, bool active) {
    FlipPageItems.at(index)->SetActive(active);
}

// The key of the badge is taken as the channel's number, and so as the index of its mark.
void UIChatEnter::UpdateRedPoint(RedPointResults results) {
    FlipPageItems.at(results[RedPointSlot::Key])->SetRedPoint(results[RedPointSlot::Shown]);
}

void UIChatEnter::BtnClick_OpenUIChat() {
    // Must come before the opening: `UIChat` copies `CurChannel` into `LookedAt` when it registers
    // its events.
    UIChat::CurChannel = CurPageIndex;
    UIManager::OpenUI<UIChat>();
}

// Folding

/// Its object is shown, by itself or with its layer: what lies there slides in again.
void UIChatEnter::Enabled() {
    Animator& shown = isChatEnterOpen ? *ChatEnterAnimator : *ChatBtnAnimator;
    shown.Play(isChatEnterOpen ? enterInAniClipName : btnInAniClipName);
    // A step of no time, so the clip is still at its start.
    shown.Advance(0);
}

void UIChatEnter::BtnClick_OnClickClose() {
    // `Enabled` reads this flag later to choose between the button and the panel.
    isChatEnterOpen = false;
    ChatBtnAnimator->Play(btnInAniClipName);
    ChatEnterAnimator->Play(enterOutAniClipName);
}

void UIChatEnter::BtnClick_OnClickOpen() {
    isChatEnterOpen = true;
    ChatBtnAnimator->Play(btnOutAniClipName);
    ChatEnterAnimator->Play(enterInAniClipName);
}
