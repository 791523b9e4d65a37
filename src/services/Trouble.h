#pragma once

#include <mutex>
#include <string>
#include <vector>

/// What the service is told to do wrong, and for which requests.
struct Trouble {
    enum class Kind { None, Refuse, Fail, Delay, Cut, Nonsense };

    Kind kind = Kind::None;
    int number = 0;    // error code, status or seconds
    std::string path;  // a part of it; all requests when empty
    bool once = false;
};

/// Told by lines; a later line goes before an earlier one:
///
///     refuse 910 client/access_token    # answers with this error code
///     fail 500 appconf                  # answers with this status
///     delay 10 appconf                  # answers after so many seconds
///     cut client                        # ends the connection in the middle of the answer
///     nonsense appconf                  # answers something that isn't JSON
///     once cut appconf                  # only the next such request
///     well                              # all as usual again
class Troubles {
public:
    /// Throws when the line isn't understood.
    void Tell(const std::string& line);
    /// What to do with a request.
    Trouble Take(const std::string& path);

private:
    std::mutex _lock;
    std::vector<Trouble> _troubles;
};
