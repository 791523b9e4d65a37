/*
 * Shows the ways in which the library and the client's components reach each other. NativeDemo
 * registers its methods under names for the client to call, and uses Call for the way back. The
 * list request takes another path: a network handler builds the things and hands them to the
 * component by its name. Component1 registers no functions and works on the client's members from
 * Start, by index and name.
 */
#include <algorithm>

#include "ivra/core/HandOver.h"
#include "ivra/core/Library.h"
#include "ivra/core/Twin.h"

namespace {

using Protocol::eErrorId;

/// Answers every way of calling: by name, by handle, with values in and out, and calls back.
struct NativeDemo : Twin {
    NativeDemo() {
        members["_IntCPP"] = 7;
        members["_FloatCPP"] = 0.25f;
        members["_VectorCPP"] = NativeVector3{1, 2, 3};
    }
    // The argument itself stays as it is: 4 comes in, 5 goes to FunctionCS.
    void FunctionSimple(std::int32_t& number) { Call("FunctionCS", number + 1); }
    // The reference is the way out, and the value that came in isn't read.
    void FunctionSimpleInOut(std::int32_t& number) { number = 7; }
    void FunctionMultiParam(std::int32_t& number, NString& text, Vector3& place) {
        // Only x is written, cut towards zero: 2.9 appears as 2.
        library::Write(library::LogLevel::Log, "FunctionMultiParam " + std::to_string(number) + " " +
                                                   text._ptr + " " +
                                                   std::to_string(static_cast<int>(place.x)));
    }
    eErrorId Q_Demo(std::int32_t number) {
        return number < 0 ? eErrorId::PlayerItem_NotEnough : eErrorId::Success;
    }
    void A_Demo(eErrorId result, std::int32_t number) { Call("A_DemoCS", result, number); }
};
TWIN(NativeDemo) {
    twins.Function("FunctionSimple", &NativeDemo::FunctionSimple);
    twins.Function("FunctionSimpleInOut", &NativeDemo::FunctionSimpleInOut);
    twins.Function("FunctionMultiParam", &NativeDemo::FunctionMultiParam);
    // The question and its answer are registered as a pair; mem_fn makes the method callable with
    // its object as the first argument.
    twins.Request("Q_Demo", &NativeDemo::Q_Demo, std::mem_fn(&NativeDemo::A_Demo));
}

/// A message whose answer is a list, handed over through the component.
struct Thing {
    std::uint8_t kind;
    std::int32_t number;
};
// The list may be left out, so that a failure can be answered with its code alone.
void Answer(eErrorId result, const std::vector<Thing>& things = {}) {
    HandOver("NativeDemo", "A_DemoListCS", things, result);
}
const network::On list(
    1, "Q_DemoList", [](auto&, eErrorId why) { Answer(why); },
    [](network::Request& request) {
        constexpr std::uint32_t most = 1000;
        // The count comes from the message, so it is capped before memory is taken: 5000 gives
        // 1000 things.
        std::vector<Thing> things(std::min(request.Read<std::uint32_t>(), most));
        // Raised before it is stored, so numbers begin at 1: three things get 1, 2 and 3.
        for (std::int32_t number = 0; Thing & thing : things)
            thing = {1, ++number};
        Answer(eErrorId::Success, things);
    });

/// Writes and reads the members of the client's component by name, and moves its object.
struct Component1 : Twin {
    void Start() override {
        const auto& client = library::client;
        client.setInt(index, "_testInt", 41);
        // Reads back the 41 just written, so the member ends at 42 if both ways work.
        client.setInt(index, "_testInt", client.getInt(index, "_testInt", 0) + 1);
        client.setInt(index, "_Y", 9);  // a float: stays as it is
        client.setFloat(index, "_Y", client.getFloat(index, "_Y", 5) + 1.5f);
        client.setVector3(index, "_location", {1, 2, 3});
        client.setString(index, "_textProperty", "from the library");
        char* text = client.getString(index, "_textProperty", nullptr);
        client.setString(index, "_text", text);
        // The text belongs to the caller and is released with free, only after setString has used
        // it.
        std::free(text);
        client.setLocalRotation(index, {0, 90, 0});
        // Uses the angles read back as a place, so a working rotation shows in where the object
        // ends up.
        client.setLocalPosition(index, client.getLocalRotation(index));
    }
};
TWIN(Component1) {}

}  // namespace
