#pragma once

#include <algorithm>
#include <iterator>
#include <utility>
#include <vector>

#include "engine/core/life/Callback.h"

/// An ordered list of callbacks that are told together. Listeners may come and go while it is being raised:
/// a running raise keeps to the list that it began with, but never calls one whose owner has gone.
template <class... Args>
class Signal {
public:
    using Listener = Callback<void(Args...)>;

    Signal() = default;
    Signal(const Signal&) {}  // listeners belong to the one they were added to
    /// Takes the listeners away: `std::exchange(signal, {})(...)` tells them once.
    Signal(Signal&& other) noexcept : _list(std::exchange(other._list, nullptr)) {}
    Signal& operator=(const Signal&) { return *this; }
    ~Signal() { Drop(_list); }

    void Add(Listener listener) {
        std::vector<Listener> gone;  // what they hold may come back here as it goes: last, at the end
        auto& own = Own().listeners;
        if (own.size() == own.capacity()) {
            const auto dead = std::stable_partition(
                own.begin(), own.end(), [](const Listener& old) { return static_cast<bool>(old); });
            gone.assign(std::make_move_iterator(dead), std::make_move_iterator(own.end()));
            own.erase(dead, own.end());
        }
        own.push_back(std::move(listener));
    }

    /// Takes off the first listener that equals this one.
    void Remove(const Listener& listener) {
        if (!_list) return;
        const auto& now = _list->listeners;
        const auto found = std::find(now.begin(), now.end(), listener);
        if (found == now.end()) return;
        const auto place = found - now.begin();
        auto& own = Own().listeners;
        const Listener gone = std::move(own[place]);  // what it holds may come back here as it goes
        own.erase(own.begin() + place);
    }

    /// This listener alone, in place of all that were there.
    void Set(Listener listener) {
        Clear();
        Add(std::move(listener));
    }

    void Clear() { Drop(std::exchange(_list, nullptr)); }

    bool Empty() const { return !_list || _list->listeners.empty(); }

    /// Calls every listener in the order of their coming. An exception ends the raise and goes to the caller.
    void operator()(Args... args) const {
        if (!_list) return;
        struct Reading {
            List* list;
            explicit Reading(List* list) : list(list) { ++list->holders; }
            ~Reading() { Drop(list); }
        } reading(_list);
        for (const Listener& listener : reading.list->listeners)
            listener(args...);
    }

private:
    struct List {
        std::vector<Listener> listeners;
        int holders = 1;
    };

    /// The list to change: a copy while a raise still reads the old one.
    List& Own() {
        if (!_list) _list = new List;
        if (_list->holders > 1) {
            List* copy = new List{_list->listeners};
            Drop(std::exchange(_list, copy));
        }
        return *_list;
    }

    static void Drop(List* list) {
        if (list && --list->holders == 0) delete list;
    }

    List* _list = nullptr;
};
