#pragma once

#include "sdk/modules/account/JUXAccountManagementGuideline.h"

/// The ways to sign in that the game offers.
struct JUXAccountManagerGuidelineMockCompatProxy : JUX::JUXAccountManagerGuidelineDefaultCompatProxy {
    std::vector<JUX::JUXLoginType> GetSupportedLoginTypes() override {
        return {JUX::JUXLoginType::Guest, JUX::JUXLoginType::JUXAccount, JUX::JUXLoginType::GooglePlus};
    }
};
