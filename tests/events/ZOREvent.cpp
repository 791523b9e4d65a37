/*
 * Checks how ZOREvent passes events to handlers: their order, their removal, and what happens when
 * handlers change the list, raise again, fail or die in the middle of a raise. Handlers add a
 * letter or a number to the shared string calls, which then shows who heard and in what order.
 * Told empties it, raises one OnTold and returns it. The owners live within their test, and their
 * handlers end with them, so nothing is left for the next test.
 */
#include "events/ZOREvent.h"

#include <memory>
#include <stdexcept>
#include <string>

#include <gtest/gtest.h>

namespace {

struct OnTold {
    int value = 0;
};
struct OnOther {};
// The member type Shared marks an event whose handlers all work on the raiser's own object;
// without it they get the event as a value.
struct RequestThing {
    using Shared = void;
    int value = 0;
};

std::string calls;

struct Listener : Tracked {
    explicit Listener(char name) : name(name) {}
    void Hear(const OnTold&) { calls += name; }
    void Note() { calls += name; }
    // Changes its own copy, so the next handler must not see the higher number.
    void Change(OnTold event) { calls += std::to_string(event.value++); }
    void Fail(const OnTold&) { throw std::runtime_error("failed"); }
    void Serve(RequestThing& request) { calls += std::to_string(request.value++); }
    void TakeOff(const OnTold&) { ZOREvent::Unregister<OnTold>(other, &Listener::Hear); }
    void TakeOn(const OnTold&) { ZOREvent::Register<OnTold>(other, &Listener::Hear); }
    void DestroyOther(const OnTold&) { owned.reset(); }

    char name;
    Listener* other = nullptr;
    std::unique_ptr<Listener> owned;
};

std::string Told(int value = 0) {
    // Emptied before and not after the raise, so that calls can still be read when a handler has
    // thrown.
    calls.clear();
    ZOREvent::Raise(OnTold{value});
    return calls;
}

TEST(ZOREvent, HandlersAreCalledInOrderAndTakenOffByOwnerAndOperation) {
    EXPECT_EQ(Told(), "") << "nobody has ever listened";
    Listener a('a'), b('b');
    ZOREvent::Register<OnTold>(&a, &Listener::Hear);
    ZOREvent::Register<OnTold>(&b, &Listener::Hear);
    ZOREvent::Register<OnTold>(&a, &Listener::Hear);
    EXPECT_EQ(Told(), "aba");
    // Takes off one registration, the earliest that matches: aba becomes ba.
    ZOREvent::Unregister<OnTold>(&a, &Listener::Hear);
    EXPECT_EQ(Told(), "ba");
    // b is registered with Hear and not with Change, so this changes nothing. Nor does taking off
    // a's handler once more than it was put on.
    ZOREvent::Unregister<OnTold>(&b, &Listener::Change);
    ZOREvent::Unregister<OnTold>(&a, &Listener::Hear);
    ZOREvent::Unregister<OnTold>(&a, &Listener::Hear);
    EXPECT_EQ(Told(), "b");
}

TEST(ZOREvent, AHandlerThatTakesNothingHearsOfSeveral) {
    Listener a('a');
    ZOREvent::Register<OnTold, OnOther>(&a, &Listener::Note);
    ZOREvent::Register<OnOther, OnTold>(&a, [] { calls += '.'; });
    EXPECT_EQ(Told(), "a.");
    ZOREvent::Raise(OnOther{});
    EXPECT_EQ(calls, "a.a.");
}

TEST(ZOREvent, ARaiseKeepsToTheListItBeganWith) {
    Listener first('1'), second('2'), third('3');
    first.other = &third;
    ZOREvent::Register<OnTold>(&first, &Listener::TakeOff);
    ZOREvent::Register<OnTold>(&second, &Listener::Hear);
    ZOREvent::Register<OnTold>(&third, &Listener::Hear);
    // The first handler takes off the third, which still hears this raise and is gone from the
    // next.
    EXPECT_EQ(Told(), "23");
    EXPECT_EQ(Told(), "2");
    ZOREvent::Unregister<OnTold>(&first, &Listener::TakeOff);
    // Now registered behind the second. The third, added during a raise, is first heard in the one
    // after it.
    ZOREvent::Register<OnTold>(&first, &Listener::TakeOn);
    EXPECT_EQ(Told(), "2");
    EXPECT_EQ(Told(), "23");
}

TEST(ZOREvent, ANestedRaiseRunsToItsEndFirst) {
    Listener a('a'), b('b');
    bool inner = false;
    ZOREvent::Register<OnTold>(&a, &Listener::Hear);
    ZOREvent::Register<OnTold>(&a, [&](const OnTold&) {
        if (std::exchange(inner, true)) return;
        ZOREvent::Register<OnTold>(&b, &Listener::Hear);
        ZOREvent::Raise(OnTold{});
    });
    ZOREvent::Register<OnTold>(&a, &Listener::Hear);
    // The first a, then the inner raise with a, a and the new b, then the outer raise goes on with
    // its last a. It doesn't reach b, which wasn't there when it began.
    EXPECT_EQ(Told(), "aaaba");
}

TEST(ZOREvent, AHandlerEndsWithItsOwner) {
    Listener killer('k');
    killer.owned = std::make_unique<Listener>('v');
    ZOREvent::Register<OnTold>(&killer, &Listener::DestroyOther);
    ZOREvent::Register<OnTold>(killer.owned.get(), &Listener::Hear);
    EXPECT_EQ(Told(), "") << "destroyed in the very raise that would have reached it";

    // An owner that lies where a dead one lay takes off its own handler, not the dead one's.
    alignas(Listener) std::byte place[sizeof(Listener)];
    auto* old = new (place) Listener('o');
    ZOREvent::Register<OnTold>(old, &Listener::Hear);
    old->~Listener();
    auto* young = new (place) Listener('y');
    ZOREvent::Register<OnTold>(young, &Listener::Hear);
    EXPECT_EQ(Told(), "y");
    // Were owners told apart by address alone, this could take off the dead one's entry and y
    // would still be heard.
    ZOREvent::Unregister<OnTold>(young, &Listener::Hear);
    EXPECT_EQ(Told(), "");
    // The bytes in place don't destroy what was built in them.
    young->~Listener();
}

TEST(ZOREvent, AFailureEndsTheRaiseAndReachesTheRaiser) {
    Listener a('a');
    ZOREvent::Register<OnTold>(&a, &Listener::Hear);
    ZOREvent::Register<OnTold>(&a, &Listener::Fail);
    ZOREvent::Register<OnTold>(&a, &Listener::Hear);
    EXPECT_THROW(Told(), std::runtime_error);
    EXPECT_EQ(calls, "a");
    ZOREvent::Unregister<OnTold>(&a, &Listener::Fail);
    EXPECT_EQ(Told(), "aa");
    // An empty handler may be registered; it is the raise that fails when it gets there, after
    // both calls of a.
    ZOREvent::Register<OnTold>(nullptr);
    EXPECT_THROW(Told(), MissingObject);
    EXPECT_EQ(calls, "aa");
    ZOREvent::Unregister<OnTold>(nullptr);
    EXPECT_EQ(Told(), "aa");
}

TEST(ZOREvent, AnEventIsAValueUnlessItSaysThatItIsShared) {
    Listener a('a');
    ZOREvent::Register<OnTold>(&a, &Listener::Change);
    ZOREvent::Register<OnTold>(&a, &Listener::Change);
    EXPECT_EQ(Told(5), "55");

    ZOREvent::Register<RequestThing>(&a, &Listener::Serve);
    ZOREvent::Register<RequestThing>(&a, &Listener::Serve);
    calls.clear();
    // The two handlers see 7 and then 8, and for the second request 0 and then 1.
    ZOREvent::Raise(RequestThing{7});
    RequestThing request;
    ZOREvent::Raise(request);
    EXPECT_EQ(calls, "7801");
    EXPECT_EQ(request.value, 2);
}

TEST(ZOREvent, ALambdaTakesItselfOff) {
    Tracked owner;
    int told = 0;
    ZOREvent::Handler<OnOther> once;
    once = {&owner, [&](const OnOther&) {
                ZOREvent::Unregister<OnOther>(once);
                // Clears the variable that holds this very lambda while it runs. It still uses
                // told afterwards, so the raise must keep the handler alive until it returns.
                once = nullptr;
                ++told;
            }};
    ZOREvent::Register<OnOther>(once);
    ZOREvent::Raise(OnOther{});
    ZOREvent::Raise(OnOther{});
    EXPECT_EQ(told, 1);
}

}  // namespace
