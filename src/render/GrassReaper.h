#pragma once

/// Cuts the grass where something stands. There is no such grass yet.
class GrassReaper {
public:
    static GrassReaper& GetInstance() {
        static GrassReaper reaper;
        return reaper;
    }
    /// Other things stand there now.
    void SetChanged() {}
};
