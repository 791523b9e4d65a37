#pragma once

#include <string_view>

#include "engine/core/life/Ref.h"

class Component;
class Object;

namespace KestrelExtension {

/// Shows or hides the component's object; nothing without a component.
void SetActive(Component* component, bool active);

/// Puts the object, or a copy of it, below the parent with its local place kept. Gives the one that was put
/// there.
Object* AddChild(Object* parent, const Ref<Object>& prototype, bool cloneNewInst);

}  // namespace KestrelExtension

namespace KestrelUtil {

/// The object of that name below this one, or none. A direct child wins; then each child's branch is searched
/// in turn. A path with slashes will do as well.
Object* FindDeepChild(const Ref<Object>& aParent, std::string_view aName);

/// Sets the layer of everything below the object, but not its own.
void ChangeLayerDeepChild(const Ref<Object>& aParent, int LayerID);

}  // namespace KestrelUtil
