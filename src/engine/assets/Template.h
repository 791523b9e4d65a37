#pragma once

#include <map>
#include <memory>
#include <string>
#include <string_view>

#include "engine/system/JsonFwd.h"

class FieldReader;
class Object;

/// Adds what a key of a node stands for, such as `"text": "Hello"`. Runs before fields and links are read, in
/// the order of the file.
using NodeKey = void (*)(Object& node, const Json& value, const FieldReader& reader);
void RegisterNodeKey(std::string_view key, NodeKey apply);

/// A tree of objects with their components, read from a file. Scenes, windows and widgets are all templates.
///
///     { "name": "house", "position": [0, 0, 3], "turn": [0, 90, 0], "scale": 2, "layer": "Terrain",
///       "hidden": true, "template": "Props/House",
///       "components": { "BoxCollider": { "size": [4, 3, 4] } }, "nodes": [] }
///
/// `"style": "title"` brings the keys of that style (`engine/ui/Theme.h`).
/// Any other key is one registered by `RegisterNodeKey`, or the name of a field of one of the node's
/// components. With "template" the node is made from another file first; the other keys come on top.
///
/// `"window": "UIHint"` or `"widget": "UIItemIcon"` names the node's class. Each link that the class lists is
/// set to the node of its name below, down to the next widget; one that isn't there is an error, unless the
/// node says so with `"title": ""`. Plain fields of the class are keys of the node, before all others.
///
/// Nodes below a rectangle have one too, and so has all of a file whose top says "window", "widget" or
/// `"interface": true`.
class Template {
public:
    /// Throws when the text is no tree at all; smaller faults are logged with file and node and passed over.
    static std::shared_ptr<const Template> Read(std::string_view text, std::string address);

    /// Makes the tree: every value, link and list is set before any step of its components runs.
    Object* Make(Object* parent = nullptr) const;

    const std::string& Address() const { return _address; }
    const Json& Tree() const { return *_tree; }
    /// A template that this one names; null when it couldn't be read.
    const Template* Inner(const std::string& address) const;

private:
    void ReadInner(const Json& node);

    std::string _address;
    std::shared_ptr<const Json> _tree;
    std::map<std::string, std::shared_ptr<const Template>> _inner;
};
