/*
 * Writes progress as text and as a share of a bar, with a case of its own where nothing is needed.
 */
#include "guild/GuildProgress.h"

#include <string>

#include "data/StringReader.h"
#include "engine/ui/controls/Slider.h"
#include "engine/ui/graphics/Text.h"

void ShowProgress(Slider& bar, Text& text, std::int64_t done, std::int64_t needed) {
    // With 0 done and 0 needed the text still shows both numbers, though the bar is full; the test
    // for less than 1 below also avoids a division by zero.
    const bool isAtTheEnd = needed < 1 && done > 0;
    text.SetText(isAtTheEnd ? std::to_string(done) : StringReader::GetSomeOfAll(done, needed));
    bar.SetValueQuietly(needed < 1 ? 1 : static_cast<float>(done) / static_cast<float>(needed));
}
