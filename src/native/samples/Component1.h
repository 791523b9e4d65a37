#pragma once

#include "native/NativeComponent.h"

/// Members of every kind for the game library to read and write by name.
class Component1 : public NativeComponent {
public:
    std::string _textProperty() const { return _property; }
    void set_textProperty(std::string text) { _property = std::move(text); }

    std::int32_t _testInt = 0;
    Vector3 _location{0, 0, 0};
    float _Y = 0;
    std::string _text, _text2;

private:
    std::string _property;
};
