#include "engine/assets/Template.h"

#include "engine/core/Object.h"

void RegisterNodeKey(std::string_view, NodeKey) {}

std::shared_ptr<const Template> Template::Read(std::string_view, std::string) {
    return nullptr;
}
Object* Template::Make(Object* parent) const {
    return Object::Create(_address, parent);
}
