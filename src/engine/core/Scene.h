#pragma once

#include <span>
#include <string>
#include <vector>

#include "engine/core/life/Tracked.h"

class Object;

/// A set of top objects that come and go together. New objects without a parent belong to the active scene.
/// Handles to it read as none from its unloading on.
class Scene : public Tracked {
public:
    static Scene& Active();
    /// An empty scene, not active yet.
    static Scene& Create(std::string name);
    /// Where objects lie that stay when scenes change. It is never unloaded.
    static Scene& Kept();
    /// How many scenes are loaded, `Kept` not counted. An unloaded one counts until its objects are gone.
    static int Count();
    static Scene* Find(std::string_view name);
    static std::vector<Scene*> All();

    const std::string& Name() const { return _name; }
    std::span<Object* const> Roots() const { return _roots; }
    void MakeActive();
    /// Destroys its objects; the scene itself goes with them at the frame's end. When it was the active one,
    /// the last that is left becomes it.
    void Unload();

private:
    friend class Object;
    friend class Steps;

    explicit Scene(std::string name) : _name(std::move(name)) {}
    static void RemoveUnloaded();

    std::string _name;
    std::vector<Object*> _roots;
    bool _unloading = false;
};
