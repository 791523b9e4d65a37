#pragma once

#include <string>

#include "engine/core/Component.h"
#include "engine/core/life/Callback.h"
#include "engine/math/Vector.h"

/// Flies the big map's camera to a cell, then changes the zoom, shows an effect if there is one, and tells
/// that it is there:
///
///     BigMapCameraAnimation::instance()->Play(place, 0, AddressReader::GetAddress(89000047));
///
/// Clouds cover a long way until the land at its end has come. It sits on the map's root.
class BigMapCameraAnimation : public Component {
public:
    /// None outside the map.
    static BigMapCameraAnimation* instance() { return _instance; }

    using Finish = Callback<void()>;
    /// To the middle of the cell at `pos`, and the effect in the middle of that at `fxPos`. A flight that is
    /// under way ends, and doesn't tell.
    void Play(Vector3 pos, float zoom, Vector3 fxPos, const std::string& fxName, const Finish& finish = {});
    void Play(Vector3 pos, float zoom, const std::string& fxName = {}, const Finish& finish = {}) {
        Play(pos, zoom, pos, fxName, finish);
    }

    static void ShowFx(Vector3 pos, const std::string& fxName);

protected:
    void Attached() override { _instance = this; }
    void Update() override;

private:
    enum class Step { Move, Zoom, Effect, Tell, Land, Idle };

    void Advance();

    static inline Ref<BigMapCameraAnimation> _instance;

    Step step = Step::Idle;
    float time = 0;  // in this step
    Vector3 moveStart{0}, moveEnd{0};
    float zoomStart = 0, zoomEnd = 0;
    Vector3 fxPos{0};
    std::string fxName;
    Finish actionFinish;
};
