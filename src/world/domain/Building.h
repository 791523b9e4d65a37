#pragma once

#include <array>
#include <map>
#include <optional>

#include "data/LoadFileManager.h"
#include "data/rows/BuildingsRows.h"
#include "engine/core/time/Routine.h"
#include "native/TNativeCacheFunction.h"
#include "protocol/enums/BuildingType.h"
#include "protocol/records/BuildingRecords.h"
#include "protocol/records/Footprint.h"
#include "protocol/records/farm/AnimalRecords.h"

class Animator;
class BuildingMoveMark;
class Building_AnimationPoint;
class Domain;
class DomainBlock;
class MusicFlowerTemplate;
class TweenScale;

/// A building in the world: its models, its place on the domain's grid, and what a tap does. Its twin in the
/// game library knows where it may stand and what works in it. The domain makes it when the library says so,
/// or when the player is about to place one: that one has the id 1 and `Dummy`.
class Building : public NativeComponent {
public:
    using BuildingTransform = BuildingRecords::BuildingTransform;
    using UpdateReciveUICSData = BuildingRecords::UpdateReciveUICSData;

    /// Under construction; waits for the player's tap; in use.
    enum class ModelStatus { Creating, Finish, Final };
    /// Whether it joins its neighbours, and how.
    enum class ConnectType { None, ConnectBlock, Tile, RotateObject, LinkingTile, LinkingBlock };

    // Set by whoever makes it

    std::int32_t DomainIndex = -1;
    std::int32_t BuildingPkey = 0;  // full key in `BuildingListList`
    std::uint64_t BuildingID = 0;   // 0: none yet
    eBuildingType BuildingType = eBuildingType::None;
    ConnectType connectType = ConnectType::None;
    std::int32_t Dummy = 0;                     // 1 for one that is about to be placed
    std::int32_t gridSizeX = 1, gridSizeY = 1;  // cells before the turn
    std::int32_t x = 0, y = 0, rotateType = 0;  // its smallest cell, quarter turns
    Domain* Parent() const { return parent; }
    void SetParent(Domain* domain);
    /// Its row; none, and a line in the log, when it is missing.
    std::optional<BuildingListList> Row() const;

    /// Once the fields above are set: at once, in place of its own first step.
    void StartNow();

    // All that stand

    static const std::map<std::uint64_t, Ref<Building>>& BuildingPool();
    static Building* GetBuildingByID(std::uint64_t id);
    static std::vector<Building*> GetBuildingByPkey(std::int32_t pkey);
    static std::vector<Building*> GetBuildingByLevelGroup(std::int32_t group);
    static std::vector<Building*> GetBuildingByBuildingType(eBuildingType type);
    /// The highest level that the tables have of a group, 0 for none.
    static std::int32_t GetMaxLevelByGroup(std::int32_t group);

    // Its place

    Footprint Cells() const { return {gridSizeX, gridSizeY, rotateType, {x, y}}; }
    static bool CheckGridPointHitBuilding(const Building& building, std::int32_t x, std::int32_t y) {
        return building.Cells().Covers({x, y});
    }
    /// The first on that cell; `withoutFocus` passes over those that are being moved.
    static Building* FindGridPointHitBuilding(std::int32_t x, std::int32_t y, bool withoutFocus);
    static std::int32_t GetNextRotate(std::int32_t rotation) { return rotation < 3 ? rotation + 1 : 0; }

    void SetRotateType(std::int32_t rotation);
    /// Puts the object and its models where `x`, `y` and `rotateType` say.
    void UpdateGridTransform();
    /// Moves it and tells the twin.
    void SetGridPos(std::int32_t x, std::int32_t y);
    /// Moves it to the cell under a place, pushed inside the domain.
    void SetBuildingPos(Vector3 position);
    /// From its object to the middle of its cells.
    Vector3 GetOffsetPos() const;
    Vector3 GetCenterPos() const;
    /// Puts it on the ground once the ground is known.
    void FixBuildingHeight();

    // Its models

    Object* Model() const { return model; }
    /// Carries all models, turned and in the middle of the cells.
    Object* ModelRoot() const { return modelRoot; }
    ModelStatus GetModelStatus() const { return modelStatus; }
    Object* GetModelByStatus(ModelStatus status) const { return models[static_cast<std::size_t>(status)]; }
    void AddModelByStatus(ModelStatus status, Object* model) {
        models[static_cast<std::size_t>(status)] = model;
    }
    void ShowModelByStatus(ModelStatus status);
    /// Has taps on the object and all below it mean the building.
    static void AddCollider(Object& top);
    /// Makes an object, with a component of type `T`, of the template at an address. It comes to nothing when
    /// whoever asked has gone by then.
    template <class T = Object>
    static void Load(std::string address, Object* parent, Callback<void(T*)> onLoaded);

    // Touches (`build/BuildingTouch.cpp`)

    void DoEvent_Down();
    /// True when it has something to do or to show.
    bool DoEvent_Click();
    /// It can be moved from now on.
    void DoEvent_LongPress();
    void ShakeBuilding(bool audio);
    /// Has a finished construction taken over.
    void DealFinish();
    /// Sends the player there, then does the deed.
    void MoveToBuilding(Callback<void()> callback);
    /// The player steps out of it when it was put where they stand.
    void SendPlayerOut();
    void OpenProduce();
    void OpenLevelUp();
    /// The player has land to build on here.
    static bool CheckOnMyDomain();
    /// The land block that it stands on.
    DomainBlock* GetDomainBlock() const;

    // Work (`build/BuildingWork.cpp`)

    bool isAnimalHouse();
    AnimalHouseData GetAnimalHouse(std::uint64_t id);
    AnimalHouseData GetAnimalHouse() { return GetAnimalHouse(BuildingID); }
    AnimalData GetAnimal(std::int32_t animalID);
    /// The house after the given one, in that direction; after this one for 0.
    std::uint64_t GetNextAnimalHouse(std::int32_t next, std::uint64_t buildingID = 0);

    // Those who use it: where they stand, where they look (degrees), and what it does then

    Vector3 GetAnimationPointPos() const;
    float GetAnimationPointDirection() const;
    void PlayInteractive();

    // While it is being moved (`world/domain/BuildingMoveMark.cpp`)

    void ShowFocusFloat(bool show);
    /// Arrows around it, of its own size or as `setUp` says.
    void ShowFocusMark(bool show, Callback<void(BuildingMoveMark*)> setUp = {});

    // Fences and ways (`world/domain/BuildingLinks.cpp`)

    /// Where the next piece of a row belongs.
    GridPosition FindNextConnectBuild() const;
    /// The rails to copy are handed out from the first one on again.
    static void ResetConnetObjectIndex() { ConnetObjectIndex = 0; }

    // Reached by the library

    void ShowModelByStatusCS(std::int32_t status);
    void SetTransformCS(std::int32_t x, std::int32_t y, std::int32_t rotation);
    void SetConnetObjectCS(std::uint64_t near1, std::uint64_t near2, std::uint64_t near3,
                           std::uint64_t near4);
    void SetLinkingWayCS(std::int32_t sides);
    void SetProducingCS(std::int32_t isWorking, std::int32_t item, std::int32_t count);
    void SetProducingFinishItemCS(std::int32_t slot, std::int32_t product);
    void ClearProducingFinishItemCS();
    void UpdateReciveUICS(UpdateReciveUICSData data);
    void PlayMusicFlowerCS();

    // Functions of the library: the building's place

    /// Cell, rotation.
    struct SetGlobalTransformN
        : TNativeCacheFunction<Building, SetGlobalTransformN, std::int32_t, std::int32_t, std::int32_t> {};
    /// Gives 1 when it may stand where it is.
    struct CheckBuildPlace : TNativeCacheFunction<Building, CheckBuildPlace, std::int32_t> {};
    /// Back to where the server has it.
    struct RestoreByNetDataCS : TNativeCacheFunction<Building, RestoreByNetDataCS> {};
    struct SetRotation : TNativeCacheFunction<Building, SetRotation> {};
    struct UpdateTile : TNativeCacheFunction<Building, UpdateTile> {};
    struct GetBuildingPlaceHeight : TNativeCacheFunction<Building, GetBuildingPlaceHeight> {};
    struct GetNetworkPosN : TNativeCacheFunction<Building, GetNetworkPosN> {};
    struct PrintTransformN : TNativeCacheFunction<Building, PrintTransformN> {};

    // Work

    /// The player's place, 0: gives 1 when that is near enough to work here.
    struct CheckPlayerProduceRange
        : TNativeCacheFunction<Building, CheckPlayerProduceRange, Vector3, std::int32_t> {};
    /// Building id, 0, 0 (1 for the bubble over the building): gives the milliseconds left and of the whole
    /// work.
    struct GetWorkingTime
        : TNativeCacheFunction<Building, GetWorkingTime, std::uint64_t, std::uint64_t, std::uint64_t> {};

    // Animals

    /// Building id, 1: gives 1 for an animal house.
    struct IsAnimalHouse : TNativeCacheFunction<Building, IsAnimalHouse, std::uint64_t, std::int32_t> {};
    struct GetAnimalHouseData
        : TNativeCacheFunction<Building, GetAnimalHouseData, std::uint64_t, AnimalHouseData> {};
    struct GetAnimalData : TNativeCacheFunction<Building, GetAnimalData, std::int32_t, AnimalData> {};
    /// House id, 0, direction: gives the next house's id.
    struct GetNextAnimalHouseID
        : TNativeCacheFunction<Building, GetNextAnimalHouseID, std::uint64_t, std::uint64_t, std::int32_t> {};

protected:
    void Bind(Binder& bind) override;
    void Created() override;
    void Start() override;
    void Update() override;
    void Destroyed() override;

private:
    void EnterPool();
    void LeavePool();
    /// Onto the ground of its cells.
    void PlaceObject();
    void ShowStatusModel();
    void LoadStatusModel(ModelStatus status);
    Routine TakeOver();
    void TellMap(bool isNew) const;

    // Whether grass may grow below it

    void SetupGrassReaper();
    void UpdateGrassReaper();
    void ReleaseGrassReaper();

    Ref<Domain> parent;
    bool started = false;

    Ref<Object> model;      // set by its file, unless it has a child "Root"
    std::int32_t Type = 0;  // set by its file; 0: the whole building answers to taps
    std::array<Ref<Object>, 3> models;
    ModelStatus modelStatus = ModelStatus::Final;
    Ref<Object> modelRoot;
    Vector3 modelOriginPos{0, 0, 0};
    std::vector<Ref<Animator>> animator;

    // Touches and work

    /// Opens the window of what it is for.
    void OpenUse();
    void OpenIncome();
    Vector3 TileCenter(GridPosition tile) const;
    /// In quarters of a cell.
    Footprint InnerTiles() const;
    /// Nobody can walk there because of it.
    bool Covers(Vector3 place) const;
    /// Of the four tiles at its corners, the one for the player to go to.
    GridPosition NearestCorner(Vector3 from) const;
    void SetWorking(bool isWorking);
    bool IsOwnAnimalHouse();
    std::optional<AnimalData> FindReadyAnimal();
    /// Tells when an animal has something: at its start, then each frame.
    void CheckAnimals(bool isStart);

    static constexpr float showFloatHeight = 0.5f;
    float floats = 0;  // so high while it is being moved
    Ref<TweenScale> buildingShake;
    bool producing = false;
    Ref<MusicFlowerTemplate> musicFlowerTemplate, musicFlower;  // the file's, and its own copy
    std::int32_t musicScale = 0;                                // the note that this flower plays
    std::vector<Ref<Object>> ProductFinishItems;                // where finished goods lie
    std::vector<std::int32_t> ProductFinishItemsPkey;           // what lies there, 0 for nothing
    std::vector<Ref<Building_AnimationPoint>> animationPointList;
    Ref<BuildingMoveMark> moveMarkObj;
    bool moveMark = false;

    // Fences and ways

    enum class LinkingWayModelType {
        LinkingWay0 = 0,
        LinkingWay1 = 1,
        LinkingWay2 = 21,   // straight
        LinkingWay2L = 22,  // a corner
        LinkingWay3 = 3,
        LinkingWay4 = 4
    };
    void InitialLikingWayModel();
    void SetConnetObject(const std::array<std::uint64_t, 4>& nears);
    std::vector<Building*> FindNearConnectBuild() const;

    static inline std::size_t ConnetObjectIndex = 0;
    Ref<Object> connectBuildingStart;              // shown while there is no neighbour
    std::vector<Ref<Object>> connectBuildingBody;  // rails, to be copied
    Ref<Object> linkingWay0, linkingWay1, linkingWay2, linkingWay2L, linkingWay3, linkingWay4;
    std::map<LinkingWayModelType, Ref<Object>> linkingWayPool;
    std::vector<Ref<Object>> connectToNearObjects;
    std::vector<std::uint64_t> ConnectToNearIDs;
};

template <class T>
void Building::Load(std::string address, Object* parent, Callback<void(T*)> onLoaded) {
    const auto take = [onLoaded = std::move(onLoaded)](T* made) {
        if (onLoaded) return onLoaded(made);
        if constexpr (std::is_same_v<T, Object>) {
            if (made) made->Destroy();
        } else {
            if (made) made->object->Destroy();
        }
    };
    LoadFileManager::LoadAndInstantiate<T>(std::move(address), parent).Completed.Add({Forever(), take});
}
