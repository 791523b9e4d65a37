#pragma once

#include <vector>

#include "engine/input/Pointer.h"
#include "farm/fishing/UIFishing.h"

class Image;
class Slider;
class Text;

/// After the cast: the wait for a bite, the strike, and the fight with fish that don't come by themselves. A
/// ring follows the fish along an arc: it goes one way while the screen is held, and back when it isn't.
/// While it covers the fish a meter fills, else it runs empty.
class UIFishingFight : public UIFishingBase, public TakesPointerDown, public TakesPointerUp {
public:
    enum class Status {
        Waiting,
        Alarm,          // a fish bites: now strike
        SetupFighting,  // the game library is asked which fish it is
        EnterFighting,
        Fighting,
        End_Normal,  // a plain fish is landed
        End_Success,
        End_Fail,
        End  // the game library knows how it went
    };
    /// How the fish moves: to and fro, or wherever it likes. In any other way not at all.
    enum class Style { Style1, Style2, Style3 };

    static UIFishingFight* Instance() { return _instance; }

    /// The fish that has been struck, by its `FishingList` row; 0 for none after all.
    void SetFishingFightPkey(std::int32_t pkey);
    void SetStatus(Status status);
    Status GetStatus() const { return _status; }

    void PointerDown(PointerEvent& event) override;
    void PointerUp(PointerEvent& event) override;
    void Bind(Binder& bind) override;

protected:
    void Created() override;
    void Enabled() override;
    void Disabled() override;
    void Update() override;

private:
    struct Segment {
        float from = 0, to = 0;
    };
    /// One of the two motions that make up the fish's.
    struct Swing {
        int times = -1;
        Segment range;
        float Angle(float time, float once, float limit, Style style);
    };

    void BeginWaiting();
    void LoadMark();
    void Strike();
    void OnExit();
    void Advance(Status next);
    void Finish(std::int32_t success);
    void WaitForAnswer();
    void UpdateFish();
    void UpdateCircle();
    void UpdateResult();
    void Pull(float towards);
    static void SetArrayObject(const std::vector<Ref<Object>>& objs, bool show);

    static inline Ref<UIFishingFight> _instance;

    Ref<Object> _waitRoot, _fightRoot, _circleRoot, _fishRoot, _pullRoot, _submit, _hitMark, _exit;
    Ref<Object> _resultFXRoot, _resultFXPerfect, _resultFXGood, _fishOKImage, _fishImage;
    std::vector<Ref<Object>> _waitObjs, _hookObjs;
    Ref<Text> _waitText, _enterFightText;
    Ref<Image> _circleFill;
    Ref<Object> _playerIcon;  // over the player while a fish bites

    // The fight, as the fish wants it

    static constexpr float usualSwing = 2.5f, usualShake = 0.15f, usualPull = 1;  // seconds
    Style _style = Style::Style2;
    float _timeFishMax1 = usualSwing, _timeFishMax2 = usualShake, _timeCircleMax = usualPull;
    float _fillAddRate = 0.5f, _fillSubRate = 0.3f, _fillStartValue = 0.5f;
    float _angleMax = 57.68f, _shakeAngle = 20, _collisionAngle = 2;

    Status _status = Status::Waiting;
    bool _startWait = false;
    float _time = 0, _timeMax = 0, _timeCircle = 0;
    float _circleFillValue = 0, _fishAngle = 0, _circleAngle = 0;
    Swing _swing, _shake;
    Segment _circleAngleRange;
};
