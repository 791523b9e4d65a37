#pragma once

#include <cstdint>
#include <optional>
#include <string>

#include "events/eFlyObjPositionType.h"
#include "ui/UIBase.h"

class Animator;
class StackMsgNode;
class Text;

/// Short messages that go by themselves. They lie over everything and take no touches.
class UIPromptMessage : public UIBase {
public:
    /// It stays until it can have been read, above those that come after it. One that comes before the window
    /// has been loaded is lost.
    static void StackMsg(std::string msg);
    static void StackMsg(std::int32_t pkey);
    static void CenterMsg(std::string msg) { StackMsg(std::move(msg)); }
    static void CenterMsg(std::int32_t pkey) { StackMsg(pkey); }

    /// Whether something is in the way, of which the player is told: 0 is nothing, and below 0 nobody speaks.
    ///
    ///     if (UIPromptMessage::Refuse(tree.WhyNotGather())) return;
    static bool Refuse(std::int32_t why);

    /// What stands there can be read all the same, until `who` has gone or says that there is nothing.
    static void StayClearOf(const Component& who, Rect place);

    /// At a point of the world or of the interface, in place of the one before.
    static void PositionMsg(std::string msg, eFlyObjPositionType posType, Vector3 position);
    static void PositionMsg(std::int32_t pkey, eFlyObjPositionType posType, Vector3 position);
    /// In the middle of the screen.
    static void PositionMsg(std::string msg);
    static void PositionMsg(std::int32_t pkey);

    void Bind(Binder& bind) override;

protected:
    void OnUIFinishedProcesss() override { startPositionMsg(); }
    void Update() override;

private:
    struct StackMsgData {
        Ref<StackMsgNode> objData;
        double endTime;
    };
    struct PositionMsgData {
        std::string showMsg;
        eFlyObjPositionType msgPositionType;
        Vector3 FromPosition;
    };

    void AddStackMsg(std::string msg);
    bool HaveRoom() const;
    void RemoveOldMsg(std::vector<StackMsgData>::iterator message);
    float SecondsToRead(const Text& message) const;
    /// The one that waits, if any.
    void startPositionMsg();
    void positionMsgFinish();

    Ref<Object> Group, Ani;  // the message on show, and those that are leaving
    Ref<StackMsgNode> sample;
    Ref<Animator> positionMsg;
    Ref<Text> positionText;
    float waitingTime = 2;               // at least
    std::vector<StackMsgData> _msgList;  // the oldest first
    /// The newest one that hasn't been shown yet.
    static inline std::optional<PositionMsgData> _waiting;
};

/// One message of the stack.
class StackMsgNode : public Component {
public:
    void Leave();
    void Bind(Binder& bind) override;

    Ref<Text> showMsg;

private:
    void OnfinishAni() { object->Destroy(); }
};
