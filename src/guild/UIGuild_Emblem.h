#pragma once

#include <cstdint>
#include <vector>

#include "engine/input/Pointer.h"
#include "ui/UIBase.h"
#include "ui/lists/LongList.h"

class Picture;
class ScrollView;
class Text;
class UISoundEffectPlayer;
struct OnSuccessChangeEmblem;

/// For whom an emblem is chosen: a new guild, for nothing, or the player's own.
enum class OpenUISource { None, UIGuild_Create, UIGuild_Setting };

/// A back or a front that can be chosen.
class EmblemScrollItem : public Component, public TakesClick {
public:
    void UpdateEmblem(std::int32_t emblemPKey, bool isSelect);
    void SetClickEvent(Callback<void(std::int32_t emblemPKey)> clicked) { clickAction = std::move(clicked); }

    void Click(PointerEvent&) override;
    void Bind(Binder& bind) override;

private:
    Ref<Picture> EmblemIcon;
    Ref<Object> SelectObj;
    Ref<UISoundEffectPlayer> SEPlayer;
    std::int32_t _emblemPKey = 0;
    Callback<void(std::int32_t)> clickAction;
};

/// An emblem is a front on a back. Each is a full key of `GuildEmblem`.
class UIGuild_Emblem : public UIBase {
public:
    void Open(OpenUISource source, std::int32_t back, std::int32_t front);
    /// Not without an emblem to begin with.
    bool Show(bool show, const Opening& open = nullptr) override {
        return UIBase::Show(show && open != nullptr, open);
    }

    void Bind(Binder& bind) override;

protected:
    void Init() override;
    void RegisterEvent() override;

private:
    enum EmblemType { Front, Back };
    struct Emblem {
        std::int32_t back = 0, front = 0;
        friend bool operator==(const Emblem&, const Emblem&) = default;
    };

    void OnFrontUpdated(EmblemScrollItem& entry, const std::int32_t& key);
    void OnBackUpdated(EmblemScrollItem& entry, const std::int32_t& key);
    void OnFrontClicked(std::int32_t key) { Choose({_select.back, key}); }
    void OnBackClicked(std::int32_t key) { Choose({key, _select.front}); }
    void Choose(Emblem emblem);

    void BtnClick_Close() { Close(); }
    void HandleSuccessChangeEmblem() { Close(); }
    void BtnClick_RandomEmblem();
    void BtnClick_Confirm();
    void ChangeGuildsEmblem();

    Ref<Picture> EmblemBack, EmblemFront;
    // By `EmblemType`
    std::vector<Ref<ScrollView>> ScrollRects;
    std::vector<LongList<EmblemScrollItem, std::int32_t>> EmblemScrolls;
    Ref<Object> EmblemItemObj;              // the sample of both
    Ref<Object> ConfirmBtnObj, CostBtnObj;  // without and with a price
    Ref<Text> CostText;

    OpenUISource _openSource = OpenUISource::None;
    std::int32_t _costMoney = -1;
    Emblem _old, _select;
};
