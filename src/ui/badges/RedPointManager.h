#pragma once

#include <deque>
#include <unordered_map>

#include "engine/core/Component.h"
#include "ui/badges/RedPointBase.h"

struct OnDomainBlockItemChanged;
struct OnLevelChanged;

/// Works out the badges that have changed, once a frame. A change climbs one level of the tree a frame.
class RedPointManager : public Component {
public:
    /// Made when it is first asked for; it stays when scenes change.
    static RedPointManager* Instance();

    /// Builds the tree below the main buttons, once after each reset. Needs the tables.
    void InitRedPointLink();
    /// Forgets all badges: another player comes. Windows subscribe anew.
    void Reset();

    /// Takes those that wait now. One that fails is logged, and the next has its turn.
    void ProcessChangedRedPoints();
    int GetChRedPointsCount() const { return static_cast<int>(_chRedPoints.size()); }

    // For the badges

    /// Only those with badges below them are found.
    RedPoint GetRedPoint(std::uint32_t uid) const;
    /// False for a uid that is taken.
    bool RegistRedPoint(const RedPoint& node);
    void AddChangedRedPoint(RedPoint node) { _chRedPoints.push_back(std::move(node)); }

    // What it lights itself

    void RegisterEvent();
    void UnregisterEvent();
    /// The buildings that the new levels unlock.
    void UpdateRedPoint_LevelChange(const OnLevelChanged& levelData);
    /// The numbers of land blocks that can be bought and upgraded.
    void UpdateRedPoint_DomainBlockUpdate(const OnDomainBlockItemChanged&);

    UpdateStage Stage() const override { return UpdateStage::Badges; }

protected:
    void Start() override { RegisterEvent(); }
    void Update() override { ProcessChangedRedPoints(); }
    void Destroyed() override;

private:
    bool isResetLinkFlag = false;
    std::unordered_map<std::uint32_t, RedPoint> _mapRedPoints;
    std::deque<RedPoint> _chRedPoints;
};
