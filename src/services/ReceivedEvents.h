#pragma once

#include <memory>
#include <mutex>
#include <string>

#include "engine/system/JsonFwd.h"

namespace httplib {
struct Request;
}  // namespace httplib

/// The events that clients have sent, kept over a restart. A device's id is kept as its digest only.
class ReceivedEvents {
public:
    /// Reads what earlier runs left. Throws `std::system_error` when it is there and can't be opened.
    ReceivedEvents();
    ~ReceivedEvents();

    /// Takes the batch of a client that has the keys. Gives the answer's error code.
    int Answer(const httplib::Request& request);
    /// One that has come before changes nothing. Throws when it can't be read.
    void Take(const std::string& batch);
    /// Throws when no event of this name has come: `sdk.device`.
    void Expect(const std::string& name) const;

private:
    mutable std::mutex _lock;
    std::unique_ptr<Json> _document;  // {"batches": [number], "events": [packet]}
};
