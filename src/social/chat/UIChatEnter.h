#pragma once

#include "protocol/enums/SocialEnums.h"
#include "ui/UIBase.h"
#include "ui/badges/RedPointBase.h"

class Animator;
class FlipPageFunc;
class FlipPageItem;
class UIChatEnterScrollItem;

/// The newest lines of the chat, on the main screen: a page for each channel, turned by dragging. A tap opens
/// the chat; folded away, the panel leaves a button behind.
class UIChatEnter : public UIBase {
public:
    /// None while it is hidden.
    static UIChatEnter* Instance() { return _instance && _instance->isShow() ? _instance.Get() : nullptr; }
    /// The page on show.
    static inline ChannelType CurPageIndex = ChannelType::World;

    void SetPage(ChannelType channelType);
    void SetPageActive(ChannelType channelType, bool active);

    void Bind(Binder& bind) override;

protected:
    void Init() override;
    void RegisterEvent() override;
    void Enabled() override;

private:
    void FitPages();
    void Cb_OnFlipPage(int index);
    void Cb_OnFlipPageSetActive(int index, bool active);
    void UpdateRedPoint(RedPointResults results);
    void BtnClick_OpenUIChat();
    void BtnClick_OnClickClose();
    void BtnClick_OnClickOpen();

    static inline Ref<UIChatEnter> _instance;

    // Of the button that folding leaves behind, and of the panel
    static constexpr const char *btnInAniClipName = "UIANI_BtnTalk_drop",
                                *btnOutAniClipName = "UIANI_BtnTalk_back",
                                *enterInAniClipName = "UIANI_Chat_GoDown",
                                *enterOutAniClipName = "UIANI_Chat_GoUp";

    // One for each channel, in their order
    std::vector<Ref<FlipPageItem>> FlipPageItems;
    std::vector<Ref<UIChatEnterScrollItem>> ChatItems;
    Ref<FlipPageFunc> FlipPage;

    Ref<Animator> ChatBtnAnimator, ChatEnterAnimator;
    bool isChatEnterOpen = true;
};
