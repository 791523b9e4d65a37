#pragma once

#include <optional>

struct BiologyList;

/// How an entity moves and how much room it takes.
struct FightAttribute {
    float moveSpeed = 0;  // units a second
    float radius = 0;
    float viewRange = 0;

    void LoadFromTable(const std::optional<BiologyList>& biologyList);
};
