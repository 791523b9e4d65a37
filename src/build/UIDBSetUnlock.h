#pragma once

/// Where the player buys the next piece of land. There is none to buy yet.
class UIDBSetUnlock {
public:
    static void Open() {}
};
