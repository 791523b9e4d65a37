#pragma once

#include "data/rows/BuildingsRows.h"
#include "engine/core/Binder.h"

class Graphic;
class Picture;
class Slider;
class Text;

/// A line of the list of land.
class UIDBSetAllListItem : public Component {
public:
    /// `rentRemainTime` in milliseconds; 0 when it isn't rented.
    void Setup(const DomainBlockList& row, std::uint64_t rentRemainTime);
    /// How many pieces of it the player has now.
    void ShowShards();
    void SetFocus();
    static std::int32_t GetFocusPkey();
    /// The group that had the focus last; 0 for none.
    static inline std::int32_t _focusGroup = 0;

    /// Counts down in the text until the time is over; without a time `root` is hidden.
    static void SetRentRemainTime(std::uint64_t time, Object* root, Text* text,
                                  const Callback<void()>& onEnd = {});

    void Bind(Binder& bind) override;

private:
    static inline Ref<UIDBSetAllListItem> _focus;

    Ref<Picture> _icon, _shardIcon;
    Ref<Text> _name, _level, _shardCount, _rentTimeText;
    Ref<Slider> _shardProgress;
    Ref<Object> _upMark, _focusMark, _usedMark, _rentRoot;
    Ref<Graphic> _bg;
    std::int32_t _pkey = 0, _group = 0;
    bool _isRented = false, _isHighest = false;
};

/// Land that lies in the village is drawn a little darker.
void TintUsed(Graphic& background, Graphic& icon, bool isUsed);
