#include "account/overlay/UILoadingTip.h"

#include <numeric>

#include "data/GameDataManager.h"
#include "data/StringReader.h"
#include "engine/core/time/Clock.h"
#include "engine/math/Random.h"
#include "engine/ui/graphics/Text.h"

COMPONENT(UILoadingTip);

void UILoadingTip::Created() {
    constexpr std::int32_t firstTip = 1900128;
    std::iota(_tipPkeyList.begin(), _tipPkeyList.end(), firstTip);
    _tips = object->Get<Text>();
}

void UILoadingTip::Enabled() {
    for (int end = static_cast<int>(_tipPkeyList.size()); end > 1; --end)
        std::swap(_tipPkeyList[end - 1], _tipPkeyList[Random::Whole(0, end)]);
    _tipTime = 0;
    _tipIndex = -1;
}

void UILoadingTip::Update() {
    constexpr float _tipTimeMax = 5;
    if (!_tips || !GameDataManager::IsLoaded()) return;
    _tipTime += Clock::Delta();
    if (_tipIndex >= 0 && _tipTime < _tipTimeMax) return;
    _tipTime = 0;
    _tipIndex = (_tipIndex + 1) % static_cast<int>(_tipPkeyList.size());
    _tips->SetText(StringReader::GetString(_tipPkeyList[_tipIndex]));
}
