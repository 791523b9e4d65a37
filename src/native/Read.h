#pragma once

#include <stdexcept>

#include "native/Packed.h"

/// Reads one record or number behind a raw pointer of the library. Throws for null.
namespace InpPtrEX {
template <class T>
T ToStruct(const void* pointer) {
    if (!pointer) throw std::invalid_argument("a null pointer holds no record");
    if constexpr (requires { T::copiedWhole; }) {  // table rows lie in the library as they do here
        T row;
        std::memcpy(static_cast<void*>(&row), pointer, sizeof row);
        return row;
    } else {
        return Unpacked<T>(pointer);
    }
}
}  // namespace InpPtrEX

template <class T>
T NPtr::ToStruct() const {
    return InpPtrEX::ToStruct<T>(_ptr);
}

template <class T>
std::optional<std::vector<T>> NArray::GetArray() const {
    if (IsNull()) return std::nullopt;
    std::vector<T> elements(_size);
    const auto* bytes = static_cast<const std::byte*>(_ptr);
    for (std::size_t i = 0; i < elements.size(); ++i)
        Unpack(bytes + i * PackedSize<T>, elements[i]);
    return elements;
}

/// The array's elements; none without an array.
template <class T>
std::vector<T> ListOf(const NArray& array) {
    return array.GetArray<T>().value_or(std::vector<T>());
}

template <class T>
NArray NArray::CreateNArray(std::span<const T> data) {
    static_assert(sizeof(T) == PackedSize<T>, "only plain numbers lie in memory as they cross");
    return {data.empty() ? nullptr : data.data(), static_cast<std::uint32_t>(data.size_bytes())};
}
