#pragma once

#include <string>
#include <vector>

#include "engine/core/Binder.h"
#include "world/streaming/DynamicObjectTarget.h"

/// What a thing covers on the ground, from x1 to x2 and, along z, from y1 to y2.
struct DynamicObjectData {
    float x1 = 0, y1 = 0, x2 = 0, y2 = 0;
    std::string address;

    void Bind(Binder& bind);

    /// Meets the inner square; edges that touch do.
    bool ComesIn() const;
    /// Lies outside the outer one.
    bool GoesOut() const;
};

/// Loads small things when the player comes near, and destroys them when the player has gone:
///
///     "DynamicObjectRoot": { "_prefabArray": [
///         { "x1": 10, "y1": 4, "x2": 12, "y2": 6, "address": "Village/Picnic" } ] }
///
/// It does nothing while its object has other children at first.
class DynamicObjectRoot : public Component {
public:
    /// Whether two of them meet.
    static bool CheckBound(const DynamicObjectData& a, const DynamicObjectData& b);
    /// Widens the rectangle to all that the object shows, particles aside; the first replaces what was there.
    /// `counter` is how many there were before; gives how many there are now.
    static int GetMaxBounds(DynamicObjectData& data, const Object& object, int counter = 0);
    /// The same for the object alone; where it stands when it shows nothing.
    static DynamicObjectData FootprintOf(const Object& object);

    void Bind(Binder& bind) override;

protected:
    void Created() override;
    void Update() override;
    void Destroyed() override { _turn.Leave(); }

private:
    struct RecordModel {
        std::string AnimatorPlayState;
        Ref<Object> ActiveObject;
        bool active = false, loading = false;
    };
    void Load(std::size_t index);
    void TakeLoaded(std::size_t index, Object* made);
    void Drop(RecordModel& model);

    std::vector<DynamicObjectData> _prefabArray;
    bool m_recordAnimatorState = false;  // goes on with the motion that it had
    std::vector<RecordModel> m_recordModels;
    StreamingTurn _turn;
};
