/*
 * Builds, moves, copies and destroys the tree of objects, and keeps the table that finds component
 * kinds by name. A living object lies in one list, its parent's children or its scene's roots, and
 * `_scene` is set only on a top object. Being active depends on the object's own flag and on its
 * parent, so `SetParent` and `SetActive` call `RefreshActive`, which carries a change down to
 * components and children. Destruction ends the lives of the whole subtree, unlinks its top, and
 * hands that to `Steps`.
 */
#include "engine/core/Object.h"

#include <algorithm>
#include <cstdio>
#include <cstdlib>
#include <stdexcept>
#include <unordered_map>

#include "engine/core/Binder.h"
#include "engine/core/Component.h"
#include "engine/core/Scene.h"
#include "engine/core/time/Steps.h"
#include "engine/core/time/Timers.h"
#include "engine/ui/UIRect.h"

namespace {

// Built at the first call, since kinds register before `main`. It stores views and pointers, so a
// kind and its name must outlive it.
auto& Kinds() {
    static std::unordered_map<std::string_view, const ComponentKind*> kinds;
    return kinds;
}

int NextId() {
    static int last = 0;
    return ++last;
}

// "a/b/c" gives "a". Without a slash the whole path comes back, and the equal length tells the
// callers that this was the last name.
std::string_view FirstName(std::string_view path) {
    return path.substr(0, path.find('/'));
}

/// The scale that gives this one in the world; on an axis where the parent is flat none does.
Vector3 Within(Vector3 parent, Vector3 scale) {
    // With a parent of (2, 1, 0), a wanted (4, 3, 5) becomes (2, 3, 5): the flat axis keeps its
    // number instead of being divided by zero.
    for (int axis = 0; axis < 3; ++axis)
        if (parent[axis] != 0) scale[axis] /= parent[axis];
    return scale;
}

}  // namespace

void RegisterComponentKind(const ComponentKind& kind) {
    // Files couldn't tell two classes of one name apart. This runs before `main`: nobody could catch it.
    if (Kinds().emplace(kind.name, &kind).first->second != &kind) {
        std::fprintf(stderr, "two kinds of components are called %s\n", std::string(kind.name).c_str());
        std::abort();
    }
}

const ComponentKind* FindComponentKind(std::string_view name) {
    const auto found = Kinds().find(name);
    return found == Kinds().end() ? nullptr : found->second;
}

Object* Object::Create(std::string name, Object* parent) {
    auto* object = new Object;
    object->_id = NextId();
    object->_name = std::move(name);
    if (parent) object->_layer = parent->_layer;
    object->Attach(parent);
    // Attached first even here, because `Destroy` has to find the object in a list to take it out.
    // The caller still gets the pointer.
    if (parent && !parent->IsAlive()) object->Destroy();
    object->RefreshActive();
    return object;
}

// Children are owned through plain pointers, so freeing the top of a destroyed subtree frees all
// of it.
Object::~Object() {
    for (Object* child : _children)
        delete child;
}

// Fields are copied only once the whole tree stands, as a link may point to a twin that is made
// late. Showing the copy comes last, so its steps see finished fields.
Object* Object::Clone(Object* parent) const {
    LinkMap copies;
    Object* copy = CopyTree(parent, copies);
    copies.CopyFields();
    if (parent && !parent->IsAlive()) copy->Destroy();
    copy->SetActive(_shown);
    return copy;
}

Object* Object::CopyTree(Object* parent, LinkMap& copies) const {
    auto* copy = new Object;
    copy->_id = NextId();
    copy->_name = _name;
    copy->_layer = _layer;
    copy->_shown = false;  // no steps before the fields are copied
    copy->Attach(parent);
    copy->transform._position = transform._position;
    copy->transform._rotation = transform._rotation;
    copy->transform._scale = transform._scale;
    copies.Add(*this, *copy);
    for (const auto& component : _components) {
        Component* twin = copy->Add(*component->_kind);
        twin->_on = component->_on;
        copies.Add(*component, *twin);
    }
    for (const Object* child : _children) {
        Object* twin = child->CopyTree(copy, copies);
        twin->_shown = child->_shown;  // its parent is hidden still
    }
    return copy;
}

void Object::Destroy() {
    // A second call must stop here: the memory may be handed over only once.
    if (!IsAlive()) return;
    EndLives();
    Detach();
    Steps::Doom(std::unique_ptr<Object>(this));
}

void Object::Destroy(float afterSeconds) {
    CallLater(this, afterSeconds, [this] { Destroy(); });
}

void Object::DestroyChildren() {
    // Each `Destroy` takes the last child off the list, which ends the loop. Children of a
    // destroyed object are dead but still listed; without the life test the loop would never end.
    while (IsAlive() && !_children.empty())
        _children.back()->Destroy();
}

void Object::EndLives() {
    EndLife();
    for (const auto& component : _components) {
        component->EndLife();
        component->_runs = false;
    }
    for (Object* child : _children)
        child->EndLives();
}

std::string Object::Path() const {
    return _parent ? _parent->Path() + "/" + _name : _name;
}

void Object::Attach(Object* parent) {
    _parent = parent;
    // A scene that is already set wins over the active one; `SetParent` and `KeepOverScenes` rely
    // on this to choose where a top object goes.
    if (!parent && !_scene) _scene = &Scene::Active();
    if (parent) _scene = nullptr;
    (parent ? parent->_children : _scene->_roots).push_back(this);
    if (_rect) _rect->TreeChanged();
}

// Leaves `_parent` and `_scene` as they were, so a destroyed object can still be asked for them.
// For a living one an `Attach` has to follow.
void Object::Detach() {
    auto& siblings = _parent ? _parent->_children : _scene->_roots;
    siblings.erase(std::find(siblings.begin(), siblings.end(), this));
    if (_rect) _rect->TreeChanged();  // to the parent that it leaves
}

void Object::SetParent(Object* parent, Keep keep) {
    if (parent == _parent || !IsAlive()) return;
    if (parent && !parent->IsAlive()) return Destroy();
    // A loop in the tree would make every walk up through the parents endless.
    if (parent && (parent == this || parent->IsBelow(this))) {
        throw std::invalid_argument("'" + Path() + "' can't lie below itself");
    }
    // Read before the move, because all three are worked out through the old parent.
    const Vector3 position = transform.Position();
    const Quaternion rotation = transform.Rotation();
    const Vector3 scale = transform.Scale();
    Scene* scene = GetScene();
    Detach();
    // Below a parent `_scene` is null, and `Attach` would then pick the active scene instead of
    // the one the object is in.
    if (!parent) _scene = scene;
    Attach(parent);
    transform.Changed();
    if (keep == Keep::World) {
        transform.SetPosition(position);
        transform.SetRotation(rotation);
        transform.SetLocalScale(parent ? Within(parent->transform.Scale(), scale) : scale);
    }
    RefreshActive();
}

Object* Object::Child(int index) const {
    return index >= 0 && index < ChildCount() ? _children[index] : nullptr;
}

int Object::SiblingIndex() const {
    const auto& siblings = _parent ? _parent->_children : _scene->_roots;
    return static_cast<int>(std::find(siblings.begin(), siblings.end(), this) - siblings.begin());
}

void Object::SetSiblingIndex(int index) {
    if (!IsAlive()) return;
    auto& siblings = _parent ? _parent->_children : _scene->_roots;
    siblings.erase(std::find(siblings.begin(), siblings.end(), this));
    // Counted without the object itself: among three siblings `last` is 2, so 2, 7 and -1 all put
    // it at the end.
    const int last = static_cast<int>(siblings.size());
    siblings.insert(siblings.begin() + (index < 0 || index > last ? last : index), this);
    if (_rect) _rect->TreeChanged();
}

// Siblings may share a name. For "a/b", when the first "a" has no "b", the search goes on with the
// next "a". Hidden objects are found too.
Object* Object::Find(std::string_view path) const {
    const std::string_view name = FirstName(path);
    for (Object* child : _children) {
        if (child->_name != name) continue;
        if (name.size() == path.size()) return child;
        if (Object* found = child->Find(path.substr(name.size() + 1))) return found;
    }
    return nullptr;
}

Object* Object::FindDeep(std::string_view name) const {
    for (Object* child : _children) {
        if (child->_name == name) return child;
        if (Object* found = child->FindDeep(name)) return found;
    }
    return nullptr;
}

Object* Object::FindShown(std::string_view path) {
    const std::string_view name = FirstName(path);
    // Takes itself as `self`, since a lambda can't call itself by name. Hidden branches are
    // skipped whole, and the path may begin at any depth: "a/b" also matches below a shown "x".
    const auto search = [&](std::span<Object* const> objects, const auto& self) -> Object* {
        for (Object* object : objects) {
            if (!object->_active) continue;
            if (object->_name == name) {
                Object* found =
                    name.size() == path.size() ? object : object->Find(path.substr(name.size() + 1));
                if (found && found->_active) return found;
            }
            if (Object* found = self(object->_children, self)) return found;
        }
        return nullptr;
    };
    for (Scene* scene : Scene::All())
        if (Object* found = search(scene->Roots(), search)) return found;
    return nullptr;
}

std::vector<Object*> Object::Tops() {
    std::vector<Object*> tops;
    for (Scene* scene : Scene::All())
        tops.insert(tops.end(), scene->Roots().begin(), scene->Roots().end());
    return tops;
}

bool Object::IsBelow(const Object* ancestor) const {
    for (const Object* object = _parent; object; object = object->_parent)
        if (object == ancestor) return true;
    return false;
}

void Object::SetActive(bool shown) {
    const bool changed = std::exchange(_shown, shown) != shown;
    RefreshActive();
    // Below a hidden parent no step tells the rows and columns around it.
    if (changed && _rect && _parent && !_parent->_active && IsAlive()) _rect->TreeChanged();
}

void Object::RefreshActive() {
    const bool active = _shown && (!_parent || _parent->_active) && IsAlive();
    // Stopping here is what keeps a walk short: below a parent that stays hidden, a child's
    // changed flag reaches no component.
    if (active == _active) return;
    _active = active;
    // Steps may add, take away or hide things: walk copies, and test each entry before its turn.
    std::vector<Ref<Component>> components;
    for (const auto& component : _components)
        components.emplace_back(component.get());
    const std::vector<Ref<Object>> children(_children.begin(), _children.end());
    for (const auto& component : components)
        if (component) component->Refresh();
    // A step may have moved the child elsewhere; `SetParent` has then refreshed it under its new
    // parent.
    for (const auto& child : children)
        if (child && child->_parent == this) child->RefreshActive();
}

Component* Object::Add(const ComponentKind& kind, const std::function<void(Component&)>& prepare) {
    auto made = kind.make();
    // Stays valid when `_components` grows, as the list moves only the owning pointers.
    Component* component = made.get();
    component->_kind = &kind;
    component->object = this;
    _components.push_back(std::move(made));
    component->Attached();
    if (!IsAlive()) component->EndLife();  // it came too late: no steps, and it goes with the object
    if (prepare) prepare(*component);
    component->Refresh();
    return component;
}

void Object::SetLayer(int layer, bool alsoBelow) {
    _layer = layer;
    if (!alsoBelow) return;
    for (Object* child : _children)
        child->SetLayer(layer, true);
}

Scene* Object::GetScene() const {
    const Object* top = this;
    while (top->_parent)
        top = top->_parent;
    return top->_scene;
}

void Object::KeepOverScenes() {
    if (!IsAlive()) return;
    // Becomes a top object first, with its place in the world held; the lines after it then only
    // swap one scene's roots for another's.
    if (_parent) SetParent(nullptr, Keep::World);
    Detach();
    _scene = &Scene::Kept();
    Attach(nullptr);
}
