#pragma once

#include "engine/core/Object.h"
#include "engine/core/TypeName.h"

class Binder;
class Routine;
struct RoutineHandle;

/// When in the frame's updates a component has its turn. Within a stage the oldest goes first.
enum class UpdateStage { State, Library, Usual, Badges, Windows, Last };
/// The same for late updates: first what poses things, then the camera, then what follows the camera.
enum class LateStage { Pose, Camera, Follow };

/// A part of an object that does something. Its steps, in the order of its life:
///
/// - `Created`: inside the call that adds it, or that first shows its object; fields and links are set by
/// then.
/// - `Enabled` and `Disabled`: whenever it starts or stops being active, inside the call that does it.
/// - `Start`: once, before the first update.
/// - `Update`, `Motion` (animators, tweens, scrolling) and `LateUpdate`: each frame while active, in this
/// order.
/// - `Destroyed`: at the end of the frame in which it was destroyed.
///
/// What was never shown gets no step at all.
class Component : public Tracked {
public:
    ~Component() override;

    /// The object that it sits on, for as long as it exists.
    Object* object = nullptr;

    /// Switched on itself; a component that is off isn't updated, drawn or touched.
    bool IsOn() const { return _on; }
    void SetOn(bool on);
    /// Switched on, and its object is shown with all its parents.
    bool IsActive() const { return _active && IsAlive(); }

    /// Destroys this component alone. Handles to it read as none at once, the rest follows at the frame's
    /// end.
    void Destroy();

    /// Runs the routine's first part at once, the rest in later frames. It ends with the component.
    RoutineHandle StartRoutine(Routine routine);
    void StopRoutines();

    /// The kind's simple class name.
    std::string_view KindName() const;

    /// Lists the fields and handlers that files may set, links and lists included.
    virtual void Bind(Binder&) {}
    virtual UpdateStage Stage() const { return UpdateStage::Usual; }
    virtual LateStage StageOfLateUpdate() const { return LateStage::Follow; }

protected:
    /// The component sits on its object, shown or not. Only for what others must see on hidden objects too.
    virtual void Attached() {}
    virtual void Created() {}
    virtual void Enabled() {}
    virtual void Start() {}
    // The defaults take the component off the list for good, since most kinds have no updates: an override
    // never calls them.
    virtual void Update() { _idle = _anyIdle = true; }
    virtual void Motion() { _idle = _anyIdle = true; }
    virtual void LateUpdate() { _idle = _anyIdle = true; }
    virtual void Disabled() {}
    virtual void Destroyed() {}
    /// The program ends; everything is still there.
    virtual void Quitting() {}

private:
    friend class Object;
    friend class Steps;

    void Refresh();

    const ComponentKind* _kind = nullptr;
    std::uint64_t _age = 0;  // 0 until the created step
    bool _on = true;
    bool _active = false;
    bool _started = false;
    bool _runs = false;  // active, started and not destroyed: gets its updates
    bool _idle = false;  // said by the step that has just run: it does nothing
    static inline bool _anyIdle = false;
};

template <class T>
T* Object::Get() const {
    for (const auto& component : _components)
        if (T* found = dynamic_cast<T*>(component.get())) return found;
    return nullptr;
}

template <class T>
T* Object::GetOrAdd() {
    T* found = Get<T>();
    return found ? found : Add<T>();
}

template <class T>
T* Object::GetAbove() const {
    for (const Object* object = this; object; object = object->_parent)
        if (T* found = object->Get<T>()) return found;
    return nullptr;
}

template <class T>
T* Object::GetBelow(bool alsoHidden) const {
    if (!alsoHidden && !IsShown()) return nullptr;
    if (T* found = Get<T>()) return found;
    for (const Object* child : _children)
        if (T* found = child->GetBelow<T>(alsoHidden)) return found;
    return nullptr;
}

template <class T>
std::vector<T*> Object::GetAllBelow(bool alsoHidden) const {
    std::vector<T*> found;
    const auto walk = [&](const Object* object, const auto& self) -> void {
        if (!alsoHidden && !object->IsShown()) return;
        for (const auto& component : object->_components)
            if (T* match = dynamic_cast<T*>(component.get())) found.push_back(match);
        for (const Object* child : object->_children)
            self(child, self);
    };
    walk(this, walk);
    return found;
}

template <class T>
std::vector<T*> Object::FindAll(bool alsoHidden) {
    std::vector<T*> all;
    for (const Object* top : Tops()) {
        const auto below = top->GetAllBelow<T>(alsoHidden);
        all.insert(all.end(), below.begin(), below.end());
    }
    return all;
}

/// Makes a component kind known by its name, for files. One line in its source file: `COMPONENT(Building);`
#define COMPONENT(Kind)                                   \
    [[maybe_unused]] static const bool registered##Kind = \
        (RegisterComponentKind(ComponentKindOf<Kind>()), true)
