#pragma once

#include <cstdint>
#include <limits>
#include <string>

#include "engine/core/Component.h"
#include "engine/math/Vector.h"

class ShowInfoLinkObj;

/// What may float over an object of the world. Each kind has a widget of its name.
enum class ShowInfoType {
    None,
    ShowInfo_Notice = 2,
    ShowInfo_Other = 4,
    ShowInfo_Damage,
    ShowInfo_Collection,
    ShowInfo_ChatBox
};

/// Holds a widget of the interface over its object: a name, a bubble, a number. `UICharShowInfo` lends it one
/// of its kind and takes it back when the object goes. The kind's file in `assets/ShowInfo/` has its name.
class ShowInfoBase : public Component {
public:
    const ShowInfoType type;
    /// Names it among those of its kind. Drawn at the start, unless somebody has given it one.
    std::string _uid;
    /// Its widget; none while there are no labels.
    Ref<ShowInfoLinkObj> LinkUIObj;

    /// From its object to where it floats, in the world, and from there on the screen.
    Vector3 _offset3D{0, 0, 0};
    Vector2 _offset2D{0, 0};
    /// How much higher it floats to leave others readable.
    float lift = 0;
    /// Seen from no further away.
    float farthest = std::numeric_limits<float>::max();

    /// It has a widget, a new one or one that served another.
    virtual void OnLink() {}
    /// A button of its widget, by its number.
    virtual void ckickBtn(int /*idx*/) {}
    /// The table's row of what it belongs to, by which lessons find it; 0 for none.
    virtual std::int32_t GetPKey() const { return 0; }

    void Bind(Binder& bind) override;

protected:
    explicit ShowInfoBase(ShowInfoType kind) : type(kind) {}

    /// Whether its widget is to be seen; asked each frame while it has one.
    virtual bool IsWanted() { return true; }
    /// Its widget comes into sight.
    virtual void OnShow() {}

    void Start() override;
    void LateUpdate() override { UpdateLinkUI(); }
    void Disabled() override;
    void Destroyed() override;

private:
    void UpdateLinkUI();
};
