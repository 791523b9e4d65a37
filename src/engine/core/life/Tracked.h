#pragma once

#include <cstdint>
#include <utility>

/// Says of one tracked thing whether it still lives. Lasts for as long as somebody asks.
class Life {
public:
    Life() = default;
    Life(const Life& other) : _note(other._note) {
        if (_note) ++_note->holders;
    }
    Life(Life&& other) noexcept : _note(std::exchange(other._note, nullptr)) {}
    Life& operator=(Life other) noexcept {
        std::swap(_note, other._note);
        return *this;
    }
    ~Life() {
        if (_note && --_note->holders == 0) delete _note;
    }

    static Life Begin();
    void End() { _note->alive = false; }

    bool Alive() const { return _note && _note->alive; }
    /// False for a life that was never begun.
    explicit operator bool() const { return _note; }

private:
    struct Note {
        std::uint32_t holders = 1;
        bool alive = true;
    };
    Note* _note = nullptr;
};

/// Base of everything that a `Ref` may point to or that may own a callback, a routine or a delayed call:
/// engine objects and components, and plain classes such as game states and services.
/// Used on the frame thread only.
class Tracked {
public:
    Tracked() = default;
    Tracked(const Tracked&) {}
    Tracked& operator=(const Tracked&) { return *this; }
    virtual ~Tracked() { EndLife(); }

    /// False from the call that destroys the thing on.
    bool IsAlive() const { return !_life || _life.Alive(); }
    const Life& GetLife() const {
        if (!_life) BeginLife();
        return _life;
    }

protected:
    /// From now on every handle to this thing reads as none, and its callbacks do nothing.
    void EndLife();

private:
    void BeginLife() const;

    mutable Life _life;
};

/// Owns callbacks that shall come whatever goes meanwhile, until the program ends.
const Tracked* Forever();
