#pragma once

#include <cstdint>
#include <map>
#include <memory>
#include <string>
#include <string_view>
#include <tuple>
#include <vector>

#include "engine/core/time/Routine.h"
#include "ui/UIBase.h"

class Atlas;
class Picture;

/// Opens windows by their type and owns them all:
///
///     UIManager::OpenUI<UIGuild_Create>(CreatePage::Search);   // calls its Open(CreatePage::Search)
///     UIManager::CloseUI<UIGuild_Create>();
///
/// A window is loaded when it is first opened, one at a time, and kept when it is closed.
class UIManager : public Component {
public:
    /// None before `Create`.
    static UIManager* instance();
    /// Once, when the program starts. It lasts until the end.
    static UIManager& Create();

    /// It has just been made: what lies among the windows without being one makes its place.
    static Signal<UIManager&>& Made();
    /// The player, or the game, asks for a window.
    static Signal<>& Opens();

    // Windows by type

    /// Shows a window, on top of its layer; loads it first when needed. One that is shown already, or on its
    /// way, doesn't get the new arguments.
    template <class T, class... Args>
    static void OpenUI(Args&&... args) {
        static_assert(sizeof(T) > 0, "include the window's header");
        OpenUI(TypeName<T>(), MakeOpening<T>(std::forward<Args>(args)...));
    }
    /// True when it was shown until now.
    template <class T>
    static bool CloseUI() {
        return CloseUI(HashOf<T>());
    }
    /// None while it isn't loaded, or still on its way.
    template <class T>
    static T* GetUI() {
        return static_cast<T*>(GetUI(HashOf<T>()));
    }
    template <class T>
    static bool IsShow() {
        return IsShow(HashOf<T>());
    }

    // The same for tables and for those who don't know the class

    static constexpr int HashOf(std::string_view windowName) {
        std::uint32_t hash = 2166136261u;
        for (const char letter : windowName)
            hash = (hash ^ static_cast<unsigned char>(letter)) * 16777619u;
        return static_cast<int>(hash);
    }
    template <class T>
    static constexpr int HashOf() {
        return HashOf(TypeName<T>());
    }
    static void OpenUI(std::string_view windowName, Opening open = nullptr);
    /// 0 when the tutorial lets the window open, else the text that says why not, as `OpenUI` does.
    static std::int32_t WhyNotOpen(int hash);
    static bool CloseUI(int hash);
    static UIBase* GetUI(int hash);
    static bool IsShow(int hash);

    // Loading

    /// Loads a window and shows or hides it, whatever the tutorial says.
    void Load(std::string_view windowName, bool show, Opening open = nullptr);
    /// Destroys a window, also one that is still on its way.
    void Unload(int hash);
    /// All but the base windows, and gives every layer back: the game's state changes. Nobody opens a window
    /// meanwhile, such as the next one when this one is closed.
    void UnloadOther();
    /// That is under way: the windows that close now are closed by nobody.
    static bool IsUnloading() { return instance() && instance()->_isUnloading; }
    /// The windows that any state needs: messages, hints, questions, tips.
    void LoadBaseUI();
    /// A window or an atlas is on its way.
    bool _IsLoading() const;
    /// That very window is.
    bool IsOnItsWay(int hash) const;

    /// Where the start's overlay lies: above the windows of the game, below questions and hints.
    Object* UIHintLoadingRoot();

    /// What all windows of a layer lie on; null while it has none.
    Object* uiLayerTransform(int layer) const;
    /// Shows or hides all windows of a layer, as they are.
    void ShowLayer(int layer, bool show);
    /// The topmost window in which the player reads or chooses; null while the place itself lies in front.
    static UIBase* WindowInFront();

    // The world behind the windows

    /// Size of the world's picture as a share of the screen's; windows stay sharp.
    void ResetRenderTexture(float scale);
    /// Where a point of the world is seen on the screen.
    static Vector2 GetScreenPosBy3D(Vector3 position);
    /// From a point of the screen to one of the world's picture.
    static Vector2 GetScreenPosBy2D(Vector2 point);
    /// Puts a node of the interface to a point of the screen.
    static void SetLocalPositionByScreen(Object* node, Vector2 screenPoint);

    /// Hides a picture and shows it again once it has loaded (`IconManager::GetRawImageIcon`).
    static void LoadIcon(Picture* rawImage, std::string address, Callback<void()> callback = {});

    UpdateStage Stage() const override { return UpdateStage::Windows; }

protected:
    void Created() override;
    void Update() override;

private:
    static constexpr std::size_t MAX_LOADING_UI_NUM = 1;
    static constexpr int MAX_UI_IN_SCENE = 10;

    /// One window on its way into the scene.
    struct UIEntity;
    using Entity = std::shared_ptr<UIEntity>;

    void Begin(const Entity& entity);
    void OnLoadUI(const Entity& entity, Object* made);
    Routine FinishLoadUI(Entity entity);
    void Place(UIBase& window, Object& instance);
    Object& LayerNode(const UIBase& window);
    /// Takes the load off the list and begins the next.
    void EndLoad(const Entity& entity);
    void LoadNext();
    void EvictOldest();

    void RequestAtlas(std::string name);
    void OnRequestAtlas(const std::string& name, std::shared_ptr<const Atlas> atlas);
    static void PressBack();

    template <class T, class... Args>
    static Opening MakeOpening(Args&&... args) {
        if constexpr (requires(T & window, std::decay_t<Args> & ... given) { window.Open(given...); }) {
            return [given = std::tuple<std::decay_t<Args>...>(std::forward<Args>(args)...)](UIBase& window) {
                std::apply([&](auto... values) { static_cast<T&>(window).Open(std::move(values)...); },
                           given);
            };
        } else {
            static_assert(sizeof...(Args) == 0, "the window has no Open that takes these");
            return nullptr;
        }
    }

    std::vector<Ref<UIBase>> _loaded;  // in the order of their coming
    std::vector<Entity> _loading, _waiting;
    int _atlasWait = 0;
    bool _isUnloading = false;
    std::map<int, Ref<Object>> _layers;
    Ref<Object> _hintLoadingRoot;
    Ref<Object> _nursery;  // hidden: what lies in it runs no steps yet
};
