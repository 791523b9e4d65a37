#include <stdexcept>

#include "engine/assets/AssetKinds.h"
#include "engine/assets/Template.h"
#include "engine/assets/Work.h"
#include "engine/core/Component.h"
#include "engine/core/Scene.h"
#include "engine/system/Paths.h"

namespace Assets {
namespace {

/// The nodes of the file's top become the top objects of the scene.
void MakeObjects(Scene& scene, const Template& source) {
    Scene& active = Scene::Active();
    scene.MakeActive();
    const Ref<Object> holder = Object::Create(source.Address());
    active.MakeActive();
    holder->SetActive(false);  // their first steps find all of them there, and the right scene active

    const Object* top = source.Make(holder);
    const std::vector<Ref<Object>> nodes(top->Children().begin(), top->Children().end());
    for (const auto& node : nodes)
        if (node) node->SetParent(nullptr);
    if (holder) holder->Destroy();
}

struct SceneLoad : Work {
    float Step() override {
        if (!source) {
            source = LoadNow<Template>(address);
            if (!source) return 1;
            if (mode == SceneMode::Alone) MakeRoom();
            return 0.5f;
        }
        if (mode == SceneMode::Beside) scene = &Scene::Create(address);
        if (scene) MakeObjects(*scene, *source);  // another scene may have been loaded alone since
        return 1;
    }

    /// The old objects go at this frame's end. What is made until then belongs to the new scene.
    void MakeRoom() {
        const auto old = Scene::All();
        scene = &Scene::Create(address);
        scene->MakeActive();
        for (Scene* one : old)
            if (one != &Scene::Kept()) one->Unload();
    }

    void Report() override { done(scene); }

    std::string address;
    SceneMode mode = SceneMode::Alone;
    Callback<void(Scene*)> done;
    std::shared_ptr<const Template> source;
    Ref<Scene> scene;
};

/// Keeps the template for as long as the object lives.
struct MadeFrom : Component {
    std::shared_ptr<const Template> source;
};

struct Instantiation : Work {
    float Step() override {
        const bool dropped = !done && done != Callback<void(Object*)>();
        if (dropped || (parent.WasSet() && !parent)) return 1;
        const auto source = LoadNow<Template>(address);
        if (!source) return 1;
        object = source->Make(parent);
        if (object) object->Add<MadeFrom>()->source = source;
        return 1;
    }
    void Report() override { done(object); }

    std::string address;
    Ref<Object> parent;
    Callback<void(Object*)> done;
    Ref<Object> object;
};

}  // namespace

Loading LoadScene(std::string address, SceneMode mode, Callback<void(Scene*)> done) {
    auto load = std::make_unique<SceneLoad>();
    load->address = std::move(address);
    load->mode = mode;
    load->done = std::move(done);
    return Begin(std::move(load));
}

void OpenFirstScene(std::string address) {
    SceneLoad load;
    load.address = std::move(address);
    while (load.Step() < 1) {
    }
    if (!load.scene) throw std::runtime_error("the game's files are missing in " + Paths::Assets().string());
}

Loading Instantiate(std::string address, Ref<Object> parent, Callback<void(Object*)> done) {
    auto load = std::make_unique<Instantiation>();
    load->address = std::move(address);
    load->parent = std::move(parent);
    load->done = std::move(done);
    return Begin(std::move(load));
}

}  // namespace Assets
