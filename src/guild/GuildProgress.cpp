#include "guild/GuildProgress.h"

#include "data/StringReader.h"
#include "engine/ui/controls/Slider.h"
#include "engine/ui/graphics/Text.h"

void ShowProgress(Slider& bar, Text& text, std::int64_t done, std::int64_t needed) {
    constexpr std::int32_t ofAll = 1800113;
    text.SetText(StringReader::GetString(ofAll, done, needed));
    bar.SetValueQuietly(needed < 1 ? 1 : static_cast<float>(done) / static_cast<float>(needed));
}
