#pragma once

#include "native/TNativeCacheFunction.h"

/// Which cells of a big-map region are free to be taken: an image of 800 × 800 cells that the game library
/// puts together from the files of the map's areas.
class BlockImage : public NativeComponent {
public:
    std::string GetNativeComponentName() const override { return "BlockImageComponent"; }

    /// Adds an area's file at its origin. An empty address clears the image.
    void Load(const std::string& address, std::int32_t width, std::int32_t height, std::int32_t x,
              std::int32_t y);
    /// No file is on its way.
    bool isLoaded() const { return _isLoaded; }
    void Unload();
    bool CheckOk(float x, float y);
    void Write(float x, float y, std::int32_t value) { WriteC::Do(this, x, y, value); }

    // Functions of the library

    /// File, size, origin, 0: gives 1 when the file was taken.
    struct LoadC : TNativeCacheFunction<BlockImage, LoadC, NArray, Vector2Int, Vector2Int, std::int32_t> {};
    struct UnloadC : TNativeCacheFunction<BlockImage, UnloadC> {};
    /// Cell, 0: gives 1 when it is free.
    struct CheckOkC : TNativeCacheFunction<BlockImage, CheckOkC, float, float, std::int32_t> {};
    struct WriteC : TNativeCacheFunction<BlockImage, WriteC, float, float, std::int32_t> {};

private:
    bool _isLoaded = true;
    int _pending = 0;
};
