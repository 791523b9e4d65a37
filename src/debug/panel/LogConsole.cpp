/*
 * Fills a list with the log's latest lines, again whenever the log's line count has changed since
 * the last time. Opening the console resets its own count to 0, which also makes the view start at
 * the end.
 */
#include "debug/panel/LogConsole.h"

#include "engine/ui/UIRect.h"
#include "engine/ui/controls/ScrollView.h"
#include "engine/ui/graphics/Text.h"

COMPONENT(LogConsoleLine);
COMPONENT(LogConsole);

void LogConsoleLine::Bind(Binder& bind) {
    BIND_FIELDS(bind, text);
    BIND_HANDLERS(bind, Click);
}

void LogConsoleLine::Show(const Log::Line& line, Callback<void()> onClick) {
    constexpr const char* colors[] = {"onDark", "button", "danger", "danger"};
    // Without a line break, find gives npos and substr takes the whole text.
    const std::string first = line.text.substr(0, line.text.find('\n'));
    text->SetText(fmt::format("<color={}>{}</color>", colors[static_cast<int>(line.level)], first));
    _onClick = std::move(onClick);
}

void LogConsole::Bind(Binder& bind) {
    BIND_FIELDS(bind, lines, view, line, whole);
    BIND_HANDLERS(bind, Close);
}

void LogConsole::Enabled() {
    if (!std::exchange(_isSetUp, true)) lines.SetUp(this, line, &LogConsole::ShowLine);
    whole->SetText("");
    _shown = 0;
    ShowLines();
}

void LogConsole::Update() {
    if (_shown != Log::LineCount()) ShowLines();
}

void LogConsole::ShowLines() {
    // Has to be worked out before _shown and the list change.
    const bool isAtEnd = _shown == 0 || view->Place().y <= 0;  // whoever reads further up stays there
    _shown = Log::LineCount();
    lines.Change(Log::LastLines());
    if (isAtEnd) view->SetPlaceQuietly({0, 0});
}

void LogConsole::ShowLine(LogConsoleLine& item, const Log::Line& shown) {
    // Holds its own copy of the text, so a tap works even after the log has dropped the line.
    item.Show(shown, {this, [this, text = shown.text] { whole->SetText(text); }});
}
