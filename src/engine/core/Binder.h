#pragma once

#include <functional>
#include <string>
#include <string_view>
#include <type_traits>
#include <variant>
#include <vector>

#include "engine/core/Component.h"
#include "engine/core/life/Signal.h"

struct FieldKind;

/// The one value that a handler may take: a constant from the file, or what the control has to tell.
using Argument = std::variant<std::monostate, bool, int, float, std::string>;

/// A component lists its fields and handlers here, once, for files and copies:
///
///     void UIHint::Bind(Binder& bind) {
///         BIND_FIELDS(bind, title, typeYesNo);
///         BIND_HANDLERS(bind, ClickConfirm);
///     }
class Binder {
public:
    struct Field {
        std::string_view name;
        void* place;
        const FieldKind* kind;
    };
    struct Handler {
        std::string_view name;
        std::function<void(Component&, const Argument&)> call;
    };

    template <class T>
    void AddField(std::string_view name, T& field);
    template <class Class, class... Taken>
    void AddHandler(std::string_view name, void (Class::*handler)(Taken...));

    // Compiled once, in place of anew for each type that is bound.
    void Add(Field field);
    void Add(Handler handler);

    const Field* FindField(std::string_view name) const;
    const Handler* FindHandler(std::string_view name) const;

    std::vector<Field> fields;
    std::vector<Handler> handlers;
};

// BIND_EACH(do, bind, a, b) is do(bind, a); do(bind, b);
#define BIND_PARENS ()
#define BIND_EXPAND(...) BIND_EXPAND3(BIND_EXPAND3(BIND_EXPAND3(BIND_EXPAND3(__VA_ARGS__))))
#define BIND_EXPAND3(...) BIND_EXPAND2(BIND_EXPAND2(BIND_EXPAND2(BIND_EXPAND2(__VA_ARGS__))))
#define BIND_EXPAND2(...) BIND_EXPAND1(BIND_EXPAND1(BIND_EXPAND1(BIND_EXPAND1(__VA_ARGS__))))
#define BIND_EXPAND1(...) __VA_ARGS__
#define BIND_EACH_NEXT(each, bind, first, ...) \
    each(bind, first);                         \
    __VA_OPT__(BIND_EACH_AGAIN BIND_PARENS(each, bind, __VA_ARGS__))
#define BIND_EACH_AGAIN() BIND_EACH_NEXT
#define BIND_EACH(each, bind, ...) BIND_EXPAND(BIND_EACH_NEXT(each, bind, __VA_ARGS__))

#define BIND_FIELD(bind, field) (bind).AddField(#field, field)
#define BIND_HANDLER(bind, handler) \
    (bind).AddHandler(#handler, &std::remove_reference_t<decltype(*this)>::handler)
#define BIND_FIELDS(bind, ...) BIND_EACH(BIND_FIELD, bind, __VA_ARGS__)
#define BIND_HANDLERS(bind, ...) BIND_EACH(BIND_HANDLER, bind, __VA_ARGS__)

/// A signal that files may connect too: `"click": "ClickConfirm false"` names a handler of the nearest
/// component above that has it, with at most one constant.
template <class... Values>
class Event : public Signal<Values...> {
public:
    using Listener = typename Signal<Values...>::Listener;

    /// In place of all there was, also of what the file connected.
    void Set(Listener listener) {
        Clear();
        this->Add(std::move(listener));
    }
    void Clear() {
        _links.clear();
        Signal<Values...>::Clear();
    }

private:
    friend struct EventAccess;
    struct Link {
        Ref<Component> target;
        std::string handler;
        Argument constant;
    };
    std::vector<Link> _links;
};

// How each type of field is read and copied
#include "engine/core/FieldTraits.h"
