#pragma once

#include <cstdint>
#include <string>

#include "engine/core/Component.h"
#include "engine/input/Pointer.h"
#include "ui/tips/TipType.h"

/// Opens a tip beside its element when that is tapped. It sits on the element that takes the touch. What is
/// always the same is told by the window's file: `"TipOperate": { "tells": 1748041 }`.
class TipOperate : public Component, public TakesClick {
public:
    // What the tip tells, from the next tap on

    void UpdateTipItemData(TipType useTipType, std::int32_t showItemPKey);
    /// With a count of 0 or more the tip says how many the player has.
    void UpdateTipData(TipType useTipType, std::string title, std::string content,
                       std::int32_t hasCount = -1);
    void UpdateTipRewardData(TipType useTipType, std::int32_t rewardListId, std::string tipMsg);
    /// Moves the tip the next time only.
    void UpdateTipOffset(Vector3 offset) { _offset = offset; }

    /// Shows the data anew if the open tip is this one's: each frame, while the data changes.
    void UpdateTipDataForLoop();

    void Click(PointerEvent& event) override;
    void Bind(Binder& bind) override;

private:
    void ShowTip();

    std::int32_t tells = 0;  // a text
    TipType _tipType = TipType::None;
    std::int32_t _itemPKey = 0;
    std::string _title, _content;
    std::int32_t _hasCount = -1;
    Vector3 _offset{0, 0, 0};
    std::string _tipMsg;
    std::int32_t _rewardID = 0;
};
