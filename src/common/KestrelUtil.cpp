/*
 * Shows, attaches and searches objects in the object tree, and sets their layers.
 */
#include "common/KestrelUtil.h"

#include "engine/core/Component.h"

void KestrelExtension::SetActive(Component* component, bool active) {
    if (component && component->IsAlive()) component->object->SetActive(active);
}

Object* KestrelExtension::AddChild(Object* parent, const Ref<Object>& prototype, bool cloneNewInst) {
    if (cloneNewInst) return prototype->Clone(parent);
    prototype->SetParent(parent);
    return prototype;
}

// Goes down one branch completely before the next: with A/B/X and C/X below the parent, A/B/X is
// found first, although it lies deeper.
static Object* Search(const Object& parent, std::string_view name) {
    if (Object* child = parent.Find(name)) return child;
    for (const Object* child : parent.Children())
        if (Object* found = Search(*child, name)) return found;
    return nullptr;
}

Object* KestrelUtil::FindDeepChild(const Ref<Object>& aParent, std::string_view aName) {
    return Search(*aParent, aName);
}

void KestrelUtil::ChangeLayerDeepChild(const Ref<Object>& aParent, int LayerID) {
    // The object itself is left out by starting at its children; the flag takes each child's
    // branch along.
    for (Object* child : aParent->Children())
        child->SetLayer(LayerID, true);
}
