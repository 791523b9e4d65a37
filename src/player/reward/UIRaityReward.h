#pragma once

#include <string>
#include <vector>

#include "ui/UIBase.h"

class Image;
class UIItemIcon;
struct Reward;

/// A place for one short notice of a rare thing. It goes by itself, or makes room upwards for the next one.
class UIRaityRewardItem : public Component {
public:
    enum class RaityStatus { Idle, Show, MoveStart, MoveEnd };
    RaityStatus Status() const { return _status; }

    /// Hidden and ready for its first notice.
    void initRaityItem(int index);
    void ShowItem(const Reward& rewardItem);
    /// Told once with its index when it has arrived.
    void StartMoveItem(Callback<void(int)> endMoveCallBack);

    void Bind(Binder& bind) override;

protected:
    void Update() override;

private:
    void MoveItem();
    void RemoveItem();

    float MOVE_SPEED = 200;  // a second
    float HIDE_TIME = 5, AFTER_REMOVE_HIDE_TIME = 3;
    Vector3 _startPosition{0, -40, 0}, _endPosition{0, 35, 0};

    Ref<UIItemIcon> ItemIcon;
    Ref<Image> RarityBackImg;
    Ref<UIRaityRewardItem> PreviousItem;  // the one that was shown before this one

    RaityStatus _status = RaityStatus::Idle;
    int _itemIndex = -1;
    float _countTime = 0;  // in its status
    Callback<void(int)> _endMoveCallBack;
};

/// Tells of each rare thing that the player gets, one after the other. They wait in `RareRewards`.
class UIRaityReward : public UIBase {
public:
    /// None outside of a village.
    static UIRaityReward* Instance() { return _instance; }

    /// The values of `Itemlist::ItemRarity`.
    enum class ItemRarityType { Normal, Rare, S_Rare, SS_Rare, U_Rare, SU_Rare, All };
    /// What lies behind such a thing; empty when there is nothing for it.
    std::string GetRarityImage(ItemRarityType typeInTable) const;

    void Bind(Binder& bind) override;

protected:
    void Init() override;
    void Update() override;

private:
    static constexpr float NEXT_REWARD_SHOW_QUEUE_TIME = 3;

    bool checkHasQueueInRun() const;
    void UpdateRewardToAction();
    void ShowNextRare();
    int GetPrevIndex() const;
    void OldRareMoveEndCallBack(int itemIndex);

    static inline Ref<UIRaityReward> _instance;

    std::vector<Ref<UIRaityRewardItem>> _raityRewards;
    std::vector<bool> _rewardShowFlags;  // for each: it has shown something and hasn't moved up since
    std::vector<std::string> rarityBackImgs;
    int _nextShowIndex = 0;
    float _refreshTime = 0;
};
