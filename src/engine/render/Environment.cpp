/*
 * Holds the surroundings in function-local statics, each made on first use and kept until the
 * program ends. Light and fog are changed through the references given out, the sky and the
 * qualities through setters.
 */
#include "engine/render/Environment.h"

#include <map>

#include "engine/render/Material.h"

namespace Environment {
namespace {

std::shared_ptr<Material>& CurrentSky() {
    static std::shared_ptr<Material> sky = [] {
        auto made = std::make_shared<Material>("Sky");
        made->SetColor("top", {0.36f, 0.62f, 0.90f});
        made->SetColor("horizon", {0.80f, 0.90f, 0.96f});
        made->SetColor("bottom", {0.72f, 0.86f, 0.93f});
        return made;
    }();
    return sky;
}

// `std::less<>` compares without converting, so that `Quality` finds a string_view without
// building a string.
auto& Qualities() {
    static std::map<std::string, float, std::less<>> values{
        {"antiAliasing", 4}, {"shadows", 1},         {"softShadows", 1},
        {"postEffects", 1},  {"shadowDistance", 45}, {"shadowResolution", 2048},
        {"grass", 1},        {"rings", 1}};
    return values;
}

}  // namespace

Ambient& AmbientLight() {
    static Ambient ambient;
    return ambient;
}
Fog& GetFog() {
    static Fog fog;
    return fog;
}

const std::shared_ptr<Material>& Sky() {
    return CurrentSky();
}
// A reference from an earlier `Sky()` shows the new material too; null is stored as it is.
void SetSky(std::shared_ptr<Material> sky) {
    CurrentSky() = std::move(sky);
}

float Quality(std::string_view name) {
    const auto found = Qualities().find(name);
    return found == Qualities().end() ? 0 : found->second;
}
void SetQuality(std::string_view name, float value) {
    Qualities()[std::string(name)] = value;
}

}  // namespace Environment
