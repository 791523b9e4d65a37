/*
 * Shows and hides windows together with the layers they cover. Show keeps one list of shown
 * windows for all of them and calls ShowLayer, which hides the covered layers on opening and gives
 * them back on closing. As several windows may cover one layer, those still seen then hide theirs
 * again. _whileShown is made just before RegisterEvent and goes just after UnregisterEvent, and
 * what is tied to it ends with it.
 */
#include "ui/UIBase.h"

#include <algorithm>

#include "engine/core/Log.h"
#include "engine/core/life/Guarded.h"
#include "engine/core/time/Clock.h"
#include "engine/input/Input.h"
#include "engine/ui/layout/UICanvas.h"
#include "ui/TutorialManager2.h"
#include "ui/UIManager.h"
#include "ui/window/PinToSafeArea.h"

namespace {

auto& Shown() {
    static auto& shown = *new std::vector<Ref<UIBase>>;  // windows go after the last static object
    return shown;
}

void ShowLayerNode(int layer, bool show) {
    if (UIManager* manager = UIManager::instance()) manager->ShowLayer(layer, show);
}

}  // namespace

void UIBase::Bind(Binder& bind) {
    bind.AddField("layer", uiLayer);
    bind.AddField("keep", isAlwaysInScene);
    bind.AddField("covers", closeLayer);
    BIND_HANDLERS(bind, Close);
}

bool UIBase::Show(bool show, const Opening& open) {
    if (show == _isShow) return show;
    _isShow = show;
    std::erase_if(Shown(), [this](UIBase* other) { return !other || other == this; });
    if (show) {
        object->SetActive(true);
        Shown().push_back(this);
        ShowLayer(true, true);
        object->SetSiblingIndex(object->Parent() ? object->Parent()->ChildCount() - 1 : 0);
        _whileShown = std::make_unique<Tracked>();
        try {
            RegisterEvent();
            // RegisterEvent may already have closed the window; then it gets no arguments, and the
            // opening isn't reported further down.
            if (open && _isShow) open(*this);
        } catch (...) {
            Show(false);  // half filled it would cover the others
            throw;
        }
        if (!_isShow) return show;
        Input::CameUp(object);
        TutorialManager2::CheckStepFinish(TeachConditionType::UIOpen);
    } else {
        Input::EndTaps(object);  // the next window may have the same buttons
        Guarded("hiding a window", object, [this] { UnregisterEvent(); });
        _whileShown.reset();
        _lastCloseTime = Clock::Now();
        // The node must still be active here, as ShowLayer reads from it whether the window was
        // seen. It has already left the list, so it can't hide its layers again.
        ShowLayer(false, true);
        object->SetActive(false);
        if (!UIManager::IsUnloading()) TutorialManager2::CheckStepFinish(TeachConditionType::UIClose);
    }
    return show;
}

void UIBase::ShowLayer(bool hide, bool checkOther) {
    // While another window hides this one, it covers nothing; what it covered before it gives back.
    const bool isSeen = object->IsShown();
    const auto change = [&](int layer) {
        if (isSeen)
            ShowLayerNode(layer, !hide);
        else if (!hide)
            GiveBack(layer);
    };
    for (const int layer : closeLayer) {
        if (layer < uiLayer)
            change(layer);
        else
            Log::Write(Log::Level::Error, "企劃UI層級資料設定錯誤 " + object->Name(), object);
    }
    for (const int layer : std::vector(_overLayer))
        change(layer);
    if (hide || !checkOther) return;
    // If two windows cover layer 1 and one closes, the layer is shown first and then hidden again
    // by the other.
    for (UIBase* other : std::vector(Shown()))  // they may cover the same layers
        if (other && other->object->IsShown()) other->ShowLayer(true, false);
}

void UIBase::GiveBack(int layer) {
    const bool isCovered = std::any_of(Shown().begin(), Shown().end(), [&](UIBase* other) {
        return other && other != this && other->Covers(layer);
    });
    if (!isCovered) ShowLayerNode(layer, true);
}

bool UIBase::Covers(int layer) const {
    const auto has = [layer](const std::vector<int>& layers) {
        return std::find(layers.begin(), layers.end(), layer) != layers.end();
    };
    // A closeLayer entry that isn't below the window counts for nothing, just as in ShowLayer;
    // _overLayer has no such limit.
    return (layer < uiLayer && has(closeLayer)) || has(_overLayer);
}

void UIBase::AddOverLayer(int layer) {
    if (std::find(_overLayer.begin(), _overLayer.end(), layer) != _overLayer.end()) return;
    _overLayer.push_back(layer);
    if (object->IsShown()) ShowLayerNode(layer, false);
}

void UIBase::RemoveOverLayer(int layer) {
    if (std::erase(_overLayer, layer) > 0) GiveBack(layer);
}

void UIBase::InitSafeArea() {
    for (PinToSafeArea* pin : object->GetAllBelow<PinToSafeArea>(true))
        pin->ApplySafeArea();
}

void UIBase::ResetSortingOrder() {
    const int order = SortingOrder();
    // On layer 3 the window's order is 50: a part with 2 gets 52, one with 9 is held at 55. It
    // adds to the order it finds, so it is to run once for each window.
    for (UICanvas* part : object->GetAllBelow<UICanvas>(true))
        part->SetOrder(std::clamp(part->Order() + order, order - 5, order + 5));
}
