#pragma once

#include <vector>

#include "world/streaming/DynamicObjectRoot.h"

/// Shows the things right below its object only while they are near the player (`DynamicObjectTarget`):
/// buildings, crops, and small scenery. Large scenery would be missed from afar.
class DynamicDomainObjectRoot : public Component {
public:
    bool _DisableFirstTimeAnimation = false;  // they don't grow when they are first seen
    bool _Static = true;                      // they never move
    float _FartherByHeight = 0;  // units for each of its height: what is tall would be missed from afar

    void Bind(Binder& bind) override;

protected:
    void Created() override { _turn.Join(); }
    void Update() override;
    void Destroyed() override { _turn.Leave(); }

private:
    struct ObjData {
        Ref<Object> Obj;
        DynamicObjectData Data;
        Vector3 Position{0};
        bool Active = false;  // as it was last left here; others may have hidden it since
    };
    void FindChildren();
    void FollowMoved(ObjData& child) const;
    DynamicObjectData ReachOf(const Object& thing) const;

    std::vector<ObjData> _objList;
    bool _initial = false;
    StreamingTurn _turn;
};
