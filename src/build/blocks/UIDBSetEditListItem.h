#pragma once

#include "data/rows/BuildingsRows.h"
#include "engine/core/Binder.h"
#include "engine/input/Pointer.h"
#include "ui/widgets/TeachMarkItemInterface.h"

class Graphic;
class Picture;
class Text;

/// A card of the editor's own list: land that the player has. A tap describes it; what lies nowhere can be
/// dragged onto the grid.
class UIDBSetEditListItem : public Component, public TeachMarkItemInterface {
public:
    /// `rentRemain` in milliseconds; 0 when it isn't rented.
    void Setup(const DomainBlockList& row, bool used, std::uint64_t rentRemain);
    /// Whether the player can improve it now.
    void ShowMarks();
    /// Null for no card.
    static void SetFocus(UIDBSetEditListItem* card);
    std::int32_t GetPKey() const override { return _pkey; }

    void Bind(Binder& bind) override;

private:
    void Press();
    void Drag(PointerEvent& event);

    static inline Ref<UIDBSetEditListItem> _focus;

    Ref<Picture> _icon, _typeIcon;
    Ref<Text> _name, _level, _rentTimeText;
    Ref<Object> _usedMark, _upgradeMark, _levelMark, _focusMark, _rentRoot;
    Ref<Graphic> _bg;
    std::int32_t _pkey = 0;
    bool _isRented = false;
};
