#pragma once

#include <string>

#include "ui/UIBase.h"

class Text;

/// How a session ended, the gravest last.
enum class SessionEnd {
    Lost,     // the connection; a login that succeeds mends it
    NoPlace,  // there is nowhere to stand
    Kicked    // the server wants the player no more
};

/// Knows that the session is over, and asks the player how to go on. The question lies over everything and
/// waits for its answer; only one of a graver end takes its place.
class UISessionOver : public UIBase {
public:
    /// False while the window isn't loaded: then nobody is asked.
    static bool Ask(SessionEnd end, std::string text, Callback<void()> confirmed);
    /// From the first question until a login succeeds or the game begins again.
    static bool IsOver() { return _isOver; }

    /// A login has succeeded: with it ends the question whether to connect again.
    static void Reconnected();
    /// The game begins again, with a connection of its own. Nor does any other question of the last one stay.
    static void Forget();

    void Bind(Binder& bind) override;

private:
    void Confirm();
    static void End();

    Ref<Text> content;
    Callback<void()> _confirmed;

    static inline bool _isOver = false;
    static inline SessionEnd _end = SessionEnd::Lost;
};
