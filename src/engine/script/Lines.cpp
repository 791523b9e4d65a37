/*
 * Holds a script's text and gives it out line by line. Open reads a file whole, while standard
 * input is gathered by each Take. `_ended` means that no more text will come, and the script is
 * over once the rest is used up.
 */
#include "engine/script/Lines.h"

#include <algorithm>
#include <filesystem>
#include <fstream>
#include <sstream>
#include <stdexcept>

#include <poll.h>
#include <unistd.h>

void Lines::Open(const std::string& file) {
    _fromInput = file == "-";
    name = _fromInput ? "standard input" : file;
    if (_fromInput) return;
    std::ifstream stream(file);
    if (!stream) throw std::runtime_error("can't read the script " + file);
    std::stringstream all;
    all << stream.rdbuf();
    _text = all.str();
    _ended = true;
    ReadBeginning(std::filesystem::absolute(file).parent_path());
}

/// The nearest one counts. Its lines have numbers below those of the script.
void Lines::ReadBeginning(std::filesystem::path folder) {
    // Climbs from the script's folder and stops before the root, which isn't searched.
    for (; folder.has_relative_path(); folder = folder.parent_path()) {
        std::ifstream stream(folder / "begin.txt");
        if (!stream) continue;
        std::stringstream all;
        all << stream.rdbuf();
        // Three lines give -3, so they are counted as -2, -1 and 0, and the script's own first
        // line is 1.
        number = -static_cast<int>(std::ranges::count(all.str(), '\n'));
        _text.insert(0, all.str());
        return;
    }
}

std::optional<std::string> Lines::Take() {
    if (_fromInput) ReadInput();
    auto end = _text.find('\n');
    if (end == std::string::npos) {
        // Text without a line break may be half a line that is still coming; it counts as a line
        // only at the end.
        if (!_ended || _text.empty()) return std::nullopt;
        end = _text.size();
    }
    std::string line = _text.substr(0, end);
    _text.erase(0, end + 1);
    if (line.ends_with('\r')) line.pop_back();
    ++number;
    return line;
}

bool Lines::IsTyped() const {
    return _fromInput && isatty(STDIN_FILENO);
}

void Lines::ReadInput() {
    // A timeout of 0 returns at once, so `read` is called only when it won't block. Both the end
    // and an error finish the input.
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
