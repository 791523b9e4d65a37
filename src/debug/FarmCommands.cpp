// For trying fields without the tool bar: `farm dig`, `farm sow` and `farm reap` do all that they can near
// the player. `tool 4 1 96 90 98 90` drags a tool, by its row, from the player over these places: here water.

#include <sstream>
#include <stdexcept>

#include "engine/script/Script.h"
#include "farm/plots/FarmDrag.h"
#include "farm/plots/FarmWork.h"
#include "world/entities/players/PlayerEntity.h"

[[maybe_unused]] static const bool registered = [] {
    Script::AddCommand("farm", [](const std::string& what) {
        if (what == "dig") return FarmWork::AutoFormat();
        if (what == "sow") return FarmWork::AutoSowSeed();
        if (what == "reap") return FarmWork::AutoReap();
        throw std::runtime_error("dig, sow or reap is wanted, not " + what);
    });
    Script::AddCommand("tool", [](const std::string& rest) {
        std::istringstream numbers(rest);
        std::int32_t row = 0;
        std::uint32_t product = 0;
        numbers >> row >> product;
        const auto tool =
            static_cast<ToolFuncType>(static_cast<std::int32_t>(ToolFuncType::format) - 1 + row);
        const PlayerEntity* player = PlayerEntity::mainPlayer();
        if (!player) throw std::runtime_error("there is no player");
        FarmDrag::Start(tool, player->position());
        FarmWork::beginAction();
        FarmDrag::Move(tool, player->position(), product);
        for (Vector3 place = player->position(); numbers >> place.x >> place.z;)
            FarmDrag::Move(tool, place, product);
        FarmDrag::Stop(tool, player->position());
        FarmWork::Begin();
    });
    return true;
}();
