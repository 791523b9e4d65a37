#pragma once

#include <unordered_map>
#include <vector>

#include "engine/core/Component.h"
#include "engine/motion/Clip.h"

struct FieldKind;

/// Puts clips onto the parts below one object.
class ClipPose {
public:
    /// Poses the parts as the clip has them at this time. With a share below 1 they are that far on their way
    /// there from what `Hold` saw.
    void Show(Object& top, const Clip& clip, float time, float share = 1);
    /// Remembers how the clip's parts look now.
    void Hold(Object& top, const Clip& clip);
    /// Parts are looked up anew.
    void Forget() { _parts.clear(); }

private:
    struct Part {
        Ref<Object> object;
        Ref<Component> component;
        void* field = nullptr;
        const FieldKind* fieldKind = nullptr;
        Vector4 held{0};
    };
    std::vector<Part>& PartsOf(Object& top, const Clip& clip);

    std::unordered_map<const Clip*, std::vector<Part>> _parts;
};

/// Where an object is within its parent; in the interface, from its anchors.
Vector3 PlaceOf(const Object& object);
void SetPlace(Object& object, Vector3 place);

/// Calls a named handler, given as "PlayStep 3", of the nearest component above that has it.
void CallHandler(Component& from, const std::string& call);
