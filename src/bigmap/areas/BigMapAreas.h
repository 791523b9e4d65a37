#pragma once

#include <vector>

#include "bigmap/areas/BigMapArea.h"

class BigMapAreaOutside;
class BlockImage;

/// The ground of the big map around the camera: areas of open regions, and tiles where there are none. Its
/// areas are used again for others. It is there while the map is.
class BigMapAreas : public Component {
public:
    static BigMapAreas* instance() { return _instance; }

    /// Those in use first.
    const std::vector<Ref<BigMapArea>>& areas() const { return _areas; }
    /// None is still on its way.
    bool AreLoaded() const;
    /// Which cells nobody may take, for rock, water or a road. Counted from the region's corner.
    BlockImage& blockImage() const { return *_blockImage; }

    /// The camera sees the ground between these corners.
    void UpdateAreaByRange(Vector3 min, Vector3 max);
    /// By their ids.
    void UpdateAreas(std::vector<std::int32_t> areaIDs);
    /// Makes as many tiles as are ever in sight; the corners are counted from the camera.
    void CreateOutside(Vector3 min, Vector3 max);
    /// Moves the tiles along with the camera.
    void UpdateOutside(Vector3 camera);
    void ShowStrongholds(bool show);

protected:
    void Attached() override;

private:
    void UpdateLock(bool playAni);

    static inline Ref<BigMapAreas> _instance;

    std::vector<Ref<BigMapArea>> _areas;
    Ref<Object> _outside;
    std::vector<Ref<BigMapAreaOutside>> _outsideEntities;
    Ref<BlockImage> _blockImage;
};
