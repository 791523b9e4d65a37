#pragma once

#include <functional>
#include <memory>
#include <span>
#include <string>
#include <string_view>
#include <vector>

#include "engine/core/Transform.h"
#include "engine/core/TypeName.h"
#include "engine/core/life/Ref.h"

class Component;
class LinkMap;
class Scene;
class UIRect;

/// What the engine knows of a class of components.
struct ComponentKind {
    std::string_view name;
    std::unique_ptr<Component> (*make)();
};

template <class T>
const ComponentKind& ComponentKindOf() {
    static constexpr ComponentKind kind{TypeName<T>(),
                                        []() -> std::unique_ptr<Component> { return std::make_unique<T>(); }};
    return kind;
}

void RegisterComponentKind(const ComponentKind& kind);
/// Null for an unknown name.
const ComponentKind* FindComponentKind(std::string_view name);

/// A thing in the tree: a name, a place, children in order, and components that make it do something.
/// Everything that finds nothing gives null.
class Object final : public Tracked {
public:
    /// Without a parent the object lies at the top of the active scene. What is put below a destroyed object,
    /// or added to one, is destroyed itself.
    static Object* Create(std::string name, Object* parent = nullptr);
    ~Object() override;
    /// A copy with all below it. Links inside the copy point into the copy.
    Object* Clone(Object* parent = nullptr) const;

    /// Destroys the object with all below it. Handles read as none at once; the memory goes at the frame's
    /// end.
    void Destroy();
    void Destroy(float afterSeconds);
    void DestroyChildren();

    const std::string& Name() const { return _name; }
    void SetName(std::string name) { _name = std::move(name); }
    /// Names from the top down, with slashes between them.
    std::string Path() const;
    /// Names the object for as long as it lives.
    int Id() const { return _id; }

    // The tree

    enum class Keep { Local, World };

    /// A destroyed object still knows it in its last steps, but is no child any more.
    Object* Parent() const { return _parent; }
    /// `Keep::World` holds the place in the world (in the interface: on the screen).
    void SetParent(Object* parent, Keep keep = Keep::Local);
    std::span<Object* const> Children() const { return _children; }
    int ChildCount() const { return static_cast<int>(_children.size()); }
    Object* Child(int index) const;
    int SiblingIndex() const;
    void SetSiblingIndex(int index);
    /// A child by its name, or one further down by a path with slashes.
    Object* Find(std::string_view path) const;
    /// The first object of that name below this one, depth first.
    Object* FindDeep(std::string_view name) const;
    /// A shown object of any scene, by its name or by its path from the top.
    static Object* FindShown(std::string_view path);
    bool IsBelow(const Object* ancestor) const;

    // Shown or hidden

    bool IsShownItself() const { return _shown; }
    /// Shown with all its parents.
    bool IsShown() const { return _active; }
    void SetActive(bool shown);

    // Components

    template <class T>
    T* Add() {
        return static_cast<T*>(Add(ComponentKindOf<T>()));
    }
    /// `prepare` gets the new component before any of its steps.
    Component* Add(const ComponentKind& kind, const std::function<void(Component&)>& prepare = nullptr);

    template <class T>
    T* Get() const;
    template <class T>
    T* GetOrAdd();
    /// On this object or the nearest one above it.
    template <class T>
    T* GetAbove() const;
    /// On this object or below it, in tree order.
    template <class T>
    T* GetBelow(bool alsoHidden = false) const;
    template <class T>
    std::vector<T*> GetAllBelow(bool alsoHidden = false) const;
    /// In all loaded scenes, and among what is kept over them.
    template <class T>
    static std::vector<T*> FindAll(bool alsoHidden = false);
    std::span<const std::unique_ptr<Component>> Components() const { return _components; }

    // The rest

    Transform transform{*this};
    /// The rectangle that an object of the interface has; null in the world.
    UIRect* Rect() const { return _rect; }

    int Layer() const { return _layer; }
    void SetLayer(int layer, bool alsoBelow = false);

    Scene* GetScene() const;
    /// Stays, with all below it, when scenes change.
    void KeepOverScenes();

private:
    friend class Component;
    friend class Scene;
    friend class Steps;
    friend class UIRect;

    Object() = default;

    void Attach(Object* parent);
    void Detach();
    void RefreshActive();
    void EndLives();
    static std::vector<Object*> Tops();
    Object* CopyTree(Object* parent, LinkMap& copies) const;

    std::string _name;
    Object* _parent = nullptr;
    std::vector<Object*> _children;
    std::vector<std::unique_ptr<Component>> _components;
    Scene* _scene = nullptr;  // of a top object
    UIRect* _rect = nullptr;
    int _id = 0;
    int _layer = 0;
    bool _shown = true;
    bool _active = false;
};
