#pragma once

#include "world/control/taps/IObjectPointCLick.h"

class BlockEntity;
class PlayerEntity;

/// An animal of the player's own village: the player goes there and talks to it.
class PointClick_Animal : public IObjectPointCLick {
public:
    PointClick_Animal() : IObjectPointCLick(PointClickEnum::Animal) {}
    bool OnObjectClick() override;

protected:
    void Start() override;

private:
    void Greet();

    Ref<BlockEntity> entity;
};

enum class PointClickNPC_ClickType { Talk, OpenUIEvent };

/// A villager: the player goes there and they talk, or the events of these days open.
class PointClick_NPC : public IObjectPointCLick {
public:
    PointClick_NPC() : IObjectPointCLick(PointClickEnum::NPC) {}
    bool OnObjectClick() override;

    PointClickNPC_ClickType type = PointClickNPC_ClickType::Talk;
    /// From the place in front of it to where the player goes.
    Vector3 offset{0, 0, 0};
    void Bind(Binder& bind) override;

protected:
    void Start() override;

private:
    /// The text that says why there is nothing to do with that one now; 0 when there is.
    std::int32_t WhyNotMeet() const;
    void Meet();

    Ref<BlockEntity> entity;
};

/// A player: a tap on somebody else shows who that is.
class PointClick_Players : public IObjectPointCLick {
public:
    PointClick_Players() : IObjectPointCLick(PointClickEnum::Players) {}
    bool OnObjectClick() override;

protected:
    void Start() override;

    Ref<PlayerEntity> playerEntity;
};

/// One of the characters that a new player chooses from.
class PointClick_Avatar : public PointClick_Players {
public:
    bool OnObjectClick() override;
};
