#pragma once

#include <cstdint>
#include <vector>

#include "engine/core/Component.h"

class Binder;
class Domain;
struct OnDungeonClose;

/// A land block of a dungeon.
struct DungeonDomainBlockData {
    std::int32_t BlockIndex = 0;  // its place in the domain
    std::int32_t pKey = 0;        // `DomainBlockList`
    std::int32_t rotation = 0;

    void Bind(Binder& bind);
};

/// Those of one domain: at first each place, with nothing there.
struct DungeonDomainBlockInfo {
    static constexpr int DUNGEON_DOMIAN_BLOCK_COUNT = 16;

    DungeonDomainBlockInfo();

    std::vector<DungeonDomainBlockData> BlockInfo;

    void Bind(Binder& bind);
};

/// Makes its scene a dungeon: lays the land that the scene names, and leads the player out when the server
/// closes it. With the scene all goes that is known of the dungeon.
class Dungeon : public Component {
public:
    void Bind(Binder& bind) override;

protected:
    void Start() override;
    void Update() override;
    void Destroyed() override;

private:
    void createDungeonDomainBlock() const;
    void HandleDungeonClose(const OnDungeonClose& data);
    static void ForceDungeonClose();

    std::vector<Ref<Domain>> DungeonDomainList;          // one may be missing
    std::vector<DungeonDomainBlockInfo> _BlockInfoList;  // for each domain
    bool _dungeonDomainLoaded = false;
};
