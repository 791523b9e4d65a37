#pragma once

#include "protocol/enums/PlayerEnums.h"

struct Itemlist;
namespace ConfirmBoxUI {
struct IconItemData;
}

/// Items that rent something, of which the player can have only one: using another ends the first. Each
/// feature enters its own kinds, and says there what the player would lose:
///
///     const RentItem clothes(eTransformType::RentWardrobe, &RentCloth);
class RentItem {
public:
    using Uses = void (*)(const Itemlist& item);

    /// `use` ends with `ItemUse::UseStorage`, `AskToReplace`, or neither.
    RentItem(Protocol::eTransformType type, Uses use);

    /// Uses one of any item that the player may use now.
    static void Use(const Itemlist& item);
    /// Uses it when the player agrees to lose what the icon shows.
    static void AskToReplace(const ConfirmBoxUI::IconItemData& replaced, const Itemlist& item);
};
