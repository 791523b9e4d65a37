#pragma once

#include <unordered_map>

#include "engine/core/Binder.h"
#include "engine/math/Rotation.h"
#include "engine/system/JsonFwd.h"

// How the fields of components are read from files, copied, and linked to nodes. A type of its own needs a
// `ReadValue`, or a `FieldTraits` if it holds links.

/// What reading a field's value needs to know of the file around it.
class FieldReader {
public:
    virtual ~FieldReader() = default;
    /// By its path from the node that is being read, or from the file's top; null when there is none.
    virtual Object* FindNode(std::string_view path) const = 0;
    /// Names the file and the node. The reading goes on.
    virtual void Error(std::string_view text) const = 0;
    /// The component whose field is read.
    Component* component = nullptr;
};

/// Which object or component of a copy stands for which of the template.
class LinkMap {
public:
    void Add(const Object& original, Object& copy) { _objects[&original] = &copy; }
    void Add(Component& original, Component& copy) { _components.emplace_back(&original, &copy); }

    /// The copy's own, or the given one when it lies outside the template.
    Object* Of(Object* original) const;
    Component* Of(Component* original) const;
    template <class T>
    T* Of(T* original) const {
        return static_cast<T*>(Of(static_cast<Component*>(original)));
    }
    void CopyFields() const;

private:
    std::unordered_map<const Object*, Object*> _objects;
    std::vector<std::pair<Component*, Component*>> _components;
};

/// How the fields of one type are set from a file, copied, linked to the node of their name, and shown in
/// logs.
struct FieldKind {
    void (*read)(void* field, const Json& value, const FieldReader& reader);
    void (*copy)(void* field, const void* from, const LinkMap& copies);
    /// Points the field to the node or to its component of the right kind; false when it has none.
    /// A list takes one more with every call. Null for plain values.
    bool (*link)(void* field, Object& node);
    bool isList = false;
    std::string_view linkedKind;
    std::string_view type;
    void (*show)(const void* field, std::string& text);
};

void ReadValue(const Json& from, bool& to);
void ReadValue(const Json& from, int& to);
void ReadValue(const Json& from, float& to);
void ReadValue(const Json& from, std::string& to);
void ReadValue(const Json& from, Vector2& to);
void ReadValue(const Json& from, Vector3& to);
void ReadValue(const Json& from, Vector4& to);
void ReadValue(const Json& from, Quaternion& to);
void ReadValue(const Json& from, Color& to);
void ReadValue(const Json& from, Rect& to);

// Each adds the value to the text.
void ShowValue(bool value, std::string& text);
void ShowValue(int value, std::string& text);
void ShowValue(float value, std::string& text);
void ShowValue(const std::string& value, std::string& text);
void ShowValue(const Vector2& value, std::string& text);
void ShowValue(const Vector3& value, std::string& text);
void ShowValue(const Vector4& value, std::string& text);
void ShowValue(const Quaternion& value, std::string& text);
void ShowValue(const Color& value, std::string& text);
void ShowValue(const Rect& value, std::string& text);
/// What a link leads to, by its path.
void ShowValue(const Object* value, std::string& text);

std::size_t ElementCount(const Json& list);
const Json& ElementAt(const Json& list, std::size_t index);
const Json* MemberOf(const Json& object, std::string_view name);
std::string TextOf(const Json& value);

/// Points a link to the node that a file names. The reader is told when there is none, or none of that kind.
void ReadLink(const FieldKind& kind, void* field, const Json& name, const FieldReader& reader);

template <class T>
T ArgumentAs(const Argument& argument) {
    using Plain = std::remove_cvref_t<T>;
    return std::visit(
        [](const auto& value) -> Plain {
            using Value = std::remove_cvref_t<decltype(value)>;
            if constexpr (std::is_same_v<Value, Plain>)
                return value;
            else if constexpr (std::is_arithmetic_v<Value> &&
                               (std::is_arithmetic_v<Plain> || std::is_enum_v<Plain>))
                return static_cast<Plain>(value);
            else
                return Plain{};
        },
        argument);
}

template <class T>
struct FieldTraits;
template <class T>
const FieldKind& FieldKindOf();

/// By its type's name where there is nothing better.
template <class T>
void ShowField(const T& field, std::string& text) {
    if constexpr (requires { FieldTraits<T>::Show(field, text); })
        FieldTraits<T>::Show(field, text);
    else if constexpr (std::is_enum_v<T>)
        ShowValue(static_cast<int>(field), text);
    else if constexpr (requires { ShowValue(field, text); })
        ShowValue(field, text);
    else
        text += TypeName<T>();
}

template <class T>
struct FieldTraits {
    static void Read(T& field, const Json& value, const FieldReader& reader) {
        if constexpr (std::is_enum_v<T>) {
            int number = 0;
            ReadValue(value, number);
            field = static_cast<T>(number);
        } else if constexpr (requires(Binder & bind) { field.Bind(bind); }) {
            Binder bind;
            field.Bind(bind);
            for (const auto& inner : bind.fields)
                if (const Json* member = MemberOf(value, inner.name))
                    inner.kind->read(inner.place, *member, reader);
        } else {
            ReadValue(value, field);
        }
    }
    static void Copy(T& field, const T& from, const LinkMap& copies) {
        if constexpr (requires(Binder & bind) { field.Bind(bind); }) {
            Binder to, original;
            field.Bind(to);
            const_cast<T&>(from).Bind(original);
            for (std::size_t i = 0; i < to.fields.size(); ++i)
                to.fields[i].kind->copy(to.fields[i].place, original.fields[i].place, copies);
        } else {
            field = from;
        }
    }
};

template <class T>
struct FieldTraits<Ref<T>> {
    static constexpr bool isLink = true;
    static constexpr std::string_view Kind() { return TypeName<T>(); }

    static bool Link(Ref<T>& field, Object& node) {
        if constexpr (std::is_same_v<T, Object>)
            field = &node;
        else
            field = node.Get<T>();
        return field;
    }
    static void Read(Ref<T>& field, const Json& value, const FieldReader& reader) {
        ReadLink(FieldKindOf<Ref<T>>(), &field, value, reader);
    }
    static void Copy(Ref<T>& field, const Ref<T>& from, const LinkMap& copies) {
        field = copies.Of(from.Get());
    }
    static void Show(const Ref<T>& field, std::string& text) {
        const T* target = field.Get();
        if constexpr (std::is_same_v<T, Object>)
            ShowValue(target, text);
        else
            ShowValue(target ? target->object : nullptr, text);
    }
};

template <class T>
struct FieldTraits<std::vector<T>> {
    static constexpr bool isLink = requires { FieldTraits<T>::isLink; };
    static constexpr std::string_view Kind() { return FieldTraits<T>::Kind(); }

    static bool Link(std::vector<T>& field, Object& node) {
        T link;
        if (!FieldTraits<T>::Link(link, node)) return false;
        field.push_back(link);
        return true;
    }
    static void Read(std::vector<T>& field, const Json& value, const FieldReader& reader) {
        field.clear();
        for (std::size_t i = 0; i < ElementCount(value); ++i) {
            T element{};
            FieldTraits<T>::Read(element, ElementAt(value, i), reader);  // a link left empty is a gap
            field.push_back(std::move(element));
        }
    }
    static void Copy(std::vector<T>& field, const std::vector<T>& from, const LinkMap& copies) {
        field.resize(from.size());
        for (std::size_t i = 0; i < from.size(); ++i) {
            T element{};
            FieldTraits<T>::Copy(element, from[i], copies);
            field[i] = std::move(element);
        }
    }
    static void Show(const std::vector<T>& field, std::string& text) {
        text += '[';
        for (std::size_t i = 0; i < field.size(); ++i) {
            if (i > 0) text += ", ";
            ShowField<T>(field[i], text);
        }
        text += ']';
    }
};

/// The nearest component above (the given one included) whose class lists the handler.
Component* FindHandlerAbove(Component& from, std::string_view handler);
std::function<void(Component&, const Argument&)> HandlerOf(Component& target, std::string_view handler);
/// "ClickConfirm false" into its name and its constant.
std::pair<std::string, Argument> SplitHandler(std::string_view text);

struct EventAccess {
    template <class... Values>
    static void Connect(Event<Values...>& event, Component& target, std::string name, Argument constant) {
        auto call = HandlerOf(target, name);
        if (!call) return;
        event.Add({&target, [&target, call, constant](Values... values) {
                       const bool given = !std::holds_alternative<std::monostate>(constant);
                       if constexpr (sizeof...(Values) == 1)
                           call(target, given ? constant : Argument(std::remove_cvref_t<Values>(values)...));
                       else
                           call(target, constant);
                   }});
        event._links.push_back({&target, std::move(name), std::move(constant)});
    }
    template <class... Values>
    static void Copy(Event<Values...>& event, const Event<Values...>& from, const LinkMap& copies) {
        for (const auto& link : from._links)
            if (Component* target = copies.Of(link.target.Get()))
                Connect(event, *target, link.handler, link.constant);
    }
};

template <class... Values>
struct FieldTraits<Event<Values...>> {
    static void Read(Event<Values...>& event, const Json& value, const FieldReader& reader) {
        auto [name, constant] = SplitHandler(TextOf(value));
        Component* target = FindHandlerAbove(*reader.component, name);
        if (!target) return reader.Error("no class above has a handler '" + name + "'");
        EventAccess::Connect(event, *target, std::move(name), std::move(constant));
    }
    static void Copy(Event<Values...>& event, const Event<Values...>& from, const LinkMap& copies) {
        EventAccess::Copy(event, from, copies);
    }
};

template <class T>
const FieldKind& FieldKindOf() {
    using Traits = FieldTraits<T>;
    static constexpr FieldKind kind = [] {
        FieldKind made{
            [](void* field, const Json& value, const FieldReader& reader) {
                Traits::Read(*static_cast<T*>(field), value, reader);
            },
            [](void* field, const void* from, const LinkMap& copies) {
                Traits::Copy(*static_cast<T*>(field), *static_cast<const T*>(from), copies);
            },
            nullptr,
        };
        if constexpr (requires { requires Traits::isLink; }) {
            made.link = [](void* field, Object& node) { return Traits::Link(*static_cast<T*>(field), node); };
            made.isList = requires(T list) {
                list.push_back({});
            };
            made.linkedKind = Traits::Kind();
        }
        made.type = TypeName<T>();
        made.show = [](const void* field, std::string& text) {
            ShowField<T>(*static_cast<const T*>(field), text);
        };
        return made;
    }();
    return kind;
}

template <class T>
void Binder::AddField(std::string_view name, T& field) {
    Add({name, &field, &FieldKindOf<T>()});
}

template <class Class, class... Taken>
void Binder::AddHandler(std::string_view name, void (Class::*handler)(Taken...)) {
    static_assert(sizeof...(Taken) <= 1, "a handler takes at most one value");
    Add({name, [handler](Component& target, const Argument& argument) {
             (static_cast<Class&>(target).*handler)(ArgumentAs<Taken>(argument)...);
         }});
}
