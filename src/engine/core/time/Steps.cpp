/*
 * Runs the steps of components and takes destroyed ones out of the world. `Begin()` gives a
 * component its age and `Activate()` queues it for its start; `StartAll()` starts the queue and
 * enters each in the lists for update, motion and late update, which `RunList()` walks oldest
 * first. Those lists hold bare pointers, while the doomed vectors own what is to go.
 * `DestroyDoomed()` runs the last steps, clears the lists of the dead and frees the memory last.
 * Neither it nor `StartAll()` may run while a list is being walked.
 */
#include "engine/core/time/Steps.h"

#include <algorithm>
#include <array>
#include <span>

#include "engine/core/Scene.h"
#include "engine/core/life/Guarded.h"
#include "engine/core/time/Routine.h"

namespace {

/// Components that have a step of one sort, oldest first.
using StepList = std::vector<Component*>;

struct World {
    std::vector<Component*> starting;
    // Indexed by the value of the stage, so `Last` must remain the highest one; `Follow` likewise
    // for the late updates.
    std::array<StepList, static_cast<int>(UpdateStage::Last) + 1> updates;
    StepList motions;
    std::array<StepList, static_cast<int>(LateStage::Follow) + 1> lateUpdates;
    std::vector<std::unique_ptr<Object>> doomedObjects;
    std::vector<std::unique_ptr<Component>> doomedComponents;
    std::uint64_t lastAge = 0;
};

World& world = *new World;  // outlives every static object that still holds components

/// Runs one step of each component. An exception ends that step only. No step changes the list itself.
template <class Run>
void RunEach(std::span<Component* const> components, const char* step, Run run) {
    // `next` moves on before the step runs. If the third of five throws, `next` is at the fourth:
    // `next[-1]` names the culprit for the log, and the outer loop goes on with the fourth.
    auto next = components.begin();
    const auto end = components.end();
    while (next != end) {
        try {
            while (next != end)
                run(**next++);
        } catch (...) {
            LogException(step, next[-1]->object);
        }
    }
}

}  // namespace

void Steps::Begin(Component& component) {
    // The age comes before `Created()`, so a component begun inside that step counts as younger.
    // Age 0 means never begun.
    component._age = ++world.lastAge;
    Guarded("created step", component.object, [&] { component.Created(); });
}

void Steps::Activate(Component& component) {
    if (component._started)
        component._runs = true;
    else
        world.starting.push_back(&component);
    Guarded("enabled step", component.object, [&] { component.Enabled(); });
}

void Steps::StartAll() {
    const auto insert = [](StepList& list, Component* component) {
        // Keeps a list sorted by age even when an old component starts late: age 3 goes between 2
        // and 5.
        const auto older = [](auto* a, auto* b) { return a->_age < b->_age; };
        list.insert(std::upper_bound(list.begin(), list.end(), component, older), component);
    };
    // A start step may activate further components; they queue anew and start in the next round of
    // this same call.
    while (!world.starting.empty()) {
        auto starting = std::exchange(world.starting, {});
        std::sort(starting.begin(), starting.end(), [](auto* a, auto* b) { return a->_age < b->_age; });
        for (Component* component : starting) {
            // Switching off and on before the start queues a component twice, and `_started` skips
            // the second entry. One that is inactive now is dropped, and `Activate()` queues it
            // again.
            if (!component->_active || component->_started || !component->IsAlive()) continue;
            component->_started = true;
            component->_runs = true;
            Guarded("start step", component->object, [&] { component->Start(); });
            insert(world.updates[static_cast<int>(component->Stage())], component);
            insert(world.motions, component);
            insert(world.lateUpdates[static_cast<int>(component->StageOfLateUpdate())], component);
        }
    }
}

template <class Step>
void Steps::RunList(std::vector<Component*>& list, const char* name, Step step) {
    RunEach(list, name, [&](Component& component) {
        if (component._runs) step(component);
    });
    if (!std::exchange(Component::_anyIdle, false)) return;
    // Reading the flag also clears it, so a component that leaves this list keeps its place in the
    // others.
    std::erase_if(list, [](Component* component) { return std::exchange(component->_idle, false); });
}

void Steps::Update(UpdateStage stage) {
    RunList(world.updates[static_cast<int>(stage)], "update",
            [](Component& component) { component.Update(); });
}

void Steps::Motion() {
    RunList(world.motions, "motion", [](Component& component) { component.Motion(); });
}

void Steps::LateUpdate() {
    for (StepList& list : world.lateUpdates)
        RunList(list, "late update", [](Component& component) { component.LateUpdate(); });
}

void Steps::Doom(std::unique_ptr<Object> object) {
    world.doomedObjects.push_back(std::move(object));
}
void Steps::Doom(std::unique_ptr<Component> component) {
    world.doomedComponents.push_back(std::move(component));
}

// All are disabled before the first is destroyed. `_active` is cleared as it is read, so
// `Disabled()` can't come twice, and a component without an age gets no `Destroyed()`.
void Steps::Finish(std::vector<Component*>& components) {
    RunEach(components, "disabled step", [](Component& component) {
        if (std::exchange(component._active, false)) component.Disabled();
    });
    RunEach(components, "destroyed step", [](Component& component) {
        if (component._age) component.Destroyed();
    });
}

void Steps::DestroyDoomed() {
    std::vector<std::unique_ptr<Object>> objects;
    std::vector<std::unique_ptr<Component>> components;
    // The last steps may doom more, which the next round takes. Everything stays in the two local
    // vectors until the function returns, so objects ended earlier are still in memory for later
    // steps.
    while (!world.doomedObjects.empty() || !world.doomedComponents.empty()) {
        std::vector<Component*> ending;
        for (auto& component : std::exchange(world.doomedComponents, {})) {
            ending.push_back(component.get());
            components.push_back(std::move(component));
        }
        for (auto& object : std::exchange(world.doomedObjects, {})) {
            // Gathers an object's own components before those of its children, all the way down.
            const auto walk = [&](Object& below, const auto& self) -> void {
                for (const auto& component : below._components)
                    ending.push_back(component.get());
                for (Object* child : below._children)
                    self(*child, self);
            };
            walk(*object, walk);
            objects.push_back(std::move(object));
        }
        Finish(ending);
    }
    Scene::RemoveUnloaded();
    if (objects.empty() && components.empty()) return;
    Routines::DropEnded();  // what their locals give back may lie in these objects
    for (const auto& object : objects)
        object->_parent = nullptr;

    // The lists must lose their pointers to the dead before the local vectors free them on return.
    const auto gone = [](Component* component) { return !component->IsAlive(); };
    std::erase_if(world.starting, gone);
    for (StepList& list : world.updates)
        std::erase_if(list, gone);
    std::erase_if(world.motions, gone);
    for (StepList& list : world.lateUpdates)
        std::erase_if(list, gone);
}

void Steps::EndProgram() {
    DestroyDoomed();
    auto all = Object::FindAll<Component>(true);
    std::erase_if(all, [](auto* component) { return !component->_age; });
    std::sort(all.begin(), all.end(), [](auto* a, auto* b) { return a->_age > b->_age; });
    RunEach(all, "quit notice", [](Component& component) { component.Quitting(); });

    // Stable, so both groups stay youngest first: ages 9, 7, 4, 2 with 9 and 4 in the last stage
    // become 7, 2, 9, 4.
    std::stable_partition(all.begin(), all.end(),
                          [](Component* component) { return component->Stage() != UpdateStage::Last; });
    // Each is disabled and destroyed before the next one's turn. Its life ends first, so handles
    // to it already read as none during these steps.
    for (Component* component : all) {
        component->_runs = false;
        component->EndLife();
        std::vector<Component*> one{component};
        Finish(one);
        // Keeps the final `DestroyDoomed()` from running `Destroyed()` a second time.
        component->_age = 0;
    }
    for (Scene* scene : Scene::All())
        scene->Unload();
    DestroyDoomed();
}
