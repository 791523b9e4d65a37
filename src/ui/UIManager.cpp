/*
 * Opens windows by name and keeps them on layers below one shared manager node. OpenUI makes the
 * manager if there is none, asks WhyNotOpen, then shows the window that GetUI finds or starts to
 * load it. Place puts a new window on its layer, which LayerNode makes when it is first needed,
 * and runs its first steps. Update handles the back key, and Created gives atlases and texts their
 * sources.
 */
#include "ui/UIManager.h"

#include <utility>

#include "data/GameDataManager.h"
#include "data/StringReader.h"
#include "data/rows/BuildingsRows.h"
#include "engine/Frame.h"
#include "engine/core/Log.h"
#include "engine/core/time/Clock.h"
#include "engine/input/Input.h"
#include "engine/ui/Interface.h"
#include "engine/ui/UIRect.h"
#include "engine/ui/controls/Dropdown.h"
#include "engine/ui/graphics/Atlases.h"
#include "engine/ui/graphics/Text.h"
#include "engine/ui/layout/UICanvas.h"
#include "ui/TutorialManager2.h"
#include "ui/dialog/UIHint.h"
#include "ui/dialog/UIPromptMessage.h"
#include "ui/tips/UITipsBackGround.h"
#include "ui/window/UIBackEvent.h"

COMPONENT(UIManager);

namespace {

Ref<UIManager>& TheManager() {
    // Made with new and never deleted, so the reference outlives static objects that may still ask
    // for it at the end.
    static auto& manager = *new Ref<UIManager>;
    return manager;
}

/// Puts a node below the parent, which it fills.
void ResetRectTransform(Object& node, Object& parent) {
    node.SetParent(&parent);
    node.SetLayer(parent.Layer());
    UIRect& rect = *node.GetOrAdd<UIRect>();
    rect.SetPivot({0.5f, 0.5f});
    rect.FillParent();
    node.transform.SetLocalScale({1, 1, 1});
    node.transform.SetLocalRotation({1, 0, 0, 0});
}

void LeaveGame() {
    Log::Info("Check Quit");
    Frame::Quit();
}

}  // namespace

UIManager* UIManager::instance() {
    return TheManager();
}

UIManager& UIManager::Create() {
    if (UIManager* made = instance()) return *made;
    Object* node = Object::Create("Windows", Interface::Root());
    ResetRectTransform(*node, *Interface::Root());
    return *node->Add<UIManager>();
}

Signal<UIManager&>& UIManager::Made() {
    static auto& made = *new Signal<UIManager&>;
    return made;
}

Signal<>& UIManager::Opens() {
    static auto& opens = *new Signal<>;
    return opens;
}

void UIManager::Created() {
    TheManager() = this;
    _nursery = Object::Create("Loading", object);
    ResetRectTransform(*_nursery, *object);
    _nursery->SetActive(false);
    Made()(*this);
    Atlases::SetSource({this, &UIManager::RequestAtlas});
    Atlases::Ask("UIShareAtlas", {});  // code picks sprites from it before any image asks
    // The start's overlay is there before the texts are: it shows them when they come.
    Text::SetSource(
        +[](int number) { return GameDataManager::IsLoaded() ? StringReader::GetString(number) : ""; });
    // Texts asked for before the tables are loaded get an empty string; these two signals tell
    // them that there is something new.
    GameDataManager::TablesLoaded().Add({this, &Text::SourceChanged});
    GameDataManager::TextsChanged().Add({this, &Text::SourceChanged});
}

/// While the screen is locked the back key waits. Only the end of the session comes before the lock, and a
/// press before it didn't mean that.
static bool TakeBack() {
    static bool isPressed = false;
    const bool isOver = UIManager::IsShow(UIManager::HashOf("UISessionOver"));
    if (isOver) isPressed = false;
    // A press is kept from frame to frame while UIScreenBlock is shown and counts once that has
    // gone; several presses become one. The exchange clears it as it is handed over.
    isPressed |= Input::BackWentDown();
    const bool isLocked = !isOver && UIManager::IsShow(UIManager::HashOf("UIScreenBlock"));
    return !isLocked && std::exchange(isPressed, false);
}

void UIManager::Update() {
    if (TakeBack()) PressBack();
    if (_IsLoading()) Frame::Hurry();
}

void UIManager::PressBack() {
    if (Dropdown::CloseOpen()) return;
    // Called before the tips are closed, so one press reaches both; the question about leaving
    // comes only when neither took it.
    const bool isTaken = UIBackEvent::Invoke();
    if (UITipsBackGround::CloseTips() || isTaken) return;
    constexpr std::int32_t leaveTheGame = 900109;
    UIHint::ShowHint(HintType::YesNo, leaveTheGame, &LeaveGame);
}

// Opening and closing

std::int32_t UIManager::WhyNotOpen(int hash) {
    // 0 means that the window may open. Otherwise the number of a text comes back: first that of
    // the lock's row, then that of the step under way, then the general one.
    const TutorialSystemLockType lock = TutorialManager2::GetLockTypeByUI(hash);
    if (TutorialManager2::checkSystemPassTeachLock(lock)) return 0;
    const auto row =
        GameDataManager::GetData<TutorialUnlockList>(static_cast<std::int32_t>(lock), Key::Any, false);
    if (row && row->Tips != 0) return row->Tips;
    constexpr std::int32_t notYet = 1900108;
    const std::int32_t ofStep = TutorialManager2::lockLanguagePkey();
    return ofStep ? ofStep : notYet;
}

void UIManager::OpenUI(std::string_view windowName, Opening open) {
    UIManager& manager = Create();
    if (manager._isUnloading) return;
    const int hash = HashOf(windowName);
    if (UIPromptMessage::Refuse(WhyNotOpen(hash))) return;
    Opens()();
    if (UIBase* window = GetUI(hash)) {
        // The last child lies in front of the other windows on its layer.
        window->object->SetSiblingIndex(window->object->Parent()->ChildCount() - 1);
        if (!window->isShow()) window->Show(true, open);
        return;
    }
    // A window already on its way has had room made for it, so a second request throws nothing
    // more out.
    if (!manager.IsOnItsWay(hash)) manager.EvictOldest();
    manager.Load(windowName, true, std::move(open));
}

UIBase* UIManager::GetUI(int hash) {
    if (!instance()) return nullptr;
    for (UIBase* window : instance()->_loaded)
        if (window && window->_hash == hash) return window;
    return nullptr;
}

bool UIManager::IsShow(int hash) {
    const UIBase* window = GetUI(hash);
    return window && window->isShow();
}

// Layers

/// Puts a new window on its layer, hidden, and readies it.
void UIManager::Place(UIBase& window, Object& instance) {
    window.object->SetActive(false);
    ResetRectTransform(instance, LayerNode(window));
    instance.SetName(std::string(window.KindName()));
    // Made from the class name just as OpenUI makes it from the name asked for; that is how GetUI
    // finds the window.
    window._hash = HashOf(window.KindName());
    window._lastCloseTime = Clock::Now();
    _loaded.push_back(&window);
    // Init runs first, so that the two calls after it also reach nodes that it adds.
    window.Init();
    window.InitSafeArea();
    window.ResetSortingOrder();
}

Object& UIManager::LayerNode(const UIBase& window) {
    Ref<Object>& layer = _layers[window.uiLayer];
    if (layer) return *layer;
    layer = Object::Create("Layer : " + std::to_string(window.uiLayer), object);
    ResetRectTransform(*layer, *object);
    layer->Add<UICanvas>()->SetOrder(window.SortingOrder());
    int place = 0;
    // A new layer may belong between others, so all are placed anew. Counting from 1 leaves index
    // 0 to the loading node made in Created.
    for (const auto& [number, node] : _layers)
        node->SetSiblingIndex(++place);
    return *layer;
}

Object* UIManager::uiLayerTransform(int layer) const {
    const auto found = _layers.find(layer);
    return found == _layers.end() ? nullptr : found->second.Get();
}

void UIManager::ShowLayer(int layer, bool show) {
    if (Object* root = uiLayerTransform(layer)) root->SetActive(show);
}

UIBase* UIManager::WindowInFront() {
    constexpr int firstOfFeatures = 10, lastOfFeatures = 18;  // things that fly and films lie above
    // Goes from layer 18 down to 10, and on each from the last child, the foremost, to the first.
    // Without a manager the loop doesn't start.
    for (int layer = lastOfFeatures; instance() && layer >= firstOfFeatures; --layer) {
        const Object* root = instance()->uiLayerTransform(layer);
        for (int i = root ? root->ChildCount() - 1 : -1; i >= 0; --i)
            if (const Object* node = root->Child(i); node->IsShown())
                if (auto* window = node->Get<UIBase>()) return window;
    }
    return nullptr;
}

Object* UIManager::UIHintLoadingRoot() {
    // Layers have the order 10 * number + 20, so 225 lies between layer 20 with 220 and layer 21
    // with 230.
    constexpr int aboveLoadingScreen = 225;
    if (_hintLoadingRoot) return _hintLoadingRoot;
    _hintLoadingRoot = Object::Create("UIHintLoading Root", object);
    ResetRectTransform(*_hintLoadingRoot, *object);
    _hintLoadingRoot->Add<UICanvas>()->SetOrder(aboveLoadingScreen);
    return _hintLoadingRoot;
}
