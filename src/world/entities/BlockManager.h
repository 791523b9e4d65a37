#pragma once

#include <algorithm>
#include <cstdint>
#include <functional>
#include <unordered_map>
#include <vector>

#include "engine/math/Vector.h"

/// Files things by the square cells of the ground that they stand on, so that a search looks only at those
/// nearby. Heights don't count.
///
/// A search offers all that stands in the cells that it touches, and a wide one more than that: the test
/// itself says what is near enough. It may take out what it is offered.
template <class T>
class BlockManager {
public:
    using Test = std::function<bool(T&)>;

    explicit BlockManager(std::int32_t cellSize) : blockSize(cellSize) {}

    const std::int32_t blockSize;

    /// The thing has moved.
    void ResetEntity(T& entity, Vector3 from, Vector3 to) {
        const std::uint32_t oldKey = Vector3ToKey(from), key = Vector3ToKey(to);
        if (oldKey == key && CheckEntity(entity, key)) return;
        RemoveEntity(entity, oldKey);
        if (!CheckEntity(entity, key)) _blockData[key].push_back(&entity);
        _isDirty = true;
    }
    void RemoveEntity(T& entity, Vector3 position) { RemoveEntity(entity, Vector3ToKey(position)); }
    void RemoveEntity(T& entity, std::uint32_t key) {
        const auto cell = _blockData.find(key);
        if (cell == _blockData.end()) return;
        if (std::erase(cell->second, &entity) && cell->second.empty()) _blockData.erase(cell);
        _isDirty = true;
    }
    bool CheckEntity(const T& entity, std::uint32_t key) const {
        const auto cell = _blockData.find(key);
        return cell != _blockData.end() &&
               std::find(cell->second.begin(), cell->second.end(), &entity) != cell->second.end();
    }

    // Searches end with true at the first thing that passes; without a test at any

    /// In the cell of a place.
    bool FindEntity(Vector3 position, const Test& test) { return Visit(Vector3ToKey(position), test); }
    /// In a box.
    bool FindEntity(Vector3 min, Vector3 max, const Test& test) {
        const std::uint32_t x0 = FloatToPartKey(min.x), x1 = FloatToPartKey(max.x);
        const std::uint32_t z0 = FloatToPartKey(min.z), z1 = FloatToPartKey(max.z);
        if ((x1 - x0) * (z1 - z0) > _blockData.size() / 2) {
            const std::uint32_t first = PartKeyToKey(x0, z0), last = PartKeyToKey(x1, z1);
            blockDataKeys();
            for (std::size_t i = 0; i < _blockDataKeys.size(); ++i)
                if (const std::uint32_t key = _blockDataKeys[i]; first <= key && key <= last)
                    if (Visit(key, test)) return true;
            return false;
        }
        for (std::uint32_t x = x0; x <= x1; ++x)
            for (std::uint32_t z = z0; z <= z1; ++z)
                if (Visit(PartKeyToKey(x, z), test)) return true;
        return false;
    }
    bool FindEntity(Vector3 center, float radius, const Test& test) {
        return FindEntity(center - Vector3(radius), center + Vector3(radius), test);
    }

    // Cells by their keys

    /// Those in use.
    const std::vector<std::uint32_t>& blockDataKeys() {
        if (_isDirty) {
            _blockDataKeys.clear();
            for (const auto& [key, cell] : _blockData)
                _blockDataKeys.push_back(key);
            _isDirty = false;
        }
        return _blockDataKeys;
    }
    std::uint32_t Vector3ToKey(Vector3 position) const {
        return PartKeyToKey(FloatToPartKey(position.x), FloatToPartKey(position.z));
    }
    static std::uint32_t PartKeyToKey(std::uint32_t x, std::uint32_t z) { return (x << 16) + z; }
    /// The cell around 0 is twice as wide. All that is too far out counts as the border's.
    std::uint32_t FloatToPartKey(float way) const {
        const float cell = std::max(-32767.0f, std::min(32767.0f, way / static_cast<float>(blockSize)));
        return static_cast<std::uint32_t>(static_cast<std::int32_t>(cell) + 32767);
    }

private:
    bool Visit(std::uint32_t key, const Test& test) {
        // The test may take out what it is offered, the last one with the cell itself.
        const T* offered = nullptr;
        for (std::size_t i = 0;;) {
            const auto cell = _blockData.find(key);
            if (cell == _blockData.end()) return false;
            if (i < cell->second.size() && cell->second[i] == offered) ++i;
            if (i >= cell->second.size()) return false;
            T& entity = *cell->second[i];
            offered = &entity;
            if (entity.IsAlive() && (!test || test(entity))) return true;
        }
    }

    std::unordered_map<std::uint32_t, std::vector<T*>> _blockData;
    std::vector<std::uint32_t> _blockDataKeys;
    bool _isDirty = false;
};
