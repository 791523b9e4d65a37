#include "engine/core/life/Signal.h"

#include <algorithm>
#include <iterator>

void Listeners::Add(AnyCallback listener) {
    std::vector<AnyCallback> gone;  // what they hold may come back here as it goes: last, at the end
    auto& own = Own().callbacks;
    if (own.size() == own.capacity()) {
        const auto dead = std::stable_partition(
            own.begin(), own.end(), [](const AnyCallback& old) { return static_cast<bool>(old); });
        gone.assign(std::make_move_iterator(dead), std::make_move_iterator(own.end()));
        own.erase(dead, own.end());
    }
    own.push_back(std::move(listener));
}

void Listeners::Remove(const AnyCallback& listener) {
    if (!_list) return;
    const auto& now = _list->callbacks;
    const auto found = std::find(now.begin(), now.end(), listener);
    if (found == now.end()) return;
    const auto place = found - now.begin();
    auto& own = Own().callbacks;
    const AnyCallback gone = std::move(own[place]);  // what it holds may come back here as it goes
    own.erase(own.begin() + place);
}

/// The list to change: a copy while a raise still reads the old one.
Listeners::List& Listeners::Own() {
    if (!_list) _list = new List;
    if (_list->holders > 1) {
        List* copy = new List{_list->callbacks};
        Drop(std::exchange(_list, copy));
    }
    return *_list;
}

void Listeners::Drop(List* list) {
    if (list && --list->holders == 0) delete list;
}
