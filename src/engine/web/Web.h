#pragma once

#include <cstddef>
#include <cstdint>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "engine/core/life/Callback.h"

struct WebAnswer;
using WebHeaders = std::vector<std::pair<std::string, std::string>>;
using WebCallback = Callback<void(const WebAnswer&)>;

/// What to ask, apart from the form of a post.
struct WebRequest {
    std::string address;  // http or https
    WebHeaders headers;   // sent in this order
    int timeout = 0;      // whole seconds for all of it, 0 for none
    /// It carries what only this host may know: no redirect leads to another, or from https to http.
    bool isSecret = false;
};

/// What came back. A request has failed when the network or its status did.
struct WebAnswer {
    /// Bytes of a body; a longer one counts as a failure of the network.
    static constexpr std::size_t longest = 64 << 20;

    int status = 0;  // 0 when the server said nothing
    WebHeaders headers;
    std::string body;
    bool networkFailed = false;  // no connection, time-out, aborted, cut off
    std::string error;           // empty when all went well; never holds the address

    bool StatusFailed() const { return status >= 400; }
    bool Failed() const { return networkFailed || StatusFailed(); }
    /// The first header of this name, in any letter case, or none.
    const std::string* Header(std::string_view name) const;
};

/// Requests to web servers. Each is answered exactly once, on the frame thread, in a later frame; one whose
/// owner has gone is dropped.
namespace Web {

using Number = std::uint64_t;

Number Get(WebRequest request, WebCallback answered);
/// Sends a form, "name=value&name=value", that the caller has escaped.
Number Post(WebRequest request, std::string form, WebCallback answered);

/// Ends a request. If it hadn't been answered yet, the answer says that the network failed.
void Abort(Number request);

/// Whether nobody on the way can read along: by https, or to this very device.
bool IsPrivate(const std::string& address);

/// Where a page's link leads, which may leave out what stays the same. Empty unless that is another web page.
std::string Follow(const std::string& page, const std::string& link);

/// Whether anybody still waits for an answer.
bool IsBusy();

}  // namespace Web
