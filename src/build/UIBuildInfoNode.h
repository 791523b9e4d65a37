#pragma once

#include <cstdint>
#include <vector>

#include "engine/core/Component.h"

class AutoRawImage;
class Building;
class Image;
class Slider;
class Text;

/// A bubble over one of the player's buildings. It follows the building and goes by itself when the building,
/// or its reason, has gone.
class UIBuildInfoNode : public Component {
public:
    enum class TYPE { _Creating, _Product, _AnimalProduct, _PullBuilding, _Receive };

    /// Null when the building has none of that kind.
    static UIBuildInfoNode* GetNode(std::uint64_t id, TYPE type);
    std::uint64_t BuildingID() const { return _buildingID; }

protected:
    void SetupFor(const Building& building, TYPE type);
    void Update() override;

    /// Each frame. False when the bubble's time is over.
    virtual bool Follow(Building& building) = 0;
    /// Where the building is seen.
    void PlaceAt(Vector3 place);
    /// Shows the bubble while the building lies before the camera and near the player.
    bool ShowNear(Object& bubble, Vector3 place);

    TYPE _Type = TYPE::_Creating;
    std::uint64_t _buildingID = 0;  // 0 once it is used up

private:
    /// On the ground, from the player.
    static constexpr float _disSq = 900;
    static inline std::vector<Ref<UIBuildInfoNode>> _instances;  // also those of a hidden window

    static bool IsInSight(Vector3 place);
};

/// How long the construction takes, and a button that shortens it.
class UIBuildInfoWork : public UIBuildInfoNode {
public:
    void Setup(const Building& building, std::int32_t pkey);
    void Bind(Binder& bind) override;

protected:
    bool Follow(Building& building) override;

private:
    void Boost();

    Ref<Object> _root;
    Ref<Text> _textTime, _textName;
    Ref<Slider> _sliderTime;
    std::int32_t _buildTime = 1;  // seconds
};

/// Something is ready: of a workshop, an animal, or a building that yields by itself. A tap fetches it.
class UIBuildInfoProduct : public UIBuildInfoNode {
public:
    void Setup(const Building& building, TYPE type, std::int32_t itemPkey, std::int32_t count);
    void Bind(Binder& bind) override;

protected:
    bool Follow(Building& building) override;

private:
    void Collect();
    bool CollectProduct();
    bool CollectIncome();
    void CollectFromAnimals();

    Ref<Object> _productRoot, _productMore;
    Ref<AutoRawImage> _productIcon;
    std::int32_t _itemPkey = 0;
};

/// A ring that fills while a finger rests on the building, until that is a long press.
class UIBuildInfoPull : public UIBuildInfoNode {
public:
    void Setup(const Building& building);
    void Bind(Binder& bind) override;

protected:
    bool Follow(Building& building) override;

private:
    void ShowRing();

    Ref<Object> _pullBuildingRoot;
    Ref<Image> _pullBuildingFillImage;
    float _pullBuildingTime = 0;  // seconds held
};
