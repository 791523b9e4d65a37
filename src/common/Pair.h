#pragma once

#include <optional>
#include <utility>

/// Two values, `first` and `second`.
template <class T1, class T2>
using Pair = std::pair<T1, T2>;

/// One to three values, `v1` to `v3`, that a feature keeps in a field and refills:
///
///     std::optional<CPair<int, std::uint32_t>> _Pair_Q_Buy;
///     CPair<int, std::uint32_t>::Set(_Pair_Q_Buy, key, count);
template <class... Values>
struct CPair;

template <class T1>
struct CPair<T1> {
    T1 v1{};

    static void Set(std::optional<CPair>& holder, T1 v1) { holder = CPair{std::move(v1)}; }
};

template <class T1, class T2>
struct CPair<T1, T2> {
    T1 v1{};
    T2 v2{};

    static void Set(std::optional<CPair>& holder, T1 v1, T2 v2) {
        holder = CPair{std::move(v1), std::move(v2)};
    }
};

template <class T1, class T2, class T3>
struct CPair<T1, T2, T3> {
    T1 v1{};
    T2 v2{};
    T3 v3{};

    static void Set(std::optional<CPair>& holder, T1 v1, T2 v2, T3 v3) {
        holder = CPair{std::move(v1), std::move(v2), std::move(v3)};
    }
};
