/*
 * Fills one tip with the name of a result, how many of it the player owns, what it takes and how
 * long it lasts. The entries check the rows before they write the texts, since a missing row logs,
 * hides the tip and ends the call. ShowNeeds fills the places for materials, ShowResult the name
 * and owned number, and TimeText picks the wording of the time. A plant and an animal share one
 * path, the animal's name being taken from its result's row.
 */
#include "farm/ProduceTip.h"

#include <array>

#include "data/GameDataManager.h"
#include "data/StringReader.h"
#include "data/resources/Reward.h"
#include "data/rows/ItemsRows.h"
#include "engine/core/Log.h"
#include "engine/ui/UIRect.h"
#include "engine/ui/graphics/Text.h"
#include "ui/look/AutoRawImage.h"

COMPONENT(ProduceTip);

namespace {

constexpr const char* noResult = "Error 目標資料異常";
constexpr const char* noMaterial = "Error 材料資料異常";

/// The text for seconds, minutes, hours and days.
using TimeTexts = std::array<std::int32_t, 4>;
// Shortest unit first, as TimeText indexes them, which is why the ids run backwards.
constexpr TimeTexts producing{1811088, 1811087, 1811086, 1811085};
constexpr TimeTexts watering{1811092, 1811091, 1811090, 1811089};

// Picks the text by the largest unit that isn't zero and passes the numbers from large to small.
// 90 takes texts[1] with 1 and 30, 3725 takes texts[2] with 1, 2 and 5, and 90000 takes texts[3]
// with 1, 1, 0 and 0.
std::string TimeText(const TimeTexts& texts, std::int32_t seconds) {
    using StringReader::GetString;
    constexpr std::int32_t minute = 60, hour = 3600, day = 86400;
    const std::int32_t s = seconds % minute, m = seconds % hour / minute, h = seconds % day / hour;
    if (seconds < minute) return GetString(texts[0], seconds);
    if (seconds < hour) return GetString(texts[1], m, s);
    if (seconds < day) return GetString(texts[2], h, m, s);
    return GetString(texts[3], seconds / day, h, m, s);
}

}  // namespace

void ProduceTip::Bind(Binder& bind) {
    BIND_FIELDS(bind, itemName, inBoxText, NeedTime, layoutList, IconList, itemCountList);
}

bool ProduceTip::Has(std::int32_t item, const char* message) {
    if (GameDataManager::GetData<Itemlist>(item, Key::Any)) return true;
    Log::Error("{}", message);
    CloseTip();
    return false;
}

bool ProduceTip::ShowNeeds(std::span<const Need> needs) {
    constexpr std::int32_t enough = 1811093, tooFew = 1811094;
    std::size_t shown = 0;
    // Runs over the places and not the needs, so places left over from a longer list are emptied.
    // IconList and itemCountList share the index and must be at least as long as layoutList.
    for (std::size_t k = 0; k < layoutList.size(); ++k) {
        layoutList[k]->SetActive(false);
        const bool isThere = k < needs.size() && needs[k].item != 0;
        if (isThere && !Has(needs[k].item, noMaterial)) return false;
        if (!isThere) {
            itemCountList[k]->SetText("");
            IconList[k]->Hide();
            continue;
        }
        const std::uint32_t owned = Reward::GetPlayerHaveNum(needs[k].item);
        // Widened to 64 bits because one side is unsigned and the other signed: compared directly,
        // a negative count would turn into a huge one.
        const bool isEnough = std::int64_t{owned} >= needs[k].count;
        IconList[k]->Reload(GameDataManager::GetData<Itemlist>(needs[k].item, Key::Any)->ItemIcon._String());
        itemCountList[k]->SetText(StringReader::GetString(isEnough ? enough : tooFew, owned, needs[k].count));
        ++shown;
    }
    // Just one backdrop is lit, the one for the number of materials shown: three light
    // layoutList[2], none leaves all dark.
    if (shown > 0) layoutList[shown - 1]->SetActive(true);
    return true;
}

void ProduceTip::ShowResult(std::int32_t nameID, std::int32_t item) {
    constexpr std::int32_t owned = 1800121;
    itemName->SetText(StringReader::GetString(nameID));
    inBoxText->SetText(StringReader::GetString(owned, Reward::GetPlayerHaveNum(item)));
}

void ProduceTip::ShowProduceTip(std::int32_t result, std::span<const std::int32_t> materials,
                                std::span<const std::int32_t> needs, std::int32_t seconds) {
    object->SetActive(true);
    // The lists are paired by index, so with unequal lengths the loop below could read past the
    // end of materials.
    if (materials.size() != needs.size()) {
        Log::Error("Error 資料長度不符合");
        return CloseTip();
    }
    std::vector<Need> all;
    for (std::size_t k = 0; k < needs.size(); ++k)
        all.push_back({materials[k], needs[k]});
    // The result is checked first, so its row can be read without a test below.
    if (!Has(result, noResult) || !ShowNeeds(all)) return;
    ShowResult(GameDataManager::GetData<Itemlist>(result, Key::Any)->ItemName, result);
    NeedTime->SetText(TimeText(producing, seconds));
}

void ProduceTip::ShowPlanteTip(std::int32_t nameID, std::int32_t result, std::int32_t seed,
                               std::int32_t seconds) {
    object->SetActive(true);
    // A seed of 0 counts as an empty place: the tip then shows without a material. The array lives
    // until the call has returned, which is long enough for the span.
    if (!Has(result, noResult) || !ShowNeeds(std::array{Need{seed, 1}})) return;
    ShowResult(nameID, result);
    NeedTime->SetText(TimeText(producing, seconds));
}

void ProduceTip::ShowAnimalProduceTip(std::int32_t result, std::int32_t source, std::int32_t seconds) {
    // Checked here as well as in ShowPlanteTip, because the name is read from the row before that
    // call.
    if (Has(result, noResult))
        ShowPlanteTip(GameDataManager::GetData<Itemlist>(result, Key::Any)->ItemName, result, source,
                      seconds);
}

void ProduceTip::ShowWateringTip(std::int32_t nameID, std::int32_t item, std::int32_t seconds) {
    object->SetActive(true);
    if (!ShowNeeds(std::array{Need{item, 1}})) return;
    ShowResult(nameID, item);
    NeedTime->SetText(TimeText(watering, seconds));
}

void ProduceTip::setAnchoredPos(float x, float y) {
    object->Rect()->SetAnchoredPosition({x, y});
}
void ProduceTip::setPos(float x, float y, float z) {
    object->transform.SetPosition({x, y, z});
}
