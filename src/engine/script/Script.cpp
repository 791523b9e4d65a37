#include "engine/script/Script.h"

#include <fstream>
#include <map>
#include <optional>
#include <sstream>
#include <stdexcept>

#include <poll.h>
#include <unistd.h>

#include "engine/Frame.h"
#include "engine/assets/Assets.h"
#include "engine/core/Log.h"
#include "engine/core/time/Clock.h"
#include "engine/core/time/Routine.h"
#include "engine/input/Input.h"
#include "engine/input/Typing.h"
#include "engine/render/Screen.h"
#include "engine/script/Shown.h"
#include "engine/system/Device.h"

namespace Script {
namespace {

using Words = std::vector<std::string>;

constexpr int mouse = -1, finger = 0, secondFinger = 1;

/// The script's lines, each with its number. Standard input is read as it comes, so that the window stays
/// alive.
class Lines {
public:
    void Open(const std::string& file) {
        _fromInput = file == "-";
        name = _fromInput ? "standard input" : file;
        if (_fromInput) return;
        std::ifstream stream(file);
        if (!stream) throw std::runtime_error("can't read the script " + file);
        std::stringstream all;
        all << stream.rdbuf();
        _text = all.str();
        _ended = true;
    }

    /// The next line, or none when there is none yet.
    std::optional<std::string> Take() {
        if (_fromInput) Read();
        auto end = _text.find('\n');
        if (end == std::string::npos) {
            if (!_ended || _text.empty()) return std::nullopt;
            end = _text.size();
        }
        std::string line = _text.substr(0, end);
        _text.erase(0, end + 1);
        if (line.ends_with('\r')) line.pop_back();
        ++number;
        return line;
    }
    bool IsOver() const { return _ended && _text.empty(); }

    std::string name;
    int number = 0;  // of the last line taken

private:
    void Read() {
        pollfd input{STDIN_FILENO, POLLIN, 0};
        while (!_ended && poll(&input, 1, 0) > 0) {
            char buffer[4096];
            const auto count = read(STDIN_FILENO, buffer, sizeof buffer);
            if (count > 0)
                _text.append(buffer, static_cast<std::size_t>(count));
            else
                _ended = true;
        }
    }

    std::string _text;
    bool _fromInput = false;
    bool _ended = false;
};

/// Owner of the script's routine.
struct Player : Tracked {
    Lines lines;
    bool running = false;
    bool wantsPicture = false;
    std::map<std::string, std::function<void(const std::string&)>> commands;
    std::function<std::string()> stateName = [] { return std::string("none"); };
};

/// Other rooms add their commands before `main`.
Player& ThePlayer() {
    static Player& player = *new Player;
    return player;
}

float Number(const Words& words, std::size_t index) {
    std::size_t read = 0;
    float number = 0;
    try {
        if (index < words.size()) number = std::stof(words[index], &read);
    } catch (const std::exception&) {
    }
    if (read == 0 || read != words[index].size()) throw std::runtime_error("a number is missing");
    return number;
}

Vector2 FromTopLeft(float x, float y) {
    return {x, Screen::Size().y - y};
}

/// What stands between the command and its last word, with the blanks inside it.
std::string AllButLast(const std::string& rest, const Words& words) {
    const auto begin = rest.find(words[1]);
    const auto last = rest.rfind(words.back(), rest.find(" #"));
    return rest.substr(begin, rest.find_last_not_of(" \t", last - 1) + 1 - begin);
}

bool Holds(const std::string& condition) {
    if (condition.starts_with("no ")) return !Holds(condition.substr(3));
    const auto equals = condition.find('=');
    const std::string what = condition.substr(0, equals);
    const std::string value = equals == std::string::npos ? "" : condition.substr(equals + 1);
    if (what == "state") return ThePlayer().stateName() == value;
    if (what == "window") return Shown::HasWindow(value);
    if (what == "text") return Shown::HasText(value);
    throw std::runtime_error("'until' knows state=, window= and text=");
}

Routine Press(Vector2 from, Vector2 to, float seconds) {
    Input::PlayPointer(finger, from, true);
    const double begin = Clock::Now();
    co_await NextFrame();
    while (Clock::Now() - begin < seconds) {
        const float share = static_cast<float>((Clock::Now() - begin) / seconds);
        Input::PlayPointer(finger, from + (to - from) * share, true);
        co_await NextFrame();
    }
    Input::PlayPointer(finger, to, true);
    co_await NextFrame();
    Input::PlayPointer(finger, to, false);
    co_await NextFrame();
}

/// Two fingers side by side.
Routine Pinch(Vector2 middle, float from, float to, float seconds) {
    const auto place = [=](float apart, bool pressed) {
        Input::PlayPointer(finger, middle - Vector2(apart / 2, 0), pressed);
        Input::PlayPointer(secondFinger, middle + Vector2(apart / 2, 0), pressed);
    };
    const double begin = Clock::Now();
    for (float share = 0; share < 1; share = static_cast<float>((Clock::Now() - begin) / seconds)) {
        place(from + (to - from) * share, true);
        co_await NextFrame();
    }
    place(to, true);
    co_await NextFrame();
    place(to, false);
    co_await NextFrame();
}

Routine TakePicture(std::string file) {
    ThePlayer().wantsPicture = true;
    co_await NextFrame();
    co_await EndOfFrame();
    ThePlayer().wantsPicture = false;
    if (!Screen::WritePicture(file)) throw std::runtime_error("can't write " + file);
}

Routine WaitUntil(std::string condition, float seconds) {
    const double end = Clock::Now() + seconds;
    while (!Holds(condition)) {
        if (Clock::Now() > end)
            throw std::runtime_error(fmt::format("'{}' didn't come true in {} seconds", condition, seconds));
        co_await NextFrame();
    }
}

Routine Carry(std::string line) {
    Words words;
    std::istringstream stream(line);
    for (std::string word; stream >> word && !word.starts_with('#');)
        words.push_back(word);
    if (words.empty()) co_return;
    const std::string& command = words[0];
    const auto space = line.find(command) + command.size();
    const std::string rest = line.size() > space ? line.substr(space + 1) : "";

    if (const auto found = ThePlayer().commands.find(command); found != ThePlayer().commands.end()) {
        found->second(rest);
        co_await NextFrame();
    } else if (command == "wait") {
        co_await Seconds(Number(words, 1));
    } else if (command == "until" && words.size() > 2) {
        co_await WaitUntil(AllButLast(rest, words), Number(words, words.size() - 1));
    } else if (command == "tap" && words.size() == 3) {
        const Vector2 point = FromTopLeft(Number(words, 1), Number(words, 2));
        co_await Press(point, point, 0);
    } else if (command == "tap" && words.size() == 2) {
        const Vector2 point = Shown::TouchPoint(words[1]);
        co_await Press(point, point, 0);
    } else if (command == "drag" && words.size() == 6) {
        const Vector2 from = FromTopLeft(Number(words, 1), Number(words, 2));
        const Vector2 to = FromTopLeft(Number(words, 3), Number(words, 4));
        co_await Press(from, to, Number(words, 5));
    } else if (command == "pinch" && words.size() == 6) {
        const Vector2 middle = FromTopLeft(Number(words, 1), Number(words, 2));
        co_await Pinch(middle, Number(words, 3), Number(words, 4), Number(words, 5));
    } else if (command == "wheel" && words.size() == 4) {
        Input::PlayPointer(mouse, FromTopLeft(Number(words, 1), Number(words, 2)), false);
        Input::PlayWheel({0, Number(words, 3)});
        co_await NextFrame();
    } else if (command == "key" && words.size() == 2) {
        const std::string key = words[1] == "back" ? "escape" : words[1];
        Input::PlayKey(key, true);
        co_await NextFrame();
        Input::PlayKey(key, false);
        co_await NextFrame();
    } else if (command == "type") {
        if (!Typing::Taker()) throw std::runtime_error("no text field takes it: tap one first");
        Input::PlayText(rest);
        co_await NextFrame();
    } else if (command == "picture" && words.size() == 2) {
        co_await TakePicture(words[1]);
    } else if (command == "windows") {
        fmt::print("{}", Shown::DescribeWindows());
    } else if (command == "state") {
        fmt::print("{}\n", ThePlayer().stateName());
    } else if (command == "file" && words.size() > 1) {
        const auto text = rest.find_first_not_of(' ', words[1].size());
        Assets::Pretend(words[1], text == rest.npos ? std::nullopt : std::optional(rest.substr(text)));
    } else if (command == "files") {
        Assets::StopPretending();
    } else if (command == "storage") {
        Device::PretendFreeStorage(static_cast<int>(Number(words, 1)));
    } else if (command == "quit") {
        Frame::Quit();
        co_await NextFrame();
    } else {
        throw std::runtime_error("no such command, or its words are off");
    }
    std::fflush(stdout);
}

Routine Play() {
    co_await NextFrame();
    while (!ThePlayer().lines.IsOver()) {
        auto line = ThePlayer().lines.Take();
        if (!line) {
            co_await NextFrame();
            continue;
        }
        std::string failure;
        try {
            co_await Carry(*line);
        } catch (const std::exception& exception) {
            failure = exception.what();
        }
        if (!failure.empty()) {
            Log::Error("{}:{}: {}: {}", ThePlayer().lines.name, ThePlayer().lines.number, *line, failure);
            Frame::Quit(1);
            break;
        }
    }
    ThePlayer().running = false;
}

}  // namespace

void Start(const std::string& file) {
    ThePlayer().lines.Open(file);
    ThePlayer().running = true;
    StartRoutine(&ThePlayer(), Play());
}

bool IsOver() {
    return !ThePlayer().running;
}
bool WantsPicture() {
    return ThePlayer().wantsPicture;
}

void AddCommand(std::string name, std::function<void(const std::string&)> run) {
    ThePlayer().commands[std::move(name)] = std::move(run);
}
void SetStateName(std::function<std::string()> name) {
    ThePlayer().stateName = std::move(name);
}

}  // namespace Script
