#include "ivra/core/Library.h"

#include <exception>
#include <map>
#include <string>
#include <utility>
#include <vector>

#include "ivra/core/State.h"

namespace library {

ClientCallbacks client;

namespace {
double now = 0;
std::multimap<double, std::function<void()>> waiting;
std::vector<std::function<void()>> due;  // once the disk has what they tell
bool isSaving = false;
double passed = 0;
// Filled while the library is being loaded, so they are made at their first use.
auto& Firsts() {
    static std::vector<std::function<void()>> all;
    return all;
}
auto& EachUpdates() {
    static std::vector<std::function<void(double)>> all;
    return all;
}

/// What fails ends alone: another answer that is due would never come.
template <class Work, class... Values>
void Run(const Work& work, Values... values) {
    try {
        work(values...);
    } catch (const std::exception& exception) {
        Write(LogLevel::Error, exception.what());
    }
}

}  // namespace

void Later(std::function<void()> work) {
    After(0, std::move(work));
}
void After(double seconds, std::function<void()> work) {
    waiting.emplace(now + seconds, std::move(work));
}
void BeforeAnswers(std::function<void()> work) {
    Firsts().push_back(std::move(work));
}
EachUpdate::EachUpdate(std::function<void(double)> work) {
    EachUpdates().push_back(std::move(work));
}

void Update(double seconds) {
    now += seconds;
    passed += seconds;
    if (!isSaving) {
        for (const auto& work : Firsts())
            Run(work);
        Run(state::BeginSaving);
        while (!waiting.empty() && waiting.begin()->first <= now)
            due.push_back(std::move(waiting.extract(waiting.begin()).mapped()));
    }
    isSaving = state::IsSaving();
    if (isSaving) return;
    Run(state::EndSaving);
    for (const auto& work : std::exchange(due, {}))  // what these ask for waits for the next update
        Run(work);
    for (const double time = std::exchange(passed, 0); const auto& work : EachUpdates())
        Run(work, time);
}

void Exit() {
    state::Save();
}

double Seconds() {
    return now;
}

void Write(LogLevel level, std::string_view text) {
    if (client.log)
        client.log(static_cast<std::int32_t>(level), std::string(text).c_str());
    else if (client.debug)
        client.debug(std::string(text).c_str(), static_cast<std::int32_t>(level));
}

}  // namespace library
