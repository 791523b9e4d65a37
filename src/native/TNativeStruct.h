#pragma once

#include <array>
#include <cstddef>
#include <stdexcept>
#include <tuple>

#include "native/Packed.h"
#include "native/UnmanagePtrManager.h"

/// A packed block whose values aren't known to whoever sends it.
class NativeStructBase {
public:
    /// The buffer that all blocks of these value types share.
    virtual void* GetPtr() = 0;
    /// Writes the values into that buffer.
    virtual void* Pack() = 0;
    virtual void UnPack(const void* from) = 0;
    virtual std::int32_t size() const = 0;

protected:
    ~NativeStructBase() = default;
};

namespace packed {

template <class... T>
struct Values;
template <class T0>
struct Values<T0> {
    T0 v0{};
    auto Tie() { return std::tie(v0); }
};
template <class T0, class T1>
struct Values<T0, T1> {
    T0 v0{};
    T1 v1{};
    auto Tie() { return std::tie(v0, v1); }
};
template <class T0, class T1, class T2>
struct Values<T0, T1, T2> {
    T0 v0{};
    T1 v1{};
    T2 v2{};
    auto Tie() { return std::tie(v0, v1, v2); }
};
template <class T0, class T1, class T2, class T3>
struct Values<T0, T1, T2, T3> {
    T0 v0{};
    T1 v1{};
    T2 v2{};
    T3 v3{};
    auto Tie() { return std::tie(v0, v1, v2, v3); }
};

}  // namespace packed

/// One to four values, `v0` to `v3`, that cross to the game library back to back without gaps.
///
/// Each list of value types has one shared instance and one buffer. Use a shared instance up before anybody
/// else can: fill, send, read.
template <class... T>
class TNativeStruct final : public NativeStructBase, public packed::Values<T...> {
public:
    TNativeStruct() = default;

    static constexpr std::int32_t Size() { return static_cast<std::int32_t>((PackedSize<T> + ...)); }
    std::int32_t size() const override { return Size(); }

    static TNativeStruct& Data() {
        static TNativeStruct data;
        return data;
    }
    static TNativeStruct& Set(const T&... values) {
        Data().Tie() = std::tie(values...);
        return Data();
    }

    /// The shared instance with all values zero. The buffer stays as it is.
    static TNativeStruct& ResetData() {
        constexpr std::array<std::byte, Size()> zeros{};
        Data().UnPack(zeros.data());
        return Data();
    }

    void* GetPtr() override { return Buffer(); }
    void* Pack() override {
        void* buffer = Buffer();
        std::memset(buffer, 0, Size());  // nothing of an earlier block goes along
        Pack(buffer);
        return buffer;
    }
    /// At an address that the library gave. Bytes that no value covers stay as they are.
    void Pack(void* to) {
        if (!to) throw std::invalid_argument("a block can't be written to a null pointer");
        auto* place = static_cast<std::byte*>(to);
        const auto write = [&]<class Value>(const Value& value) {
            ::Pack(place, value);
            place += PackedSize<Value>;
        };
        std::apply([&](const auto&... values) { (write(values), ...); }, this->Tie());
    }
    void UnPack(const void* from) override {
        if (!from) throw std::invalid_argument("a null pointer holds no block");
        auto* place = static_cast<const std::byte*>(from);
        const auto read = [&]<class Value>(Value& value) {
            ::Unpack(place, value);
            place += PackedSize<Value>;
        };
        std::apply([&](auto&... values) { (read(values), ...); }, this->Tie());
    }

private:
    static void* Buffer() {
        static void* buffer = UnmanagePtrManager::CreatePtr(Size());
        return buffer;
    }
};
