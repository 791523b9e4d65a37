/*
 * Builds the coloured tag name that precedes a log line and keeps each finished name in a map, so
 * later lines with the same tags just look it up.
 */
#include "data/log/TagLog.h"

#include <map>

namespace {

/// Names that were made once, by their tags.
auto& _TagMap_Enum_Name() {
    static auto& names = *new std::map<TagEnum, std::string>{{TagEnum::Brue, "[kx]"}};
    return names;
}

constexpr std::pair<TagEnum, std::string_view> _TagEnumVals[] = {
    {TagEnum::api, "api"}, {TagEnum::Brue, "Brue"}, {TagEnum::galleon, "galleon"}};

}  // namespace

Signal<TagEnum>& TagLog<>::OnChangeTagEvent() {
    static auto& changed = *new Signal<TagEnum>;
    return changed;
}

// The filter is stored first, so listeners that read TagLogFilter already see the new one.
void TagLog<>::SetTagLogFilter(TagEnum tags) {
    TagLogFilter = tags;
    OnChangeTagEvent()(tags);
}

// TagEnum::galleon becomes [galleon], then is wrapped in grey and stored; the next call finds it
// starting with '<' and doesn't wrap it again. Without a known bit, as for 8, the empty name is
// returned unstored.
std::string TagLog<>::GetEnumName(TagEnum tags) {
    auto& names = _TagMap_Enum_Name();
    std::string name;
    if (const auto known = names.find(tags); known != names.end()) {
        name = known->second;
    } else {
        for (const auto& [tag, plain] : _TagEnumVals) {
            if ((tags & tag) == TagEnum{}) continue;
            const auto single = names.find(tag);
            name += single != names.end() ? single->second : fmt::format("[{}]", plain);
        }
    }
    if (name.empty()) return name;
    if (!name.starts_with('<')) name = fmt::format("<color=grey>{}</color>", name);
    return names[tags] = name;
}

void TagLog<>::Write(TagEnum tags, ::Log::Level level, std::string_view text, const Object* context) {
    ::Log::Write(level, fmt::format("{} {}", GetEnumName(tags), text), context);
}
