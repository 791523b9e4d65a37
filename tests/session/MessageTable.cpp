/*
 * Checks how the bytes of a message become the arguments of its handler. Arrive packs values one
 * after another and dispatches them as message 1; the handler notes what it got in `heard`, while
 * `log` collects what the table reports. Handlers outlive a call, so the fixture takes the one for
 * message 1 off again after each test. The last test joins lists that come in several parts.
 */
#include "session/MessageTable.h"

#include <fmt/format.h>
#include <gmock/gmock.h>

#include "engine/core/Log.h"

namespace {

using Protocol::PktVariableHeader;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

struct Place {
    std::uint64_t id;
    std::uint16_t number;
};
struct Thing {
    std::int32_t key;
    std::uint16_t count;
};
// The entries aren't in the record but follow it. The second number of `things` says how many: {1,
// 2} comes with two of them, {1, 0} with none.
struct ThingList {
    std::uint32_t kind;
    PktVariableHeader things;
};

// Needs at least one value, as a fold over + has no result for none. The vector gets its full size
// first because `place` points into it and growing would leave that pointer dangling.
template <class... T>
std::vector<std::byte> Bytes(const T&... values) {
    std::vector<std::byte> bytes((PackedSize<T> + ...));
    std::byte* place = bytes.data();
    ((Pack(place, values), place += PackedSize<T>), ...);
    return bytes;
}

class Messages : public testing::Test {
protected:
    Messages() {
        heard.clear();
        // The handler captures `this`, so the destructor has to put the former one back before the
        // fixture is gone.
        _before = Log::SetHandler(
            [this](Log::Level, std::string_view text, const Object*) { log.emplace_back(text); });
    }
    ~Messages() override {
        MessageTable::Off(1);
        Log::SetHandler(std::move(_before));
    }

    // Dispatch gets a pointer without a length, so the values must cover all that the handler
    // reads. The bytes live only until Dispatch returns.
    template <class... T>
    static void Arrive(const T&... values) {
        const auto bytes = Bytes(values...);
        MessageTable::Dispatch(1, bytes.data());
    }
    template <class... T>
    static void Hear(fmt::format_string<T...> format, T&&... values) {
        heard.push_back(fmt::format(format, std::forward<T>(values)...));
    }

    // Static because handlers are plain function pointers, made by the + before each lambda, and
    // can't capture the fixture.
    static inline std::vector<std::string> heard;
    std::vector<std::string> log;

private:
    Log::Handler _before;
};

TEST_F(Messages, HandlersGetWhatAMessageHolds) {
    MessageTable::On(
        1, +[](const Place& place) { Hear("{}/{}", place.id, place.number); });
    // 70000000000 doesn't fit into 32 bits, so a shortened id would be noticed.
    Arrive(Place{70000000000, 7});

    MessageTable::On(
        1, +[](std::uint8_t kind, bool on) { Hear("{} {}", kind, on); });
    // The handler's bool is sent as a four-byte integer.
    Arrive(std::uint8_t{3}, std::int32_t{1});

    MessageTable::On(
        1, +[](const ThingList& list, const std::vector<Thing>& things) {
            Hear("{}: {} things", list.kind, things.size());
            for (const Thing& thing : things)
                Hear("{}x{}", thing.key, thing.count);
        });
    Arrive(ThingList{5, {1, 2}}, Thing{11, 1}, Thing{12, 2});
    Arrive(ThingList{6, {1, 0}});

    MessageTable::On(
        1, +[](const PktVariableHeader&, const std::vector<std::uint32_t>& keys) {
            Hear("{}", fmt::join(keys, "+"));
        });
    Arrive(PktVariableHeader{1, 2}, std::uint32_t{8}, std::uint32_t{9});

    EXPECT_THAT(heard,
                ElementsAre("70000000000/7", "3 true", "5: 2 things", "11x1", "12x2", "6: 0 things", "8+9"));
}

TEST_F(Messages, WithoutARecordReachOnlyThoseWhoReadNone) {
    MessageTable::On(
        1, +[](std::uint32_t) { Hear("never"); });
    MessageTable::Dispatch(1, nullptr);
    EXPECT_THAT(log, ElementsAre("Message 1 came without its record"));
    MessageTable::On(
        1, +[] { Hear("done"); });
    MessageTable::Dispatch(1, nullptr);
    EXPECT_THAT(heard, ElementsAre("done"));
}

TEST_F(Messages, HaveOneHandlerWhileItsOwnerLives) {
    struct Window : Tracked {
        void OnOnce(std::int32_t value) {
            // Takes its own entry out of the table while the call is still running. The line after
            // it shows that the call goes on unharmed.
            MessageTable::Off(1);
            Hear("window {}", value);
        }
        void OnAlways(std::int32_t value) { Hear("always {}", value); }
    };
    auto window = std::make_unique<Window>();
    MessageTable::On(
        1, +[] { Hear("replaced"); });
    MessageTable::On(1, window.get(), &Window::OnOnce);
    Arrive(4);
    // Nobody is left for 5, and after `window` is destroyed nobody for 7. These two make the two
    // log lines.
    Arrive(5);
    MessageTable::On(1, window.get(), &Window::OnAlways);
    Arrive(6);
    window.reset();
    Arrive(7);
    EXPECT_THAT(heard, ElementsAre("window 4", "always 6"));
    EXPECT_THAT(log, ElementsAre("Unknown Packet ID : 1", "Unknown Packet ID : 1"));
}

TEST_F(Messages, AreEnteredByOneFeatureOnly) {
    RegProtocol(
        1, +[] { Hear("first"); });
    EXPECT_THROW(RegProtocol(
                     1, +[] { Hear("second"); }),
                 std::logic_error);
    Arrive(1);
    EXPECT_THAT(heard, ElementsAre("first"));
}

TEST_F(Messages, GatherListsThatComeInParts) {
    // The first number of the header is 0 while more parts follow and 1 with the last; the second
    // counts the entries of this part. Add returns true once the list is complete.
    MessageList<int> list;
    EXPECT_FALSE(list.Add({0, 2}, {1, 2}));
    EXPECT_TRUE(list.Add({1, 1}, {3}));
    EXPECT_THAT(list.Take(), ElementsAre(1, 2, 3));

    EXPECT_FALSE(list.Add({0, 1}, {4}));
    MessageTable::BeginConnection();  // the rest of it will never come
    EXPECT_TRUE(list.Add({1, 1}, {5}));
    EXPECT_THAT(list.Take(), ElementsAre(5));

    // The unfinished part has to vanish even when no further Add comes before Take.
    list.Add({0, 1}, {6});
    MessageTable::BeginConnection();
    EXPECT_TRUE(list.Take().empty()) << "nothing has come since";
}

}  // namespace
