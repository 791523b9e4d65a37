#pragma once

#include <array>
#include <deque>

#include "social/chat/broadcast/BroadcastService.h"
#include "social/chat/items/BasePolymorphicPool.h"
#include "ui/UIBase.h"

class Animator;
class Text;

/// A line on the banner.
class UIBroadcastItem : public Component, public IPoolObj {
public:
    eBroadcastMsgType Type{};

    virtual void SetInfo(const BroadcastData& data) = 0;
    void OnCreate() override { object->SetActive(true); }
    void OnGet() override { object->SetActive(true); }
    void OnRecycle() override { object->SetActive(false); }

    void Bind(Binder& bind) override { BIND_FIELDS(bind, Type); }
};

class UIBroadcastText : public UIBroadcastItem {
public:
    void SetInfo(const BroadcastData& data) override;
    void Bind(Binder& bind) override;

private:
    Ref<Text> TextPlayerName, TextMsg;
};

class UIBroadcastVipItem : public UIBroadcastItem {
public:
    void SetInfo(const BroadcastData& data) override;
    void Bind(Binder& bind) override;

private:
    Ref<Text> TextPlayerName, TextVip;
};

/// The banner on which lines for everybody go by, one behind the other. It closes by itself.
class UIBroadcast : public UIBase {
public:
    void Bind(Binder& bind) override;

protected:
    void Init() override;
    void Del() override { Clear(); }
    void RegisterEvent() override { isEnding = false; }
    void Update() override;

private:
    void Play();
    void Stop();
    void AddItem();
    void RecycleFirst();
    void RecyclePool();
    void Clear();
    bool IsFirstItemPassed() const;
    bool HaveNext() const;

    // Its clips tell when they end
    void Callback_StartPlay() { AddItem(); }
    void Callback_StopPlay();

    Ref<UIRect> RTransItemParent;  // as wide as the banner
    Ref<Animator> animator;
    std::vector<Ref<UIBroadcastItem>> Templates;  // by `eBroadcastMsgType`
    std::array<BasePolymorphicPool<UIBroadcastItem>, 2> itemPools;
    std::deque<Ref<UIBroadcastItem>> showItemList;  // from the left

    float itemSpace = 60;    // between two of them
    float itemPadding = 10;  // beyond the right edge, where they begin
    float itemSpeed = 30;    // a second
    std::string startAnimName = "UIANI_Broadcast_open", stopAnimName = "UIANI_Broadcast_close";
    bool isEnding = false;  // nothing moves while it closes
};
