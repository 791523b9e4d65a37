/*
 * Calls library functions through the shared blocks of their types, and lists the members and
 * functions that the library reaches by name. Answers and lists arrive as calls to the registered
 * functions, which log them.
 */
#include "native/samples/NativeDemo.h"

#include "native/Read.h"

COMPONENT(NativeDemo);

REACHED_BY_LIBRARY(NativeDemo) {
    table.Member("_Int", &NativeDemo::_Int);
    table.Member("_Float", &NativeDemo::_Float);
    table.Member("_Vector", &NativeDemo::_Vector);
    table.Member("_String", &NativeDemo::_String);
    table.Function("FunctionCS", &NativeDemo::FunctionCS);
    table.Function("A_DemoCS", &NativeDemo::A_DemoCS);
    table.Function("A_DemoListCS", &NativeDemo::A_DemoListCS);
}

void NativeDemo::Start() {
    NativeComponent::Start();
    GetNativeInt("_IntCPP", 0);
    GetNativeFloat("_FloatCPP", 0);
    GetNativeVector3("_VectorCPP", {0, 0, 0});
}

void NativeDemo::CallFunctionSimple() {
    FunctionSimple::Do(this, _Int);
}

void NativeDemo::CallFunctionSimpleInOut() {
    // Sends 0 and takes the value that the library leaves in the buffer. Without a twin nothing is
    // called, and 0 is logged.
    const auto [number] = FunctionSimpleInOut::DoInOut(this, 0);
    Log::Info("FunctionSimpleInOut:{}", number);
}

void NativeDemo::CallFunctionMultiParam() {
    FunctionMultiParam::Do(this, _Int, NString::CreateNString("type1"), _Vector);
    // The block that `Do` has just filled, still holding the first call's values: a field not set
    // again would be sent as it was.
    auto& block = FunctionMultiParam::Data();
    block.v0 = 200;
    block.v1 = NString::CreateNString("type2");
    block.v2 = {1, 2, 3};
    FunctionMultiParam::Do(this, block);
}

void NativeDemo::FunctionCS(std::int32_t number) {
    Log::Info("FunctionCS:{}", number);
}

void NativeDemo::A_DemoCS(std::uint32_t result, std::int32_t number) {
    Log::Info("A_DemoCS:{} {}", result, number);
}

void NativeDemo::A_DemoListCS(std::uint32_t result, const NArray& things, std::int32_t finish) {
    // Things lie 5 bytes apart, one for `kind` and four for `number`, though the struct is wider
    // here. The second number is thus read from byte 6. A null or empty view gives an empty list,
    // logged as zeros.
    const auto list = ListOf<Thing>(things);
    Log::Info("A_DemoListCS:{} {} to {}, {}", result, list.empty() ? 0 : list.front().number,
              list.empty() ? 0 : list.back().number, finish);
}
