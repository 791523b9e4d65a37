#pragma once

#include <memory>
#include <vector>

#include "engine/core/Component.h"

/// Runs the steps of all components in their order. Used by the frame and by objects, not by features.
class Steps {
public:
    static void StartAll();
    static void Update(UpdateStage stage);
    static void Motion();
    static void LateUpdate();
    /// Disabled and destroyed steps of all that was destroyed, also by these steps; then its memory.
    static void DestroyDoomed();
    /// The quit notice to all, then everything is destroyed: the youngest component first each time, and
    /// those of the last stage are destroyed after all others.
    static void EndProgram();

private:
    friend class Component;
    friend class Object;

    static void Begin(Component& component);
    static void Activate(Component& component);
    static void Doom(std::unique_ptr<Object> object);
    static void Doom(std::unique_ptr<Component> component);
    template <class Step>
    static void RunList(std::vector<Component*>& list, const char* name, Step step);
    static void Finish(std::vector<Component*>& components);
};
