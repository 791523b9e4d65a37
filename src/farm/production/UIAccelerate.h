#pragma once

#include <vector>

#include "data/rows/ItemsRows.h"
#include "farm/production/TimedWork.h"
#include "ui/UIBase.h"
#include "ui/look/CloneList.h"

class AutoRawImage;
class Button;
class Slider;
class Text;

/// One kind of card that shortens the wait: used one at a time or several at once, and bought when the player
/// has none.
class UIAccelerateItem : public Component {
public:
    /// With `firstTime` only one card can be used at a time.
    void Setup(const SpeedingCardList& cardData, const TimedWork& work, const WaitTime& time, bool firstTime);

    /// By how much the cards would reach beyond the end of the wait, and whether that is at least as much as
    /// the offset.
    struct OverTime {
        std::int64_t overMs;
        bool over;
    };
    OverTime CheckOverTime(std::int32_t count, std::int32_t offsetTimeSec) const {
        return _offer.CheckOverTime(count, offsetTimeSec);
    }
    /// If the wait still goes on.
    void Use(std::int32_t count) const { _offer.Use(count); }

    void Bind(Binder& bind) override;

protected:
    void Update() override { UpdateTime(); }

private:
    /// What the player sees when they decide. The window may show something else when they have answered.
    struct Offer {
        SpeedingCardList card{};
        TimedWork work;
        WaitTime time;

        OverTime CheckOverTime(std::int32_t count, std::int32_t offsetTimeSec) const;
        void Use(std::int32_t count) const;
    };

    void UpdateTime();
    std::int32_t CountForMany() const { return std::min(_maxCount, _ownCount); }
    void UseOne();
    void UseMany();
    void Buy();
    /// First, when much of the cards would be lost.
    void Ask(std::int32_t count, Callback<void()> deed);

    Offer _offer;
    std::int32_t _ownCount = 0;
    std::int32_t _maxCount = 0;  // cards that end the wait

    Ref<AutoRawImage> _icon;
    Ref<Text> _name, _desc, _count, _textMultiUse, _textBuyCost;
    Ref<Object> _buttonUse, _buttonMultiUse, _buttonBuy;
};

/// Shortens one wait: at once for diamonds, or by cards. It closes when the wait is over.
class UIAccelerate : public UIBase {
public:
    using TYPE = TimedWork::TYPE;

    static void OpenBuild(std::uint64_t id) { OpenFor({TYPE::BUILD, id, 0}); }
    static void OpenProduct(std::uint64_t id, std::int32_t index) { OpenFor({TYPE::PRODUCT, id, index}); }
    static void OpenAnimalProduct(std::uint64_t id, std::int32_t animalID) {
        OpenFor({TYPE::ANIMAL_PRODUCE, id, animalID});
    }

    /// Null while it isn't loaded.
    static UIAccelerate* Instance() { return _instance; }
    /// The library has answered: the wait is another one now, or it is over.
    void Setup();

    /// Key of the product that the workshop is making; 0 for none.
    static std::int32_t GetAccelerareProdect(std::uint64_t buildingID);

    void Open(TimedWork work);
    void Bind(Binder& bind) override;

protected:
    void Init() override { _instance = this; }
    void Update() override;

private:
    static void OpenFor(const TimedWork& work);
    void SetUp(bool firstTime);
    void ShowCards(bool firstTime);
    void ShowProgress();
    void FinishForCash();

    static inline Ref<UIAccelerate> _instance;

    TimedWork _work;
    WaitTime _time;
    std::uint32_t _gem = 0;

    Ref<AutoRawImage> _targetIcon;
    Ref<Text> _timeText, _gemButtonCost;
    Ref<Slider> _timeProgress;
    CloneList<UIAccelerateItem> _listItem;
};
