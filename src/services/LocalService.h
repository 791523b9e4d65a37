#pragma once

#include "services/AccountService.h"

/// The local account service for this run. The SDK's settings point at it, and scripts can make it fail:
/// `service cut appconf` (see `Troubles`), or ask what has come: `service event sdk.device`. It has to end
/// before the program does: it still answers till then.
class LocalService {
public:
    LocalService();

private:
    AccountService _service;
};
