/*
 * Puts the values of a clip's tracks onto objects at or below a top object, and can blend them
 * with a look stored before. `Hold` and `Show` both go through `PartsOf`, which looks up a clip's
 * tracks once and keeps the result by the clip's address. In that list `parts[i]` belongs to
 * `clip.tracks[i]`. A fade needs `Hold` before `Show` with a share below 1, since the blend starts
 * from `held`.
 */
#include "engine/motion/ClipPose.h"

#include "engine/core/Binder.h"
#include "engine/core/Log.h"
#include "engine/core/life/Guarded.h"
#include "engine/ui/Interface.h"
#include "engine/ui/UIRect.h"

namespace {

using Kind = ClipTrack::Kind;

// Tracks and `held` keep a turn as x, y, z, w, but a Quaternion is built with w first.
Quaternion AsTurn(Vector4 value) {
    return {value.w, value.x, value.y, value.z};
}

/// Calls `with` with the field as one of the types that clips can change; false when it is none of them.
template <class Use>
bool WithField(void* field, const FieldKind* kind, Use use) {
    // Kinds are told apart by address, not by content. `use` gets the first float and how many
    // follow it in memory, so a Vector3 arrives as its x and 3. The comma yields true whatever
    // `use` returns.
    if (kind == &FieldKindOf<float>()) return use(*static_cast<float*>(field), 1), true;
    if (kind == &FieldKindOf<Vector2>()) return use(static_cast<Vector2*>(field)->x, 2), true;
    if (kind == &FieldKindOf<Vector3>()) return use(static_cast<Vector3*>(field)->x, 3), true;
    if (kind == &FieldKindOf<Vector4>()) return use(static_cast<Vector4*>(field)->x, 4), true;
    if (kind == &FieldKindOf<Color>()) return use(static_cast<Color*>(field)->r, 4), true;
    return false;
}

}  // namespace

Vector3 PlaceOf(const Object& object) {
    const UIRect* rect = object.Rect();
    // An anchored position has only two parts, so z is 0 here, and `SetPlace` drops it again.
    return rect ? Vector3(rect->AnchoredPosition(), 0) : object.transform.LocalPosition();
}

void SetPlace(Object& object, Vector3 place) {
    if (UIRect* rect = object.Rect())
        rect->SetAnchoredPosition(Vector2(place));
    else
        object.transform.SetLocalPosition(place);
}

void CallHandler(Component& from, const std::string& call) {
    const auto [name, constant] = SplitHandler(call);
    Component* target = FindHandlerAbove(from, name);
    if (!target) return Log::Warning("'{}': nobody above has a handler '{}'", from.object->Path(), name);
    // The lambda holds `name`, `constant` and `target` by reference, so it must run before this
    // function returns.
    Guarded(call, from.object,
            [&, &constant = constant, &name = name] { HandlerOf(*target, name)(*target, constant); });
}

std::vector<ClipPose::Part>& ClipPose::PartsOf(Object& top, const Clip& clip) {
    const auto [found, isNew] = _parts.try_emplace(&clip);
    auto& parts = found->second;
    if (!isNew) return parts;
    for (const ClipTrack& track : clip.tracks) {
        // A part is added even when its object isn't found, so that the indices keep matching
        // those of the tracks; `Hold` and `Show` skip parts without an object.
        Part& part = parts.emplace_back();
        Object* object = track.part.empty() ? &top : top.Find(track.part);
        part.object = object;
        if (!object || track.kind != Kind::Field) continue;
        for (const auto& component : object->Components()) {
            // Only the first component of the right kind counts, as both ways on from here end the
            // search.
            if (component->KindName() != track.component) continue;
            Binder bind;
            component->Bind(bind);
            const auto* field = bind.FindField(track.field);
            // The empty lambda makes this a mere test of the type. A field of another type leaves
            // `part.component` null, which leads to the warning below.
            if (!field || !WithField(field->place, field->kind, [](float&, int) {})) break;
            part.component = component.get();
            // This points into the component itself, so it may only be used while `part.component`
            // is set.
            part.field = field->place;
            part.fieldKind = field->kind;
            break;
        }
        if (!part.component)
            Log::Warning("clip '{}': '{}' has no {}.{} that clips can change", clip.name, object->Path(),
                         track.component, track.field);
    }
    return parts;
}

void ClipPose::Hold(Object& top, const Clip& clip) {
    auto& parts = PartsOf(top, clip);
    for (std::size_t i = 0; i < parts.size(); ++i) {
        Part& part = parts[i];
        const Object* object = part.object;
        if (!object) continue;
        switch (clip.tracks[i].kind) {
            case Kind::Position:
                part.held = Vector4(PlaceOf(*object), 0);
                break;
            case Kind::Scale:
                part.held = Vector4(object->transform.LocalScale(), 0);
                break;
            case Kind::Turn: {
                const Quaternion turn = object->transform.LocalRotation();
                // The same order as in a track, so that `AsTurn` can read both.
                part.held = {turn.x, turn.y, turn.z, turn.w};
                break;
            }
            case Kind::Field:
                if (part.component)
                    WithField(part.field, part.fieldKind, [&](const float& first, int count) {
                        // A field with fewer than four floats leaves the rest of `held` as it was.
                        // `Show` copies the same count back, so the rest never reaches the field.
                        std::copy_n(&first, count, &part.held.x);
                    });
        }
    }
}

void ClipPose::Show(Object& top, const Clip& clip, float time, float share) {
    auto& parts = PartsOf(top, clip);
    for (std::size_t i = 0; i < parts.size(); ++i) {
        Part& part = parts[i];
        Object* object = part.object;
        if (!object) continue;
        const ClipTrack& track = clip.tracks[i];
        Vector4 value = track.At(time);
        // Turns are blended along the arc, the others in a straight line: from 10 to 20 with a
        // share of 0.25 gives 12.5. With a share of 1 `held` isn't read, so no `Hold` is needed.
        if (share < 1 && track.kind == Kind::Turn) {
            const Quaternion turn = glm::slerp(AsTurn(part.held), AsTurn(value), share);
            value = {turn.x, turn.y, turn.z, turn.w};
        } else if (share < 1) {
            value = part.held + (value - part.held) * share;
        }
        switch (track.kind) {
            case Kind::Position:
                SetPlace(*object, Vector3(value));
                break;
            case Kind::Scale:
                object->transform.SetLocalScale(Vector3(value));
                break;
            case Kind::Turn:
                object->transform.SetLocalRotation(AsTurn(value));
                break;
            case Kind::Field:
                if (!part.component) break;
                WithField(part.field, part.fieldKind,
                          [&](float& first, int count) { std::copy_n(&value.x, count, &first); });
                // The value was written straight into memory, past any setter, so the interface
                // has to be told.
                if (object->Rect()) Interface::Repaint();
        }
    }
}
