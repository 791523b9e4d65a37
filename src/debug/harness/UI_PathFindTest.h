#pragma once

#include "debug/panel/FrameRate.h"
#include "engine/core/Binder.h"

class Button;
class Text;

/// More and fewer runners on the `GridTerrain`, and what they cost.
class UI_PathFindTest : public Component {
public:
    void Bind(Binder& bind) override;

protected:
    void Start() override;
    void Update() override;

private:
    Ref<Button> _buttonAdd10, _buttonSub10, _buttonAdd100, _buttonSub100;
    Ref<Text> _textRunnerCount, _textRunnerFPS;
    FrameRate _TickCounter{1};
};
