/*
 * Gathers each refusal's text number in one table: `RefusalText` objects add theirs as they are
 * constructed, and `Of` looks them up later.
 */
#include "session/RefusalText.h"

#include <stdexcept>

static std::map<Protocol::eErrorId, std::int32_t>& Texts() {
    // Made at the first call, so lists in other source files can register whatever the order of
    // start-up.
    static auto& texts = *new std::map<Protocol::eErrorId, std::int32_t>;
    return texts;
}

RefusalText::RefusalText(Protocol::eErrorId code, std::int32_t text) {
    if (!Texts().emplace(code, text).second)
        throw std::logic_error("two texts for the refusal " + NameOf(code));
}

std::int32_t RefusalText::Of(Protocol::eErrorId code) {
    const auto found = Texts().find(code);
    return found == Texts().end() ? 0 : found->second;
}

const std::map<Protocol::eErrorId, std::int32_t>& RefusalText::All() {
    return Texts();
}
