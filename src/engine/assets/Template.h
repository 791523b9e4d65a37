#pragma once

#include <memory>
#include <string>

#include "engine/system/JsonFwd.h"

class Object;

/// A tree of objects with their components, read from a file. Scenes, windows and widgets are all templates.
class Template {
public:
    /// Throws when the text is no tree at all; smaller faults are logged with file and node and passed over.
    static std::shared_ptr<const Template> Read(std::string_view text, std::string address);

    /// Makes the tree: every value, link and list is set before any step of its components runs.
    Object* Make(Object* parent = nullptr) const;

    const std::string& Address() const { return _address; }

private:
    std::string _address;
    std::shared_ptr<const Json> _tree;
};
