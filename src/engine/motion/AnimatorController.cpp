/*
 * Turns a JSON file into the states that an Animator plays, and looks them up by name. Read
 * collects all states first and then checks that each follower exists, so an Animator can follow a
 * `to` without testing it. AtStart registers the kind for ".json" files.
 */
#include "engine/motion/AnimatorController.h"

#include <algorithm>
#include <stdexcept>

#include "engine/assets/AssetKinds.h"
#include "engine/core/AtStart.h"
#include "engine/system/Json.h"

const AnimatorController::State* AnimatorController::Find(std::string_view state) const {
    const auto found =
        std::find_if(states.begin(), states.end(), [&](auto& one) { return one.name == state; });
    // The pointer leads into `states` and holds as long as the controller lives and its list isn't
    // changed.
    return found == states.end() ? nullptr : &*found;
}

std::shared_ptr<const AnimatorController> AnimatorController::Read(const Json& file) {
    auto controller = std::make_shared<AnimatorController>();
    for (const auto& [name, read] : file.at("states").items()) {
        State& state = controller->states.emplace_back();
        state.name = name;
        // An object is a clip written in place, which takes the state's name; otherwise it is an
        // address, loaded at once. A state may do without a clip.
        if (const auto clip = read.find("clip"); clip != read.end())
            state.clip =
                clip->is_object() ? Clip::Read(*clip, name) : Assets::LoadNow<Clip>(clip->get<std::string>());
        state.speed = read.value("speed", 1.0f);
        state.anywhere = read.value("anywhere", false);
        state.entered = read.value("entered", "");
        state.left = read.value("left", "");
        for (const Json& next : read.value("next", Json::array())) {
            std::string value = next.value("when", "");
            // "!Doing" becomes the value "Doing" with `wanted` false; without "when" the value
            // stays empty.
            const bool wanted = !value.starts_with('!');
            if (!wanted) value.erase(0, 1);
            state.next.push_back({next.at("to").get<std::string>(), value, wanted, next.value("fade", 0.0f)});
        }
    }
    // Animators begin with the front state without asking whether there is one.
    if (controller->states.empty()) throw std::runtime_error("an animator needs a state");
    // Only now, since a state may be followed by one further down.
    for (const State& state : controller->states)
        for (const Next& next : state.next)
            if (!controller->Find(next.to))
                throw std::runtime_error("'" + state.name + "' is followed by '" + next.to +
                                         "', which isn't there");
    return controller;
}

static const AtStart controllerKind([] {
    Assets::RegisterAssetKind<AnimatorController>({".json"},
                                                  [](const Assets::Bytes& bytes, const std::string&) {
                                                      return AnimatorController::Read(ParseJson(bytes));
                                                  });
});
