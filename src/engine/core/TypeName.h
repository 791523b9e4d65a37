#pragma once

#include <string_view>

/// The simple name of a type, without its namespaces: window addresses, table names and the names of native
/// functions are taken from it, so that no name is written twice.
template <class T>
consteval std::string_view TypeName() {
    std::string_view name = __PRETTY_FUNCTION__;
    name = name.substr(name.find("T = ") + 4);
    name = name.substr(0, name.find_first_of(";]"));
    const auto template_arguments = name.find('<');
    const auto scope = name.substr(0, template_arguments).rfind("::");
    return scope == std::string_view::npos ? name : name.substr(scope + 2);
}
