#pragma once

#include <memory>
#include <vector>

#include "ui/UIBase.h"

class Animator;
class PlayerGalleonOrderData;
class PlayerGalleonOrderRequestItemData;
class UIGalleonOrder_CooldownInfo;
class UIGalleonOrder_RequestItem;
class UIGalleonOrder_RequestItemGroup;
class UIGalleonOrder_RewardInfo;
class UIGalleonOrder_Tip;
class UISoundEffectPlayer;

/// What the galleon asks for, in rows, and what the player gets for full ones; while it is away, what it will
/// ask for next:
///
///     UIGalleonOrder::OpenUi();
class UIGalleonOrder : public UIBase {
public:
    using Data = std::shared_ptr<PlayerGalleonOrderData>;
    using Cell = std::shared_ptr<PlayerGalleonOrderRequestItemData>;

    /// Opens when the data is up to date. Without any it is the player's.
    static void OpenUi(Data galleonData = nullptr);
    void Open(Data galleonData);
    bool Show(bool show, const Opening& open = nullptr) override;

    const Data& galleonData() const { return _galleonData; }
    /// Shows the order or the rest.
    void deployUi(bool withAnim);

    void showRequestTip(const UIGalleonOrder_RequestItem& view);
    /// What is missing can be bought on the spot.
    void payOneMission(const Cell& cell);
    void onClickBtn_close() { Close(); }

    void Bind(Binder& bind) override;

protected:
    void Init() override;
    void RegisterEvent() override;

private:
    void ShowCounts();
    void ShowDone(int row, int col, bool completeGroup);
    void FlyRewards(const PlayerGalleonOrderRequestItemData& cell) const;

    Data _galleonData;
    Ref<Animator> _mainAnim;
    std::vector<Ref<UIGalleonOrder_RequestItemGroup>> _rewquestItemGroups;
    Ref<UIGalleonOrder_CooldownInfo> _cooldownInfo;
    Ref<UIGalleonOrder_RewardInfo> _rewardInfo;
    Ref<UIGalleonOrder_Tip> _tip;
    Ref<Object> _mask;  // takes all touches while the pages change
    Ref<UISoundEffectPlayer> _sound_refresh, _sound_bucket;
};
