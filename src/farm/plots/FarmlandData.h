#pragma once

#include <deque>
#include <functional>
#include <map>
#include <memory>
#include <optional>
#include <vector>

#include "engine/core/Object.h"
#include "farm/plots/FarmGrid.h"
#include "protocol/enums/FarmActiveType.h"
#include "protocol/enums/ToolFuncType.h"
#include "protocol/records/farm/PlantRecords.h"

class Domain;
struct FarmAction;

/// Something that the player wants to have done on a cell.
struct FarmPreData {
    int x = 0, y = 0;
    FarmActiveType action{};
    /// Sowing: the crop, a full `FarmProductList` key. Watering: a `FarmProductWatering` key.
    std::uint32_t ProdectID = 0;
    Ref<Object> model;  // the tool that lies there until it is done

    FarmPreData(int x, int y, FarmActiveType action, std::uint32_t productID, Object* model)
        : x(x), y(y), action(action), ProdectID(productID), model(model) {}
    FarmPreData(const FarmPreData&) = delete;
    ~FarmPreData() { release(); }
    /// Takes the tool away.
    void release();
};

/// All plots that the client knows, and the queue of what the player wants to have done on them:
/// `PlayerData::Of<FarmlandData>()`. Plots change only when the game library says so.
class FarmlandData {
public:
    /// By their ids.
    using Plots = std::map<std::uint64_t, std::shared_ptr<FarmGrid>>;

    // Plots

    void UpdateFarmData(std::uint64_t domainID, const UpdatePlant& data);
    void RemoveFarmData(std::uint64_t domainID, std::uint64_t domainObjID);
    /// The ground of a domain is known: the places of its plots follow.
    void UpdateTargetFarmPos(std::uint64_t domainID);

    /// On a cell, or by its id.
    std::optional<UpdatePlant> GetTargetFarmData(std::uint64_t domainID, int x, int y) const;
    std::optional<UpdatePlant> GetTargetFarmData(std::uint64_t domainID, std::uint64_t domainObjID) const;
    const std::map<std::uint64_t, Plots>& getAllFarmData() const { return _allFarmList; }
    int getTargetFarmCount(std::uint64_t domainID) const;
    /// Until the function returns false.
    using Visit = std::function<bool(Domain& domain, int x, int y, const UpdatePlant& plot)>;
    void LoopNowFramCrops(const Visit& visit) const;

    /// Where maps show the player's plots; with `needBlock` one place for all of a land block.
    std::vector<Vector3> GetFarmForMiniMap(bool needBlock) const;
    /// Where the player can harvest: that crop, or any for 0.
    std::vector<Vector3> GetHarvestCrop(std::int32_t pkey) const;
    /// So many free cells of the player's farm, from where the player stands on.
    std::vector<Vector3> GetSelfFreeGrid(int count);

    // What a plot is ready for. False where there is none.

    /// It is the player's own farm.
    static bool CanFarm(std::uint64_t domainID);
    bool isFarm(std::uint64_t domainID, int x, int y) const;
    bool CanSow(std::uint64_t domainID, int x, int y) const;
    bool CanRemoveFarm(std::uint64_t domainID, int x, int y) const { return CanSow(domainID, x, y); }
    bool CanReap(std::uint64_t domainID, int x, int y) const;
    bool CanWatering(std::uint64_t domainID, int x, int y) const;
    bool CanGuestWatering(std::uint64_t domainID, int x, int y) const;
    bool CanGuestHarvest(std::uint64_t domainID, int x, int y) const;

    // The queue. It belongs to one domain: naming another one empties it.

    static constexpr std::size_t MaxQueueCount = 30;
    Domain* CurrentDomain() const { return _currentDomain; }
    void SetCurrentDomain(Domain* domain);
    /// The queue's domain, or the one whose buildings are being edited; null for none.
    Domain* getDomain() const;

    /// Whether the player may have that done on the cell. Asking makes the domain the queue's own.
    bool checkCanFarmAction(Domain& domain, int x, int y, ToolFuncType tool);
    bool checkCanReclamation(Domain& domain, int x, int y) {
        return checkCanFarmAction(domain, x, y, ToolFuncType::format);
    }
    bool checkCanSowSeed(Domain& domain, int x, int y) {
        return checkCanFarmAction(domain, x, y, ToolFuncType::planting);
    }
    bool checkCanReap(Domain& domain, int x, int y) {
        return checkCanFarmAction(domain, x, y, ToolFuncType::harvest);
    }
    bool checkCanWatering(Domain& domain, int x, int y) {
        return checkCanFarmAction(domain, x, y, ToolFuncType::watering);
    }
    bool checkCanRemoveFarm(Domain& domain, int x, int y) {
        return checkCanFarmAction(domain, x, y, ToolFuncType::removeFormated);
    }
    bool checkCanGuestHarvest(Domain& domain, int x, int y) {
        return checkCanFarmAction(domain, x, y, ToolFuncType::guestHarvest);
    }
    bool checkCanGuestWatering(Domain& domain, int x, int y) {
        return checkCanFarmAction(domain, x, y, ToolFuncType::guestWatering);
    }
    /// Whatever else: the cell of the player's own farm is free.
    bool checkDefault(Domain& domain, int x, int y);
    /// Whether the plough is good enough for the land there, which all work on plots asks for.
    static bool checkToolLevel(Vector3 position);
    /// Whether there is a plot, or room for one.
    bool checkAllFarmAction(Domain& domain, int x, int y) const;
    /// The same where the player stands.
    bool checkCanFarm() const;

    void PushOneFarm(Domain& domain, int x, int y, FarmActiveType action, Object* model,
                     std::uint32_t productID);
    /// Drops what can't be done any more from the front of the queue.
    void checktPreListWork(Domain& domain);
    /// The first of the queue; null for none.
    const FarmPreData* GetNextPreFarm(Domain& domain);
    /// The one that is being done, which the first of the queue becomes if there is none.
    FarmPreData* PopNextPreFarm(Domain& domain);
    int GetPreFarmCount(const Domain& domain) const;
    int GetPreFarmCount(Vector3 position) const;
    const std::deque<std::shared_ptr<FarmPreData>>& GetAllPreList() const { return _preFarmList; }
    /// Forgets what waits to be done. What is being done goes on.
    void ClearAllPreList() { _preFarmList.clear(); }

    /// Something is being done on a plot: the player stays there.
    bool isFarming() const { return _nowFarmActNode != nullptr; }
    const FarmPreData* NowFramNode() const { return _nowFarmActNode.get(); }
    void ReleaceFarmActNode() { _nowFarmActNode.reset(); }
    /// The player leaves the place: nobody is there any more to finish what is being done.
    void Leave() {
        ClearAllPreList();
        ReleaceFarmActNode();
    }

    /// The crop whose seeds the player wants for watching an advert; 0 for none.
    std::int32_t PKeyPlant = 0;
    /// Taps on plots are never held.
    static constexpr bool CanLongPress() { return false; }

private:
    const FarmGrid* FindPlot(std::uint64_t domainID, int x, int y) const;
    bool Suits(const FarmAction& action, std::uint64_t domainID, int x, int y) const;
    const Plots& PlotsOf(std::uint64_t domainID) const;
    bool HasRoomFor(const Domain& domain) const;
    bool HasEnoughFor(const FarmAction& action) const;
    bool IsQueued(int x, int y, std::optional<FarmActiveType> action) const;
    bool IsStillDue(const FarmPreData& head) const;

    std::map<std::uint64_t, Plots> _allFarmList;
    std::deque<std::shared_ptr<FarmPreData>> _preFarmList;
    Ref<Domain> _currentDomain;
    std::shared_ptr<FarmPreData> _nowFarmActNode;
};
