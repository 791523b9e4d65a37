#pragma once

#include <string>
#include <string_view>
#include <vector>

namespace tables {

/// Reads the lines of a table's file: cells between commas, in double quotes when they hold a comma, a quote
/// (doubled) or a line break. Empty lines and those that begin with `#` are skipped, also as a spreadsheet
/// saves them: with commas up to the last column, and in quotes.
class TableFile {
public:
    explicit TableFile(std::string_view text);

    /// The cells of the next line; false at the end. Throws for a quote that isn't closed.
    bool Next(std::vector<std::string>& cells);
    /// Where that line begins in the file, from 1.
    int Line() const { return _line; }

private:
    bool SkipToLine();
    void ReadLine(std::vector<std::string>& cells);
    std::string Cell();
    std::string_view TakeTo(std::string_view ends);

    std::string_view _rest;
    int _line = 0;
    int _breaks = 0;  // line breaks so far
};

}  // namespace tables
