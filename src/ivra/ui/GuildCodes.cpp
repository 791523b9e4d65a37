#include <algorithm>
#include <charconv>
#include <string>

#include "ivra/core/Twin.h"

namespace {

/// A guild's code is its id to the base of 36, in capital letters.
struct UIManagerC : Twin {
    void ChangeGuildIDToString(std::uint64_t& id, NString& code) {
        _code.resize(13);  // as long as the largest id
        _code.resize(std::to_chars(_code.data(), _code.data() + _code.size(), id, 36).ptr - _code.data());
        std::transform(_code.begin(), _code.end(), _code.begin(), [](char c) { return std::toupper(c); });
        code._ptr = _code.c_str();
    }
    void ChangeGuildStringToID(NString& code, std::uint64_t& id) {
        const std::string_view text = code._ptr ? code._ptr : "";
        const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), id, 36);
        if (error != std::errc() || end != text.data() + text.size()) id = 0;
    }

private:
    std::string _code;
};
TWIN(UIManagerC) {
    twins.Function("ChangeGuildIDToString", &UIManagerC::ChangeGuildIDToString);
    twins.Function("ChangeGuildStringToID", &UIManagerC::ChangeGuildStringToID);
}

}  // namespace
