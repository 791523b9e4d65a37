#pragma once

#include <optional>
#include <vector>

#include "data/rows/ProductionRows.h"
#include "protocol/records/PlayerRecords.h"
#include "world/entities/BlockEntity.h"

class ShowInfo_Collection;

enum class eCollectEntityType { Dungeon, Village };

/// A place where the player gathers things with a tool: a tree, a rock, wild carrots. It gives so much a day;
/// what is left of it until then is another model. The server knows it by three numbers.
class CollectEntity : public BlockEntity {
public:
    std::int32_t PKeyDomain = 0;         // of the land block
    std::int32_t PKeyCollectPoint = 0;   // `CollectionList`; 0 for a place where nothing grows now
    std::uint8_t CollectPointIndex = 0;  // of the places with such things

    /// What is to be had there, and what it takes.
    std::optional<CollectionList> CollectData;
    eCollectEntityType CollectEntityType{};
    // What `GetCollectToolGroup` says of trees, of rocks, and of what is picked by hand
    static constexpr std::int32_t WOOD_TOOL_GROUP = 5, MINING_TOOL_GROUP = 6, PICK_TOOL_GROUP = 8;

    /// Where the player stands to gather.
    Vector3 GuidePoint{0, 0, 0};

    /// That grows here from now on, and gives so often at first. 0: nothing does.
    void SetDatas(std::int32_t pkey, std::uint8_t index, std::int32_t maxCollectNum);
    std::int32_t MaxCollectNum() const { return m_maxCollectNum; }
    /// How often one can still gather.
    std::int32_t CollectNum() const;
    bool AlreadyMaxCollectCount() const { return CollectNum() == 0; }

    /// Something grows here and isn't used up.
    bool IsCollect() const { return _isCollect && CollectNum() >= 1; }
    /// Shows it as it grows, or what is left when it has been gathered.
    void SetCollect(bool isCollect);
    void DestoryObj() { SetCollect(false); }

    /// The kind of tool that it takes; -1 while nothing grows.
    std::int32_t GetCollectToolGroup() const;
    /// The land that it stands on is the player's to use: its rent, if there is one, still runs.
    bool CheckDomainBlockRent() const;

    /// What is in the way of gathering here now: 0 for nothing, a text that the player can be told, or -1
    /// while there is no question of it.
    std::int32_t WhyNotGather() const;

    // The bubble over it, in which the player sees the tool and taps to gather

    bool ForceShow(bool show) override;
    bool IsForceShow() const override;
    /// Fills it anew.
    void RefreshIcon() const;
    /// What is left has changed; `isSuccess` when the player has just gathered.
    void ReFreshInfo(bool isSuccess);

    // Gathering: one at a time, from the tap to the server's answer

    /// The player goes to work, unless something is in the way: then they are told.
    void clickCollect(std::int32_t idx);
    /// The player is swinging a tool, and the server hasn't been asked yet.
    static bool Collecting() { return _collecting; }

    // The server has given it

    /// What there was flies to the bag.
    void DisplayFlyObject(const std::vector<ItemData>& items) const;
    /// `isSpirt`: with a bonus.
    void CollectSuccess(bool isSpirt);

    void Bind(Binder& bind) override;

protected:
    void Start() override;
    void Destroyed() override;

private:
    void collectPreAction();
    void SendCollectItem();
    void PlayBonus() const;

    static inline std::int64_t lastCollectID = 1;
    static inline Ref<CollectEntity> _collecting;  // gone with its place when the player leaves meanwhile

    Ref<Object> m_collectorObj, m_baseObj;  // what grows, what is left of it
    Ref<ShowInfo_Collection> collectAction;
    std::int32_t m_maxCollectNum = 0;
    bool _isCollect = false;
};
