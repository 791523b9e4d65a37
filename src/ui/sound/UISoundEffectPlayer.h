#pragma once

#include <memory>
#include <string>

#include "engine/core/Binder.h"
#include "engine/core/time/Routine.h"

class Sound;

/// Has a sound that it knows by its address, and loads it once the tables are there.
class SoundByAddress : public Component {
protected:
    explicit SoundByAddress(std::string_view field) : _field(field) {}
    void Start() override;
    virtual void Loaded() {}
    void Bind(Binder& bind) override { bind.AddField(_field, _address); }

    std::shared_ptr<const Sound> _audioClip;  // none until it has come, and when there is none

private:
    Routine Load();

    std::string_view _field;
    std::string _address;
};

/// A sound of the interface. On a button or switch it takes the place of the usual one:
/// `"components": { "UISoundEffectPlayer": { "SEAddress": "sounds/Coin" } }`.
class UISoundEffectPlayer : public SoundByAddress {
public:
    UISoundEffectPlayer() : SoundByAddress("SEAddress") {}

    void PlaySE() const;
    /// For switches: only when they are turned on.
    void PlaySE(bool b) const {
        if (b) PlaySE();
    }
};

/// The music of the place in which it stands. It begins whenever this is shown.
class BGMPlayer : public SoundByAddress {
public:
    BGMPlayer() : SoundByAddress("BGMAddress") {}

    void PlayBGM() const;

protected:
    void Enabled() override { PlayBGM(); }
    void Loaded() override;
};
