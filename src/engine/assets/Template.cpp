#include "engine/assets/Template.h"

#include "engine/core/Object.h"

std::shared_ptr<const Template> Template::Read(std::string_view, std::string) {
    return nullptr;
}
Object* Template::Make(Object* parent) const {
    return Object::Create(_address, parent);
}
