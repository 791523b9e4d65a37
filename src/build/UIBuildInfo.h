#pragma once

#include "build/UIBuildInfoNode.h"
#include "ui/UIBase.h"

/// The bubbles over the player's buildings: how long a construction takes, what is ready to be fetched, and a
/// ring while a finger rests on one. Item 0 takes a bubble away.
class UIBuildInfo : public UIBase {
public:
    /// Before the village's panels are there, it waits for them.
    static void AddCreatingBuilding(const Building* building, std::int32_t pkey);
    /// A bubble that is there already stays as it is.
    static void AddProductFinish(const Building* building, std::int32_t itemPkey, std::int32_t count);
    static void AddAnimalFinish(const Building* building, std::int32_t itemPkey, std::int32_t count);
    static void AddReceive(const Building* building, std::int32_t itemPkey, std::int32_t count);
    static void AddPullBuilding(const Building* building, bool show);

    void Bind(Binder& bind) override;

protected:
    void Init() override;

private:
    using TYPE = UIBuildInfoNode::TYPE;

    static void AddReady(const Building* building, TYPE type, std::int32_t itemPkey, std::int32_t count);
    template <class T>
    T* Add(const Ref<T>& sample);
    void Remove(UIBuildInfoNode* node);

    static inline Ref<UIBuildInfo> _instance;
    static inline Signal<> _onStartEvent;

    Ref<UIBuildInfoWork> _createItem;
    Ref<UIBuildInfoProduct> _productItem, _animalProducttItem;
    Ref<UIBuildInfoPull> _pullBuildingItem;
    Ref<Object> _root;
};
