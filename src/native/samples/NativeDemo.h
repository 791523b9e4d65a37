#pragma once

#include "native/TNativeCacheFunction.h"

/// Shows every way to call the game library and to be called by it, without any rules of the game.
class NativeDemo : public NativeComponent {
public:
    struct FunctionSimple : TNativeCacheFunction<NativeDemo, FunctionSimple, std::int32_t> {};
    struct FunctionSimpleInOut : TNativeCacheFunction<NativeDemo, FunctionSimpleInOut, std::int32_t> {};
    struct FunctionMultiParam
        : TNativeCacheFunction<NativeDemo, FunctionMultiParam, std::int32_t, NString, Vector3> {};
    /// One of a list that the library hands over.
    struct Thing {
        std::uint8_t kind = 0;
        std::int32_t number = 0;
    };
    /// Answered later by `A_DemoCS`.
    struct Q_Demo : TNativeCacheFunction<NativeDemo, Q_Demo, std::int32_t> {};

    void CallFunctionSimple();
    void CallFunctionSimpleInOut();
    void CallFunctionMultiParam();
    /// Called by the library.
    void FunctionCS(std::int32_t number);
    void A_DemoCS(std::uint32_t result, std::int32_t number);
    void A_DemoListCS(std::uint32_t result, const NArray& things, std::int32_t finish);

    std::int32_t _Int = 1;
    float _Float = 0.5f;
    Vector3 _Vector{0, 0, 0};
    std::string _String = "Test";

protected:
    void Start() override;
};
