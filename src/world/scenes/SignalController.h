#pragma once

#include <string>
#include <vector>

#include "engine/core/Component.h"

class CutScene;

/// Goes with a cut-scene: while any plays, its window is shown. Scenes that do more while they play derive
/// from it.
class SignalController : public Component {
public:
    /// By the name of the cut-scene's object, which is shown for it; null when there is none.
    static SignalController* Play(const std::string& name);
    /// Ends all that play, and hides them.
    static void Stop();
    static bool isPlay() { return !playing.empty(); }
    /// This one plays, or was paused.
    bool IsUnderWay() const;

protected:
    void Created() override;
    void Disabled() override { End(); }
    virtual void OnPlay();
    virtual void OnStop();

private:
    void Begin();
    void End();

    static inline std::vector<SignalController*> playing;
};
