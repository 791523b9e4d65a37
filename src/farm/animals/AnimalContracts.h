#pragma once

#include <optional>
#include <vector>

#include "data/rows/ProductionRows.h"
#include "engine/core/Binder.h"
#include "engine/input/Pointer.h"
#include "ui/widgets/TeachMarkItemInterface.h"

class AutoRawImage;
class Image;
class Text;
class UIDragItem;

/// A contract in the window of an animal house: who would come, and what for.
class AnimalContractGrid : public Component, public TeachMarkItemInterface {
public:
    /// Key in `AnimalList`.
    std::int32_t GetPKey() const override { return idx; }
    /// Hidden without a row.
    void Show(const std::optional<AnimalList>& animal);

    void Bind(Binder& bind) override;

private:
    std::int32_t idx = -1;
    Ref<AutoRawImage> animalIcon, productIcon;
    Ref<Object> NumObj, lock;
    Ref<Text> animalContractCount;
    Ref<UIDragItem> drag;
};

/// Tells what a contract would bring, or from which level on it can be had, while a finger is on it.
class AnimalPointer : public Component, public TakesPointerDown, public TakesPointerExit {
public:
    std::optional<AnimalList> Data;
    Vector3 ShiftPos{0, 0, 0};  // from the contract to the tip

    void PointerDown(PointerEvent& event) override;
    void PointerExit(PointerEvent& event) override;
    void Bind(Binder& bind) override;
};

/// The place where a contract is dropped shines while it is over it.
class AnimalDropEffect : public Component, public TakesPointerEnter, public TakesPointerExit {
public:
    void PointerEnter(PointerEvent&) override;
    void PointerExit(PointerEvent&) override;
    void Bind(Binder& bind) override;

protected:
    void Enabled() override;

private:
    std::vector<Ref<Image>> DropZone;
};
