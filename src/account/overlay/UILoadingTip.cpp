/*
 * Shuffles ten text ids at each showing, waits for the game data and then changes the tip every
 * five seconds.
 */
#include "account/overlay/UILoadingTip.h"

#include <numeric>

#include "data/GameDataManager.h"
#include "data/StringReader.h"
#include "engine/math/Random.h"
#include "engine/ui/graphics/Text.h"

COMPONENT(UILoadingTip);

void UILoadingTip::Created() {
    constexpr std::int32_t firstTip = 1900128;
    // Ten ids in a row, 1900128 to 1900137.
    std::iota(_tipPkeyList.begin(), _tipPkeyList.end(), firstTip);
    _tips = object->Get<Text>();
}

void UILoadingTip::Shown() {
    // Shuffles from the back. `Whole` must leave out its upper bound, or the first step could
    // reach index 10, past the array.
    for (int end = static_cast<int>(_tipPkeyList.size()); end > 1; --end)
        std::swap(_tipPkeyList[end - 1], _tipPkeyList[Random::Whole(0, end)]);
    if (_tips) ::StartRoutine(WhileShown(), ShowTips());
}

Routine UILoadingTip::ShowTips() {
    constexpr float _tipTimeMax = 5;
    co_await Until([] { return GameDataManager::IsLoaded(); });
    for (std::size_t next = 0;; next = (next + 1) % _tipPkeyList.size()) {
        _tips->SetText(StringReader::GetString(_tipPkeyList[next]));
        co_await Seconds(_tipTimeMax);
    }
}
