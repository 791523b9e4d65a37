#pragma once

/// When something may come up that the player hasn't asked for: no window, film or lesson has been before
/// them for so long that they have also seen what they got fly to its place. Ask it in each frame.
class QuietMoment {
public:
    bool HasCome();

private:
    double _since = 0;
    int _lastAsked = -1;
};
