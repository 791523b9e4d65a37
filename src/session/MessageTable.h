#pragma once

#include <cstdint>
#include <type_traits>
#include <utility>
#include <vector>

#include "engine/core/life/Callback.h"
#include "protocol/PktVariableHeader.h"

/// Which handler takes which message of the game servers. A number has one handler; the last one wins.
///
/// A handler's parameters are what the message holds, in its order: records, plain values, and the elements
/// of the list that a record's `PktVariableHeader` announces. They arrive ready to read:
///
///     void OnSold(const A_Sell& answer);
///     void OnCurrency(eCurrencyType type, std::uint32_t amount);
///     void OnItems(const A_ItemList& packet, const std::vector<ItemData>& items);
class MessageTable {
public:
    /// The message as it comes. The bytes end with the call.
    using RespNotifyCallback = Callback<void(std::int32_t type, const void* buffer)>;

    /// A function without an owner, for good.
    template <class Number, class... Parts>
    static void On(Number message, void (*handler)(Parts...)) {
        Set(Id(message), RespNotifyCallback(Forever(), Reader<Parts...>(handler)));
    }
    /// For as long as the owner lives, or until `Off`.
    template <class Number, class Owner, class Class, class... Parts>
    static void On(Number message, Owner* owner, void (Class::*handler)(Parts...)) {
        Set(Id(message), RespNotifyCallback(owner, Reader<Parts...>([owner, handler](auto&&... parts) {
                                                (owner->*handler)(parts...);
                                            })));
    }
    template <class Number>
    static void Off(Number message) {
        Set(Id(message), {});
    }

    /// The same as a callback that the caller may keep.
    template <class... Parts>
    static RespNotifyCallback Reads(void (*handler)(Parts...)) {
        return RespNotifyCallback(Forever(), Reader<Parts...>(handler));
    }

    /// In place of the number's handler so far, which it gives back; none takes it off.
    static RespNotifyCallback Set(std::int32_t message, RespNotifyCallback handler);
    /// Calls the number's handler before it returns. A message that nobody takes is logged and dropped.
    static void Dispatch(std::int32_t message, const void* buffer);

    /// Counts the connections: lists that were begun on an earlier one will never be finished.
    static std::uint32_t Connection();
    static void BeginConnection();

private:
    friend struct RegProtocol;

    static void RefuseSecond(std::int32_t message);
    template <class Number>
    static constexpr std::int32_t Id(Number message) {
        return static_cast<std::int32_t>(message);
    }
    static void DropEmpty(std::int32_t message);

    /// Where the reading of a message stands.
    struct Place {
        const std::byte* next;
        Protocol::PktVariableHeader list;  // the last one that was read
    };

    template <class T>
    struct Part {
        static T Read(Place& place) {
            const T part = Unpacked<T>(place.next);
            place.next += PackedSize<T>;
            FindList(part, place.list);
            return part;
        }
    };
    template <class T>
    struct Part<std::vector<T>> {
        static std::vector<T> Read(Place& place) {
            return place.list.Arrays<T>(place.next).value_or(std::vector<T>());
        }
    };

    static void FindList(const Protocol::PktVariableHeader& header, Protocol::PktVariableHeader& list) {
        list = header;
    }
    template <class T>
    static void FindList(const T& part, Protocol::PktVariableHeader& list) {
        if constexpr (packed::IsRecord<T>) {
            packed::WithFields(part, [&list](const auto&... fields) {
                const auto look = [&list](const auto& field) {
                    if constexpr (std::is_same_v<decltype(field), const Protocol::PktVariableHeader&>)
                        list = field;
                };
                (look(fields), ...);
            });
        }
    }

    /// Reads the next part, then those that are left, and hands all of them over.
    template <class Next, class... Left, class Handler, class... Done>
    static void ReadOn(Place& place, const Handler& handler, const Done&... done) {
        const Next part = Part<Next>::Read(place);
        if constexpr (sizeof...(Left) > 0)
            ReadOn<Left...>(place, handler, done..., part);
        else
            handler(done..., part);
    }

    template <class... Parts, class Handler>
    static auto Reader(Handler handler) {
        return [handler](std::int32_t message, const void* buffer) {
            if constexpr (sizeof...(Parts) == 0) {
                handler();
            } else {
                if (!buffer) return DropEmpty(message);
                Place place{static_cast<const std::byte*>(buffer), {}};
                ReadOn<std::remove_cvref_t<Parts>...>(place, handler);
            }
        };
    }
};

/// Enters a feature's handlers when the program starts:
///
///     static const RegProtocol handlers[] = {
///         {ePacketId::A_Drop, &OnDropped},
///         {ePacketId::A_Sell, &OnSold},
///     };
///
/// Throws, and so ends the program at once, for a number that has a handler already.
struct RegProtocol {
    template <class Number, class... Parts>
    RegProtocol(Number message, void (*handler)(Parts...)) {
        MessageTable::RefuseSecond(static_cast<std::int32_t>(message));
        MessageTable::On(message, handler);
    }
};

/// Gathers a list that comes in several messages. One that a lost connection cut short is dropped.
template <class T>
class MessageList {
public:
    /// True when the list is complete: take it then.
    bool Add(const Protocol::PktVariableHeader& header, const std::vector<T>& part) {
        DropOld();
        _elements.insert(_elements.end(), part.begin(), part.end());
        return header.Finish != 0;
    }
    std::vector<T> Take() {
        DropOld();
        return std::exchange(_elements, {});
    }
    /// What has come, for those who show it meanwhile.
    const std::vector<T>& SoFar() const { return _elements; }

private:
    void DropOld() {
        const std::uint32_t before = std::exchange(_connection, MessageTable::Connection());
        if (before != _connection) _elements.clear();
    }

    std::vector<T> _elements;
    std::uint32_t _connection = 0;
};
