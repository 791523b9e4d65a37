#pragma once

#include <string>

#include "engine/core/Binder.h"

/// Asks the player before the store's page opens.
class StoreQuestion : public Component {
public:
    /// Once at a time.
    static void Ask(const std::string& address);
    void Bind(Binder& bind) override;

private:
    void BtnClick_Leave() { object->Destroy(); }
    void BtnClick_Open();

    std::string _address;
};
