#pragma once

#include "engine/core/Binder.h"
#include "engine/core/life/Callback.h"
#include "ui/widgets/TeachMarkItemInterface.h"

class FloatDragEvent;
class Picture;
class Text;
struct ProductList;

/// Something that a workshop can make. It is pulled up to where it is made; as long as the player's level is
/// too low, it only says so.
class slotProductBase : public Component, public TeachMarkItemInterface {
public:
    std::int32_t Pkey = 0;  // of `ProductList`
    std::int32_t GetPKey() const override { return Pkey; }

    void Show(const ProductList& product, bool isLocked);
    /// How many of it the player has.
    void ShowCount();
    /// Its picture is there already, or it has none. Otherwise `done` is told once, well or not.
    bool LoadIcon(Callback<void()> done);

    void Bind(Binder& bind) override;

protected:
    void Created() override;

private:
    Ref<Picture> _icon;
    Ref<Text> _count;
    Ref<Object> _lock;
    Ref<FloatDragEvent> _drag;
    bool _isLocked = false;
    std::int32_t _level = 0;    // from which on it can be made
    std::int32_t _product = 0;  // the thing
};
