#pragma once

#include <span>
#include <string>
#include <string_view>
#include <vector>

class Component;
class Object;

/// A link that found no node.
struct MissingNode {
    std::string_view field;
    std::string text;
};

/// Points every link of the class to the first node of its name below its object that has what the link is
/// to; a list takes all of them. Names inside the given widgets belong to these and aren't seen.
std::vector<MissingNode> BindToNodes(Component& component, Object& top,
                                     std::span<Object* const> widgets = {});
