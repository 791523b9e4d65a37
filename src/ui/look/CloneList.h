#pragma once

#include <vector>

#include "engine/core/Binder.h"

/// A list whose entries are copies of one hidden sample, made beside it when they are first needed and kept.
/// As a bound field it takes the node of its name for the sample:
///
///     CloneList<IconItem> _iconSample;
///
///     _iconSample.fill(items, [](IconItem& icon, const IconItemData& item) { icon.setData(item); });
template <class T>
class CloneList {
public:
    /// Shows one entry for each element and hides the rest.
    template <class List, class Fill>
    void fill(const List& list, Fill&& fillOne) {
        std::size_t index = 0;
        for (const auto& element : list) {
            if (index == _entries.size()) _entries.push_back(MakeEntry());
            T& entry = *_entries[index++];
            fillOne(entry, element);
            entry.object->SetActive(true);
        }
        for (; index < _entries.size(); ++index)
            _entries[index]->object->SetActive(false);
    }
    void clear() {
        for (const Ref<T>& entry : _entries)
            entry->object->SetActive(false);
    }

private:
    friend struct FieldTraits<CloneList>;

    T* MakeEntry() const { return _sample->object->Clone(_sample->object->Parent())->template Get<T>(); }

    Ref<T> _sample;
    std::vector<Ref<T>> _entries;
};

template <class T>
struct FieldTraits<CloneList<T>> {
    using Sample = FieldTraits<Ref<T>>;
    static constexpr bool isLink = true;
    static constexpr std::string_view Kind() { return Sample::Kind(); }

    static bool Link(CloneList<T>& field, Object& node) { return Sample::Link(field._sample, node); }
    static void Read(CloneList<T>& field, const Json& value, const FieldReader& reader) {
        Sample::Read(field._sample, value, reader);
    }
    /// A copy begins without entries of its own.
    static void Copy(CloneList<T>& field, const CloneList<T>& from, const LinkMap& copies) {
        Sample::Copy(field._sample, from._sample, copies);
    }
};
