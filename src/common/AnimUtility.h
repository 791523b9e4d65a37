#pragma once

#include <string>

#include "engine/core/Component.h"
#include "engine/core/life/Callback.h"

class Animator;

namespace AnimUtility {

/// Shows a state from `normalizeTime` (0 to 1) on. When its clip has run out, and `delayToEndSec` after it,
/// the animator is switched off and `onEndFunc` called; 1 shows the last pose and ends at once. A state that
/// loops never ends. A new play on the same animator, or hiding its object, drops the call.
///
/// False when the state can't be played. `onEndFunc` is called then as well, except without an animator or a
/// name.
bool PlayAnimAndDisableWhenEnd(const Ref<Animator>& anim, const std::string& stateName,
                               float normalizeTime = 0, float delayToEndSec = 0,
                               Callback<void()> onEndFunc = nullptr);
/// Also gives the clip's length in seconds, and whether it loops.
bool PlayAnimAndDisableWhenEnd(const Ref<Animator>& anim, const std::string& stateName, float& animClipSec,
                               bool& isLoopClip, float normalizeTime = 0, float delayToEndSec = 0,
                               Callback<void()> onEndFunc = nullptr);

}  // namespace AnimUtility
