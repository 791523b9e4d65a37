#pragma once

#include <optional>

#include "data/rows/ItemsRows.h"
#include "protocol/enums/PlayerEnums.h"

/// Using items. Keys are full.
namespace ItemUse {

/// When an item is used: as the player asks for it, or as soon as it comes, since it does nothing else.
enum class When { Asked, AtOnce };

/// What an item becomes when it is used. Each feature enters its own kinds:
///
///     const ItemUse::Kind clothes(eTransformType::Wardrobe, &WhyNotTake, ItemUse::When::AtOnce, &Take);
class Kind {
public:
    using Asks = std::int32_t (*)(const Itemlist& item);
    using Takes = void (*)(const Itemlist& item);

    /// What is in the way of using such an item now, without telling the player; when it is used; and what is
    /// done as soon as the server has let them, for kinds whose notice comes later or not at all.
    Kind(Protocol::eTransformType type, Asks whyNot, When when = When::Asked, Takes take = nullptr);

    /// Null for an item that nobody knows how to use.
    static const Kind* Of(const Itemlist& item);

    /// 0 for nothing, a text that the player can be told, or -1.
    std::int32_t WhyNot(const Itemlist& item) const { return _whyNot(item); }
    bool IsUsedAtOnce() const { return _when == When::AtOnce; }
    void Take(const Itemlist& item) const {
        if (_take) _take(item);
    }

private:
    Asks _whyNot;
    When _when;
    Takes _take;
};

/// The item, when the player has one and may use it now.
std::optional<Itemlist> CheckItemValid(std::int32_t itemKey);
/// Uses one. A pack that lets choose opens its window instead.
void UseStorage(std::int32_t itemKey);
/// The server has let the player use one.
void HandleUsed(const Itemlist& item);
/// Tells the player why not, where there is a text for it.
void ShowCanNotUseMsg(const Itemlist& item);

/// The player has so many of an item now: the server says so. Some items are used at once.
void ModifyStorageItem(std::int32_t itemKey, std::uint16_t count);
/// So many more, or fewer.
void ModifyStorageItem(std::int32_t itemKey, std::uint16_t count, bool take);
/// Uses an item that has just come, if it is of a kind that does nothing else.
void AutoTransFormItem(const Itemlist& item, std::int32_t count);

/// Whether a profession has a next level.
bool checkItemCanChangeProfessionExp(std::int32_t professionType);

}  // namespace ItemUse
