#pragma once

#include <algorithm>
#include <utility>
#include <vector>

#include "ui/lists/InfiniteScrollBase.h"

/// A long list with its entries. A handful of items shows them: copies of one hidden sample whose component
/// is an `Item`. As a bound field it takes the list of its name:
///
///     LongList<UIExchangeItem, ExchangeList> exchanges;
///
///     exchanges.SetUp(this, sample, &UIExchange::ShowRow);
///     exchanges.Show(rows);
template <class Item, class Entry>
class LongList {
public:
    /// Once; `show` fills an item with its entry.
    template <class Owner>
    void SetUp(Owner* owner, Object* sample, void (Owner::*show)(Item& item, const Entry& entry)) {
        const auto fill = [this, owner, show](int index, Object& item) {
            const bool isThere = index >= 0 && index < std::ssize(_entries);
            item.SetActive(isThere);
            if (isThere) (owner->*show)(ItemOf<Item>(item), _entries[static_cast<std::size_t>(index)]);
        };
        _scroll->Initial({owner, fill}, 0, sample);
    }

    /// These from now on, beginning with the first.
    void Show(std::vector<Entry> entries) {
        Take(std::move(entries));
        _scroll->ResetToBegining();
    }
    /// These from now on, from where it stands.
    void Change(std::vector<Entry> entries) {
        Take(std::move(entries));
        _scroll->Refresh();
    }
    /// So that this entry's line is the first.
    void JumpTo(int index) { _scroll->JumpToData(index); }
    /// What is shown of the entries has changed.
    void Refresh() { _scroll->Refresh(); }

    const std::vector<Entry>& Entries() const { return _entries; }
    /// Whether it shows the same ones, told apart by `id`, in whatever order.
    template <class Id>
    bool Has(const std::vector<Entry>& entries, Id id) const {
        return std::ranges::is_permutation(_entries, entries, {}, id, id);
    }

private:
    friend struct FieldTraits<LongList>;

    void Take(std::vector<Entry> entries) {
        _entries = std::move(entries);
        _scroll->SetContentSize(static_cast<int>(_entries.size()));
    }

    Ref<InfiniteScrollBase> _scroll;
    std::vector<Entry> _entries;
};

template <class Item, class Entry>
struct FieldTraits<LongList<Item, Entry>> {
    using List = LongList<Item, Entry>;
    using Scroll = FieldTraits<Ref<InfiniteScrollBase>>;
    static constexpr bool isLink = true;
    static constexpr std::string_view Kind() { return Scroll::Kind(); }

    static bool Link(List& field, Object& node) { return Scroll::Link(field._scroll, node); }
    static void Read(List& field, const Json& value, const FieldReader& reader) {
        Scroll::Read(field._scroll, value, reader);
    }
    static void Copy(List& field, const List& from, const LinkMap& copies) {
        Scroll::Copy(field._scroll, from._scroll, copies);
    }
};
