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

/// Points every link of a class to the first node of its name that has what the link is to; a list takes all
/// of them.
std::vector<MissingNode> BindToNodes(Component& component, std::span<Object* const> nodes);
