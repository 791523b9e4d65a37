/*
 * Hands the files of free cells to the native image and counts the loads that are still running.
 * Loads may overlap; the answer that brings the count to 0 marks the image as loaded.
 */
#include "bigmap/BlockImage.h"

#include "engine/assets/Assets.h"

COMPONENT(BlockImage);

// Sizes of the argument blocks: for CheckOkC two floats and an int32 make 12 bytes.
static_assert(BlockSizes<BlockImage::LoadC, BlockImage::CheckOkC> == std::array{36, 12});

void BlockImage::Load(const std::string& address, std::int32_t width, std::int32_t height, std::int32_t x,
                      std::int32_t y) {
    if (address.empty()) return Unload();
    _isLoaded = false;
    ++_pending;
    const auto take = [=, this](std::shared_ptr<const Assets::Bytes> image) {
        // Counted before the null check, so a file that couldn't be read doesn't hold up the
        // others.
        _isLoaded = --_pending == 0;
        if (!image) return;
        const NArray cells = NArray::CreateNArray(std::span(*image));
        if (LoadC::Ask(this, cells, Vector2Int{width, height}, Vector2Int{x, y}) == 0)
            Log::Error("{} is no image of free cells", address);
    };
    Assets::Load<Assets::Bytes>(address, {this, take});
}

void BlockImage::Unload() {
    UnloadC::Do(this);
    _isLoaded = true;
}

bool BlockImage::CheckOk(float x, float y) {
    return CheckOkC::Ask(this, x, y) != 0;
}
