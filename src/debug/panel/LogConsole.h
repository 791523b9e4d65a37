#pragma once

#include "engine/core/LogLines.h"
#include "engine/core/Panel.h"
#include "ui/lists/LongList.h"

class ScrollView;
class Text;

/// One line of the log.
class LogConsoleLine : public Component {
public:
    void Show(const Log::Line& line, Callback<void()> onClick);
    void Bind(Binder& bind) override;

private:
    void Click() { _onClick(); }

    Ref<Text> text;
    Callback<void()> _onClick;
};

/// Shows the log over the game, also what came before it was opened. A line that is tapped is shown whole.
class LogConsole : public Component {
public:
    void Bind(Binder& bind) override;

protected:
    void Enabled() override;
    void Update() override;

private:
    void ShowLines();
    void ShowLine(LogConsoleLine& item, const Log::Line& line);
    void Close() { object->SetActive(false); }

    LongList<LogConsoleLine, Log::Line> lines;
    Ref<ScrollView> view;
    Ref<Object> line;
    Ref<Text> whole;
    std::uint64_t _shown = 0;  // how many lines there were
    bool _isSetUp = false;
};
