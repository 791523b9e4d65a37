#pragma once

#include <gmock/gmock.h>

#include "data/OwnTables.h"
#include "data/rows/ItemsRows.h"
#include "engine/core/life/Tracked.h"
#include "events/ZOREvent.h"
#include "player/PlayerData.h"
#include "player/items/PlayerStorage.h"

/// A player of whom nothing is known yet, and a few things that there are.
class PlayerTest : public OwnTables, public Tracked {
protected:
    static constexpr std::int32_t wheat = 15000001, ticket = 15000002, bag = 15000003, token = 15000004;

    PlayerTest() {
        SetTable<Itemlist>(
            "Pkey,ItemDepositType,ItemTab,ItemMaxStack,TransformType\n"
            "1,1,2,10,1\n"    // wheat, in the backpack
            "2,0,1,99,10\n"   // ticket, in the warehouse
            "3,1,1,0,1\n"     // bag, as many as one likes in one place
            "4,2,0,-5,1\n");  // token, takes no room
        PlayerData::Reset();
        log.clear();
    }
    ~PlayerTest() override { PlayerData::Reset(); }

    PlayerItems& items = PlayerData::Of<PlayerItems>();
};
