#pragma once

#include "world/entities/FightAttribute.h"
#include "world/entities/ObjectEntity.h"

class AiComponent;
class BlockEntityManager;
class IObjectPointCLick;
class PathFindComponent;

/// An entity that stands on the ground and moves over it in straight timed steps: players, villagers,
/// animals, things to collect. The player's own moves are told to the server, seldom enough for the
/// connection.
class BlockEntity : public ObjectEntity {
public:
    ~BlockEntity() override;

    /// The registry that it is in.
    Ref<BlockEntityManager> blockEntityManager;
    FightAttribute fightAttribute;
    /// What a tap on it does.
    Ref<IObjectPointCLick> objectPointCLick;

    void SetPosition(Vector3 position) override;

    // Moving

    /// Turns towards a direction on the ground, over so many seconds or at once.
    virtual void FaceTo(Vector3 dir, float time);
    /// It has turned all of a sudden: its model comes after it, as bodies do.
    void LetModelFollow(float directionBefore);
    /// Goes there in a straight line, over so many seconds or at once. `face` turns it that way, `sendMsg`
    /// tells the server; then false when the line is blocked.
    virtual bool MoveTo(Vector3 pos, float time, bool face, bool sendMsg);
    /// Goes that way at its own speed, or past what is there, turned by up to 90 degrees.
    virtual bool MoveDir(Vector3 dir, float time, bool face, bool sendMsg);
    virtual bool StopMove(bool sendMsg) { return StopMove(position(), sendMsg); }
    virtual bool StopMove(Vector3 pos, bool sendMsg);
    /// Whether it may walk: no action is being played or waits.
    virtual bool CanMove() const;
    /// Taps and the joystick leave it where it is, because of an action or of other work.
    virtual bool IsBusy() const { return !CanMove(); }
    /// Told when both the step and the turn have ended.
    Callback<void(BlockEntity&)> moveCallBack;
    /// One step is under way.
    bool IsMoving() const { return moveTimeTotal > 0 && moveTime < moveTimeTotal; }

    Vector3 moveFrom{0, 0, 0}, moveTo{0, 0, 0};
    float moveTime = 0, moveTimeTotal = 0;  // of the step: done, whole
    Quaternion faceFrom{1, 0, 0, 0}, faceTo{1, 0, 0, 0};
    float faceTime = 0, faceTimeTotal = 0;

    // Actions: rows of `MotionList`, 0 to stand

    /// Plays a motion while it goes to a place. False for an action that there isn't.
    virtual bool PlayAction(std::int32_t actionID, Vector3 actionPos, float actionDir, float actionTime,
                            bool sendMsg);

    // What the server says of somebody else

    /// Goes on to that place instead; false then. One that stands is put there.
    virtual bool FixMove(Vector3 pos, float dir);
    /// Plays the action, after the step that is under way; false then.
    virtual bool FixAction(std::int32_t actionID, Vector3 actionPos, float actionDir, float actionTime);

    // Its way and its will

    /// Finds its way; made at the first call.
    PathFindComponent* pathFind();
    /// It is following a way.
    bool pathFindEnable() const { return _pathFindEnable; }
    void SetPathFindEnable(bool enable);
    /// What it does by itself; made at the first call.
    AiComponent* aiComponent();
    bool aiEnable() const { return _aiEnable; }
    void SetAiEnable(bool enable);

    // The player's character

    bool IsMainPlayer() const;
    /// Endless while there is none.
    float GetDistanceWithPlayer() const;
    float GetRadiusWithPlayer() const;
    /// They touch.
    bool CheckInRange() const { return GetDistanceWithPlayer() < GetRadiusWithPlayer(); }

    // For kinds that have more to say

    virtual void CalculateAttribute() {}
    /// The kind of creature that it is, if it is one.
    virtual std::optional<BiologyList> BiologyListData() const;
    /// Opens the talk of that group, from 1 on. `data` is the creature's row, if it has one.
    virtual void PlayTalk(std::int32_t dialogGroup, const BiologyList* data);
    /// Holds the village's camera at one of the places that the model has for it.
    virtual void LockCamera(std::int32_t index);
    virtual void FinishInteract() {}
    virtual void ProductComplete() {}
    virtual void UnShowRide() {}
    /// Shows its label while the player is near; true when it has one to show.
    virtual bool ForceShow(bool /*b*/) { return false; }
    virtual bool IsForceShow() const { return false; }

    // Its ways to stand, walk and run. A new one takes over from the old.

    const std::string& aniIdleName() const { return _aniIdleName; }
    const std::string& aniWalkName() const { return _aniWalkName; }
    const std::string& aniRunName() const { return _aniRunName; }
    void SetAniIdleName(const std::string& name) { ChangeAniName(_aniIdleName, name); }
    void SetAniWalkName(const std::string& name) { ChangeAniName(_aniWalkName, name); }
    void SetAniRunName(const std::string& name) { ChangeAniName(_aniRunName, name); }

    // How often moves are told to the server. The wait follows the slowest answer so far.

    static constexpr float minMoveSendTime = 0.2f, maxMoveSendTime = 0.8f;
    static constexpr float moveSendFactor = 0.75f;
    static inline float currentMoveSendTime = minMoveSendTime, realMoveSendTime = minMoveSendTime;
    /// When the last one went out; 0: none yet.
    static inline double echoMoveSendTime = 0;
    /// The answer to the last move is here.
    static void MeasureMoveEcho();

    /// Tells the server where it goes, and nothing more for so many seconds.
    void MoveSend(float sendTime);
    /// A move waits to be told.
    bool moveSendWait() const { return _moveSendCkeck && _moveSendTime > 0; }

protected:
    void Update() override;
    /// True while it turns or goes.
    virtual bool UpdateMove();

private:
    bool UpdateFace();
    bool UpdateStep();
    void TurnModel(float behind);
    /// Walks into that gait, unless it comes last already.
    void ChangeGait(const std::string& gait);
    void ChangeAniName(std::string& name, const std::string& to);

    std::string _aniIdleName = "ID_idle01", _aniWalkName = "MO_move01_walk", _aniRunName = "MO_move02_run";
    float _modelBehind = 0;       // degrees that the model hasn't turned yet
    bool _moveSendCkeck = false;  // a move hasn't been told yet
    float _moveSendTime = 0;      // seconds until the next one may be
    std::int32_t _fixActionID = -1;
    float _fixActionDir = 0;
    bool _pathFindEnable = false, _aiEnable = false;
    Ref<PathFindComponent> _pathFind;
    Ref<AiComponent> _aiComponent;
};
