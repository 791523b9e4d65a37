#pragma once

#include <cstddef>
#include <cstdint>
#include <optional>
#include <span>
#include <string>
#include <string_view>
#include <vector>

// Views of the game library's memory, as wide as the pointers that they carry. What lies behind one may
// change with the library's next update: read at once, keep the copy.

/// A record of the library, of a kind that the reader knows.
struct NPtr {
    const void* _ptr = nullptr;

    static const NPtr _Null;

    const void* _IntPtr() const { return _ptr; }
    bool IsNull() const { return !_ptr; }
    bool IsNotNull() const { return _ptr; }
    /// A copy of the record. Throws for the null view.
    template <class T>
    T ToStruct() const;
};

/// A zero-terminated UTF-8 text.
struct NString {
    const char* _ptr = nullptr;

    /// A copy for the library, valid until the native manager's next frame step.
    static NString CreateNString(std::string_view text);
    static NString CreateNString(std::nullptr_t) { return {}; }
    void SetString(std::string_view text) { *this = CreateNString(text); }

    /// The text; empty for the null view and for bytes that aren't UTF-8.
    std::string _String() const;
    bool IsNull() const { return !_ptr; }
    bool IsNotNull() const { return _ptr; }
};

/// Elements of one kind, back to back.
struct NArray {
    const void* _ptr = nullptr;
    /// Number of elements in views that the library makes, number of bytes in those that the client makes.
    std::uint32_t _size = 0;
    std::uint32_t padding = 0;

    /// Borrows the client's array for the length of a call.
    template <class T>
    static NArray CreateNArray(std::span<const T> data);

    const void* _Ptr() const { return _ptr; }
    std::uint32_t _Size() const { return _size; }
    bool IsNull() const { return !_ptr || _size == 0; }
    bool IsNotNull() const { return !IsNull(); }
    /// Copies of the elements; none for a null view.
    template <class T>
    std::optional<std::vector<T>> GetArray() const;
};

inline constexpr NPtr NPtr::_Null{};
