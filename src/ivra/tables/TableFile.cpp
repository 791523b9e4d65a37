/*
 * Cuts the text of a table into lines and cells. `_rest` is the part that isn't read yet, and what
 * is read is taken off its front. Next lets SkipToLine pass what can be skipped at a glance, has
 * ReadLine split one line, and goes on if that says nothing.
 */
#include "ivra/tables/TableFile.h"

#include <algorithm>
#include <stdexcept>

namespace tables {

TableFile::TableFile(std::string_view text) : _rest(text) {
    if (constexpr std::string_view byteOrder = "\xef\xbb\xbf"; _rest.starts_with(byteOrder))
        _rest.remove_prefix(byteOrder.size());
}

bool TableFile::Next(std::vector<std::string>& cells) {
    const auto isFilled = [](const std::string& cell) { return !cell.empty(); };
    while (SkipToLine()) {
        ReadLine(cells);
        const bool saysNothing = cells[0].empty() || cells[0].starts_with('#');
        if (!saysNothing || std::any_of(cells.begin() + 1, cells.end(), isFilled)) return true;
    }
    return false;
}

void TableFile::ReadLine(std::vector<std::string>& cells) {
    _line = _breaks + 1;
    cells.clear();
    while (true) {
        cells.push_back(Cell());
        // The line break stays in the rest: SkipToLine takes it for an empty line and counts it
        // there.
        if (!_rest.starts_with(',')) break;
        _rest.remove_prefix(1);
    }
}

bool TableFile::SkipToLine() {
    while (!_rest.empty()) {
        const bool isEmpty = _rest[0] == '\n' || _rest[0] == '\r';
        if (!isEmpty && _rest[0] != '#') return true;
        TakeTo("\n");
        if (_rest.empty()) break;
        _rest.remove_prefix(1);
        ++_breaks;
    }
    return false;
}

std::string TableFile::Cell() {
    std::string cell;
    // Each turn takes one quoted piece. A quote right behind the closing one is a doubled one:
    // `"a""b"` gives a, then a quote, then b in a second turn.
    while (_rest.starts_with('"')) {
        _rest.remove_prefix(1);
        const std::string_view inner = TakeTo("\"");
        if (_rest.empty()) throw std::runtime_error("a quote isn't closed");
        _rest.remove_prefix(1);
        _breaks += static_cast<int>(std::count(inner.begin(), inner.end(), '\n'));
        cell += inner;
        if (_rest.starts_with('"')) cell += '"';
    }
    cell += TakeTo(",\n");
    if (cell.ends_with('\r')) cell.pop_back();
    return cell;
}

std::string_view TableFile::TakeTo(std::string_view ends) {
    const std::string_view taken = _rest.substr(0, _rest.find_first_of(ends));
    _rest.remove_prefix(taken.size());
    return taken;
}

}  // namespace tables
