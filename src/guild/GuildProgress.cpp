#include "guild/GuildProgress.h"

#include "data/StringReader.h"
#include "engine/ui/controls/Slider.h"
#include "engine/ui/graphics/Text.h"

void ShowProgress(Slider& bar, Text& text, std::int64_t done, std::int64_t needed) {
    text.SetText(StringReader::GetSomeOfAll(done, needed));
    bar.SetValueQuietly(needed < 1 ? 1 : static_cast<float>(done) / static_cast<float>(needed));
}
