#pragma once

#include <filesystem>
#include <optional>
#include <string>

/// A script's lines, each with its number. Standard input, "-", is read as it comes, so that the window stays
/// alive.
class Lines {
public:
    void Open(const std::string& file);

    /// The next line, or none while there is none.
    std::optional<std::string> Take();
    bool IsOver() const { return _ended && _text.empty(); }
    /// Somebody sits at a terminal.
    bool IsTyped() const;

    std::string name;
    int number = 0;  // of the last line taken

private:
    void ReadInput();
    void ReadBeginning(std::filesystem::path folder);

    std::string _text;
    bool _fromInput = false;
    bool _ended = false;
};
