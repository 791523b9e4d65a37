#pragma once

#include <string>
#include <utility>

#include <httplib.h>

#include "engine/system/Json.h"
#include "services/Accounts.h"
#include "services/Records.h"

/// The service's own codes.
enum Code {
    NothingToSign = 202,
    Unreadable = 400,
    Unknown = 404,
    SessionEnded = 910,
    BoundToAnother = 12204
};

/// A request, and what the service knows.
struct Question {
    std::string Value(const char* name) const { return request.get_param_value(name); }
    std::string Device() const { return "device " + request.get_header_value("JUX-UDID"); }
    /// The platform's token is another one each time, so one account of each platform belongs to a device.
    std::string Platform() const { return Value("type") + " of " + Device(); }
    std::string Caller() const { return accounts.FindByKey(Value("access_token")); }

    const httplib::Request& request;
    Accounts& accounts;
    Records& records;
};

/// An error code, or data.
struct Reply {
    Reply(int code, Json data = nullptr) : code(code), data(std::move(data)) {}
    Reply(Json data) : data(std::move(data)) {}

    int code = 0;
    Json data;
};
