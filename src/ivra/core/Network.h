#pragma once

#include <concepts>
#include <cstdint>
#include <functional>
#include <span>
#include <string>
#include <type_traits>
#include <vector>

#include "native/Packed.h"
#include "protocol/ErrorId.h"
#include "protocol/PacketIds.h"
#include "protocol/PktVariableHeader.h"

/// The game's messages. A request comes with its bytes; answers leave in a later update, in the order in
/// which they were sent:
///
///     const network::On like(13003, "Q_LikePushPlayer", PackedSize<A_LikePushPlayer>, [](auto& request) {
///         const auto player = request.template Read<std::uint32_t>();
///         network::Send(Friendship::ePacketId::A_LikePushPlayer, eErrorId::Success, player);
///     });
namespace network {

/// What the client sent. Reading past its end gives zeros and makes `broken` true.
class Request {
public:
    Request(std::int32_t number, std::span<const std::byte> bytes) : number(number), _left(bytes) {}

    template <class T>
    T Read() {
        T value{};
        if (_left.size() < PackedSize<T>) {
            broken = true;
            return value;
        }
        Unpack(_left.data(), value);
        _left = _left.subspan(PackedSize<T>);
        return value;
    }

    std::int32_t number;
    bool broken = false;

private:
    std::span<const std::byte> _left;
};

using Handler = std::function<void(Request& request)>;

/// A message by its name in `protocol/PacketIds.h`, or by its number.
struct Number {
    template <class T>
    requires std::is_enum_v<T> || std::is_same_v<T, std::int32_t>
    constexpr Number(T number) : value(static_cast<std::int32_t>(number)) {}
    std::int32_t value;
};

/// How a request is refused: by the message that ends its answers, all zeros but for the code. That is the
/// next number, with the code first, unless it says otherwise. Size 0 for requests without an answer. What is
/// answered in another way has a function for it, `(Request& request, eErrorId why)`.
struct Refusal {
    using Tell = void (*)(Request& request, Protocol::eErrorId why);

    constexpr Refusal(std::size_t size, Number answer = 0, std::size_t codeAt = 0)
        : size(size), answer(answer.value), codeAt(codeAt) {}
    template <std::convertible_to<Tell> Function>
    constexpr Refusal(Function tell) : tell(tell) {}

    std::size_t size = 0;
    std::int32_t answer = 0;
    std::size_t codeAt = 0;
    Tell tell = nullptr;
};

/// Who answers a request.
struct On {
    On(std::int32_t number, std::string name, Refusal refusal, Handler handler);
};

/// Answers one that has come: on its own, or inside of another.
void Handle(std::int32_t number, std::span<const std::byte> bytes);

/// The bytes of a message, put together from records.
class Message {
public:
    template <class... T>
    explicit Message(Number number, const T&... values) : number(number.value) {
        (Add(values), ...);
    }
    template <class T>
    Message& Add(const T& value) {
        const std::size_t end = bytes.size();
        bytes.resize(end + PackedSize<T>);
        Pack(bytes.data() + end, value);
        return *this;
    }

    std::int32_t number;
    std::vector<std::byte> bytes;
};

void Send(Message message);
template <class... T>
void Send(Number number, const T&... values) {
    Send(Message(number, values...));
}
/// These values, then a list with its length.
template <class List, class... T>
void SendList(Number number, const List& list, const T&... values) {
    const auto count = static_cast<std::uint16_t>(std::size(list));
    Message message(number, values..., Protocol::PktVariableHeader{1, count});
    for (const auto& element : list)
        message.Add(element);
    Send(std::move(message));
}

/// In a later update, unless the line has broken by then.
void Later(std::function<void()> work);

/// As if the line were slow: what the client asks from now on takes so many seconds to come here.
void SetDelay(double seconds);
/// Does what the client has just asked for, once it is here. Requests keep their order.
void Arrive(std::function<void()> work);
/// The client ends: what it has sent comes here all the same.
void ArriveAll();

bool IsConnected();
/// Goes on by itself while the client is connected, as what friends do:
///
///     const network::EachUpdate lives(&LiveOn);
struct EachUpdate {
    explicit EachUpdate(void (*work)());
};
/// The same before an update's answers leave. What it changes is written before, too.
struct BeforeAnswers {
    explicit BeforeAnswers(void (*work)());
};
/// How many messages have come on this connection.
std::uint32_t Received();
/// As if the line had broken: the client is told.
void Disconnect(std::int32_t error);

/// What happens when the login server is reached, and when the client leaves it.
void OnLogin(std::function<void(std::uint64_t playerId, const std::string& token)> login);

// The entry points
void Connect(const char* host, std::uint32_t port, std::uint64_t playerId, std::uint64_t gameId,
             const char* token, std::uint32_t version);
void Close();
bool Receive(std::int32_t number, std::span<const std::byte> bytes);

}  // namespace network
