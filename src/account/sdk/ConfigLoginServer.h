#pragma once

#include <string>

/// A login server that the remote configuration names.
struct ConfigLoginServer {
    std::string host;
    std::string port;
};
