#pragma once

#include <utility>
#include <vector>

#include "engine/core/life/Callback.h"

/// The list of a signal, which needn't know what is told.
class Listeners {
public:
    Listeners() = default;
    Listeners(const Listeners&) {}  // listeners belong to the one they were added to
    Listeners(Listeners&& other) noexcept : _list(std::exchange(other._list, nullptr)) {}
    Listeners& operator=(const Listeners&) { return *this; }
    ~Listeners() { Clear(); }

    void Clear() { Drop(std::exchange(_list, nullptr)); }
    bool Empty() const { return !_list || _list->callbacks.empty(); }

protected:
    struct List {
        std::vector<AnyCallback> callbacks;
        int holders = 1;
    };
    /// Keeps the list as it is now for somebody who walks it.
    class Reading {
    public:
        explicit Reading(List* list) : _list(list) { ++list->holders; }
        Reading(const Reading&) = delete;
        ~Reading() { Drop(_list); }
        auto begin() const { return _list->callbacks.begin(); }
        auto end() const { return _list->callbacks.end(); }

    private:
        List* _list;
    };

    void Add(AnyCallback listener);
    void Remove(const AnyCallback& listener);

    List* _list = nullptr;

private:
    List& Own();
    static void Drop(List* list);
};

/// An ordered list of callbacks that are told together. Listeners may come and go while it is being raised:
/// a running raise keeps to the list that it began with, but never calls one whose owner has gone.
/// `std::exchange(signal, {})(...)` tells them once.
template <class... Args>
class Signal : public Listeners {
public:
    using Listener = Callback<void(Args...)>;

    void Add(Listener listener) { Listeners::Add(std::move(listener)); }
    /// Takes off the first listener that equals this one.
    void Remove(const Listener& listener) { Listeners::Remove(listener); }
    /// This listener alone, in place of all that were there.
    void Set(Listener listener) {
        Clear();
        Add(std::move(listener));
    }

    /// Calls every listener in the order of their coming. An exception ends the raise and goes to the caller.
    void operator()(Args... args) const {
        if (!_list) return;
        for (const AnyCallback& listener : Reading(_list))
            listener.Call<Args...>(args...);
    }
};
