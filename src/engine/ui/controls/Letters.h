#pragma once

#include <string>
#include <string_view>

/// Steps over the letters of a UTF-8 text, which stand at bytes.
namespace Letters {

/// The byte where the next letter begins, or the text's end.
int After(std::string_view text, int byte);
/// The byte where the letter before begins, or 0.
int Before(std::string_view text, int byte);
int Count(std::string_view text);

/// Reads the letter at a byte and moves on behind it. Broken bytes give U+FFFD.
char32_t Take(std::string_view text, int& byte);
void Append(std::string& text, char32_t letter);

}  // namespace Letters
