// Where an object is in the world. In the interface rectangles have keys of their own.

#include "engine/assets/Template.h"
#include "engine/core/AtStart.h"
#include "engine/core/Binder.h"
#include "engine/core/Layers.h"
#include "engine/system/Json.h"

namespace {

template <class T>
T As(const Json& value) {
    T read{};
    ReadValue(value, read);
    return read;
}

void Position(Object& node, const Json& value, const FieldReader&) {
    node.transform.SetLocalPosition(As<Vector3>(value));
}

void Turn(Object& node, const Json& value, const FieldReader&) {
    node.transform.SetLocalRotation(As<Quaternion>(value));
}

/// One number for all three axes, or three.
void Scale(Object& node, const Json& value, const FieldReader&) {
    node.transform.SetLocalScale(value.is_number() ? Vector3(As<float>(value)) : As<Vector3>(value));
}

/// Counts for all that the file has below, too.
void Layer(Object& node, const Json& value, const FieldReader&) {
    node.SetLayer(Layers::Find(TextOf(value)), true);
}

const AtStart placeKeys([] {
    RegisterNodeKey("position", Position);
    RegisterNodeKey("turn", Turn);
    RegisterNodeKey("scale", Scale);
    RegisterNodeKey("layer", Layer);
});

}  // namespace
