#pragma once

#include <optional>
#include <vector>

#include "data/resources/RowGroups.h"
#include "data/rows/BuildingsRows.h"
#include "engine/core/Binder.h"
#include "ui/look/CloneList.h"
#include "ui/widgets/TeachMarkItemInterface.h"

class AutoRawImage;
class Text;
class Tween;
class UIConsumeItem;

/// One kind of building in the build window's list. Its back tells more of it; its button begins to build it.
/// Whoever makes it sets the first fields before its start.
class UIBuildingCard : public Component, public TeachMarkItemInterface {
public:
    enum class Type { Build, Storage };

    BuildingListList _ConstData;
    std::optional<BuildingListCombine> _CombineData;  // it is made of others
    std::int32_t _HaveCount = 0, _LimitCount = 0;     // limit 0: none
    std::int32_t _NextLevel = 0;                      // from which on there may be more; 0: none
    std::int32_t _DomainBlockGroup = 0;               // land that it needs; 0: none
    std::int32_t _HaveDomainBlock = 0;                // how much of that the player has

    std::int32_t GetPKey() const override { return _ConstData.Pkey; }
    void UpdateRedPoint(std::int32_t pkey, bool forceClose);
    /// Turns it over.
    void PlayRotate();

    void Bind(Binder& bind) override;

protected:
    void Created() override;
    void Start() override { UpdateData(); }

private:
    void UpdateData();
    void ShowCosts();
    void ShowWhetherEnough() const;
    std::string WhatUnlocks() const;
    void FlipEnd();
    void Submit();
    std::optional<ItemCount> WhatIsMissing() const;
    void TellMissing(const ItemCount& cost) const;

    Type _Type = Type::Build;
    bool _isLocked = false;  // it can't be built now

    Ref<Tween> _tweenRot;  // the card's own: its end is the flip's
    std::vector<Ref<Tween>> _tweenAll;
    bool _playForward = true, _playing = false;

    Ref<Text> _textTitle, _textTitleB, _textDesc, _textCount, _textStorageCount, _textNextLevel, _timeText,
        _decoValue, _submitText;
    Ref<AutoRawImage> _imageIcon;
    Ref<Object> _textCombineStatusYes, _textCombineStatusNo, _btnRotateF, _btnSubmit, _gridResource,
        _timeRoot, CardRedPoint;
    CloneList<UIConsumeItem> _itemResource;
};
