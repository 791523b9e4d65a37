#pragma once

#include <functional>
#include <memory>
#include <vector>

#include "engine/core/Binder.h"
#include "events/ZOREvent.h"

class UIBase;

/// Hands a window its arguments, within its showing. `UIManager::OpenUI` makes it of what the caller gave.
using Opening = std::function<void(UIBase&)>;

/// Base of every window. A window is a class, and a file `assets/windows/<class>.json` whose top node says
/// `"window": "<class>"` and its layer. Its steps, in the order of its life:
///
/// - `Init`: once, when it has been loaded. `OnUIFinishedProcesss`: once, when it is first seen.
/// - `RegisterEvent`: each time it is shown; then `Open` with the arguments of `OpenUI`, if the class has an
///   operation of that name.
/// - `UnregisterEvent`: each time it is hidden. What `Listen` and `WhileShown` have registered ends by
/// itself.
/// - `Del`: once, before it is thrown away.
class UIBase : public Component {
public:
    /// The window lies on the node of this layer: `"layer": 3`. Higher ones lie on top.
    int uiLayer = -1;
    /// Never thrown away to make room for others: `"keep": true`.
    bool isAlwaysInScene = false;
    /// Lower layers that are hidden while this window is shown: `"covers": [1, 2]`.
    std::vector<int> closeLayer;

    bool isShow() const { return _isShow; }
    /// Does nothing when it is shown, or hidden, already. Gives back `show`.
    virtual bool Show(bool show, const Opening& open = nullptr);
    /// Files name it too: `"click": "Close"`.
    void Close() { Show(false); }

    /// One more layer to be hidden while this window is shown.
    void AddOverLayer(int layer);
    void RemoveOverLayer(int layer);

    /// A class that has fields or handlers lists them after `UIBase::Bind(bind)`.
    void Bind(Binder& bind) override;

protected:
    virtual void Init() {}
    virtual void Del() {}
    virtual void RegisterEvent() {}
    virtual void UnregisterEvent() {}
    virtual void OnUIFinishedProcesss() {}

    // For `RegisterEvent` and `Open`

    /// Hears of an event until the window is hidden: `Listen(&UIGuild_Create::HandleJoinGuild);`
    template <class Window, class Event>
    void Listen(void (Window::*handler)(const Event&)) {
        ZOREvent::Register<Event>(WhileShown(), [this, handler](const Event& event) {
            (static_cast<Window*>(this)->*handler)(event);
        });
    }
    /// The same for a handler that needs to know no more, of one event or several:
    /// `Listen<OnLevelChanged, OnBuffsChanged>(&UIAnimalHouse::UpdateUI);`
    template <class Event, class... Others, class Window>
    void Listen(void (Window::*handler)()) {
        ZOREvent::Register<Event, Others...>(WhileShown(),
                                             [this, handler] { (static_cast<Window*>(this)->*handler)(); });
    }
    /// An owner that goes when the window is hidden, for callbacks, delayed calls and routines. None while it
    /// is hidden: what is begun then, such as by a text field that was being typed into, never comes.
    const Tracked* WhileShown() const { return _whileShown.get(); }

private:
    friend class UIManager;

    /// Hides, or shows again, the layers that this window covers.
    void ShowLayer(bool hide, bool checkOther);
    void GiveBack(int layer);
    bool Covers(int layer) const;
    /// From the first picture on the window keeps clear of notches.
    void InitSafeArea();
    /// Nodes inside the window that say `"order"` count it from the window's own.
    void ResetSortingOrder();
    int SortingOrder() const { return uiLayer * 10 + 20; }

    int _hash = 0;
    bool _isShow = false;
    double _lastCloseTime = 0;
    std::vector<int> _overLayer;
    std::unique_ptr<Tracked> _whileShown;
};
