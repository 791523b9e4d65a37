#pragma once

#include <deque>
#include <string_view>
#include <vector>

#include "engine/assets/Template.h"
#include "engine/core/Binder.h"

/// Makes the objects of one template and of those within it. First all objects with their components, hidden,
/// while node keys run; then fields, links and events, which may point to any of them; then it is shown.
class TemplateMaker {
public:
    /// Null when the objects have destroyed themselves at once.
    Object* Make(const Template& source, Object* parent);

private:
    struct File {
        const Template& source;
        bool interface;
        Object* top = nullptr;
    };
    /// An object with keys that one file has for it.
    struct Node {
        Object& object;
        const Json& keys;
        const File& file;
        Component* itsClass = nullptr;
    };
    class Reader;

    Object* Build(const Json& keys, File& file, Object* parent);
    Object* Begin(const Json& keys, File& file, Object* parent);
    void Name(const Node& node) const;
    void BuildChildren(const Node& node, File& file);
    void RunKeys(const Node& node) const;
    void BindClass(const Node& node) const;
    void ReadFields(const Node& node) const;

    std::deque<File> _files;
    std::vector<Node> _nodes;
    std::vector<Object*> _widgets;
    Object* _top = nullptr;
    bool _shown = true;  // what the top will be
};
