#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/core/Binder.h"

class VFXObject;

/// Plays the effects of a model or a scene by their names. An effect is loaded once and kept, hidden, until
/// it is played again; it goes by its address, or by its node's name when it came with the model. Case
/// doesn't matter.
class VFXAnimator : public Component {
public:
    /// Begins an effect anew. With `bInstantiate` one that still runs goes on, and another begins beside it.
    /// None when there is no such effect: it has to be loaded first.
    VFXObject* Play(std::string_view name, bool bInstantiate = false);
    // For the events of clips, too
    void FX(std::string name) { Play(name, true); }
    void SD(std::string name) { Play(name, true); }
    /// The same, after loading it if need be.
    void LoadAndPlay(const std::string& address);

    VFXObject* FindFX(std::string_view name, bool bInstantiate);
    /// Nothing for an effect that is there already, or on its way. The action isn't called when it fails.
    void LoadFX(const std::string& name, Callback<void()> finishAction = {});

    void Bind(Binder& bind) override;

protected:
    void Created() override;

private:
    void TakePreset(Object* made);

    std::vector<std::string> vfxObjectRoot;  // addresses of effects that are loaded with it
    std::vector<Ref<VFXObject>> vfxList;     // files may name those that lie below it
    std::vector<std::string> vfxLoad;        // on their way
    int loadCount = -1;                      // of loads; -1: none was ever asked for
};
