// How windows come from their files into the scene, one at a time, and how they are thrown away.

#include <algorithm>
#include <array>

#include "common/StringHelper.h"
#include "data/AddressReader.h"
#include "data/LoadFileManager.h"
#include "engine/assets/Assets.h"
#include "engine/core/Log.h"
#include "engine/core/life/Guarded.h"
#include "engine/input/Input.h"
#include "engine/ui/graphics/Atlases.h"
#include "ui/UIBase.h"
#include "ui/UIManager.h"
#include "ui/dialog/UIPromptMessage.h"
#include "ui/look/AtlasDatabase.h"

namespace {

struct BaseUI {
    std::string_view name;
    bool showWhenLoaded;
};
// LoadBaseUI requests these in this order, and UnloadOther spares them.
constexpr std::array baseUIs{
    BaseUI{"UILoading", false},       BaseUI{"UIHint", false},         BaseUI{"UIConfirmBox", false},
    BaseUI{"UIEditInput", false},     BaseUI{"UIPromptMessage", true}, BaseUI{"UITips", false},
    BaseUI{"UITipsBackGround", true}, BaseUI{"UITimeline", false},     BaseUI{"UIScreenBlock", false},
    BaseUI{"UITeach", true},          BaseUI{"UISessionOver", false},  BaseUI{"UIDebugTool", true},
};

bool IsBase(int hash) {
    return std::any_of(baseUIs.begin(), baseUIs.end(),
                       [hash](const BaseUI& base) { return UIManager::HashOf(base.name) == hash; });
}

}  // namespace

// One request for a window, shared by the lists and by the callbacks that finish it. Its presence
// in _loading is what says that it is still wanted.
struct UIManager::UIEntity {
    std::string name;
    bool show;
    Opening open;
    // Members are initialised in the order they are declared, so this must stay below the name it
    // is made from.
    int hash = HashOf(name);
    Ref<Object> ui;
};

/// None when that window isn't among them.
template <class Entities>
static typename Entities::value_type Find(const Entities& loading, const Entities& waiting, int hash) {
    for (const Entities* entities : {&loading, &waiting})
        for (const auto& entity : *entities)
            if (entity->hash == hash) return entity;
    return nullptr;
}

bool UIManager::IsOnItsWay(int hash) const {
    return Find(_loading, _waiting, hash) != nullptr;
}

bool UIManager::_IsLoading() const {
    return !_loading.empty() || !_waiting.empty() || _atlasWait > 0;
}

// A window that exists is shown or hidden at once, one on its way has the new request merged into
// it, and only an unknown one is loaded. So a window isn't requested twice.
void UIManager::Load(std::string_view windowName, bool show, Opening open) {
    const int hash = HashOf(windowName);
    if (UIBase* window = GetUI(hash)) return void(window->Show(show, open));
    if (const Entity coming = Find(_loading, _waiting, hash)) {
        // The first request that wants the window shown supplies the opening; later ones don't
        // replace it. A request with show false doesn't take back an earlier true; CloseUI does
        // that.
        if (show && !coming->show) coming->open = std::move(open);
        coming->show |= show;
        return;
    }
    const Entity entity(new UIEntity{std::string(windowName), show, std::move(open)});
    if (_loading.size() < MAX_LOADING_UI_NUM)
        Begin(entity);
    else
        _waiting.push_back(entity);
}

/// One that is still on its way stays hidden when it comes.
bool UIManager::CloseUI(int hash) {
    UIBase* window = GetUI(hash);
    const Entity coming =
        window || !instance() ? nullptr : Find(instance()->_loading, instance()->_waiting, hash);
    if (coming) coming->show = false;
    if (!window || !window->isShow()) return false;
    window->Show(false);
    return true;
}

void UIManager::Begin(const Entity& entity) {
    // The entity must be listed before the request is made, because OnLoadUI destroys whatever
    // arrives for an entity that isn't in _loading.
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
        // While the loading screen covers the place, nobody has asked for it.
        constexpr std::int32_t notOpenYet = 1900108;
        if (entity->show && !IsBase(entity->hash) && !IsShow(HashOf("UILoading")))
            UIPromptMessage::StackMsg(notOpenYet);
        // A failed load must also leave _loading, or the waiting windows would never get their
        // turn.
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
        // Turned a quarter about the y axis, the window stands edge-on: it can be active and set
        // itself up without being seen. The rotation is put back further down, once the atlases
        // are there.
        window->object->transform.SetLocalRotation(Rotation::FromEuler({0, 90, 0}));
        window->Show(entity->show, entity->open);
    });
    co_await EndOfFrame();
    if (isDropped()) co_return;
    // Showing the window may have requested more atlases, so the count is waited for a second
    // time.
    co_await Until(atlasesAreThere);
    if (isDropped()) co_return;
    co_await EndOfFrame();
    co_await EndOfFrame();
    if (isDropped()) co_return;
    window->object->transform.SetLocalRotation({1, 0, 0, 0});
    // The window may have been closed during the waits, so this is asked anew instead of relying
    // on entity->show.
    if (window->isShow()) Input::CameUp(window->object);
    Guarded("finishing a new window", window->object, [&] { window->OnUIFinishedProcesss(); });
    co_await EndOfFrame();
    EndLoad(entity);
}

void UIManager::EndLoad(const Entity& entity) {
    std::erase(_loading, entity);
    LoadNext();
}

void UIManager::LoadNext() {
    // Waiting windows start only when the whole running batch has ended, and then up to
    // MAX_LOADING_UI_NUM of them together.
    if (!_loading.empty()) return;
    while (!_waiting.empty() && _loading.size() < MAX_LOADING_UI_NUM) {
        const Entity next = _waiting.front();
        _waiting.erase(_waiting.begin());
        Begin(next);
    }
}

// Throwing away

void UIManager::Unload(int hash) {
    // Held as a Ref because Show and Del may destroy the window themselves; it is tested again
    // before Destroy.
    if (const Ref<UIBase> window = GetUI(hash)) {
        Guarded("unloading a window", window->object, [&] {
            window->Show(false);
            window->Del();
        });
        if (window) window->object->Destroy();
    }
    std::erase_if(_loaded, [](UIBase* window) { return !window; });
    const auto isIt = [hash](const Entity& entity) { return entity->hash == hash; };
    // Erasing the entity is how a running load is cancelled: OnLoadUI or FinishLoadUI notices at
    // its next check and destroys the object.
    std::erase_if(_loading, isIt);
    std::erase_if(_waiting, isIt);
}

void UIManager::UnloadOther() {
    // The hashes are gathered first because Unload erases from all three lists, which must not
    // happen while they are being walked.
    std::vector<int> all;
    for (const Entity& entity : _waiting)
        all.push_back(entity->hash);
    for (const Entity& entity : _loading)
        all.push_back(entity->hash);
    for (UIBase* window : _loaded)
        if (window) all.push_back(window->_hash);
    _isUnloading = true;
    for (const int hash : all)
        if (!IsBase(hash)) Unload(hash);
    _isUnloading = false;
    for (const auto& [number, node] : _layers)
        node->SetActive(true);
}

// For a base window that already exists, Load only shows or hides it, so calling this again puts
// each back to its starting state.
void UIManager::LoadBaseUI() {
    for (const BaseUI& base : baseUIs) {
        // A game that begins again does so behind the loading screen.
        const bool coversTheWorld = base.name == "UILoading" && IsShow(HashOf(base.name));
        Load(base.name, base.showWhenLoaded || coversTheWorld);
    }
}

// Only hidden windows that may leave the scene are counted. One call unloads at most one, the one
// closed longest ago, and only when the count has reached MAX_UI_IN_SCENE.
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

// Atlases

void UIManager::RequestAtlas(std::string name) {
    // Everything from "Atlas" on is cut off: "ShopAtlas" gives "Shop", which is put into the
    // address pattern twice. A name without that word is used as the address itself.
    const std::size_t end = name.find("Atlas");
    const std::string cut = name.substr(0, end);
    constexpr std::int32_t atlasPattern = 17;
    const std::string address =
        end == name.npos ? name : StringHelper::Format(AddressReader::GetAddress(atlasPattern), cut, cut);
    // Each count up needs its count down in OnRequestAtlas, even when the atlas fails to load;
    // otherwise _IsLoading stays true and FinishLoadUI waits forever.
    ++_atlasWait;
    LoadFileManager::Load<Atlas>(address, LoadFileManager::priorityNow)
        .Completed.Add(
            {this, [this, name](std::shared_ptr<const Atlas> atlas) { OnRequestAtlas(name, atlas); }});
}

void UIManager::OnRequestAtlas(const std::string& name, std::shared_ptr<const Atlas> atlas) {
    --_atlasWait;
    if (atlas) AtlasDatabase::RegisterAtlas(atlas);
    // Passes on a failed load too, as a null atlas, under the name that was first asked for.
    Atlases::Arrived(name, atlas);
}
