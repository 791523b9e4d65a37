#pragma once

#include <optional>
#include <string>

#include "build/DBSetManager.h"
#include "engine/core/Binder.h"
#include "engine/core/time/Timers.h"
#include "session/AskedOnce.h"

class Button;
class Picture;
class ScrollView;
class Slider;
class Text;
class UIDomainBlockUpgradeCropItem;

/// Describes a land block: what it is, what its next level costs and brings, and what the player can do with
/// it now. It is a part of the editor of the land, which has three of them.
class UIDBSetInfo : public Component {
public:
    /// Any key; nothing for 0.
    void Setup(std::int32_t pkey);
    /// The player has more now, or less.
    void Renew();
    void UpdateCropList();

    /// How a cost is written: coins, or how many of an item there are and are needed.
    static std::string GetItemCountText(std::int32_t type, std::int32_t cur, std::int32_t need);
    /// What the slider stands on moves while there is enough.
    static void SetSliderAnimator(Slider* slider, bool show);

    /// The next slot brings it: it has no price of its own.
    bool comesWithSlot = false;

    void Bind(Binder& bind) override;

private:
    void ShowShards();
    void ShowButtons(bool isPending);
    void ShowValues();
    void BtnClick_Buy() { Order(false); }
    void BtnClick_Upgrade() { Order(true); }
    void Order(bool isUpgrade);
    void BtnClick_Edit();
    void BtnClick_Buildings();

    Ref<Picture> _icon, _sizeIcon, _shardIcon, _upgradeIcon;
    Ref<Text> _name, _desc, _level, _shardCount, _info1, _infoAdd1, _info2, _infoAdd2, _upgradeNum;
    Ref<Slider> _shardProgress;
    Ref<Object> _upMark, _buttonEdit, _buttonUsed, _buttonDBBuildings, _editingShow, _offer;
    Ref<ScrollView> _cropList;
    Ref<UIDomainBlockUpgradeCropItem> _cropItem;
    Ref<Button> _buttonSummit, _buttonUpgrade;

    std::optional<DomainBlockList> _data;  // what is shown
    DBSetManager::CheckDomainBlockResult _resultData;
    DelayedCall _rentWatch;
    AskedOnce<> _order{3};  // its answer shows the land anew
};

/// What a level of the land brings: grey until the player has that level.
class UIDomainBlockUpgradeCropItem : public Component {
public:
    void Setup(std::string iconPath, std::int32_t level, std::int32_t curLevel, std::int32_t tipTitle,
               std::int32_t tipDesc, bool canUpLevel);
    /// A crop.
    void Setup(std::int32_t pkey, std::int32_t level, std::int32_t curLevel);
    void Bind(Binder& bind) override;

protected:
    void Start() override;

private:
    Ref<Picture> _image;
    Ref<Text> _textLevel;
    Ref<Object> _newMark;
    std::string _icon;
    std::int32_t _pkey = 0, _level = 0, _curLevel = 0, _tipTitle = 0, _tipDesc = 0;
    bool _canUpLevel = false;
};
