#pragma once

#include <algorithm>
#include <string>
#include <vector>

#include "sdk/modules/events/JUXEventCollection.h"

namespace JUX {

/// A limit that is another one for listed accounts. Once such an account has logged in, its limit stays.
template <class T>
class AccountLimit {
public:
    AccountLimit(T use, std::vector<std::string> JUXIDs, T currentJUXID)
        : _use(std::move(use)), _JUXIDs(std::move(JUXIDs)), _currentJUXID(std::move(currentJUXID)) {}

    /// The one that counts now.
    const T& Get() {
        const std::string account = JUXEventCollection::GetAccountCompactProxy().GetJUXId();
        if (std::ranges::find(_JUXIDs, account) != _JUXIDs.end()) _use = _currentJUXID;
        return _use;
    }

private:
    T _use;
    std::vector<std::string> _JUXIDs;
    T _currentJUXID;
};

}  // namespace JUX
