/*
 * Four buttons change the number of runners on the grid by 10 or 100 either way, and a click
 * rewrites the count text. The frame rate text runs on its own, renewed about once a second.
 */
#include "debug/harness/UI_PathFindTest.h"

#include <fmt/format.h>

#include "debug/harness/Grid.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/graphics/Text.h"

COMPONENT(UI_PathFindTest);

void UI_PathFindTest::Bind(Binder& bind) {
    BIND_FIELDS(bind, _buttonAdd10, _buttonSub10, _buttonAdd100, _buttonSub100, _textRunnerCount,
                _textRunnerFPS);
}

void UI_PathFindTest::Start() {
    const auto add = [this](Button& button, int count) {
        button.click.Add({this, [this, count] {
                              GridTerrain::AddRunner(count);
                              // Asks the grid for its count after the change, so no second tally
                              // is kept here.
                              _textRunnerCount->SetText(std::to_string(GridTerrain::GetRunnerCount()));
                          }});
    };
    add(*_buttonAdd10, 10);
    add(*_buttonSub10, -10);
    add(*_buttonAdd100, 100);
    add(*_buttonSub100, -100);
}

void UI_PathFindTest::Update() {
    if (_TickCounter.Count()) _textRunnerFPS->SetText(fmt::format("FPS:{:.2f}", _TickCounter.rate));
}
