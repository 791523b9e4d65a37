#include "ui/UIManager.h"

#include <algorithm>
#include <array>

#include "common/StringHelper.h"
#include "data/GameDataManager.h"
#include "data/StringReader.h"
#include "data/rows/BuildingsRows.h"
#include "engine/assets/Assets.h"
#include "engine/core/Log.h"
#include "engine/core/life/Guarded.h"
#include "engine/core/time/Clock.h"
#include "engine/input/Input.h"
#include "engine/ui/Interface.h"
#include "engine/ui/UIRect.h"
#include "engine/ui/graphics/Atlases.h"
#include "engine/ui/graphics/Text.h"
#include "engine/ui/layout/UICanvas.h"
#include "quests/TutorialManager2.h"
#include "session/AddressReader.h"
#include "session/SysPlugin.h"
#include "session/assets/LoadFileManager.h"
#include "ui/dialog/UIHint.h"
#include "ui/dialog/UIPromptMessage.h"
#include "ui/look/AtlasDatabase.h"
#include "ui/window/UIBackEvent.h"
#include "world/control/UIJoyStickTouch.h"
#include "world/hud/UIBasicControl.h"

COMPONENT(UIManager);

class UITips;

namespace {

Ref<UIManager>& TheManager() {
    static auto& manager = *new Ref<UIManager>;
    return manager;
}

struct BaseUI {
    std::string_view name;
    bool showWhenLoaded;
};
constexpr std::array baseUIs{
    BaseUI{"UILoading", false},       BaseUI{"UIHint", false},         BaseUI{"UIConfirmBox", false},
    BaseUI{"UIEditInput", false},     BaseUI{"UIPromptMessage", true}, BaseUI{"UITips", false},
    BaseUI{"UITipsBackGround", true}, BaseUI{"UITimeline", false},     BaseUI{"UIScreenBlock", false},
    BaseUI{"UITeach", true},
};

bool IsBase(int hash) {
    return std::any_of(baseUIs.begin(), baseUIs.end(),
                       [hash](const BaseUI& base) { return UIManager::HashOf(base.name) == hash; });
}

/// Fills its parent.
void ResetRectTransform(Object& node, Object& parent) {
    node.SetParent(&parent);
    node.SetLayer(parent.Layer());
    UIRect& rect = *node.GetOrAdd<UIRect>();
    rect.SetPivot({0.5f, 0.5f});
    rect.SetAnchors({0, 0}, {1, 1});
    rect.SetOffsets({0, 0}, {0, 0});
    node.transform.SetLocalScale({1, 1, 1});
    node.transform.SetLocalRotation({1, 0, 0, 0});
}

/// None when the tutorial lets the window open, else the text that says why not.
std::int32_t LockText(int hash) {
    const std::int32_t lock = TutorialManager2::GetLockTypeByUI(hash);
    if (TutorialManager2::checkSystemPassTeachLock(lock)) return 0;
    if (const auto row = GameDataManager::GetData<TutorialUnlockList>(lock, Key::Any, false))
        return row->Tips;
    constexpr std::int32_t notYet = 1900108;
    const std::int32_t ofStep = TutorialManager2::lockLanguagePkey();
    return ofStep ? ofStep : notYet;
}

void LeaveGame() {
    Log::Info("Check Quit");
    SysPlugin::Quit();
}

}  // namespace

struct UIManager::UIEntity {
    std::string name;
    bool show;
    Opening open;
    int hash = HashOf(name);
    Ref<Object> ui;
};

UIManager* UIManager::instance() {
    return TheManager();
}

UIManager& UIManager::Create() {
    if (UIManager* made = instance()) return *made;
    Object* node = Object::Create("Windows", Interface::Root());
    ResetRectTransform(*node, *Interface::Root());
    return *node->Add<UIManager>();
}

void UIManager::Created() {
    TheManager() = this;
    _nursery = Object::Create("Loading", object);
    ResetRectTransform(*_nursery, *object);
    _nursery->SetActive(false);
    Atlases::SetSource({this, &UIManager::RequestAtlas});
    Atlases::Ask("UIShareAtlas", {});  // code picks sprites from it before any image asks
    // The start's overlay is there before the texts are: it shows them when they come.
    Text::SetSource(
        +[](int number) { return GameDataManager::IsLoaded() ? StringReader::GetString(number) : ""; });
    GameDataManager::TablesLoaded().Add({this, &Text::SourceChanged});
    GameDataManager::TextsChanged().Add({this, &Text::SourceChanged});
}

void UIManager::Update() {
    if (Input::BackWentDown()) PressBack();
}

void UIManager::PressBack() {
    if (UIBackEvent::Invoke()) return void(CloseUI<UITips>());
    constexpr std::int32_t leaveTheGame = 900109;
    UIHint::ShowHint(HintType::YesNo, leaveTheGame, &LeaveGame);
}

// Opening and closing

void UIManager::OpenUI(std::string_view windowName, Opening open) {
    UIManager& manager = Create();
    const int hash = HashOf(windowName);
    if (const std::int32_t reason = LockText(hash)) return UIPromptMessage::StackMsg(reason);
    if (UIBasicControl* village = UIBasicControl::Instance()) village->touchMove->resetJoyStick();
    if (UIBase* window = GetUI(hash)) {
        window->object->SetSiblingIndex(window->object->Parent()->ChildCount() - 1);
        if (!window->isShow()) window->Show(true, open);
        return;
    }
    if (manager.IsOnItsWay(hash)) return;
    manager.EvictOldest();
    manager.Load(windowName, true, std::move(open));
}

bool UIManager::CloseUI(int hash) {
    UIBase* window = GetUI(hash);
    if (!window || !window->isShow()) return false;
    window->Show(false);
    return true;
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

void UIManager::EvictOldest() {
    int hidden = 0;
    UIBase* oldest = nullptr;
    for (UIBase* window : _loaded) {
        if (!window || window->isShow() || window->isAlwaysInScene) continue;
        ++hidden;
        if (!oldest || window->_lastCloseTime < oldest->_lastCloseTime) oldest = window;
    }
    if (hidden >= MAX_UI_IN_SCENE) Unload(oldest->_hash);
}

// Loading

bool UIManager::IsOnItsWay(int hash) const {
    const auto isIt = [hash](const Entity& entity) { return entity->hash == hash; };
    return std::any_of(_loading.begin(), _loading.end(), isIt) ||
           std::any_of(_waiting.begin(), _waiting.end(), isIt);
}

bool UIManager::_IsLoading() const {
    return !_loading.empty() || !_waiting.empty() || _atlasWait > 0;
}

void UIManager::Load(std::string_view windowName, bool show, Opening open) {
    const int hash = HashOf(windowName);
    if (UIBase* window = GetUI(hash)) return void(window->Show(show, open));
    if (IsOnItsWay(hash)) return;
    const Entity entity(new UIEntity{std::string(windowName), show, std::move(open)});
    if (_loading.size() < MAX_LOADING_UI_NUM)
        Begin(entity);
    else
        _waiting.push_back(entity);
}

void UIManager::Begin(const Entity& entity) {
    _loading.push_back(entity);
    Assets::Instantiate(entity->name + "/" + entity->name, _nursery,
                        {this, [this, entity](Object* made) { OnLoadUI(entity, made); }});
}

void UIManager::OnLoadUI(const Entity& entity, Object* made) {
    if (std::find(_loading.begin(), _loading.end(), entity) == _loading.end()) {
        if (made) made->Destroy();  // unloaded meanwhile
        return LoadNext();
    }
    if (!made) {
        Log::Warning("{}", entity->hash);
        return EndLoad(entity);
    }
    entity->ui = made;
    StartRoutine(FinishLoadUI(entity));
}

Routine UIManager::FinishLoadUI(Entity entity) {
    const auto atlasesAreThere = [this] { return _atlasWait == 0; };
    // The window may be unloaded during any wait.
    const auto isDropped = [this, entity] {
        if (entity->ui && std::find(_loading.begin(), _loading.end(), entity) != _loading.end()) return false;
        if (entity->ui) entity->ui->Destroy();
        EndLoad(entity);
        return true;
    };
    co_await Until(atlasesAreThere);
    if (isDropped()) co_return;

    const Ref<UIBase> window = entity->ui->GetBelow<UIBase>(true);
    if (!window || HashOf(window->KindName()) != entity->hash) {
        entity->ui->SetName(std::to_string(entity->hash));
        co_await NextFrame();
        co_return EndLoad(entity);
    }
    Guarded("showing a new window", window->object, [&] {
        Place(*window, *entity->ui);
        window->object->transform.SetLocalRotation(Rotation::FromEuler({0, 90, 0}));
        window->Show(entity->show, entity->open);
    });
    co_await EndOfFrame();
    if (isDropped()) co_return;
    co_await Until(atlasesAreThere);
    if (isDropped()) co_return;
    co_await EndOfFrame();
    co_await EndOfFrame();
    if (isDropped()) co_return;
    window->object->transform.SetLocalRotation({1, 0, 0, 0});
    Guarded("finishing a new window", window->object, [&] { window->OnUIFinishedProcesss(); });
    co_await EndOfFrame();
    EndLoad(entity);
}

/// Puts a new window on its layer, hidden, and readies it.
void UIManager::Place(UIBase& window, Object& instance) {
    window.object->SetActive(false);
    ResetRectTransform(instance, LayerNode(window));
    instance.SetName(std::string(window.KindName()));
    window._hash = HashOf(window.KindName());
    window._lastCloseTime = Clock::Now();
    _loaded.push_back(&window);
    window.Init();
    window.ResetSortingOrder();
}

Object& UIManager::LayerNode(const UIBase& window) {
    Ref<Object>& layer = _layers[window.uiLayer];
    if (layer) return *layer;
    layer = Object::Create("Layer : " + std::to_string(window.uiLayer), object);
    ResetRectTransform(*layer, *object);
    layer->Add<UICanvas>()->SetOrder(window.SortingOrder());
    int place = 0;
    for (const auto& [number, node] : _layers)
        node->SetSiblingIndex(++place);
    return *layer;
}

void UIManager::EndLoad(const Entity& entity) {
    std::erase(_loading, entity);
    LoadNext();
}

void UIManager::LoadNext() {
    if (!_loading.empty()) return;
    while (!_waiting.empty() && _loading.size() < MAX_LOADING_UI_NUM) {
        const Entity next = _waiting.front();
        _waiting.erase(_waiting.begin());
        Begin(next);
    }
}

void UIManager::Unload(int hash) {
    if (const Ref<UIBase> window = GetUI(hash)) {
        Guarded("unloading a window", window->object, [&] {
            window->Show(false);
            window->Del();
        });
        if (window) window->object->Destroy();
    }
    std::erase_if(_loaded, [](UIBase* window) { return !window; });
    const auto isIt = [hash](const Entity& entity) { return entity->hash == hash; };
    std::erase_if(_loading, isIt);
    std::erase_if(_waiting, isIt);
}

void UIManager::UnloadOther() {
    std::vector<int> all;
    for (const Entity& entity : _waiting)
        all.push_back(entity->hash);
    for (const Entity& entity : _loading)
        all.push_back(entity->hash);
    for (UIBase* window : _loaded)
        if (window) all.push_back(window->_hash);
    for (const int hash : all)
        if (!IsBase(hash)) Unload(hash);
    for (const auto& [number, node] : _layers)
        node->SetActive(true);
}

void UIManager::LoadBaseUI() {
    for (const BaseUI& base : baseUIs) {
        // A game that begins again does so behind the loading screen.
        const bool coversTheWorld = base.name == "UILoading" && IsShow(HashOf(base.name));
        Load(base.name, base.showWhenLoaded || coversTheWorld);
    }
}

void UIManager::ShowLayer(int layer, bool show) {
    const auto found = _layers.find(layer);
    if (found != _layers.end()) found->second->SetActive(show);
}

Object* UIManager::UIHintLoadingRoot() {
    constexpr int aboveLoadingScreen = 225;
    if (_hintLoadingRoot) return _hintLoadingRoot;
    _hintLoadingRoot = Object::Create("UIHintLoading Root", object);
    ResetRectTransform(*_hintLoadingRoot, *object);
    _hintLoadingRoot->Add<UICanvas>()->SetOrder(aboveLoadingScreen);
    return _hintLoadingRoot;
}

// Atlases

void UIManager::RequestAtlas(std::string name) {
    const std::size_t end = name.find("Atlas");
    const std::string cut = name.substr(0, end);
    constexpr std::int32_t atlasPattern = 17;
    const std::string address =
        end == name.npos ? name : StringHelper::Format(AddressReader::GetAddress(atlasPattern), cut, cut);
    ++_atlasWait;
    LoadFileManager::Load<Atlas>(address, LoadFileManager::priorityNow)
        .Completed.Add({this, [this, name](std::shared_ptr<const Atlas> atlas) {
                            --_atlasWait;
                            if (atlas) AtlasDatabase::RegisterAtlas(atlas);
                            Atlases::Arrived(name, atlas);
                        }});
}
