/*
 * Adds entries to the "World" group for things that stand in the meadow or change how it is drawn.
 * Objects are toggled by name: WasShown destroys the one that is there, and a new one is made only
 * when there was none. Glow, colours and curvature have no object and flip a shared setting
 * instead. Flowers and the talker are built by components here, the others come from gallery
 * assets.
 */
#include "data/LoadFileManager.h"
#include "engine/assets/Assets.h"
#include "engine/core/AtStart.h"
#include "engine/core/Component.h"
#include "engine/core/time/Routine.h"
#include "engine/math/Random.h"
#include "engine/render/Material.h"
#include "engine/render/Model.h"
#include "engine/render/PostEffects.h"
#include "engine/render/renderers/Copies.h"
#include "engine/render/renderers/Renderer.h"
#include "gallery/Gallery.h"
#include "social/chat/ChatItemData.h"
#include "social/chat/ShowInfo_ChatBox.h"
#include "world/creatures/NpcEntity.h"
#include "world/labels/ShowInfoKinds.h"
#include "world/labels/UICharShowInfo.h"

// What can be seen in the meadow. Each is switched off by showing it again.

namespace {

/// A thousand flowers, each with a colour of its own.
class SampleFlowers : public Component {
public:
    // Places and colours are filled in the same round of the loop, so that entry i of both belongs
    // to the same flower. They are handed over once as a set of copies; no flower is an object of
    // its own.
    void Created() override {
        std::vector<Matrix> places;
        std::vector<Vector4> colors;
        for (int i = 0; i < 1000; ++i) {
            const Vector3 place(Random::Range(-9, 2), 0, Random::Range(-3, 10));
            places.push_back(
                MakeMatrix(place, Rotation::FromEuler({0, Random::Range(0, 360), 0}), Vector3(1)));
            // Red starts at 0.6 but green and blue at 0.3, so the mix leans towards warm colours.
            colors.emplace_back(Random::Range(0.6f, 1), Random::Range(0.3f, 1), Random::Range(0.3f, 1), 1);
        }
        const auto flower = Model::MeshOf(Model::Read(
            "cone size 0.04 0.25 0.04 color #5c9a48\nball at 0 0.22 0 size 0.12 0.1 0.12 sides 6", "flower"));
        _flowers = std::make_shared<Copies>(flower, places, colors);
    }
    // The copies are drawn anew in each frame, so they vanish as soon as this component is gone.
    void LateUpdate() override { Renderer::DrawCopies(_flowers, _material); }

private:
    std::shared_ptr<const Material> _material = std::make_shared<Material>();
    std::shared_ptr<const Copies> _flowers;
};

/// A villager in the meadow with all that may float over a head.
class SampleTalker : public NpcEntity {
protected:
    // The order counts: the labels are switched on and the key of the villager is set before the
    // base class starts, so that all is there when it needs it. The talk begins last.
    void Start() override {
        LoadFileManager::set_IsDownloadFinish(true);
        UICharShowInfo::Instance()->Init();
        UICharShowInfo::Instance()->SetIsEnable(true);
        biologyListKey = 25001002;
        NpcEntity::Start();
        StartRoutine(Talk());
    }

private:
    Routine Talk() {
        // The body may arrive later than Start, so the talk waits for it before it looks for the
        // label below.
        const auto isThere = [this] { return entityObj; };
        co_await Until(isThere);
        object->GetBelow<ShowInfo_Other>()->isForceShow = true;
        auto* speech = object->Add<ShowInfo_ChatBox>();
        auto* cost = object->Add<ShowInfo_Damage>();
        // Only the first round says "Hi!"; from then on the longer line is used. A round takes
        // three seconds: one until the cost floats up and the bubble pops, two more to read it.
        // There is no condition to end it, so it goes on as long as the routine does.
        for (const char* words = "Hi!";; words = "Have you seen the blue sails at the landing?") {
            co_await Seconds(1);
            cost->ActionPt(-5);
            ChatItemData::ChatInfo line;
            line.strContent = words;
            speech->ShowPop(ChatItemData(line));
            co_await Seconds(2);
        }
    }
};

/// Takes away what bears this name already.
bool WasShown(const char* name) {
    Object* shown = Object::FindShown(name);
    if (shown) shown->Destroy();
    // The pointer is only tested here for having found something; the object itself is not touched
    // after Destroy.
    return shown;
}

const AtStart worldWindows([] {
    const auto add = [](const char* name, void (*show)()) { Gallery::Add("World", name, show); };
    add("Sign", [] {
        // The object that is made must bear the name that is asked for, or the next tap would not
        // find it and would add another.
        if (!WasShown("sign")) Assets::Instantiate("gallery/Sign", nullptr, {});
    });
    add("Label", [] {
        if (!WasShown("label")) Assets::Instantiate("gallery/Label", nullptr, {});
    });
    add("Dark corners", [] {
        if (!WasShown("corner")) Assets::Instantiate("gallery/Corner", nullptr, {});
    });
    add("Reaching arm", [] {
        if (!WasShown("arm")) Assets::Instantiate("gallery/Arm", nullptr, {});
    });
    add("Flowers", [] {
        if (!WasShown("flowers")) Object::Create("flowers")->Add<SampleFlowers>();
    });
    add("Talker", [] {
        if (WasShown("talker")) return;
        Object* talker = Object::Create("talker");
        talker->transform.SetPosition({1, 1, -1});
        talker->transform.SetRotation(Rotation::FromEuler({0, 180, 0}));
        talker->Add<SampleTalker>();
    });
    add("Glow", [] {
        auto& bloom = PostEffects::GetBloom();
        // Only the switch is flipped. The values are written on every tap, so they are in place
        // whenever the effect goes on.
        bloom.on = !bloom.on;
        bloom.intensity.value = 5;
        bloom.threshold.value = 0.5f;
    });
    add("Old photograph", [] {
        auto& grading = PostEffects::GetColorGrading();
        grading.on = !grading.on;
        grading.saturation.value = -80;
        grading.contrast.value = 15;
        grading.colorFilter.value = {1, 0.85f, 0.65f};
    });
    add("Round world", [] {
        auto& all = ShaderValues::ForAll();
        // The curvature itself serves as the memory: 0 means flat and becomes -600, anything else
        // goes back to exactly 0. The values are set for all materials at once.
        const bool flat = all.Float("_CurvatureScale") == 0;
        all.Set("_CurvatureScale", flat ? -600.0f : 0.0f);
        all.Set("_XCurvature", 1.0f);
        all.Set("_ZCurvature", 1.0f);
    });
});

}  // namespace
