#include <algorithm>
#include <charconv>
#include <string>

#include "engine/system/NumberIn.h"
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
        id = NumberIn<std::uint64_t>(code._ptr ? code._ptr : "", 36).value_or(0);
    }

private:
    std::string _code;
};
TWIN(UIManagerC) {
    twins.Function("ChangeGuildIDToString", &UIManagerC::ChangeGuildIDToString);
    twins.Function("ChangeGuildStringToID", &UIManagerC::ChangeGuildStringToID);
}

}  // namespace
