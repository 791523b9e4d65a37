/*
 * Builds live objects from a template in three passes. Build goes down the tree, makes objects and
 * components and runs the registered keys; BindClasses then sets the links of classes by name;
 * ReadFields last reads the remaining keys, when what they may point to exists. A node that names
 * a template is built from the inner file first, so one object can have several entries in the
 * list of nodes, inner before outer, and the outer file's values win by being read later. The top
 * stays inactive until the passes are done.
 */
#include "engine/assets/TemplateMaker.h"

#include <algorithm>
#include <array>
#include <set>
#include <stdexcept>
#include <unordered_map>

#include "engine/assets/BindToNodes.h"
#include "engine/core/Log.h"
#include "engine/system/Json.h"
#include "engine/ui/UIRect.h"

namespace {

// Made on first use, as registration before `main` has no fixed order between source files. The
// keys are views, so their text must live as long as the map; literals do.
auto& NodeKeys() {
    static auto& keys = *new std::unordered_map<std::string_view, NodeKey>;  // rooms add theirs before `main`
    return keys;
}

/// Keys that say what the tree itself is like.
constexpr std::array<std::string_view, 8> structure{"name",   "template",  "window", "widget",
                                                    "hidden", "interface", "nodes",  "components"};

bool IsStructure(std::string_view key) {
    return std::find(structure.begin(), structure.end(), key) != structure.end();
}

const Json* ClassOf(const Json& keys) {
    const Json* window = MemberOf(keys, "window");
    return window ? window : MemberOf(keys, "widget");
}

bool SaysInterface(const Json& top) {
    const Json* said = MemberOf(top, "interface");
    return ClassOf(top) || (said && *said == true);
}

/// The node's component of that kind, a new one when it has none; null for an unknown kind.
Component* ComponentOf(Object& object, std::string_view kindName) {
    // One that a template or an earlier key has made is used again, so naming a kind twice changes
    // it rather than adding a second.
    for (const auto& component : object.Components())
        if (component->KindName() == kindName) return component.get();
    const ComponentKind* kind = FindComponentKind(kindName);
    return kind ? object.Add(*kind) : nullptr;
}

/// A plain field of the node's class goes before the keys that other rooms have registered.
bool IsClassField(Component* itsClass, std::string_view key) {
    if (!itsClass) return false;
    Binder bind;
    itsClass->Bind(bind);
    const auto* field = bind.FindField(key);
    return field && !field->kind->link;
}

}  // namespace

void RegisterNodeKey(std::string_view key, NodeKey apply) {
    NodeKeys()[key] = apply;
}

/// Finds nodes and reports errors for one node.
class TemplateMaker::Reader : public FieldReader {
public:
    explicit Reader(const Node& node) : _node(node) {}

    Object* FindNode(std::string_view path) const override {
        // Names below the node win over others in the file. The second search starts at the top of
        // this node's file, not of the whole tree, so links of an inner template are looked up
        // within it.
        if (Object* below = _node.object.Find(path)) return below;
        Object* top = _node.file.top;
        return path == top->Name() ? top : top->Find(path);
    }

    void Error(std::string_view text) const override {
        std::string path = _node.object.Name();
        for (const Object* at = &_node.object; at != _node.file.top && at->Parent();) {
            at = at->Parent();
            path = at->Name() + "/" + path;
        }
        Log::Error("{}: {}: {}", _node.file.source.Address(), path, text);
    }

    /// An exception is an error of this key, and the rest is read.
    template <class Read>
    void Try(std::string_view key, Read read) const {
        try {
            read();
        } catch (const std::exception& fault) {
            std::string_view text = fault.what();
            if (text.starts_with("[json")) text.remove_prefix(text.find("] ") + 2);
            Error(fmt::format("'{}': {}", key, text));
        }
    }

private:
    const Node& _node;
};

Object* TemplateMaker::Make(const Template& source, Object* parent) {
    // Nodes keep references to their File, so `_files` is a deque: adding an inner file doesn't
    // move the ones before it.
    Build(source.Tree(), _files.emplace_back(File{source, SaysInterface(source.Tree())}), parent);
    BindClasses();
    for (const Node& node : _nodes)
        ReadFields(node);
    // Waking the top may run first steps that destroy it; the Ref then gives null where a plain
    // pointer would dangle.
    const Ref<Object> top = _top;
    _top->SetActive(_shown);
    return top;
}

Object* TemplateMaker::Build(const Json& keys, File& file, Object* parent) {
    Object* object = Begin(keys, file, parent);
    if (!file.top) file.top = object;
    Node node{*object, keys, file};
    Name(node);
    const Reader reader(node);
    if (file.interface || (parent && parent->Rect())) object->GetOrAdd<UIRect>();

    reader.Try("hidden", [&] {
        const Json* hidden = MemberOf(keys, "hidden");
        if (!hidden) return;
        const bool shown = !hidden->get<bool>();
        // The top must stay inactive until the end of Make, so its state is only noted. The inner
        // file has written first: a template with "hidden": true, named by a top with "hidden":
        // false, ends up shown.
        if (object == _top)
            _shown = shown;
        else
            object->SetActive(shown);
    });
    reader.Try("class", [&] {
        const Json* name = ClassOf(keys);
        node.itsClass = name ? ComponentOf(*object, TextOf(*name)) : ClassFromTemplate(node);
        if (name && !node.itsClass) throw std::runtime_error("there is no class '" + TextOf(*name) + "'");
    });
    RunKeys(node);
    // Comes after the template's entries for the same object and before those of the children.
    // ClassFromTemplate and ReadFields rely on that order.
    _nodes.push_back(node);
    BuildChildren(node, file);
    return object;
}

/// The bare object, or what the node's template makes.
Object* TemplateMaker::Begin(const Json& keys, File& file, Object* parent) {
    const Json* address = MemberOf(keys, "template");
    // A template that couldn't be read leaves a bare object here; RunKeys reports it, and the
    // node's other keys still count.
    const Template* inner =
        address && address->is_string() ? file.source.Inner(address->get<std::string>()) : nullptr;
    if (inner) {
        const bool interface = file.interface || SaysInterface(inner->Tree());
        return Build(inner->Tree(), _files.emplace_back(File{*inner, interface}), parent);
    }
    Object* object = Object::Create("", parent);
    // Where the top names a template, the innermost file gets here first, and its object is the
    // top of all files around it.
    if (!_top) {
        _top = object;
        object->SetActive(false);  // no steps before all is read
    }
    _objects.push_back(object);
    return object;
}

/// The class that the node's template has given it.
Component* TemplateMaker::ClassFromTemplate(const Node& node) const {
    // Searched from the back, so the nearest inner file answers; it has already taken over a class
    // from a template of its own.
    if (!node.keys.contains("template")) return nullptr;
    const auto same = [&](const Node& other) { return &other.object == &node.object; };
    const auto inner = std::find_if(_nodes.rbegin(), _nodes.rend(), same);
    return inner == _nodes.rend() ? nullptr : inner->itsClass;
}

// Runs before the node's keys are read, as errors show the name. First comes "name", then the
// class, the template's name, the file's, and last the place among siblings. "Props/House" gives
// "House"; without a slash, rfind + 1 is 0 and the whole address stays.
void TemplateMaker::Name(const Node& node) const {
    Object& object = node.object;
    const Json* name = MemberOf(node.keys, "name");
    const Json* itsClass = ClassOf(node.keys);
    const std::string& address = node.file.source.Address();
    if (name && name->is_string())
        object.SetName(name->get<std::string>());
    else if (itsClass && itsClass->is_string())
        object.SetName(itsClass->get<std::string>());
    else if (!object.Name().empty())
        return;  // its template's
    else if (&object == node.file.top)
        object.SetName(address.substr(address.rfind('/') + 1));
    else
        object.SetName("#" + std::to_string(object.SiblingIndex()));
}

void TemplateMaker::BuildChildren(const Node& node, File& file) {
    const Json* children = MemberOf(node.keys, "nodes");
    if (!children) return;
    const Reader reader(node);
    if (!children->is_array()) return reader.Error("'nodes': expected a list");
    for (const Json& child : *children) {
        if (child.is_object())
            Build(child, file, &node.object);
        else
            reader.Error("'nodes': expected nodes in { }");
    }
}

void TemplateMaker::RunKeys(const Node& node) const {
    const Reader reader(node);
    for (const auto& [key, value] : node.keys.items()) {
        reader.Try(key, [&, &key = key, &value = value] {
            if (key == "components") {
                // Only made here; their fields wait for ReadFields, since a link may lead to a
                // component of a node that is built later.
                for (const auto& [kind, fields] : value.items())
                    if (!ComponentOf(node.object, kind)) reader.Error("there is no component '" + kind + "'");
            } else if (key == "template") {
                if (!node.file.source.Inner(TextOf(value)))
                    reader.Error("there is no template '" + TextOf(value) + "'");
            } else if (const auto registered = NodeKeys().find(key);
                       registered != NodeKeys().end() && !IsClassField(node.itsClass, key)) {
                registered->second(node.object, value, reader);
            }
        });
    }
}

/// A class sees the names below it down to the next widget, whose inner names are the widget's own.
void TemplateMaker::BindClasses() const {
    std::unordered_map<const Object*, std::vector<Object*>> seen;
    for (const Node& node : _nodes)
        if (node.itsClass) seen.try_emplace(&node.object);
    // Each object goes to the nearest node above it that has a class. If a window holds Panel,
    // Panel a widget Item and Item an Icon, the window sees Panel and Item, and Item sees Icon.
    for (Object* object : _objects) {
        const Object* above = object->Parent();
        while (above && !seen.contains(above))
            above = above->Parent();
        if (above) seen[above].push_back(object);
    }
    std::set<const Component*> bound;  // a file and the template it changes may name the same class
    for (const Node& node : _nodes) {
        if (!node.itsClass || !bound.insert(node.itsClass).second) continue;
        // A key named like the field, even with an empty text, means no complaint here; ReadFields
        // deals with it.
        for (const MissingNode& missing : BindToNodes(*node.itsClass, seen[&node.object]))
            if (!node.keys.contains(missing.field)) Reader(node).Error(missing.text);
    }
}

void TemplateMaker::ReadFields(const Node& node) const {
    Reader reader(node);
    std::vector<std::pair<Component*, Binder>> components;  // listed once, when the first key needs them
    const auto read = [&](Component* only, const std::string& key, const Json& value) {
        if (components.empty())
            for (const auto& component : node.object.Components())
                component->Bind(components.emplace_back(component.get(), Binder()).second);
        for (auto& [component, bind] : components) {
            // Without `only`, the first component that has the field gets the value, and no other.
            const auto* field = only && component != only ? nullptr : bind.FindField(key);
            if (!field) continue;
            reader.component = component;
            reader.Try(key, [&] { field->kind->read(field->place, value, reader); });
            // True after a failed read as well: Try has logged it, and false would bring a second
            // error.
            return true;
        }
        return false;
    };
    for (const auto& [key, value] : node.keys.items()) {
        if (key == "components") {
            for (const auto& [kind, fields] : value.items()) {
                Component* component = ComponentOf(node.object, kind);
                if (!component) continue;
                for (const auto& [name, inner] : fields.items()) {
                    if (read(component, name, inner)) continue;
                    reader.Error("'" + kind + "' has no field '" + name + "'");
                }
            }
        } else if (!IsStructure(key) && (!NodeKeys().contains(key) || IsClassField(node.itsClass, key))) {
            // A class's own field goes to the class even if a component listed earlier has one of
            // that name.
            if (!read(IsClassField(node.itsClass, key) ? node.itsClass : nullptr, key, value))
                reader.Error("nothing here knows '" + key + "'");
        }
    }
}
